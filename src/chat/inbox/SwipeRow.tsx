import { createContext, type ReactNode, use, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import Animated, {
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { ConversationSummary } from '@/api/records/chat';
import { isMutedNow } from '@/chat/engine/conversations/chatOptions';
import { looksUnread } from '@/chat/engine/conversations/conversationRules';
import { dropTouchClick } from '@/platform/browserTouch';
import { Archive, ArchiveRestore, Bell, BellOff, CheckCheck, type LucideIcon, Mail, Pin, PinOff } from '@/ui/icons';
import { timing } from '@/ui/motionTokens';
import { colors, layout } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';

const ACTION_WIDTH = 78;
/** The least distance at release for the row to stay open. */
const OPENS_AT = 0.6 * ACTION_WIDTH;
/** The finger moves this many times farther than the row. */
const FRICTION = 1.6;
/** Seconds of further movement added at release, by speed. */
const TOSS = 0.05;
const APPEARS_FROM = 12;

type Act = (c: ConversationSummary) => void;

interface SwipeRowProps {
  c: ConversationSummary;
  children: ReactNode;
  onRead: Act;
  onPin: Act;
  onMute: Act;
  onArchive: Act;
  /** Whether the row can be swiped. */
  enabled: boolean;
  /** Background of the row while it moves, to cover the actions. */
  bg?: string;
}

interface Action {
  label: string;
  icon: LucideIcon;
  color: string;
  /** Position from the outer edge; the outer action appears first. */
  place: 0 | 1;
  act: Act;
}

type Acts = Pick<SwipeRowProps, 'onRead' | 'onPin' | 'onMute' | 'onArchive'>;

/**
 * The conversation that a row shows. The list reuses rows while scrolling; with this context only the content is
 * rendered again, not the gesture.
 */
const Shown = createContext<{ c: ConversationSummary; content: ReactNode } | null>(null);
const Content = () => use(Shown)!.content;

/** A conversation's row with quick actions on both sides. */
export function SwipeRow({ c, children, enabled, bg = colors.bg, onRead, onPin, onMute, onArchive }: SwipeRowProps) {
  if (!enabled) return children;
  return (
    <Shown value={{ c, content: children }}>
      <Movable
        leftWidth={ACTION_WIDTH * (c.kind === 'support' ? 1 : 2)}
        rightWidth={ACTION_WIDTH * (c.kind === 'support' || c.kind === 'self' ? 1 : 2)}
        bg={bg}
        onRead={onRead}
        onPin={onPin}
        onMute={onMute}
        onArchive={onArchive}
      />
    </Shown>
  );
}

interface Widths {
  /** Of the whole panel. */
  leftWidth: number;
  rightWidth: number;
}

function Movable({ leftWidth, rightWidth, bg, ...acts }: Widths & Acts & { bg: string }) {
  const shift = useSharedValue(0);
  /** The row's position at the start of the drag; null without a drag. */
  const from = useSharedValue<number | null>(null);
  // The actions are rendered with the first swipe, because most rows are never swiped.
  const [moved, setMoved] = useState(false);
  const [open, setOpen] = useState(false);

  const rest = () => {
    from.set(null);
    shift.set(0);
    setMoved(false);
    setOpen(false);
  };
  const moveTo = (end: number) => {
    'worklet';
    const arrived = (finished?: boolean) => {
      'worklet';
      if (finished && end === 0) scheduleOnRN(setMoved, false);
    };
    shift.set(withTiming(end, timing.settle, arrived));
  };
  const begin = () => {
    dropTouchClick();
    setMoved(true);
  };
  const settle = (isOpen: boolean) => {
    setOpen(isOpen);
    if (isOpen) haptic.light();
  };
  const pan = usePanGesture({
    // @ts-expect-error Without "pan-y" a browser cannot scroll the list over its rows. The detector's own property
    // is lost when the gesture changes, so it is set here as well.
    touchAction: 'pan-y',
    activeOffsetX: [-10, 10],
    failOffsetY: [-12, 12],
    onActivate: () => {
      'worklet';
      from.set(shift.get());
      scheduleOnRN(begin);
    },
    onUpdate: ({ translationX }) => {
      'worklet';
      const start = from.get();
      if (start === null) return;
      // Closing one side does not open the other.
      const farthestLeft = start > 0 ? 0 : -rightWidth;
      const farthestRight = start < 0 ? 0 : leftWidth;
      shift.set(Math.min(farthestRight, Math.max(farthestLeft, start + translationX / FRICTION)));
    },
    onDeactivate: ({ translationX, velocityX, canceled }) => {
      'worklet';
      const start = from.get();
      from.set(null);
      if (start === null) return;
      const way = canceled ? 0 : (translationX + TOSS * velocityX) / FRICTION;
      let end = start;
      if (start === 0 && way > OPENS_AT) end = leftWidth;
      if (start === 0 && way < -OPENS_AT) end = -rightWidth;
      if ((start > 0 && way < -OPENS_AT) || (start < 0 && way > OPENS_AT)) end = 0;
      moveTo(end);
      scheduleOnRN(settle, end !== 0);
    },
  });
  const close = () => {
    setOpen(false);
    moveTo(0);
  };
  const place = useAnimatedStyle(() => ({ transform: [{ translateX: shift.get() }] }));

  return (
    <GestureDetector gesture={pan} touchAction="pan-y">
      <View style={styles.frame}>
        {moved && (
          <Panels
            leftWidth={leftWidth}
            rightWidth={rightWidth}
            shift={shift}
            acts={acts}
            onClose={close}
            onHandedOn={rest}
          />
        )}
        <Animated.View style={[moved && { backgroundColor: bg }, place]}>
          <Content />
          {open && <PlainButton onPress={close} aria-label="Kapat" style={StyleSheet.absoluteFill} />}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

interface PanelsProps extends Widths {
  shift: SharedValue<number>;
  acts: Acts;
  onClose: () => void;
  /** Called when the row is reused for another conversation, or closed. */
  onHandedOn: () => void;
}

function Panels({ leftWidth, rightWidth, shift, acts, onClose, onHandedOn }: PanelsProps) {
  const { c } = use(Shown)!;
  const leave = useEffectEvent(onHandedOn);
  useEffect(() => () => leave(), [c.id]);

  const panel = (side: 'left' | 'right', width: number, actions: Action[]) => (
    <View style={[styles.panel, side === 'left' ? styles.left : styles.right]}>
      {actions.map(({ act, ...look }) => (
        <ActionButton
          key={look.place}
          {...look}
          side={side}
          shift={shift}
          width={width}
          onPress={() => {
            onClose();
            act(c);
          }}
        />
      ))}
    </View>
  );
  return (
    <>
      {panel('left', leftWidth, leftActions(c, acts))}
      {panel('right', rightWidth, rightActions(c, acts))}
    </>
  );
}

const present = (actions: (Action | false)[]) => actions.filter((action) => action !== false);

/** From the outer edge inwards. */
const leftActions = (c: ConversationSummary, { onRead, onPin }: Acts): Action[] =>
  present([
    {
      ...(looksUnread(c) ? { label: 'Okundu', icon: CheckCheck } : { label: 'Okunmadı', icon: Mail }),
      color: '#2563eb',
      place: 0,
      act: onRead,
    },
    c.kind !== 'support' && {
      ...(c.pinned ? { label: 'Kaldır', icon: PinOff } : { label: 'Sabitle', icon: Pin }),
      color: '#7c4dff',
      place: 1,
      act: onPin,
    },
  ]);

/** From the inner side outwards. */
const rightActions = (c: ConversationSummary, { onMute, onArchive }: Acts): Action[] =>
  present([
    c.kind !== 'self' && {
      ...(isMutedNow(c) ? { label: 'Sesi aç', icon: Bell } : { label: 'Sessiz', icon: BellOff }),
      color: '#52525b',
      place: 1,
      act: onMute,
    },
    c.kind !== 'support' && {
      ...(c.user_archived ? { label: 'Çıkar', icon: ArchiveRestore } : { label: 'Arşivle', icon: Archive }),
      color: '#0f766e',
      place: 0,
      act: onArchive,
    },
  ]);

interface ActionButtonProps extends Omit<Action, 'act'> {
  side: 'left' | 'right';
  shift: SharedValue<number>;
  /** Of the whole panel. */
  width: number;
  onPress: () => void;
}

function ActionButton({ label, icon: Icon, color, place, side, shift, width, onPress }: ActionButtonProps) {
  const appearing = useAnimatedStyle(() => {
    const open = Math.min(1, Math.max(0, (side === 'left' ? 1 : -1) * shift.get()) / width);
    return {
      opacity: interpolate(open, [0, 0.4 + 0.2 * place, 1], [0, 0.6, 1]),
      transform: [
        { translateX: (side === 'left' ? -APPEARS_FROM : APPEARS_FROM) * (1 - open) },
        { scale: 0.6 + 0.4 * open },
      ],
    };
  });
  return (
    <PlainButton onPress={onPress} aria-label={label} style={[styles.action, { backgroundColor: color }]}>
      <Animated.View style={[styles.content, appearing]}>
        <Icon size={22} color={colors.white} />
        <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.label}>
          {label}
        </Text>
      </Animated.View>
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  panel: { position: 'absolute', top: 0, bottom: 0, flexDirection: 'row' },
  left: { left: 0 },
  right: { right: 0 },
  action: { ...layout.centred, width: ACTION_WIDTH },
  content: { alignItems: 'center', gap: 4 },
  label: { color: colors.white, fontSize: 12, fontWeight: '700' },
});

import { memo, type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import Swipeable, { type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import Animated, { interpolate, type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import type { ConversationSummary } from '@/api/records/chat';
import { swallowClickOfDrag } from '@/platform/dragClick';
import { Archive, ArchiveRestore, Bell, BellOff, CheckCheck, type LucideIcon, Mail, Pin, PinOff } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';
import { looksUnread } from '../conversationRules';
import { isMutedNow } from '../engine/chatOptions';

const ACTION_WIDTH = 78;
/** How far the row has to stand open at release to stay open. */
const OPENS_AT = 0.6 * ACTION_WIDTH;
const FRICTION = 1.6;
const SHIFT = 12;

type Act = (c: ConversationSummary) => void;

interface SwipeRowProps {
  c: ConversationSummary;
  children: ReactNode;
  onRead: Act;
  onPin: Act;
  onMute: Act;
  onArchive: Act;
  /** Without it the row cannot be moved. */
  enabled: boolean;
  /** What lies behind the row, so that it covers the actions. */
  bg?: string;
}

interface Action {
  label: string;
  icon: LucideIcon;
  color: string;
  /** 0 at the panel's outer edge, 1 inside. Decides when it appears. */
  place: 0 | 1;
  act: Act;
}

/** A conversation's row with quick actions on both sides. */
export const SwipeRow = memo(Row);

function Row({ c, children, enabled, bg = colors.bg, ...acts }: SwipeRowProps) {
  const swipeable = useRef<SwipeableMethods>(null);
  // Few rows are ever swiped, so the actions are drawn with the first move only.
  const [moved, setMoved] = useState(false);
  const [open, setOpen] = useState(false);
  // The list hands the same row on to other conversations while it scrolls.
  const shut = useEffectEvent(() => {
    if (!moved) return;
    setMoved(false);
    swipeable.current?.reset();
    // Ends what a reset leaves standing: the catching of taps, and the panel on the right.
    swipeable.current?.close();
  });
  useEffect(() => () => shut(), [c.id]);

  if (!enabled) return children;
  const panel = (side: 'left' | 'right', actions: Action[]) => (progress: SharedValue<number>) => (
    <View style={[styles.panel, { width: actions.length * ACTION_WIDTH }]}>
      {moved &&
        actions.map(({ act, ...look }) => (
          <ActionButton
            key={look.place}
            {...look}
            side={side}
            progress={progress}
            onPress={() => {
              swipeable.current?.close();
              act(c);
            }}
          />
        ))}
    </View>
  );
  return (
    <Swipeable
      ref={swipeable}
      friction={FRICTION}
      leftThreshold={OPENS_AT}
      rightThreshold={OPENS_AT}
      overshootLeft={false}
      overshootRight={false}
      onSwipeableOpenStartDrag={() => {
        setMoved(true);
        swallowClickOfDrag();
      }}
      onSwipeableWillOpen={() => {
        haptic.light();
        setOpen(true);
      }}
      onSwipeableWillClose={() => setOpen(false)}
      onSwipeableClose={() => setMoved(false)}
      renderLeftActions={panel('left', leftActions(c, acts))}
      renderRightActions={panel('right', rightActions(c, acts))}
      childrenContainerStyle={{ backgroundColor: bg }}
    >
      {/* A tap on an open row only closes it. */}
      <View style={open && styles.deaf}>{children}</View>
    </Swipeable>
  );
}

type Acts = Pick<SwipeRowProps, 'onRead' | 'onPin' | 'onMute' | 'onArchive'>;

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
  progress: SharedValue<number>;
  onPress: () => void;
}

function ActionButton({ label, icon: Icon, color, place, side, progress, onPress }: ActionButtonProps) {
  const appearing = useAnimatedStyle(() => {
    const open = Math.min(1, progress.get());
    return {
      opacity: interpolate(open, [0, 0.4 + 0.2 * place, 1], [0, 0.6, 1]),
      transform: [{ translateX: (side === 'left' ? -SHIFT : SHIFT) * (1 - open) }, { scale: 0.6 + 0.4 * open }],
    };
  });
  return (
    <Pressable onPress={onPress} role="button" aria-label={label} style={[styles.action, { backgroundColor: color }]}>
      <Animated.View style={[styles.content, appearing]}>
        <Icon size={22} color={colors.white} />
        <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.label}>
          {label}
        </Text>
      </Animated.View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  deaf: { pointerEvents: 'none' },
  panel: { flexDirection: 'row' },
  action: { width: ACTION_WIDTH, alignItems: 'center', justifyContent: 'center' },
  content: { alignItems: 'center', gap: 4 },
  label: { color: colors.white, fontSize: 12, fontWeight: '700' },
});

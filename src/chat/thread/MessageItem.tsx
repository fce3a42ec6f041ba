/*
 * Draws one message with its avatar, bubble, meta line and reactions, or a system line in their
 * place. Gestures on the row end in `actions`, which the parent supplies, so the row changes no
 * message itself. In selection mode a layer over the row takes the touches instead, while the
 * content below stays mounted. A highlight after a jump and the fade of a removed message are
 * animated here too.
 */
import { memo, useEffect } from 'react';
import { Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, {
  type CSSStyle,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import { noBrowserMenu } from '@/platform/browserTouch';
import { Avatar } from '@/ui/avatars';
import { Check } from '@/ui/icons';
import { alpha, colors, textOn } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';
import { isSelectable, REMOVE_MS } from '../engine/threadRules';
import { MessageBubble } from './MessageBubble';
import { MessageGestures } from './MessageGestures';
import { MessageMeta, RetryNotice } from './MessageMeta';
import { LONG_PRESS_MS } from './messageLook';
import { heartsAt, Reactions } from './Reactions';
import { SystemLine } from './SystemLine';
import type { MessageItemProps } from './threadTypes';

/**
 * The second character, U+FE0F, asks for the coloured emoji form. The heart alone may be drawn as
 * a plain text sign.
 */
const HEART = '\u2764\uFE0F';

/**
 * One message as a row of the thread's list, side padding included. The list calls for every visible row whenever
 * something they share changes; a row whose own inputs are the same is not drawn again.
 */
export const MessageItem = memo(function MessageItem(props: MessageItemProps) {
  // `memo` compares each prop by identity, so `m` and `actions` have to remain the same objects
  // for a redraw to be skipped. A `highlight` of 0 means none.
  const { m, first, accent, actions, selecting = false, selected = false, highlight = 0 } = props;
  const isSystem = m.type === 'system';
  return (
    <Animated.View
      {...noBrowserMenu}
      style={[styles.frame, (first || isSystem) && styles.apart, m.removing && REMOVING]}
    >
      {highlight !== 0 && !isSystem ? <Highlight key={m.id} seq={highlight} color={accent} /> : null}
      {/* One tree for both modes: entering the selection must not build the visible rows anew. */}
      <View style={[styles.sides, selecting && styles.besideChecks]}>
        {isSystem ? <SystemRow {...props} /> : <Row {...props} />}
      </View>
      {selecting ? (
        <SelectionLayer
          selectable={isSelectable(m)}
          selected={selected}
          accent={accent}
          onPress={() => actions.onToggleSelect(m)}
        />
      ) : null}
    </Animated.View>
  );
});

/**
 * System lines have neither swipe nor double tap, only the long press, and not even that while the
 * message is pending.
 */
function SystemRow({ m, actions }: MessageItemProps) {
  return (
    <Pressable
      onLongPress={m.pending ? undefined : () => actions.onLongPress(m)}
      delayLongPress={LONG_PRESS_MS}
      accessible={!m.auto}
    >
      <SystemLine m={m} />
    </Pressable>
  );
}

/**
 * The gestures are off for messages that are deleted, pending or being removed, and during
 * selection, so a reply or reaction cannot start from those. Retrying is separate: its notice
 * appears only under one's own message whose `pending` is `failed`.
 */
function Row({
  m,
  mine,
  first,
  last,
  group,
  delivery,
  accent,
  actions,
  selecting = false,
  personal = false,
}: MessageItemProps) {
  // Only the last message of a run shows the avatar. The others keep the empty column, so that all
  // bubbles of the run line up. Meta line and reactions lie outside that line and get the same
  // width as a margin.
  const hasAvatar = group && !mine;
  return (
    <MessageGestures
      id={m.id}
      enabled={!m.deleted && !m.pending && !m.removing && !selecting}
      onReply={() => actions.onReply(m)}
      onDoubleTap={(x, y) => {
        // The hearts are drawn at the point of the double tap, before the reaction is handed on.
        heartsAt(x, y);
        actions.onReact(m, HEART);
      }}
    >
      <View style={hasAvatar && styles.line}>
        {hasAvatar ? (
          <View style={styles.avatar}>
            {last ? (
              <Pressable
                onPress={m.user_id === null ? undefined : () => actions.onOpenProfile(m.user_id!)}
                role="button"
                aria-label={m.user_name}
              >
                <Avatar
                  uri={m.user_avatar}
                  name={m.user_name}
                  seed={m.user_id}
                  kind={m.user_mirelo ? 'support' : 'person'}
                  size={30}
                />
              </Pressable>
            ) : null}
          </View>
        ) : null}
        <MessageBubble
          m={m}
          mine={mine}
          first={first}
          group={group}
          accent={accent}
          personal={personal}
          actions={actions}
        />
      </View>
      <View style={hasAvatar && styles.besideAvatar}>
        <MessageMeta m={m} mine={mine} last={last} delivery={delivery} />
        <Reactions m={m} mine={mine} accent={accent} onReact={(emoji) => actions.onReact(m, emoji)} />
        {mine && m.pending === 'failed' ? <RetryNotice onPress={() => actions.onRetry(m)} /> : null}
      </View>
    </MessageGestures>
  );
}

interface SelectionLayerProps {
  selectable: boolean;
  selected: boolean;
  accent: string;
  onPress: () => void;
}

/** Lies over the whole row, so that nothing inside it takes touches. */
function SelectionLayer({ selectable, selected, accent, onPress }: SelectionLayerProps) {
  // An unselectable message still gets the layer, but disabled and without a circle. Its content
  // takes no touches in this mode either, so a tap there does nothing.
  return (
    <Pressable
      disabled={!selectable}
      onPress={() => {
        haptic.select();
        onPress();
      }}
      role="checkbox"
      aria-checked={selected}
      aria-disabled={!selectable}
      aria-label={selected ? 'Seçildi' : 'Seç'}
      style={[styles.selection, selected && { backgroundColor: alpha(accent, 0.14) }]}
    >
      {!selectable ? null : selected ? (
        <View style={[styles.checked, { backgroundColor: accent }]}>
          <Check size={16} color={textOn(accent)} strokeWidth={3} />
        </View>
      ) : (
        <View style={styles.unchecked} />
      )}
    </Pressable>
  );
}

/** Shows where a jump led. Only a colour comes and goes, so it also does with less motion. */
function Highlight({ seq, color }: { seq: number; color: string }) {
  // Starts invisible. The caller keys this component by message id, so a row reused for another
  // message does not inherit a half-finished glow.
  const opacity = useSharedValue(0);
  // `seq` is the dependency so that a second jump to the same message plays the glow again. One
  // run takes 180 + 700 + 600 = 1480 ms, which is over before the list clears its highlight after
  // 2200 ms and this view is unmounted.
  useEffect(() => {
    // Sequence, delay and timings each take their own setting, so it is passed to all of them.
    const reduceMotion = ReduceMotion.Never;
    opacity.set(
      withSequence(
        reduceMotion,
        withTiming(1, { duration: 180, reduceMotion }),
        withDelay(700, withTiming(0, { duration: 600, reduceMotion }), reduceMotion),
      ),
    );
  }, [seq]);
  const shown = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return <Animated.View style={[styles.highlight, { backgroundColor: alpha(color, 0.22) }, shown]} />;
}

/**
 * Only the end state is given, so the row fades from however it looks at that moment. The
 * animation ends 20 ms before `REMOVE_MS`, and `forwards` holds the end state, without which the
 * message would reappear until its row is gone.
 */
const REMOVING: CSSStyle<ViewStyle> = {
  pointerEvents: 'none',
  animationName: { to: { opacity: 0, transform: [{ scale: 0.9 }] } },
  animationDuration: REMOVE_MS - 20,
  animationFillMode: 'forwards',
};

/**
 * Room that the content cedes to the circles: 12 of padding plus a circle of 24 make 36, which
 * leaves 4 free.
 */
const CHECKS = 40;
/**
 * The avatar of 30 leaves a gap of 2 before the bubble. Column and margin share this value and
 * must stay equal.
 */
const AVATAR_COLUMN = 32;

/**
 * The empty circle measures 22 plus a margin of 1 on each side, the same 24 as the filled one, so
 * ticking a message moves nothing. `besideChecks` also turns off touches for the content, which
 * keeps bubbles and avatars from reacting during selection.
 */
const styles = StyleSheet.create({
  // A long press opens the message's menu; in a browser it would select text besides.
  frame: { paddingTop: 2, userSelect: 'none' },
  apart: { paddingTop: 8 },
  sides: { paddingHorizontal: 10 },
  besideChecks: { marginLeft: CHECKS, pointerEvents: 'none' },
  line: { flexDirection: 'row', alignItems: 'flex-end' },
  avatar: { width: AVATAR_COLUMN },
  besideAvatar: { marginLeft: AVATAR_COLUMN },
  highlight: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  selection: { ...StyleSheet.absoluteFill, justifyContent: 'center', paddingLeft: 12 },
  checked: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  unchecked: { width: 22, height: 22, margin: 1, borderRadius: 11, borderWidth: 2, borderColor: colors.textFaint },
});

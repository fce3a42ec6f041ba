import { memo, useEffect } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, {
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withSequence,
  withTiming,
} from 'react-native-reanimated';
import type { Message } from '@/api/records/chat';
import { hasFailed } from '@/chat/engine/messages/messageDelivery';
import { isSelectable } from '@/chat/engine/threads/threadRules';
import type { MessageItemProps } from '@/chat/thread/threadTypes';
import { noBrowserMenu } from '@/platform/browserTouch';
import { Avatar } from '@/ui/avatars';
import { Check } from '@/ui/icons';
import { alpha, colors, layout, textOn } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import { MessageBoundary } from './MessageBoundary';
import { MessageBubble } from './MessageBubble';
import { FadingRow, MessageGestures } from './MessageGestures';
import { MessageMeta, RetryNotice } from './MessageMeta';
import { LONG_PRESS_MS } from './messageLook';
import { heartsAt, Reactions } from './Reactions';
import { SystemLine } from './SystemLine';

const HEART = '\u2764\uFE0F';

/** One row of the thread's list. Memoised, because the list renders all visible rows when a shared value changes. */
export const MessageItem = memo(function MessageItem(props: MessageItemProps) {
  return (
    <MessageBoundary m={props.m}>
      <Item {...props} />
    </MessageBoundary>
  );
});

function Item(props: MessageItemProps) {
  const { m, first, accent, actions, selecting = false, selected = false, highlight = 0 } = props;
  const isSystem = m.type === 'system';
  // The same tree in both modes, so that selecting does not mount the rows again.
  return (
    <View
      {...noBrowserMenu}
      style={[
        styles.frame,
        (first || isSystem) && styles.apart,
        selecting && styles.besideChecks,
        m.removing && styles.removing,
      ]}
    >
      {highlight !== 0 && !isSystem ? <Highlight key={m.id} seq={highlight} color={accent} /> : null}
      {isSystem ? <SystemRow {...props} /> : <Row {...props} />}
      {selecting ? (
        <SelectionLayer
          selectable={isSelectable(m)}
          selected={selected}
          accent={accent}
          onPress={() => actions.onToggleSelect(m)}
        />
      ) : null}
    </View>
  );
}

function SystemRow({ m, actions }: MessageItemProps) {
  return (
    <FadingRow leaving={m.removing === true}>
      <Pressable
        onLongPress={m.pending ? undefined : () => actions.onLongPress(m)}
        delayLongPress={LONG_PRESS_MS}
        accessible={!m.auto}
      >
        <SystemLine m={m} />
      </Pressable>
    </FadingRow>
  );
}

function Row(props: MessageItemProps) {
  const { m, mine, first, last, group, delivery, accent, actions, selecting = false, personal = false } = props;
  const bubble = (
    <MessageBubble
      m={m}
      mine={mine}
      first={first}
      group={group}
      accent={accent}
      personal={personal}
      actions={actions}
    />
  );
  const below = (
    <>
      <MessageMeta m={m} mine={mine} last={last} delivery={delivery} />
      <Reactions m={m} mine={mine} accent={accent} onReact={(emoji) => actions.onReact(m, emoji)} />
      {mine && hasFailed(m) ? <RetryNotice onPress={() => actions.onRetry(m)} /> : null}
    </>
  );
  return (
    <MessageGestures
      id={m.id}
      enabled={!m.deleted && !m.pending && !m.removing && !selecting}
      leaving={m.removing === true}
      onReply={() => actions.onReply(m)}
      onDoubleTap={(x, y) => {
        heartsAt(x, y);
        actions.onReact(m, HEART);
      }}
    >
      {group && !mine ? (
        <>
          <View style={styles.line}>
            <View style={styles.avatar}>{last ? <Sender m={m} onOpenProfile={actions.onOpenProfile} /> : null}</View>
            {bubble}
          </View>
          <View style={styles.besideAvatar}>{below}</View>
        </>
      ) : (
        <>
          {bubble}
          {below}
        </>
      )}
    </MessageGestures>
  );
}

function Sender({ m, onOpenProfile }: { m: Message; onOpenProfile: (userId: number) => void }) {
  const { user_id, user_name, user_avatar, user_mirelo } = m;
  return (
    <PlainButton onPress={user_id === null ? undefined : () => onOpenProfile(user_id)} aria-label={user_name}>
      <Avatar uri={user_avatar} name={user_name} seed={user_id} kind={user_mirelo ? 'support' : 'person'} size={30} />
    </PlainButton>
  );
}

interface SelectionLayerProps {
  selectable: boolean;
  selected: boolean;
  accent: string;
  onPress: () => void;
}

/** Covers the row, so that nothing inside it can be touched. */
function SelectionLayer({ selectable, selected, accent, onPress }: SelectionLayerProps) {
  return (
    <Pressable
      disabled={!selectable}
      onPress={() => {
        haptic.select();
        onPress();
      }}
      role="checkbox"
      aria-checked={selected}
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

/** Marks the target of a jump. Also shown with reduced motion, because nothing moves. */
function Highlight({ seq, color }: { seq: number; color: string }) {
  const opacity = useSharedValue(0);
  useEffect(() => {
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

const SIDE = 10;
const CHECKS = 40;
const AVATAR_COLUMN = 32;

const styles = StyleSheet.create({
  // A long press opens the message's menu; in a browser it would select text besides.
  frame: { paddingTop: 2, paddingHorizontal: SIDE, userSelect: 'none' },
  apart: { paddingTop: 8 },
  besideChecks: { paddingLeft: SIDE + CHECKS },
  removing: { pointerEvents: 'none' },
  line: { flexDirection: 'row', alignItems: 'flex-end' },
  avatar: { width: AVATAR_COLUMN },
  besideAvatar: { marginLeft: AVATAR_COLUMN },
  highlight: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  selection: { ...StyleSheet.absoluteFill, justifyContent: 'center', paddingLeft: 12 },
  checked: { ...layout.centred, width: 24, height: 24, borderRadius: 12 },
  unchecked: { width: 22, height: 22, margin: 1, borderRadius: 11, borderWidth: 2, borderColor: colors.textFaint },
});

/*
 * Draws the row of emoji pills under a message and animates those that arrive while it is on
 * screen. Reactions remembers which emoji a message had when it was first shown here, and marks
 * later ones as fresh. A Pill reads that mark once, on mount, to decide whether it pops in. A
 * press plays its effect first and then reports the emoji through onReact; the new count comes
 * back with the message.
 */
import { useEffect, useState } from 'react';
import { type GestureResponderEvent, Pressable, StyleSheet, Text, View } from 'react-native';
import Animated, { Easing, useAnimatedStyle, useSharedValue, withSequence, withTiming } from 'react-native-reanimated';
import type { Message, Reaction } from '@/api/records/chat';
import { useSingleTap } from '@/ui/doubleTap';
import { fx } from '@/ui/effectsSetting';
import { innerButton } from '@/ui/innerTaps';
import { reduceMotionNow } from '@/ui/reduceMotion';
import { reward } from '@/ui/rewards/rewardBursts';
import { alpha, colors, layout, radius } from '@/ui/theme';

interface ReactionsProps {
  m: Message;
  mine: boolean;
  accent: string;
  onReact: (emoji: string) => void;
}

const emojiOf = ({ reactions }: Message) => reactions.map(({ e }) => e);

/** Shows hearts that rise from the touch point. */
export function heartsAt(x: number, y: number): void {
  // The random part is 0, 1 or 2, so 4 to 6 hearts rise.
  reward({ kind: 'hearts', x, y, count: 4 + Math.floor(Math.random() * 3) });
  fx.pop();
}

/** The reactions below a message. New ones pop in. */
export function Reactions({ m, mine, accent, onReact }: ReactionsProps) {
  // The list reuses rows for other messages, whose reactions are not new.
  const [first, setFirst] = useState({ id: m.id, emoji: emojiOf(m) });
  // Setting state during render makes React start over at once with the new value, before the
  // pills are drawn. It must run before the return for an empty list: a message that starts
  // without reactions then has an empty record, and its first reaction counts as new.
  if (first.id !== m.id) setFirst({ id: m.id, emoji: emojiOf(m) });
  if (m.reactions.length === 0) return null;
  return (
    <View style={[styles.pills, mine && styles.own]}>
      {m.reactions.map((reaction) => (
        <Pill
          key={`${m.id}${reaction.e}`}
          reaction={reaction}
          fresh={first.id === m.id && !first.emoji.includes(reaction.e)}
          accent={accent}
          onReact={onReact}
        />
      ))}
    </View>
  );
}

interface PillProps extends Pick<ReactionsProps, 'accent' | 'onReact'> {
  reaction: Reaction;
  fresh: boolean;
}

function Pill({ reaction, fresh, accent, onReact }: PillProps) {
  const { e, n, me } = reaction;
  // Held in state so that the decision stays as it was on mount, although fresh remains true in
  // later renders. The message id in the key gives a reused row new pills, which decide anew.
  const [popsIn] = useState(() => fresh && !reduceMotionNow());
  // A pill that pops in starts small, so it is not seen at full size before the effect runs.
  const scale = useSharedValue(popsIn ? SMALL : 1);
  // Jumps to 0.6, grows to 1.1 in 150 ms and settles at 1 in another 120 ms.
  const pop = () => {
    scale.set(SMALL);
    scale.set(
      withSequence(
        withTiming(1.1, { duration: 150, easing: Easing.out(Easing.cubic) }),
        withTiming(1, { duration: 120, easing: Easing.inOut(Easing.quad) }),
      ),
    );
  };
  useEffect(() => {
    if (popsIn) pop();
  }, []);
  // Sits on the outer view, so it combines with the 0.9 of a pressed pill instead of replacing it.
  const size = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));

  const press = useSingleTap(({ nativeEvent }: GestureResponderEvent) => {
    // Here me still tells the state before the press: an emoji the user already gave gets no pop
    // and no hearts.
    if (me) fx.select();
    else {
      if (!reduceMotionNow()) pop();
      heartsAt(nativeEvent.pageX, nativeEvent.pageY);
    }
    onReact(e);
  });
  return (
    <Animated.View style={size}>
      <Pressable
        {...innerButton}
        onPress={press}
        role="button"
        aria-label={`${e} tepkisi, ${n}${me ? ', sen de verdin' : ''}`}
        hitSlop={{ top: 9, bottom: 9 }}
        style={({ pressed }) => [
          styles.pill,
          me && { borderColor: alpha(accent, 0.8), backgroundColor: alpha(accent, 0.22) },
          pressed && styles.pressed,
        ]}
      >
        <Text allowFontScaling={false} style={styles.emoji}>
          {e}
        </Text>
        {n > 1 ? (
          <Text allowFontScaling={false} style={styles.count}>
            {n}
          </Text>
        ) : null}
      </Pressable>
    </Animated.View>
  );
}

const SMALL = 0.6;

/**
 * A pill is 28 high and its hit area adds 9 above and below, so 46 can be touched.
 */
const styles = StyleSheet.create({
  pills: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignSelf: 'flex-start',
    gap: 4,
    marginTop: -4,
    marginBottom: 3,
    marginHorizontal: 6,
  },
  own: { alignSelf: 'flex-end', justifyContent: 'flex-end' },
  pill: {
    ...layout.row,
    gap: 4,
    height: 28,
    paddingHorizontal: 8,
    borderRadius: radius.pill,
    borderWidth: 2,
    borderColor: colors.bg,
    backgroundColor: '#27272a',
  },
  pressed: { transform: [{ scale: 0.9 }] },
  emoji: { fontSize: 14, lineHeight: 20 },
  count: { color: colors.text, fontSize: 12, lineHeight: 18, fontWeight: '700', fontVariant: ['tabular-nums'] },
});

import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { SpaceMessage } from '@/api/records/spaces';
import { useSingleTap } from '@/ui/doubleTap';
import { layout } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';
import type { RoomTheme } from '../core/roomTheme';
import { rgba } from '../core/spaceColors';
import { MONO } from '../core/spaceKit';

interface PollProps {
  /** A message with a poll. */
  m: SpaceMessage;
  theme: RoomTheme;
  onVote: (message: SpaceMessage, option: number) => void;
  /** Opens the message's menu. */
  onLongPress?: () => void;
}

export function Poll({ m, theme, onVote, onLongPress }: PollProps) {
  const { options, my_vote, total } = m.poll!;
  return (
    <View style={styles.poll}>
      <View role="radiogroup" aria-label={m.body ?? 'Anket'} style={styles.poll}>
        {options.map(({ label, votes }, option) => (
          <Option
            key={option}
            label={label}
            votes={votes}
            share={total ? votes / total : 0}
            isMine={option === my_vote}
            theme={theme}
            onPress={() => onVote(m, option)}
            onLongPress={onLongPress}
          />
        ))}
      </View>
      <Text style={[styles.foot, { color: theme.faint }]}>
        <Text style={styles.total}>{total}</Text> oy · oyunu değiştirmek için başka seçeneğe dokun
      </Text>
    </View>
  );
}

interface OptionProps {
  label: string;
  votes: number;
  /** Of all votes. */
  share: number;
  isMine: boolean;
  theme: RoomTheme;
  onPress: () => void;
  onLongPress?: () => void;
}

function Option({ label, votes, share, isMine, theme, onPress, onLongPress }: OptionProps) {
  const vote = useSingleTap(() => {
    haptic.select();
    onPress();
  });
  return (
    <Pressable
      onPress={vote}
      onLongPress={onLongPress}
      role="radio"
      aria-checked={isMine}
      aria-label={`${label}, ${votes} oy`}
      style={[styles.option, { backgroundColor: theme.card, borderColor: isMine ? theme.main : 'transparent' }]}
    >
      <View
        style={[styles.share, { width: `${100 * share}%`, backgroundColor: rgba(theme.main, isMine ? 0.3 : 0.16) }]}
      />
      <Text numberOfLines={1} style={[styles.label, { color: theme.text }]}>
        {label}
      </Text>
      <Text style={[styles.votes, { color: theme.muted }]}>{votes}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  poll: { gap: 5 },
  option: {
    ...layout.row,
    minHeight: 34,
    gap: 10,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderWidth: 1,
    borderRadius: 9,
    overflow: 'hidden',
  },
  share: { position: 'absolute', left: 0, top: 0, bottom: 0 },
  label: { flex: 1, fontSize: 13.5, lineHeight: 19 },
  votes: { fontFamily: MONO, fontSize: 12 },
  foot: { fontSize: 11.5, lineHeight: 16 },
  total: { fontFamily: MONO },
});

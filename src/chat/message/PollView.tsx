/*
 * Draws a poll inside a chat message and, separately, the list of who chose what. PollView works
 * out once per render whether results may show and which options lead, then hands each Option
 * plain values: a percent, or null while results are hidden. Votes travel upwards through onVote
 * and are not stored here, so the marks change when an updated poll comes in as a prop. Bar keeps
 * a width of its own that follows the percent by animation.
 */
import { useEffect } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import Animated, { ReduceMotion, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import type { ChatPoll, ChatPollOption } from '@/api/records/chat';
import { leadingOptions, nextSelection, optionPercent, showResults } from '@/chat/engine/messages/pollRules';
import { useSingleTap } from '@/ui/doubleTap';
import { ChartColumn, CircleCheck, Lock, Users } from '@/ui/icons';
import { innerButton } from '@/ui/innerTaps';
import { easeOut } from '@/ui/motionTokens';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';
import { LONG_PRESS_MS, softText, useLeastWidth } from './messageLook';

export interface PollViewProps {
  poll: ChatPoll;
  mine: boolean;
  accent: string;
  /** The server does not know the poll yet. */
  pending: boolean;
  /**
   * Gets the complete selection that is wanted, not just the option tapped. The withdraw button
   * sends an empty list.
   */
  onVote: (optionIds: number[]) => void;
  onClose?: () => void;
  onShowVoters?: () => void;
  onLongPress?: () => void;
}

/** The poll of a message. */
export function PollView({ poll, mine, accent, pending, onVote, onClose, onShowVoters, onLongPress }: PollViewProps) {
  const { question, closed, can_vote, can_close, my_votes, options } = poll;
  const minWidth = useLeastWidth(250);
  // Decides for the whole poll: while it is false, percentages, bold leaders and the way to the
  // voter list are all withheld.
  const results = showResults(poll);
  const leading = leadingOptions(poll);
  const tint = mine ? colors.white : accent;
  const soft = { color: softText(mine) };
  // Shared by the withdraw and close buttons. A nested button takes the touch, so it has to carry
  // the long press itself. The const assertion keeps role a literal type instead of a plain
  // string, which Pressable would not accept.
  const action = { ...innerButton, onLongPress, delayLongPress: LONG_PRESS_MS, role: 'button', hitSlop: 8 } as const;
  const Head = closed ? Lock : ChartColumn;
  return (
    <View style={[styles.poll, { minWidth }]}>
      <View style={styles.head}>
        <Head size={13} {...soft} />
        <Text style={[styles.kind, soft]}>{kindOf(poll)}</Text>
      </View>
      <Text style={styles.question}>{question}</Text>
      <View role="radiogroup" style={styles.options}>
        {options.map((option) => (
          <Option
            key={option.id}
            option={option}
            multiple={poll.multiple}
            chosen={my_votes.includes(option.id)}
            leading={results && leading.includes(option.id)}
            percent={results ? optionPercent(poll, option.votes) : null}
            mine={mine}
            tint={tint}
            enabled={can_vote && !closed && !pending}
            onPress={() => {
              // The new list is worked out from the poll of this render. How single and multiple
              // choice differ is settled in nextSelection, not here.
              haptic.select();
              onVote(nextSelection(poll, option.id));
            }}
            onLongPress={onLongPress}
          />
        ))}
      </View>
      <View style={styles.foot}>
        <VotersButton
          poll={poll}
          results={results}
          color={soft.color}
          onPress={onShowVoters}
          onLongPress={onLongPress}
        />
        {my_votes.length > 0 && !closed && can_vote ? (
          <Pressable {...action} onPress={() => onVote([])}>
            <Text style={[styles.action, { color: tint }]}>Oyu geri al</Text>
          </Pressable>
        ) : null}
        {can_close && !closed && onClose ? (
          // A poll that is being sent cannot be closed.
          <Pressable {...action} onPress={pending ? undefined : onClose}>
            <Text style={[styles.action, { color: tint }]}>Kapat</Text>
          </Pressable>
        ) : null}
        {closed ? <CircleCheck size={15} {...soft} /> : null}
      </View>
    </View>
  );
}

/**
 * Closed wins over the other two flags. An anonymous poll with several choices reads "Anonim anket
 * · çoklu seçim", and once closed just "Anket kapandı".
 */
function kindOf({ closed, anonymous, multiple }: ChatPoll): string {
  if (closed) return 'Anket kapandı';
  return `${anonymous ? 'Anonim' : 'Açık'} anket${multiple ? ' · çoklu seçim' : ''}`;
}

interface VotersButtonProps {
  poll: ChatPoll;
  results: boolean;
  color: string;
  onPress?: () => void;
  onLongPress?: () => void;
}

function VotersButton({ poll, results, color, onPress, onLongPress }: VotersButtonProps) {
  const { total_voters, anonymous } = poll;
  // Looking at names needs a handler, a poll that is not anonymous, and visible results. Otherwise
  // a tap does nothing and the button role is dropped, but the long press still works.
  const canLook = Boolean(onPress) && !anonymous && results;
  // Three voters in a named poll with visible results give "3 kişi oy verdi · gör". With zero
  // voters the hint is dropped, as there is no name to see.
  const hint = !anonymous && results && total_voters > 0 ? ' · gör' : '';
  return (
    <Pressable
      onPress={canLook ? onPress : undefined}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      role={canLook ? 'button' : undefined}
      hitSlop={8}
      style={styles.voters}
    >
      <Users size={13} color={color} />
      <Text style={[styles.votersText, { color }]}>
        {total_voters > 0 ? `${total_voters} kişi oy verdi` : 'Henüz oy yok'}
        {hint}
      </Text>
    </Pressable>
  );
}

interface OptionProps {
  option: ChatPollOption;
  multiple: boolean;
  chosen: boolean;
  leading: boolean;
  /** The option's share, or null while results do not show. */
  percent: number | null;
  mine: boolean;
  tint: string;
  enabled: boolean;
  onPress: () => void;
  onLongPress?: () => void;
}

/**
 * The role follows the kind of choice, and so does the shape of the empty marker: nearly square
 * for checkboxes, round for radios. The spoken label includes share and votes just when percent is
 * not null, so hidden results are not read out either.
 */
function Option(props: OptionProps) {
  const { option, multiple, chosen, leading, percent, mine, tint, enabled, onPress, onLongPress } = props;
  const faint = alpha(colors.white, mine ? 0.24 : 0.14);
  const vote = useSingleTap(onPress);
  return (
    <Pressable
      {...innerButton}
      disabled={!enabled}
      onPress={vote}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      role={multiple ? 'checkbox' : 'radio'}
      aria-checked={chosen}
      aria-label={percent === null ? option.text : `${option.text}, %${percent}, ${option.votes} oy`}
      style={[styles.option, { borderColor: chosen ? tint : faint }]}
    >
      <Bar percent={percent ?? 0} color={alpha(tint, mine ? 0.22 : 0.28)} />
      {chosen ? (
        <CircleCheck size={19} color={tint} />
      ) : (
        <View style={[styles.marker, { borderColor: softText(mine), borderRadius: multiple ? 5 : 9 }]} />
      )}
      <Text numberOfLines={3} style={[styles.optionText, leading && styles.leading]}>
        {option.text}
      </Text>
      {percent === null ? null : <Text style={[styles.percent, leading && styles.leading]}>%{percent}</Text>}
    </Pressable>
  );
}

/** Animates changes of the share, but not the first value. */
function Bar({ percent, color }: { percent: number; color: string }) {
  // Starts at the share of the first render, so the effect finds nothing to animate on mount. With
  // hidden results that share is 0, and the bar grows from there once a percent arrives.
  const width = useSharedValue(percent);
  useEffect(() => {
    if (width.get() !== percent) {
      width.set(withTiming(percent, { duration: 320, easing: easeOut, reduceMotion: ReduceMotion.System }));
    }
  }, [percent, width]);
  const share = useAnimatedStyle(() => ({ width: `${width.get()}%` }));
  return <Animated.View style={[styles.bar, { backgroundColor: color }, share]} />;
}

/** Who voted for what. */
export function PollVoters({ poll }: { poll: ChatPoll }) {
  // Joining no names gives an empty string, which is falsy, so an option without voters reads "Oy
  // yok" instead of leaving a blank line.
  return (
    <View style={styles.votersList}>
      {poll.options.map(({ id, text, votes, voters }) => (
        <View key={id} style={styles.votersBlock}>
          <Text style={type.bodyStrong}>{`${text} · ${votes}`}</Text>
          <Text style={type.small}>{voters.map(({ name }) => name).join(', ') || 'Oy yok'}</Text>
        </View>
      ))}
    </View>
  );
}

/**
 * The bar is positioned absolutely behind the row's content, and overflow hidden on the option
 * cuts it to the rounded corners. The marker is 18 wide with a margin of 0.5 on each side, 19 in
 * all like the check icon that replaces it, so the text does not shift when an option is chosen.
 */
const styles = StyleSheet.create({
  poll: { gap: 8, paddingVertical: 2 },
  head: { ...layout.row, gap: 5 },
  kind: { fontSize: 12, lineHeight: 16, fontWeight: '600' },
  question: { color: colors.text, fontSize: 16.5, lineHeight: 22, fontWeight: '700' },
  options: { gap: 6 },
  option: {
    ...layout.row,
    gap: 9,
    minHeight: 44,
    paddingHorizontal: 11,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: radius.md,
    overflow: 'hidden',
  },
  bar: { position: 'absolute', left: 0, top: 0, bottom: 0 },
  marker: { width: 18, height: 18, margin: 0.5, borderWidth: 1.5 },
  optionText: { flex: 1, color: colors.text, fontSize: 14.5, lineHeight: 19 },
  leading: { fontWeight: '700' },
  percent: { color: colors.text, fontSize: 13.5, lineHeight: 19, fontVariant: ['tabular-nums'] },
  foot: {
    ...layout.row,
    flexWrap: 'wrap',
    // What has no room beside the voters stands beneath the other actions.
    justifyContent: 'flex-end',
    columnGap: 14,
    rowGap: 6,
    minHeight: 20,
  },
  voters: { ...layout.row, gap: 5, flexShrink: 1, marginRight: 'auto' },
  votersText: { flexShrink: 1, fontSize: 12.5, lineHeight: 17 },
  action: { fontSize: 13, lineHeight: 17, fontWeight: '700' },
  votersList: { gap: 14, paddingHorizontal: 20, paddingBottom: 12 },
  votersBlock: { gap: 2 },
});

/*
 * Renders a poll read-only. One component prints just the question, the other lists the options
 * with their vote totals and the names behind them. Both work from the poll record alone and keep
 * no state.
 */
import { Text, View } from 'react-native';
import type { ChatPoll } from '@/api/records/chat';
import { type } from '@/ui/theme';

export interface PollViewProps {
  poll: ChatPoll;
  mine: boolean;
  accent: string;
  /** The server does not know the poll yet. */
  pending: boolean;
  onVote: (optionIds: number[]) => void;
  onClose?: () => void;
  onShowVoters?: () => void;
}

export function PollView({ poll }: PollViewProps) {
  return <Text style={type.bodyStrong}>{poll.question}</Text>;
}

/** Who voted for what. */
export function PollVoters({ poll }: { poll: ChatPoll }) {
  // An option without voters joins to an empty string, which is falsy, so the fallback text takes
  // its place.
  return (
    <View>
      {poll.options.map(({ id, text, votes, voters }) => (
        <View key={id}>
          <Text style={type.bodyStrong}>{`${text} · ${votes}`}</Text>
          <Text style={type.small}>{voters.map(({ name }) => name).join(', ') || 'Oy yok'}</Text>
        </View>
      ))}
    </View>
  );
}

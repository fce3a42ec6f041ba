/*
 * Shows a business record in a message as one line of strong body text, taken from the card's
 * title.
 */
import { Text } from 'react-native';
import type { MessageCard } from '@/api/records/chat';
import { type } from '@/ui/theme';

export interface BizCardProps {
  card: MessageCard;
  mine: boolean;
  personal: boolean;
  onLongPress?: () => void;
}

/** A business record inside a message. */
export function BizCard({ card }: BizCardProps) {
  return <Text style={type.bodyStrong}>{card.title}</Text>;
}

/*
 * Tells whether a message card is a shared post and draws such a card as its bold title.
 */
import { Text } from 'react-native';
import type { MessageCard } from '@/api/records/chat';
import { type } from '@/ui/theme';

/**
 * A missing card gives false.
 */
export const isPostCard = (card: Pick<MessageCard, 'kind'> | null | undefined): boolean => card?.kind === 'post';

export interface PostShareCardProps {
  card: MessageCard;
  mine: boolean;
  onLongPress?: () => void;
}

/** A community post shared into a chat. */
export function PostShareCard({ card }: PostShareCardProps) {
  return <Text style={type.bodyStrong}>{card.title}</Text>;
}

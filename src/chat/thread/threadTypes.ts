import type { CardKind, Message, ProChatConfig } from '@/api/records/chat';
import type { DeliveryState } from '@/chat/engine/messages/messageDelivery';

/** Callbacks of the message rows. All rows share one object, so that none re-renders for another. */
export interface MessageActions {
  onReply(message: Message): void;
  onReact(message: Message, emoji: string): void;
  onRetry(message: Message): void;
  onJumpTo(messageId: number): void;
  onOpenProfile(userId: number): void;
  onToggleSelect(message: Message): void;
  onVote(message: Message, optionIds: number[]): void;
  onClosePoll(message: Message): void;
  onShowVoters(message: Message): void;
  onLongPress(message: Message): void;
}

export interface MessageItemProps {
  m: Message;
  mine: boolean;
  /** The message opens, or closes, a run of one sender's messages. */
  first: boolean;
  last: boolean;
  group: boolean;
  delivery: DeliveryState;
  accent: string;
  actions: MessageActions;
  selecting?: boolean;
  selected?: boolean;
  /** Number of the jump to this message, or 0. */
  highlight?: number;
  personal?: boolean;
}

export interface ComposerProps {
  conversationId: number;
  replyTo: Message | null;
  editing: Message | null;
  onClearReply(): void;
  onClearEdit(): void;
  /** Starts editing again after the server has refused an edit. */
  onEdit(message: Message): void;
  onSent(): void;
  stickers?: string[];
  maxLength?: number;
  accent: string;
  pro: ProChatConfig | null;
  mentions?: boolean;
  cardKinds?: CardKind[];
  canPoll?: boolean;
  myId: number | null;
  onWatch?: () => void;
}

/** A question to the assistant about the open conversation. */
export type KioRequest =
  | { kind: 'summary' }
  | { kind: 'translate'; messageId: number; preview: string }
  | { kind: 'transcribe'; messageId: number };

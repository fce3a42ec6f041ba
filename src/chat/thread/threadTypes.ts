import type { CardKind, Message, ProChatConfig } from '@/api/records/chat';
import type { DeliveryState } from '@/chat/engine/messages/messageDelivery';

/** What a message row can ask of the thread. One record serves all rows, so that a row redraws only for itself. */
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
  /** Sequence number of the jump that leads here, else 0. */
  highlight?: number;
  personal?: boolean;
}

export interface ComposerProps {
  conversationId: number;
  replyTo: Message | null;
  editing: Message | null;
  onClearReply(): void;
  onClearEdit(): void;
  /** An edit that the server refused is taken up again. */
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

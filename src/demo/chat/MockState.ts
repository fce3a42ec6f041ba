import type { BizNotification } from '@/api/records/business';
import type { ConversationSummary, Message } from '@/api/records/chat';
import type { RequestList } from '@/api/records/people';
import { notFound } from '../answering';
import { type ChatWorld, rowOf, type StoredConversation } from './chatBuilders';
import { listPreview } from './chatPreviews';
import { businessWorld } from './seeds/businessWorld';
import { personalWorld } from './seeds/personalWorld';

export type { StoredConversation } from './chatBuilders';

const EMPTY_WORLD: ChatWorld = { convs: [], messages: [], requests: { incoming: [], outgoing: [] }, notifications: [] };

/** The demo's conversations, messages, requests and notifications. */
export class MockState {
  /** In stored order, which is not the order of the list. */
  convs: StoredConversation[] = [];
  /** By conversation, oldest first. */
  messages = new Map<number, Message[]>();
  /** Ids deleted for everyone that no long poll has told yet, by conversation. */
  removed = new Map<number, number[]>();
  nextId = 1000;
  requests: RequestList = { incoming: [], outgoing: [] };
  notifications: BizNotification[] = [];
  /** Grows with every change that a client must see. */
  version = 1;
  /** Until when the other side types, in whichever conversation. */
  typingUntil = 0;
  /** Grows when the world is replaced. */
  generation = 0;

  constructor() {
    this.enter(businessWorld());
  }

  list(): ConversationSummary[] {
    return this.convs.map(rowOf);
  }

  find(id: number): StoredConversation {
    const found = this.convs.find((conversation) => conversation.id === id);
    if (!found) throw notFound('Sohbet bulunamadı.');
    return found;
  }

  messagesOf(conversationId: number): Message[] {
    return this.messages.get(conversationId) ?? [];
  }

  findMessage(conversationId: number, messageId: number): Message {
    const found = this.messagesOf(conversationId).find(({ id }) => id === messageId);
    if (!found) throw notFound('Mesaj bulunamadı.');
    return found;
  }

  /** A message that the phone sent before, perhaps without hearing the answer. */
  sentAs(conversationId: number, clientId: string | null | undefined): Message | undefined {
    return clientId ? this.messagesOf(conversationId).find((message) => message.client_uuid === clientId) : undefined;
  }

  takeId(): number {
    const id = this.nextId;
    this.nextId += 1;
    return id;
  }

  push(conversationId: number, message: Message): void {
    const conversation = this.find(conversationId);
    this.messages.set(conversationId, [...this.messagesOf(conversationId), message]);
    conversation.last_at = message.created_at;
    conversation.preview = listPreview(message);
    this.version += 1;
  }

  /** Unread messages of the conversations that are not muted. */
  unread(): number {
    return this.convs.reduce((sum, { muted, unread }) => sum + (muted ? 0 : unread), 0);
  }

  /** Lets the demo's people do something by themselves, unless the world is another one by then. */
  later(ms: number, act: () => void): ReturnType<typeof setTimeout> {
    const { generation } = this;
    return setTimeout(() => {
      if (this.generation === generation) act();
    }, ms);
  }

  /** Replaces the business world by that of a personal account, which has nothing in it yet when it is new. */
  personalize(name: string, username: string, empty: boolean): void {
    this.generation += 1;
    this.enter(empty ? EMPTY_WORLD : personalWorld(name, username));
    this.version += 1;
  }

  private enter({ convs, messages, requests, notifications }: ChatWorld): void {
    this.convs = [...convs];
    this.messages = new Map();
    this.removed = new Map();
    this.requests = { incoming: [...requests.incoming], outgoing: [...requests.outgoing] };
    this.notifications = notifications;
    this.typingUntil = 0;
    for (const message of messages) {
      this.messages.set(message.conversation_id, [...this.messagesOf(message.conversation_id), message]);
    }
    for (const conversation of convs) {
      const last = this.messagesOf(conversation.id).at(-1);
      if (last) Object.assign(conversation, { last_at: last.created_at, preview: listPreview(last) });
    }
  }
}

import type { BizNotification } from '@/api/records/business';
import type { ConversationDetail, ConversationSummary, Message } from '@/api/records/chat';
import type { RequestList } from '@/api/records/people';
import { notFound } from './answering';

/** A row of the list, with what only the conversation's detail shows. */
export type StoredConversation = ConversationSummary & { detail: Partial<ConversationDetail> };

/** The demo's conversations, messages, requests and notifications. */
export class MockState {
  convs: StoredConversation[] = [];
  messages = new Map<number, Message[]>();
  removed = new Map<number, number[]>();
  nextId = 1000;
  requests: RequestList = { incoming: [], outgoing: [] };
  notifications: BizNotification[] = [];
  /** Grows with every change that a client must see. */
  version = 1;
  typingUntil = 0;
  /** Grows when the world is replaced. */
  generation = 0;

  find(id: number): StoredConversation {
    const found = this.convs.find((conversation) => conversation.id === id);
    if (!found) throw notFound('Sohbet bulunamadı.');
    return found;
  }

  /** Replaces the business world by that of a personal account. */
  personalize(_name: string, _username: string, _empty: boolean): void {
    this.generation += 1;
    this.version += 1;
  }
}

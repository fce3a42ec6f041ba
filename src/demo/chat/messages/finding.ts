import { cut } from '@/api/cut';
import type {
  MediaPage,
  MediaType,
  Mentionable,
  MentionPage,
  Message,
  MessageSearchPage,
  MessageSearchQuery,
  SearchType,
} from '@/api/records/chat';
import { istanbulDay } from '@/chat/engine/messages/messageSearch';
import { plainText } from '@/chat/engine/messages/richText';
import { foldTurkish as fold } from '@/chat/engine/messages/turkishFold';
import { MOCK_ME_ID } from '../../people/demoPeople';
import type { MockPro } from '../MockPro';

const MENTIONABLE_MAX = 20;
const HITS_MAX = 30;
const EXCERPT_LENGTH = 200;

const newestFirst = (a: { id: number }, b: { id: number }) => b.id - a.id;

export function mentionable(pro: MockPro, conversationId: number, text: string): Mentionable {
  const { members, can_mention_all } = pro.detail(conversationId);
  const wanted = fold(text.replace(/^@/, ''));
  const people = members.flatMap(({ id, name, handle, avatar }) => {
    if (id === MOCK_ME_ID || !handle) return [];
    const matches = fold(handle).startsWith(wanted) || fold(name).includes(wanted);
    return matches ? [{ id, name, username: handle, avatar }] : [];
  });
  return { people: people.slice(0, MENTIONABLE_MAX), everyone: can_mention_all === true };
}

/** Where somebody mentioned me. */
export function mentions(pro: MockPro): MentionPage {
  const items = pro.s.convs.flatMap(({ id, kind, title }) =>
    pro
      .visible(id)
      .filter(({ mentions_me }) => mentions_me)
      .map((message) => ({ message, conversation: { id, kind, title } })),
  );
  return { items: items.sort((a, b) => newestFirst(a.message, b.message)), next_before: null };
}

export function media(pro: MockPro, conversationId: number, type: MediaType): MediaPage {
  const belongs = (message: Message): boolean => {
    if (type === 'photo') return message.type === 'image' && message.attachment !== null;
    if (type === 'file' || type === 'voice') return message.type === type;
    return Boolean(message.link);
  };
  const items = pro.visible(conversationId).filter((one) => !one.deleted && !one.view_once && belongs(one));
  return { items: items.reverse(), next_before: null };
}

function searchableText({ type, body, card, poll, attachment }: Message): string {
  if (type === 'card') return `${card?.title ?? ''} ${body ?? ''}`;
  if (type === 'poll') return poll?.question ?? '';
  if (type === 'file') return `${attachment?.name ?? ''} ${body ?? ''}`;
  return body ?? '';
}

function isOfType(message: Message, type: SearchType | undefined): boolean {
  switch (type) {
    case 'text':
    case 'file':
    case 'voice':
      return message.type === type;
    case 'photo':
      return message.type === 'image';
    case 'link':
      return Boolean(message.link);
    default:
      return true;
  }
}

export function searchMessages(pro: MockPro, query: MessageSearchQuery): MessageSearchPage {
  const { q, type, from, conversation_id, date_from, date_to } = query;
  const wanted = fold(q ?? '');
  const matches = (message: Message): boolean => {
    if (message.deleted || message.view_once || message.type === 'system') return false;
    if ((from != null && message.user_id !== from) || !isOfType(message, type)) return false;
    const day = istanbulDay(Date.parse(message.created_at));
    if ((date_from && day < date_from) || (date_to && day > date_to)) return false;
    return fold(searchableText(message)).includes(wanted);
  };
  const messages = pro.s.convs
    .filter(({ id }) => conversation_id == null || id === conversation_id)
    .flatMap((conversation) =>
      pro
        .visible(conversation.id)
        .filter(matches)
        .map((message) => ({
          id: message.id,
          conversation_id: conversation.id,
          conversation: conversation.title,
          kind: conversation.kind,
          user_id: message.user_id,
          user_name: message.user_name,
          type: message.type,
          body: cut(plainText(searchableText(message)), EXCERPT_LENGTH),
          created_at: message.created_at,
          attachment: message.attachment,
          link: message.link ?? null,
        })),
    );
  return { messages: messages.sort(newestFirst).slice(0, HITS_MAX), next_before: null };
}

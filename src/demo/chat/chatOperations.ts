import { ApiError } from '@/api/errors';
import { searchKey } from '@/api/formatters';
import type { ChatConfig, ChatCoreOperations, Message, MessagePage, RealtimeOperations } from '@/api/records/chat';
import type { PeopleOperations, SupportOperations } from '@/api/records/people';
import { toggleReaction } from '@/chat/engine/messages/reactionRules';
import { hideQuotes } from '@/chat/engine/threads/quotes';
import { invalid, isoTime, pause } from '../answering';
import { DEMO_ICE_SERVERS } from '../calls/callOperations';
import type { MockApi } from '../MockApi';
import { MOCK_ME_ID } from '../people/demoPeople';
import { peopleOperations } from '../people/peopleOperations';
import { OWNER, SUPPORT_AGENT } from '../personas';
import { forbidden } from './chatBuilders';
import { listPreview } from './chatPreviews';
import { demoChatConfigV14 } from './demoChatConfig';
import { waitForNews } from './longPoll';
import type { MockPro } from './MockPro';
import type { MockState } from './MockState';
import { sendOperations } from './sendOperations';

export type ChatGroup = ChatCoreOperations &
  RealtimeOperations &
  PeopleOperations &
  Pick<SupportOperations, 'openSupport'>;

const PAGE = 50;
/** Messages on either side of the one that a page is asked around. */
const AROUND = 15;
const DELETED_AT_ONCE_MAX = 100;
const CHANGE_MS = 120;

const STICKERS = [
  'merhaba',
  'tesekkurler',
  'tamam',
  'kalp',
  'guluyor',
  'agliyor',
  'saskin',
  'uyku',
  'kutlama',
  'kahve',
  'acil',
  'geliyorum',
  'siparis-hazir',
  'stok-bitti',
  'hesap',
  'afiyet',
];

function chatConfig(pro: MockPro): ChatConfig {
  const { identity, badges, watch, share, ice_ttl } = demoChatConfigV14();
  return {
    identity,
    badges,
    watch,
    me: { id: MOCK_ME_ID, name: OWNER.name, admin: true, platform: false },
    stickers: STICKERS,
    quick_reactions: ['❤\uFE0F', '👍', '😂', '😮', '😢', '🙏'],
    limits: {
      message_length: 4000,
      edit_minutes: 2880,
      image_mb: 8,
      file_mb: 10,
      voice_mb: 5,
      voice_seconds: 120,
      avatar_mb: 2,
      request_message: 300,
      bio: 120,
      rename_days: 14,
      reactions_per_message: 8,
    },
    calls: {
      enabled: true,
      ice_servers: DEMO_ICE_SERVERS,
      ring_seconds: 45,
      heartbeat_seconds: 5,
      stale_seconds: 45,
      ice_ttl,
      share,
    },
    realtime: { enabled: true, wait_seconds: 25 },
    support: { handle: SUPPORT_AGENT.handle, display_name: SUPPORT_AGENT.name },
    manual_badges: [],
    pro: pro.config(),
  };
}

type PageChoice = Parameters<ChatCoreOperations['messages']>[1];

function messagePage(s: MockState, pro: MockPro, id: number, { before, after, around }: PageChoice = {}): MessagePage {
  const conversation = s.find(id);
  const visible = pro.visible(id);
  let messages: Message[];
  let has_after = false;
  if (around != null) {
    const found = visible.findIndex((message) => message.id >= around);
    const centre = found < 0 ? visible.length : found;
    messages = visible.slice(Math.max(0, centre - AROUND), centre + AROUND);
    has_after = centre + AROUND < visible.length;
  } else {
    const wanted = (message: Message) => (after != null ? message.id > after : before == null || message.id < before);
    messages = visible.filter(wanted).slice(-PAGE);
  }
  Object.assign(conversation, { unread: 0, unread_mentions: 0, marked_unread: false });
  const isNewest = before == null && after == null && around == null;
  return { messages, has_before: false, has_after, now: isoTime(), ...(isNewest && { conversation: pro.detail(id) }) };
}

export const chatOperations = (mock: MockApi): ChatGroup => {
  /** The account's conversations, with their examples laid out. */
  const world = () => {
    const { s, pro } = mock;
    pro.ensure();
    return { s, pro };
  };
  const answer = <T>(build: (s: MockState, pro: MockPro) => T): Promise<T> =>
    mock.b(() => {
      const { s, pro } = world();
      return build(s, pro);
    }, mock.latency);

  const changeMessage = async (id: number, messageId: number, change: (message: Message) => void) => {
    const { s } = world();
    const message = s.findMessage(id, messageId);
    change(message);
    s.version += 1;
    return mock.d(message, CHANGE_MS);
  };

  return {
    ...peopleOperations(mock, world),
    ...sendOperations(mock),
    wait: (request, signal) => waitForNews(mock, request, signal),

    chatConfig: () => answer((_, pro) => chatConfig(pro)),
    conversations: (_fp, options) =>
      answer((s, pro) => ({
        unchanged: false,
        conversations: pro.filterList(s.list(), options),
        fp: String(s.version),
        requests: s.requests.incoming.length,
        total: pro.total(),
      })),
    conversation: (id) => answer((_, pro) => pro.detail(id)),
    messages: (id, choice) => answer((s, pro) => messagePage(s, pro, id, choice)),

    edit: (id, messageId, body) =>
      changeMessage(id, messageId, (message) =>
        Object.assign(message, { body, edited: true, edited_at: isoTime(), link: mock.pro.linkFor(body) }),
      ),
    remove(id, messageId) {
      const { s } = world();
      s.messages.set(id, hideQuotes(s.messagesOf(id), [messageId]));
      return changeMessage(id, messageId, (message) =>
        Object.assign(message, { deleted: true, body: null, attachment: null, reactions: [] }),
      );
    },
    react: (id, messageId, emoji) =>
      changeMessage(id, messageId, (message) => {
        message.reactions = toggleReaction(message.reactions, emoji);
      }),

    async deleteMessages(id, messageIds, mode) {
      await pause(300);
      const { s } = world();
      const conversation = s.find(id);
      if (messageIds.length > DELETED_AT_ONCE_MAX) {
        throw new ApiError('Tek seferde en fazla 100 mesaj silinebilir.', 422, 'validation_failed', {
          ids: ['En fazla 100 mesaj.'],
        });
      }
      const all = s.messagesOf(id);
      const chosen = all.filter((message) => messageIds.includes(message.id));
      if (mode === 'everyone' && chosen.some(({ can_delete, type }) => !can_delete || type === 'system')) {
        throw forbidden('Yalnızca kendi mesajlarınızı herkesten silebilirsiniz.');
      }
      const removed = chosen.map((message) => message.id);
      const kept = all.filter((message) => !chosen.includes(message));
      s.messages.set(id, mode === 'everyone' ? hideQuotes(kept, removed) : kept);
      if (mode === 'everyone') s.removed.set(id, [...(s.removed.get(id) ?? []), ...removed]);
      const last = kept.at(-1);
      conversation.preview = last ? listPreview(last) : null;
      s.version += 1;
      return { removed, mode };
    },
    async clearConversation(id, mode) {
      await pause(400);
      const { s } = world();
      const conversation = s.find(id);
      if (mode === 'both' && conversation.kind !== 'direct' && conversation.kind !== 'direct_x') {
        throw invalid('Yalnızca birebir sohbetlerde yapılabilir.', undefined, 'invalid_request');
      }
      const all = s.messagesOf(id);
      const mine = mode === 'both' ? all.filter(({ user_id }) => user_id === MOCK_ME_ID) : [];
      s.messages.set(id, []);
      Object.assign(conversation, { preview: null, unread: 0 });
      s.version += 1;
      return {
        ok: true,
        cleared_upto: Math.max(0, ...all.map((message) => message.id)),
        removed: mine.map((message) => message.id),
        total: s.unread(),
      };
    },

    markRead: async (id) => {
      const { s } = world();
      s.find(id).unread = 0;
      return s.unread();
    },
    typing: async () => {},
    mute: async (id, muted, duration) => world().pro.mute(id, muted, duration),
    presence: () =>
      answer(() => ({
        presence: { online: true, last_seen: isoTime() },
        typing: [],
        blocked: null,
        peer_read: null,
      })),

    search: (text) =>
      answer((s) => {
        const wanted = searchKey(text);
        return {
          conversations: s.list().filter(({ title }) => searchKey(title).includes(wanted)),
          messages: s.convs.flatMap(({ id, title, kind }) =>
            s
              .messagesOf(id)
              .filter(({ type, body }) => type === 'text' && body && searchKey(body).includes(wanted))
              .map((message) => ({
                id: message.id,
                conversation_id: id,
                conversation: title,
                kind,
                user_id: message.user_id,
                user_name: message.user_name,
                body: message.body!,
                created_at: message.created_at,
              })),
          ),
        };
      }),
  };
};

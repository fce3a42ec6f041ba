import type { ConversationSummary, Message } from '@/api/records/chat';

/** A message of user 2, one second after the one with the id before. */
export const message = (id: number, fields: Partial<Message> = {}): Message => ({
  id,
  conversation_id: 5,
  user_id: 2,
  user_name: 'Mert Çağlar',
  user_avatar: null,
  user_mirelo: false,
  type: 'text',
  body: `Mesaj ${id}`,
  deleted: false,
  edited: false,
  reply: null,
  attachment: null,
  reactions: [],
  created_at: new Date(Date.UTC(2026, 4, 1) + id * 1000).toISOString(),
  editable_until: null,
  can_delete: false,
  auto: null,
  call: null,
  ...fields,
});

export const conversation = (id: number, fields: Partial<ConversationSummary> = {}): ConversationSummary => ({
  id,
  kind: 'group',
  title: `Sohbet ${id}`,
  subtitle: '3 üye',
  peer_id: null,
  avatar: null,
  handle: null,
  unread: 0,
  muted: false,
  owner: false,
  can_post: true,
  last_at: new Date(Date.UTC(2026, 4, 1) + id * 1000).toISOString(),
  preview: { text: 'Merhaba', who: 'Mert', system: false, deleted: false, type: 'text' },
  ...fields,
});

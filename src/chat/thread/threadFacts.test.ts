import { conversation } from '@test/chatFixtures';
import type { ChatConfig, ConversationDetail, ConversationKind } from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { effectivePro } from '@/chat/engine/config/proDefaults';
import { closedNotice, threadFacts } from './threadFacts';

const config: ChatConfig = {
  calls: { enabled: true },
  group_calls: { enabled: true },
  watch: {},
  pro: { cards: ['stock'], kio: { available: true } },
};

interface Case {
  kind?: ConversationKind;
  detail?: Partial<ConversationDetail> | null;
  me?: { permissions?: object; features?: object; platform_owner?: boolean };
  chat?: ChatConfig;
  personal?: boolean;
}

function facts({ kind = 'direct', detail = {}, me = {}, chat = config, personal = false }: Case) {
  return threadFacts({
    id: 5,
    detail: detail && ({ ...conversation(5), kind, peer_id: 8, blocked: null, ...detail } as ConversationDetail),
    row: conversation(5, { kind, title: 'Satırdaki ad', peer_id: 8 }),
    me: {
      user: { id: 1, platform_owner: me.platform_owner ?? false },
      features: { calls: true, ...me.features },
      permissions: { ...me.permissions },
    } as Me,
    config: chat,
    pro: effectivePro(chat.pro),
    personal,
  });
}

test.each<[string, Case, 'person' | 'group' | null]>([
  ['one-to-one; an unnamed permission allows', {}, 'person'],
  ['a group', { kind: 'group_x' }, 'group'],
  ['the product’s support', { kind: 'support' }, 'person'],
  ['a branch channel', { kind: 'branch' }, null],
  ['before the detail is there', { detail: null }, 'person'],
  ['somebody blocked', { detail: { blocked: 'them' } }, null],
  ['no right to write', { kind: 'group', detail: { can_post: false } }, null],
  ['calls forbidden to the user', { me: { permissions: { calls: false } } }, null],
  ['a server without calls', { me: { features: { calls: false } } }, null],
  ['calls switched off in the chat', { chat: { ...config, calls: {} } }, null],
])('who can be called: %s', (_, given, expected) => {
  const { canCallPerson, canCallGroup } = facts(given);
  expect([canCallPerson, canCallGroup]).toEqual([expected === 'person', expected === 'group']);
});

test('until the detail is there, the row speaks for it', () => {
  expect(facts({ kind: 'group', detail: null })).toMatchObject({
    name: 'Satırdaki ad',
    groupLike: true,
    canPost: true,
    canPin: true,
    kioUsable: false,
    canWatch: true,
    cardKinds: ['stock'],
  });
  expect(facts({ personal: true }).cardKinds).toEqual([]);
});

test('what can be reported', () => {
  expect(facts({}).reportTarget).toMatchObject({ type: 'user', userId: 8, conversationId: 5 });
  expect(facts({ kind: 'group' }).reportTarget).toMatchObject({ type: 'group', conversationId: 5 });
  expect(facts({ kind: 'support' }).reportTarget).toBeNull();
  expect(facts({ me: { platform_owner: true } }).reportTarget).toBeNull();
});

test.each<[Partial<ConversationDetail>, string | undefined, number | null | undefined]>([
  [{ can_post: true }, undefined, undefined],
  [{ blocked: 'me', peer_id: 8 }, 'Bu kişiyi engellediniz. Yazmak için engeli kaldırın.', 8],
  [{ blocked: 'me', peer_id: null }, 'Bu kişiyi engellediniz. Yazmak için engeli kaldırın.', null],
  [{ blocked: 'them', suspended: true }, 'Bu kişiye mesaj gönderemezsiniz.', null],
  [{ suspended: true, kind: 'announce' }, 'İşletmeler arası mesajlaşmanız askıya alındı.', null],
  [{ kind: 'announce' }, 'Duyurulara yalnızca yöneticiler yazabilir.', null],
  [{ kind: 'group' }, 'Bu sohbete yazamazsınız.', null],
])('why nothing can be written: %j', (detail, text, unblock) => {
  const notice = closedNotice({ can_post: false, blocked: null, ...detail } as ConversationDetail);
  expect([notice?.text, notice?.unblock]).toEqual([text, unblock]);
});

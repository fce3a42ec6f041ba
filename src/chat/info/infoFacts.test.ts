import { conversation } from '@test/chatFixtures';
import type { ChatConfig, ConversationDetail, ConversationSummary, Member } from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { PRO_DEFAULTS } from '@/chat/engine/config/proDefaults';
import { infoFacts, memberMenu, memberTag } from './infoFacts';

const member = (id: number, fields: Partial<Member> = {}) =>
  ({ id, owner: false, admin: false, mirelo: false, ...fields }) as Member;

const facts = ({
  detail,
  row,
  me,
  pro = true,
}: {
  detail?: Partial<ConversationDetail>;
  row?: Partial<ConversationSummary>;
  me?: { platform?: boolean; calls?: boolean };
  pro?: boolean;
} = {}) =>
  infoFacts({
    detail: {
      ...conversation(5),
      blocked: null,
      is_owner: false,
      members: [member(1), member(2)],
      ...detail,
    } as ConversationDetail,
    row: row && conversation(5, row),
    me: {
      user: { id: 1, platform_owner: me?.platform ?? false },
      features: { calls: true },
      permissions: { calls: me?.calls },
    } as Me,
    config: { calls: { enabled: true } } as ChatConfig,
    pro: pro ? PRO_DEFAULTS : null,
  });

test('calls need the right to call, an open conversation and one other person', () => {
  const direct = { kind: 'direct_x' } as const;
  expect(facts({ detail: direct }).canCall).toBe(true);
  expect(facts({ detail: { kind: 'support' } }).canCall).toBe(true);
  expect(facts({ detail: direct, me: { calls: false } }).canCall).toBe(false);
  expect(facts({ detail: { ...direct, blocked: 'them' } }).canCall).toBe(false);
  expect(facts({ detail: { ...direct, can_post: false } }).canCall).toBe(false);
  expect(facts().canCall).toBe(false);
});

test('a mute lasts until the end that the list knows', () => {
  const at = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString();
  const muted = { muted: true };
  expect(facts({ detail: muted }).muted).toBe(true);
  expect(facts({ detail: muted, row: { muted_until: at(5) } }).muted).toBe(true);
  expect(facts({ detail: muted, row: { muted_until: at(-5) } }).muted).toBe(false);
  expect(facts({ detail: { muted: false }, row: { muted: true } }).muted).toBe(false);
});

test('only the owner of a group gives roles and sends members away', () => {
  const owned = { is_owner: true };
  const other = member(2);
  expect(memberMenu(facts({ detail: owned }), other)).toEqual({ role: 'admin', remove: true, report: true });
  expect(memberMenu(facts({ detail: owned }), member(2, { admin: true })).role).toBe('member');
  expect(memberMenu(facts({ detail: owned, pro: false }), other)).toEqual({ role: null, remove: true, report: true });
  expect(memberMenu(facts({ detail: { ...owned, kind: 'branch' } }), other).remove).toBe(false);
  expect(memberMenu(facts(), other)).toEqual({ role: null, remove: false, report: true });
  for (const silent of [facts({ me: { platform: true } }), facts({ detail: { kind: 'support' } })]) {
    expect(memberMenu(silent, other).report).toBe(false);
  }
  expect(memberMenu(facts(), member(2, { mirelo: true })).report).toBe(false);
});

test('an owner is called so in groups only', () => {
  const owner = member(1, { owner: true, admin: true });
  expect([memberTag(owner, true), memberTag(owner, false)]).toEqual(['Sahip', 'Yönetici']);
  expect([memberTag(member(2, { admin: true }), true), memberTag(member(3), true)]).toEqual(['Yönetici', null]);
});

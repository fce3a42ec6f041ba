import { searchKey } from '@/api/formatters';
import type { ChatCoreOperations, Member } from '@/api/records/chat';
import type { BlockedPerson, MessageRequest, PeopleOperations, Person, SupportOperations } from '@/api/records/people';
import { usernameOf } from '../accounts/demoAccounts';
import { invalid, isoTime, notFound, pause } from '../answering';
import { conv, msg, type StoredConversation, systemLine } from '../chat/chatBuilders';
import { listPreview } from '../chat/chatPreviews';
import type { MockPro } from '../chat/MockPro';
import type { MockState } from '../chat/MockState';
import { supportAgent, supportChat } from '../chat/seeds/sharedChats';
import { demoState } from '../demoState';
import type { MockApi } from '../MockApi';
import {
  CASHIER,
  CHEF,
  CONTACT,
  FIRST_BRANCH,
  MANAGER,
  OTHER_OWNER,
  SECOND_BRANCH,
  STRANGER,
  SUPPORT_AGENT,
  TRAVELLER,
  WAITER,
} from '../personas';
import { demoBadges, MOCK_ME_ID, MOCK_ME_MEMBER, mockMember } from './demoPeople';

const GROUP_MAX = 50;
const ONLY_CONTACTS = 'Gruba yalnızca sohbet ettiğiniz kişileri ekleyebilirsiniz.';

const refused = (message: string) => invalid(message, undefined, 'invalid_request');

const COLLEAGUES = [
  { ...CHEF, role: 'Mutfak', branch: FIRST_BRANCH.name },
  { ...CASHIER, role: 'Kasiyer', branch: FIRST_BRANCH.name },
  { ...WAITER, role: 'Garson', branch: SECOND_BRANCH.name },
  { ...MANAGER, role: 'Yönetici', branch: SECOND_BRANCH.name },
].map(({ id, name, role, branch, handle }) => ({ id, name, role, branch, handle, avatar: null }));

/** The people outside the own business whom the user talks with. */
const contactsOf = ({ convs }: MockState): Member[] =>
  convs.flatMap(({ kind, peer_id, detail }) => {
    const peer = kind === 'direct_x' ? detail.members.find(({ id }) => id === peer_id) : undefined;
    return peer ? [peer] : [];
  });

/** The people of the own business, with the badges that the conversations know. */
const colleaguesOf = ({ convs }: MockState): Member[] =>
  COLLEAGUES.map(
    ({ id, name, role, branch, handle }) =>
      convs.flatMap(({ detail }) => detail.members).find((member) => member.id === id) ??
      mockMember(id, name, role, branch, [], { handle }),
  );

const chatWith = ({ convs }: MockState, userId: number): StoredConversation | undefined =>
  convs.find(({ kind, peer_id }) => kind === 'direct_x' && peer_id === userId);

// People search --------------------------------------------------------------

type Found = Omit<Person, 'relation' | 'avatar' | 'same_tenant' | 'role' | 'branch'>;

const otherOwner: Found = {
  id: OTHER_OWNER.id,
  name: OTHER_OWNER.name,
  handle: OTHER_OWNER.handle,
  bio: `${OTHER_OWNER.business} sahibi`,
  business: OTHER_OWNER.business,
  badges: [demoBadges.beta],
};
const stranger: Found = { id: STRANGER.id, name: STRANGER.name, handle: STRANGER.handle, bio: null, badges: [] };

const outsider = (found: Found, relation: Person['relation']): Person => ({
  avatar: null,
  same_tenant: false,
  role: null,
  branch: null,
  ...found,
  relation,
});

function businessSearch(text: string): Person[] {
  const beginning = text.replace(/^@/, '').slice(0, 2);
  return [
    outsider(otherOwner, { state: 'connected', blocked: null, conversation_id: 6 }),
    outsider({ ...stranger, business: STRANGER.business }, { state: 'none', blocked: null, can_request: true }),
  ].filter(({ handle }) => handle!.startsWith(beginning));
}

function personalSearch(s: MockState, text: string): Person[] {
  const wanted = searchKey(text.replace(/^@/, ''));
  const candidates: (Found & { nick_only?: boolean })[] = [
    {
      id: CONTACT.id,
      name: CONTACT.name,
      handle: CONTACT.handle,
      nick_only: true,
      bio: 'Kitap kurdu',
      business: null,
      personal: true,
      badges: [demoBadges.early],
    },
    otherOwner,
    { ...stranger, business: null, personal: true },
    {
      id: TRAVELLER.id,
      name: TRAVELLER.name,
      handle: TRAVELLER.handle,
      bio: 'Fotoğraf · seyahat',
      business: null,
      personal: true,
      badges: [],
    },
  ];
  return candidates
    .filter(({ handle, name }) => handle!.startsWith(wanted) || searchKey(name).includes(wanted))
    .map((found) => {
      const chat = chatWith(s, found.id);
      return outsider(
        found,
        chat
          ? { state: 'connected', blocked: null, conversation_id: chat.id }
          : { state: 'none', blocked: null, can_request: true },
      );
    });
}

function personOf(s: MockState, userId: number): Person {
  const { convs } = s;
  const member = convs.flatMap(({ detail }) => detail.members).find(({ id }) => id === userId);
  // Whom nobody has talked with yet is known by the search alone.
  const found = member
    ? undefined
    : (demoState.personal ? personalSearch(s, '') : businessSearch('')).find(({ id }) => id === userId);
  if (found) return found;
  return {
    id: userId,
    name: member?.name ?? 'Kişi',
    handle: member?.handle ?? null,
    avatar: null,
    bio: 'Mirelo kullanıcısı',
    business: member?.branch ?? null,
    branch: member?.branch ?? null,
    same_tenant: true,
    role: member?.role ?? null,
    badges: member?.badges ?? [],
    relation: {
      state: 'colleague',
      blocked: null,
      conversation_id: convs.find(({ peer_id }) => peer_id === userId)?.id ?? null,
    },
  };
}

// Conversations --------------------------------------------------------------

/** The user, as the others see them in a conversation. */
const meAsMember = (mock: MockApi): Member =>
  demoState.personal ? mockMember(MOCK_ME_ID, mock.meName(), `@${usernameOf(demoState.personal)}`, '') : MOCK_ME_MEMBER;

function newConversationId({ convs }: MockState): number {
  let id = 50 + convs.length;
  // After a conversation was left, the count leads to a number that is still in use.
  while (convs.some((conversation) => conversation.id === id)) id += 1;
  return id;
}

/** Begins the conversation of two people and gives its id. */
function beginChat(s: MockState, kind: 'direct' | 'direct_x', subtitle: string, other: Member, me: Member): number {
  const { id: peer_id, name: title, handle, badges } = other;
  const row = { id: newConversationId(s), kind, title, subtitle, peer_id, handle, last_at: isoTime() };
  s.convs.push(conv(row, [other, me], { peer_read: 0, badges }));
  s.messages.set(row.id, []);
  s.version += 1;
  return row.id;
}

function openDirect(mock: MockApi, s: MockState, userId: number): number {
  const known = s.convs.find(({ peer_id }) => peer_id === userId);
  if (known) return known.id;
  const colleague = colleaguesOf(s).find(({ id }) => id === userId);
  if (!colleague) throw notFound('Bulunamadı.');
  return beginChat(s, 'direct', `${colleague.role} · ${colleague.branch}`, colleague, meAsMember(mock));
}

/** The conversation begins with what was asked. */
function acceptRequest(mock: MockApi, s: MockState, { user, message, created_at }: MessageRequest): number {
  const { id, name, handle, business, badges } = user;
  const at = handle ? `@${handle}` : '';
  const known = chatWith(s, id);
  const subtitle = business ? `${at} · ${business}` : 'Kişisel hesap';
  const other = mockMember(id, name, at, business ?? '', badges, { handle });
  const chat = known?.id ?? beginChat(s, 'direct_x', subtitle, other, meAsMember(mock));
  s.push(chat, msg(s.takeId(), chat, id, name, message, 0, { created_at }));
  return chat;
}

// Groups ---------------------------------------------------------------------

function createGroup(mock: MockApi, s: MockState, title: string, userIds: readonly number[]): number {
  const account = demoState.personal;
  const me = meAsMember(mock);
  let members = [me, ...colleaguesOf(s).filter((colleague) => userIds.includes(colleague.id))];
  if (account) {
    const contacts = contactsOf(s);
    if (!userIds.every((userId) => contacts.some(({ id }) => id === userId))) throw refused(ONLY_CONTACTS);
    if (userIds.length + 1 > GROUP_MAX) throw refused('Bir grupta en fazla 50 kişi olabilir.');
    members = [{ ...me, owner: true }, ...contacts.filter(({ id }) => userIds.includes(id))];
  }

  const id = newConversationId(s);
  const creation = systemLine(s.takeId(), id, `${mock.meName()} grubu oluşturdu`);
  const group = conv(
    {
      id,
      kind: account ? 'group_x' : 'group',
      title,
      subtitle: `${userIds.length + 1} üye`,
      owner: true,
      last_at: creation.created_at,
      preview: listPreview(creation),
    },
    members,
    { is_owner: true },
  );
  s.convs.splice(account ? 0 : 2, 0, group);
  s.messages.set(id, [creation]);
  s.version += 1;
  return id;
}

const countMembers = (conversation: StoredConversation): void => {
  conversation.subtitle = `${conversation.detail.members.length} üye`;
};

function addMembers(s: MockState, id: number, userIds: readonly number[]): void {
  const conversation = s.find(id);
  if (conversation.kind !== 'group_x' && conversation.kind !== 'group') return;
  const contacts = conversation.kind === 'group' ? colleaguesOf(s) : contactsOf(s);
  if (!userIds.every((userId) => contacts.some((contact) => contact.id === userId))) throw refused(ONLY_CONTACTS);
  const { members } = conversation.detail;
  const isNew = (contact: Member) =>
    userIds.includes(contact.id) && !members.some((member) => member.id === contact.id);
  members.push(...contacts.filter(isNew).map((contact) => ({ ...contact })));
  countMembers(conversation);
  s.version += 1;
}

/** Gives the support conversation back to an account that has none. */
function openSupport(s: MockState): number {
  const support = supportChat([supportAgent]);
  if (s.convs.some(({ id }) => id === support.id)) return support.id;
  s.convs.unshift(support);
  s.messages.set(support.id, []);
  s.push(
    support.id,
    msg(s.takeId(), support.id, SUPPORT_AGENT.id, SUPPORT_AGENT.name, 'Merhaba! Size nasıl yardımcı olabiliriz?', 0, {
      user_mirelo: true,
    }),
  );
  return support.id;
}

type PeopleGroup = PeopleOperations &
  Pick<SupportOperations, 'openSupport'> &
  Pick<ChatCoreOperations, 'leave' | 'rename' | 'addMembers' | 'removeMember'>;

export function peopleOperations(mock: MockApi, world: () => { s: MockState; pro: MockPro }): PeopleGroup {
  const dropRequest = (requestId: number): MessageRequest | undefined => {
    const { s } = world();
    const request = s.requests.incoming.find(({ id }) => id === requestId);
    s.requests.incoming = s.requests.incoming.filter(({ id }) => id !== requestId);
    s.version += 1;
    return request;
  };
  const setBlocked = async ({ id, name, handle, avatar }: BlockedPerson, blocked: boolean) => {
    const { s } = world();
    const others = mock.prof.blocked.filter((person) => person.id !== id);
    mock.prof.blocked = blocked ? [...others, { id, name, handle, avatar }] : others;
    for (const conversation of s.convs.filter(({ peer_id }) => peer_id === id)) {
      conversation.can_post = !blocked;
      conversation.detail.blocked = blocked ? 'me' : null;
    }
    s.version += 1;
  };
  /** What the user has done about somebody: blocked them, or asked them. */
  const asKnown = (person: Person): Person => {
    const isBlocked = mock.prof.blocked.some(({ id }) => id === person.id);
    const isAsked = world().s.requests.outgoing.some(({ user }) => user.id === person.id);
    const relation = { ...person.relation, blocked: isBlocked ? ('me' as const) : null };
    return { ...person, relation: isAsked ? { ...relation, state: 'requested', can_request: false } : relation };
  };
  const changed = (id: number, change: (s: MockState) => void) =>
    mock.b(() => {
      const { s, pro } = world();
      change(s);
      return pro.detail(id);
    }, mock.latency);

  return {
    team: () => mock.d(demoState.personal ? [] : COLLEAGUES),
    searchPeople: (text) =>
      mock.b(() => ({
        results: (demoState.personal ? personalSearch(world().s, text) : businessSearch(text)).map(asKnown),
        suspended: false,
      })),
    person: (userId) => mock.b(() => asKnown(personOf(world().s, userId))),

    async openDirect(userId) {
      await pause(200);
      if (demoState.personal) throw notFound('Bulunamadı.');
      return openDirect(mock, world().s, userId);
    },
    async createGroup(title, userIds) {
      await pause(400);
      return createGroup(mock, world().s, title, userIds);
    },
    rename: (id, name) =>
      changed(id, (s) => {
        s.find(id).title = name;
      }),
    addMembers: (id, userIds) => changed(id, (s) => addMembers(s, id, userIds)),
    removeMember: (id, userId) =>
      changed(id, (s) => {
        const conversation = s.find(id);
        const { detail } = conversation;
        detail.members = detail.members.filter((member) => member.id !== userId);
        countMembers(conversation);
        s.version += 1;
      }),
    async leave(id) {
      const { s } = world();
      s.convs = s.convs.filter((conversation) => conversation.id !== id);
      s.version += 1;
    },

    requests: () => mock.b(() => world().s.requests),
    sendRequest: (userId, message) =>
      mock.b(() => {
        const { s } = world();
        const chat = chatWith(s, userId);
        if (chat) return { state: 'connected', conversation_id: chat.id };
        const { outgoing } = s.requests;
        const known = outgoing.find(({ user }) => user.id === userId);
        const id = known?.id ?? Math.max(8, ...outgoing.map((request) => request.id)) + 1;
        if (!known) {
          outgoing.unshift({ id, message, created_at: isoTime(), status: 'pending', user: personOf(s, userId) });
          s.version += 1;
        }
        return { state: 'requested', request_id: id };
      }),
    async acceptRequest(requestId) {
      const request = dropRequest(requestId);
      if (!request) throw notFound('İstek bulunamadı.');
      return acceptRequest(mock, world().s, request);
    },
    async declineRequest(requestId, block) {
      const request = dropRequest(requestId);
      if (block && request) await setBlocked(request.user, true);
    },
    async withdrawRequest(requestId) {
      const { s } = world();
      s.requests.outgoing = s.requests.outgoing.filter(({ id }) => id !== requestId);
      s.version += 1;
    },
    block: (userId) => setBlocked(personOf(world().s, userId), true),
    unblock: (userId) => setBlocked(personOf(world().s, userId), false),

    openSupport: async () => openSupport(world().s),
  };
}

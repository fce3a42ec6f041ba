/*
 * Shapes the accounts, conversations and messages held in a World into the records that the app's
 * API types describe, as seen by one given user. The larger views are built from smaller ones:
 * detailView extends summaryView, personView extends personBase, and messageView draws in polls
 * and attachments. Unread counts, list previews and the newest message rest on the same visible
 * test, so that a cleared, hidden or expired message drops out of them together. Times are kept as
 * milliseconds and go out as ISO text.
 */
import { showcaseOf } from '@/api/badgeRules';
import { chatNameOf } from '@/api/displayNames';
import type {
  ChatPoll,
  ConversationDetail,
  ConversationKind,
  ConversationSummary,
  ListPreview,
  Member,
  Message,
  MessagePin,
  Presence,
  PreviewType,
} from '@/api/records/chat';
import type { ChatProfile, Person, PersonBase } from '@/api/records/people';
import type { DeviceSession, Me } from '@/api/records/session';
import { personalMe, platformMe, roleMe } from '@/demo/accounts/demoAccounts';
import type { Call } from './core.ts';
import {
  type Account,
  type Conversation,
  type Membership,
  type Session,
  type StoredMessage,
  TENANT,
  type World,
} from './world.ts';

/**
 * The result is UTC text of a fixed shape, so for ordinary dates its alphabetical order is the
 * order in time; conversationList sorts by that. A number that is no valid date makes toISOString
 * throw a RangeError.
 */
export const iso = (ms: number) => new Date(ms).toISOString();
/**
 * Compares with null alone, so a time of 0 still becomes a date and is not taken for a missing
 * one.
 */
const isoOrNull = (ms: number | null) => (ms === null ? null : iso(ms));

const EDIT_MS = 48 * 3600_000;
const ONLINE_MS = 60_000;

/**
 * A role without an entry is shown by its raw name, as meView falls back to account.role. Platform
 * owners never get that far, since platformView answers for them.
 */
const ROLE_LABELS: Record<string, string> = {
  admin: 'Yönetici',
  cashier: 'Kasiyer',
  kitchen: 'Mutfak',
  staff: 'Garson',
  viewer: 'İzleyici',
  personal: 'Kişisel hesap',
};

/** The business that a platform owner has opened. */
export const openedTenant = ({ headers }: Pick<Call, 'headers'>): number | null =>
  Number(headers['x-mirelo-tenant']) || null;

/**
 * Takes the demo platform answer and lays the stored account's identity over it. The later keys
 * win in both spreads, so whatever is not named here, rights included, stays as platformMe gives
 * it.
 */
function platformView({ id, name, email }: Account, tenant: number | null): Me {
  const me = platformMe(tenant);
  return { ...me, user: { ...me.user, id, name, email, two_factor: false } };
}

/**
 * Three kinds of account meet here: a platform owner leaves at once, an account with a tenant gets
 * the business and the rights of its role, and one without gets null for the business and personal
 * rights. The tenant argument matters to the platform owner alone. A branch id that matches none
 * of the tenant's branches gives a null branch.
 */
export function meView(world: World, account: Account, tenant: number | null = null): Me {
  if (account.role === 'super-admin') return platformView(account, tenant);
  const business = account.tenant !== null;
  return {
    user: {
      id: account.id,
      name: account.name,
      email: account.email,
      role: account.role,
      role_label: ROLE_LABELS[account.role] ?? account.role,
      branch_id: account.branch,
      platform_owner: false,
      two_factor: account.twoFactor !== null,
    },
    tenant: business
      ? {
          id: TENANT.id,
          name: TENANT.name,
          slug: TENANT.slug,
          logo: null,
          sector: 'cafe',
          plan: 'pro',
          brand: { primary: '#7c3aed', accent: '#f59e0b', shades: {} },
        }
      : null,
    branch: TENANT.branches.find((branch) => branch.id === account.branch) ?? null,
    permissions: business
      ? // Whoever serves takes orders, too.
        { ...roleMe(account.role).permissions, ...(account.role === 'staff' && { waiter: true }) }
      : personalMe({ name: account.name, email: account.email, username: account.username, fresh: false }).permissions,
    modules: {},
    features: { calls: true, push: false, realtime: true },
    chat: { unread: unreadTotal(world, account.id), requests: openRequests(world, account.id) },
    server_time: iso(world.tick()),
    account: {
      type: business ? 'business' : 'personal',
      email_verified: true,
      deletable: !business,
      created_at: '2026-01-05T09:00:00.000Z',
    },
  };
}

/**
 * Compares by identity, not by id: both arguments must be the very objects the server holds, since
 * a copy of the current session would be marked as not current.
 */
export const sessionView = (session: Session, current: Session): DeviceSession => ({
  id: session.id,
  name: session.device,
  platform: 'android',
  app_version: '2.0.0',
  created_at: iso(session.createdAt),
  last_used_at: iso(session.usedAt),
  last_ip: '127.0.0.1',
  current: session === current,
});

/** The badges that others see of somebody. */
const shownBadges = ({ badges, badgeChoice: { showcase, hidden } }: Account) => showcaseOf(badges, showcase, hidden);

/**
 * The order of the keys carries the meaning. What stands before the spread of choices is a default
 * that the user's own choices replace, while badges, showcase, hidden_badges and blocked come
 * after it and cannot be replaced. The chat name is worked out from the account with the choices
 * laid over it, too.
 */
export function profileView(world: World, account: Account): ChatProfile {
  const { choices, badgeChoice, badges } = account;
  return {
    id: account.id,
    name: account.name,
    real_name: account.name,
    username: account.username,
    confirmed: account.confirmed,
    next_rename: null,
    display_name: null,
    nick_only: false,
    chat_name: chatNameOf({ ...account, ...choices }),
    display_name_changes_left: 2,
    platform: false,
    avatar: account.avatar,
    bio: account.bio,
    about_visibility: 'everyone',
    allow_requests: 'everyone',
    show_business: true,
    show_last_seen: true,
    business: account.tenant === null ? null : TENANT.name,
    read_receipts: account.readReceipts,
    kio_opt_in: true,
    ...choices,
    badges,
    showcase: badgeChoice.showcase,
    hidden_badges: badgeChoice.hidden,
    blocked: [...account.blocked].map((id) => {
      const { name, username, avatar } = world.account(id);
      return { id, name, handle: username, avatar };
    }),
  };
}

export function personBase(viewer: Account, account: Account): PersonBase {
  // The null check is needed because two personal accounts both have a null tenant and would
  // otherwise pass for colleagues. Role and branch are told to colleagues alone.
  const colleague = viewer.tenant !== null && viewer.tenant === account.tenant;
  return {
    id: account.id,
    name: account.name,
    handle: account.username,
    avatar: account.avatar,
    bio: account.bio,
    business: account.tenant === null ? null : TENANT.name,
    personal: account.tenant === null,
    same_tenant: colleague,
    role: colleague ? account.job : null,
    branch: colleague ? branchName(account) : null,
    badges: shownBadges(account),
  };
}

/**
 * An account without a matching branch gets an empty name, not null, so that the text fields built
 * from it need no check.
 */
const branchName = (account: Account) => TENANT.branches.find((one) => one.id === account.branch)?.name ?? '';

/**
 * Gives the first match in the order in which the map was filled, or undefined. The two ids should
 * differ: with a equal to b, the first direct conversation of that one user would match.
 */
export function directBetween(world: World, a: number, b: number): Conversation | undefined {
  return [...world.conversations.values()].find(
    ({ kind, members }) => (kind === 'direct' || kind === 'direct_x') && members.has(a) && members.has(b),
  );
}

export function personView(world: World, viewer: Account, account: Account): Person {
  const direct = directBetween(world, viewer.id, account.id);
  // Looks in both directions, since either of the two may have asked. Requests already answered
  // are passed over because their status is no longer pending.
  const pending = world.requests.find(
    (one) =>
      one.status === 'pending' &&
      ((one.from === viewer.id && one.to === account.id) || (one.from === account.id && one.to === viewer.id)),
  );
  const colleague = viewer.tenant !== null && viewer.tenant === account.tenant;
  // The first case that holds wins: colleagues stay colleagues even when they already have a
  // conversation, and a conversation outranks a request still open. If user 3 looks at user 8 and
  // the request runs from 3 to 8, the state is 'requested'; user 8 looking at 3 gets 'incoming'.
  // Blocking does not change the state and is told beside it.
  const state = colleague
    ? 'colleague'
    : direct
      ? 'connected'
      : pending
        ? pending.from === viewer.id
          ? 'requested'
          : 'incoming'
        : 'none';
  return {
    ...personBase(viewer, account),
    relation: {
      state,
      conversation_id: direct?.id ?? null,
      can_request: state === 'none',
      blocked: blockBetween(viewer, account),
    },
  };
}

/**
 * If both have blocked each other, the viewer's own block is the one reported, as it is tested
 * first.
 */
const blockBetween = (viewer: Account, other: Account) =>
  viewer.blocked.has(other.id) ? 'me' : other.blocked.has(viewer.id) ? 'them' : null;

// Messages -------------------------------------------------------------------

const LABELS: Partial<Record<StoredMessage['type'], string>> = { image: '📷 Fotoğraf', voice: '🎤 Sesli mesaj' };
/**
 * Matches previewLine, which has already turned polls and cards into a line of text.
 */
const previewType = (type: StoredMessage['type']): PreviewType => (type === 'poll' || type === 'card' ? 'text' : type);

/**
 * The order of the tests decides what is shown: images and voice messages get their fixed label
 * even if they carry a body, and only what has no label, such as text and system messages, shows
 * the body itself.
 */
function previewLine({ type, body, file, poll, cardTitle }: StoredMessage): string {
  if (type === 'poll') return `📊 ${poll?.question ?? ''}`;
  // An empty body counts as missing here, so the card's title steps in for it as well as for null.
  if (type === 'card') return body || cardTitle;
  if (type === 'file') return `📄 ${file?.name ?? 'Dosya'}`;
  if (type === 'sticker') return 'Çıkartma';
  // Drops the formatting marks one by one, without looking for pairs: '*Hi* _you_' becomes 'Hi
  // you', and 'a_b' becomes 'ab'.
  return LABELS[type] ?? (body ?? '').replace(/[*_~`]/g, '');
}

/**
 * Clearing includes the message at clearedUpto itself: with clearedUpto 20, message 20 is gone and
 * 21 shows. A message expires at the very millisecond of expiresAt. Deleted messages still pass,
 * as they keep their place in the conversation; callers that don't want them must test deletedAt
 * themselves.
 */
export const visible = (message: StoredMessage, userId: number, membership: Membership, now: number) =>
  message.id > membership.clearedUpto &&
  !message.hiddenFor.has(userId) &&
  (message.expiresAt === null || message.expiresAt > now);

export function messageView(world: World, conversation: Conversation, message: StoredMessage, viewer: number): Message {
  // System messages have no user, and an id may be unknown to the map; both end as an empty name
  // and a null avatar instead of an error.
  const sender = message.userId === null ? null : (world.accounts.get(message.userId) ?? null);
  const own = message.userId === viewer;
  const deleted = message.deletedAt !== null;
  const reply = conversation.messages.find((one) => one.id === message.replyTo);
  // The sender's own marks are left out, or a message could look read because its writer has read
  // it.
  const others = [...conversation.members].filter(([id]) => id !== message.userId).map(([, member]) => member);
  // Everybody else must have got as far: for message 40, marks of 42 and 39 are not enough, while
  // 42 and 40 are. The length test is needed because every() is true for an empty list, and a
  // conversation with oneself would count as read.
  const read = others.length > 0 && others.every((member) => member.readUpto >= message.id);
  const delivered = others.length > 0 && others.every((member) => member.deliveredUpto >= message.id);
  // A deleted message keeps its id, author and times, while body, attachment, reactions, poll and
  // card go out empty. Delivery is told to the sender alone, with 'read' tested before
  // 'delivered'. The view_once key is present only on such messages, and can_open turns false for
  // the sender and for whoever has opened it. The editable_until value is a deadline and is still
  // sent once it has passed.
  return {
    id: message.id,
    conversation_id: conversation.id,
    user_id: message.userId,
    user_name: sender?.name ?? '',
    user_avatar: sender?.avatar ?? null,
    user_mirelo: false,
    type: message.type,
    body: deleted ? null : message.body,
    deleted,
    edited: message.editedAt !== null,
    edited_at: isoOrNull(message.editedAt),
    reply: reply
      ? {
          id: reply.id,
          user_id: reply.userId,
          user_name: reply.userId === null ? '' : (world.accounts.get(reply.userId)?.name ?? ''),
          body: previewLine(reply),
          type: previewType(reply.type),
          deleted: reply.deletedAt !== null,
        }
      : null,
    attachment: message.file && !deleted ? attachmentView(conversation, message) : null,
    reactions: deleted ? [] : [...message.reactions].map(([e, users]) => ({ e, n: users.size, me: users.has(viewer) })),
    created_at: iso(message.createdAt),
    editable_until: own && message.type === 'text' && !deleted ? iso(message.createdAt + EDIT_MS) : null,
    can_delete: own && !deleted,
    auto: null,
    call: null,
    client_uuid: message.clientUuid,
    delivery: own ? (read ? 'read' : delivered ? 'delivered' : 'sent') : null,
    silent: message.silent,
    ...(message.viewOnce && {
      view_once: { opened: message.viewOnce.size > 0, can_open: !own && !message.viewOnce.has(viewer) },
    }),
    mentions: message.mentions,
    mention_all: message.mentionAll,
    mentions_me: !own && (message.mentionAll || message.mentions.some(({ id }) => id === viewer)),
    link: null,
    expires_at: isoOrNull(message.expiresAt),
    pinned: conversation.pins.some((pin) => pin.messageId === message.id),
    saved: message.savedBy.has(viewer),
    forwarded: message.forwarded,
    poll: message.poll && !deleted ? pollView(world, message, viewer) : null,
    card: (!deleted && message.card?.(world.account(viewer))) || null,
  };
}

function attachmentView(conversation: Conversation, message: StoredMessage): Message['attachment'] {
  const { file, type, durationMs, waveform, viewOnce } = message;
  if (!file) return null;
  // Whatever is neither image nor voice counts as a file, and only those carry a name. Images get
  // a fixed size of 800 by 600, which is not measured from the bytes. A view-once message is sent
  // without a path to its file or thumb.
  const kind = type === 'image' || type === 'voice' ? type : 'file';
  return {
    id: file.id,
    kind,
    url: viewOnce ? '' : `/mesajlar/${conversation.id}/ekler/${file.id}`,
    thumb: kind === 'image' && !viewOnce ? `/mesajlar/${conversation.id}/ekler/${file.id}?thumb=1` : null,
    mime: file.mime,
    size: file.bytes.length,
    name: kind === 'file' ? file.name : null,
    width: kind === 'image' ? 800 : null,
    height: kind === 'image' ? 600 : null,
    duration_ms: durationMs,
    waveform,
  };
}

function pollView(world: World, { poll, userId }: StoredMessage, viewer: number): ChatPoll | null {
  if (!poll) return null;
  const mine = poll.votes.get(viewer) ?? [];
  // Goes through the ballots anew for each option, and a ballot with several choices counts for
  // each of them. With user 3 choosing options 1 and 2 and user 4 choosing 2, the options have 1
  // and 2 votes, but total_voters is 2. An empty ballot stays out of both counts.
  const votersOf = (option: number) =>
    [...poll.votes].filter(([, chosen]) => chosen.includes(option)).map(([id]) => id);
  // An anonymous poll still tells its counts and the viewer's own choice; only the lists of names
  // are emptied. Closing is for the author of the message that holds the poll.
  return {
    id: poll.id,
    question: poll.question,
    multiple: poll.multiple,
    anonymous: poll.anonymous,
    closed: poll.closedAt !== null,
    closed_at: isoOrNull(poll.closedAt),
    can_close: userId === viewer && poll.closedAt === null,
    can_vote: poll.closedAt === null,
    total_voters: [...poll.votes.values()].filter((chosen) => chosen.length).length,
    my_votes: mine,
    options: poll.options.map(({ id, text }) => ({
      id,
      text,
      votes: votersOf(id).length,
      me: mine.includes(id),
      voters: poll.anonymous ? [] : votersOf(id).map((voter) => ({ id: voter, name: world.account(voter).name })),
    })),
  };
}

export function pinsView(world: World, conversation: Conversation): MessagePin[] {
  // The copy is needed because reverse() works in place and would turn the stored pins around on
  // each call. The pin stored last comes first.
  return [...conversation.pins].reverse().flatMap(({ messageId, by, at }) => {
    const message = conversation.messages.find((one) => one.id === messageId);
    // flatMap drops an empty array and keeps a bare object, so a pin whose message is gone or
    // deleted vanishes from the answer while it stays in the conversation.
    if (!message || message.deletedAt !== null) return [];
    return {
      message_id: messageId,
      type: message.type,
      preview: previewLine(message),
      user_id: message.userId,
      user_name: message.userId === null ? '' : world.account(message.userId).name,
      pinned_by: { id: by, name: world.account(by).name },
      pinned_at: iso(at),
    };
  });
}

// Conversations --------------------------------------------------------------

const isDirect = ({ kind }: Conversation) => kind === 'direct' || kind === 'direct_x';

/**
 * Null stands for two cases: the conversation is not a direct one, or nobody but the user is in
 * it. Callers then fall back to the conversation's own title.
 */
function peerOf(world: World, conversation: Conversation, userId: number): Account | null {
  if (!isDirect(conversation)) return null;
  const peer = [...conversation.members.keys()].find((id) => id !== userId);
  return peer === undefined ? null : world.account(peer);
}

/**
 * The read mark is inclusive. With readUpto 10, an own message 11, a system message 12 and
 * somebody else's 13 make one unread message. The caller passes the time, so that one answer uses
 * the same moment throughout.
 */
function unreadMessages(conversation: Conversation, userId: number, membership: Membership, now: number) {
  return conversation.messages.filter(
    (one) =>
      one.id > membership.readUpto &&
      one.userId !== userId &&
      one.type !== 'system' &&
      one.deletedAt === null &&
      visible(one, userId, membership, now),
  );
}

function previewOf(world: World, conversation: Conversation, userId: number, last?: StoredMessage): ListPreview | null {
  if (!last) return null;
  const sender = last.userId === null ? null : world.accounts.get(last.userId);
  // One's own messages say 'Sen' in direct conversations, too. There the peer needs no name, as
  // the title already has it; elsewhere the first word of the sender's name is used.
  const who = last.userId === userId ? 'Sen' : isDirect(conversation) ? '' : (sender?.name.split(' ')[0] ?? '');
  return {
    text: last.deletedAt === null ? previewLine(last) : '',
    who,
    system: last.type === 'system',
    deleted: last.deletedAt !== null,
    type: previewType(last.type),
  };
}

/**
 * The user must be a member. The cast only quiets the compiler, and for anybody else the missing
 * membership makes the reads below throw.
 */
export function summaryView(world: World, conversation: Conversation, userId: number): ConversationSummary {
  const membership = conversation.members.get(userId) as Membership;
  const now = world.tick();
  const peer = peerOf(world, conversation, userId);
  const seen = conversation.messages.filter((one) => visible(one, userId, membership, now));
  // Undefined when the user has cleared the conversation or nothing was written; then the preview
  // is null and last_at falls back to the conversation's creation, which gives it a place in the
  // sorted list.
  const last = seen.at(-1);
  const unread = unreadMessages(conversation, userId, membership, now);
  // There are three forms: 'forever', a time, or null for not muted. A time that has passed no
  // longer mutes, though muted_until still reports it; 'forever' gives muted with a null
  // muted_until.
  const muted = membership.mutedUntil === 'forever' || (membership.mutedUntil ?? 0) > now;
  return {
    id: conversation.id,
    kind: conversation.kind,
    title: peer?.name ?? conversation.title,
    subtitle: peer ? peer.job || 'Kişisel hesap' : `${conversation.members.size} üye`,
    peer_id: peer?.id ?? null,
    avatar: peer?.avatar ?? null,
    handle: peer?.username ?? null,
    unread: unread.length,
    unread_mentions: unread.filter((one) => one.mentionAll || one.mentions.some(({ id }) => id === userId)).length,
    marked_unread: membership.markedUnread,
    muted,
    muted_until: typeof membership.mutedUntil === 'number' ? iso(membership.mutedUntil) : null,
    owner: conversation.ownerId === userId,
    can_post: conversation.kind !== 'announce' || world.account(userId).role === 'admin',
    last_at: iso(last?.createdAt ?? conversation.createdAt),
    preview: previewOf(world, conversation, userId, last),
    pinned: membership.pinnedAt !== null,
    pinned_at: isoOrNull(membership.pinnedAt),
    user_archived: membership.archived,
    archived: false,
    sound: membership.sound,
    disappear_seconds: conversation.disappearSeconds,
  };
}

/** Where nobody from outside reads along. */
const COLLEAGUES_TALK: readonly ConversationKind[] = ['announce', 'branch', 'group', 'direct', 'self'];

/**
 * The owner is an admin even without the flag on the membership. Somebody who is not a member gets
 * false, not an error.
 */
const isAdmin = (conversation: Conversation, userId: number) =>
  conversation.ownerId === userId || conversation.members.get(userId)?.admin === true;

function memberView(world: World, conversation: Conversation, id: number): Member {
  const account = world.account(id);
  return {
    id,
    name: account.name,
    role: account.job,
    branch: branchName(account),
    owner: conversation.ownerId === id,
    admin: isAdmin(conversation, id),
    handle: account.username,
    avatar: account.avatar,
    badges: shownBadges(account),
    mirelo: false,
  };
}

/**
 * Builds on the list's row and then overrides or adds keys, so can_post must stay below the spread
 * of the summary.
 */
export function detailView(world: World, conversation: Conversation, userId: number): ConversationDetail {
  const peer = peerOf(world, conversation, userId);
  const peerMembership = peer && conversation.members.get(peer.id);
  const group = conversation.kind === 'group' || conversation.kind === 'group_x';
  const admin = isAdmin(conversation, userId);
  // A block in either direction counts and closes the conversation for both. Without a peer this
  // is null, which leaves can_post to the summary.
  const blocked = peer && blockBetween(world.account(userId), peer);
  const summary = summaryView(world, conversation, userId);
  // A peer who has turned read receipts off gives a null peer_read, yet peer_delivered is still
  // told. Outside groups, pinning and settings are open to each member; inside a group they need
  // an admin, except that the pin policy 'all' opens pinning.
  return {
    ...summary,
    can_post: summary.can_post && !blocked,
    blocked,
    suspended: false,
    is_owner: conversation.ownerId === userId,
    is_admin: admin,
    peer_read: peerMembership && peer.readReceipts ? peerMembership.readUpto : null,
    peer_delivered: peerMembership?.deliveredUpto ?? null,
    badges: peer ? shownBadges(peer) : [],
    members: [...conversation.members.keys()].map((id) => memberView(world, conversation, id)),
    can_pin: !group || admin || conversation.pinPolicy === 'all',
    pin_policy: group ? conversation.pinPolicy : null,
    pins: pinsView(world, conversation),
    can_settings: !group || admin,
    can_mention_all: group && admin,
    read_receipts: world.account(userId).readReceipts,
    my_role: group ? (conversation.ownerId === userId ? 'owner' : 'member') : null,
    cards_allowed: world.account(userId).tenant !== null && COLLEAGUES_TALK.includes(conversation.kind),
    scheduled_count: world.scheduled.filter(
      (one) => one.userId === userId && one.conversation_id === conversation.id && one.status === 'pending',
    ).length,
    kio: { allowed: true, reason: null },
  };
}

export const conversationsOf = (world: World, userId: number): Conversation[] =>
  [...world.conversations.values()].filter(({ members }) => members.has(userId));

/**
 * Counts by the same rule as the rows of the list, so the total agrees with their sum: rows with 2
 * and 3 unread give 5. Muted and archived conversations are included.
 */
export function unreadTotal(world: World, userId: number): number {
  const now = world.tick();
  return conversationsOf(world, userId).reduce((sum, conversation) => {
    const membership = conversation.members.get(userId) as Membership;
    return sum + unreadMessages(conversation, userId, membership, now).length;
  }, 0);
}

export const openRequests = (world: World, userId: number): number =>
  world.requests.filter((one) => one.to === userId && one.status === 'pending').length;

/**
 * Somebody without an entry counts as last heard of at time 0 and is therefore offline. Exactly 60
 * seconds of silence is offline, too. The last_seen value comes from the account, not from the
 * presence map.
 */
export const presenceOf = (world: World, userId: number): Presence => ({
  online: Date.now() - (world.presence.get(userId) ?? 0) < ONLINE_MS,
  last_seen: iso(world.account(userId).lastSeen),
});

/**
 * The mark lapses by itself once typingUntil has passed, so nothing has to clear it when a phone
 * goes silent.
 */
export const typingIn = (world: World, conversation: Conversation, userId: number): string[] =>
  [...conversation.members]
    .filter(([id, member]) => id !== userId && member.typingUntil > Date.now())
    .map(([id]) => world.account(id).name);

/** By which the phone knows an answer again. */
export function fingerprint(value: unknown): string {
  let hash = 0;
  // Multiplies by 31 and adds each character's code, held to 32 bits by Math.imul and the | 0. The
  // value 12 is the text '12' with codes 49 and 50, so 49 * 31 + 50 = 1569, which is '621' in hex.
  // The order of keys counts, since it changes the JSON.
  for (const character of JSON.stringify(value)) hash = (Math.imul(hash, 31) + character.charCodeAt(0)) | 0;
  // The shift makes the number unsigned; a negative hash would otherwise be written with a minus
  // sign.
  return (hash >>> 0).toString(16);
}

/** The list as one user sees it. */
export function conversationList(world: World, userId: number) {
  // Newest first, compared as ISO text. Pinned conversations are not moved up here; they only
  // carry their flag.
  const conversations = conversationsOf(world, userId)
    .map((one) => summaryView(world, one, userId))
    .sort((a, b) => b.last_at.localeCompare(a.last_at));
  // Taken after sorting, so a mere change of order gives another fingerprint as well.
  return { conversations, fp: fingerprint(conversations) };
}

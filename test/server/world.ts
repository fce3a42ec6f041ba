/*
 * Keeps accounts, conversations and messages in memory for a test server and lets waiting requests
 * hear of changes. New accounts, conversations and messages draw their ids from one counter, and
 * their times come from one rising clock. A change reaches people through wake, which raises a
 * version number per user and releases whoever waits in nextChange; touch does this for a whole
 * conversation. Lookups by id throw a 404 Refusal when nothing is found, while byEmail and
 * byUsername return undefined. Callers get the stored objects themselves, so an edit made directly
 * on one stays unannounced until changeMessage, touch or wake is called.
 */
import type { BizNotification } from '@/api/records/business';
import type { ConversationKind, MessageCard, MessageMention, PinPolicy, ScheduledMessage } from '@/api/records/chat';
import type { ChatFolder } from '@/api/records/chatExtras';
import type { Badge, BadgeChoice, ProfileChanges } from '@/api/records/people';
import type { Role } from '@/api/records/session';
import { DEMO_BRANCHES } from '@/demo/personas';
import { Refusal } from './core.ts';
import { DecidedReports } from './decidedReports.ts';

export interface Account {
  id: number;
  name: string;
  email: string;
  password: string;
  username: string;
  confirmed: boolean;
  role: Role;
  job: string;
  /** Null for personal accounts. */
  tenant: number | null;
  branch: number | null;
  /** The code that a second factor would show. */
  twoFactor: string | null;
  avatar: string | null;
  bio: string | null;
  readReceipts: boolean;
  /** What they have chosen on their profile, beyond the fields above. */
  choices: ProfileChanges;
  badges: Badge[];
  badgeChoice: BadgeChoice;
  reports: DecidedReports;
  blocked: Set<number>;
  lastSeen: number;
  folders: ChatFolder[];
  /** What the business tells them, newest first. */
  notices: BizNotification[];
}

export interface Session {
  id: number;
  token: string;
  userId: number;
  device: string;
  createdAt: number;
  usedAt: number;
  revoked: boolean;
}

export interface StoredFile {
  id: number;
  bytes: Uint8Array;
  mime: string;
  name: string;
}

export interface StoredMessage {
  id: number;
  userId: number | null;
  type: 'text' | 'sticker' | 'image' | 'voice' | 'file' | 'system' | 'poll' | 'card';
  body: string | null;
  clientUuid: string | null;
  createdAt: number;
  /** Time of the last change that others should hear of. */
  changedAt: number;
  editedAt: number | null;
  deletedAt: number | null;
  replyTo: number | null;
  file: StoredFile | null;
  durationMs: number | null;
  waveform: number[] | null;
  /**
   * A set per reaction, so the same user counts once however often they repeat it.
   */
  reactions: Map<string, Set<number>>;
  mentions: MessageMention[];
  mentionAll: boolean;
  silent: boolean;
  viewOnce: Set<number> | null;
  savedBy: Set<number>;
  forwarded: boolean;
  /**
   * In milliseconds on the world's clock; null means the message stays.
   */
  expiresAt: number | null;
  /** Users who removed it for themselves, with the time. */
  hiddenFor: Map<number, number>;
  poll: {
    id: number;
    question: string;
    options: { id: number; text: string }[];
    multiple: boolean;
    anonymous: boolean;
    votes: Map<number, number[]>;
    closedAt: number | null;
  } | null;
  /** A shared record, as a member sees it now. */
  card: ((viewer: Account) => MessageCard) | null;
  /** What lists call it. */
  cardTitle: string;
}

/** What one member keeps about a conversation. */
export interface Membership {
  admin: boolean;
  /**
   * Id of the last message read. Zero means none, because ids start at 1.
   */
  readUpto: number;
  deliveredUpto: number;
  clearedUpto: number;
  clearedAt: number;
  mutedUntil: number | 'forever' | null;
  pinnedAt: number | null;
  archived: boolean;
  markedUnread: boolean;
  sound: string | null;
  typingUntil: number;
}

export interface Conversation {
  id: number;
  kind: ConversationKind;
  title: string;
  ownerId: number | null;
  /**
   * Keyed by user id. Through join and leave, a user stands either here or in `left`, not in both.
   */
  members: Map<number, Membership>;
  /** Who has left, with the time: their phones are told once. */
  left: Map<number, number>;
  messages: StoredMessage[];
  pins: { messageId: number; by: number; at: number }[];
  pinPolicy: PinPolicy;
  disappearSeconds: number;
  createdAt: number;
}

export interface ContactRequest {
  id: number;
  from: number;
  to: number;
  message: string | null;
  createdAt: number;
  status: 'pending' | 'accepted' | 'declined' | 'withdrawn';
}

/**
 * Builds a new object on each call, because the fields are changed in place and must not be shared
 * between members.
 */
const newMembership = (): Membership => ({
  admin: false,
  readUpto: 0,
  deliveredUpto: 0,
  clearedUpto: 0,
  clearedAt: 0,
  mutedUntil: null,
  pinnedAt: null,
  archived: false,
  markedUnread: false,
  sound: null,
  typingUntil: 0,
});

export const TENANT = {
  id: 7,
  name: 'Moda Kahve',
  slug: 'moda-kahve',
  branches: DEMO_BRANCHES,
};

/** Everything the server knows, and who must be told when it changes. */
export class World {
  readonly accounts = new Map<number, Account>();
  readonly sessions: Session[] = [];
  readonly challenges = new Map<string, { userId: number; expiresAt: number }>();
  readonly conversations = new Map<number, Conversation>();
  readonly requests: ContactRequest[] = [];
  readonly scheduled: (ScheduledMessage & { userId: number })[] = [];
  readonly files = new Map<number, StoredFile>();
  readonly presence = new Map<number, number>();
  /**
   * A user without an entry is at version 1, so the first wake brings them to 2.
   */
  private readonly versions = new Map<number, number>();
  private readonly waiters = new Map<number, Set<() => void>>();
  private lastTick = 0;
  private lastId = 0;

  /** Time that never stands still, so that a cursor cuts cleanly between two changes. */
  tick(): number {
    // Two calls within one millisecond still differ: if the clock shows 1000 both times, they give
    // 1000 and 1001.
    this.lastTick = Math.max(Date.now(), this.lastTick + 1);
    return this.lastTick;
  }

  /** Puts the clock ahead, for what depends on the time of day. */
  skipTo(time: number): void {
    // Never moves backwards. After a jump ahead, each tick adds just 1 ms until the real time has
    // caught up.
    this.lastTick = Math.max(this.lastTick, time);
  }

  nextId(): number {
    // Shared by all kinds of records, so ids have gaps within one conversation but still rise with
    // the order of its messages.
    this.lastId += 1;
    return this.lastId;
  }

  addAccount(input: Partial<Account> & Pick<Account, 'name' | 'email' | 'password' | 'username'>): Account {
    // The input is spread last, so whatever it names replaces the default, even a key that is
    // present with the value undefined.
    const account: Account = {
      id: this.nextId(),
      confirmed: true,
      role: 'personal',
      job: '',
      tenant: null,
      branch: null,
      twoFactor: null,
      avatar: null,
      bio: null,
      readReceipts: true,
      choices: {},
      badges: [],
      badgeChoice: { showcase: [], hidden: [] },
      reports: new DecidedReports(),
      blocked: new Set(),
      lastSeen: this.tick(),
      folders: [],
      notices: [],
      ...input,
    };
    this.accounts.set(account.id, account);
    return account;
  }

  account(id: number): Account {
    const account = this.accounts.get(id);
    if (!account) throw new Refusal(404, 'Kişi bulunamadı.');
    return account;
  }

  byEmail(email: string): Account | undefined {
    // Ignores case on both sides, but trims spaces only from the address asked for.
    return [...this.accounts.values()].find((one) => one.email.toLowerCase() === email.trim().toLowerCase());
  }

  byUsername(username: string): Account | undefined {
    return [...this.accounts.values()].find((one) => one.username === username);
  }

  addConversation(kind: ConversationKind, title: string, ownerId: number | null, memberIds: number[]): Conversation {
    const at = this.tick();
    const conversation: Conversation = {
      id: this.nextId(),
      kind,
      title,
      ownerId,
      members: new Map(memberIds.map((id) => [id, newMembership()])),
      left: new Map(),
      messages: [],
      pins: [],
      pinPolicy: 'admins',
      disappearSeconds: 0,
      createdAt: at,
    };
    this.conversations.set(conversation.id, conversation);
    this.touch(conversation);
    return conversation;
  }

  join(conversation: Conversation, userId: number): void {
    const membership = newMembership();
    // Earlier messages count as read for a newcomer; an empty conversation gives 0.
    membership.readUpto = conversation.messages.at(-1)?.id ?? 0;
    conversation.members.set(userId, membership);
    conversation.left.delete(userId);
  }

  leave(conversation: Conversation, userId: number): void {
    conversation.members.delete(userId);
    conversation.left.set(userId, this.tick());
    // Once removed from the members, the user is out of reach of touch, so they are woken by id.
    this.wake(userId);
  }

  /** The conversation, for one of its members only. */
  conversationOf(userId: number, id: number): { conversation: Conversation; membership: Membership } {
    const conversation = this.conversations.get(id);
    const membership = conversation?.members.get(userId);
    // Strangers get the same answer as for a conversation that does not exist, so they cannot
    // learn that it does.
    if (!conversation || !membership) throw new Refusal(404, 'Sohbet bulunamadı.');
    return { conversation, membership };
  }

  messageOf(conversation: Conversation, id: number): StoredMessage {
    const message = conversation.messages.find((one) => one.id === id);
    if (!message) throw new Refusal(404, 'Mesaj bulunamadı.');
    return message;
  }

  /**
   * Fills in the defaults, stores the message and tells the members. Mentions and expiry are
   * worked out from the body and the conversation, unless the input brings its own. With
   * disappearSeconds at 60, a message made at 1,000,000 expires at 1,060,000; with 0 it gets null.
   */
  addMessage(conversation: Conversation, input: Partial<StoredMessage> & Pick<StoredMessage, 'type' | 'userId'>) {
    const at = this.tick();
    const message: StoredMessage = {
      id: this.nextId(),
      body: null,
      clientUuid: null,
      createdAt: at,
      changedAt: at,
      editedAt: null,
      deletedAt: null,
      replyTo: null,
      file: null,
      durationMs: null,
      waveform: null,
      reactions: new Map(),
      mentions: this.mentionsIn(conversation, input.body ?? ''),
      mentionAll: /(^|\s)@(herkes|all)\b/i.test(input.body ?? ''),
      silent: false,
      viewOnce: null,
      savedBy: new Set(),
      forwarded: false,
      expiresAt: conversation.disappearSeconds ? at + conversation.disappearSeconds * 1000 : null,
      hiddenFor: new Map(),
      poll: null,
      card: null,
      cardTitle: '',
      ...input,
    };
    conversation.messages.push(message);
    // A message with a null userId, or from someone who is not a member, has no membership to
    // update.
    const own = input.userId === null ? undefined : conversation.members.get(input.userId);
    if (own) {
      // Writing counts as having read everything so far, and it ends the typing state and the
      // unread mark.
      own.readUpto = message.id;
      own.typingUntil = 0;
      own.markedUnread = false;
    }
    // A new message brings the conversation out of the archive for all members, the sender
    // included.
    for (const member of conversation.members.values()) member.archived = false;
    this.touch(conversation);
    return message;
  }

  private mentionsIn(conversation: Conversation, body: string): MessageMention[] {
    const names = new Set([...body.matchAll(/@([a-z0-9_.]{3,24})/gi)].map((match) => match[1]?.toLowerCase()));
    return [...conversation.members.keys()]
      .map((id) => this.account(id))
      .filter((one) => names.has(one.username))
      .map(({ id, username, name }) => ({ id, username, name }));
  }

  /**
   * Expects the caller to have edited the message already; this only stamps the time and tells the
   * members.
   */
  changeMessage(conversation: Conversation, message: StoredMessage): void {
    message.changedAt = this.tick();
    this.touch(conversation);
  }

  /** Tells every member that something in the conversation is new. */
  touch(conversation: Conversation): void {
    for (const userId of conversation.members.keys()) this.wake(userId);
  }

  version(userId: number): number {
    return this.versions.get(userId) ?? 1;
  }

  wake(userId: number): void {
    this.versions.set(userId, this.version(userId) + 1);
    const waiting = this.waiters.get(userId);
    // The set is taken out before its callbacks run, so a wait that starts later gets a new set
    // and is held for the next change.
    this.waiters.delete(userId);
    for (const resume of waiting ?? []) resume();
  }

  /** Resolves at the user's next change, when the client gives up, or after `ms`. */
  nextChange(userId: number, ms: number, signal: AbortSignal): Promise<void> {
    // Registers the waiter before returning, so a caller that checks version and then calls this
    // without awaiting in between misses no change. The promise does not say which of the three
    // events ended it; comparing versions does.
    return new Promise((resolve) => {
      const waiting = this.waiters.get(userId) ?? new Set();
      this.waiters.set(userId, waiting);
      // The one way out for all three events. It removes the timer, the listener and the waiter
      // together, so nothing is left behind by whichever comes first.
      const finish = () => {
        clearTimeout(timer);
        signal.removeEventListener('abort', finish);
        waiting.delete(finish);
        resolve();
      };
      const timer = setTimeout(finish, ms);
      signal.addEventListener('abort', finish);
      waiting.add(finish);
      // A signal that was aborted earlier fires no further event, so it is checked here. This has
      // to come after `timer` is set, since finish reads it.
      if (signal.aborted) finish();
    });
  }
}

import type { FilePart } from '@/platform/fileParts';
import type { UploadProgress } from './chat';
import {
  asFlag,
  asList,
  asNumber,
  asText,
  flag,
  id,
  line,
  list,
  needed,
  number,
  numberOrNull,
  oneOf,
  open,
  or,
  orAbsent,
  orNull,
  part,
  type Read,
  record,
  text,
  textOrNull,
  variant,
} from './core';

// Badges ---------------------------------------------------------------------

export const badge = record({
  key: needed(asText),
  label: line,
  desc: orAbsent(asText),
  /** How it is earned. */
  how: orAbsent(asText),
  /** Anything that is no `BadgeRarity` counts as common. */
  rarity: orAbsent(open<BadgeRarity>()),
  color: orAbsent(asText),
  icon: orAbsent(asText),
  /** `tier` and `level` carry the same value, and so do their labels. */
  tier: orAbsent(asNumber),
  level: orAbsent(asNumber),
  tier_label: orAbsent(asText),
  level_label: orAbsent(asText),
  /** When it was earned. */
  since: orAbsent(asText),
  /** Granted by hand. */
  manual: asFlag,
  public: asFlag,
  /** Higher comes first. */
  priority: asNumber,
  expires_at: orAbsent(asText),
  granted_by: orAbsent(asText),
  /** The owner does not show it. */
  hidden: asFlag,
  note: orAbsent(asText),
});
export type Badge = Read<typeof badge>;

const badgeRarity = oneOf('common', 'rare', 'epic', 'legendary');
export type BadgeRarity = Read<typeof badgeRarity>;

const catalogBadge = record({
  key: needed(asText),
  label: line,
  desc: text,
  how: text,
  rarity: or(badgeRarity, 'common'),
  color: text,
  icon: text,
  kind: or(oneOf('manual', 'auto', 'event'), 'auto'),
  levels: orNull(asList(asText)),
  event_ends: textOrNull,
  /** Announced, not to be earned yet. */
  placeholder: flag,
});
export type CatalogBadge = Read<typeof catalogBadge>;

export const myBadges = record({
  badges: list(badge),
  /** Badge keys, in the order shown. */
  showcase: list(asText),
  hidden: list(asText),
  catalog: asList(catalogBadge),
});
export type MyBadges = Read<typeof myBadges>;

export type BadgeChoice = Pick<MyBadges, 'showcase' | 'hidden'>;

// People ---------------------------------------------------------------------

const blocked = oneOf('me', 'them');

export const blockedBy = orNull(blocked);

/** A colleague in the user's own business. */
export const teamPerson = record({
  id,
  name: line,
  role: textOrNull,
  branch: textOrNull,
  handle: textOrNull,
  avatar: textOrNull,
});
export type TeamPerson = Read<typeof teamPerson>;

const personFields = {
  id,
  name: line,
  handle: textOrNull,
  avatar: textOrNull,
  bio: orAbsent(asText),
  /** Null for personal accounts. */
  business: orAbsent(asText),
  personal: asFlag,
  same_tenant: asFlag,
  /** Role and branch are known of colleagues only. */
  role: orAbsent(asText),
  branch: orAbsent(asText),
  badges: asList(badge),
};

const personRelation = record({
  state: or(oneOf('connected', 'colleague', 'support', 'requested', 'incoming', 'none'), 'none'),
  /** The conversation that the two already share. */
  conversation_id: orAbsent(asNumber),
  can_request: asFlag,
  /** Who blocked whom: "me" is the signed-in user. */
  blocked: orAbsent(blocked),
});
export type PersonRelation = Read<typeof personRelation>;

export const person = record({ ...personFields, relation: part(personRelation) });
export type Person = Read<typeof person>;

export const peopleSearch = record({
  results: list(person),
  /** The user may not write to other businesses for now. */
  suspended: asFlag,
});
export type PeopleSearch = Read<typeof peopleSearch>;

/** What every record of a person holds, with or without the relation to the user. */
const personBase = record(personFields);
export type PersonBase = Read<typeof personBase>;

const messageRequest = record({
  id,
  message: textOrNull,
  created_at: text,
  status: text,
  user: needed(personBase),
});
export type MessageRequest = Read<typeof messageRequest>;

export const requestList = record({ incoming: list(messageRequest), outgoing: list(messageRequest) });
export type RequestList = Read<typeof requestList>;

export const requestAnswer = variant('state', {
  connected: record({ state: () => 'connected' as const, conversation_id: id }),
  requested: record({ state: () => 'requested' as const, request_id: id }),
});
export type RequestAnswer = Read<typeof requestAnswer>;

// The own profile ------------------------------------------------------------

const knownAudience = oneOf('everyone', 'business', 'nobody');
export type Audience = Read<typeof knownAudience>;

/** A value of a newer server is not shown wider than it may be. */
const audience = (value: unknown): Audience => knownAudience(value) ?? (value ? 'nobody' : 'everyone');

const blockedPerson = record({ id, name: line, handle: textOrNull, avatar: textOrNull });
export type BlockedPerson = Read<typeof blockedPerson>;

/**
 * The user's own profile in chats. A field that a server leaves out is a
 * feature that this server has not.
 */
export const chatProfile = record({
  id,
  name: line,
  real_name: orAbsent(asText),
  username: textOrNull,
  /** False while the username is only the server's suggestion. */
  confirmed: asFlag,
  /** Earliest time of the next username change; null when it is allowed now. */
  next_rename: textOrNull,
  display_name: orAbsent(asText),
  nick_only: asFlag,
  chat_name: asText,
  display_name_changes_left: orAbsent(asNumber),
  /** Staff of the product. */
  platform: asFlag,
  avatar: textOrNull,
  bio: textOrNull,
  about_visibility: audience,
  allow_requests: audience,
  show_business: flag,
  show_last_seen: flag,
  business: textOrNull,
  read_receipts: asFlag,
  kio_opt_in: orAbsent(asFlag),
  badges: list(badge),
  showcase: asList(asText),
  hidden_badges: asList(asText),
  suspended: asFlag,
  warning: orAbsent(record({ note: textOrNull })),
  blocked: list(blockedPerson),
});
export type ChatProfile = Read<typeof chatProfile>;

export type ProfileChanges = Partial<
  Pick<
    ChatProfile,
    | 'bio'
    | 'display_name'
    | 'nick_only'
    | 'about_visibility'
    | 'allow_requests'
    | 'show_business'
    | 'show_last_seen'
    | 'read_receipts'
    | 'kio_opt_in'
  >
>;

export const usernameCheck = record({ username: asText, ok: flag, message: orAbsent(asText) });
export type UsernameCheck = Read<typeof usernameCheck>;

export const supportSearchResult = record({
  id,
  name: line,
  avatar: textOrNull,
  business: textOrNull,
  role: textOrNull,
  handle: textOrNull,
  business_active: asFlag,
  conversation_id: numberOrNull,
});
export type SupportSearchResult = Read<typeof supportSearchResult>;

// Abuse reports --------------------------------------------------------------

export type ChatReportType = 'user' | 'message' | 'group';

export type CommunityReportType = 'post' | 'comment' | 'profile' | 'page';

const reportCategory = record({ code: needed(asText), label: line, hint: text });
export type ReportCategory = Read<typeof reportCategory>;

/** What the server offers and allows. Older servers leave fields out. */
export const reportMeta = record({
  categories: asList(reportCategory),
  description_min: asNumber,
  description_max: asNumber,
  max_images: asNumber,
  image_mb: asNumber,
  per_day: asNumber,
});
export type ReportMeta = Read<typeof reportMeta>;

export interface ReportInput {
  target_type: ChatReportType;
  user_id?: number;
  conversation_id?: number;
  message_id?: number;
  category: string;
  description: string;
  impersonating?: string;
  message_ids?: number[];
  images?: FilePart[];
  block?: true;
}

export interface CommunityReportInput {
  target_type: CommunityReportType;
  target_id: number;
  category: string;
  description: string;
  images?: FilePart[];
  block?: true;
}

export type LegacyReportReason = 'spam' | 'taciz' | 'uygunsuz' | 'dolandiricilik' | 'diger';

/** The only form that older servers take. */
export interface LegacyReportInput {
  user_id: number;
  conversation_id?: number;
  reason: LegacyReportReason;
  note?: string;
  message_ids?: number[];
  block?: true;
}

export type ReportStatus = 'received' | 'reviewing' | 'resolved';

export const myReport = record({
  id,
  target_type: or(oneOf('user', 'message', 'group', 'post', 'comment', 'profile', 'page'), 'user'),
  /** The person or the conversation; null when it is gone. */
  target: orNull(
    record({
      id,
      name: line,
      handle: orAbsent(asText),
      avatar: orAbsent(asText),
    }),
  ),
  category: text,
  category_label: text,
  /** A newer server may send a status that this app does not know. */
  status: or(open<ReportStatus>(), ''),
  status_label: text,
  outcome: textOrNull,
  /** Counts of the evidence. */
  images: number,
  messages: number,
  created_at: text,
  updated_at: text,
  resolved_at: textOrNull,
  seen: flag,
});
export type MyReport = Read<typeof myReport>;

export const reportCreated = record({
  report: needed(myReport),
  /** Added to an earlier open report on the same target. */
  merged: flag,
});
export type ReportCreated = Read<typeof reportCreated>;

export const myReportsPage = record({
  reports: list(myReport),
  next_before: orAbsent(asNumber),
  /** Resolved reports that the user has not seen. */
  unseen: number,
});
export type MyReportsPage = Read<typeof myReportsPage>;

export interface PeopleOperations {
  team(): Promise<TeamPerson[]>;
  searchPeople(text: string): Promise<PeopleSearch>;
  person(userId: number): Promise<Person>;
  /** Gives the id of the one-to-one conversation. */
  openDirect(userId: number): Promise<number>;
  /** Gives the id of the new group's conversation. */
  createGroup(name: string, userIds: readonly number[]): Promise<number>;
  requests(): Promise<RequestList>;
  sendRequest(userId: number, message: string): Promise<RequestAnswer>;
  /** Gives the id of the conversation that the acceptance opens. */
  acceptRequest(requestId: number): Promise<number>;
  declineRequest(requestId: number, block: boolean): Promise<void>;
  withdrawRequest(requestId: number): Promise<void>;
  block(userId: number): Promise<void>;
  unblock(userId: number): Promise<void>;
}

export interface ReportOperations {
  report(input: LegacyReportInput): Promise<void>;
  reportMeta(): Promise<ReportMeta>;
  createReport(input: ReportInput, onProgress?: UploadProgress): Promise<ReportCreated>;
  myReports(before: number | null): Promise<MyReportsPage>;
  myReport(reportId: number): Promise<MyReport>;
}

export interface ProfileOperations {
  profile(): Promise<ChatProfile>;
  updateProfile(changes: ProfileChanges): Promise<ChatProfile>;
  myBadges(): Promise<MyBadges>;
  setMyBadges(input: BadgeChoice): Promise<MyBadges>;
  /** Works without a session. */
  signupUsernameCheck(username: string): Promise<UsernameCheck>;
  checkUsername(username: string): Promise<UsernameCheck>;
  setUsername(username: string): Promise<ChatProfile>;
  uploadAvatar(uri: string, type: string): Promise<ChatProfile>;
  deleteAvatar(): Promise<ChatProfile>;
}

export interface SupportOperations {
  /** Gives the support conversation's id. Support staff name the user they write to. */
  openSupport(userId?: number): Promise<number>;
  supportSearch(text: string): Promise<SupportSearchResult[]>;
  setSupportArchived(conversationId: number, archived: boolean): Promise<void>;
}

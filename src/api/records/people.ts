import type { FilePart } from '@/platform/fileParts';
import type { UploadProgress } from './chat';

// People ---------------------------------------------------------------------

/** A colleague in the user's own business. */
export interface TeamPerson {
  id: number;
  name: string;
  role: string | null;
  branch: string | null;
  handle: string | null;
  avatar: string | null;
}

export type RelationState = 'connected' | 'colleague' | 'support' | 'requested' | 'incoming' | 'none';

export interface PersonRelation {
  state: RelationState;
  /** The conversation that the two already share. */
  conversation_id?: number | null;
  can_request?: boolean;
  /** Who blocked whom: "me" is the signed-in user. */
  blocked?: 'me' | 'them' | null;
}

/** What every record of a person holds, with or without the relation to the user. */
export interface PersonBase {
  id: number;
  name: string;
  handle: string | null;
  avatar: string | null;
  bio?: string | null;
  /** Null for personal accounts. */
  business?: string | null;
  personal?: boolean;
  same_tenant?: boolean;
  /** Role and branch are known of colleagues only. */
  role?: string | null;
  branch?: string | null;
  badges?: Badge[];
}

export interface Person extends PersonBase {
  relation: PersonRelation;
}

export interface PeopleSearch {
  results: Person[];
  /** The user may not write to other businesses for now. */
  suspended?: boolean;
}

export interface MessageRequest {
  id: number;
  message: string | null;
  created_at: string;
  status: string;
  user: PersonBase;
}

export interface RequestList {
  incoming: MessageRequest[];
  outgoing: MessageRequest[];
}

export type RequestAnswer =
  { state: 'connected'; conversation_id: number } | { state: 'requested'; request_id: number };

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

// Abuse reports --------------------------------------------------------------

export type ChatReportType = 'user' | 'message' | 'group';
export type CommunityReportType = 'post' | 'comment' | 'profile' | 'page';

export interface ReportCategory {
  code: string;
  label: string;
  hint: string;
}

/** What the server offers and allows. Older servers leave fields out. */
export interface ReportMeta {
  categories?: ReportCategory[];
  description_min?: number;
  description_max?: number;
  max_images?: number;
  image_mb?: number;
  per_day?: number;
}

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

export interface MyReport {
  id: number;
  target_type: ChatReportType | CommunityReportType;
  /** The person or the conversation; null when it is gone. */
  target: {
    id: number;
    name: string;
    handle?: string | null;
    avatar?: string | null;
  } | null;
  category: string;
  category_label: string;
  /** A newer server may send a status that this app does not know. */
  status: ReportStatus | (string & {});
  status_label: string;
  outcome: string | null;
  /** Counts of the evidence. */
  images: number;
  messages: number;
  created_at: string;
  updated_at: string;
  resolved_at: string | null;
  seen: boolean;
}

export interface ReportCreated {
  report: MyReport;
  /** Added to an earlier open report on the same target. */
  merged: boolean;
}

export interface MyReportsPage {
  reports: MyReport[];
  next_before?: number | null;
  /** Resolved reports that the user has not seen. */
  unseen: number;
}

export interface ReportOperations {
  report(input: LegacyReportInput): Promise<void>;
  reportMeta(): Promise<ReportMeta>;
  createReport(input: ReportInput, onProgress?: UploadProgress): Promise<ReportCreated>;
  myReports(before: number | null): Promise<MyReportsPage>;
  myReport(reportId: number): Promise<MyReport>;
}

// Profile and badges ---------------------------------------------------------

export type BadgeRarity = 'common' | 'rare' | 'epic' | 'legendary';

export interface Badge {
  key: string;
  label: string;
  desc?: string | null;
  /** How it is earned. */
  how?: string | null;
  /** Anything that is no `BadgeRarity` counts as common. */
  rarity?: BadgeRarity | (string & {}) | null;
  color?: string | null;
  icon?: string | null;
  /** `tier` and `level` carry the same value, and so do their labels. */
  tier?: number | null;
  level?: number | null;
  tier_label?: string | null;
  level_label?: string | null;
  /** When it was earned. */
  since?: string | null;
  /** Granted by hand. */
  manual?: boolean;
  public?: boolean;
  /** Higher comes first. */
  priority?: number;
  expires_at?: string | null;
  granted_by?: string | null;
  /** The owner does not show it. */
  hidden?: boolean;
  note?: string | null;
}

export interface CatalogBadge {
  key: string;
  label: string;
  desc: string;
  how: string;
  rarity: BadgeRarity;
  color: string;
  icon: string;
  kind: 'manual' | 'auto' | 'event';
  levels: string[] | null;
  event_ends: string | null;
  /** Announced, not to be earned yet. */
  placeholder: boolean;
}

export interface MyBadges {
  badges: Badge[];
  /** Badge keys, in the order shown. */
  showcase: string[];
  hidden: string[];
  catalog?: CatalogBadge[];
}

export interface BadgeChoice {
  showcase: string[];
  hidden: string[];
}

export type Audience = 'everyone' | 'business' | 'nobody';

export interface BlockedPerson {
  id: number;
  name: string;
  handle: string | null;
  avatar: string | null;
}

/**
 * The user's own profile in chats. A field that a server leaves out is a
 * feature that this server has not.
 */
export interface ChatProfile {
  id: number;
  name: string;
  real_name?: string | null;
  username: string | null;
  /** False while the username is only the server's suggestion. */
  confirmed?: boolean;
  /** Earliest time of the next username change; null when it is allowed now. */
  next_rename: string | null;
  display_name?: string | null;
  nick_only?: boolean;
  chat_name?: string;
  display_name_changes_left?: number | null;
  /** Staff of the product. */
  platform?: boolean;
  avatar: string | null;
  bio: string | null;
  about_visibility: Audience;
  allow_requests: Audience;
  show_business: boolean;
  show_last_seen: boolean;
  business: string | null;
  read_receipts?: boolean;
  kio_opt_in?: boolean | null;
  badges: Badge[];
  showcase?: string[];
  hidden_badges?: string[];
  suspended?: boolean;
  warning?: { note: string | null } | null;
  blocked: BlockedPerson[];
}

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

export interface UsernameCheck {
  username?: string;
  ok: boolean;
  message?: string | null;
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

// Support --------------------------------------------------------------------

export interface SupportSearchResult {
  id: number;
  name: string;
  avatar: string | null;
  business: string | null;
  role: string | null;
  handle: string | null;
  business_active?: boolean;
  conversation_id: number | null;
}

export interface SupportOperations {
  /** Gives the support conversation's id. Support staff name the user they write to. */
  openSupport(userId?: number): Promise<number>;
  supportSearch(text: string): Promise<SupportSearchResult[]>;
  setSupportArchived(conversationId: number, archived: boolean): Promise<void>;
}

import type {
  Audience,
  Badge,
  BadgeRarity,
  BlockedPerson,
  CatalogBadge,
  ChatProfile,
  MessageRequest,
  MyBadges,
  MyReport,
  MyReportsPage,
  PeopleSearch,
  Person,
  PersonBase,
  PersonRelation,
  RelationState,
  ReportCategory,
  ReportCreated,
  ReportMeta,
  RequestAnswer,
  RequestList,
  SupportSearchResult,
  TeamPerson,
  UsernameCheck,
} from '../records/people';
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
  or,
  orAbsent,
  orNull,
  part,
  record,
  text,
  textOrNull,
  variant,
} from './core';

// Badges ---------------------------------------------------------------------

export const badge = record<Badge>({
  key: needed(asText),
  label: line,
  desc: orAbsent(asText),
  how: orAbsent(asText),
  rarity: orAbsent(asText),
  color: orAbsent(asText),
  icon: orAbsent(asText),
  tier: orAbsent(asNumber),
  level: orAbsent(asNumber),
  tier_label: orAbsent(asText),
  level_label: orAbsent(asText),
  since: orAbsent(asText),
  manual: asFlag,
  public: asFlag,
  priority: asNumber,
  expires_at: orAbsent(asText),
  granted_by: orAbsent(asText),
  hidden: asFlag,
  note: orAbsent(asText),
});

const catalogBadge = record<CatalogBadge>({
  key: needed(asText),
  label: line,
  desc: text,
  how: text,
  rarity: or(oneOf<BadgeRarity>({ common: 1, rare: 1, epic: 1, legendary: 1 }), 'common'),
  color: text,
  icon: text,
  kind: or(oneOf<CatalogBadge['kind']>({ manual: 1, auto: 1, event: 1 }), 'auto'),
  levels: orNull(asList(asText)),
  event_ends: textOrNull,
  placeholder: flag,
});

export const myBadges = record<MyBadges>({
  badges: list(badge),
  showcase: list(asText),
  hidden: list(asText),
  catalog: asList(catalogBadge),
});

// People ---------------------------------------------------------------------

const blocked = oneOf<'me' | 'them'>({ me: 1, them: 1 });

export const blockedBy = orNull(blocked);

export const teamPerson = record<TeamPerson>({
  id,
  name: line,
  role: textOrNull,
  branch: textOrNull,
  handle: textOrNull,
  avatar: textOrNull,
});

const personFields = {
  id,
  name: line,
  handle: textOrNull,
  avatar: textOrNull,
  bio: orAbsent(asText),
  business: orAbsent(asText),
  personal: asFlag,
  same_tenant: asFlag,
  role: orAbsent(asText),
  branch: orAbsent(asText),
  badges: asList(badge),
};

const relationState = oneOf<RelationState>({
  connected: 1,
  colleague: 1,
  support: 1,
  requested: 1,
  incoming: 1,
  none: 1,
});

export const person = record<Person>({
  ...personFields,
  relation: part(
    record<PersonRelation>({
      state: or(relationState, 'none'),
      conversation_id: orAbsent(asNumber),
      can_request: asFlag,
      blocked: orAbsent(blocked),
    }),
  ),
});

export const peopleSearch = record<PeopleSearch>({ results: list(person), suspended: asFlag });

const messageRequest = record<MessageRequest>({
  id,
  message: textOrNull,
  created_at: text,
  status: text,
  user: needed(record<PersonBase>(personFields)),
});

export const requestList = record<RequestList>({ incoming: list(messageRequest), outgoing: list(messageRequest) });

export const requestAnswer = variant<RequestAnswer>('state', {
  connected: record<RequestAnswer & { state: 'connected' }>({ state: () => 'connected', conversation_id: id }),
  requested: record<RequestAnswer & { state: 'requested' }>({ state: () => 'requested', request_id: id }),
});

// The own profile ------------------------------------------------------------

const knownAudience = oneOf<Audience>({ everyone: 1, business: 1, nobody: 1 });
/** A value of a newer server is not shown wider than it may be. */
const audience = (value: unknown): Audience => knownAudience(value) ?? (value ? 'nobody' : 'everyone');

export const chatProfile = record<ChatProfile>({
  id,
  name: line,
  real_name: orAbsent(asText),
  username: textOrNull,
  confirmed: asFlag,
  next_rename: textOrNull,
  display_name: orAbsent(asText),
  nick_only: asFlag,
  chat_name: asText,
  display_name_changes_left: orAbsent(asNumber),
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
  warning: orAbsent(record<{ note: string | null }>({ note: textOrNull })),
  blocked: list(record<BlockedPerson>({ id, name: line, handle: textOrNull, avatar: textOrNull })),
});

export const usernameCheck = record<UsernameCheck>({ username: asText, ok: flag, message: orAbsent(asText) });

export const supportSearchResult = record<SupportSearchResult>({
  id,
  name: line,
  avatar: textOrNull,
  business: textOrNull,
  role: textOrNull,
  handle: textOrNull,
  business_active: asFlag,
  conversation_id: numberOrNull,
});

// Abuse reports --------------------------------------------------------------

export const reportMeta = record<ReportMeta>({
  categories: asList(record<ReportCategory>({ code: needed(asText), label: line, hint: text })),
  description_min: asNumber,
  description_max: asNumber,
  max_images: asNumber,
  image_mb: asNumber,
  per_day: asNumber,
});

const targetType = oneOf<MyReport['target_type']>({
  user: 1,
  message: 1,
  group: 1,
  post: 1,
  comment: 1,
  profile: 1,
  page: 1,
});

export const myReport = record<MyReport>({
  id,
  target_type: or(targetType, 'user'),
  target: orNull(
    record<NonNullable<MyReport['target']>>({
      id,
      name: line,
      handle: orAbsent(asText),
      avatar: orAbsent(asText),
    }),
  ),
  category: text,
  category_label: text,
  status: text,
  status_label: text,
  outcome: textOrNull,
  images: number,
  messages: number,
  created_at: text,
  updated_at: text,
  resolved_at: textOrNull,
  seen: flag,
});

export const reportCreated = record<ReportCreated>({ report: needed(myReport), merged: flag });

export const myReportsPage = record<MyReportsPage>({
  reports: list(myReport),
  next_before: orAbsent(asNumber),
  unseen: number,
});

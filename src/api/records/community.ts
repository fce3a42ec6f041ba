/**
 * The community: people, posts, places, songs and business pages. Times are ISO 8601 texts. Pictures are
 * an absolute address or a path on the server. Null and absent mean the same.
 */

import type { FilePart } from '@/platform/fileParts';
import type { UploadProgress } from './chat';
import {
  asFlag,
  asKey,
  asList,
  asNumber,
  asText,
  body,
  flag,
  id,
  line,
  list,
  needed,
  number,
  type Open,
  oneOf,
  open,
  or,
  orAbsent,
  part,
  type Read,
  type Reader,
  record,
  text,
} from './core';
import { badge, type CommunityReportInput, type ReportCreated } from './people';

// Configuration --------------------------------------------------------------

/** Used until the server's configuration has arrived, and for limits that it leaves out. */
export const DEFAULT_COMMUNITY_CONFIG = {
  enabled: false,
  min_age: 16,
  limits: {
    caption_max: 2200,
    comment_max: 1000,
    bio_max: 150,
    website_max: 200,
    location_max: 100,
    alt_max: 300,
    photos_max: 10,
    photo_mb: 15,
    photo_min_side: 200,
    photo_types: ['jpg', 'jpeg', 'png', 'webp'],
  },
  new_account_hours: 24,
  rates: {
    posts_per_day: 10,
    posts_per_day_new: 3,
    comments_per_hour: 60,
    follows_per_hour: 60,
    likes_per_hour: 300,
  },
  report_categories_endpoint: '/api/mobile/v1/chat/reports/meta',
  takedown_url: '',
};

const { limits } = DEFAULT_COMMUNITY_CONFIG;

const communityLimits = record({
  caption_max: or(asNumber, limits.caption_max),
  comment_max: or(asNumber, limits.comment_max),
  bio_max: or(asNumber, limits.bio_max),
  website_max: or(asNumber, limits.website_max),
  location_max: or(asNumber, limits.location_max),
  alt_max: or(asNumber, limits.alt_max),
  photos_max: or(asNumber, limits.photos_max),
  /** Megabytes of 1,048,576 bytes. */
  photo_mb: or(asNumber, limits.photo_mb),
  /** Pixels of the shorter side, at least. */
  photo_min_side: or(asNumber, limits.photo_min_side),
  photo_types: or(asList(asText), limits.photo_types),
});
export type CommunityLimits = Read<typeof communityLimits>;

export const communityConfig = record({
  enabled: flag,
  min_age: asNumber,
  limits: communityLimits,
  /** How long an account counts as new. */
  new_account_hours: asNumber,
  rates: record({
    posts_per_day: asNumber,
    posts_per_day_new: asNumber,
    comments_per_hour: asNumber,
    follows_per_hour: asNumber,
    likes_per_hour: asNumber,
  }),
  report_categories_endpoint: asText,
  /** The legal take-down form; empty when there is none. */
  takedown_url: asText,
  /** Places can be picked; otherwise a location is free text. */
  places: asFlag,
  /** With `search` songs are searched; otherwise a track link is pasted. */
  music: orAbsent(record({ search: flag })),
  /** `tiles` holds {z}, {x}, {y} and may hold {s} and {r}. */
  map: orAbsent(record({ tiles: text, attribution: text })),
});
export type CommunityConfig = Read<typeof communityConfig>;

// People ---------------------------------------------------------------------

/** "pending" waits for a private account's approval. */
const knownFollowState = oneOf('none', 'pending', 'active');
export type FollowState = Read<typeof knownFollowState>;

/** Null says that there is no follow. Where the field is absent, following is not possible. */
const followState: Reader<FollowState> = (value) => (value === null ? 'none' : knownFollowState(value));

const knownVisibility = oneOf('public', 'followers', 'private');
export type PostVisibility = Read<typeof knownVisibility>;

/** A value of a newer server is not shown wider than it may be. */
const visibility = (value: unknown): PostVisibility => knownVisibility(value) ?? (value ? 'followers' : 'public');

const userFields = {
  id,
  username: line,
  name: line,
  avatar: orAbsent(asText),
  verified: asFlag,
  is_private: asFlag,
  /** Absent where no follow button belongs. */
  following: followState,
};

/** A person as lists, posts and comments name one. */
const user = record(userFields);
export type CommunityUser = Read<typeof user>;

const badgeCollection = record({
  items: list(badge),
  /** How many badges there are to earn. */
  catalog_total: number,
});

const profileRelation = record({ following: followState, followed_by: asFlag, muted: asFlag });

export const communityProfile = record({
  id,
  username: line,
  name: line,
  avatar: orAbsent(asText),
  /** May hold empty entries. */
  photos: list(asText),
  cover: orAbsent(asText),
  bio: orAbsent(asText),
  website: orAbsent(asText),
  is_self: flag,
  is_private: flag,
  can_view_posts: flag,
  /** Absent on the user's own profile. */
  relation: orAbsent(profileRelation),
  counts: part(record({ posts: number, followers: number, following: number })),
  badges: list(badge),
  /** Only on the user's own profile. */
  badge_collection: orAbsent(badgeCollection),
});
export type CommunityProfile = Read<typeof communityProfile>;

const communityRestriction = record({
  /** Null: until further notice. */
  until: orAbsent(asText),
  /** The moderator's note to the user. */
  note: orAbsent(asText),
});
export type CommunityRestriction = Read<typeof communityRestriction>;

/** The business page of the user's account, managed on the web panel. */
const ownCommunityPage = record({
  name: line,
  slug: text,
  status: or(oneOf('published', 'hidden', 'draft'), 'draft'),
  verification: or(open<'verified' | 'requested'>(), ''),
});
export type OwnCommunityPage = Read<typeof ownCommunityPage>;

export const communityMe = record({
  profile: needed(communityProfile),
  /** Unread notifications. */
  unread: number,
  /** Follow requests that wait for the user. */
  requests: number,
  /** `required`: the birth year is still missing. Neither of the two: too young. */
  age: part(record({ required: flag, ok: flag })),
  page: orAbsent(ownCommunityPage),
  new_account_until: orAbsent(asText),
  restricted: orAbsent(communityRestriction),
});
export type CommunityMe = Read<typeof communityMe>;

export type CommunityProfileChanges = Partial<Pick<CommunityProfile, 'bio' | 'website' | 'is_private'>>;

export const meAnswer = record({ me: needed(communityMe) });

export const profileAnswer = record({ profile: needed(communityProfile) });

export const followAnswer = record({ state: or(followState, 'none'), profile: needed(communityProfile) });
export type FollowAnswer = Read<typeof followAnswer>;

export type CommunitySearchKind = 'all' | 'people' | 'tags' | 'posts' | 'pages';

// Songs and places -----------------------------------------------------------

const track = record({
  provider: () => 'spotify' as const,
  id: needed(asText),
  title: line,
  artist: text,
  cover: orAbsent(asText),
  /** The track's page, opened outside the app. */
  url: text,
  /** The track's player page. */
  embed: text,
});
export type MusicTrack = Read<typeof track>;

export interface GeoPoint {
  lat: number;
  lng: number;
}

export type PlaceSection = 'mirelo' | 'recent' | 'known' | 'places';

export type PlaceIcon =
  | 'food'
  | 'coffee'
  | 'drink'
  | 'park'
  | 'landmark'
  | 'hotel'
  | 'beach'
  | 'shop'
  | 'city'
  | 'area'
  | 'street'
  | 'ticket'
  | 'school'
  | 'plane'
  | 'train'
  | 'ship'
  | 'mirelo'
  | 'pin';

export const trackList = record({ tracks: list(track) });

const onMirelo = orAbsent(record({ verified: asFlag }));

/** A place that lies inside another. */
const innerPlace = record({
  ref: text,
  id: orAbsent(asNumber),
  name: line,
  icon: open<PlaceIcon>(),
  posts_count: asNumber,
});
export type InnerPlace = Read<typeof innerPlace>;

/** A business page as a place names its own. */
const placePage = record({
  slug: text,
  name: line,
  verified: asFlag,
  sector_label: orAbsent(asText),
  followers_count: asNumber,
  menu_url: orAbsent(asText),
});
export type PlacePage = Read<typeof placePage>;

/** Search results and the place's own page carry different parts of this record. */
export const communityPlace = record({
  /** Missing on a search result that nobody has shared yet. */
  id: orAbsent(asNumber),
  /** Unique within one answer. */
  ref: asText,
  section: open<PlaceSection>(),
  name: line,
  kind: open<'district' | 'city'>(),
  kind_label: asText,
  icon: open<PlaceIcon>(),
  group: open<'district' | 'city'>(),
  /** An area has no exact point. */
  area: asFlag,
  lat: orAbsent(asNumber),
  lng: orAbsent(asNumber),
  district: asText,
  city: asText,
  /** From the searcher. */
  distance_m: orAbsent(asNumber),
  posts_count: asNumber,
  people_count: asNumber,
  /** Opens directions outside the app. */
  maps_url: asText,
  /** The place is a business on Mirelo. */
  mirelo: onMirelo,
  page: orAbsent(placePage),
  /** Always there on a place's own page. */
  inside: asList(innerPlace),
});
export type CommunityPlace = Read<typeof communityPlace>;

/** How much of a place a post shows. */
export type LocationPrecision = 'place' | 'district' | 'city';

export interface PlacePick {
  place: CommunityPlace;
  precision: LocationPrecision;
}

export const placeList = record({ results: list(communityPlace) });

// Business pages -------------------------------------------------------------

const pageFields = {
  id,
  slug: text,
  name: line,
  logo: orAbsent(asText),
  verified: asFlag,
  sector_label: orAbsent(asText),
  city: orAbsent(asText),
};

export const communityPage = record({
  ...pageFields,
  cover: orAbsent(asText),
  bio: orAbsent(asText),
  posts_count: number,
  followers_count: number,
  following: flag,
  menu_url: orAbsent(asText),
});
export type CommunityPage = Read<typeof communityPage>;

// Posts ----------------------------------------------------------------------

const postPlace = record({
  id,
  /** The text shown on the post. */
  label: line,
  name: line,
  mirelo: onMirelo,
});
export type PostPlace = Read<typeof postPlace>;

const postMedia = record({
  /** Unique within the post. */
  id,
  url: text,
  thumb: text,
  /** Shown while the picture loads; may be empty. */
  color: asText,
  alt: asText,
  /** Pixels; 0 or absent when unknown. */
  width: asNumber,
  height: asNumber,
});
export type PostMedia = Read<typeof postMedia>;

const postEntities = record({
  /** Without "#". */
  hashtags: list(asText),
  mentions: list(record({ username: needed(asText) })),
});

/** "hidden" is under review; like a draft, only its author sees it. */
const postStatus = oneOf('visible', 'draft', 'hidden');
export type PostStatus = Read<typeof postStatus>;

const sentPost = record({
  id,
  author: needed(user),
  /** The business page that published the post. */
  page: orAbsent(record({ name: line, slug: text, logo: orAbsent(asText), verified: asFlag })),
  caption: body,
  /** Without it every well-formed tag is a link and no mention is. */
  entities: orAbsent(postEntities),
  media: list(postMedia),
  music: orAbsent(track),
  place: orAbsent(postPlace),
  /** Free text, shown only without a `place`. */
  location: orAbsent(asText),
  visibility,
  status: or(postStatus, 'visible'),
  created_at: text,
  edited_at: orAbsent(asText),
  liked: flag,
  likes_count: number,
  /** A ready sentence, true while the user's like is unchanged. */
  like_summary: orAbsent(record({ text })),
  comments_enabled: flag,
  comments_count: number,
  pinned_comment_id: orAbsent(asNumber),
  can_repost: flag,
  reposted: flag,
  reposts_count: asNumber,
  /** Who reposted it, where it is listed for that reason. */
  repost: orAbsent(
    record({
      by: needed(record({ ...userFields, id: asNumber })),
    }),
  ),
  saved: flag,
  /** Told to the author only. */
  saves_count: orAbsent(asNumber),
  views_count: orAbsent(asNumber),
  is_mine: flag,
  /** Path of the post's public web page. */
  share_path: text,
});

export interface CommunityPost extends Read<typeof sentPost> {
  /** Set on the phone once the post is deleted; never sent. */
  deleted?: boolean;
}

export const communityPost: Reader<CommunityPost> = sentPost;

/** One of these at a time. */
export interface PostChanges {
  caption?: string;
  visibility?: PostVisibility;
  comments_enabled?: boolean;
  /** A track's id; null takes the song off. */
  music?: string | null;
}

export interface NewPostInput {
  caption?: string;
  /** In posting order. */
  photos: FilePart[];
  /** One for each photo, in the same order. */
  alts?: string[];
  visibility: PostVisibility;
  comments_enabled: boolean;
  location?: string;
  place?: CommunityPlace;
  location_precision?: LocationPrecision;
  /** Made once for a post and kept across retries, so that the server makes no second copy. */
  client_uuid: string;
  draft: boolean;
  /** A track's id. */
  music?: string;
}

// Comments -------------------------------------------------------------------

export const communityComment: Reader<CommunityComment> = record<Omit<CommunityComment, 'deleted'>>({
  id,
  parent_id: orAbsent(asNumber),
  body,
  author: needed(user),
  created_at: text,
  replies_count: asNumber,
  replies_preview: asList((value) => communityComment(value)),
  pinned: asFlag,
  liked: flag,
  likes_count: number,
  status: asText,
  can_delete: flag,
  is_mine: flag,
});

// Pages of lists -------------------------------------------------------------

const next_cursor = orAbsent(asText);

const tag = record({
  /** Without "#". */
  name: needed(asText),
  posts_count: number,
});
export type TagSummary = Read<typeof tag>;

/** What every page of a list ends with: null or absent on the last page. */
export interface CursorPage {
  next_cursor?: string | null;
}

export const postPage = record({ posts: list(communityPost), next_cursor });
export type PostPage = Read<typeof postPage>;

export const tagPage = record({ posts: list(communityPost), tag, next_cursor });
export type TagPage = Read<typeof tagPage>;

export const userPage = record({
  users: list(user),
  /** The list is hidden from the user. */
  locked: asFlag,
  next_cursor,
});
export type UserPage = Read<typeof userPage>;

const followRequest = record({
  /** The request's id, not the person's. */
  id,
  user: needed(user),
  created_at: text,
});
export type FollowRequest = Read<typeof followRequest>;

export const followRequestPage = record({ requests: list(followRequest), next_cursor });
export type FollowRequestPage = Read<typeof followRequestPage>;

export const commentPage = record({
  comments: list(communityComment),
  /** Only on the first page of a post's comments. */
  pinned: orAbsent(communityComment),
  next_cursor,
});
export type CommentPage = Read<typeof commentPage>;

export interface CommunityComment {
  id: number;
  /** For a reply its top-level comment. */
  parent_id?: number | null;
  body: string;
  author: CommunityUser;
  created_at: string;
  replies_count?: number;
  /** The first replies of a top-level comment. */
  replies_preview?: CommunityComment[];
  pinned?: boolean;
  liked: boolean;
  likes_count: number;
  /** "hidden" is under review; only its writer sees it. */
  status?: Open<'visible' | 'hidden'>;
  can_delete: boolean;
  is_mine: boolean;
  /** Set on the phone once the comment is deleted; never sent. */
  deleted?: boolean;
}

export type CommunityNotificationType =
  | 'like'
  | 'comment_like'
  | 'comment'
  | 'reply'
  | 'mention'
  | 'page_post'
  | 'repost'
  | 'follow'
  | 'follow_accept'
  | 'follow_request';

const communityNotification = record({
  id: needed(asKey),
  type: or(open<CommunityNotificationType>(), ''),
  /** The sentence to show. */
  text,
  read: flag,
  created_at: text,
  actor: orAbsent(
    record({
      id,
      username: line,
      name: line,
      avatar: orAbsent(asText),
    }),
  ),
  page: orAbsent(record({ slug: text, name: line, logo: orAbsent(asText) })),
  post: orAbsent(record({ id, thumb: orAbsent(asText) })),
  /** For a mention inside a comment. */
  comment_id: orAbsent(asNumber),
});
export type CommunityNotification = Read<typeof communityNotification>;

export const communityNotificationPage = record({
  notifications: list(communityNotification),
  unread: number,
  next_cursor,
});
export type CommunityNotificationPage = Read<typeof communityNotificationPage>;

const communityPageSummary = record(pageFields);
export type CommunityPageSummary = Read<typeof communityPageSummary>;

export const communitySearch = record({
  people: list(user),
  pages: list(communityPageSummary),
  tags: list(tag),
  posts: list(communityPost),
});
export type CommunitySearchAnswer = Read<typeof communitySearch>;

export type CommunityErrorKind =
  | 'age_required'
  | 'age_restricted'
  | 'restricted'
  | 'aborted'
  | 'network'
  | 'rate'
  | 'too_large'
  | 'gone'
  | 'validation'
  | 'other';

// Small answers --------------------------------------------------------------

export const likeAnswer = record({ liked: flag, likes_count: number });
export type LikeAnswer = Read<typeof likeAnswer>;

export const saveAnswer = record({ saved: flag });
export type SaveAnswer = Read<typeof saveAnswer>;

export const repostAnswer = record({ reposted: flag, reposts_count: number });
export type RepostAnswer = Read<typeof repostAnswer>;

// The client ------------------------------------------------------------------

export interface CommunityRequestOptions {
  signal?: AbortSignal;
  timeoutMs?: number;
}

export interface CommunityUploadOptions extends CommunityRequestOptions {
  onProgress?: UploadProgress;
}

export interface PlaceSearchOptions extends CommunityRequestOptions {
  /** Where the searcher is. */
  near?: GeoPoint | null;
}

/** Where the next page begins: the last page's `next_cursor`, nothing for the first page. */
export type Cursor = string | null;

export interface CommunityApi {
  /** False in demo mode, where the community is switched off. */
  readonly available: boolean;

  config(options?: CommunityRequestOptions): Promise<CommunityConfig>;
  me(options?: CommunityRequestOptions): Promise<CommunityMe>;
  setAge(birthYear: number): Promise<{ me: CommunityMe }>;
  /** Unread notifications; null when the server does not say. */
  unread(options?: CommunityRequestOptions): Promise<number | null>;

  updateProfile(changes: CommunityProfileChanges): Promise<CommunityProfile>;
  uploadCover(file: FilePart, options?: CommunityUploadOptions): Promise<CommunityProfile>;
  deleteCover(): Promise<CommunityProfile>;
  user(username: string, options?: CommunityRequestOptions): Promise<CommunityProfile>;
  userPosts(username: string, cursor?: Cursor, options?: CommunityRequestOptions): Promise<PostPage>;
  followers(username: string, cursor?: Cursor, options?: CommunityRequestOptions): Promise<UserPage>;
  following(username: string, cursor?: Cursor, options?: CommunityRequestOptions): Promise<UserPage>;
  follow(userId: number): Promise<FollowAnswer>;
  /** Also withdraws a request that still waits. */
  unfollow(userId: number): Promise<{ profile: CommunityProfile }>;
  removeFollower(userId: number): Promise<void>;
  followRequests(cursor?: Cursor, options?: CommunityRequestOptions): Promise<FollowRequestPage>;
  /** Gives the number of requests still waiting, as does `declineRequest`. */
  acceptRequest(requestId: number): Promise<number>;
  declineRequest(requestId: number): Promise<number>;
  mute(userId: number, on: boolean): Promise<CommunityProfile>;
  block(userId: number): Promise<void>;

  createPost(input: NewPostInput, options?: CommunityUploadOptions): Promise<CommunityPost>;
  post(postId: number, options?: CommunityRequestOptions): Promise<CommunityPost>;
  updatePost(postId: number, changes: PostChanges): Promise<CommunityPost>;
  deletePost(postId: number): Promise<void>;
  like(postId: number, on: boolean): Promise<LikeAnswer>;
  likes(postId: number, cursor?: Cursor, options?: CommunityRequestOptions): Promise<UserPage>;
  save(postId: number, on: boolean): Promise<SaveAnswer>;
  repost(postId: number, on: boolean): Promise<RepostAnswer>;
  saved(cursor?: Cursor, options?: CommunityRequestOptions): Promise<PostPage>;
  drafts(cursor?: Cursor, options?: CommunityRequestOptions): Promise<PostPage>;

  musicSearch(text: string, options?: CommunityRequestOptions): Promise<{ tracks: MusicTrack[] }>;
  placesSearch(text: string, options?: PlaceSearchOptions): Promise<{ results: CommunityPlace[] }>;
  place(placeId: number, options?: CommunityRequestOptions): Promise<CommunityPlace>;
  placePosts(
    placeId: number,
    tab: 'popular' | 'recent',
    cursor?: Cursor,
    options?: CommunityRequestOptions,
  ): Promise<PostPage>;

  /** Publishes a draft. */
  publish(postId: number): Promise<CommunityPost>;
  seen(postIds: readonly number[]): Promise<void>;
  addPhoto(file: FilePart, options?: CommunityUploadOptions): Promise<CommunityProfile>;
  /** `photoId` is the last path segment of the photo's address. */
  deletePhoto(photoId: string): Promise<CommunityProfile>;
  /** Puts the post into a conversation. Nobody reads the answer. */
  share(postId: number, conversationId: number, note?: string): Promise<unknown>;

  /** Null takes the pin off. */
  pin(postId: number, commentId: number | null): Promise<CommunityPost>;
  comments(postId: number, cursor?: Cursor, options?: CommunityRequestOptions): Promise<CommentPage>;
  replies(commentId: number, cursor?: Cursor, options?: CommunityRequestOptions): Promise<CommentPage>;
  addComment(postId: number, body: string, parentId?: number | null): Promise<CommunityComment>;
  deleteComment(commentId: number): Promise<void>;
  likeComment(commentId: number, on: boolean): Promise<LikeAnswer>;

  feed(cursor?: Cursor, options?: CommunityRequestOptions): Promise<PostPage>;
  explore(cursor?: Cursor, options?: CommunityRequestOptions): Promise<PostPage>;
  nearby(position: GeoPoint, cursor?: Cursor, options?: CommunityRequestOptions): Promise<PostPage>;
  tag(tag: string, cursor?: Cursor, options?: CommunityRequestOptions): Promise<TagPage>;
  search(text: string, kind?: CommunitySearchKind, options?: CommunityRequestOptions): Promise<CommunitySearchAnswer>;

  notifications(cursor?: Cursor, options?: CommunityRequestOptions): Promise<CommunityNotificationPage>;
  /** Without ids all are read. Gives the number left unread. */
  readNotifications(ids?: readonly CommunityNotification['id'][]): Promise<number>;

  page(slug: string, options?: CommunityRequestOptions): Promise<CommunityPage>;
  pagePosts(slug: string, cursor?: Cursor, options?: CommunityRequestOptions): Promise<PostPage>;
  followPage(slug: string, on: boolean): Promise<CommunityPage>;
  report(input: CommunityReportInput, options?: CommunityUploadOptions): Promise<ReportCreated>;
}

/**
 * The community: people, posts, places, songs and business pages. Times are ISO 8601 texts. Pictures are
 * an absolute address or a path on the server. Null and absent mean the same.
 */

import type { FilePart } from '@/platform/fileParts';
import type { Open } from './business';
import type { UploadProgress } from './chat';
import type { Badge, CommunityReportInput, ReportCreated } from './people';

// Configuration --------------------------------------------------------------

export interface CommunityLimits {
  caption_max: number;
  comment_max: number;
  bio_max: number;
  website_max: number;
  location_max: number;
  alt_max: number;
  photos_max: number;
  /** Megabytes of 1,048,576 bytes. */
  photo_mb: number;
  /** Pixels of the shorter side, at least. */
  photo_min_side: number;
  photo_types: string[];
}

export interface CommunityRates {
  posts_per_day: number;
  posts_per_day_new: number;
  comments_per_hour: number;
  follows_per_hour: number;
  likes_per_hour: number;
}

export interface CommunityConfig {
  enabled: boolean;
  min_age?: number;
  limits?: CommunityLimits;
  /** How long an account counts as new. */
  new_account_hours?: number;
  rates?: Partial<CommunityRates>;
  report_categories_endpoint?: string;
  /** The legal take-down form; empty when there is none. */
  takedown_url?: string;
  /** Places can be picked; otherwise a location is free text. */
  places?: boolean;
  /** With `search` songs are searched; otherwise a track link is pasted. */
  music?: { search: boolean } | null;
  /** `tiles` holds {z}, {x}, {y} and may hold {s} and {r}. */
  map?: { tiles: string; attribution: string } | null;
}

// People ---------------------------------------------------------------------

/** "pending" waits for a private account's approval. */
export type FollowState = 'none' | 'pending' | 'active';

/** A person as lists, posts and comments name one. */
export interface CommunityUser {
  id: number;
  username: string;
  name: string;
  avatar?: string | null;
  verified?: boolean;
  is_private?: boolean;
  /** Absent where no follow button belongs. */
  following?: FollowState;
}

export interface ProfileRelation {
  following?: FollowState;
  followed_by?: boolean;
  muted?: boolean;
}

export interface BadgeCollection {
  items: Badge[];
  /** How many badges there are to earn. */
  catalog_total: number;
}

export interface CommunityProfile {
  id: number;
  username: string;
  name: string;
  avatar?: string | null;
  /** May hold empty entries. */
  photos: string[];
  cover?: string | null;
  bio?: string | null;
  website?: string | null;
  is_self: boolean;
  is_private: boolean;
  can_view_posts: boolean;
  /** Absent on the user's own profile. */
  relation?: ProfileRelation | null;
  counts: { posts: number; followers: number; following: number };
  badges: Badge[];
  /** Only on the user's own profile. */
  badge_collection?: BadgeCollection | null;
}

export interface CommunityRestriction {
  /** Null: until further notice. */
  until?: string | null;
  /** The moderator's note to the user. */
  note?: string | null;
}

/** The business page of the user's account, managed on the web panel. */
export interface OwnCommunityPage {
  name: string;
  slug: string;
  status: 'published' | 'hidden' | 'draft';
  verification: Open<'verified' | 'requested'>;
}

export interface CommunityMe {
  profile: CommunityProfile;
  /** Unread notifications. */
  unread: number;
  /** Follow requests that wait for the user. */
  requests: number;
  /** `required`: the birth year is still missing. Neither of the two: too young. */
  age: { required: boolean; ok: boolean };
  page?: OwnCommunityPage | null;
  new_account_until?: string | null;
  restricted?: CommunityRestriction | null;
}

export interface CommunityProfileChanges {
  bio?: string | null;
  website?: string | null;
  is_private?: boolean;
}

// Songs and places -----------------------------------------------------------

export interface MusicTrack {
  provider: 'spotify';
  id: string;
  title: string;
  artist: string;
  cover?: string | null;
  /** The track's page, opened outside the app. */
  url: string;
  /** The track's player page. */
  embed: string;
}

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

/** A place that lies inside another. */
export interface InnerPlace {
  ref: string;
  id?: number | null;
  name: string;
  icon?: Open<PlaceIcon>;
  posts_count?: number;
}

/** Search results and the place's own page carry different parts of this record. */
export interface CommunityPlace {
  /** Missing on a search result that nobody has shared yet. */
  id?: number | null;
  /** Unique within one answer. */
  ref?: string;
  section?: Open<PlaceSection>;
  name: string;
  kind?: Open<'district' | 'city'>;
  kind_label?: string;
  icon?: Open<PlaceIcon>;
  group?: Open<'district' | 'city'>;
  /** An area has no exact point. */
  area?: boolean;
  lat?: number | null;
  lng?: number | null;
  district?: string;
  city?: string;
  /** From the searcher. */
  distance_m?: number | null;
  posts_count?: number;
  people_count?: number;
  /** Opens directions outside the app. */
  maps_url?: string;
  /** The place is a business on Mirelo. */
  mirelo?: { verified?: boolean } | null;
  page?: PlacePage | null;
  /** Always there on a place's own page. */
  inside?: InnerPlace[];
}

/** How much of a place a post shows. */
export type LocationPrecision = 'place' | 'district' | 'city';

export interface PlacePick {
  place: CommunityPlace;
  precision: LocationPrecision;
}

// Business pages -------------------------------------------------------------

export interface CommunityPageSummary {
  id: number;
  slug: string;
  name: string;
  logo?: string | null;
  verified?: boolean;
  sector_label?: string | null;
  city?: string | null;
}

export interface CommunityPage extends CommunityPageSummary {
  cover?: string | null;
  bio?: string | null;
  posts_count: number;
  followers_count: number;
  following: boolean;
  menu_url?: string | null;
}

/** A business page as a place names its own. */
export interface PlacePage {
  slug: string;
  name: string;
  verified?: boolean;
  sector_label?: string | null;
  followers_count?: number;
  menu_url?: string | null;
}

// Posts ----------------------------------------------------------------------

export interface PostMedia {
  /** Unique within the post. */
  id: number;
  url: string;
  thumb: string;
  /** Shown while the picture loads; may be empty. */
  color?: string;
  alt?: string;
  /** Pixels; 0 or absent when unknown. */
  width?: number;
  height?: number;
}

export interface PostEntities {
  /** Without "#". */
  hashtags: string[];
  mentions: { username: string }[];
}

export interface PostPlace {
  id: number;
  /** The text shown on the post. */
  label: string;
  name: string;
  mirelo?: { verified?: boolean } | null;
}

export type PostVisibility = 'public' | 'followers' | 'private';

/** "hidden" is under review; like a draft, only its author sees it. */
export type PostStatus = 'visible' | 'draft' | 'hidden';

export interface CommunityPost {
  id: number;
  author: CommunityUser;
  /** The business page that published the post. */
  page?: { name: string; slug: string; logo?: string | null; verified?: boolean } | null;
  caption: string;
  /** Without it every well-formed tag is a link and no mention is. */
  entities?: PostEntities | null;
  media: PostMedia[];
  music?: MusicTrack | null;
  place?: PostPlace | null;
  /** Free text, shown only without a `place`. */
  location?: string | null;
  visibility: PostVisibility;
  status: PostStatus;
  created_at: string;
  edited_at?: string | null;
  liked: boolean;
  likes_count: number;
  /** A ready sentence, true while the user's like is unchanged. */
  like_summary?: { text: string } | null;
  comments_enabled: boolean;
  comments_count: number;
  pinned_comment_id?: number | null;
  can_repost: boolean;
  reposted: boolean;
  reposts_count?: number;
  /** Who reposted it, where it is listed for that reason. */
  repost?: { by: Pick<CommunityUser, 'username' | 'name'> & Partial<CommunityUser> } | null;
  saved: boolean;
  /** Told to the author only. */
  saves_count?: number | null;
  views_count?: number | null;
  is_mine: boolean;
  /** Path of the post's public web page. */
  share_path: string;
  /** Set on the phone once the post is deleted; never sent. */
  deleted?: boolean;
}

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

// Comments and notifications -------------------------------------------------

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

export interface CommunityNotification {
  id: number | string;
  type: Open<CommunityNotificationType>;
  /** The sentence to show. */
  text: string;
  read: boolean;
  created_at: string;
  actor?: Pick<CommunityUser, 'id' | 'username' | 'name' | 'avatar'> | null;
  page?: { slug: string; name: string; logo?: string | null } | null;
  post?: { id: number; thumb?: string | null } | null;
  /** For a mention inside a comment. */
  comment_id?: number | null;
}

export interface FollowRequest {
  /** The request's id, not the person's. */
  id: number;
  user: CommunityUser;
  created_at: string;
}

// Pages of lists -------------------------------------------------------------

/** What every page of a list ends with: null or absent on the last page. */
export interface CursorPage {
  next_cursor?: string | null;
}

export interface PostPage extends CursorPage {
  posts: CommunityPost[];
}

export interface TagSummary {
  /** Without "#". */
  name: string;
  posts_count: number;
}

export interface TagPage extends PostPage {
  tag?: TagSummary;
}

export interface UserPage extends CursorPage {
  users: CommunityUser[];
  /** The list is hidden from the user. */
  locked?: boolean;
}

export interface FollowRequestPage extends CursorPage {
  requests: FollowRequest[];
}

export interface CommunityNotificationPage extends CursorPage {
  notifications: CommunityNotification[];
  unread: number;
}

export interface CommentPage extends CursorPage {
  comments: CommunityComment[];
  /** Only on the first page of a post's comments. */
  pinned?: CommunityComment | null;
}

// Small answers --------------------------------------------------------------

export interface LikeAnswer {
  liked: boolean;
  likes_count: number;
}

export interface SaveAnswer {
  saved: boolean;
}

export interface RepostAnswer {
  reposted: boolean;
  reposts_count: number;
}

export interface FollowAnswer {
  state: FollowState;
  profile: CommunityProfile;
}

export type CommunitySearchKind = 'all' | 'people' | 'tags' | 'posts' | 'pages';

export interface CommunitySearchAnswer {
  people: CommunityUser[];
  pages: CommunityPageSummary[];
  tags: TagSummary[];
  posts: CommunityPost[];
}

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

// The client -----------------------------------------------------------------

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

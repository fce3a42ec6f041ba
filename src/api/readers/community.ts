/*
 * Reads the community part of the API: its configuration, people, songs, places, business pages,
 * posts, comments, notifications and paged lists. Small readers such as those for a user, a track
 * or a tag are built first and nested in the larger ones, so their order in the module matters.
 * The comment reader is the exception: it refers to itself for reply previews through an arrow
 * function, which puts off the lookup until a value is read. Posts and comments are typed without
 * deleted, so that field is not taken from an answer. Words from a closed set get a cautious
 * fallback where a value is required.
 */
import type {
  BadgeCollection,
  CommentPage,
  CommunityComment,
  CommunityConfig,
  CommunityLimits,
  CommunityMe,
  CommunityNotification,
  CommunityNotificationPage,
  CommunityPage,
  CommunityPageSummary,
  CommunityPlace,
  CommunityPost,
  CommunityProfile,
  CommunityRates,
  CommunityRestriction,
  CommunitySearchAnswer,
  CommunityUser,
  FollowAnswer,
  FollowRequest,
  FollowRequestPage,
  FollowState,
  InnerPlace,
  LikeAnswer,
  MusicTrack,
  OwnCommunityPage,
  PlacePage,
  PostEntities,
  PostMedia,
  PostPage,
  PostPlace,
  PostStatus,
  PostVisibility,
  ProfileRelation,
  RepostAnswer,
  SaveAnswer,
  TagPage,
  TagSummary,
  UserPage,
} from '../records/community';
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
  oneOf,
  or,
  orAbsent,
  part,
  type Reader,
  record,
  text,
} from './core';
import { badge } from './people';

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
} satisfies CommunityConfig;

/**
 * Gives the reader below the same numbers as the default configuration, so a limit needs changing
 * in one place.
 */
const { limits } = DEFAULT_COMMUNITY_CONFIG;

/**
 * Limits are completed one by one: an answer with a caption_max of 3000 and no bio_max gives 3000
 * and 150. The other settings have no fallback here, so a missing min_age is not turned into 16 by
 * this reader.
 */
export const communityConfig = record<CommunityConfig>({
  enabled: flag,
  min_age: asNumber,
  limits: record<CommunityLimits>({
    caption_max: or(asNumber, limits.caption_max),
    comment_max: or(asNumber, limits.comment_max),
    bio_max: or(asNumber, limits.bio_max),
    website_max: or(asNumber, limits.website_max),
    location_max: or(asNumber, limits.location_max),
    alt_max: or(asNumber, limits.alt_max),
    photos_max: or(asNumber, limits.photos_max),
    photo_mb: or(asNumber, limits.photo_mb),
    photo_min_side: or(asNumber, limits.photo_min_side),
    photo_types: or(asList(asText), limits.photo_types),
  }),
  new_account_hours: asNumber,
  rates: record<Partial<CommunityRates>>({
    posts_per_day: asNumber,
    posts_per_day_new: asNumber,
    comments_per_hour: asNumber,
    follows_per_hour: asNumber,
    likes_per_hour: asNumber,
  }),
  report_categories_endpoint: asText,
  takedown_url: asText,
  places: asFlag,
  music: orAbsent(record<{ search: boolean }>({ search: flag })),
  map: orAbsent(record<{ tiles: string; attribution: string }>({ tiles: text, attribution: text })),
});

// People ---------------------------------------------------------------------

const knownFollowState = oneOf<FollowState>({ none: 1, pending: 1, active: 1 });
/** Null says that there is no follow. Where the field is absent, following is not possible. */
const followState: Reader<FollowState> = (value) => (value === null ? 'none' : knownFollowState(value));

/**
 * Kept apart from the fallback so that unknown and missing values can be treated differently:
 * private stays private, an unknown word such as friends becomes followers, and a missing value
 * becomes public.
 */
const knownVisibility = oneOf<PostVisibility>({ public: 1, followers: 1, private: 1 });
/** A value of a newer server is not shown wider than it may be. */
const visibility = (value: unknown): PostVisibility => knownVisibility(value) ?? (value ? 'followers' : 'public');

/**
 * A plain object, so that it can be spread. The person behind a repost uses it with id replaced by
 * an optional number, which works because the later key wins.
 */
const userFields = {
  id,
  username: line,
  name: line,
  avatar: orAbsent(asText),
  verified: asFlag,
  is_private: asFlag,
  following: followState,
};

const user = record<CommunityUser>(userFields);

/**
 * Whether posts may be shown is its own flag, can_view_posts, and should not be worked out from
 * is_private. The name following occurs twice with different meanings: a follow state in relation
 * and a number in counts.
 */
export const communityProfile = record<CommunityProfile>({
  id,
  username: line,
  name: line,
  avatar: orAbsent(asText),
  photos: list(asText),
  cover: orAbsent(asText),
  bio: orAbsent(asText),
  website: orAbsent(asText),
  is_self: flag,
  is_private: flag,
  can_view_posts: flag,
  relation: orAbsent(record<ProfileRelation>({ following: followState, followed_by: asFlag, muted: asFlag })),
  counts: part(record<CommunityProfile['counts']>({ posts: number, followers: number, following: number })),
  badges: list(badge),
  badge_collection: orAbsent(record<BadgeCollection>({ items: list(badge), catalog_total: number })),
});

/**
 * An unknown page status becomes draft, so the page is not taken for a published one. A
 * restriction may come without until or note, so test for the restricted object itself and not for
 * its end time.
 */
export const communityMe = record<CommunityMe>({
  profile: needed(communityProfile),
  unread: number,
  requests: number,
  age: part(record<CommunityMe['age']>({ required: flag, ok: flag })),
  page: orAbsent(
    record<OwnCommunityPage>({
      name: line,
      slug: text,
      status: or(oneOf<OwnCommunityPage['status']>({ published: 1, hidden: 1, draft: 1 }), 'draft'),
      verification: text,
    }),
  ),
  new_account_until: orAbsent(asText),
  restricted: orAbsent(record<CommunityRestriction>({ until: orAbsent(asText), note: orAbsent(asText) })),
});

/**
 * The server wraps the record in an object with one key, and so do the profile answers. Callers
 * have to unwrap it.
 */
export const meAnswer = record<{ me: CommunityMe }>({ me: needed(communityMe) });
export const profileAnswer = record<{ profile: CommunityProfile }>({ profile: needed(communityProfile) });

/**
 * The state must have a value here, so a null, a missing field and an unknown word all end as
 * none. In a user record, an absent following keeps its separate meaning.
 */
export const followAnswer = record<FollowAnswer>({
  state: or(followState, 'none'),
  profile: needed(communityProfile),
});

// Songs and places -----------------------------------------------------------

const track = record<MusicTrack>({
  // A constant: the provider in the answer is not looked at, so each track counts as a Spotify
  // one. A second provider would need a real reader here.
  provider: () => 'spotify',
  id: needed(asText),
  title: line,
  artist: text,
  cover: orAbsent(asText),
  url: text,
  embed: text,
});

export const trackList = record<{ tracks: MusicTrack[] }>({ tracks: list(track) });

/**
 * The object and its flag say different things: a place can have the object without being
 * verified. Shared by full places and the short place of a post.
 */
const onMirelo = orAbsent(record<{ verified?: boolean }>({ verified: asFlag }));

/**
 * A place may lack an id, and so may the places inside it, so code that needs a key cannot rely on
 * id alone. The coordinates are optional one by one, and 0 is a valid latitude or longitude, so
 * check both for absence before drawing a map.
 */
export const communityPlace = record<CommunityPlace>({
  id: orAbsent(asNumber),
  ref: asText,
  section: asText,
  name: line,
  kind: asText,
  kind_label: asText,
  icon: asText,
  group: asText,
  area: asFlag,
  lat: orAbsent(asNumber),
  lng: orAbsent(asNumber),
  district: asText,
  city: asText,
  distance_m: orAbsent(asNumber),
  posts_count: asNumber,
  people_count: asNumber,
  maps_url: asText,
  mirelo: onMirelo,
  page: orAbsent(
    record<PlacePage>({
      slug: text,
      name: line,
      verified: asFlag,
      sector_label: orAbsent(asText),
      followers_count: asNumber,
      menu_url: orAbsent(asText),
    }),
  ),
  inside: asList(
    record<InnerPlace>({ ref: text, id: orAbsent(asNumber), name: line, icon: asText, posts_count: asNumber }),
  ),
});

export const placeList = record<{ results: CommunityPlace[] }>({ results: list(communityPlace) });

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

/**
 * Following a page is a plain yes or no, without the pending state that people have.
 */
export const communityPage = record<CommunityPage>({
  ...pageFields,
  cover: orAbsent(asText),
  bio: orAbsent(asText),
  posts_count: number,
  followers_count: number,
  following: flag,
  menu_url: orAbsent(asText),
});

// Posts ----------------------------------------------------------------------

export const communityPost = record<Omit<CommunityPost, 'deleted'>>({
  id,
  author: needed(user),
  page: orAbsent(
    record<NonNullable<CommunityPost['page']>>({ name: line, slug: text, logo: orAbsent(asText), verified: asFlag }),
  ),
  caption: body,
  entities: orAbsent(
    record<PostEntities>({
      hashtags: list(asText),
      mentions: list(record<{ username: string }>({ username: needed(asText) })),
    }),
  ),
  media: list(
    record<PostMedia>({
      id,
      url: text,
      thumb: text,
      color: asText,
      alt: asText,
      width: asNumber,
      height: asNumber,
    }),
  ),
  music: orAbsent(track),
  place: orAbsent(record<PostPlace>({ id, label: line, name: line, mirelo: onMirelo })),
  location: orAbsent(asText),
  visibility,
  status: or(oneOf<PostStatus>({ visible: 1, draft: 1, hidden: 1 }), 'visible'),
  created_at: text,
  edited_at: orAbsent(asText),
  liked: flag,
  likes_count: number,
  like_summary: orAbsent(record<{ text: string }>({ text })),
  comments_enabled: flag,
  comments_count: number,
  pinned_comment_id: orAbsent(asNumber),
  can_repost: flag,
  reposted: flag,
  reposts_count: asNumber,
  repost: orAbsent(
    record<NonNullable<CommunityPost['repost']>>({
      by: needed(record<NonNullable<CommunityPost['repost']>['by']>({ ...userFields, id: asNumber })),
    }),
  ),
  saved: flag,
  saves_count: orAbsent(asNumber),
  views_count: orAbsent(asNumber),
  is_mine: flag,
  share_path: text,
});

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

/**
 * Used for the head of a tag page and for the tags in search, so both show the same count field.
 */
const tag = record<TagSummary>({ name: needed(asText), posts_count: number });

/**
 * The constant next_cursor has the name of its field, so the shorthand puts the same optional
 * reader into each page. The cursor is text, unlike the numeric next_before of the chat pages.
 */
export const postPage = record<PostPage>({ posts: list(communityPost), next_cursor });
export const tagPage = record<TagPage>({ posts: list(communityPost), tag, next_cursor });
/**
 * The locked flag stands beside the users, so an empty list alone does not say that there are no
 * users.
 */
export const userPage = record<UserPage>({ users: list(user), locked: asFlag, next_cursor });

/**
 * The id belongs to the request and user.id to the person. They must not be mixed up when
 * answering a request.
 */
export const followRequestPage = record<FollowRequestPage>({
  requests: list(record<FollowRequest>({ id, user: needed(user), created_at: text })),
  next_cursor,
});

/**
 * Nothing here takes the pinned comment out of comments, so a screen that shows both has to
 * compare ids to avoid showing it twice.
 */
export const commentPage = record<CommentPage>({
  comments: list(communityComment),
  pinned: orAbsent(communityComment),
  next_cursor,
});

/**
 * The id goes through asKey and not through id as elsewhere, so do not assume that it is a number.
 * The type is open text, and actor, page and post can each be absent, so a notification must be
 * displayable from its text alone.
 */
export const communityNotificationPage = record<CommunityNotificationPage>({
  notifications: list(
    record<CommunityNotification>({
      id: needed(asKey),
      type: text,
      text,
      read: flag,
      created_at: text,
      actor: orAbsent(
        record<NonNullable<CommunityNotification['actor']>>({
          id,
          username: line,
          name: line,
          avatar: orAbsent(asText),
        }),
      ),
      page: orAbsent(
        record<NonNullable<CommunityNotification['page']>>({ slug: text, name: line, logo: orAbsent(asText) }),
      ),
      post: orAbsent(record<NonNullable<CommunityNotification['post']>>({ id, thumb: orAbsent(asText) })),
      comment_id: orAbsent(asNumber),
    }),
  ),
  unread: number,
  next_cursor,
});

/**
 * Pages use the short field set without cover, counts or the following flag, so open the full page
 * before showing those. There is no cursor, so this answer cannot be continued.
 */
export const communitySearch = record<CommunitySearchAnswer>({
  people: list(user),
  pages: list(record<CommunityPageSummary>(pageFields)),
  tags: list(tag),
  posts: list(communityPost),
});

// Small answers --------------------------------------------------------------

export const likeAnswer = record<LikeAnswer>({ liked: flag, likes_count: number });
/**
 * Has no count, unlike the answers for likes and reposts, so a shown saves_count has to be
 * adjusted by the caller or loaded again.
 */
export const saveAnswer = record<SaveAnswer>({ saved: flag });
export const repostAnswer = record<RepostAnswer>({ reposted: flag, reposts_count: number });

/*
 * Turns the operations of the community and of its spaces into HTTP requests and checks the
 * answers before handing them on. Two functions take an Http and return a plain object of
 * operations; each operation builds a path and a body, sends them, and passes the pending answer
 * to a reader. In general whole returns the checked answer, field returns one checked part of it,
 * and done discards it. The exported classes copy these objects onto their instances, and the
 * demo's version runs the same community operations on a transport that refuses to send. Apart
 * from the given Http, the operations share no state.
 */
import { isRecord } from './errors';
import { ApiError, type FormFields, Http } from './httpClient';
import {
  type CommunityApi,
  type CommunityRequestOptions,
  type CommunityUploadOptions,
  type Cursor,
  commentPage,
  communityComment,
  communityConfig,
  communityMe,
  communityNotificationPage,
  communityPage,
  communityPlace,
  communityPost,
  communityProfile,
  communitySearch,
  DEFAULT_COMMUNITY_CONFIG,
  followAnswer,
  followRequestPage,
  type GeoPoint,
  likeAnswer,
  meAnswer,
  type NewPostInput,
  placeList,
  postPage,
  profileAnswer,
  repostAnswer,
  saveAnswer,
  tagPage,
  trackList,
  userPage,
} from './records/community';
import { done, field, number, numberOrNull, type Reader, whole } from './records/core';
import { type CommunityReportInput, type ReportCreated, reportCreated } from './records/people';
import {
  botAnswer,
  botDetail,
  botDraft,
  botStore,
  botTest,
  eventAnswer,
  invitePeek,
  invitePreview,
  messageAnswer,
  roomAnswer,
  roomList,
  roomView,
  type SpacesApi,
  type SpaceVideoInput,
  type SpaceVoiceInput,
  spaceHome,
  spaceInvite,
  spaceList,
} from './records/spaces';

/**
 * Spread before the caller's options wherever an operation accepts them, so a caller's time-out
 * replaces this one.
 */
const SHORT = { timeoutMs: 10_000 };
/** A post can have ten photos. */
const NEW_POST_TIMEOUT_MS = 300_000;

/** One segment of a path. These texts would lead to another address, which the server answers as something else. */
function encode(text: string): string {
  // The error is thrown while the path is being built, so the caller gets it directly and not as a
  // rejected promise, and no request is sent.
  if (['', '.', '..'].includes(text)) throw new ApiError('Aradığınız kayıt bulunamadı.', 404);
  // Slashes are encoded too, so 'a/ç' becomes a%2F%C3%A7 and stays one segment.
  return encodeURIComponent(text);
}

/** POST sets a like or another mark, DELETE removes it. */
const mark = (http: Http, path: string, on: boolean): Promise<unknown> => (on ? http.post(path) : http.delete(path));

/** Rounds a position, for privacy. */
const roundedPosition = ({ lat, lng }: GeoPoint, decimals: number) => ({
  lat: lat.toFixed(decimals),
  lng: lng.toFixed(decimals),
});

// The community --------------------------------------------------------------

function newPostFields(input: NewPostInput): FormFields {
  // One text per photo, matched by position. Two photos with alts [' ', ' Sahil '] give ['',
  // 'Sahil']; texts beyond the last photo are dropped, and without photos the list is empty.
  const alts = input.photos.map((_, index) => input.alts?.[index]?.trim() ?? '');
  // Undefined marks a field to leave out. An empty text and draft: false are turned into it, while
  // comments_enabled is passed bare because its false has to be sent. The precision goes along
  // only with a place and defaults to 'place'. The alts are sent as a full list once one of them
  // has text, since dropping the empty ones would shift the rest to the wrong photos.
  return {
    caption: input.caption || undefined,
    visibility: input.visibility,
    comments_enabled: input.comments_enabled,
    location: input.location || undefined,
    client_uuid: input.client_uuid,
    draft: input.draft || undefined,
    music: input.music || undefined,
    place: input.place && JSON.stringify(input.place),
    location_precision: input.place && (input.location_precision ?? 'place'),
    'alts[]': alts.some(Boolean) ? alts : undefined,
  };
}

/**
 * Sends plain JSON without images and a form with them. Images are split off first, so that file
 * objects do not end up among the plain fields.
 */
function reportContent(
  http: Http,
  { images, ...fields }: CommunityReportInput,
  options?: CommunityUploadOptions,
): Promise<ReportCreated> {
  const path = '/community/reports';
  // Covers a missing list as well as an empty one. The caller's options come last and can replace
  // the 30 seconds.
  if (!images?.length) return whole(reportCreated, http.post(path, fields, { timeoutMs: 30_000, ...options }));
  const files = images.map((file) => ({ field: 'images[]', file }));
  // No time-out is set here, so an upload uses the transport's own unless the caller gives one.
  return whole(reportCreated, http.multipart(path, files, fields, options?.onProgress, options));
}

/**
 * The operations reach http through this closure and do not use this, so the object can be spread
 * or copied and its functions still work.
 */
const communityOperations = (http: Http): CommunityApi => {
  // Fetches one page of a list. The cursor is the sole query parameter, so operations that need
  // more, such as nearby or placePosts, call http.get themselves.
  const page = <Page>(
    reader: Reader<Page>,
    path: string,
    cursor?: Cursor,
    options?: CommunityRequestOptions,
  ): Promise<Page> => whole(reader, http.get(path, { cursor }, options));

  // Numeric ids go into a path as they are; names, slugs, tags and file names are free text and
  // have to pass through encode.
  return {
    available: true,

    config: (options) => whole(communityConfig, http.get('/community/config', undefined, { ...SHORT, ...options })),
    me: (options) => whole(communityMe, http.get('/community/me', undefined, options)),
    setAge: (year) => whole(meAnswer, http.post('/community/age', { birth_year: year })),
    // An answer without a usable count gives null, not an error, and a count of 0 stays 0. A
    // failed request still rejects, because nothing here catches it.
    async unread(options) {
      const badge = await http.get('/realtime/badge', undefined, { ...SHORT, ...options });
      return isRecord(badge) ? numberOrNull(badge.community) : null;
    },

    updateProfile: (changes) => field(communityProfile, http.patch('/community/profile', changes), 'profile'),
    // The progress callback is an argument of its own for multipart, so it is taken out of the
    // options, which are passed on as well for the signal and the time-out.
    uploadCover: (file, options) =>
      field(
        communityProfile,
        http.multipart('/community/profile/cover', [{ field: 'cover', file }], {}, options?.onProgress, options),
        'profile',
      ),
    deleteCover: () => field(communityProfile, http.delete('/community/profile/cover'), 'profile'),
    addPhoto: (file, options) =>
      field(
        communityProfile,
        http.multipart('/community/profile/photos', [{ field: 'photo', file }], {}, options?.onProgress, options),
        'profile',
      ),
    deletePhoto: (photo) =>
      field(communityProfile, http.delete(`/community/profile/photos/${encode(photo)}`), 'profile'),

    user: (name, options) =>
      field(communityProfile, http.get(`/community/users/${encode(name)}`, undefined, options), 'profile'),
    userPosts: (name, cursor, options) => page(postPage, `/community/users/${encode(name)}/posts`, cursor, options),
    followers: (name, cursor, options) => page(userPage, `/community/users/${encode(name)}/followers`, cursor, options),
    following: (name, cursor, options) => page(userPage, `/community/users/${encode(name)}/following`, cursor, options),
    // Following and unfollowing are read with different readers, so they cannot share one
    // operation with a flag, as mute and like do.
    follow: (user) => whole(followAnswer, http.post(`/community/users/${user}/follow`)),
    unfollow: (user) => whole(profileAnswer, http.delete(`/community/users/${user}/follow`)),
    removeFollower: (user) => done(http.delete(`/community/followers/${user}`)),
    followRequests: (cursor, options) => page(followRequestPage, '/community/follow-requests', cursor, options),
    // Resolves to the bare number under 'total', not to the answer around it.
    acceptRequest: (request) => field(number, http.post(`/community/follow-requests/${request}/accept`), 'total'),
    declineRequest: (request) => field(number, http.post(`/community/follow-requests/${request}/decline`), 'total'),
    mute: (user, on) => field(communityProfile, mark(http, `/community/users/${user}/mute`, on), 'profile'),
    block: (user) => done(http.post(`/community/users/${user}/block`)),

    // Photos and fields travel in one form, with the files in the order of input.photos, which the
    // alts rely on. The long time-out comes before the caller's options, so a caller can change
    // it.
    createPost: (input, options) =>
      field(
        communityPost,
        http.multipart(
          '/community/posts',
          input.photos.map((file) => ({ field: 'photos[]', file })),
          newPostFields(input),
          options?.onProgress,
          { timeoutMs: NEW_POST_TIMEOUT_MS, ...options },
        ),
        'post',
      ),
    post: (post, options) => field(communityPost, http.get(`/community/posts/${post}`, undefined, options), 'post'),
    updatePost: (post, changes) => field(communityPost, http.patch(`/community/posts/${post}`, changes), 'post'),
    deletePost: (post) => done(http.delete(`/community/posts/${post}`)),
    publish: (post) => field(communityPost, http.post(`/community/posts/${post}/publish`), 'post'),
    // A null comment is sent as comment_id: null and not left out, unlike the parent in
    // addComment.
    pin: (post, comment) =>
      field(communityPost, http.post(`/community/posts/${post}/pin`, { comment_id: comment }), 'post'),
    like: (post, on) => whole(likeAnswer, mark(http, `/community/posts/${post}/like`, on)),
    save: (post, on) => whole(saveAnswer, mark(http, `/community/posts/${post}/save`, on)),
    repost: (post, on) => whole(repostAnswer, mark(http, `/community/posts/${post}/repost`, on)),
    likes: (post, cursor, options) => page(userPage, `/community/posts/${post}/likes`, cursor, options),
    saved: (cursor, options) => page(postPage, '/community/saved', cursor, options),
    drafts: (cursor, options) => page(postPage, '/community/drafts', cursor, options),
    seen: (posts) => done(http.post('/community/posts/seen', { ids: posts }, SHORT)),
    // The note is trimmed: ' bak ' is sent as 'bak', and a blank one becomes undefined and drops
    // out of the JSON. The answer is handed on unchecked.
    share: (post, conversation, note) =>
      http.post(`/community/posts/${post}/share`, {
        conversation_id: conversation,
        comment: note?.trim() || undefined,
      }),

    comments: (post, cursor, options) => page(commentPage, `/community/posts/${post}/comments`, cursor, options),
    replies: (comment, cursor, options) => page(commentPage, `/community/comments/${comment}/replies`, cursor, options),
    // A null parent becomes undefined, so that the key is missing from the body of a top-level
    // comment.
    addComment: (post, body, parent) =>
      field(
        communityComment,
        http.post(`/community/posts/${post}/comments`, { body, parent_id: parent ?? undefined }),
        'comment',
      ),
    deleteComment: (comment) => done(http.delete(`/community/comments/${comment}`)),
    likeComment: (comment, on) => whole(likeAnswer, mark(http, `/community/comments/${comment}/like`, on)),

    feed: (cursor, options) => page(postPage, '/community/feed', cursor, options),
    explore: (cursor, options) => page(postPage, '/community/explore', cursor, options),
    // Two decimals, about a kilometre: 41.0082 and 28.97843 are sent as 41.01 and 28.98.
    nearby: (position, cursor, options) =>
      whole(postPage, http.get('/community/nearby', { ...roundedPosition(position, 2), cursor }, options)),
    tag: (tag, cursor, options) => page(tagPage, `/community/tags/${encode(tag)}`, cursor, options),
    search: (q, kind = 'all', options) =>
      whole(communitySearch, http.get('/community/search', { q, type: kind }, options)),
    musicSearch: (q, options) => whole(trackList, http.get('/community/music/search', { q }, options)),
    // The position is taken out of the options, so that the exact one does not reach the transport
    // with them. Four decimals, about ten metres, are sent: 28.97843 becomes 28.9784. Without a
    // position the spread adds nothing.
    placesSearch: (q, { near, ...options } = {}) =>
      whole(placeList, http.get('/community/places/search', { q, ...(near && roundedPosition(near, 4)) }, options)),
    place: (place, options) =>
      field(communityPlace, http.get(`/community/places/${place}`, undefined, options), 'place'),
    placePosts: (place, tab, cursor, options) =>
      whole(postPage, http.get(`/community/places/${place}/posts`, { tab, cursor }, options)),

    notifications: (cursor, options) => page(communityNotificationPage, '/community/notifications', cursor, options),
    // An empty list and a missing one both send {}, so the server cannot tell the two apart.
    readNotifications: (ids) =>
      field(number, http.post('/community/notifications/read', ids?.length ? { ids } : {}), 'unread'),

    page: (slug, options) =>
      field(communityPage, http.get(`/community/pages/${encode(slug)}`, undefined, options), 'page'),
    pagePosts: (slug, cursor, options) => page(postPage, `/community/pages/${encode(slug)}/posts`, cursor, options),
    followPage: (slug, on) => field(communityPage, mark(http, `/community/pages/${encode(slug)}/follow`, on), 'page'),
    report: (input, options) => reportContent(http, input, options),
  };
};

// Spaces ---------------------------------------------------------------------

const SPACES = '/community/spaces';

/**
 * Form durations are whole milliseconds: 900.4 becomes 900 and 900.5 becomes 901. A null waveform
 * or parent is passed on as null, for the transport to leave out.
 */
const voiceFields = ({ duration_ms, waveform, parent_id }: SpaceVoiceInput): FormFields => ({
  duration_ms: Math.round(duration_ms),
  'waveform[]': waveform,
  parent_id,
});

/**
 * The caption travels as 'body', the same name a text message uses; an empty one is left out.
 */
const videoFields = ({ duration_ms, width, height }: SpaceVideoInput, caption?: string): FormFields => ({
  duration_ms: Math.round(duration_ms),
  width,
  height,
  body: caption || undefined,
});

/**
 * Rooms, messages, bots and events are addressed by their own id directly below SPACES. The
 * space's id is needed just for what belongs to the space as a whole, such as creating or listing
 * them.
 */
const spacesOperations = (http: Http): SpacesApi => ({
  list: () => whole(spaceList, http.get(SPACES)),
  create: (name, template, about) => whole(spaceHome, http.post(SPACES, { name, template, about })),
  home: (space) => whole(spaceHome, http.get(`${SPACES}/${space}`)),
  update: (space, changes) => whole(spaceHome, http.patch(`${SPACES}/${space}`, changes)),
  summarySeen: (space) => done(http.post(`${SPACES}/${space}/summary-seen`)),
  leave: (space) => done(http.delete(`${SPACES}/${space}/membership`)),
  ban: (space, user) => done(http.post(`${SPACES}/${space}/members/${user}/ban`)),
  setRole: (space, user, role) => done(http.post(`${SPACES}/${space}/members/${user}/role`, { role })),

  rooms: (space) => whole(roomList, http.get(`${SPACES}/${space}/rooms`)),
  createRoom: (space, input) => whole(roomAnswer, http.post(`${SPACES}/${space}/rooms`, input)),
  // The spread also accepts a missing query and then gives an empty object.
  room: (room, query) => whole(roomView, http.get(`${SPACES}/rooms/${room}`, { ...query })),
  updateRoom: (room, changes) => whole(roomAnswer, http.patch(`${SPACES}/rooms/${room}`, changes)),
  deleteRoom: (room) => done(http.delete(`${SPACES}/rooms/${room}`)),
  // The form field's name is the last argument of upload, after the plain fields and the progress
  // callback, so the unused callback has to be filled with undefined.
  setCover: (room, file) =>
    whole(roomAnswer, http.upload(`${SPACES}/rooms/${room}/cover`, file, {}, undefined, 'photo')),
  removeCover: (room) => http.delete(`${SPACES}/rooms/${room}/cover`),
  read: (room, message) => done(http.post(`${SPACES}/rooms/${room}/read`, { last_id: message })),

  post: (room, input) => whole(messageAnswer, http.post(`${SPACES}/rooms/${room}/messages`, input)),
  postPhoto: (room, file, caption) =>
    whole(
      messageAnswer,
      http.upload(`${SPACES}/rooms/${room}/messages`, file, { body: caption || undefined }, undefined, 'photo'),
    ),
  postVoice: (room, voice) => {
    // Name and type are fixed, whatever the file behind the uri is called.
    const file = { uri: voice.uri, name: 'sesli-mesaj.m4a', type: 'audio/mp4' };
    return whole(
      messageAnswer,
      http.upload(`${SPACES}/rooms/${room}/messages`, file, voiceFields(voice), undefined, 'audio'),
    );
  },
  postVideo: (room, video, caption, onProgress) => {
    // Picks the three file properties, so that duration and size go out as form fields and not as
    // part of the file.
    const file = { uri: video.uri, name: video.name, type: video.type };
    const fields = videoFields(video, caption);
    return whole(messageAnswer, http.upload(`${SPACES}/rooms/${room}/messages`, file, fields, onProgress, 'video'));
  },
  deleteMessage: (message) => done(http.delete(`${SPACES}/messages/${message}`)),
  // Option 0 is a valid choice, so ?? is needed here: || would turn it into undefined and send {}
  // instead of { option: 0 }.
  vote: (message, option) =>
    whole(messageAnswer, http.post(`${SPACES}/messages/${message}/vote`, { option: option ?? undefined })),
  react: (message, emoji) => whole(messageAnswer, http.post(`${SPACES}/messages/${message}/react`, { emoji })),
  report: (message, reason, note) => done(http.post(`${SPACES}/messages/${message}/report`, { reason, note })),

  bots: (space) => whole(botStore, http.get(`${SPACES}/${space}/bots`)),
  // The answer is read as the whole store, like that of bots, so a caller can replace its list
  // without a second request.
  installBot: (space, type) => whole(botStore, http.post(`${SPACES}/${space}/bots`, { type })),
  removeBot: (bot) => done(http.delete(`${SPACES}/bots/${bot}`)),
  draftBot: (space, text) =>
    whole(botDraft, http.post(`${SPACES}/${space}/bots/draft`, { text }, { timeoutMs: 20_000 })),
  saveBot: (space, flow) => whole(botAnswer, http.post(`${SPACES}/${space}/bots/custom`, flow)),
  updateBot: (bot, flow) => whole(botAnswer, http.patch(`${SPACES}/bots/${bot}`, flow)),
  testBot: (space, flow) => whole(botTest, http.post(`${SPACES}/${space}/bots/test`, flow)),
  bot: (bot) => whole(botDetail, http.get(`${SPACES}/bots/${bot}`)),

  invite: (space) => whole(spaceInvite, http.post(`${SPACES}/${space}/invites`)),
  invitePreview: (code) => whole(invitePreview, http.get(`${SPACES}/invite/${encode(code)}`)),
  invitePeek: (code) => whole(invitePeek, http.get(`${SPACES}/invite/${encode(code)}/peek`)),
  // Joining is read like home, so the caller can show the space straight away.
  join: (code) => whole(spaceHome, http.post(`${SPACES}/invite/${encode(code)}/join`)),

  createEvent: (space, input) => whole(eventAnswer, http.post(`${SPACES}/${space}/events`, input)),
  event: (event) => whole(eventAnswer, http.get(`${SPACES}/events/${event}`)),
  rsvp: (event, status) => whole(eventAnswer, http.post(`${SPACES}/events/${event}/rsvp`, { status })),
});

// The clients ----------------------------------------------------------------

/** Makes a class with the given operations as members. */
const clientOf = <Operations>(operations: (http: Http) => Operations) =>
  class {
    constructor(http: Http) {
      // The operations become properties of the instance itself, not of the prototype. A method of
      // the same name written in a subclass would be hidden by them.
      Object.assign(this, operations(http));
    }
  } as new (
    http: Http,
  ) => Operations;

/**
 * The base class is cast to a constructor of the operations' type, which is how TypeScript knows
 * members that are assigned at run time.
 */
export class RealCommunityApi extends clientOf(communityOperations) {}
export class RealSpacesApi extends clientOf(spacesOperations) {}

/** Refuses every request. */
class ClosedHttp extends Http {
  constructor() {
    // These options just satisfy the constructor; both sending methods are overridden below.
    super({ baseUrl: '', getToken: () => null });
  }

  /**
   * Being async, it rejects and does not throw, so callers handle the refusal like any failed
   * request. Promise<never> fits whatever result the base method promises.
   */
  override async request(): Promise<never> {
    throw new ApiError('Topluluk tanıtım modunda kullanılamaz.', 404, 'not_found');
  }

  override multipart(): Promise<never> {
    return this.request();
  }
}

/** The demo has no community: all other operations fail. */
export const disabledCommunityApi = (): CommunityApi => ({
  ...communityOperations(new ClosedHttp()),
  available: false,
  // This and the next entry have to stay below the spread, or the refusing versions would replace
  // them. The settings are copied, so the shared default stays unchanged.
  config: async () => ({ ...DEFAULT_COMMUNITY_CONFIG, enabled: false }),
  // Null is also what the real operation gives for an unusable count, so callers need no special
  // case for the demo.
  unread: async () => null,
});

/*
 * Checks each operation of the two API clients against a table: which request it sends, with what
 * body and time-out, and which part of the answer it returns. The tables feed one parameterised
 * test, which runs an operation on a recording transport and compares what was recorded and
 * returned. Each run builds its own transport and client, so rows share no state and their order
 * does not matter. The tests after it cover what a table row cannot express: unusable answers,
 * texts that cannot stand in a path, cancellation and progress, and the switched-off community of
 * the demo, which reuses the community table.
 */
import { anyAnswer } from '@test/anyAnswer';
import { disabledCommunityApi, RealCommunityApi, RealSpacesApi } from './communityApi';
import { Http } from './httpClient';
import type { CommunityApi, CommunityPlace, NewPostInput } from './records/community';
import { DEFAULT_COMMUNITY_CONFIG } from './records/community';
import type { BotFlowInput, SpacesApi } from './records/spaces';

/** What an operation hands on: the whole answer, nothing, whatever comes, or the field of this name. */
type Gives = 'whole' | 'nothing' | 'anything' | 'profile' | 'post' | 'place' | 'comment' | 'page' | 'total' | 'unread';

/**
 * A row reads as call, request line, result, body, time-out in seconds. Leaving out the body means
 * that none is sent, which differs from {}: the rows expect {} from a POST without content, such
 * as follow, and no body from a DELETE. Leaving out the seconds means 20.
 */
type Case<Api> = [
  call: (api: Api) => Promise<unknown>,
  request: string,
  gives: Gives,
  body?: Record<string, unknown>,
  seconds?: number,
];

/**
 * The keys come from the interface itself, so an operation added there without an entry here fails
 * the type check. The flag 'available' is excluded because it is a plain value and cannot be
 * called.
 */
type Cases<Api> = Record<Exclude<keyof Api, 'available'>, Case<Api>[]>;

/**
 * Of a file, the recording transport keeps just the name, so this photo shows up in the expected
 * bodies as 'a.jpg'.
 */
const photo = { uri: 'file:///a.jpg', name: 'a.jpg', type: 'image/jpeg' };
/**
 * A form field holds text, so the rows for createPost expect this object as the JSON string
 * {"ref":"r1","name":"Moda Sahili"}.
 */
const place: CommunityPlace = { ref: 'r1', name: 'Moda Sahili' };
/**
 * The smallest post, which rows extend by spreading. Its two false values behave differently:
 * comments_enabled: false has to arrive in the form, while draft: false has to be absent from it.
 */
const plainPost: NewPostInput = {
  photos: [],
  visibility: 'public',
  comments_enabled: false,
  client_uuid: 'u1',
  draft: false,
};

/** "FORM" stands for a multipart POST; its body lists the names of its files beside the plain fields. */
const communityCases: Cases<CommunityApi> = {
  config: [[(c) => c.config(), 'GET /community/config', 'whole', undefined, 10]],
  me: [[(c) => c.me(), 'GET /community/me', 'whole']],
  setAge: [[(c) => c.setAge(1990), 'POST /community/age', 'whole', { birth_year: 1990 }]],
  unread: [[(c) => c.unread(), 'GET /realtime/badge', 'anything', undefined, 10]],
  updateProfile: [[(c) => c.updateProfile({ bio: null }), 'PATCH /community/profile', 'profile', { bio: null }]],
  uploadCover: [[(c) => c.uploadCover(photo), 'FORM /community/profile/cover', 'profile', { cover: ['a.jpg'] }, 120]],
  deleteCover: [[(c) => c.deleteCover(), 'DELETE /community/profile/cover', 'profile']],
  user: [[(c) => c.user('a/ç'), 'GET /community/users/a%2F%C3%A7', 'profile']],
  userPosts: [
    [(c) => c.userPosts('ali'), 'GET /community/users/ali/posts', 'whole'],
    [(c) => c.userPosts('ali', 'c 1'), 'GET /community/users/ali/posts?cursor=c 1', 'whole'],
  ],
  followers: [[(c) => c.followers('a b', 'c'), 'GET /community/users/a%20b/followers?cursor=c', 'whole']],
  following: [[(c) => c.following('a b', 'c'), 'GET /community/users/a%20b/following?cursor=c', 'whole']],
  follow: [[(c) => c.follow(7), 'POST /community/users/7/follow', 'whole', {}]],
  unfollow: [[(c) => c.unfollow(7), 'DELETE /community/users/7/follow', 'whole']],
  removeFollower: [[(c) => c.removeFollower(7), 'DELETE /community/followers/7', 'nothing']],
  followRequests: [[(c) => c.followRequests('c'), 'GET /community/follow-requests?cursor=c', 'whole']],
  acceptRequest: [[(c) => c.acceptRequest(3), 'POST /community/follow-requests/3/accept', 'total', {}]],
  declineRequest: [[(c) => c.declineRequest(3), 'POST /community/follow-requests/3/decline', 'total', {}]],
  mute: [
    [(c) => c.mute(7, true), 'POST /community/users/7/mute', 'profile', {}],
    [(c) => c.mute(7, false), 'DELETE /community/users/7/mute', 'profile'],
  ],
  block: [[(c) => c.block(7), 'POST /community/users/7/block', 'nothing', {}]],
  createPost: [
    [
      (c) => c.createPost({ ...plainPost, caption: '', location: '', music: '', alts: ['kayıp'] }),
      'FORM /community/posts',
      'post',
      { visibility: 'public', comments_enabled: false, client_uuid: 'u1' },
      300,
    ],
    [
      (c) =>
        c.createPost({
          ...plainPost,
          caption: 'Selam',
          photos: [photo, { ...photo, name: 'b.jpg' }],
          alts: [' ', ' Sahil '],
          place,
          draft: true,
          music: 'm1',
        }),
      'FORM /community/posts',
      'post',
      {
        'photos[]': ['a.jpg', 'b.jpg'],
        caption: 'Selam',
        visibility: 'public',
        comments_enabled: false,
        client_uuid: 'u1',
        draft: true,
        music: 'm1',
        place: '{"ref":"r1","name":"Moda Sahili"}',
        location_precision: 'place',
        'alts[]': ['', 'Sahil'],
      },
      300,
    ],
    [
      (c) => c.createPost({ ...plainPost, photos: [photo], alts: [' '], place, location_precision: 'city' }),
      'FORM /community/posts',
      'post',
      {
        'photos[]': ['a.jpg'],
        visibility: 'public',
        comments_enabled: false,
        client_uuid: 'u1',
        place: '{"ref":"r1","name":"Moda Sahili"}',
        location_precision: 'city',
      },
      300,
    ],
  ],
  post: [[(c) => c.post(5), 'GET /community/posts/5', 'post']],
  updatePost: [[(c) => c.updatePost(5, { music: null }), 'PATCH /community/posts/5', 'post', { music: null }]],
  deletePost: [[(c) => c.deletePost(5), 'DELETE /community/posts/5', 'nothing']],
  like: [
    [(c) => c.like(5, true), 'POST /community/posts/5/like', 'whole', {}],
    [(c) => c.like(5, false), 'DELETE /community/posts/5/like', 'whole'],
  ],
  likes: [[(c) => c.likes(5, 'c'), 'GET /community/posts/5/likes?cursor=c', 'whole']],
  save: [
    [(c) => c.save(5, true), 'POST /community/posts/5/save', 'whole', {}],
    [(c) => c.save(5, false), 'DELETE /community/posts/5/save', 'whole'],
  ],
  repost: [
    [(c) => c.repost(5, true), 'POST /community/posts/5/repost', 'whole', {}],
    [(c) => c.repost(5, false), 'DELETE /community/posts/5/repost', 'whole'],
  ],
  saved: [[(c) => c.saved('c'), 'GET /community/saved?cursor=c', 'whole']],
  drafts: [[(c) => c.drafts('c'), 'GET /community/drafts?cursor=c', 'whole']],
  musicSearch: [[(c) => c.musicSearch('tarkan'), 'GET /community/music/search?q=tarkan', 'whole']],
  placesSearch: [
    [(c) => c.placesSearch('moda'), 'GET /community/places/search?q=moda', 'whole'],
    [
      (c) => c.placesSearch('moda', { near: { lat: 41.0082, lng: 28.97843 } }),
      'GET /community/places/search?q=moda&lat=41.0082&lng=28.9784',
      'whole',
    ],
  ],
  place: [[(c) => c.place(9), 'GET /community/places/9', 'place']],
  placePosts: [[(c) => c.placePosts(9, 'recent', 'c'), 'GET /community/places/9/posts?tab=recent&cursor=c', 'whole']],
  publish: [[(c) => c.publish(5), 'POST /community/posts/5/publish', 'post', {}]],
  seen: [[(c) => c.seen([5, 6]), 'POST /community/posts/seen', 'nothing', { ids: [5, 6] }, 10]],
  addPhoto: [[(c) => c.addPhoto(photo), 'FORM /community/profile/photos', 'profile', { photo: ['a.jpg'] }, 120]],
  deletePhoto: [[(c) => c.deletePhoto('a b.jpg'), 'DELETE /community/profile/photos/a%20b.jpg', 'profile']],
  share: [
    [
      (c) => c.share(5, 8, ' bak '),
      'POST /community/posts/5/share',
      'anything',
      { conversation_id: 8, comment: 'bak' },
    ],
    [(c) => c.share(5, 8, '  '), 'POST /community/posts/5/share', 'anything', { conversation_id: 8 }],
  ],
  pin: [
    [(c) => c.pin(5, 2), 'POST /community/posts/5/pin', 'post', { comment_id: 2 }],
    [(c) => c.pin(5, null), 'POST /community/posts/5/pin', 'post', { comment_id: null }],
  ],
  comments: [[(c) => c.comments(5, 'c'), 'GET /community/posts/5/comments?cursor=c', 'whole']],
  replies: [[(c) => c.replies(2, 'c'), 'GET /community/comments/2/replies?cursor=c', 'whole']],
  addComment: [
    [(c) => c.addComment(5, 'Güzel'), 'POST /community/posts/5/comments', 'comment', { body: 'Güzel' }],
    [
      (c) => c.addComment(5, 'Güzel', 2),
      'POST /community/posts/5/comments',
      'comment',
      { body: 'Güzel', parent_id: 2 },
    ],
  ],
  deleteComment: [[(c) => c.deleteComment(2), 'DELETE /community/comments/2', 'nothing']],
  likeComment: [
    [(c) => c.likeComment(2, true), 'POST /community/comments/2/like', 'whole', {}],
    [(c) => c.likeComment(2, false), 'DELETE /community/comments/2/like', 'whole'],
  ],
  feed: [[(c) => c.feed('c'), 'GET /community/feed?cursor=c', 'whole']],
  explore: [[(c) => c.explore(null), 'GET /community/explore', 'whole']],
  nearby: [
    [
      (c) => c.nearby({ lat: 41.0082, lng: 28.97843 }, 'c'),
      'GET /community/nearby?lat=41.01&lng=28.98&cursor=c',
      'whole',
    ],
  ],
  tag: [[(c) => c.tag('çay', 'c'), 'GET /community/tags/%C3%A7ay?cursor=c', 'whole']],
  search: [
    [(c) => c.search('ali'), 'GET /community/search?q=ali&type=all', 'whole'],
    [(c) => c.search('ali', 'pages'), 'GET /community/search?q=ali&type=pages', 'whole'],
  ],
  notifications: [[(c) => c.notifications('c'), 'GET /community/notifications?cursor=c', 'whole']],
  readNotifications: [
    [(c) => c.readNotifications([1]), 'POST /community/notifications/read', 'unread', { ids: [1] }],
    [(c) => c.readNotifications([]), 'POST /community/notifications/read', 'unread', {}],
    [(c) => c.readNotifications(), 'POST /community/notifications/read', 'unread', {}],
  ],
  page: [[(c) => c.page('a b'), 'GET /community/pages/a%20b', 'page']],
  pagePosts: [[(c) => c.pagePosts('a b', 'c'), 'GET /community/pages/a%20b/posts?cursor=c', 'whole']],
  followPage: [
    [(c) => c.followPage('a b', true), 'POST /community/pages/a%20b/follow', 'page', {}],
    [(c) => c.followPage('a b', false), 'DELETE /community/pages/a%20b/follow', 'page'],
  ],
  report: [
    [
      (c) => c.report({ target_type: 'post', target_id: 5, category: 'spam', description: 'x', images: [] }),
      'POST /community/reports',
      'whole',
      { target_type: 'post', target_id: 5, category: 'spam', description: 'x' },
      30,
    ],
    [
      (c) =>
        c.report({
          target_type: 'page',
          target_id: 5,
          category: 'spam',
          description: 'x',
          images: [photo, photo],
          block: true,
        }),
      'FORM /community/reports',
      'whole',
      {
        'images[]': ['a.jpg', 'a.jpg'],
        target_type: 'page',
        target_id: 5,
        category: 'spam',
        description: 'x',
        block: true,
      },
      120,
    ],
  ],
};

/**
 * The empty prompt matters: the bot operations hand the flow on as it is, so '' has to arrive as
 * '' and not be dropped like an empty caption.
 */
const flow: BotFlowInput = {
  name: 'Karşılama',
  prompt: '',
  status: 'draft',
  trigger: { type: 'join' },
  steps: [{ type: 'wait', days: 3 }],
};
/**
 * A copy with the same contents, used as the expected body of saveBot, updateBot and testBot. The
 * three rows thereby state that the flow is neither renamed nor trimmed on its way.
 */
const flowBody = { ...flow };
/**
 * The values are chosen for their edge cases: 1500.6 ms has to be rounded to 1501, and the null
 * height has to be missing from the form, while the second postVideo row sets 360 and expects it
 * to be sent.
 */
const clip = { uri: 'file:///k.mp4', name: 'k.mp4', type: 'video/mp4', duration_ms: 1500.6, width: 640, height: null };
/**
 * Serves both as the input of createEvent and as the body expected from it, so the fields have to
 * pass through unchanged.
 */
const event = { title: 'Maç', starts_at: '2026-05-01T18:00:00Z' };

/**
 * Several operations have a second or third row because a value can be present, empty or absent.
 * For vote, option 0 has to be sent as { option: 0 }, while null and a missing option both give
 * {}. For room, parent: null disappears from the query and after=9 stays. For postVoice, 900.4 ms
 * becomes 900 and 900.5 ms becomes 901.
 */
const spacesCases: Cases<SpacesApi> = {
  list: [[(s) => s.list(), 'GET /community/spaces', 'whole']],
  create: [
    [
      (s) => s.create('Mahalle', 'neighborhood', 'Komşular'),
      'POST /community/spaces',
      'whole',
      { name: 'Mahalle', template: 'neighborhood', about: 'Komşular' },
    ],
  ],
  home: [[(s) => s.home(1), 'GET /community/spaces/1', 'whole']],
  update: [[(s) => s.update(1, { about: null }), 'PATCH /community/spaces/1', 'whole', { about: null }]],
  summarySeen: [[(s) => s.summarySeen(1), 'POST /community/spaces/1/summary-seen', 'nothing', {}]],
  leave: [[(s) => s.leave(1), 'DELETE /community/spaces/1/membership', 'nothing']],
  ban: [[(s) => s.ban(1, 7), 'POST /community/spaces/1/members/7/ban', 'nothing', {}]],
  setRole: [[(s) => s.setRole(1, 7, 'mod'), 'POST /community/spaces/1/members/7/role', 'nothing', { role: 'mod' }]],
  rooms: [[(s) => s.rooms(1), 'GET /community/spaces/1/rooms', 'whole']],
  createRoom: [
    [
      (s) => s.createRoom(1, { name: 'Pano', format: 'board' }),
      'POST /community/spaces/1/rooms',
      'whole',
      { name: 'Pano', format: 'board' },
    ],
  ],
  room: [
    [(s) => s.room(2), 'GET /community/spaces/rooms/2', 'whole'],
    [
      (s) => s.room(2, { parent: 4, after: 9, sort: 'top' }),
      'GET /community/spaces/rooms/2?parent=4&after=9&sort=top',
      'whole',
    ],
    [(s) => s.room(2, { parent: null, after: 9 }), 'GET /community/spaces/rooms/2?after=9', 'whole'],
  ],
  updateRoom: [
    [(s) => s.updateRoom(2, { pattern: 'hex' }), 'PATCH /community/spaces/rooms/2', 'whole', { pattern: 'hex' }],
  ],
  deleteRoom: [[(s) => s.deleteRoom(2), 'DELETE /community/spaces/rooms/2', 'nothing']],
  post: [
    [
      (s) => s.post(2, { body: 'Selam', parent_id: 4 }),
      'POST /community/spaces/rooms/2/messages',
      'whole',
      { body: 'Selam', parent_id: 4 },
    ],
  ],
  postPhoto: [
    [
      (s) => s.postPhoto(2, photo, 'Deniz'),
      'FORM /community/spaces/rooms/2/messages',
      'whole',
      { photo: ['a.jpg'], body: 'Deniz' },
      120,
    ],
    [(s) => s.postPhoto(2, photo), 'FORM /community/spaces/rooms/2/messages', 'whole', { photo: ['a.jpg'] }, 120],
  ],
  postVoice: [
    [
      (s) => s.postVoice(2, { uri: 'file:///x.caf', duration_ms: 900.4, waveform: [0, 255], parent_id: 4 }),
      'FORM /community/spaces/rooms/2/messages',
      'whole',
      { audio: ['sesli-mesaj.m4a'], duration_ms: 900, 'waveform[]': [0, 255], parent_id: 4 },
      120,
    ],
    [
      (s) => s.postVoice(2, { uri: 'file:///x.caf', duration_ms: 900.5, waveform: null, parent_id: null }),
      'FORM /community/spaces/rooms/2/messages',
      'whole',
      { audio: ['sesli-mesaj.m4a'], duration_ms: 901 },
      120,
    ],
  ],
  postVideo: [
    [
      (s) => s.postVideo(2, clip, ''),
      'FORM /community/spaces/rooms/2/messages',
      'whole',
      { video: ['k.mp4'], duration_ms: 1501, width: 640 },
      120,
    ],
    [
      (s) => s.postVideo(2, { ...clip, height: 360 }, 'Gol'),
      'FORM /community/spaces/rooms/2/messages',
      'whole',
      { video: ['k.mp4'], duration_ms: 1501, width: 640, height: 360, body: 'Gol' },
      120,
    ],
  ],
  setCover: [[(s) => s.setCover(2, photo), 'FORM /community/spaces/rooms/2/cover', 'whole', { photo: ['a.jpg'] }, 120]],
  removeCover: [[(s) => s.removeCover(2), 'DELETE /community/spaces/rooms/2/cover', 'anything']],
  bots: [[(s) => s.bots(1), 'GET /community/spaces/1/bots', 'whole']],
  installBot: [[(s) => s.installBot(1, 'skor'), 'POST /community/spaces/1/bots', 'whole', { type: 'skor' }]],
  removeBot: [[(s) => s.removeBot(6), 'DELETE /community/spaces/bots/6', 'nothing']],
  draftBot: [[(s) => s.draftBot(1, 'Selam'), 'POST /community/spaces/1/bots/draft', 'whole', { text: 'Selam' }, 20]],
  saveBot: [[(s) => s.saveBot(1, flow), 'POST /community/spaces/1/bots/custom', 'whole', flowBody]],
  updateBot: [[(s) => s.updateBot(6, flow), 'PATCH /community/spaces/bots/6', 'whole', flowBody]],
  testBot: [[(s) => s.testBot(1, flow), 'POST /community/spaces/1/bots/test', 'whole', flowBody]],
  bot: [[(s) => s.bot(6), 'GET /community/spaces/bots/6', 'whole']],
  read: [[(s) => s.read(2, 99), 'POST /community/spaces/rooms/2/read', 'nothing', { last_id: 99 }]],
  deleteMessage: [[(s) => s.deleteMessage(9), 'DELETE /community/spaces/messages/9', 'nothing']],
  vote: [
    [(s) => s.vote(9, 0), 'POST /community/spaces/messages/9/vote', 'whole', { option: 0 }],
    [(s) => s.vote(9), 'POST /community/spaces/messages/9/vote', 'whole', {}],
    [(s) => s.vote(9, null), 'POST /community/spaces/messages/9/vote', 'whole', {}],
  ],
  react: [[(s) => s.react(9, '🔥'), 'POST /community/spaces/messages/9/react', 'whole', { emoji: '🔥' }]],
  report: [
    [
      (s) => s.report(9, 'abuse', 'kaba'),
      'POST /community/spaces/messages/9/report',
      'nothing',
      { reason: 'abuse', note: 'kaba' },
    ],
  ],
  invite: [[(s) => s.invite(1), 'POST /community/spaces/1/invites', 'whole', {}]],
  invitePreview: [[(s) => s.invitePreview('a/b'), 'GET /community/spaces/invite/a%2Fb', 'whole']],
  invitePeek: [[(s) => s.invitePeek('a/b'), 'GET /community/spaces/invite/a%2Fb/peek', 'whole']],
  join: [[(s) => s.join('a/b'), 'POST /community/spaces/invite/a%2Fb/join', 'whole', {}]],
  createEvent: [[(s) => s.createEvent(1, event), 'POST /community/spaces/1/events', 'whole', event]],
  event: [[(s) => s.event(3), 'GET /community/spaces/events/3', 'whole']],
  rsvp: [[(s) => s.rsvp(3, 'maybe'), 'POST /community/spaces/events/3/rsvp', 'whole', { status: 'maybe' }]],
};

/** A transport that keeps what it was asked to send, in the form it has on its way. */
function recordingHttp(answer: unknown) {
  // A real Http with just its two sending methods replaced. Its helpers, such as get, post and
  // upload, still run and end in one of the two spies, so the rows also cover how those helpers
  // pass on their arguments.
  const http = new Http({ baseUrl: 'https://sunucu.example/api/mobile/v1', getToken: () => null });
  // Both spies append to this one list, in the order of the calls, so a JSON request and an upload
  // can be checked in the same way.
  const sent: { request: string; body: unknown; seconds: number }[] = [];
  const request = jest.spyOn(http, 'request').mockImplementation(async (method, path, options = {}) => {
    // The fallback of 20 seconds stands for an operation that sets no time-out. The table test
    // assumes the same 20 where a row gives none, so the two numbers have to change together.
    const { query = {}, body, timeoutMs = 20_000 } = options;
    // Null, undefined and '' count as no parameter, so explore(null) is recorded without a
    // question mark. The comparisons are strict because 0 and false are real values and have to
    // stay.
    const filled = Object.entries(query).filter(([, value]) => value !== null && value !== undefined && value !== '');
    // Values are joined without percent-encoding, so the rows show a cursor as 'c 1'. Path
    // segments look different, as in a%20b, because the operation has already encoded them before
    // the path gets here.
    const text = filled.map(([key, value]) => `${key}=${value}`).join('&');
    // The JSON round trip drops keys whose value is undefined, as sending would: { option:
    // undefined } is recorded as {}. A missing body needs its own branch, since
    // JSON.stringify(undefined) returns undefined and JSON.parse would throw on it.
    sent.push({
      request: `${method} ${path}${text && `?${text}`}`,
      body: body === undefined ? undefined : JSON.parse(JSON.stringify(body)),
      seconds: timeoutMs / 1000,
    });
    // The same object is handed back, not a copy, because the table test compares results by
    // identity.
    return answer;
  });
  // The progress callback is ignored here. A test that cares about it reads it from the spy's
  // recorded arguments. The fallback is 120 seconds, which is why uploads without their own
  // time-out have 120 in their rows.
  const multipart = jest
    .spyOn(http, 'multipart')
    .mockImplementation(async (path, files, fields = {}, _progress, { timeoutMs = 120_000 } = {}) => {
      const names: Record<string, string[]> = {};
      // Groups file names by form field and keeps their order: two files under 'photos[]' become {
      // 'photos[]': ['a.jpg', 'b.jpg'] }. A lone file gives a list too, hence { cover: ['a.jpg']
      // }.
      for (const { field, file } of files) names[field] = [...(names[field] ?? []), file.name];
      // Unlike the query filter above, this one keeps ''. An operation that should leave out an
      // empty caption therefore has to turn it into undefined itself, or the row fails.
      const filled = Object.entries(fields).filter(([, value]) => value !== null && value !== undefined);
      // File names and plain fields end up in one object, so a row can list them together. Values
      // keep their types here, which is why rows expect false and 901 and not their text forms.
      sent.push({
        request: `FORM ${path}`,
        body: { ...names, ...Object.fromEntries(filled) },
        seconds: timeoutMs / 1000,
      });
      return answer;
    });
  // The spies go out beside the list because signal and progress are not part of a recorded entry
  // and have to be read from the call's arguments.
  return { http, sent, request, multipart };
}

/**
 * Flattens a table to one entry per row, so like gives two tests, one for true and one for false.
 * The client is made inside send, which lets the same row run again on another transport.
 */
function rowsOf<Api>(cases: Cases<Api>, make: (http: Http) => Api) {
  // What remains of the tuple after the call keeps its order, so expected[0] is the request line;
  // the test title below relies on that.
  return Object.entries<Case<Api>[]>(cases).flatMap(([name, list]) =>
    list.map(([call, ...expected]) => ({ name, send: (http: Http) => call(make(http)), expected })),
  );
}

test.each([
  ...rowsOf(communityCases, (http) => new RealCommunityApi(http)),
  ...rowsOf(spacesCases, (http) => new RealSpacesApi(http)),
])('$name sends $expected.0', async ({ send, expected: [request, gives, body, seconds = 20] }) => {
  // One answer serves all the rows, so it has to satisfy the reader of whichever operation is
  // called, and has to contain the field that the row names.
  const answer = anyAnswer();
  const { http, sent } = recordingHttp(answer);
  const result = await send(http);
  // Comparing the whole list also proves the number of requests: a second one would fail the row,
  // as would none. toEqual treats an undefined body like a missing one, so rows can leave it out.
  expect(sent).toEqual([{ request, body, seconds }]);
  // For these rows neither the result nor the behaviour on an empty answer is fixed here: share
  // and removeCover pass on whatever comes, and unread has its own test below.
  if (gives === 'anything') return;
  // toBe demands the very object that the transport returned, so a reader has to check the answer
  // and hand it on, not rebuild it. Names such as 'post' or 'total' are used directly as keys of
  // the answer.
  expect(result).toBe(gives === 'whole' ? answer : gives === 'nothing' ? undefined : answer[gives]);

  // What an upload makes of a foreign network's login page, and what an empty answer is.
  const empty = send(recordingHttp(null).http);
  // An operation that discards its answer accepts null. One that reads its answer has to reject
  // with code 'bad_json', so that a caller never takes a useless answer for a successful result.
  if (gives === 'nothing') await expect(empty).resolves.toBeUndefined();
  else await expect(empty).rejects.toMatchObject({ name: 'ApiError', code: 'bad_json' });
});

// Zero is a real count and must not be confused with an unknown one. A count that is text, and an
// answer that is no object, both give null instead of an error.
test.each([
  [{ community: 0 }, 0],
  [{ community: 'çok' }, null],
  [null, null],
])('the unread count in %j is %j', async (answer, count) => {
  await expect(new RealCommunityApi(recordingHttp(answer).http).unread()).resolves.toBe(count);
});

// encodeURIComponent leaves these three texts as they are, so encoding alone would not keep them
// from changing the address.
test.each(['', '.', '..'])('%j is no part of an address, and nothing is sent', (name) => {
  const { http, sent } = recordingHttp(anyAnswer());
  // The call is wrapped in a function and checked with toThrow, not rejects, because the error is
  // thrown while the path is being built, before there is a promise.
  expect(() => new RealCommunityApi(http).deletePhoto(name)).toThrow('Aradığınız kayıt bulunamadı.');
  expect(sent).toEqual([]);
});

test('the caller’s cancellation, time-out and progress reach the transport', async () => {
  const { http, request, multipart } = recordingHttp(anyAnswer());
  const community = new RealCommunityApi(http);
  // The controller is never aborted; the test just needs a real signal that it can recognise in
  // the transport's arguments.
  const { signal } = new AbortController();
  const onProgress = jest.fn();

  // config has a default of 10 seconds. Passing 1 second shows that the caller's options win over
  // it.
  await community.config({ signal, timeoutMs: 1_000 });
  // The third argument of request holds the options, after method and path.
  expect(request.mock.lastCall![2]).toMatchObject({ signal, timeoutMs: 1_000 });
  // Stands for the paged operations, which hand their options on through a shared helper and not
  // directly.
  await community.feed(null, { signal });
  expect(request.mock.lastCall![2]).toMatchObject({ signal });
  await community.createPost(plainPost, { signal, onProgress });
  // From the fourth argument on, multipart takes the progress callback and then the options. The
  // caller gave no time-out, so the operation's own 300 seconds have to survive beside the
  // caller's signal.
  expect(multipart.mock.lastCall!.slice(3)).toMatchObject([onProgress, { signal, timeoutMs: 300_000 }]);
  // The video upload takes its progress callback as a separate last argument and not inside an
  // options object, so it needs its own check. The caption before it is left undefined.
  await new RealSpacesApi(http).postVideo(2, clip, undefined, onProgress);
  expect(multipart.mock.lastCall![3]).toBe(onProgress);
});

// Uses an Http without spies, so that its own handling of an already aborted signal gives the
// answer. Status -1 is no HTTP status and keeps a cancellation apart from an error sent by a
// server.
test('an upload cancelled before it starts sends nothing', async () => {
  const community = new RealCommunityApi(new Http({ baseUrl: 'https://sunucu.example', getToken: () => null }));
  await expect(community.createPost(plainPost, { signal: AbortSignal.abort() })).rejects.toMatchObject({
    message: 'İptal edildi',
    status: -1,
    code: 'aborted',
  });
});

test('the demo’s community is switched off and refuses everything else', async () => {
  const off = disabledCommunityApi();
  expect(off.available).toBe(false);
  // The two operations that still work must not reject: config gives the default settings with
  // enabled turned off, and unread gives null.
  await expect(off.config()).resolves.toEqual({ ...DEFAULT_COMMUNITY_CONFIG, enabled: false });
  await expect(off.unread()).resolves.toBeNull();

  // The table doubles as a list of the operations, so one that is added later is checked for
  // refusal as well, without a change here.
  const refused = Object.entries<Case<CommunityApi>[]>(communityCases).filter(
    ([name]) => name !== 'config' && name !== 'unread',
  );
  // Takes the first row of each operation, since the arguments make no difference to the refusal.
  // The cast promises that there is one; an empty list would make the destructuring throw.
  for (const [, [[call]]] of refused as [string, [Case<CommunityApi>]][]) {
    // The refusal has to arrive as a rejected promise. An operation that threw directly would fail
    // here, before expect could look at the error.
    await expect(call(off)).rejects.toMatchObject({
      message: 'Topluluk tanıtım modunda kullanılamaz.',
      status: 404,
      code: 'not_found',
    });
  }
});

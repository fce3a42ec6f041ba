/*
 * Checks which request each API operation sends and what it makes of the answer. A typed table
 * holds the arguments, the expected request, the expected result and, where needed, the body and
 * timeout; it is flattened so that each row becomes a test of its own. A row gets a fresh RealApi
 * whose two sending methods are replaced by recorders before the operation runs, so the record
 * holds that row's requests alone. The recorders return one prepared answer, and the result is
 * compared with that same object. A last test compares the names in the table with the functions
 * found on the API object.
 */
import { anyAnswer } from '@test/anyAnswer';
import type { Api } from './api';
import { RealApi } from './realApi';

/**
 * Marks a case whose result must be the very answer object. Being a symbol, it cannot be mistaken
 * for a field name, and `typeof` tells it apart from the strings and objects that `Gives` also
 * admits.
 */
const whole = Symbol('whole');
/**
 * Marks a case whose operation must resolve to undefined. The recorder still returns a prepared
 * answer for it, so the operation has to drop that answer rather than pass it on.
 */
const nothing = Symbol('nothing');

/** What an operation hands on: the whole answer, one field of it, nothing, or a record of its own making. */
type Gives = typeof whole | typeof nothing | string | object;

/**
 * The names that need an entry in the table. The members left out here must also stay out of the
 * last test: `fileSource` and `declineUrlTemplate` are filtered there by name, the other three by
 * not being functions. Adding a name to one side alone makes the compiler or that test complain.
 */
type Operation = Exclude<keyof Api, 'mode' | 'community' | 'spaces' | 'fileSource' | 'declineUrlTemplate'>;

/**
 * One row for one operation, with `args` checked against that operation's own parameters. The
 * parts go by position, so a case with a timeout but no body has to write undefined in between, as
 * `config` does before its 10. Without `seconds` the test expects 20, which is why the form cases
 * spell out their 120.
 */
type Case<Name extends Operation> = [
  args: Parameters<Api[Name]>,
  request: string,
  gives: Gives,
  body?: unknown,
  seconds?: number,
];

/**
 * The name is 65 characters long, 'Acme ' plus 60, to run past the length that is sent. `as const`
 * keeps 'android' a literal type instead of widening it to string.
 */
const device = { name: `Acme ${'x'.repeat(60)}`, platform: 'android', app_version: '2.0.0' } as const;
/**
 * What `device` must look like in a sign-in or registration body: `name` becomes `device_name`,
 * cut to 60 characters, which is 'Acme ' and 55 of the 60 letters. The register case cuts
 * `device_id` in the same way, from 70 characters to 64.
 */
const deviceFields = { device_name: `Acme ${'x'.repeat(55)}`, platform: 'android', app_version: '2.0.0' };
/**
 * Of a file, just the name reaches the recorded body, so the cases expect 'a.jpg' and say nothing
 * of its uri or type.
 */
const photo = { uri: 'file:///a.jpg', name: 'a.jpg', type: 'image/jpeg' };
/**
 * Also stands beside `photo` in the `menuImportRead` case, where two different names show that the
 * order of the files is kept.
 */
const audio = { uri: 'file:///a.m4a', name: 'a.m4a', type: 'audio/mp4' };
/**
 * Serves both as the argument and as the expected body of `createPoll`, so that case fails if a
 * field is renamed, dropped or added on the way.
 */
const poll = { question: 'Saat?', options: ['8', '9'], multiple: false, anonymous: true, client_uuid: 'u' };
/**
 * The signals must arrive unchanged under the key `signals`. The `as const` sits on `type` alone,
 * which fixes the literal type and leaves the array and payload mutable.
 */
const signals = [{ type: 'state' as const, payload: { cam: false, mic: true } }];
/**
 * The group variant carries a `to` beside type and payload, and it too must go out untouched
 * inside `signals`.
 */
const groupSignals = [{ to: 2, type: 'ice' as const, payload: { fs: 1, ts: 1, c: [] } }];

/** "FORM" stands for a multipart request; its body lists the names of its files beside the plain fields. */
const cases: { [Name in Operation]: Case<Name>[] } = {
  // Sign-in and devices
  config: [[[], 'GET /config', whole, undefined, 10]],
  login: [
    [[' a@b.c ', ' p ', device], 'POST /auth/login', whole, { email: 'a@b.c', password: ' p ', ...deviceFields }],
  ],
  verifyTwoFactor: [[['ch', ' 12 3\t456 '], 'POST /auth/two-factor', whole, { challenge: 'ch', code: '123456' }]],
  register: [
    [
      [
        {
          email: ' a@b.c ',
          password: 'p',
          password_confirmation: 'p',
          accept_terms: true,
          name: ' Ali ',
          username: ' @@ali ',
        },
        { ...device, device_id: 'i'.repeat(70) },
      ],
      'POST /auth/register',
      whole,
      {
        name: 'Ali',
        email: 'a@b.c',
        password: 'p',
        password_confirmation: 'p',
        accept_terms: true,
        ...deviceFields,
        username: 'ali',
        device_id: 'i'.repeat(64),
      },
    ],
    [
      [{ email: 'a@b.c', password: 'p', password_confirmation: 'p', accept_terms: true, name: ' ' }, device],
      'POST /auth/register',
      whole,
      { email: 'a@b.c', password: 'p', password_confirmation: 'p', accept_terms: true, ...deviceFields },
    ],
  ],
  deleteAccount: [[['p'], 'DELETE /auth/account', nothing, { password: 'p' }]],
  logout: [[[], 'POST /auth/logout', nothing, {}]],
  me: [[[], 'GET /auth/me', whole]],
  sessions: [[[], 'GET /auth/sessions', 'sessions']],
  revokeSession: [[[4], 'DELETE /auth/sessions/4', nothing]],

  // Push
  registerPush: [
    [['t', '2.0.0'], 'POST /push/devices', whole, { token: 't', platform: 'android', app_version: '2.0.0' }],
  ],
  unregisterPush: [
    [['t'], 'DELETE /push/devices', nothing, { token: 't' }],
    [[], 'DELETE /push/devices', nothing, {}],
  ],
  testPush: [[[], 'POST /push/test', whole, {}]],

  // Business home
  branches: [[[], 'GET /branches', whole]],
  summary: [
    [[3], 'GET /dashboard/summary?branch=3', whole],
    [[null], 'GET /dashboard/summary', whole],
  ],
  notifications: [
    [['c', true], 'GET /notifications?cursor=c&limit=30&unread=1', whole],
    [[null, false], 'GET /notifications?limit=30', whole],
  ],
  readNotification: [[[9], 'POST /notifications/9/read', 'unread_count', {}]],
  readAllNotifications: [[[], 'POST /notifications/read-all', nothing, {}]],
  platformTenants: [
    [[` ${'k'.repeat(90)}`, 'c'], `GET /platform/tenants?q=${'k'.repeat(80)}&cursor=c&limit=30`, whole],
    [['  ', null], 'GET /platform/tenants?limit=30', whole],
  ],

  // Chat core
  chatConfig: [[[], 'GET /chat/config', whole]],
  conversations: [
    [[null], 'GET /chat/conversations', whole],
    [['f1', { filter: 'archived', folder: 5 }], 'GET /chat/conversations?fp=f1&folder=5', whole],
    [[null, { filter: 'archived' }], 'GET /chat/conversations?filter=archived', whole],
    [[null, { filter: 'all' }], 'GET /chat/conversations', whole],
  ],
  conversation: [[[7], 'GET /chat/conversations/7', 'conversation']],
  messages: [
    [[7], 'GET /chat/conversations/7/messages', whole],
    [[7, { around: 40 }], 'GET /chat/conversations/7/messages?around=40', whole],
  ],
  send: [
    [
      [7, { client_id: 'u', body: 'selam', reply_to_id: null, client_sent_at: 'T', silent: false }],
      'POST /chat/conversations/7/messages',
      'message',
      { body: 'selam', client_id: 'u', client_uuid: 'u', client_sent_at: 'T' },
    ],
    [
      [7, { client_id: 'u', sticker: 'kahve', reply_to_id: 41, silent: true }],
      'POST /chat/conversations/7/messages',
      'message',
      { sticker: 'kahve', reply_to_id: 41, client_id: 'u', client_uuid: 'u', silent: true },
    ],
  ],
  upload: [
    [
      [
        7,
        {
          ...{ kind: 'voice', uri: 'file:///a.m4a', name: 'a.m4a', mime: 'audio/mp4', caption: 'not' },
          ...{ duration_ms: 200, waveform: [1, 2, 3, 4, 5, 6, 7, 8], client_id: 'u', view_once: true },
        },
      ],
      'FORM /chat/conversations/7/attachments',
      'message',
      {
        file: ['a.m4a'],
        kind: 'voice',
        duration_ms: 300,
        waveform: '1,2,3,4,5,6,7,8',
        client_id: 'u',
        client_uuid: 'u',
      },
      120,
    ],
    [
      [
        7,
        {
          ...{ kind: 'voice', uri: 'file:///a.m4a', name: 'a.m4a', mime: 'audio/mp4', duration_ms: 130_000 },
          ...{ client_id: 'u', silent: true },
        },
      ],
      'FORM /chat/conversations/7/attachments',
      'message',
      { file: ['a.m4a'], kind: 'voice', duration_ms: 122_000, client_id: 'u', client_uuid: 'u', silent: 1 },
      120,
    ],
    [
      [
        7,
        {
          ...{ kind: 'image', uri: 'file:///a.jpg', name: 'a.jpg', mime: 'image/jpeg', caption: 'Vitrin' },
          ...{ duration_ms: 5, waveform: [9], client_id: 'u', reply_to_id: 41, view_once: true, silent: false },
        },
      ],
      'FORM /chat/conversations/7/attachments',
      'message',
      {
        file: ['a.jpg'],
        kind: 'image',
        caption: 'Vitrin',
        reply_to_id: 41,
        client_id: 'u',
        client_uuid: 'u',
        view_once: 1,
      },
      120,
    ],
    [
      [
        7,
        {
          ...{ kind: 'file', uri: 'file:///a.pdf', name: 'a.pdf', mime: 'application/pdf', caption: '' },
          ...{ client_id: 'u', reply_to_id: null, view_once: true },
        },
      ],
      'FORM /chat/conversations/7/attachments',
      'message',
      { file: ['a.pdf'], kind: 'file', client_id: 'u', client_uuid: 'u' },
      120,
    ],
  ],
  edit: [[[7, 41, 'yeni'], 'PATCH /chat/conversations/7/messages/41', 'message', { body: 'yeni' }]],
  remove: [[[7, 41], 'DELETE /chat/conversations/7/messages/41', 'message']],
  deleteMessages: [
    [
      [7, [41, 42], 'everyone'],
      'POST /chat/conversations/7/messages/delete',
      { removed: [41, 42], mode: 'everyone' },
      { ids: [41, 42], mode: 'everyone' },
    ],
  ],
  clearConversation: [
    [[7, 'both'], 'POST /chat/conversations/7/clear', whole, { both: true }],
    [[7, 'me'], 'POST /chat/conversations/7/clear', whole, {}],
  ],
  react: [[[7, 41, '👍'], 'POST /chat/conversations/7/messages/41/reactions', 'message', { emoji: '👍' }]],
  markRead: [
    [[7, 41], 'POST /chat/conversations/7/read', 'total', { upto: 41 }],
    [[7], 'POST /chat/conversations/7/read', 'total', {}],
  ],
  typing: [
    [[7, true], 'POST /chat/conversations/7/typing', nothing, { stop: true }],
    [[7, false], 'POST /chat/conversations/7/typing', nothing, {}],
  ],
  mute: [
    [
      [7, true, '8h'],
      'POST /chat/conversations/7/mute',
      { muted: true, muted_until: null },
      { muted: true, duration: '8h' },
    ],
    [[7, false, '8h'], 'POST /chat/conversations/7/mute', { muted: false, muted_until: null }, { muted: false }],
  ],
  leave: [[[7], 'POST /chat/conversations/7/leave', nothing, {}]],
  rename: [[[7, 'Mutfak'], 'PATCH /chat/conversations/7', 'conversation', { name: 'Mutfak' }]],
  addMembers: [[[7, [1, 2]], 'POST /chat/conversations/7/members', 'conversation', { members: [1, 2] }]],
  removeMember: [[[7, 2], 'DELETE /chat/conversations/7/members/2', 'conversation']],
  presence: [[[7], 'GET /chat/conversations/7/presence', whole]],
  search: [[['süt'], 'GET /chat/search?q=süt', whole]],

  // Long poll
  wait: [
    [
      [{ v: '3', c: 7, after: 0, since: 'T', fp: 'f' }],
      'GET /realtime/wait?v=3&c=7&after=0&since=T&fp=f',
      whole,
      undefined,
      40,
    ],
    [[{ after: 5, since: 'T' }], 'GET /realtime/wait', whole, undefined, 40],
  ],

  // Chat extras
  selfChat: [[[], 'POST /chat/self', whole, {}]],
  mentionable: [
    [[7, 'al'], 'GET /chat/conversations/7/mentionable?q=al', whole],
    [[7, ''], 'GET /chat/conversations/7/mentionable', whole],
  ],
  mentions: [
    [[90], 'GET /chat/mentions?before=90', whole],
    [[null], 'GET /chat/mentions', whole],
  ],
  pins: [[[7], 'GET /chat/conversations/7/pins', 'pins']],
  pin: [[[7, 41], 'POST /chat/conversations/7/pins', 'pins', { message_id: 41 }]],
  unpin: [[[7, 41], 'DELETE /chat/conversations/7/pins/41', 'pins']],
  forward: [
    [
      [{ conversation_id: 7, message_ids: [41], targets: [8, 9], silent: true }],
      'POST /chat/forward',
      whole,
      { conversation_id: 7, message_ids: [41], targets: [8, 9], silent: true },
    ],
  ],
  saved: [[[5], 'GET /chat/saved?before=5', whole]],
  save: [[[7, 41], 'POST /chat/saved', whole, { conversation_id: 7, message_id: 41 }]],
  unsave: [[[41], 'DELETE /chat/saved/41', whole]],
  createPoll: [[[7, poll], 'POST /chat/conversations/7/polls', 'message', poll]],
  vote: [[[7, 70, [500]], 'POST /chat/conversations/7/polls/70/vote', 'message', { option_ids: [500] }]],
  closePoll: [[[7, 70], 'POST /chat/conversations/7/polls/70/close', 'message', {}]],
  linkPreview: [[['https://a.b/?c=d'], 'GET /chat/link-preview?url=https%3A%2F%2Fa.b%2F%3Fc%3Dd', 'link']],
  dropLinkPreview: [[[7, 41], 'DELETE /chat/conversations/7/messages/41/link', 'message']],
  prefs: [[[7, { sound: null }], 'PATCH /chat/conversations/7/prefs', whole, { sound: null }]],
  settings: [
    [[7, { pin_policy: 'all' }], 'PATCH /chat/conversations/7/settings', 'conversation', { pin_policy: 'all' }],
  ],
  folders: [[[], 'GET /chat/folders', 'folders']],
  createFolder: [
    [
      [{ name: 'İş', conversation_ids: [7], include: ['groups'] }],
      'POST /chat/folders',
      'folder',
      { name: 'İş', conversation_ids: [7], include: ['groups'] },
    ],
  ],
  updateFolder: [[[2, { name: 'Ev' }], 'PATCH /chat/folders/2', 'folder', { name: 'Ev' }]],
  deleteFolder: [[[2], 'DELETE /chat/folders/2', nothing]],
  receipts: [[[7, 41], 'GET /chat/conversations/7/messages/41/receipts', whole]],
  openViewOnce: [[[7, 41], 'POST /chat/conversations/7/messages/41/open', whole, {}]],
  schedule: [
    [
      [7, { body: 'a', send_at: 'T', reply_to_id: 41 }],
      'POST /chat/conversations/7/scheduled',
      'scheduled',
      { body: 'a', send_at: 'T', reply_to_id: 41 },
    ],
  ],
  scheduledList: [
    [[7], 'GET /chat/scheduled?conversation_id=7', 'scheduled'],
    [[null], 'GET /chat/scheduled', 'scheduled'],
  ],
  updateScheduled: [[[3, { silent: false }], 'PATCH /chat/scheduled/3', 'scheduled', { silent: false }]],
  cancelScheduled: [[[3], 'DELETE /chat/scheduled/3', nothing]],
  media: [[[7, 'photo', 41], 'GET /chat/conversations/7/media?type=photo&before=41&limit=30', whole]],
  searchMessages: [
    [
      [{ q: 'süt', type: 'file', from: 2, conversation_id: 7, date_from: 'D', date_to: 'E', before: 9 }],
      'GET /chat/search/messages?q=süt&type=file&from=2&conversation_id=7&date_from=D&date_to=E&before=9',
      whole,
    ],
  ],
  cardSearch: [
    [['stock', 'süt'], 'GET /chat/cards/search?kind=stock&q=süt', 'items'],
    [['stock', ''], 'GET /chat/cards/search?kind=stock', 'items'],
  ],
  shareCard: [
    [
      [7, { kind: 'stock', ref_id: 3, client_uuid: 'u' }],
      'POST /chat/conversations/7/cards',
      'message',
      { kind: 'stock', ref_id: 3, client_uuid: 'u' },
    ],
  ],
  kioSummary: [
    [[7, 'unread'], 'POST /chat/conversations/7/kio/summary', whole, { scope: 'unread' }, 60],
    [[7], 'POST /chat/conversations/7/kio/summary', whole, {}, 60],
  ],
  kioTranslate: [[[7, 41, 'en'], 'POST /chat/conversations/7/messages/41/kio/translate', whole, { lang: 'en' }, 60]],
  setMemberRole: [[[7, 2, 'admin'], 'PATCH /chat/conversations/7/members/2', 'conversation', { role: 'admin' }]],
  kioTranscribe: [[[7, 41], 'POST /chat/conversations/7/messages/41/kio/transcribe', whole, {}, 90]],

  // People, requests and safety reports
  team: [[[], 'GET /chat/team', 'people']],
  searchPeople: [[['@@ali'], 'GET /chat/people?q=@ali', whole]],
  person: [[[2], 'GET /chat/people/2', 'person']],
  openDirect: [[[2], 'POST /chat/direct', 'id', { user_id: 2 }]],
  createGroup: [[['Ekip', [1, 2]], 'POST /chat/groups', 'id', { name: 'Ekip', members: [1, 2] }]],
  requests: [[[], 'GET /chat/requests', whole]],
  sendRequest: [
    [[2, 'selam'], 'POST /chat/requests', whole, { user_id: 2, message: 'selam' }],
    [[2, ''], 'POST /chat/requests', whole, { user_id: 2 }],
  ],
  acceptRequest: [[[6], 'POST /chat/requests/6/accept', 'conversation_id', {}]],
  declineRequest: [
    [[6, true], 'POST /chat/requests/6/block', nothing, {}],
    [[6, false], 'POST /chat/requests/6/decline', nothing, {}],
  ],
  withdrawRequest: [[[6], 'DELETE /chat/requests/6', nothing]],
  block: [[[2], 'POST /chat/blocks', nothing, { user_id: 2 }]],
  unblock: [[[2], 'DELETE /chat/blocks/2', nothing]],
  report: [[[{ user_id: 2, reason: 'spam' }], 'POST /chat/reports', nothing, { user_id: 2, reason: 'spam' }]],
  reportMeta: [[[], 'GET /chat/reports/meta', whole]],
  createReport: [
    [
      [{ target_type: 'user', user_id: 2, category: 'spam', description: 'a', images: [], message_ids: [41] }],
      'POST /chat/reports',
      whole,
      { target_type: 'user', user_id: 2, category: 'spam', description: 'a', message_ids: [41] },
      30,
    ],
    [
      [
        {
          target_type: 'user',
          category: 'spam',
          description: 'a',
          images: [photo, photo],
          message_ids: [],
          block: true,
        },
      ],
      'FORM /chat/reports',
      whole,
      { 'images[]': ['a.jpg', 'a.jpg'], target_type: 'user', category: 'spam', description: 'a', block: true },
      120,
    ],
    [
      [{ target_type: 'user', category: 'spam', description: 'a', images: [photo], message_ids: [41, 42] }],
      'FORM /chat/reports',
      whole,
      { 'images[]': ['a.jpg'], target_type: 'user', category: 'spam', description: 'a', 'message_ids[]': [41, 42] },
      120,
    ],
  ],
  myReports: [[[8], 'GET /chat/reports?before=8', whole]],
  myReport: [[[8], 'GET /chat/reports/8', 'report']],

  // Profile and badges
  profile: [[[], 'GET /chat/profile', 'profile']],
  updateProfile: [[[{ bio: '' }], 'PATCH /chat/profile', 'profile', { bio: '' }]],
  myBadges: [[[], 'GET /chat/profile/badges', whole]],
  setMyBadges: [
    [[{ showcase: ['a'], hidden: [] }], 'PUT /chat/profile/badges', whole, { showcase: ['a'], hidden: [] }],
  ],
  signupUsernameCheck: [[['@ali'], 'GET /auth/username-check?u=ali', whole, undefined, 8]],
  checkUsername: [[['@ali'], 'GET /chat/profile/username-check?u=ali', whole]],
  setUsername: [[['@ali'], 'POST /chat/profile/username', 'profile', { username: 'ali' }]],
  uploadAvatar: [
    [['file:///a', 'image/png'], 'FORM /chat/profile/avatar', 'profile', { photo: ['profil.png'] }, 120],
    [['file:///a', 'image/webp'], 'FORM /chat/profile/avatar', 'profile', { photo: ['profil.webp'] }, 120],
    [['file:///a', 'image/heic'], 'FORM /chat/profile/avatar', 'profile', { photo: ['profil.jpg'] }, 120],
  ],
  deleteAvatar: [[[], 'DELETE /chat/profile/avatar', 'profile']],

  // Support
  openSupport: [
    [[2], 'POST /chat/support', 'id', { user_id: 2 }],
    [[], 'POST /chat/support', 'id', {}],
  ],
  supportSearch: [[['ali'], 'GET /chat/support/search?q=ali', 'results']],
  setSupportArchived: [[[7, false], 'POST /chat/conversations/7/support-status', nothing, { archived: false }]],

  // Calls
  ringing: [[[], 'GET /calls/ringing', 'calls']],
  startCall: [[[7, 'video'], 'POST /chat/conversations/7/calls', whole, { kind: 'video' }]],
  acceptCall: [[[5], 'POST /calls/5/accept', whole, {}]],
  declineCall: [[[5], 'POST /calls/5/decline', nothing, {}]],
  hangupCall: [
    [[5], 'POST /calls/5/hangup', nothing, { reason: 'hangup' }],
    [[5, 'network'], 'POST /calls/5/hangup', nothing, { reason: 'network' }],
  ],
  callState: [
    [[5, 0, false], 'GET /calls/5?after=0&up=0', whole, undefined, 8],
    [[5, 12, true], 'GET /calls/5?after=12&up=1', whole, undefined, 8],
  ],
  sendSignals: [[[5, signals], 'POST /calls/5/signals', nothing, { signals }, 10]],
  callIce: [[[5], 'GET /calls/5/ice', whole, undefined, 8]],
  shareStats: [
    [
      [5, { platform: 'android', samples: [] }],
      'POST /calls/5/share-stats',
      whole,
      { platform: 'android', samples: [] },
      8,
    ],
  ],

  // Group calls
  groupCallJoin: [
    [[-7, 'audio'], 'POST /community/spaces/rooms/7/voice', whole, {}, 15],
    [[7, 'audio'], 'POST /chat/conversations/7/group-call', whole, { kind: 'audio' }, 15],
  ],
  groupCallState: [[[5, 3, true, false], 'GET /chat/group-calls/5?after=3&mic=1&cam=0', whole, undefined, 8]],
  groupCallSignals: [[[5, groupSignals], 'POST /chat/group-calls/5/signals', nothing, { signals: groupSignals }, 10]],
  groupCallLeave: [[[5], 'POST /chat/group-calls/5/leave', nothing, {}, 8]],
  groupCallIce: [[[5], 'GET /chat/group-calls/5/ice', whole, undefined, 8]],

  // Watching together
  watch: [
    [[-3], 'GET /community/spaces/rooms/3/watch', whole, undefined, 10],
    [[3], 'GET /chat/conversations/3/watch', whole, undefined, 10],
  ],
  startWatch: [
    [[-3, 'https://v'], 'POST /community/spaces/rooms/3/watch', 'watch', { url: 'https://v' }],
    [[3, 'https://v', 'all'], 'POST /chat/conversations/3/watch', 'watch', { url: 'https://v', control: 'all' }],
  ],
  watchControl: [
    [
      [3, { action: 'seek', position: 4 }],
      'POST /chat/conversations/3/watch/control',
      'watch',
      { action: 'seek', position: 4 },
      10,
    ],
  ],
  watchPresence: [
    [[3, true], 'POST /chat/conversations/3/watch/presence', 'watch', { leave: true }, 10],
    [[3], 'POST /chat/conversations/3/watch/presence', 'watch', {}, 10],
  ],
  watchReact: [[[3, '👏'], 'POST /chat/conversations/3/watch/reactions', nothing, { emoji: '👏' }, 20]],
  watchHistory: [[[3], 'GET /chat/conversations/3/watch/history', whole, undefined, 10]],
  watchCatalog: [[[], 'GET /chat/watch/catalog', whole, undefined, 15]],
  watchLive: [[[], 'GET /chat/watch/live', whole, undefined, 10]],

  // Reports of the business
  reportsToday: [[[3], 'GET /reports/today?branch=3', whole]],
  salesReport: [
    [[{ branch: 3, from: 'D', to: 'E', group: 'day' }], 'GET /reports/sales?branch=3&from=D&to=E&group=day', whole],
    [[{ branch: null, from: 'D', to: 'E' }], 'GET /reports/sales?from=D&to=E', whole],
  ],
  topItems: [
    [
      [{ branch: 3, from: 'D', to: 'E', sort: 'qty', limit: 10 }],
      'GET /reports/top-items?branch=3&from=D&to=E&sort=qty&limit=10',
      whole,
    ],
  ],
  zReports: [
    [
      [{ branch: 3, from: 'D', to: 'E', cursor: 'c', limit: 20 }],
      'GET /reports/z?branch=3&from=D&to=E&cursor=c&limit=20',
      whole,
    ],
  ],
  zReport: [[[4], 'GET /reports/z/4', 'z_report']],

  // Stock
  stock: [
    [
      [{ branch: 3, q: ` ${'s'.repeat(70)}`, filter: 'low', cursor: 'c', limit: 40 }],
      `GET /stock?branch=3&q=${'s'.repeat(60)}&filter=low&cursor=c&limit=40`,
      whole,
    ],
    [[{ branch: null, q: ' ', filter: 'all' }], 'GET /stock', whole],
  ],
  stockItem: [[[4, 3], 'GET /stock/4?branch=3', whole]],
  stockCount: [[[4, { branch: 3, quantity: 0 }], 'POST /stock/4/count', whole, { branch: 3, quantity: 0 }]],
  stockMove: [
    [
      [4, { branch: 3, type: 'in', quantity: 2 }],
      'POST /stock/4/movements',
      whole,
      { branch: 3, type: 'in', quantity: 2 },
    ],
  ],
  searchProducts: [
    [[` ${'s'.repeat(70)}`, 3], `GET /products/search?q=${'s'.repeat(60)}&branch=3&limit=20`, whole],
    [['', null, 8], 'GET /products/search?limit=8', whole],
  ],

  // Material requests
  materialRequests: [
    [
      [
        {
          status: 'open',
          branch: 3,
          q: ` ${'s'.repeat(90)}`,
          priority: 'urgent',
          cursor: 'c',
          limit: 9,
        },
      ],
      `GET /material-requests?status=open&branch=3&q=${'s'.repeat(80)}&priority=urgent&cursor=c&limit=9`,
      whole,
    ],
    [[{ status: 'all' }], 'GET /material-requests', whole],
  ],
  materialRequest: [[[4], 'GET /material-requests/4', 'request']],
  createMaterialRequest: [
    [[{ priority: 'urgent', items: [] }], 'POST /material-requests', 'request', { priority: 'urgent', items: [] }],
  ],
  transitionMaterialRequest: [
    [[4, { action: 'ship' }], 'POST /material-requests/4/transition', whole, { action: 'ship' }],
  ],
  commentMaterialRequest: [[[4, 'acil'], 'POST /material-requests/4/comments', 'event', { note: 'acil' }]],

  // Floor and loyalty
  tableCalls: [[[3], 'GET /table-calls?branch=3', whole, undefined, 12]],
  ackTableCall: [[[4], 'POST /table-calls/4/ack', whole, {}]],
  closeTableCall: [[[4], 'POST /table-calls/4/close', whole, {}]],
  staffToday: [[[3], 'GET /staff/today?branch=3', whole]],
  inbox: [[[3], 'GET /inbox?branch=3', whole]],
  campaigns: [[[], 'GET /loyalty/campaigns', whole]],
  toggleCampaign: [
    [[4, false], 'POST /loyalty/campaigns/4/toggle', whole, { active: false }],
    [[4], 'POST /loyalty/campaigns/4/toggle', whole, {}],
  ],

  // Assistant
  kioMessages: [
    [[], 'GET /kio/messages', whole],
    [[4], 'GET /kio/messages?before=4', whole],
  ],
  kioAsk: [[['ciro?'], 'POST /kio/messages', whole, { message: 'ciro?' }, 45]],
  kioClear: [[[], 'DELETE /kio/messages', nothing]],

  // Menu, waiter and kitchen
  menu: [[[], 'GET /menu', whole]],
  setMenuItemActive: [[[4, false], 'POST /menu/items/4/active', whole, { active: false }]],
  waiterTables: [[[3], 'GET /waiter/tables?branch=3', whole]],
  waiterTable: [[['Bahçe 1', 3], 'GET /waiter/tables/Bah%C3%A7e%201?branch=3', whole]],
  waiterCatalog: [[[3], 'GET /waiter/catalog?branch=3', whole]],
  waiterOrder: [
    [
      ['Bahçe 1', [], 'u', 3],
      'POST /waiter/tables/Bah%C3%A7e%201/order?branch=3',
      whole,
      { lines: [], client_uuid: 'u' },
      30,
    ],
    [['M1', [], 'u', null], 'POST /waiter/tables/M1/order', whole, { lines: [], client_uuid: 'u' }, 30],
  ],
  waiterServed: [
    [[8, 3], 'POST /waiter/tickets/8/served?branch=3', whole, {}],
    [[8, null], 'POST /waiter/tickets/8/served', whole, {}],
  ],
  waiterVoice: [[[audio, 3], 'FORM /waiter/voice?branch=3', whole, { audio: ['a.m4a'] }, 120]],
  waiterGuest: [
    [['A/1', '+90 5', 3], 'POST /waiter/tables/A%2F1/guest', whole, { phone: '+90 5', branch: 3 }],
    [['M1', '05', null], 'POST /waiter/tables/M1/guest', whole, { phone: '05' }],
  ],
  waiterGuestDetach: [
    [['M1', 3], 'DELETE /waiter/tables/M1/guest?branch=3', nothing],
    [['M1', null], 'DELETE /waiter/tables/M1/guest', nothing],
  ],
  waiterGuestNote: [[['M1', 'şekersiz', null], 'POST /waiter/tables/M1/guest/note', whole, { note: 'şekersiz' }]],
  waiterShiftNote: [[[audio, null], 'FORM /waiter/shift-note', whole, { audio: ['a.m4a'] }, 120]],
  shiftNotes: [
    [[], 'GET /shift-notes?days=3', whole],
    [[7, 3], 'GET /shift-notes?days=7&branch=3', whole],
  ],
  valueReport: [
    [[], 'GET /value-report?days=30', whole],
    [[90, 3], 'GET /value-report?days=90&branch=3', whole],
  ],
  menuImportRead: [[[[photo, audio]], 'FORM /menu/import/read', whole, { 'files[]': ['a.jpg', 'a.m4a'] }, 120]],
  menuImportSave: [[[[], 'u'], 'POST /menu/import/save', whole, { categories: [], client_uuid: 'u' }, 60]],
  shiftNoteResolve: [[[4, true], 'POST /shift-notes/4/resolve', whole, { done: true }]],
  menuRunout: [[[3], 'GET /menu/runout?branch=3', whole]],
  menuInsights: [[[], 'GET /menu/insights', whole]],
  kitchenForecast: [[[3], 'GET /kitchen/forecast?branch=3', whole]],
  kitchenTickets: [[[3], 'GET /kitchen/tickets?branch=3', whole]],
  kitchenStatus: [[[8, 'ready'], 'POST /kitchen/tickets/8/status', whole, { status: 'ready' }]],
  setMenuItemPrice: [
    [[4, 90], 'PATCH /menu/items/4/price', whole, { price: 90 }],
    [[4, 90, null], 'PATCH /menu/items/4/price', whole, { price: 90, price_half: null }],
    [[4, 90, 50], 'PATCH /menu/items/4/price', whole, { price: 90, price_half: 50 }],
  ],
  loyaltyCustomer: [[['+90 (532) 1-2', 3], 'GET /loyalty/customers?phone=%2B9053212&branch=3', whole]],

  // Notification settings
  notificationSettings: [[[], 'GET /me/notification-settings', whole]],
  updateNotificationSettings: [
    [
      [{ categories: { stock: { push: false } } }],
      'PUT /me/notification-settings',
      whole,
      { categories: { stock: { push: false } } },
    ],
  ],
};

/**
 * One request as a recorder saw it. Path and query are held apart so that the order of query keys
 * and their percent-encoding play no part in the comparison.
 */
interface Sent {
  /**
   * Method and path with the query cut off, such as 'GET /menu', or 'FORM /menu/import/read' for a
   * multipart request.
   */
  request: string;
  /**
   * Values are text because a URL carries nothing else: a branch of 3 is recorded as '3', and the
   * expected side is parsed into text too.
   */
  query: Record<string, string>;
  /**
   * The body after a trip through JSON, or undefined when none was given. For a form it is an
   * object of file names and plain fields.
   */
  body: unknown;
  /**
   * The timeout converted from milliseconds, so the 30_000 of a waiter order is recorded as 30.
   */
  seconds: number;
}

/** Takes the place of the network and keeps what would have been sent. */
function recordingApi(answer: unknown) {
  // The operations under test are the real ones; just the two sending methods of `api.http` are
  // replaced below. An operation that sent its request by some other way would leave no record,
  // and its row would fail on the empty list.
  const api = new RealApi({ server: 'https://sunucu.example', appVersion: '2.0.0', getToken: () => 'token' });
  // Both recorders push into this one array, and the caller holds the same array, so it sees the
  // entries once the operation has been awaited. A new array for each call keeps rows apart.
  const sent: Sent[] = [];
  // The defaults cover a call without options as well as options without a query; `Object.entries`
  // would throw on undefined. The function is async because the callers expect a promise.
  jest.spyOn(api.http, 'request').mockImplementation(async (method, path, { query = {}, body, timeoutMs } = {}) => {
    // Null, undefined and empty text count as absent: `summary(null)` must show no `branch`, and
    // an empty search text no `q`. The three are compared one by one because a plain truth test
    // would also drop 0 and false, and `after=0` is a value that cases expect to see.
    const filled = Object.entries(query).filter(([, value]) => value !== null && value !== undefined && value !== '');
    // A path may bring a query of its own, as `withBranch` does with
    // '/waiter/tickets/8/served?branch=3'. That splits into the path and 'branch=3'; without a
    // question mark `ownQuery` is undefined, which `split` reads as empty.
    const [place, ownQuery] = path.split('?');
    // Merges the two sources of query values; where both name the same key, the one from the
    // options wins because it is spread last. Without a timeout 20_000 milliseconds are assumed,
    // giving 20 seconds. That number has to match the default for `seconds` in the test below, or
    // rows that leave it out would fail.
    sent.push({
      request: `${method} ${place}`,
      query: { ...split(ownQuery), ...Object.fromEntries(filled.map(([key, value]) => [key, String(value)])) },
      body: overTheWire(body),
      seconds: (timeoutMs ?? 20_000) / 1000,
    });
    // Hands back the prepared object itself and not a copy, because the test later compares by
    // identity.
    return answer;
  });
  // Form requests are recorded under the made-up method FORM, which sets them apart from a plain
  // POST to the same path; `createReport` has cases of both kinds. The progress callback is
  // accepted to reach the options behind it, and is not called.
  jest.spyOn(api.http, 'multipart').mockImplementation(async (path, files, fields, _progress, options) => {
    // This recorder reads no query from the options, so the path is the one place a form's query
    // can come from. 'FORM /waiter/voice?branch=3' depends on it.
    const [place, ownQuery] = path.split('?');
    // Maps a field to a list of names, since several files may share one field.
    const names: Record<string, string[]> = {};
    // Appends instead of assigning, so two photos under 'images[]' give ['a.jpg', 'a.jpg']. A
    // plain assignment would keep the last one and hide a lost file.
    for (const { field, file } of files) names[field] = [...(names[field] ?? []), file.name];
    // Joins file names and plain fields in one object; a plain field with the key of a file field
    // would replace its names. The fields keep their JSON types, so a voice message of 200
    // milliseconds is expected as the number 300, and one of 130_000 as 122_000. The assumed
    // timeout here is 120 seconds, six times that of other requests.
    sent.push({
      request: `FORM ${place}`,
      query: split(ownQuery),
      body: overTheWire({ ...names, ...fields }),
      seconds: (options?.timeoutMs ?? 120_000) / 1000,
    });
    // The same answer object as for plain requests, so the checks on the result need not know
    // which way a request went.
    return answer;
  });
  // Operations must be called on this very `api`, whose sending methods are replaced, for `sent`
  // to fill.
  return { api, sent };
}

/**
 * Reduces a body to what JSON can carry: keys with undefined vanish while null stays. So
 * `setMenuItemPrice(4, 90)` leaves { price: 90 }, but a null half price remains as `price_half:
 * null`. A missing body is let through first, because `JSON.parse` would throw on the undefined
 * that `JSON.stringify` returns for it. The copy also freezes the moment of sending, so later
 * changes to the object do not reach the record.
 */
const overTheWire = (body: unknown) => (body === undefined ? undefined : JSON.parse(JSON.stringify(body)));
/**
 * Parses recorded and expected queries by the same rules, which decode percent signs and read a
 * bare plus as a space. That is why the `loyaltyCustomer` case writes '%2B9053212' to expect
 * '+9053212'. Undefined gives an empty object, and of a repeated key the last value stays.
 */
const split = (query = '') => Object.fromEntries(new URLSearchParams(query));

/**
 * A case with its operation's name in front. The arguments are loosened to unknown here because
 * rows of different operations share one list; the table has already checked them against each
 * signature.
 */
type Row = [name: Operation, args: unknown[], request: string, gives: Gives, body?: unknown, seconds?: number];

/**
 * Puts the name before each case, so an operation with two cases, such as `summary`, yields two
 * rows. This runs while the module loads, since `test.each` needs the rows when the tests are
 * declared. The cast is needed because `Object.entries` loses the link between a name and its
 * cases.
 */
const rows = Object.entries(cases).flatMap(([name, list]) => list.map((row) => [name, ...row] as Row));

// The title takes the first three parts of a row: name, arguments as JSON, and request. The rest
// parameter matters because rows differ in length: with named parameters Jest would see a function
// that wants more than a short row offers, and would pass its `done` callback in the place of
// `body`.
test.each(rows)('%s(%j) sends %s', async (...row) => {
  // A row without `seconds` expects the 20 that the recorder notes when an operation sets no
  // timeout. A missing `body` stays undefined and so demands that none was sent.
  const [name, args, request, gives, body, seconds = 20] = row;
  // Made before the API because the recorders need it, and kept here because the result is checked
  // against this object and its fields.
  const answer = anyAnswer(name);
  // A new API and an empty list for each row, so the count of requests checked below cannot
  // include those of another row.
  const { api, sent } = recordingApi(answer);

  // The cast gives one callable type to a name that may be any operation, whose parameter lists do
  // not fit together. It has no effect at run time, and the call still goes through `api`, so
  // `this` is kept. Awaiting makes a rejected operation fail the row and lets the request be
  // recorded before it is checked.
  const result = await (api[name] as (...given: readonly unknown[]) => Promise<unknown>)(...args);

  // Cuts the expected text the way the recorder cuts a path. A question mark inside a value must
  // be written as %3F, as in the `linkPreview` case, or the rest of the value would be cut off.
  const [place, query] = request.split('?');
  // Compares the whole list, so an operation that sends nothing, or sends a second request, fails
  // just as a wrong path does. Query values match by key whatever their order, and `split` turns a
  // request without a query into the same empty object on both sides.
  expect(sent).toEqual([{ request: place, query: split(query), body, seconds }]);
  // The form of `gives` picks the check. A string names the field that must come back by identity,
  // as 'total' does for `markRead`. An object lists what the operation builds itself, and
  // `toMatchObject` lets further keys pass: `mute` is checked for `muted` and `muted_until`. The
  // symbol `whole` is neither, so it reaches the last branch, where a copy of the answer would
  // fail even with equal content.
  if (gives === nothing) expect(result).toBeUndefined();
  else if (typeof gives === 'string') expect(result).toBe(answer[gives]);
  else if (typeof gives === 'object') expect(result).toMatchObject(gives);
  else expect(result).toBe(answer);
});

// Repeats at run time what the mapped type of the table demands of the compiler, so a new
// operation without a case is also noticed where the tests run without type checking.
test('every operation has its case', () => {
  // An empty answer will do, because this test calls no operation and just looks at the object's
  // members.
  const { api } = recordingApi({});
  // `Object.entries` sees an object's own properties, not methods on its prototype, so the
  // operations have to be assigned to the instance to be found here. Members that are not
  // functions, such as `http`, fall out.
  const operations = Object.entries(api).filter(([, member]) => typeof member === 'function');
  // Both lists are sorted because the table is ordered by subject, and `toEqual` compares arrays
  // position by position. It fails in both directions: for an operation without a case and for a
  // case whose operation is gone. The two names filtered out are the functions that `Operation`
  // excludes as well.
  expect(Object.keys(cases).sort()).toEqual(
    operations
      .map(([name]) => name)
      .filter((name) => name !== 'fileSource' && name !== 'declineUrlTemplate')
      .sort(),
  );
});

import { inDemo, startDemo } from '@test/demo';
import type { Api } from '@/api/api';
import { ApiError } from '@/api/errors';
import { RealApi } from '@/api/realApi';
import { demoState } from './demoState';
import { MockApi } from './MockApi';
import { MOCK_ME_ID } from './people/demoPeople';

type Operation = Exclude<keyof Api, 'mode' | 'community' | 'spaces'>;

const device = { name: 'Telefon', platform: 'android', app_version: '2.0.0' } as const;
const photo = { uri: 'file:///a.jpg', name: 'a.jpg', type: 'image/jpeg' };
const report = {
  target_type: 'user',
  user_id: 41,
  category: 'spam',
  description: 'Sürekli reklam gönderiyor.',
} as const;
const range = { from: '2026-11-01', to: '2026-11-07' };
const poll = { question: 'Saat?', options: ['8', '9'], multiple: false, anonymous: true, client_uuid: 'u' };

/** What the operations that need something are called with; the others are called with nothing. */
const given: { [Name in Operation]?: Parameters<Api[Name]> } = {
  login: ['a@b.example', 'x', device],
  verifyTwoFactor: ['c', '580907'],
  register: [{ email: 'a@b.co', password: 'x', password_confirmation: 'x', accept_terms: true }, device],
  deleteAccount: ['x'],
  registerPush: ['t', '2.0.0'],
  summary: [null],
  notifications: [null, false],
  readNotification: [1],
  platformTenants: ['', null],
  conversation: [3],
  messages: [3],
  send: [3, { client_id: 'a', body: 'Merhaba' }],
  upload: [3, { client_id: 'b', kind: 'image', uri: photo.uri, name: photo.name, mime: photo.type }],
  edit: [3, 301, 'Tamam'],
  remove: [3, 301],
  deleteMessages: [3, [301], 'me'],
  clearConversation: [5, 'me'],
  react: [3, 300, '👍'],
  markRead: [3],
  typing: [3],
  mute: [3, true, '8h'],
  rename: [5, 'Pazar'],
  addMembers: [5, [21]],
  removeMember: [5, 21],
  presence: [3],
  search: ['stok'],
  wait: [{ c: 3 }],
  searchPeople: ['ok'],
  person: [18],
  openDirect: [18],
  createGroup: ['Yeni', [18]],
  sendRequest: [41, 'Merhaba'],
  acceptRequest: [1],
  declineRequest: [1, false],
  withdrawRequest: [1],
  mentionable: [4, ''],
  pin: [3, 300],
  unpin: [3, 300],
  forward: [{ conversation_id: 3, message_ids: [300], targets: [4] }],
  save: [3, 300],
  unsave: [300],
  createPoll: [4, poll],
  vote: [4, 70, []],
  closePoll: [4, 70],
  linkPreview: ['https://a.example'],
  dropLinkPreview: [3, 300],
  prefs: [3, { pinned: true }],
  settings: [4, { disappear_seconds: 0 }],
  createFolder: [{ name: 'İş', conversation_ids: [3], include: [] }],
  updateFolder: [1, { name: 'İşler' }],
  deleteFolder: [1],
  receipts: [3, 305],
  openViewOnce: [3, 300],
  schedule: [3, { body: 'Günaydın', send_at: '2030-01-01T08:00:00Z' }],
  updateScheduled: [1, { body: 'Merhaba' }],
  cancelScheduled: [1],
  media: [3, 'photo'],
  searchMessages: [{ q: 'somon' }],
  cardSearch: ['stock', ''],
  shareCard: [3, { kind: 'stock', ref_id: 7, client_uuid: 'c' }],
  kioSummary: [3],
  kioTranslate: [3, 300, 'en'],
  setMemberRole: [5, 21, 'admin'],
  kioTranscribe: [3, 304],
  report: [{ user_id: 41, reason: 'spam' }],
  createReport: [report],
  myReports: [null],
  myReport: [3],
  updateProfile: [{ bio: 'Kahve' }],
  setMyBadges: [{ showcase: ['owner'], hidden: [] }],
  checkUsername: ['deniz'],
  signupUsernameCheck: ['deniz'],
  setUsername: ['deniz'],
  uploadAvatar: [photo.uri, photo.type],
  supportSearch: [''],
  startCall: [3, 'audio'],
  callState: [77, 0, false],
  shareStats: [77, { platform: 'android', samples: [] }],
  groupCallJoin: [4, 'video'],
  groupCallState: [900, 0, true, true],
  watch: [3],
  startWatch: [3, 'https://youtu.be/aaaaaaaaaaa'],
  watchControl: [3, { action: 'end' }],
  watchPresence: [3],
  watchReact: [3, '👍'],
  watchHistory: [3],
  reportsToday: [null],
  salesReport: [range],
  topItems: [range],
  zReports: [{}],
  zReport: [3],
  stock: [{}],
  stockItem: [7, 3],
  stockCount: [7, { branch: 3, quantity: 2 }],
  stockMove: [7, { branch: 3, type: 'in', quantity: 2 }],
  searchProducts: ['süt', 3],
  materialRequests: [{}],
  materialRequest: [51],
  createMaterialRequest: [{ priority: 'normal', items: [{ product_id: 7, quantity: 1 }] }],
  transitionMaterialRequest: [51, { action: 'approve' }],
  commentMaterialRequest: [51, 'Tamam'],
  tableCalls: [null],
  ackTableCall: [1],
  closeTableCall: [1],
  staffToday: [null],
  inbox: [null],
  toggleCampaign: [1, true],
  loyaltyCustomer: ['05551112233', null],
  kioAsk: ['Ciro?'],
  setMenuItemActive: [101, false],
  setMenuItemPrice: [101, 99],
  waiterTable: ['A1', null],
  waiterOrder: ['A2', [{ productId: '101', qty: 1 }], 'u', null],
  waiterServed: [901, null],
  waiterGuest: ['A1', '05551112233', null],
  waiterGuestDetach: ['A1', null],
  waiterGuestNote: ['A1', 'Cam kenarı', null],
  shiftNoteResolve: [52, true],
  menuImportRead: [[photo]],
  menuImportSave: [[], 'u'],
  kitchenStatus: [901, 'served'],
  updateNotificationSettings: [{ categories: {} }],
};

const operationNames = (): Operation[] => {
  const server = new RealApi({ server: 'https://a.example', appVersion: '1', getToken: () => null });
  return Object.entries(server).flatMap(([name, value]) => (typeof value === 'function' ? [name as Operation] : []));
};

const call = async (demo: MockApi, name: Operation): Promise<unknown> =>
  (demo[name] as ((...args: unknown[]) => unknown) | undefined)?.(...(given[name] ?? []));

beforeEach(startDemo);

test('every operation of the server answers, or fails with an error that can be shown', async () => {
  const odd: string[] = [];
  for (const name of operationNames()) {
    const demo = new MockApi();
    if (typeof demo[name] !== 'function') odd.push(`${name} is missing`);
    await inDemo(call(demo, name)).catch((error: unknown) => {
      if (!(error instanceof ApiError) || !error.message) odd.push(`${name}: ${error}`);
    });
    startDemo();
  }
  expect(odd).toEqual([]);
});

/** Empties the record and everything in it. */
function spoil(value: unknown): void {
  if (typeof value !== 'object' || value === null) return;
  for (const [key, inner] of Object.entries(value)) {
    spoil(inner);
    Reflect.deleteProperty(value, key);
  }
}

test('whoever changes an answer does not change the demo', async () => {
  const reading: Operation[] = [
    'me',
    'sessions',
    'branches',
    'notifications',
    'chatConfig',
    'conversations',
    'conversation',
    'messages',
    'wait',
    'requests',
    'folders',
    'pins',
    'profile',
    'myBadges',
    'menu',
    'waiterTables',
    'waiterTable',
    'waiterCatalog',
    'kitchenTickets',
    'shiftNotes',
    'menuInsights',
    'kioMessages',
  ];
  const demo = new MockApi();
  const start = Date.now();
  for (const name of reading) {
    const ask = () => {
      jest.setSystemTime(start);
      return inDemo(call(demo, name)).catch(String);
    };
    const first = await ask();
    const before = JSON.stringify(first);
    spoil(first);
    expect([name, JSON.stringify(await ask())]).toEqual([name, before]);
  }
});

test.each([
  ['an owner sees every branch', { role: 'admin' }, null, { role: 'admin', branchId: null, tenantMissing: false }],
  ['a cashier sees their own', { role: 'cashier' }, null, { role: 'cashier', branchId: 3, tenantMissing: false }],
  [
    'a platform owner has to open a business',
    { platform: true },
    null,
    { role: 'super-admin', branchId: null, tenantMissing: true },
  ],
  [
    'and has opened one',
    { platform: true, role: 'super-admin' },
    23,
    { role: 'super-admin', branchId: null, tenantMissing: false },
  ],
] as const)('rights: %s', (_name, options, tenant, context) => {
  expect(new MockApi({ ...options, getTenantOverride: () => tenant }).ctx()).toEqual(context);
});

test('a restart keeps the role of a session unless it is none of a branch', () => {
  new MockApi({ role: 'kitchen' });
  new MockApi({ role: 'super-admin' });
  new MockApi({ role: 'personal' });
  expect(demoState.role).toBe('kitchen');
});

test('the world follows whoever signs in, on whichever instance', async () => {
  const demo = new MockApi();
  const { spaces } = demo;
  const { version } = demo.s;
  const { business: cafe, showcase } = await inDemo(demo.profile());

  // The sign-in screen signs in on an instance of its own.
  await inDemo(new MockApi().login('kisisel@a.example', 'x', device));
  expect((await inDemo(demo.profile())).business).toBeNull();
  expect((await inDemo(demo.myBadges())).showcase).toEqual(['early_supporter']);
  expect(demo.s.version).toBeGreaterThan(version);

  const personal = demo.s.version;
  await inDemo(new MockApi().login('kasa@a.example', 'x', device));
  expect(await inDemo(demo.profile())).toMatchObject({ business: cafe, showcase });
  expect(demo.s.version).toBeGreaterThan(personal);
  expect(demo.s.convs.map((row) => row.kind)).toEqual(new MockApi().s.convs.map((row) => row.kind));
  expect((await inDemo(demo.me())).user).toMatchObject({ id: MOCK_ME_ID, role: 'cashier' });
  expect(demo.spaces).toBe(spaces);
});

test('a tenant that the demo does not have is refused at once', async () => {
  const demo = new MockApi({ platform: true, getTenantOverride: () => 5 });
  await expect(demo.me()).rejects.toMatchObject({ status: 404, message: 'İşletme bulunamadı.' });
});

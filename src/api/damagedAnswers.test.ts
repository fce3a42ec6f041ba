import { ApiError } from './errors';
import { RealApi } from './realApi';
import type { ConversationList, LocalMessageFields, Message, MessagePage, WaitAnswer } from './records/chat';
import type { CommunityPost, PostPage } from './records/community';
import type { StockItemDetail } from './records/operations';
import type { TableAnswer, WaiterCatalog } from './records/restaurant';
import type { Me } from './records/session';
import type { RoomView, SpaceMessage } from './records/spaces';
import type { WatchAnswer } from './records/watch';

// Samples --------------------------------------------------------------------

const VALUE = Symbol('value');

/** Marks what may be absent or null. The types see to it that every such field is marked, and no other. */
interface Maybe<T> {
  [VALUE]: T;
}

const maybe = <T>(value: T): Maybe<T> => ({ [VALUE]: value });

type Scalar = string | number | boolean;

type Sample<T> = T extends Scalar
  ? T
  : T extends readonly (infer Entry)[]
    ? Sample<Entry>[]
    : {
        [Name in keyof T]-?: null extends T[Name]
          ? Marked<T[Name]>
          : undefined extends T[Name]
            ? Marked<T[Name]>
            : Sample<T[Name]>;
      };

type Marked<T> = Maybe<Sample<NonNullable<T>>>;

type Received<T, Local extends PropertyKey> = Sample<Omit<T, Local>>;

const time = '2026-03-01T10:00:00Z';
const badge = {
  key: 'kurucu',
  label: 'Kurucu',
  ...{ desc: maybe('a'), how: maybe('a'), rarity: maybe('rare'), color: maybe('#fff'), icon: maybe('star') },
  ...{ tier: maybe(1), level: maybe(1), tier_label: maybe('a'), level_label: maybe('a'), since: maybe(time) },
  ...{ manual: maybe(true), public: maybe(true), priority: maybe(3), expires_at: maybe(time), granted_by: maybe('a') },
  ...{ hidden: maybe(true), note: maybe('a') },
};

const me: Sample<Me> = {
  user: {
    ...{ id: 1, name: 'Ayşe', email: 'a@b.c', role: 'admin', role_label: 'Yönetici', branch_id: maybe(3) },
    ...{ platform_owner: true, two_factor: true },
  },
  tenant: maybe({
    ...{ id: 4, name: 'Moda Kahve', slug: 'moda', logo: maybe('/l.png'), sector: 'cafe', plan: 'pro' },
    brand: { primary: '#112233', accent: '#112233', shades: {} },
  }),
  branch: maybe({ id: 3, name: 'Moda', code: 'MOD' }),
  permissions: {} as Sample<Me>['permissions'],
  modules: {} as Sample<Me>['modules'],
  features: {} as Sample<Me>['features'],
  chat: { unread: 2, requests: 1 },
  server_time: time,
  account: maybe({ type: 'business', email_verified: true, deletable: maybe(true), created_at: time }),
};

const row: Sample<ConversationList['conversations'][number]> = {
  ...{ id: 5, kind: 'group', title: 'Ekip', subtitle: '3 üye', peer_id: maybe(2), avatar: maybe('/a'), unread: 1 },
  ...{ handle: maybe('ali'), verified: maybe(true), badge: maybe(badge), badges: maybe([badge]), business: maybe('M') },
  ...{ unread_mentions: maybe(1), marked_unread: maybe(true), muted: true, muted_until: maybe(time), owner: true },
  ...{ can_post: true, last_at: time, pinned: maybe(true), pinned_at: maybe(time), user_archived: maybe(true) },
  ...{ archived: maybe(true), sound: maybe('zil'), disappear_seconds: maybe(60) },
  preview: maybe({ text: 'Selam', who: 'Ali', system: true, deleted: true, type: 'text' }),
};

const message: Received<Message, keyof LocalMessageFields> = {
  ...{ id: 9, conversation_id: 5, user_id: maybe(2), user_name: 'Ali', user_avatar: maybe('/a'), user_mirelo: true },
  ...{ type: 'poll', body: maybe('Saat?'), deleted: true, edited: true, edited_at: maybe(time), created_at: time },
  reply: maybe({ id: 8, user_id: maybe(1), user_name: 'Ayşe', body: 'a', type: 'text', deleted: true }),
  attachment: maybe({
    ...{ id: 7, kind: 'voice', url: '/s', thumb: maybe('/t'), mime: 'audio/mp4', size: 9, name: maybe('a.pdf') },
    ...{ width: maybe(1), height: maybe(1), duration_ms: maybe(900), waveform: maybe([1, 2]) },
  }),
  reactions: [{ e: '👍', n: 2, me: true }],
  ...{ editable_until: maybe(time), can_delete: true, client_uuid: maybe('u'), delivery: maybe('read') },
  auto: maybe({ icon: 'box', url: maybe('/stok'), label: maybe('Aç') }),
  call: maybe({ kind: 'video', status: 'missed', outgoing: true }),
  ...{ silent: maybe(true), view_once: maybe({ opened: true, can_open: true }), mention_all: maybe(true) },
  ...{
    mentions: maybe([{ id: 1, username: 'ayse', name: 'Ayşe' }]),
    mentions_me: maybe(true),
    expires_at: maybe(time),
  },
  link: maybe({
    ...{ url: 'https://a', site: maybe('a'), title: maybe('a'), description: maybe('a'), image: maybe('/i') },
    status: 'ready',
  }),
  ...{ pinned: maybe(true), saved: maybe(true), forwarded: maybe(true), forwarded_many: maybe(true) },
  poll: maybe({
    ...{ id: 70, question: 'Saat?', multiple: true, anonymous: true, closed: true, closed_at: maybe(time) },
    ...{ can_close: true, can_vote: true, total_voters: 1, my_votes: [500] },
    options: [{ id: 500, text: '8', votes: 1, me: true, voters: [{ id: 1, name: 'Ayşe' }] }],
  }),
  card: maybe({
    ...{ kind: 'stock', ref_id: 3, available: true, title: 'Süt', subtitle: maybe('a'), screen: maybe('stock') },
    ...{ status: maybe({ key: 'low', label: 'Az', tone: 'warn' }), fields: maybe([{ label: 'a', value: 'b' }]) },
    thumb: maybe('/p'),
  }),
};

const page: Sample<Omit<MessagePage, 'messages' | 'conversation'>> & { messages: (typeof message)[] } = {
  messages: [message, { ...message, id: 10 }],
  ...{ has_before: true, has_after: maybe(true), now: maybe(time) },
};

const host = { id: 1, name: 'Ayşe' };

const watch: Sample<WatchAnswer> = {
  watch: maybe({
    ...{ id: 3, version: 2, conversation_id: 5, status: 'live', provider: maybe('youtube'), video_id: 'v' },
    ...{ url: maybe('/v'), site: maybe('s'), title: 'Film', thumb: maybe('/t'), duration: maybe(90), state: 'playing' },
    ...{ position: 4, rate: 1, updated_ms: 5, starts_at_ms: maybe(5), server_ms: 5, control: 'host', host },
    queue: maybe([
      { url: '/v', title: 'a', thumb: maybe('/t'), provider: maybe('web'), site: maybe('s'), by: 'Ali', by_id: 2 },
    ]),
    ...{ is_host: true, can_control: true, viewers: [{ ...host, avatar: maybe('/a') }], started_at: maybe(time) },
    reactions: [{ id: 'r', user_id: 2, emoji: '👏', at_ms: 5 }],
  }),
  server_ms: 5,
};

type Wait = Pick<WaitAnswer, 'v' | 'fp' | 'total' | 'conversations' | 'removed' | 'typing' | 'presence' | 'pins'>;

const wait: Sample<Wait> & { messages: Maybe<(typeof message)[]> } = {
  ...{ v: maybe('1'), fp: maybe('f'), total: maybe(2), conversations: maybe([row]), messages: maybe([message]) },
  ...{ removed: maybe([4]), typing: maybe(['Ali']), pins: maybe([9]) },
  presence: maybe({ online: true, last_seen: maybe(time) }),
};

const table: Sample<TableAnswer> = {
  table: {
    ...{ code: 'M1', status: 'occupied', seats: 4, since_min: maybe(9), items: 2, unsent: maybe(1), total: 90 },
    ...{ ready: maybe(1), ready_wait_min: maybe(2), idle_min: maybe(3), x: maybe(1), z: maybe(2), note: maybe('a') },
    lines: [
      {
        ...{ id: '1', name: 'Çay', product_id: maybe('p'), qty: 2, unit_price: 20, total: 40, note: maybe('a') },
        ...{ options: ['Açık'], sent: true, by: maybe('Ali'), at: maybe(time) },
      },
    ],
    ready_tickets: maybe([
      {
        ...{ id: 8, number: '#8', ready_at: maybe(time) },
        items: [{ name: 'Tost', qty: 1, note: maybe('a'), options: maybe(['Az']) }],
      },
    ]),
    guest: maybe({
      ...{ id: 2, name: 'Can', phone: maybe('5**'), visits: 3, last_visit: maybe(time), avg_spend: maybe(80) },
      ...{ points: maybe(5), birthday_in: maybe(1), note: maybe('a'), last_order: ['Çay'] },
      favorites: [{ name: 'Çay', times: 3, qty: maybe(1), usual: ['Açık'] }],
    }),
  },
};

const catalog: Sample<WaiterCatalog> = {
  categories: [{ id: 'c', name: 'İçecek' }],
  products: [
    {
      ...{ id: 'p', name: 'Çay', price: 20, categoryId: 'c', imageUrl: maybe('/a'), groups: maybe([1]) },
      ...{ combo: maybe(true), halfId: maybe('h'), halfPrice: maybe(12) },
    },
  ],
  option_groups: [
    { id: 1, name: 'Dem', min: 1, max: 1, options: [{ id: 2, name: 'Açık', price: maybe(1), def: maybe(true) }] },
  ],
};

const stock: Sample<StockItemDetail> = {
  branch: { id: 3, name: 'Moda' },
  item: {
    ...{ id: 4, name: 'Süt', category: maybe('a'), unit: maybe('lt'), quantity: 5, min: 2, tracked: true },
    ...{ status: 'low', updated_at: maybe(time), unit_cost: maybe(30), barcode: maybe('869') },
  },
  movements: [
    {
      ...{
        id: 6,
        label: 'Giriş',
        direction: maybe('in'),
        quantity: 2,
        balance: 5,
        note: maybe('a'),
        user: maybe('Ali'),
      },
      at: time,
    },
  ],
  can: { count: true, move: true },
};

const user = {
  ...{ id: 2, username: 'ali', name: 'Ali', avatar: maybe('/a'), verified: maybe(true), is_private: maybe(true) },
  following: maybe('active' as const),
};

const post: Received<CommunityPost, 'deleted'> = {
  ...{ id: 5, author: user, caption: 'Deniz #moda', location: maybe('a'), visibility: 'public', status: 'visible' },
  page: maybe({ name: 'M', slug: 'm', logo: maybe('/l'), verified: maybe(true) }),
  entities: maybe({ hashtags: ['moda'], mentions: [{ username: 'ayse' }] }),
  media: [
    {
      ...{ id: 1, url: '/f', thumb: '/t', color: maybe('#fff'), alt: maybe('a'), width: maybe(1), height: maybe(1) },
    },
  ],
  music: maybe({
    ...{ provider: 'spotify', id: 'm', title: 'a', artist: 'b', cover: maybe('/c'), url: '/u', embed: '/e' },
  }),
  place: maybe({ id: 3, label: 'Moda', name: 'Moda', mirelo: maybe({ verified: maybe(true) }) }),
  ...{ created_at: time, edited_at: maybe(time), liked: true, likes_count: 3, like_summary: maybe({ text: 'a' }) },
  ...{ comments_enabled: true, comments_count: 2, pinned_comment_id: maybe(1), can_repost: true, reposted: true },
  ...{ reposts_count: maybe(1), repost: maybe({ by: { ...user, id: maybe(2) } }), saved: true, is_mine: true },
  ...{ saves_count: maybe(1), views_count: maybe(9), share_path: '/p/5' },
};

const feed: Sample<Omit<PostPage, 'posts'>> & { posts: (typeof post)[] } = {
  posts: [post, { ...post, id: 6 }],
  next_cursor: maybe('c'),
};

const said: Received<SpaceMessage, 'pending'> = {
  ...{
    id: 9,
    room_id: 2,
    parent_id: maybe(1),
    kind: 'text',
    body: maybe('Selam'),
    bot: maybe('b'),
    role: maybe('mod'),
  },
  user: maybe({ id: 1, name: 'Ayşe', username: maybe('ayse'), avatar: maybe('/a'), verified: maybe(true) }),
  ...{ replies_count: 1, votes_count: 1, voted: true, reactions: [{ e: '🔥', n: 1, me: true }], mine: true },
  ...{ can_delete: true, created_at: time, at: maybe(time) },
  poll: maybe({ options: [{ label: 'a', votes: 1 }], my_vote: maybe(0), total: 1 }),
  voice: maybe({ url: '/s', duration_ms: 900, waveform: maybe([1]) }),
  media: maybe({ thumb: '/t', feed: '/f', width: 1, height: 1, color: '#fff' }),
  video: maybe({ url: '/v', duration_ms: 900, width: maybe(1), height: maybe(1) }),
};

type Room = Sample<Omit<RoomView, 'parent' | 'messages' | 'polls'>>;

const room: Room & { parent: Maybe<typeof said>; messages: (typeof said)[]; polls: (typeof said)[] } = {
  room: {
    ...{ id: 2, space_id: 1, name: 'Sohbet', section: maybe('a'), format: 'chat', color: 'violet', pattern: 'hex' },
    ...{ cover: maybe('/c'), reactions: ['🔥'], role_only: maybe('mod'), post_role: maybe('mod'), messages_count: 1 },
    ...{ last_message_at: maybe(time), can_post: true, can_manage: true, widgets: [{ type: 'rules', title: 'a' }] },
  },
  ...{
    space: { id: 1, name: 'Mahalle' },
    here_count: 2,
    parent: maybe(said),
    messages: [said],
    polls: [said],
    has_more: true,
  },
  voice: maybe({ call_id: 4, count: 1, people: [{ ...host, avatar: maybe('/a'), mic: true, cam: true }] }),
  watch: maybe({ title: 'Film', provider: maybe('web'), viewers: 1 }),
};

const SAMPLES: [name: string, sample: unknown, call: (api: RealApi) => Promise<unknown>][] = [
  ['the own account', me, (api) => api.me()],
  ['conversations', { conversations: [row], total: 2, requests: 1 }, (api) => api.conversations()],
  ['messages', page, (api) => api.messages(5)],
  ['news', wait, (api) => api.wait({})],
  ['a film watched together', watch, (api) => api.watch(5)],
  ['a table', table, (api) => api.waiterTable('M1', null)],
  ['the catalog', catalog, (api) => api.waiterCatalog(null)],
  ['a stock item', stock, (api) => api.stockItem(4, null)],
  ['posts', feed, (api) => api.community.feed()],
  ['a room', room, (api) => api.spaces.room(2)],
];

// Damage ---------------------------------------------------------------------

const isMaybe = (sample: unknown): sample is Maybe<unknown> =>
  typeof sample === 'object' && sample !== null && VALUE in sample;

/** The answer that a sample stands for. */
function answerOf(sample: unknown): unknown {
  if (isMaybe(sample)) return answerOf(sample[VALUE]);
  if (Array.isArray(sample)) return sample.map(answerOf);
  if (typeof sample !== 'object' || sample === null) return sample;
  return Object.fromEntries(Object.entries(sample).map(([name, value]) => [name, answerOf(value)]));
}

/** Where a value is not what its type promises to screens. */
function faults(value: unknown, sample: unknown, place = ''): string[] {
  if (isMaybe(sample)) return value == null ? [] : faults(value, sample[VALUE], place);
  if (Array.isArray(sample)) {
    if (!Array.isArray(value)) return [`${place} is no list`];
    return value.flatMap((entry, index) => faults(entry, sample[0], `${place}[${index}]`));
  }
  if (typeof sample !== 'object' || sample === null) {
    return typeof value === typeof sample ? [] : [`${place} is ${JSON.stringify(value)}`];
  }
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return [`${place} is no record`];
  return Object.entries(sample).flatMap(([name, field]) =>
    faults((value as Record<string, unknown>)[name], field, `${place}.${name}`),
  );
}

type Holder = Record<string, unknown>;

/** Calls back for every field and entry, however deep, with what holds it. */
function everyValue(value: unknown, visit: (holder: Holder, name: string) => void): void {
  if (typeof value !== 'object' || value === null) return;
  for (const name of Object.keys(value)) {
    visit(value as Holder, name);
    everyValue((value as Holder)[name], visit);
  }
}

const IDENTITY = new Set(['id', 'call_id', 'ref_id', 'code', 'key', 'url', 'e', 'kind', 'username']);

const WRONG: unknown[] = [undefined, null, {}, [], [null], 'metin', '', 3, true];

async function resultOf(answer: unknown, call: (api: RealApi) => Promise<unknown>): Promise<unknown> {
  const api = new RealApi({ server: 'https://sunucu.example', appVersion: '2.0.0', getToken: () => 't' });
  jest.spyOn(api.http, 'request').mockResolvedValue(answer);
  return call(api).catch((error) => error);
}

describe.each(SAMPLES)('%s', (_, sample, call) => {
  const fresh = () => answerOf(sample);

  test('whole, they arrive as they were sent', async () => {
    expect(await resultOf(fresh(), call)).toEqual(fresh());
  });

  test('one value damaged, they can be shown or are refused', async () => {
    let count = 0;
    everyValue(fresh(), () => count++);
    const found = new Set<string>();
    for (let damaged = 0; damaged < count; damaged++) {
      for (const wrong of WRONG) {
        const answer = fresh();
        const places: [Holder, string][] = [];
        everyValue(answer, (holder, name) => places.push([holder, name]));
        const [holder, name] = places[damaged]!;
        holder[name] = wrong;
        const result = await resultOf(answer, call);
        if (result instanceof ApiError) continue;
        for (const fault of faults(result, sample)) found.add(`${name} as ${JSON.stringify(wrong)}: ${fault}`);
      }
    }
    expect([...found]).toEqual([]);
  });

  test('where everything but names of things is empty and left out, they can be shown', async () => {
    const answer = fresh();
    everyValue(answer, (holder, name) => {
      if (typeof holder[name] !== 'object' && !Array.isArray(holder) && !IDENTITY.has(name)) delete holder[name];
    });
    expect(faults(await resultOf(answer, call), sample)).toEqual([]);
  });

  test.each([null, [], 'metin', 7])('%j in their place is refused', async (answer) => {
    expect(await resultOf(answer, call)).toMatchObject({ name: 'ApiError', code: 'bad_json' });
  });
});

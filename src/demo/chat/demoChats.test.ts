import { inDemo, startDemo } from '@test/demo';
import type { ConversationsOptions } from '@/api/records/chat';
import { MockApi } from '../MockApi';
import { CASHIER, CHEF, FIRST_BRANCH, OWNER, PRODUCT_DOMAIN, WAITER } from '../personas';
import { DEMO_CARDS } from './demoCards';

const device = { name: 'Telefon', platform: 'android', app_version: '2.0.0' } as const;

let demo: MockApi;
beforeEach(() => {
  startDemo();
  demo = new MockApi();
});

const listed = async (options?: ConversationsOptions) =>
  (await inDemo(demo.conversations(null, options))).conversations.map(({ id }) => id);

test('the business finds a day of talk, counted and in order', async () => {
  const { conversations, ...counts } = await inDemo(demo.conversations());
  expect(counts).toEqual({ unchanged: false, fp: '1', requests: 1, total: 9 });
  expect(conversations.map(({ id, unread, preview }) => [id, unread, preview?.who, preview?.text])).toEqual([
    [1, 1, '', 'Pemmo-san çıkartması'],
    [3, 3, 'Sen', 'Süper! Haftanın tatlısı ▒▒▒ olsun 🤫 Kasada TATLI10 koduyla deneriz.'],
    [2, 0, 'Sen', expect.stringContaining('toplantı')],
    [4, 4, WAITER.firstName, '📷 Fotoğraf'],
    [5, 0, CASHIER.firstName, 'Pazar öğlen ben de gelirim 🙌'],
  ]);
});

test('the examples are laid out once', async () => {
  const count = async () => (await inDemo(demo.messages(4))).messages.length;
  const first = await count();
  await inDemo(demo.folders());
  expect([first, await count()]).toEqual([9, 9]);
});

test.each<[string, ConversationsOptions, number[]]>([
  ['archived', { filter: 'archived' }, [6]],
  ['pinned', { filter: 'pinned' }, [3]],
  ['with a mention', { filter: 'mentions' }, [4]],
  ['a folder with conversations of its own', { folder: 1 }, [3, 4]],
  ['a folder by rules', { folder: 2 }, [2, 4, 5]],
  ['a folder that is gone', { folder: 9 }, []],
])('the list shows %s', async (_name, options, ids) => {
  expect(await listed(options)).toEqual(ids);
});

test('what one may do depends on the conversation', async () => {
  const rights = async (id: number) => {
    const { can_settings, cards_allowed, my_role, can_mention_all, kio, scheduled_count } = await inDemo(
      demo.conversation(id),
    );
    return [can_settings, cards_allowed, my_role, can_mention_all, kio?.allowed, scheduled_count];
  };
  expect(await Promise.all([1, 3, 4, 5, 6].map(rights))).toEqual([
    [false, false, null, false, false, 0],
    [true, true, null, false, true, 1],
    [true, true, null, true, true, 0],
    [true, true, 'owner', true, true, 0],
    [true, false, null, false, true, 0],
  ]);
  await expect(inDemo(demo.settings(1, { disappear_seconds: 0 }))).rejects.toMatchObject({ status: 403 });
});

test('a mute ends by itself in the list, though the total still leaves it out', async () => {
  expect(await inDemo(demo.mute(3, true, '1h'))).toMatchObject({ muted: true, total: 6 });
  jest.setSystemTime(Date.now() + 3_600_000);
  const { conversations, total } = await inDemo(demo.conversations());
  expect(conversations.find(({ id }) => id === 3)).toMatchObject({ muted: false, muted_until: null });
  expect(total).toBe(6);
  expect(await inDemo(demo.mute(3, true, 'forever'))).toMatchObject({ muted: true, muted_until: null });
});

test('five conversations can be pinned, and pinned ones anew', async () => {
  for (const id of [1, 2, 4, 5]) await inDemo(demo.prefs(id, { pinned: true }));
  await expect(inDemo(demo.prefs(6, { pinned: true }))).rejects.toThrow('En fazla 5 sohbet sabitlenebilir.');
  await inDemo(demo.prefs(3, { pinned: true }));
  expect((await listed()).slice(0, 2)).toEqual([1, 3]);
});

test('disappearing messages are announced, and vanish from everywhere', async () => {
  const lines = [
    [86_400, 'açtı: 24 saat'],
    [7_776_000, 'açtı: 90 gün'],
    [0, 'kapattı'],
    [604_800, 'açtı: 7 gün'],
  ] as const;
  for (const [disappear_seconds, phrase] of lines) {
    await inDemo(demo.settings(3, { disappear_seconds }));
    expect(demo.s.find(3).preview?.text).toBe(`${OWNER.firstName} kaybolan mesajları ${phrase}`);
  }
  const { id } = await inDemo(demo.send(3, { client_id: 'a', body: 'Çok gizli' }));
  const seen = async () => {
    const { messages } = await inDemo(demo.messages(3));
    const hits = await inDemo(demo.searchMessages({ q: 'gizli' }));
    return [messages.some((message) => message.id === id), hits.messages.length];
  };
  expect(await seen()).toEqual([true, 1]);
  jest.setSystemTime(Date.now() + 604_800_000);
  expect(await seen()).toEqual([false, 0]);
});

test('folders are named, changed and counted on', async () => {
  const empty = { conversation_ids: [], include: [] };
  const long = 'Uzun'.repeat(8);
  await expect(inDemo(demo.createFolder({ name: long, ...empty }))).rejects.toMatchObject({
    fields: { name: ['Klasör adı 1–30 karakter olmalı.'] },
  });
  const before = demo.pro.foldersV;
  const folder = await inDemo(demo.createFolder({ name: ' İş ', ...empty }));
  expect(folder).toEqual({ id: 3, name: 'İş', position: 2, ...empty });
  expect((await inDemo(demo.updateFolder(3, { name: long }))).name).toBe(long.slice(0, 30));
  expect((await inDemo(demo.updateFolder(3, { name: '  ' }))).name).toBe(long.slice(0, 30));
  await inDemo(demo.deleteFolder(1));
  expect((await inDemo(demo.folders())).map(({ id }) => id)).toEqual([2, 3]);
  expect(demo.pro.foldersV).toBe(before + 4);
});

test.each([
  ['bak: www.a.example/x', 'a.example', 'a.example'],
  [`https://${PRODUCT_DOMAIN}/fiyat`, PRODUCT_DOMAIN, 'Mirelo — işletmeniz için hepsi bir arada'],
])('a link is previewed: %s', async (text, site, title) => {
  expect(await inDemo(demo.linkPreview(text))).toMatchObject({ site, title, status: 'ready' });
});

test('a shared card leads to the record that it shows', async () => {
  const [approved, waiting] = DEMO_CARDS.material_request;
  for (const { ref_id, status, subtitle } of [approved!, waiting!]) {
    const request = await inDemo(demo.materialRequest(ref_id));
    expect(request.status_label).toBe(status?.label);
    expect(`${request.branch.name} · ${request.items.length} kalem`).toBe(subtitle);
  }
  const closing = await inDemo(demo.zReport(DEMO_CARDS.z_report[0]!.ref_id));
  expect(closing).toMatchObject({ z_no: 212, branch: { name: FIRST_BRANCH.name }, net: 11_020, receipts: 80 });
  // Another branch's request stays closed to whoever works in this one.
  await inDemo(demo.login('kasa@a.example', 'x', device));
  await expect(inDemo(demo.materialRequest(waiting!.ref_id))).rejects.toMatchObject({ status: 404 });
});

test('notes to oneself have one conversation', async () => {
  await inDemo(demo.selfChat());
  const { id, conversations } = await inDemo(demo.selfChat());
  expect([id, conversations?.filter(({ kind }) => kind === 'self').length]).toEqual([90, 1]);
  expect((await inDemo(demo.messages(90))).messages).toHaveLength(1);
});

test('a personal account finds its own people, and a new one nobody', async () => {
  await inDemo(demo.folders());
  await inDemo(demo.login('kisisel@a.example', 'x', device));
  expect(await listed()).toEqual([1, 7, 8, 6]);
  expect(await inDemo(demo.pins(8))).toMatchObject([{ message_id: 802, preview: '📊 Bu ayın kitabı hangisi olsun?' }]);
  expect(await inDemo(demo.folders())).toEqual([]);
  expect(await inDemo(demo.createFolder({ name: 'Kitap', conversation_ids: [8], include: [] }))).toMatchObject({
    id: 3,
  });
  expect((await inDemo(demo.conversation(8))).cards_allowed).toBe(false);
  expect((await inDemo(demo.chatConfig())).pro).toMatchObject({ cards: [], kio: { business_enabled: null } });

  const form = { name: 'Can Ak', email: 'can@a.example', password: 'gizli-parola-1', accept_terms: true } as const;
  await inDemo(demo.register({ ...form, password_confirmation: form.password, username: 'can.ak' }, device));
  expect(await listed()).toEqual([]);
  expect([await demo.openSupport(), await demo.openSupport(), await listed()]).toEqual([1, 1, [1]]);
});

test('colleagues can be mentioned by the names that the team knows', async () => {
  const { people, everyone } = await inDemo(demo.mentionable(4, '@ŞENER'));
  expect([people, everyone]).toEqual([[{ id: CHEF.id, name: CHEF.name, username: CHEF.handle, avatar: null }], true]);
  const text = `@${CHEF.handle} @kimse @herkes bugün erken açalım`;
  expect(await inDemo(demo.send(4, { client_id: 'm', body: text }))).toMatchObject({
    mentions: [{ id: CHEF.id, username: CHEF.handle, name: CHEF.name }],
    mention_all: true,
  });
});

import type { Page } from '@playwright/test';
import { demoBadge } from '@/demo/people/badgeCatalog';
import type { TestServer } from '../server/testServer.ts';
import { APP, expect, openSignedOut, test } from './fixtures.ts';
import { HOLD } from './parts.ts';
import { ROUTES, routeOf } from './routes.ts';
import { scaleLetters, textFaults } from './textFaults.ts';

// The narrowest phone, and what its owner may have chosen for letters.
test.use({ viewport: { width: 320, height: 640 }, isMobile: true });
const LETTERS = [1, 1.15, 1.3, 2];

/** 70 letters without a place to break. */
const LONG = 'Muvaffakiyetsizleştiricileştiriveremeyebileceklerimizdenmişsinizcesine';

/** Cards of the landing page that lie over one another on purpose. */
const PICTURES = `[aria-label="Mirelo'dan görüntüler"]`;

/** An address, and a text that stands there once everything has been loaded. A new screen joins with its line. */
type Screen = [address: string, ready: string | RegExp];

const SIGNED_OUT: Screen[] = [
  ['/karsilama', 'Konuş, buluş,'],
  ['/yol-bireysel', 'Kendim için'],
  ['/yol-isletme', 'İşletmem için'],
  ['/tanitim', 'Ekibinle anında konuş'],
  ['/kullanim', 'Hangi dünyada devam etmek istiyorsun?'],
  ['/giris', 'Tekrar hoş geldin'],
  ['/kayit', 'Hesabını aç'],
  ['/dogrulama?email=ayse@mirelo.test', /doğrulama uygulamasındaki/],
  ['/sunucu', 'Kaydet ve dene'],
];

type Ids = ReturnType<typeof nameEverythingLong>;

const PRIVATE = ({ direct, friend }: Ids): Screen[] => [
  ['/mesajlar', 'Akşam kahveye var mısın?'],
  [`/sohbet-bilgi/${direct}`, 'Engelle'],
  ['/istekler', LONG],
  ['/yeni-sohbet', 'Arkadaşlarını bul'],
  ['/yeni-grup', LONG],
  [`/kisi/${friend}`, 'Mesaj yaz'],
  ['/hosgeldin', /^Hoş geldin, /],
  ['/ayarlar', 'Çıkış yap'],
  ['/profil', 'GİZLİLİK'],
  ['/rozetlerim', 'KAZANILABİLECEKLER'],
  ['/bildirimlerim', /^İncelendi ve gerekli/],
  [`/bildir?t=user&u=${friend}&ad=${LONG}`, 'Diğer'],
  ['/hesap-sil', 'Vazgeç'],
];

const COLLEAGUES = ({ team, message, colleague }: Ids): Screen[] => [
  ['/mesajlar', LONG],
  [`/sohbet/${team}`, LONG],
  [`/sohbet-bilgi/${team}`, 'Üye ekle'],
  [`/sohbet-medya/${team}`, 'Fotoğraf yok'],
  [`/ilet?conv=${team}&ids=${message}`, LONG],
  [`/gorenler?conv=${team}&mid=${message}`, /^OKUDU/],
  ['/kaydedilenler', LONG],
  ['/bahsetmeler', LONG],
  ['/mesaj-ara?q=muvaf', LONG],
  ['/zamanlanmis', LONG],
  ['/klasor', LONG],
  ['/yeni-sohbet', LONG],
  ['/yeni-grup', LONG],
  ['/istekler', LONG],
  [`/kisi/${colleague}`, 'Mesaj yaz'],
  [`/grup-arama/${team}`, 'Sesli grup araması başlat'],
  [`/izle/${team}`, /KİŞİ$/],
];

const BUSINESS = ({ product }: Ids): Screen[] => [
  ['/ayarlar', 'Çıkış yap'],
  ['/cihazlar', /bu cihaz/],
  ['/hesap-sil', 'Geri dön'],
  ['/', 'Sadakat'],
  ['/islemler', 'Bildirim ayarları'],
  ['/gelen-kutusu', /yetkinizdeki işler/],
  ['/raporlar', 'NET SATIŞ'],
  ['/z-raporlari', /^Kapanış/],
  ['/z/3399', 'Z RAPORU'],
  ['/kazanc', 'Getirdiği satış'],
  ['/vardiya', 'PUANTAJ'],
  ['/vardiya-notlari', 'Halledildi'],
  [`/vardiya-notu?branch=3&sube=${LONG}`, 'Baştan'],
  ['/kampanyalar', 'Öğle mutlu saati'],
  ['/musteri', 'Telefon numarası'],
  ['/stok', LONG],
  [`/stok/${product}`, 'SON HAREKETLER'],
  ['/talepler?durum=all', /kalem$/],
  ['/talepler/124', 'GEÇMİŞ'],
  ['/yeni-talep', 'Not (isteğe bağlı)'],
];

const RESTAURANT: Screen[] = [
  ['/garson/A1', 'Flat White'],
  ['/menu', /^Yakında biter/],
  ['/menu-kur', 'Kontrol et'],
  ['/garson', 'Salon planı'],
  ['/salon', /SERVİSİ$/],
  ['/garson-cagrilari', 'Geldim'],
  ['/hesap-bol/A1', /^Kasaya ilet/],
  ['/mutfak', /AÇIK FİŞ$/],
];

/** Under a long name. */
const SETTINGS: Screen[] = [
  ['/ayarlar', 'Çıkış yap'],
  ['/bildirimler', LONG],
  ['/bildirim-ayarlari', 'Şüpheli işlemler'],
  ['/bildirim-izni', 'Şimdi değil'],
  ['/bildirim-sesleri', /^Telefonun sessiz/],
  ['/hata-kayitlari', 'Kayıt yok'],
];

/** A new post with its pickers, and two places: an area, and one that nobody has posted from. */
const POSTING = (post: number, [area, nowhere]: number[]): Screen[] => [
  ['/topluluk/yeni', 'Taslağa kaydet'],
  ['/topluluk/konum', LONG],
  ['/topluluk/sarki', /^Şarkı gönderide/],
  ['/topluluk/taslaklar', 'Yayınla'],
  [`/topluluk/duzenle?post=${post}`, /^Fotoğraflar değiştirilemez/],
  [`/topluluk/yer/${area}`, 'Burada paylaş'],
  [`/topluluk/yer/${nowhere}`, /^Burada henüz/],
];

/** Under the name that is long there, too. */
const COMMUNITY = (longest: string, posts: number[]): Screen[] => [
  ['/topluluk', 'Takip istekleri'],
  ...posts.map((id): Screen => [`/topluluk/p/${id}`, 'Yorumları gör ve yaz']),
  ['/topluluk/u/deniz', 'Kaydedilenler'],
  [`/topluluk/u/${longest}`, 'Takiptesin'],
  ['/topluluk/u/gizem', 'Bu hesap gizli'],
  ['/topluluk/bildirimler', 'Gör'],
  ['/topluluk/istekler', 'Onayla'],
  ['/topluluk/kisiler?tur=takipciler&u=deniz', 'Gizli hesap'],
  ['/topluluk/kisiler?tur=takip&u=deniz', LONG],
  [`/topluluk/yorumlar/${posts[0]}`, LONG],
  [`/topluluk/gonder?post=${posts[0]}`, LONG],
  ['/topluluk/kaydedilenler', /^Muvaffakiyet/],
  ['/topluluk/ara', 'Toplulukta ara'],
  ['/topluluk/etiket/moda', '#moda'],
  ['/topluluk/etiket/yokki', 'Bu etiketle paylaş'],
  ['/topluluk/isletme/moda-kahve', 'Doğrulanmış işletme'],
  ['/topluluk/isletme/kadikoy-firin', 'Henüz duyuru yok'],
  ['/topluluk/isletme/yok', 'Akışa dön'],
  ['/topluluk/ayarlar', 'Bildirimlerim'],
  ['/hesap', 'Çıkış yap'],
];

/** In the demo: the test server has neither. */
const DEMO: Screen[] = [['/kio', 'Merhaba, ben Kio']];
const PLATFORM: Screen[] = [['/isletme-sec', 'Ada Balıkçısı']];

const BUSINESS_DAY: Screen[] = [
  ['/', 'Bugünkü ciro'],
  ['/islemler', /^Tümünü gör/],
  ['/gelen-kutusu', /iş bekliyor/],
  ['/raporlar', 'NET SATIŞ'],
  ['/z-raporlari', /^Z \d+ · /],
];

const SPACES = ({
  space,
  event,
  code,
  room,
  gallery,
  board,
  topics,
  thread,
}: ReturnType<typeof nameSpaceLong>): Screen[] => [
  ['/alan/kur', 'Devam'],
  [`/alan/${space}`, /^Tüm odalar/],
  [`/alan/odalar/${space}`, /^Oda oluştur/],
  [`/alan/oda/${room}`, 'Kim geliyor?'],
  [`/alan/oda/${gallery}`, 'Fotoğraf ya da video yükle'],
  [`/alan/oda/${board}`, LONG],
  [`/alan/oda/${topics}`, LONG],
  [`/izle/${-topics!}?ad=${LONG}`, /izliyor$/],
  [`/alan/sekillendir/${room}`, 'Odaya özel tepkiler'],
  [`/alan/oda/${room}?konu=${thread}`, 'Ben gelirim'],
  [`/alan/bulusma/${event}`, 'Gelemem'],
  [`/alan/botlar/${space}`, 'HAFTANIN BOTU'],
  [`/alan/bot-atolye/${space}`, '+ Blok ekle'],
  [`/t/${code}`, 'Topluluğa git'],
];

/** A Saturday, which has a long name, and is never today or tomorrow. */
function someSaturday(now: number): string {
  const day = new Date(now);
  day.setUTCHours(12);
  day.setUTCDate(day.getUTCDate() + 3 + ((10 - day.getUTCDay()) % 7));
  return day.toISOString();
}

/** A space with a long word wherever somebody can write one. */
function nameSpaceLong({ spaces, space, people, world, watching, url }: TestServer) {
  const { mert } = people;
  space.name = LONG;
  space.about = LONG;
  mert.name = LONG;
  const rooms = spaces.roomsOf(space);
  for (const room of rooms) room.name = LONG;
  spaces.add(rooms[1]!, { userId: mert.id, body: LONG });
  const gallery = rooms.find(({ format }) => format === 'gallery')!;
  gallery.widgets = [{ type: 'countdown', title: LONG, at: someSaturday(world.tick()) }];
  for (const type of ['image/png', 'video/mp4']) {
    const file = { id: world.nextId(), bytes: new Uint8Array(), mime: type, name: 'klip' };
    spaces.add(gallery, { userId: mert.id, kind: 'clip', body: LONG, file, durationMs: 61_000 });
  }
  const voice = rooms.find(({ format }) => format === 'voice')!;
  const [board, topics] = (['board', 'topics'] as const).map((format) => {
    const room = spaces.addRoom(space, LONG, format);
    spaces.add(room, { userId: mert.id, body: LONG });
    return room.id;
  });
  const place = { account: mert, key: -topics!, admin: false };
  const film = `${url}/film/${encodeURIComponent(LONG)}.webm`;
  watching.start(place, film, 'host');
  watching.control(place, { action: 'queue_add', url: film });
  voice.widgets = [
    { type: 'countdown', title: LONG, at: someSaturday(world.tick()) },
    { type: 'leaderboard', title: LONG, rows: [{ name: LONG, score: 1200 }] },
  ];
  const poll = { labels: [LONG, 'Cuma'], votes: new Map([[mert.id, 0]]) };
  spaces.add(voice, { userId: mert.id, kind: 'poll', body: LONG, poll });
  const thread = spaces.add(voice, {
    userId: mert.id,
    body: 'Kim geliyor?',
    reactions: new Map([['🔥', new Set([1])]]),
  });
  spaces.add(voice, { userId: mert.id, body: 'Ben gelirim', parentId: thread.id });
  const event = {
    ...{ id: world.nextId(), spaceId: space.id, hostId: mert.id, title: LONG, ends_at: null, capacity: 20 },
    ...{ place_name: LONG, place_detail: LONG, note: LONG, answers: new Map([[mert.id, 'going' as const]]) },
    starts_at: new Date(world.tick() - 60_000).toISOString(),
  };
  spaces.events.set(event.id, event);
  const { code } = spaces.invite({ account: mert, space, member: space.members.get(mert.id)! });
  return {
    space: space.id,
    event: event.id,
    code,
    room: voice.id,
    gallery: gallery.id,
    board,
    topics,
    thread: thread.id,
  };
}

function nameEverythingLong(server: TestServer) {
  const { world, people, team } = server;
  const { ayse, mert, deniz, ece } = people;
  const product = server.stockUp([`A${LONG}`]);
  mert.name = LONG;
  ece.name = LONG;
  const group = world.conversationOf(ayse.id, team).conversation;
  group.title = LONG;
  server.notify(mert, { type: 'stock', title: LONG, message: LONG });
  const film = `${server.url}/film/${encodeURIComponent(LONG)}.webm`;
  server.watching.start({ account: mert, key: team, admin: false }, film, 'host');
  const says = { type: 'text', userId: mert.id, body: `@ayse ${LONG}`, savedBy: new Set([ayse.id]) } as const;
  const message = world.addMessage(group, says).id;
  world.addMessage(group, {
    type: 'poll',
    userId: mert.id,
    poll: {
      id: world.nextId(),
      question: LONG,
      options: [LONG, 'Gelemiyorum'].map((text) => ({ id: world.nextId(), text })),
      multiple: false,
      anonymous: false,
      votes: new Map([[mert.id, []]]),
      closedAt: null,
    },
  });
  deniz.badges.push(demoBadge('veteran', { level: 2 }), demoBadge('community_founder', { label: LONG }));
  deniz.badgeChoice.showcase = ['community_founder', 'veteran'];
  deniz.choices.display_name = LONG.slice(0, 40);
  const direct = world.addConversation('direct_x', '', deniz.id, [deniz.id, ece.id]);
  world.addMessage(direct, { type: 'text', userId: ece.id, body: 'Akşam kahveye var mısın?' });
  for (const [from, to] of [
    [mert.id, deniz.id],
    [deniz.id, ayse.id],
  ] as const) {
    world.requests.push({
      id: world.nextId(),
      from,
      to,
      message: LONG,
      createdAt: world.tick(),
      status: 'pending',
    });
  }
  world.scheduled.push({
    id: world.nextId(),
    userId: ayse.id,
    conversation_id: team,
    body: LONG,
    send_at: '2030-01-01T09:00:00Z',
    silent: true,
    status: 'pending',
    error: null,
  });
  return { team, message, direct: direct.id, friend: ece.id, colleague: mert.id, product };
}

async function expectReadable(page: Page, origin: string, screens: Screen[]): Promise<void> {
  for (const [address, ready] of screens) {
    await page.goto(origin + address);
    await expect(page.getByText(ready).filter({ visible: true }).first(), address).toBeAttached();
    await expectReadableNow(page, address);
  }
}

async function expectReadableNow(page: Page, name: string): Promise<void> {
  for (const letters of LETTERS) {
    await expect
      .configure({ soft: true, timeout: 2000 })
      .poll(() => textFaults(page, letters, PICTURES), `${name} with letters of ${Math.round(100 * letters)} %`)
      .toEqual([]);
  }
}

/** A call is read in a test of its own; the others have no words. */
const NOT_LISTED = ['arama/[id]', 'destek', 'gorsel'];

test('every screen has its line here', () => {
  const ids = { team: 1, message: 1, direct: 1, friend: 1, colleague: 1, product: 1 };
  const space = { space: 1, event: 1, code: 'abcdef12', room: 1, gallery: 1, board: 1, topics: 1, thread: 1 };
  const listed = [
    ...[SIGNED_OUT, PRIVATE(ids), COLLEAGUES(ids), BUSINESS(ids), RESTAURANT, SETTINGS, DEMO, PLATFORM],
    ...[POSTING(1, [1, 1]), COMMUNITY('uzun', [1]), BUSINESS_DAY, SPACES(space)],
  ].flatMap((screens) => screens.map(([address]) => routeOf(address)));
  expect(ROUTES.filter((route) => ![...listed, ...NOT_LISTED].includes(route))).toEqual([]);
});

test('signed out, every text can be read on a small phone in large letters', async ({ page, server }) => {
  await scaleLetters(page, APP);
  await openSignedOut(page, server);
  await expectReadable(page, server.url, SIGNED_OUT);
});

test('a private person reads every text there, too', async ({ openAs, server }) => {
  const ids = nameEverythingLong(server);
  const { deniz, mert } = server.people;
  deniz.blocked.add(mert.id);
  const page = await openAs(deniz);
  await scaleLetters(page, APP);
  await expectReadable(page, server.url, PRIVATE(ids));
});

test('and a member of the community', async ({ openAs, server }) => {
  test.slow();
  const { uzun, kaan } = server.openCommunity();
  nameEverythingLong(server);
  kaan.name = LONG;
  // Their posts are among those that are read.
  server.people.deniz.blocked.clear();
  const { posts } = server.community;
  Object.assign(server.community.addComment(posts[0]!, uzun.id, LONG, null), { likes: new Set([uzun.id]) });
  // With comments, a long word as name and text, a long song, and under review.
  const shown = posts.filter(
    (post) => post === posts[0] || post.authorId === uzun.id || post.music?.title === LONG || post.status === 'hidden',
  );
  const ids = shown.map(({ id }) => id);
  const page = await openAs(server.people.deniz);
  await scaleLetters(page, APP);
  await expectReadable(page, server.url, COMMUNITY(uzun.username, ids));
});

test('so does whoever writes a post', async ({ openAs, server }) => {
  server.openCommunity();
  const { posts, places } = server.community;
  const ids = ['Kadıköy', LONG].map((name) => [...places.values()].find((one) => one.name === name)!.id);
  const page = await openAs(server.people.deniz);
  await scaleLetters(page, APP);
  await expectReadable(page, server.url, POSTING(posts[0]!.id, ids));
});

test('whatever somebody is called, they read their settings and notifications', async ({ openAs, server }) => {
  nameEverythingLong(server);
  const page = await openAs(server.people.mert, '/ayarlar');
  await scaleLetters(page, APP);
  await expectReadable(page, server.url, SETTINGS);
});

test('and a member of a space', async ({ openAs, server }) => {
  const ids = nameSpaceLong(server);
  const page = await openAs(server.people.deniz);
  await scaleLetters(page, APP);
  await expectReadable(page, server.url, SPACES(ids));
  const panel = async (path: string, opener: RegExp) => {
    await page.goto(server.url + path);
    await page.getByRole('button', { name: opener }).click();
    await expect(page.getByRole('dialog')).toBeVisible();
    await expect
      .configure({ soft: true, timeout: 2000 })
      .poll(async () => (await textFaults(page, 2, PICTURES)).filter((fault) => !fault.startsWith('over')), path)
      .toEqual([]);
  };
  await panel(`/alan/odalar/${ids.space}`, /^Oda oluştur/);
  await panel(`/alan/bot-atolye/${ids.space}`, /^NE ZAMAN/);
  await panel(`/alan/sekillendir/${ids.room}`, /^Özel renk/);
});

test('so does somebody of a business', async ({ openAs, server }) => {
  const ids = nameEverythingLong(server);
  const page = await openAs(server.people.ayse);
  await scaleLetters(page, APP);
  await expectReadable(page, server.url, BUSINESS(ids));
});

test('and whoever serves its guests', async ({ openAs, server }) => {
  nameEverythingLong(server);
  const page = await openAs(server.people.ayse);
  await scaleLetters(page, APP);
  await expectReadable(page, server.url, RESTAURANT);
});

test('also in conversations with colleagues', async ({ openAs, server }) => {
  const ids = nameEverythingLong(server);
  const page = await openAs(server.people.ayse);
  await scaleLetters(page, APP);
  await expectReadable(page, server.url, COLLEAGUES(ids));
  // A long name leaves room for the sign behind it.
  await page.goto(`${server.url}/zamanlanmis`);
  await expect(page.getByText('›', { exact: true })).toBeInViewport({ ratio: 1 });
});

test('panels hold large letters, and so does the lock screen', async ({ openAs, server }) => {
  const ids = nameEverythingLong(server);
  const page = await openAs(server.people.ayse, '/mesajlar');
  await scaleLetters(page, APP);
  await page.reload();
  const readable = (name: string) =>
    expect
      .configure({ soft: true, timeout: 2000 })
      // A panel lies over the texts of the page.
      .poll(async () => (await textFaults(page, 2, PICTURES)).filter((fault) => !fault.startsWith('over')), name)
      .toEqual([]);
  await page.getByRole('button', { name: new RegExp(`^${LONG}`) }).press('Shift+F10');
  await expect(page.getByRole('dialog')).toBeVisible();
  await readable('menu');
  await page.goto(`${server.url}/sohbet/${ids.team}`);
  await page.getByRole('button', { name: 'Ek ekle' }).click();
  await expect(page.getByRole('dialog')).toBeVisible();
  await readable('attachments');
  await page.reload();
  await page.getByText('Gelemiyorum').click(HOLD);
  await expect(page.getByRole('button', { name: '🙏 tepkisi' })).toBeInViewport({ ratio: 1 });
  await readable("a message's menu");
  await page.reload();
  await page.getByRole('button', { name: 'Emoji ve çıkartmalar' }).click();
  await expect(page.getByRole('button', { name: 'Yüzler' })).toBeInViewport({ ratio: 1 });
  await expectReadableNow(page, 'emoji');

  await page.goto(`${server.url}/grup-arama/${ids.team}`);
  await page.getByRole('button', { name: 'Sesli grup araması başlat' }).click();
  await expect(page.getByText(/^1 kişi/)).toBeVisible();
  await page.getByRole('button', { name: 'Mikrofon' }).click();
  await readable('group call');

  const error = { code: 'upgrade_required', message: `${LONG} Bu sürüm artık desteklenmiyor. Lütfen güncelleyin.` };
  server.script({ path: /./, answer: { status: 426, body: { error } } });
  await page.reload();
  await expect(page.getByText('Güncelleme gerekli')).toBeVisible();
  await readable('lock screen');
});

test('and whoever looks at the business itself', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse);
  await scaleLetters(page, APP);
  await expectReadable(page, server.url, BUSINESS_DAY);
});

test('and of more than a milliard', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse);
  await scaleLetters(page, APP);
  await page.route(/\/reports\/(today|sales)(\?|$)/, async (route) => {
    const text = await (await route.fetch()).text();
    const body = text.replaceAll(/"(net|gross|amount|total|card|cash)":(\d+)/g, '"$1":1234567$2');
    return route.fulfill({ contentType: 'application/json', body });
  });
  await expectReadable(page, server.url, [
    ['/', 'Bugünkü ciro'],
    ['/raporlar', 'NET SATIŞ'],
  ]);
  await expect(page.getByText(/^\d+\.\d{3}\.\d{3}\.\d{3},\d\d ₺$/).first()).toBeAttached();
});

test('also what only the demo has', async ({ openDemo, page, server }) => {
  await scaleLetters(page, APP);
  await openDemo('/', 'platform');
  await expectReadable(page, server.url, PLATFORM);
  await openDemo('/');
  await expectReadable(page, server.url, DEMO);
  await openDemo('/sohbet-bilgi/7', 'kisisel');
  await page.getByRole('button', { name: 'Ara', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Bitir' })).toBeVisible();
  await expectReadableNow(page, 'a call');
});

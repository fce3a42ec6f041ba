// Everybody taps their way to every screen of theirs, and nothing breaks there. `letters.spec.ts` reads the screens.
import type { Page } from '@playwright/test';
import type { Role } from '@/api/records/session';
import { expect, openSignedOut, test } from './fixtures.ts';
import { ROUTES, routeOf } from './routes.ts';
import { expectScreen, listen, routesOf, type Stop, to, walk, walkTabs } from './walk.ts';

// Traces of so many taps would cost more than the taps.
test.use({ viewport: { width: 320, height: 640 }, isMobile: true, trace: 'off', actionTimeout: 10_000 });
// Five minutes for each test, as a single one may walk through dozens of screens.
test.describe.configure({ timeout: 300_000 });

/**
 * The stops of a conversation, nested as they are reached: each lies behind the one that encloses
 * it. A list of labels, as for 'bildir', means several taps in a row. The name is matched only at
 * the start, because the label of a conversation may go on after it.
 */
const conversationWith = (name: string) =>
  to(
    'sohbet/[id]',
    new RegExp(`^${name}`),
    to(
      'sohbet-bilgi/[id]',
      `${name} sohbet bilgisi`,
      to('kisi/[id]', 'Profil', to('bildir', ['Diğer seçenekler', 'Bildir'])),
      to('sohbet-medya/[id]', /^Medya, /),
      to('zamanlanmis', /^Zamanlanmış mesajlar/),
    ),
    to('arama/[id]', 'Sesli ara'),
  );

const NEW_CHAT = to('yeni-sohbet', 'Yeni sohbet', to('yeni-grup', /^Yeni grup oluştur/));
const SETTINGS = [
  to('profil', /^Profil ve gizlilik/, to('rozetlerim', /^Rozetlerim/)),
  to('cihazlar', /^Oturumlar ve cihazlar/),
  to('bildirimlerim', /^Bildirimlerim/),
  to('bildirim-ayarlari', /^Bildirim ayarları/),
  to('bildirim-izni', /^Bildirim izni/),
  to('hata-kayitlari', /^Hata kayıtları/),
];
/**
 * Only private people can delete their account in the app; business accounts are told to use their
 * panel.
 */
const PRIVATE_SETTINGS = [...SETTINGS, to('hesap-sil', /^Hesabımı sil/)];

/**
 * What lies behind the 'Daha' tab. Labels with a count have to match with and without it: the
 * pattern for 'stok/index' takes 'Stok' as well as 'Stok, 3 bekleyen', but nothing else that
 * starts with 'Stok'.
 */
const WORK = [
  to('gelen-kutusu', 'Gelen kutusu'),
  to('yeni-talep', 'Yeni talep'),
  to('kazanc', 'Mirelo ne kazandırdı'),
  to('kio', 'Kio asistan'),
  to('garson/index', 'Garson modu', to('garson/[code]', 'Masa A1, dolu'), to('vardiya-notu', 'Vardiya notu')),
  to('mutfak', 'Mutfak ekranı'),
  to('menu', 'Menü', to('menu-kur', 'Menüyü fotoğraftan ekle')),
  to('raporlar', 'Raporlar'),
  to('z-raporlari', 'Z raporları', to('z/[id]', /^Z \d+, /)),
  to('stok/index', /^Stok(, \d+ bekleyen)?$/, to('stok/[id]', /^Avokado, /)),
  to('talepler/index', /^Malzeme talepleri(, \d+ bekleyen)?$/, to('talepler/[id]', /^Talep #/)),
  to('garson-cagrilari', /^Garson çağrıları/),
  to('vardiya', 'Vardiya'),
  to('vardiya-notlari', 'Vardiya notları'),
  to('kampanyalar', 'Kampanyalar'),
  to('musteri', 'Müşteri sorgula'),
];

/** The tab with all of somebody's work. What lies behind it, the owner has seen. */
const workOf = (...routes: string[]) =>
  to(
    'islemler',
    'Daha',
    ...WORK.filter(({ route }) => routes.includes(route)).map(({ route, taps }) => to(route, taps)),
  );

/**
 * The colleague and the group are passed in because the demo and the server hold different
 * conversations: the demo leads to a shared photo, the server to a group call.
 */
const OWNER = (colleague: string, group: Stop) => [
  to('index', 'Bugün', to('bildirimler', /^Bildirimler/), to('ayarlar', 'Profil ve ayarlar', ...SETTINGS)),
  to('salon', 'Salon', to('hesap-bol/[code]', ['Masa A1, dolu', 'Hesabı böl'])),
  to(
    'mesajlar',
    'Sohbet',
    to('mesaj-ara', 'Mesajlarda ara'),
    NEW_CHAT,
    to('klasor', 'Yeni klasör'),
    to('kaydedilenler', 'Kaydedilenler'),
    to('bahsetmeler', /^Bahsetmeler/),
    conversationWith(colleague),
    group,
  ),
  to('islemler', 'Daha', ...WORK),
];

/**
 * The photo lies four screens deep: conversation, its details, their media, and then the picture
 * itself.
 */
const SHARED_PHOTO = to(
  'sohbet/[id]',
  /^Moda Şubesi/,
  to(
    'sohbet-bilgi/[id]',
    'Moda Şubesi sohbet bilgisi',
    to('sohbet-medya/[id]', /^Medya, /, to('gorsel', /^Fotoğraf, /)),
  ),
);
/** The demo has no group calls. */
const GROUP_CALL = to('sohbet/[id]', /^Moda ekibi/, to('grup-arama/[conv]', 'Sesli grup araması'));

const [TODAY, CHAT] = [to('index', 'Bugün'), to('mesajlar', 'Sohbet')];
/**
 * These have to be spelt as in WORK. workOf picks from WORK by route, so an unknown one would drop
 * out silently and its screen would not be walked. The order of the walk is also that of WORK, not
 * of this list.
 */
const IN_THE_KITCHEN = ['gelen-kutusu', 'yeni-talep', 'mutfak', 'stok/index', 'talepler/index'];
const AT_THE_TILL = ['garson/index', 'menu', 'raporlar', 'z-raporlari', 'garson-cagrilari', 'vardiya', 'musteri'];
const STAFF = [TODAY, CHAT, workOf(...IN_THE_KITCHEN)];
const PLATFORM = [
  to('index', 'Bugün', to('isletme-sec', 'İşletme seç')),
  to('mesajlar', 'Sohbet', to('destek', 'Kullanıcı ara')),
  to('islemler', 'Daha'),
];
/**
 * The last entry is given only where the server shows a role something else than the demo does.
 * 'personel' needs it: on the server there is also the 'Salon' tab and the waiter's mode.
 */
const OTHERS: [login: string, role: Role, demo: Stop[], server?: Stop[]][] = [
  ['kasa', 'cashier', [TODAY, to('salon', 'Salon'), CHAT, workOf(...IN_THE_KITCHEN, ...AT_THE_TILL)]],
  ['mutfak', 'kitchen', STAFF],
  ['personel', 'staff', STAFF, [TODAY, to('salon', 'Salon'), CHAT, workOf(...IN_THE_KITCHEN, 'garson/index')]],
  ['izleyici', 'viewer', [TODAY, CHAT, workOf('stok/index', 'talepler/index', 'vardiya')]],
  ['platform', 'super-admin', PLATFORM],
];

/**
 * Used twice: behind the community of a member, and from the space itself in the demo.
 */
const SPACE = [
  to('alan/botlar/[id]', 'Botlar', to('alan/bot-atolye/[id]', /^Kendi botunu yap/)),
  to(
    'alan/odalar/[id]',
    /^Tüm odalar/,
    to('alan/oda/[id]', /, Sohbet$/, to('alan/sekillendir/[id]', 'Odayı şekillendir')),
  ),
];

const DEMO_SPACE = [...SPACE, to('alan/bulusma/[id]', /^Oyun gecesini birlikte izliyoruz/)];

const PRIVATE = [
  to('mesajlar', 'Mesajlar', NEW_CHAT, conversationWith('@nehir.okur'), to('izle/[id]', /birlikte izliyor/)),
  to('ayarlar', 'Profil', ...PRIVATE_SETTINGS),
];

/**
 * A single post is reached in two ways. Behind Ece's profile it is somebody else's; behind
 * 'Profil' it is the member's own, and editing is walked only from there.
 */
const MEMBER = [
  to('mesajlar', 'Mesajlar', NEW_CHAT, conversationWith('Ece Şahin')),
  to(
    'topluluk',
    'Topluluk',
    to('topluluk/ara', 'Kişi ara'),
    to('topluluk/yeni', 'Gönderi paylaş', to('topluluk/konum', 'Konum ekle'), to('topluluk/sarki', 'Şarkı ekle')),
    to('topluluk/istekler', /^Takip istekleri/),
    to('alan/kur', 'Topluluk kur'),
    to('alan/[id]', 'Moda Sofrası', ...SPACE),
    to('topluluk/u/[username]', 'Ece Şahin profilini aç', to('topluluk/p/[id]', /^Gönderi: /)),
    to('topluluk/isletme/[slug]', 'Moda Kahve profilini aç'),
    to('topluluk/yer/[id]', 'Konum: Moda Sahili'),
    to('topluluk/etiket/[tag]', '#moda'),
    to('topluluk/gonder', 'Paylaş'),
    to('topluluk/yorumlar/[id]', /^Yorumlar, /),
  ),
  to('bildirimler', 'Bildirim'),
  to(
    'ayarlar',
    'Profil',
    to('hesap', 'Ayarlar', ...PRIVATE_SETTINGS),
    to('topluluk/kisiler', /takipçi$/),
    to('topluluk/p/[id]', /^Gönderi: Kendi/, to('topluluk/duzenle', ['Gönderi seçenekleri', 'Açıklamayı düzenle'])),
    to(
      'topluluk/ayarlar',
      'Profili düzenle',
      to('topluluk/kaydedilenler', /^Kaydedilenler/),
      to('topluluk/taslaklar', /^Taslaklar/),
    ),
  ),
];

/**
 * No taps lead here, since this is where a newcomer starts. The test checks its route and then
 * walks what lies behind it.
 */
const LANDING = to(
  'karsilama',
  [],
  to('yol-bireysel', /^Kendim için/),
  to('yol-isletme', /^İşletmem için/),
  to('giris', 'Giriş yap', to('kayit', 'Hesap aç')),
);

// Screens to which no tap leads, or only where somebody else has done something.

/** The first start, a long press, and a password. */
const SIGNED_OUT_ADDRESSES = ['/tanitim', '/kullanim', '/sunucu', '/dogrulama?email=ayse@mirelo.test'];
/** Two long presses, a request, and what a phone has in place of its settings. */
const OWNER_ADDRESSES = (chat: number, message: number) => [
  `/gorenler?conv=${chat}&mid=${message}`,
  `/ilet?conv=${chat}&ids=${message}`,
  '/istekler',
  '/bildirim-sesleri',
];
/** The first start, and what business people find in the community. */
const MEMBER_ADDRESSES = ['/hosgeldin', '/topluluk/bildirimler'];
/** The demo has no community that would lead to its space. */
const SPACE_ADDRESSES = ['/t/abcdef12', '/alan/1'];

/**
 * Opens each address with a full load, for screens that the walk does not reach. The page must
 * already show the app, as its address supplies the origin: '/istekler' opened from a page at
 * '/mesajlar' stays on the same host.
 */
async function visit(page: Page, addresses: string[]): Promise<void> {
  for (const address of addresses) {
    await page.goto(new URL(address, page.url()).href);
    await expectScreen(page, routeOf(address));
  }
}

// Needs no browser. It compares the routes of the app with those named by the walks and addresses,
// so a new screen fails here until somebody adds a way to it.
test('every screen is on the map', () => {
  // Only the routes count, so an empty name and the ids 1 will do. The roles in OTHERS apart from
  // PLATFORM are left out because their stops are among the owner's.
  const tapped = [OWNER('', SHARED_PHOTO), [GROUP_CALL], PLATFORM, PRIVATE, DEMO_SPACE, MEMBER, LANDING].flat();
  const opened = [SIGNED_OUT_ADDRESSES, OWNER_ADDRESSES(1, 1), MEMBER_ADDRESSES, SPACE_ADDRESSES].flat();
  const met = [...routesOf(tapped), ...opened.map(routeOf)];
  // Comparing the leftovers with an empty list makes a failure name the missing routes.
  expect(ROUTES.filter((route) => !met.includes(route))).toEqual([]);
});

test('an owner comes to every screen of the demo', async ({ openDemo }) => {
  const page = await openDemo('/mesajlar');
  // Listening starts before the first tap. The walk gets the same collection, which must still be
  // empty at the end.
  const faults = listen(page);
  await walkTabs(page, OWNER('Burak Şener', SHARED_PHOTO), faults);
  expect([...faults]).toEqual([]);
});

test('and on a server', async ({ openAs, server }) => {
  const { ayse, mert } = server.people;
  // The walk needs something to tap: a conversation under Mert's name, and an 'Avokado' in stock
  // for the stop that looks for it. The ids of the chat and the message go into the addresses
  // visited last.
  const chat = server.world.addConversation('direct', '', ayse.id, [ayse.id, mert.id]);
  const message = server.world.addMessage(chat, { type: 'text', userId: ayse.id, body: 'Geliyor musun?' });
  server.stockUp(['Avokado']);
  const page = await openAs(ayse, '/mesajlar');
  const faults = listen(page);
  await walkTabs(page, OWNER(mert.name, GROUP_CALL), faults);
  await visit(page, OWNER_ADDRESSES(chat.id, message.id));
  expect([...faults]).toEqual([]);
});

// Two tests for each role. Where no separate list for the server is given, the demo's serves for
// both.
for (const [login, role, demo, onServer = demo] of OTHERS) {
  test(`so does "${login}" of the demo`, async ({ openDemo }) => {
    const page = await openDemo('/mesajlar', login);
    const faults = listen(page);
    await walkTabs(page, demo, faults);
    expect([...faults]).toEqual([]);
  });

  test(`and "${role}" on a server`, async ({ openAs, server }) => {
    const page = await openAs(server.hire(role, 'Can Er'), '/mesajlar');
    const faults = listen(page);
    await walkTabs(page, onServer, faults);
    expect([...faults]).toEqual([]);
  });
}

test('so does a private person of the demo', async ({ openDemo }) => {
  const page = await openDemo('/mesajlar', 'kisisel');
  const faults = listen(page);
  await walkTabs(page, PRIVATE, faults);
  // The order matters: the last address visited is '/alan/1', and the walk that follows starts
  // from that space.
  await visit(page, SPACE_ADDRESSES);
  await walk(page, DEMO_SPACE, faults);
  expect([...faults]).toEqual([]);
});

test('and a member of the community', async ({ openAs, server }) => {
  server.openCommunity();
  const { deniz, ece } = server.people;
  const chat = server.world.addConversation('direct_x', '', deniz.id, [deniz.id, ece.id]);
  server.world.addMessage(chat, { type: 'text', userId: ece.id, body: 'Akşam kahveye var mısın?' });
  // The caption begins with 'Kendi', which is how the walk tells this post from those of others.
  server.community.addPost(deniz.id, { caption: 'Kendi gönderim' });
  const page = await openAs(deniz, '/mesajlar');
  const faults = listen(page);
  await walkTabs(page, MEMBER, faults);
  await visit(page, MEMBER_ADDRESSES);
  expect([...faults]).toEqual([]);
});

test('and whoever is not signed in', async ({ page, server }) => {
  await openSignedOut(page, server, { newcomer: true });
  const faults = listen(page);
  await expectScreen(page, LANDING.route);
  // The landing page is open already, so only the stops behind it are walked.
  await walk(page, LANDING.behind, faults);
  await visit(page, SIGNED_OUT_ADDRESSES);
  expect([...faults]).toEqual([]);
});

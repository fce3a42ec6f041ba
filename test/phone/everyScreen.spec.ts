// Every screen of the app, opened by its address in the phone's bundle. `e2e/allScreens.spec.ts` holds the taps that lead
// there.
import { ROUTES, routeOf } from '../e2e/routes.ts';
import { demoOf, expect, expectScreen, linkTo, memoryOf, test } from './fixtures.ts';
import { wordsIn } from './letters.ts';
import { isText } from './views.ts';

/** Each address, and what one reads there once its content has come. */
type Screens = Record<string, string>;

/**
 * Opened with the memory of `demoOf('owner')`. A text has to come from the loaded content, because
 * `expectScreen` looks for faults as soon as the text is there and the phone has settled.
 */
const OWNER: Screens = {
  '/': 'Düşük stok',
  '/salon': 'dolu',
  '/mesajlar': 'Burak Şener',
  '/islemler': 'Kio asistan',
  '/garson': 'GÖZDEN KAÇMASIN',
  '/garson/A1': 'Americano',
  '/hesap-bol/A1': 'Serpme kahvaltı',
  '/mutfak': 'Hazırlanıyor',
  '/menu': 'San Sebastian',
  '/menu-kur': 'Kontrol et',
  '/raporlar': 'NET SATIŞ',
  '/z-raporlari': 'Kasa tam',
  '/z/3399': 'Z 399',
  '/kazanc': 'Getirdiği satış',
  '/kio': 'Merhaba, ben Kio',
  '/stok': 'Avokado',
  '/stok/101': 'Kritik',
  '/talepler': '#00129',
  '/talepler/129': 'Akşam servisine somon yetişmiyor',
  '/yeni-talep': 'TALEP EDİLENLER',
  '/gelen-kutusu': 'Kritik stok',
  '/garson-cagrilari': 'Masa A3',
  '/vardiya': 'AÇIK KASALAR',
  '/vardiya-notlari': 'Mert Doğan',
  '/vardiya-notu': 'Vardiya sonu notu',
  '/kampanyalar': 'Öğle mutlu saati',
  '/musteri': 'Telefon numarası',
  '/ayarlar': 'Oturumlar ve cihazlar',
  '/profil': 'Kullanıcı adı',
  '/rozetlerim': 'Hata Avcısı',
  '/cihazlar': 'Kasa tableti',
  '/bildirimlerim': '@pelin.uysal',
  '/bildirim-ayarlari': 'Gelen ve cevapsız aramalar',
  '/bildirim-izni': 'Bildirimlere izin verin',
  '/bildirim-sesleri': 'Bildirim sesleri',
  '/bildirimler': 'Kritik stok: Somon',
  '/sohbet/3': 'Fatura-2026-0417.pdf',
  '/sohbet/4': 'Elif Tan',
  '/sohbet-bilgi/4': 'Zeynep Arslan',
  '/sohbet-medya/3': 'Fotoğraf yok',
  '/kisi/18': 'Burak Şener',
  '/isletme-sec': 'İşletme seç',
  '/mesaj-ara': 'Son 7 gün',
  '/yeni-sohbet': 'Elif Tan',
  '/yeni-grup': 'Elif Tan',
  '/klasor': 'Birebir sohbetler',
  '/kaydedilenler': 'Kendime not',
  '/bahsetmeler': 'Moda Şubesi',
  '/zamanlanmis': 'Yarın 09:00',
  '/istekler': 'Murat Ersoy',
  '/hata-kayitlari': 'Kayıt yok',
  '/arama/5': '',
  '/grup-arama/3': 'Sesli grup araması başlat',
  '/izle/3': 'Video seç',
  '/gorsel': '',
  '/destek': 'Kullanıcıya yaz',
  '/gorenler': 'Görenler',
  '/ilet': 'Hafta sonu planı',
};

/**
 * '/mesajlar' and '/ayarlar' stand in the owner's table too, with other texts: the same address
 * shows something else to a private person, so each table is opened with its own memory.
 */
const PRIVATE: Screens = {
  '/mesajlar': '@nehir.okur',
  '/ayarlar': 'Kişisel hesap',
  '/sohbet/1': 'Mirelo Destek',
  '/hesap': 'Hesabımı sil',
  '/hesap-sil': 'Bu işlem geri alınamaz',
  '/t/abcdef12': 'Kaan Demirel',
  '/alan/1': 'Gece Vardiyası',
  '/alan/botlar/1': 'SkorBot',
  '/alan/bot-atolye/1': 'Bot atölyesi',
  '/alan/odalar/1': 'Oyun önerileri',
  '/alan/oda/11': 'Oyun gecesi',
  '/alan/sekillendir/11': 'Odayı şekillendir',
  '/alan/bulusma/1': 'Nar Kahve',
  '/alan/kur': 'Ne için bir topluluk?',
};

/**
 * Nobody is signed in here, so '/' has to lead to the sign-in, where the owner's table expects the
 * home screen.
 */
const SIGNED_OUT: Screens = {
  '/': 'Giriş yap',
  '/karsilama': 'Giriş yap',
  '/giris': 'E-posta',
  '/kayit': 'Hesabını aç',
  '/yol-bireysel': 'Kendim için',
  '/yol-isletme': 'İşletmem için',
  '/tanitim': 'Atla',
  '/kullanim': 'İşletmem Var',
  '/dogrulama?email=ayse@mirelo.test': 'İki adımlı doğrulama',
  '/sunucu': 'Sunucu adresi',
};

/** The demo has no community, so its screens come from a server. */
const MEMBER: Screens = {
  '/topluluk': 'Topluluk',
  '/topluluk/ara': 'Toplulukta ara',
  '/topluluk/yeni': 'Yeni gönderi',
  '/topluluk/konum': 'Konum',
  '/topluluk/sarki': 'Şarkı',
  '/topluluk/istekler': 'Takip istekleri',
  '/topluluk/bildirimler': 'Bildirim',
  '/topluluk/ayarlar': 'Profil',
  '/topluluk/kaydedilenler': 'Kaydedilenler',
  '/topluluk/taslaklar': 'Taslaklar',
  '/topluluk/kisiler?tur=takipciler&u=deniz': 'Gizli hesap',
  '/topluluk/u/ece': 'Ece Şahin',
  '/topluluk/etiket/moda': '#moda',
  '/topluluk/isletme/{page}': 'Moda Kahve',
  '/topluluk/yer/{place}': 'Moda',
  '/topluluk/p/{post}': 'Sahilde akşam',
  '/topluluk/yorumlar/{post}': 'Yorum',
  '/topluluk/gonder?post={post}': 'Mesajlar’a gönder',
  '/topluluk/duzenle?post={own}': 'Kendi gönderim',
  '/bildir?t=post&id={post}&ad=Ece': 'Sorun nedir?',
  '/hosgeldin': 'PROFİLİNİ TAMAMLA',
};

/** Many people read a little larger, and lines then have no room to spare. */
const screen = { width: 360, letters: 1.15 };

// Keeps the tables complete: a new route without an address in one of them fails here, and the
// failure lists it. The check goes one way only, so an address that fits no route is not noticed
// by this test.
test('every screen is opened', () => {
  // The addresses of `MEMBER` still hold their placeholders here, such as `{post}`, because the
  // ids come into being only while a test runs. `routeOf` has to cope with them.
  const opened = [OWNER, PRIVATE, SIGNED_OUT, MEMBER].flatMap((screens) => Object.keys(screens).map(routeOf));
  expect(ROUTES.filter((route) => !opened.includes(route))).toEqual([]);
});

/**
 * `who` goes into the test's title and keeps titles apart where two tables share an address, as
 * the runner refuses two equal titles in a file.
 */
const people = [
  { who: 'the owner', screens: OWNER, stored: demoOf('owner') },
  { who: 'a private person', screens: PRIVATE, stored: demoOf('private') },
  { who: 'somebody signed out', screens: SIGNED_OUT, stored: { 'intro.seen.v1': '1' } },
];
// The tests are declared while the file loads, one for each address, so one broken screen does not
// hide the others.
for (const { who, screens, stored } of people) {
  for (const [address, text] of Object.entries(screens)) {
    test(`${who} opens ${address}`, async ({ startPhone }) => {
      // The link is there from the start, so the app comes up on the screen itself and no tap
      // leads to it.
      await expectScreen(await startPhone({ stored, link: linkTo(address), screen }), text);
    });
  }
}

for (const [address, text] of Object.entries(MEMBER)) {
  test(`a member of the community opens ${address}`, async ({ startPhone, server }) => {
    server.openCommunity();
    // These `people` are the accounts of the test's server and hide the list of the same name
    // above.
    const { people, community } = server;
    // The keys are the names in the placeholders. Posts are added anew for each test, while the
    // place and the page are the first that the community already holds.
    const numbers: Record<string, string | number | undefined> = {
      post: community.addPost(people.ece.id, { caption: 'Sahilde akşam #moda' }).id,
      own: community.addPost(people.deniz.id, { caption: 'Kendi gönderim' }).id,
      place: [...community.places.keys()][0],
      page: [...community.pages.keys()][0],
    };
    // With a post whose id is 7, '/topluluk/p/{post}' becomes '/topluluk/p/7'. Only the first
    // placeholder is replaced, so an address can hold one, and a name that `numbers` lacks would
    // end up as the word "undefined".
    const link = linkTo(address.replace(/\{(\w+)\}/, (_, name) => String(numbers[name])));
    // The phone belongs to `people.deniz`, who also wrote the post `own`; the address that edits a
    // post needs one of the reader's own.
    await expectScreen(await startPhone({ ...memoryOf(server, people.deniz), link, screen }), text);
  });
}

test('what is missing on the home screen is named in whole words', async ({ startPhone, server }) => {
  // Has to stand before the phone starts, because the home screen asks for the report as it opens.
  server.script({ path: '/reports/today', answer: { status: 500, body: {} } });
  const phone = await startPhone({ ...memoryOf(server, server.people.ayse), link: linkTo('/'), screen });
  await expectScreen(phone, 'Bugünkü ciro yüklenemedi');
});

/**
 * Tighter than `screen`: counted in letters of normal size, a line has 320 / 1.3 ≈ 246 of width,
 * against 360 / 1.15 ≈ 313 there.
 */
const NARROW = { width: 320, letters: 1.3 };

// The patterns are anchored at both ends, so they fit a text that holds the figure alone. The
// decimals of the weight are left open: "10,4 kg" fits as well as "10,25 kg".
for (const [address, name, figure] of [
  ['/stok', 'Domates', /^10,\d+ kg$/],
  ['/vardiya', 'Kerem Aktaş', /^17:00–01:00$/],
] as const) {
  test(`a narrow phone keeps "${name}" and its figure on the one line that holds both`, async ({ startPhone }) => {
    const phone = await startPhone({ stored: demoOf('owner'), link: linkTo(address), screen: NARROW });
    await phone.until(name);
    // Gives the top edge of the first visible text that fits. If none fits, reading `row.drawn`
    // throws and the test fails there.
    const heightOf = (text: RegExp) => {
      const row = [...phone.tree.seen()].find(({ drawn }) => isText(drawn) && text.test(wordsIn(drawn)))!;
      return phone.tree.placeOf(row.drawn.view).y;
    };
    // Tops may differ a little where name and figure have letters of different sizes. A line of
    // size 14 is 22 high here (14 × 1.3 × 1.172, rounded up), so a figure that slipped below the
    // name would be further off than 8.
    expect(Math.abs(heightOf(new RegExp(`^${name}$`)) - heightOf(figure))).toBeLessThan(8);
  });
}

test('a gallery without a neighbour is as wide as one beside another', async ({ startPhone, server }) => {
  const { space, spaces, people } = server;
  // Added before the phone starts, so the app finds the room when it first loads the space.
  spaces.addRoom(space, 'Fotoğraflar', 'gallery', 'Arşiv');
  const link = linkTo(`/alan/odalar/${space.id}`);
  const phone = await startPhone({ ...memoryOf(server, people.ayse), link, screen: NARROW });
  const alone = await phone.reach(/^Fotoğraflar/);
  // With 0 digits the two widths may differ by less than 0.5, which leaves room for rounding to
  // pixels.
  expect(alone.at.width).toBeCloseTo((await phone.reach(/^Klipler/)).at.width, 0);
});

import { expect, test } from './fixtures.ts';

// The one walk with motion on, since everything else asks for stillness. Its pictures lie in test-results/pictures,
// for people to look at; what it checks is that every screen arrives while it moves, and that nothing throws.
test.use({ contextOptions: { reducedMotion: 'no-preference' } });

const FOLDER = 'test-results/pictures';
/** Entrances and fades are over by then. */
const ARRIVED_MS = 900;

const signedOut: [path: string, text: string][] = [
  ['/karsilama', 'Kendim için'],
  ['/yol-bireysel', 'Kendim için'],
  ['/yol-isletme', 'İşletmem için'],
  ['/kayit', 'Hesabını aç'],
  ['/sunucu', 'Sunucu'],
];

const inDemo: [path: string, text: string][] = [
  ['/mesajlar', 'Moda Şubesi'],
  ['/sohbet/4', 'Mert Doğan'],
  ['/sohbet-bilgi/4', 'Burak Şener'],
  ['/sohbet-medya/4', 'Fotoğraflar'],
  ['/yeni-sohbet', 'Burak Şener'],
  ['/kaydedilenler', 'Kaydedilenler'],
  ['/kio', 'Kio'],
  ['/ayarlar', 'Çıkış yap'],
];

test('the screens arrive while everything moves', async ({ page, server, openDemo }) => {
  const thrown: string[] = [];
  page.on('pageerror', (error) => thrown.push(error.message));

  const picture = async ([path, text]: (typeof inDemo)[number]) => {
    await page.goto(server.url + path);
    await expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();
    await page.waitForTimeout(ARRIVED_MS);
    await page.screenshot({ path: `${FOLDER}/${path.slice(1).replaceAll('/', '-')}.png` });
  };
  for (const screen of signedOut) await picture(screen);
  await openDemo();
  for (const screen of inDemo) await picture(screen);

  expect(thrown).toEqual([]);
});

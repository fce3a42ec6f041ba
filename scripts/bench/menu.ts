// What a long menu costs a waiter who opens a table and looks for a product.
import { chromium, type Page } from '@playwright/test';
import { signIn } from '../../test/e2e/memory.ts';
import { TestServer } from '../../test/server/testServer.ts';
import { findChromium, provideChromium } from '../chromium.mjs';
import { APP, buildApp } from './build.ts';
import { PHONE } from './scrolling.ts';
import { least, ms, report } from './table.ts';

const SHORT = 50;
const LONG = 1000;
const ROUNDS = 12;
const FRAME_MS = 1000 / 60;

/** The longest that a table may take to open with the long menu, as a multiple of the short one. */
const OPEN_LIMIT = 1.5;
/** The longest from a typed letter to the products that it finds, in frames. */
const LETTER_LIMIT = 2;

/** One shelf holds all products, so that every one of them could be drawn. */
const catalogOf = (size: number) => ({
  categories: [{ id: '1', name: 'Hepsi' }],
  products: Array.from({ length: size }, (_, at) => ({
    id: String(at),
    name: `Fırında ürün ${at}`,
    price: 95,
    categoryId: '1',
  })),
  option_groups: [],
});

/** From the way to the table to the frame that shows its products. */
const timeOpening = (page: Page): Promise<number> =>
  page.evaluate(
    () =>
      new Promise<number>((resolve) => {
        const start = performance.now();
        const look = () => {
          const tile = document.querySelector('[aria-label^="Fırında ürün 0,"]');
          if (tile?.checkVisibility({ opacityProperty: true })) setTimeout(() => resolve(performance.now() - start));
          else requestAnimationFrame(look);
        };
        history.pushState(null, '', '/garson/A1');
        dispatchEvent(new PopStateEvent('popstate'));
        requestAnimationFrame(look);
      }),
  );

/** The work of the page between typed letters and what they find. */
const timeLetters = (page: Page): Promise<number[]> =>
  page.getByPlaceholder('Ürün ara').evaluate(async (input) => {
    const times: number[] = [];
    const write = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!;
    for (const text of ['u', 'ur', 'uru', 'urun', 'urun 4', 'urun 49', '']) {
      // The clock starts with a frame: half of the time would otherwise be the wait for the next one.
      await new Promise(requestAnimationFrame);
      const start = performance.now();
      write.call(input, text);
      input.dispatchEvent(new Event('input', { bubbles: true }));
      const painted = new MessageChannel();
      await new Promise((done) => {
        painted.port1.onmessage = done;
        requestAnimationFrame(() => painted.port2.postMessage(null));
      });
      times.push(performance.now() - start);
    }
    return times;
  });

interface Phone {
  page: Page;
  openings: number[];
  letters: number[];
}

provideChromium();
buildApp();
const browser = await chromium.launch({ executablePath: findChromium() });
const servers: TestServer[] = [];

async function phoneWith(size: number): Promise<Phone> {
  const server = new TestServer({ app: APP });
  servers.push(server);
  await server.listen();
  server.script({ path: '/waiter/catalog', answer: { body: catalogOf(size) } });
  const page = await browser.newPage(PHONE);
  await signIn(page, server, server.people.ayse, '/kio');
  return { page, openings: [], letters: [] };
}

const [few, many] = [await phoneWith(SHORT), await phoneWith(LONG)];
for (let round = 0; round <= ROUNDS; round += 1) {
  // In turns, so that a busy moment of the machine meets both.
  for (const { page, openings, letters } of [few, many]) {
    await page.bringToFront();
    await page.waitForTimeout(300);
    const opening = await timeOpening(page);
    await page.getByRole('button', { name: 'Ürün ara' }).click();
    await page.waitForTimeout(300);
    const typed = await timeLetters(page);
    await page.getByRole('button', { name: 'Kapat' }).last().click();
    await page.goBack();
    // The first round loads screen and menu.
    if (round === 0) continue;
    openings.push(opening);
    letters.push(Math.max(...typed));
  }
}
await browser.close();
for (const server of servers) await server.close();

report(
  {
    what: `opening a table, ${LONG} products`,
    figure: `${ms(least(many.openings))}, with ${SHORT}: ${ms(least(few.openings))}`,
    limit: `${OPEN_LIMIT} times`,
    ok: least(many.openings) <= OPEN_LIMIT * least(few.openings),
  },
  {
    what: `from a typed letter to its products among ${LONG}`,
    figure: `${ms(least(many.letters))}, among ${SHORT}: ${ms(least(few.letters))}`,
    limit: `${LETTER_LIMIT} frames`,
    ok: least(many.letters) <= LETTER_LIMIT * FRAME_MS,
  },
);

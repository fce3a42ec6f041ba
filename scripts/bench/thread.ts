// What a conversation's length costs, when it opens and when it scrolls.
import { chromium, type Page } from '@playwright/test';
import { signIn } from '../../test/e2e/memory.ts';
import { fillThread } from '../../test/longThread.ts';
import { TestServer } from '../../test/server/testServer.ts';
import { messageView } from '../../test/server/views.ts';
import type { Conversation } from '../../test/server/world.ts';
import { findChromium, provideChromium } from '../chromium.mjs';
import { APP } from './build.ts';
import { compareScrolling, countDropped, PHONE, servePlainRows } from './scrolling.ts';
import { least, ms, type Row, report } from './table.ts';

const LONG = 10_000;
const SHORT = 50;
const OPENINGS = 7;
const SCROLLS = 7;

/** The longest that a long thread may take to open, as a multiple of a short one. */
const OPEN_LIMIT = 1.5;

/** From the touch on the conversation's row to the frame that shows its last message. */
async function timeOpening(page: Page, title: string, last: string): Promise<number> {
  // The list draws only the rows near the screen.
  await page.getByPlaceholder('Sohbetlerde ara').filter({ visible: true }).fill(title);
  await page.evaluate((text) => {
    const result = new Promise<number>((resolve) => {
      let start = 0;
      const painted = new MessageChannel();
      painted.port1.onmessage = () => resolve(performance.now() - start);
      const look = () => {
        const list = document.querySelector('[role=log]');
        const row = [...(list?.querySelectorAll(':scope > div > div > div') ?? [])].find((one) =>
          one.textContent?.includes(text),
        );
        const isShown =
          row?.checkVisibility({ opacityProperty: true }) &&
          row.getBoundingClientRect().top < list!.getBoundingClientRect().bottom;
        if (isShown) painted.port2.postMessage(null);
        else requestAnimationFrame(look);
      };
      const begin = () => {
        start = performance.now();
        requestAnimationFrame(look);
      };
      document.addEventListener('pointerdown', begin, { capture: true, once: true });
    });
    Object.assign(window, { opening: result });
  }, last);
  await page.getByText(title, { exact: true }).first().tap();
  const time = await page.evaluate(() => (window as unknown as { opening: Promise<number> }).opening);
  await page.waitForTimeout(400);
  await page.getByRole('button', { name: 'Geri' }).click();
  await page.waitForTimeout(400);
  return time;
}

provideChromium();
const browser = await chromium.launch({ executablePath: findChromium() });
const plain = await servePlainRows();

const server = new TestServer({ app: APP });
const { world, people } = server;
const group = (title: string, messages: number): Conversation => {
  const talk = world.addConversation('group', title, people.ayse.id, [
    people.ayse.id,
    people.mert.id,
    people.zeynep.id,
  ]);
  fillThread(world, talk, messages);
  return talk;
};
/** A conversation opens for the first time only once. */
const rounds = Array.from({ length: OPENINGS + 1 }, (_, at) => ({
  short: group(`Kısa ${at}.`, SHORT),
  long: group(`Uzun ${at}.`, LONG),
}));
const held = group('Hepsi burada', LONG);
const lastOf = ({ messages }: Conversation) => messages.at(-1)!.body!;
await server.listen();

// One thread comes whole when it is scrolled, as after a long way up.
const token = server.signIn(people.ayse);
const path = `/chat/conversations/${held.id}/messages`;
const first = await fetch(`${server.url}/api/mobile/v1${path}`, { headers: { Authorization: `Bearer ${token}` } });
const messages = held.messages.map((one) => messageView(world, held, one, people.ayse.id));
const answer = { body: { ...(await first.json()), messages, has_before: false } };

const page = await browser.newPage(PHONE);
await signIn(page, server, people.ayse, '/mesajlar');

const openings = { short: [] as number[], long: [] as number[] };
for (const [turn, { short, long }] of rounds.entries()) {
  for (const [kind, talk] of Object.entries({ short, long }) as [keyof typeof openings, Conversation][]) {
    const time = await timeOpening(page, talk.title, lastOf(talk));
    // The first round warms the code up.
    if (turn > 0) openings[kind].push(time);
  }
}

server.script({ method: 'GET', path, answer });
const dropped = { long: [] as number[], longPlain: [] as number[], held: [] as number[], heldPlain: [] as number[] };
const plainPage = await browser.newPage(PHONE);
await plainPage.addInitScript(
  (texts) => Object.assign(window, { texts }),
  held.messages.map(({ body }, at) => `${at}. ${body}`),
);
for (let turn = 0; turn < SCROLLS; turn += 1) {
  for (const [kind, on, url] of [
    ['longPlain', plainPage, `${plain.url}/?paged`],
    ['long', page, `${server.url}/sohbet/${rounds[0]!.long.id}`],
    ['heldPlain', plainPage, plain.url],
    ['held', page, `${server.url}/sohbet/${held.id}`],
  ] as const) {
    await on.bringToFront();
    await on.goto(url);
    await on.getByText(lastOf(held)).first().waitFor();
    await on.waitForTimeout(1500);
    dropped[kind].push(await countDropped(on, 'up'));
  }
}
await browser.close();
await server.close();
await plain.close();

const openingOf = (what: string, many: number[], few: number[]): Row => {
  const [time, base] = [least(many), least(few)];
  return {
    what: `opening ${what}`,
    figure: `${ms(time)}, with ${SHORT}: ${ms(base)}`,
    limit: `${OPEN_LIMIT} times`,
    ok: time <= OPEN_LIMIT * base,
  };
};
report(
  openingOf(`${LONG} messages`, openings.long, openings.short),
  compareScrolling('a conversation in pages', dropped.long, dropped.longPlain),
  compareScrolling('a conversation on the phone', dropped.held, dropped.heldPlain),
);

// npm run bench:thread: what a conversation's length costs, when it opens and when it scrolls.
import { spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, writeFileSync } from 'node:fs';
import { chromium, type Page } from '@playwright/test';
import { signIn } from '../test/e2e/memory.ts';
import { fillThread } from '../test/longThread.ts';
import { TestServer } from '../test/server/testServer.ts';
import { messageView } from '../test/server/views.ts';
import type { Conversation } from '../test/server/world.ts';
import { findChromium, provideChromium } from './chromium.mjs';

const APP = process.env.MIRELO_APP ?? 'dist/web';
const PLAIN = 'dist/bench';
const LONG = 10_000;
const SHORT = 50;
const OPENINGS = 7;
const SCROLLS = 7;
const SCROLL_MS = 4000;
/** Points in a second: a quick flick through the history. */
const SPEED = 2500;
const FRAME_MS = 1000 / 60;

/** The longest that a long thread may take to open, as a multiple of a short one. */
const OPEN_LIMIT = 1.5;
/** The most frames that may be dropped, as a multiple of those of a plain list. */
const DROP_LIMIT = 1.1;

/** The fastest of several runs counts, because other processes only add time. */
const least = (values: number[]): number => Math.min(...values);
const ms = (value: number): string => `${value.toFixed(0)} ms`;

function run(command: string, ...args: string[]): void {
  const { status } = spawnSync(command, args, { stdio: 'inherit', env: { ...process.env, EXPO_OFFLINE: '1' } });
  if (status !== 0) process.exit(1);
}

function buildPlainList(): void {
  mkdirSync(PLAIN, { recursive: true });
  const output = ['--bundle-output', `${PLAIN}/plain.js`, '--assets-dest', PLAIN];
  run(
    'expo',
    'export:embed',
    '--platform',
    'web',
    '--dev',
    'false',
    '--entry-file',
    'scripts/plainList.tsx',
    ...output,
  );
  writeFileSync(
    `${PLAIN}/index.html`,
    `<!doctype html><meta name="viewport" content="width=device-width"><style>html, body, #root { height: 100%; margin: 0 }
    #root { display: flex }</style><div id="root"></div><script src="/plain.js"></script>`,
  );
}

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

/** Frames that a steady scroll towards the past misses, of those that the screen could have shown. */
const countDropped = (page: Page): Promise<number> =>
  page.evaluate(
    ({ speed, length, frameMs }) =>
      new Promise<number>((resolve) => {
        const list = [...document.querySelectorAll('div')].find(
          (one) => one.scrollHeight > one.clientHeight + 500 && getComputedStyle(one).overflowY === 'auto',
        )!;
        let [start, before, dropped] = [0, 0, 0];
        const step = (now: number) => {
          if (!start) start = now;
          else {
            dropped += Math.max(0, Math.round((now - before) / frameMs) - 1);
            // By the time that went by: a missed frame makes the next step longer, as under a finger.
            list.scrollTop -= (speed * (now - before)) / 1000;
          }
          before = now;
          if (now - start < length) requestAnimationFrame(step);
          else resolve(dropped);
        };
        requestAnimationFrame(step);
      }),
    { speed: SPEED, length: SCROLL_MS, frameMs: FRAME_MS },
  );

provideChromium();
const browser = await chromium.launch({ executablePath: findChromium() });
if (!existsSync(`${APP}/index.html`)) run('expo', 'export', '-p', 'web', '--output-dir', APP);
buildPlainList();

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
const [held, brief] = [group('Hepsi burada', LONG), group('Azı burada', SHORT)];
const lastOf = ({ messages }: Conversation) => messages.at(-1)!.body!;
await server.listen();

// One thread comes whole, so that the phone's store holds all of it. Later openings get no answer: what shows is the
// store's.
const token = server.signIn(people.ayse);
const path = `/chat/conversations/${held.id}/messages`;
const first = await fetch(`${server.url}/api/mobile/v1${path}`, { headers: { Authorization: `Bearer ${token}` } });
const messages = held.messages.map((one) => messageView(world, held, one, people.ayse.id));
const answer = { body: { ...(await first.json()), messages, has_before: false } };
server.script({ method: 'GET', path, answer, times: 1 });
server.script({ method: 'GET', path, fault: 'refuse' });

const plain = new TestServer({ app: PLAIN });
await plain.listen();

const phone = { viewport: { width: 412, height: 892 }, deviceScaleFactor: 2, hasTouch: true, locale: 'tr-TR' };
const page = await browser.newPage({ ...phone, reducedMotion: 'reduce' });
await signIn(page, server, people.ayse, '/mesajlar');

const openings = { short: [] as number[], long: [] as number[], brief: [] as number[], held: [] as number[] };
for (const [turn, { short, long }] of rounds.entries()) {
  for (const [kind, talk] of Object.entries({ short, long, brief, held }) as [keyof typeof openings, Conversation][]) {
    const time = await timeOpening(page, talk.title, lastOf(talk));
    // The first round warms the code up, and fills the store.
    if (turn > 0) openings[kind].push(time);
  }
}

server.clearScripts();
server.script({ method: 'GET', path, answer });
const dropped = { long: [] as number[], longPlain: [] as number[], held: [] as number[], heldPlain: [] as number[] };
const plainPage = await browser.newPage({ ...phone, reducedMotion: 'reduce' });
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
    dropped[kind].push(await countDropped(on));
  }
}
await browser.close();
await server.close();
await plain.close();

const frames = Math.round(SCROLL_MS / FRAME_MS);
const openingOf = (what: string, many: number[], few: number[]) => {
  const [time, base] = [least(many), least(few)];
  return { text: `opens ${what}: ${ms(time)}, with ${SHORT}: ${ms(base)}`, ok: time <= OPEN_LIMIT * base };
};
const scrollingOf = (what: string, own: number[], plainRows: number[]) => {
  const [missed, plainly] = [least(own), least(plainRows)];
  return {
    text: `scrolls ${what}: ${missed} of ${frames} frames dropped, plain rows: ${plainly}`,
    // Of nearly no dropped frames a tenth more is no measure.
    ok: missed <= Math.max(DROP_LIMIT * plainly, plainly + 1),
  };
};
const results = [
  openingOf(`${LONG} messages of the server`, openings.long, openings.short),
  openingOf(`${LONG} messages on the phone`, openings.held, openings.brief),
  scrollingOf('in pages', dropped.long, dropped.longPlain),
  scrollingOf('on the phone', dropped.held, dropped.heldPlain),
];
for (const { text, ok } of results) console.log(`${ok ? 'ok  ' : 'SLOW'} ${text}`);
console.log(JSON.stringify({ openings, dropped }));
process.exit(results.every(({ ok }) => ok) ? 0 : 1);

// What the app's start costs on a slow phone, compared with an empty page of the same framework.
import { chromium, type Page } from '@playwright/test';
import { TestServer } from '../../test/server/testServer.ts';
import { findChromium, provideChromium } from '../chromium.mjs';
import { APP, buildApp } from './build.ts';
import { buildEmptyPage } from './emptyPage.ts';
import { type Memory, measureMemory } from './memory.ts';
import { allStarts, type FirstTap, measureFirstTap, measureStart, type Sample, type Start } from './starting.ts';
import { ms, type Row, report } from './table.ts';

const ROUNDS = Number(process.env.MIRELO_ROUNDS ?? 9);
/** How long after the empty page's the first content may come, as a multiple of its time. */
const LIMIT = 1.5;
/** What the start-up animation may change: as much as two runs of the same page differ. */
const ANIMATION_LIMIT = 1.1;
const MINUTES = 60;

const sorted = (values: number[]) => values.toSorted((a, b) => a - b);
const median = (values: number[]) => sorted(values)[values.length >> 1]!;

const mb = (value: number) => `${value.toFixed(1)} MB`;
const kb = (value: number) => `${Math.round(value)} KB`;

/** One line of the table: the median and its spread, that of the base, and how they compare. */
function row(
  what: string,
  own: number[],
  base: number[],
  write: (value: number) => string,
  { limit, than = 'empty page' }: { limit?: number; than?: string } = {},
): Row {
  const times = median(own) / median(base);
  const spread = `${write(sorted(own)[0]!)} to ${write(sorted(own).at(-1)!)}`;
  return {
    what,
    figure: `${write(median(own))} (${spread}), ${than} ${write(median(base))}: ${times.toFixed(2)} times`,
    ...(limit && { limit: `${limit} times`, ok: times <= limit }),
  };
}

/**
 * An hour with the app on a clock that is moved minute by minute, so that everything that comes with time comes. In
 * each minute somebody writes, the conversation is read, and two other tabs are looked at.
 */
async function useForAnHour(page: Page, server: TestServer): Promise<void> {
  const { world, people, team } = server;
  const talk = world.conversations.get(team)!;
  for (let minute = 1; minute <= MINUTES; minute += 1) {
    const body = `${minute}. dakika`;
    world.addMessage(talk, { type: 'text', userId: people.mert.id, body });
    await page.clock.fastForward('01:00');
    await page.getByText('Moda ekibi', { exact: true }).first().tap();
    await page.getByRole('log').getByText(body, { exact: true }).waitFor();
    await page.getByRole('button', { name: 'Geri' }).click();
    for (const tab of [/^Bugün/, /^Daha/, /^Sohbet/]) await page.getByRole('tab', { name: tab }).tap();
  }
}

/** At the start, and after its use. */
async function measureUse({ phone, url, text }: Start, use: (page: Page) => Promise<void>): Promise<Memory[]> {
  const page = await phone.newPage();
  await page.clock.install();
  await page.goto(url);
  await page.getByText(text).first().waitFor();
  // The code of the other screens arrives a moment later.
  await page.waitForTimeout(10_000);
  const atStart = await measureMemory(page);
  await use(page);
  const later = await measureMemory(page);
  await page.close();
  return [atStart, later];
}

provideChromium();
buildApp();
const emptyServer = new TestServer({ app: buildEmptyPage() });
const server = new TestServer({ app: APP });
for (const one of [server, emptyServer]) {
  one.packs = true;
  await one.listen();
}
const browser = await chromium.launch({ executablePath: findChromium() });
const [empty, ...starts] = await allStarts(browser, server, emptyServer);
const samples = new Map<Start, Sample[]>([empty!, ...starts].map((start) => [start, []]));
for (let round = 0; round < ROUNDS; round += 1) {
  for (const [start, list] of samples) list.push(await measureStart(browser, start));
}
const values = (start: Start, key: keyof Sample) => samples.get(start)!.map((sample) => sample[key]);
for (const start of starts) {
  for (const [what, key, write, limit] of [
    ['first content', 'content', ms, LIMIT],
    ['script before it', 'script', ms],
    ['JavaScript before it, packed', 'packed', kb],
    ['JavaScript before it', 'unpacked', kb],
  ] as const)
    report(row(`${start.name}: ${what}`, values(start, key), values(empty!, key), write, { limit }));
}

const signedIn = starts[0]!;
const taps = { animated: [] as FirstTap[], still: [] as FirstTap[] };
for (let round = 0; round < ROUNDS; round += 1) {
  taps.animated.push(await measureFirstTap(signedIn, true));
  taps.still.push(await measureFirstTap(signedIn, false));
}
const compared = { limit: ANIMATION_LIMIT, than: 'without' };
const times = (kind: keyof typeof taps, key: keyof FirstTap) => taps[kind].map((tap) => tap[key]);
report(
  row('with animation: first content', times('animated', 'content'), times('still', 'content'), ms, compared),
  row('with animation: first tap', times('animated', 'tapped'), times('still', 'tapped'), ms, compared),
);

const emptyMemory = await measureUse(empty!, (page) => page.clock.fastForward('01:00:00'));
const appMemory = await measureUse(signedIn, (page) => useForAnHour(page, server));
for (const [at, when] of ['at the start', "after an hour's use"].entries()) {
  const [own, base] = [appMemory[at]!, emptyMemory[at]!];
  report(
    row(`signed in: memory of scripts ${when}`, [own.scripts], [base.scripts], mb),
    row(`signed in: memory of the whole page ${when}`, [own.whole], [base.whole], mb),
  );
}
await browser.close();
await server.close();
await emptyServer.close();

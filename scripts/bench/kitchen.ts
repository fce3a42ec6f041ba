// What every second costs a kitchen whose tickets all tell the time.
import { chromium } from '@playwright/test';
import type { KitchenTicket } from '../../src/api/records/restaurant.ts';
import { signIn } from '../../test/e2e/memory.ts';
import { TestServer } from '../../test/server/testServer.ts';
import { findChromium, provideChromium } from '../chromium.mjs';
import { APP, buildApp } from './build.ts';
import { report } from './table.ts';

const TICKETS = 100;
const SECONDS = 12;
const MINUTE_MS = 60_000;
const FRAME_MS = 1000 / 60;
/** The longest that one second's work may take, in frames. */
const LIMIT = 2;

const ago = (minutes: number) => new Date(Date.now() - minutes * MINUTE_MS).toISOString();

/** Every ticket is cooking, so every one of them counts seconds. */
const tickets = Array.from(
  { length: TICKETS },
  (_, at): KitchenTicket => ({
    id: at + 1,
    number: `#${at}`,
    table: `A${at}`,
    branch: 'Moda',
    status: 'preparing',
    created_at: ago(at / 5),
    started_at: ago(at / 5),
    ready_at: null,
    target_min: 12,
    items: ['Latte', 'Menemen', 'Brownie'].map((name) => ({ name, qty: 2, options: ['Az'], note: null })),
  }),
);

provideChromium();
buildApp();
const server = new TestServer({ app: APP });
await server.listen();
server.script({ path: '/kitchen/tickets', answer: { body: { tickets, today: {} } } });
const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage({ viewport: { width: 1280, height: 800 }, reducedMotion: 'reduce' });
await signIn(page, server, server.people.zeynep, '/mutfak');
await page.getByText(`${TICKETS} AÇIK FİŞ`).waitFor();
await page.waitForTimeout(2000);

/** Seconds that the page has worked since it was opened. */
const devtools = await page.context().newCDPSession(page);
await devtools.send('Performance.enable');
async function worked(): Promise<number> {
  const { metrics } = await devtools.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'TaskDuration')!.value;
}

const seconds: number[] = [];
for (let second = 0; second < SECONDS; second += 1) {
  const before = await worked();
  await page.waitForTimeout(1000);
  seconds.push(1000 * ((await worked()) - before));
}
await browser.close();
await server.close();

// The middle one: other processes, and the look at the server every few seconds, add time to some.
const usual = seconds.sort((a, b) => a - b)[SECONDS / 2]!;
report({
  what: `a second with ${TICKETS} tickets on the board`,
  figure: `${usual.toFixed(1)} ms of work`,
  limit: `${LIMIT} frames`,
  ok: usual <= LIMIT * FRAME_MS,
});

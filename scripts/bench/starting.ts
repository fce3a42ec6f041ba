// How long a page takes to start on a slow phone, and what it loads and runs before it shows anything.
import type { Browser, BrowserContext, CDPSession, Page } from '@playwright/test';
import { introSeen, remember, signedOutMemory, signIn } from '../../test/e2e/memory.ts';
import type { TestServer } from '../../test/server/testServer.ts';
import { EMPTY_TEXT } from './emptyPage.ts';
import { PHONE } from './scrolling.ts';

/** How many times slower than this machine the phone is. */
const SLOWER = 6;
/** A fair mobile line: 9 megabits in a second, a sixth of a second for every answer. */
const LINE = { offline: false, latency: 165, downloadThroughput: 1_125_000, uploadThroughput: 187_500 };

/** A way to open a page, and the text by which its first content is known. */
export interface Start {
  name: string;
  url: string;
  text: string;
  phone: BrowserContext;
}

export interface Sample {
  /** Milliseconds until the text is on the screen. */
  content: number;
  /** Milliseconds of script before that. */
  script: number;
  /** Kilobytes of JavaScript fetched before that: on the line, and unpacked. */
  packed: number;
  unpacked: number;
}

/** Marks the frame that shows a text. Runs in the page. */
function watchFor(text: string): void {
  const painted = new MessageChannel();
  painted.port1.onmessage = () => performance.mark('content');
  const observer = new MutationObserver(() => {
    const shown = [...document.querySelectorAll('[dir=auto]')].some(
      (one) => one.textContent?.includes(text) && one.checkVisibility({ opacityProperty: true }),
    );
    if (!shown) return;
    observer.disconnect();
    requestAnimationFrame(() => painted.port2.postMessage(null));
  });
  observer.observe(document, { childList: true, subtree: true });
}

interface TraceEvent {
  name: string;
  ph: string;
  ts: number;
  dur?: number;
  pid: number;
  tid: number;
}

const SCRIPT = new Set([
  'EvaluateScript',
  'FunctionCall',
  'RunMicrotasks',
  'v8.compile',
  'TimerFire',
  'FireAnimationFrame',
]);

/** Milliseconds in which the page's thread ran or read scripts before its first content. */
function scriptTime(trace: Buffer): number {
  const events: TraceEvent[] = JSON.parse(trace.toString()).traceEvents;
  const mark = events.find(({ name }) => name === 'content')!;
  let [total, until] = [0, 0];
  const runs = events.filter(
    ({ name, ph, pid, tid, ts }) =>
      SCRIPT.has(name) && ph === 'X' && pid === mark.pid && tid === mark.tid && ts < mark.ts,
  );
  // One may lie within another.
  for (const { ts, dur = 0 } of runs.sort((a, b) => a.ts - b.ts)) {
    total += Math.max(0, ts + dur - Math.max(ts, until));
    until = Math.max(until, ts + dur);
  }
  return total / 1000;
}

async function slowDown(page: Page): Promise<CDPSession> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Network.enable');
  await tools.send('Network.clearBrowserCache');
  await tools.send('Network.emulateNetworkConditions', LINE);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  return tools;
}

const hasContent = () => performance.getEntriesByName('content').length > 0;

/** Opens a page of its own on the slow phone. It has begun to load. */
async function openSlowly({ phone, url, text }: Start, prepare?: (page: Page) => Promise<unknown>): Promise<Page> {
  const page = await phone.newPage();
  await slowDown(page);
  await page.addInitScript(watchFor, text);
  await prepare?.(page);
  await page.goto(url, { waitUntil: 'commit' });
  return page;
}

const contentTime = () => performance.getEntriesByName('content')[0]!.startTime;

export async function measureStart(browser: Browser, start: Start): Promise<Sample> {
  const categories = ['devtools.timeline', 'blink.user_timing'];
  const page = await openSlowly(start, (one) => browser.startTracing(one, { categories }));
  await page.waitForFunction(hasContent, null, { polling: 250 });
  const script = scriptTime(await browser.stopTracing());
  const content = await page.evaluate(contentTime);
  const files = await page.evaluate((until) => {
    const entries = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    return entries
      .filter(({ name, responseEnd }) => name.endsWith('.js') && responseEnd < until)
      .map(({ encodedBodySize, decodedBodySize }) => ({ encodedBodySize, decodedBodySize }));
  }, content);
  await page.close();
  const sum = (size: keyof (typeof files)[number]) => files.reduce((all, one) => all + one[size], 0) / 1024;
  return { content, script, packed: sum('encodedBodySize'), unpacked: sum('decodedBodySize') };
}

/** The start-up animation leaves out an app that starts in the background. */
const startHidden = () =>
  Object.defineProperty(document, 'visibilityState', {
    get: () => (performance.getEntriesByName('content').length ? 'visible' : 'hidden'),
  });

export interface FirstTap {
  content: number;
  /** Milliseconds until a tap, made as soon as there is content, has changed the page. */
  tapped: number;
}

/** Opens the signed-in app and taps another tab at once. */
export async function measureFirstTap(start: Start, animated: boolean): Promise<FirstTap> {
  const page = await openSlowly(start, async (one) => {
    await one.emulateMedia({ reducedMotion: 'no-preference' });
    if (!animated) await one.addInitScript(startHidden);
  });
  await page.waitForFunction(hasContent);
  await page.getByRole('tab', { name: /^Daha/ }).tap();
  await page.getByRole('tab', { name: /^Daha/, selected: true }).waitFor();
  const times = await page.evaluate(() => ({
    content: performance.getEntriesByName('content')[0]!.startTime,
    tapped: performance.now(),
  }));
  await page.close();
  return times;
}

/** Somebody who has been here before: what the phone has stored is shown before the server answers. */
async function signedInPhone(phone: BrowserContext, server: TestServer): Promise<void> {
  const page = await phone.newPage();
  await signIn(page, server, server.people.ayse, '/mesajlar');
  await page.getByText('Moda ekibi').first().waitFor();
  await page.waitForTimeout(1000);
  await page.close();
}

async function signedOutPhone(phone: BrowserContext, server: TestServer): Promise<void> {
  const page = await phone.newPage();
  await remember(page, server.url, signedOutMemory(server));
  await page.close();
}

async function demoPhone(phone: BrowserContext, server: TestServer): Promise<void> {
  const page = await phone.newPage();
  const session = JSON.stringify({ state: { server: 'demo' }, version: 0 });
  await remember(page, server.url, { ...introSeen, 'mirelo:session': session });
  await page.goto(server.url);
  await page.getByRole('textbox', { name: 'E-posta' }).fill('demo@mirelo.example');
  await page.getByLabel('Şifre', { exact: true }).fill('deneme');
  await page.getByRole('button', { name: 'Giriş yap' }).click();
  await page.getByRole('tab', { name: 'Bugün' }).waitFor();
  await page.close();
}

/** The empty page, and the ways to open the app. */
export async function allStarts(browser: Browser, server: TestServer, emptyServer: TestServer): Promise<Start[]> {
  const phoneOf = async (prepare?: (phone: BrowserContext, server: TestServer) => Promise<void>) => {
    const phone = await browser.newContext(PHONE);
    await prepare?.(phone, server);
    return phone;
  };
  const empty: Start = { name: 'empty', url: emptyServer.url, text: EMPTY_TEXT, phone: await phoneOf() };
  return [
    empty,
    {
      name: 'signed in',
      url: `${server.url}/mesajlar`,
      text: 'Moda ekibi',
      phone: await phoneOf(signedInPhone),
    },
    {
      name: 'signed out',
      url: server.url,
      text: 'Kendim için',
      phone: await phoneOf(signedOutPhone),
    },
    { name: 'demo', url: server.url, text: ', Deniz', phone: await phoneOf(demoPhone) },
  ];
}

// What scrolling costs, compared with plain rows in the same kind of list.
import { mkdirSync, writeFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { TestServer } from '../../test/server/testServer.ts';
import { buildApp, bundle } from './build.ts';
import { least, type Row } from './table.ts';

const PLAIN = 'dist/bench';
const SCROLL_MS = 4000;
/** Points in a second: a quick flick. */
const SPEED = 2500;
const FRAME_MS = 1000 / 60;
/** The most frames that may be dropped, as a multiple of those of the plain rows. */
const DROP_LIMIT = 1.1;

export const PHONE = {
  viewport: { width: 412, height: 892 },
  deviceScaleFactor: 2,
  hasTouch: true,
  locale: 'tr-TR',
  reducedMotion: 'reduce',
} as const;

/** Builds the app unless it is there, and the plain rows. Gives a server for these. */
export async function servePlainRows(): Promise<TestServer> {
  buildApp();
  mkdirSync(PLAIN, { recursive: true });
  const output = ['--bundle-output', `${PLAIN}/plain.js`, '--assets-dest', PLAIN];
  const how = ['--platform', 'web', '--dev', 'false', '--entry-file', 'scripts/bench/plainList.tsx', ...output];
  bundle(['export:embed', ...how]);
  writeFileSync(
    `${PLAIN}/index.html`,
    `<!doctype html><meta name="viewport" content="width=device-width"><style>html, body, #root { height: 100%; margin: 0 }
    #root { display: flex }</style><div id="root"></div><script src="/plain.js"></script>`,
  );
  const server = new TestServer({ app: PLAIN });
  await server.listen();
  return server;
}

/** Frames that a steady scroll misses, of those that the screen could have shown. */
export const countDropped = (page: Page, to: 'up' | 'down'): Promise<number> =>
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
            list.scrollTop += (speed * (now - before)) / 1000;
          }
          before = now;
          if (now - start < length) requestAnimationFrame(step);
          else resolve(dropped);
        };
        requestAnimationFrame(step);
      }),
    { speed: to === 'up' ? -SPEED : SPEED, length: SCROLL_MS, frameMs: FRAME_MS },
  );

/** Compares the frames that were dropped in several runs. */
export function compareScrolling(what: string, own: number[], plainRows: number[]): Row {
  const [missed, plainly] = [least(own), least(plainRows)];
  return {
    what: `scrolling ${what}`,
    figure: `${missed} of ${Math.round(SCROLL_MS / FRAME_MS)} frames dropped, plain rows: ${plainly}`,
    limit: `${DROP_LIMIT} times`,
    // Of nearly no dropped frames a tenth more is no measure.
    ok: missed <= Math.max(DROP_LIMIT * plainly, plainly + 1),
  };
}

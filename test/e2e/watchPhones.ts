// Phones that watch together, each with a clock of its own.
import { type Browser, expect, type Page } from '@playwright/test';
import type { WatchSession } from '@/api/records/watch';
import { expectedPosition } from '@/watch/core/serverClock';
import type { TestServer } from '../server/testServer.ts';
import type { Account } from '../server/world.ts';
import { newPhone, signIn } from './fixtures.ts';

/** Seconds that people in one room do not hear. */
const IN_STEP_S = 0.25;
/** At other speeds than the film's own, players come closer by jumps only, which a busy machine makes inexact. */
const IN_STEP_FAST_S = 1;

export interface PhoneFaults {
  /** How far its clock is ahead, in milliseconds. */
  clockAhead?: number;
  /** What a jump in the film takes, in milliseconds. */
  slowJumps?: number;
}

/** Runs in every frame, before its own scripts. */
function addFaults({ clockAhead = 0, slowJumps = 0 }: PhoneFaults): void {
  const now = Date.now;
  Date.now = () => now() + clockAhead;
  const own = Object.getOwnPropertyDescriptor(HTMLMediaElement.prototype, 'currentTime')!;
  if (!slowJumps) return;
  const jumps = new WeakMap<HTMLMediaElement, ReturnType<typeof setTimeout>>();
  Object.defineProperty(HTMLMediaElement.prototype, 'currentTime', {
    ...own,
    set(this: HTMLMediaElement, to: number) {
      // A jump that comes while another one is under way begins all over.
      clearTimeout(jumps.get(this));
      jumps.set(
        this,
        setTimeout(() => own.set!.call(this, to), slowJumps),
      );
    },
  });
}

/** `key` is the conversation's id, or minus the id of a space's room. */
export async function openWatching(
  browser: Browser,
  server: TestServer,
  account: Account,
  faults: PhoneFaults = {},
  key = server.team,
) {
  const page = await newPhone(browser);
  await page.addInitScript(addFaults, faults);
  await signIn(page, server, account, `/izle/${key}`);
  return page;
}

/** What the film on a phone does, and how many seconds it is ahead of the session. */
async function filmOn(page: Page, session: WatchSession) {
  for (const frame of page.frames()) {
    const film = await frame
      .evaluate(() => {
        const video = document.querySelector('video');
        const at = performance.timeOrigin + performance.now();
        return video && { src: video.src, at, position: video.currentTime, isPlaying: !video.paused && !video.ended };
      })
      .catch(() => null);
    if (film) return { ...film, ahead: film.position - expectedPosition(session, film.at) };
  }
  return null;
}

/**
 * Waits until the phones do what the session says, all at the same second. A busy machine needs longer to open the app
 * and the film, so the test's own time is the only limit.
 */
export async function inStep(session: () => WatchSession, phones: Page[]): Promise<void> {
  const elsewhere = async () => {
    const films = await Promise.all(phones.map((phone) => filmOn(phone, session())));
    const { state, url, rate } = session();
    const isPlaying = state === 'playing';
    const most = isPlaying && rate !== 1 ? IN_STEP_FAST_S : IN_STEP_S;
    return films.filter((film) => film?.src !== url || film?.isPlaying !== isPlaying || Math.abs(film!.ahead) >= most);
  };
  await expect.poll(elsewhere, { timeout: 0 }).toEqual([]);
}

// Phones that watch together, each with a clock of its own.
import type { Browser, Page } from '@playwright/test';
import type { WatchSession } from '@/api/records/watch';
import { expectedPosition } from '@/watch/core/serverClock';
import type { TestServer } from '../server/testServer.ts';
import type { Account } from '../server/world.ts';
import { newPhone, signIn } from './fixtures.ts';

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
export async function filmOn(page: Page, session: WatchSession) {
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

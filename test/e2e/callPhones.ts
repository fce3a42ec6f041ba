// Phones for tests of calls: each counts what its calls have open, and tells what arrives over them.
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import type { Account } from '../server/world.ts';
import { APP, test as base, expect, newPhone, signIn } from './fixtures.ts';

export type Device = 'audio' | 'video';

interface Watched {
  connections: RTCPeerConnection[];
  tracks: MediaStreamTrack[];
  /** What the user does not allow. The tests' browser allows everything by itself. */
  refused: Device[];
  /** The calls' own timers that wait. */
  timers: Set<number>;
}

const scripts = join(APP, '_expo/static/js/web');

/** The built files that hold the code of calls: a timer belongs to a call when one of them has set it. */
const callFiles = (): string[] =>
  readdirSync(scripts).filter(
    (name) => name.endsWith('.js') && readFileSync(join(scripts, name), 'utf8').includes('ifWanted('),
  );

/** Runs in the page, before the app. */
function watch({ files, refused }: { files: string[]; refused: Device[] }): void {
  const watched: Watched = { connections: [], tracks: [], refused, timers: new Set() };
  Object.assign(window, { watched });

  window.RTCPeerConnection = class extends RTCPeerConnection {
    constructor(configuration?: RTCConfiguration) {
      super(configuration);
      watched.connections.push(this);
    }
  };

  const { mediaDevices } = navigator;
  const getUserMedia = mediaDevices?.getUserMedia.bind(mediaDevices);
  if (getUserMedia)
    mediaDevices.getUserMedia = async (wish) => {
      if (watched.refused.some((device) => wish?.[device]))
        throw new DOMException('Permission denied', 'NotAllowedError');
      const stream = await getUserMedia(wish);
      watched.tracks.push(...stream.getTracks());
      return stream;
    };

  const isOfCall = () => files.some((file) => new Error().stack?.includes(encodeURI(file)));
  const { setTimeout, clearTimeout } = window;
  window.setTimeout = ((act: () => void, ms?: number) => {
    const id = setTimeout(() => {
      watched.timers.delete(id);
      act();
    }, ms);
    if (isOfCall()) watched.timers.add(id);
    return id;
  }) as typeof window.setTimeout;
  window.clearTimeout = ((id?: number) => {
    if (id !== undefined) watched.timers.delete(id);
    clearTimeout(id);
  }) as typeof window.clearTimeout;
}

const watchedIn = (page: Page) =>
  page.evaluate(() => {
    const { connections, tracks, timers } = (window as unknown as { watched: Watched }).watched;
    return {
      connections: connections.filter((one) => one.signalingState !== 'closed').length,
      tracks: tracks.filter((one) => one.readyState === 'live').length,
      timers: timers.size,
    };
  });

/** How much sound (in energy) and how many pictures a page has received in its running call. */
export const received = (page: Page): Promise<{ sound: number; pictures: number }> =>
  page.evaluate(async () => {
    const { connections } = (window as unknown as { watched: Watched }).watched;
    const sum = { sound: 0, pictures: 0 };
    for (const connection of connections) {
      for (const entry of (await connection.getStats()).values()) {
        if (entry.type !== 'inbound-rtp') continue;
        sum.sound += entry.totalAudioEnergy ?? 0;
        sum.pictures += entry.framesDecoded ?? 0;
      }
    }
    return sum;
  });

/** Waits until more of something has arrived. */
export async function expectMore(page: Page, what: 'sound' | 'pictures'): Promise<void> {
  const before = (await received(page))[what];
  await expect.poll(async () => (await received(page))[what]).toBeGreaterThan(before);
}

/** The sound (in energy) that has come over each open connection, by its number. */
const heardFromEach = (page: Page): Promise<[connection: number, sound: number][]> =>
  page.evaluate(async () => {
    const { connections } = (window as unknown as { watched: Watched }).watched;
    const open = [...connections.entries()].filter(([, one]) => one.signalingState !== 'closed');
    const sound = async (connection: RTCPeerConnection) => {
      const entries = [...(await connection.getStats()).values()].filter(({ type }) => type === 'inbound-rtp');
      return entries.reduce((sum, { totalAudioEnergy = 0 }) => sum + totalAudioEnergy, 0);
    };
    return Promise.all(open.map(async ([index, one]): Promise<[number, number]> => [index, await sound(one)]));
  });

/** Waits until somebody in a group hears so many others, and is connected with nobody else. */
export async function expectToHear(page: Page, others: number): Promise<void> {
  const before = new Map(await heardFromEach(page));
  const heard = async () => (await heardFromEach(page)).map(([index, sound]) => sound > (before.get(index) ?? 0));
  await expect.poll(heard).toEqual(Array(others).fill(true));
}

/** The cameras that a page has open, by name. */
export const camerasOf = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const { tracks } = (window as unknown as { watched: Watched }).watched;
    return tracks.filter(({ kind, readyState }) => kind === 'video' && readyState === 'live').map(({ label }) => label);
  });

/** The user changes their mind in the browser's settings. */
export const allowEverything = (page: Page): Promise<void> =>
  page.evaluate(() => {
    (window as unknown as { watched: Watched }).watched.refused = [];
  });

interface CallFixtures {
  /** Opens the app on a phone of its own. When the test is over, all calls have to be, too. */
  openPhone: (account: Account, path?: string, refused?: Device[]) => Promise<Page>;
}

export const test = base.extend<CallFixtures>({
  openPhone: async ({ browser, server }, use) => {
    const phones: Page[] = [];
    const files = callFiles();
    await use(async (account, path = '/mesajlar', refused = []) => {
      const page = await newPhone(browser);
      phones.push(page);
      await page.addInitScript(watch, { files, refused });
      await signIn(page, server, account, path);
      return page;
    });
    for (const page of phones) {
      if (!page.isClosed()) await expect.poll(() => watchedIn(page)).toEqual({ connections: 0, tracks: 0, timers: 0 });
      await page.context().close();
    }
  },
});

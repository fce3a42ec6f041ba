import { expect } from '@playwright/test';
import { test as base } from '../e2e/fixtures.ts';
import { signedInMemory } from '../e2e/memory.ts';
import type { TestServer } from '../server/testServer.ts';
import type { Account } from '../server/world.ts';
import type { PhoneOptions } from './device.ts';
import { wordsIn } from './letters.ts';
import { Phone } from './phone.ts';
import { type Box, scrolls } from './views.ts';

interface Fixtures {
  /** Starts the app on a phone, which ends with the test. */
  startPhone: (options?: PhoneOptions) => Promise<Phone>;
}

/** Animations run this many times as fast, the opening film among them. */
const PACE = 10;

export const test = base.extend<Fixtures>({
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the parameter's pattern
  startPhone: async ({}, use) => {
    const phones: Phone[] = [];
    await use(async (options) => {
      const phone = await Phone.start({ pace: PACE, ...options });
      phones.push(phone);
      return phone;
    });
    for (const phone of phones) phone.end();
  },
});

export { demoOf, linkTo } from './demo.ts';
export { expect };

/** The phone of somebody who has signed in to the test's server before. */
export function memoryOf(server: TestServer, account: Account): PhoneOptions {
  const memory = Object.entries(signedInMemory(server, account));
  const stored = Object.fromEntries(memory.map(([name, text]) => [name.replace('mirelo:', ''), text]));
  return { stored, secrets: { mirelo_token: server.signIn(account) } };
}

/** Lists whose rows all lie outside: they would look empty. */
const emptyLists = ({ tree, screen }: Phone): string[] =>
  [...tree.seen()].flatMap(({ drawn }) => {
    if (!scrolls(drawn)) return [];
    const frame = tree.placeOf(drawn.view);
    const isInSight = ({ x, y, width, height }: Box) =>
      x < frame.x + frame.width && x + width > frame.x && y < frame.y + frame.height && y + height > frame.y;
    const words = [...tree.textsIn(drawn)];
    const isOnScreen = isInSight({ x: 0, y: 0, ...screen });
    return isOnScreen && words.length && !words.some((one) => isInSight(tree.placeOf(one.view)))
      ? [wordsIn(drawn)]
      : [];
  });

/** Waits until a screen shows what it has loaded, and expects it to be whole. */
export async function expectScreen(phone: Phone, text: string): Promise<void> {
  await phone.until(text);
  await phone.settled();
  expect(phone.errors).toEqual([]);
  expect(phone.sees('Bir şey ters gitti')).toBe(false);
  expect(emptyLists(phone)).toEqual([]);
}

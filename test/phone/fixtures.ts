import { expect } from '@playwright/test';
import { test as base } from '../e2e/fixtures.ts';
import { signedInMemory } from '../e2e/memory.ts';
import type { TestServer } from '../server/testServer.ts';
import type { Account } from '../server/world.ts';
import type { PhoneOptions } from './device.ts';
import { Phone } from './phone.ts';
import { coveredByKeyboard, faultsOn } from './screenFaults.ts';

interface Fixtures {
  /** Starts the app on a phone, which ends with the test and must have met no error. */
  startPhone: (options?: PhoneOptions) => Promise<Phone>;
}

/** Animations run this many times as fast, the opening film among them. */
const PACE = 10;

/** Whoever holds this phone looks at each screen and panel that a touch has opened. */
class WatchedPhone extends Phone {
  faults = new Set<string>();

  override async press(...wanted: Parameters<Phone['press']>): Promise<void> {
    await super.press(...wanted);
    for (const fault of faultsOn(this)) this.faults.add(fault);
  }
}

export const test = base.extend<Fixtures>({
  // biome-ignore lint/correctness/noEmptyPattern: the test runner reads the parameter's pattern
  startPhone: async ({}, use) => {
    const phones: WatchedPhone[] = [];
    await use(async (options) => {
      const phone = await WatchedPhone.start({ pace: PACE, ...options });
      phones.push(phone);
      return phone;
    });
    for (const phone of phones) phone.end();
    expect(phones.flatMap(({ errors, faults }) => [...errors, ...faults])).toEqual([]);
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

/** The largest that a phone offers. */
const LARGEST_LETTERS = 2;

/** Waits until a screen shows what it has loaded, and expects it to be whole, also in large letters. */
export async function expectScreen(phone: Phone, text: string): Promise<void> {
  await phone.until(text);
  await phone.settled();
  expect(phone.sees('Bir şey ters gitti')).toBe(false);
  expect(faultsOn(phone)).toEqual([]);
  expect(await coveredByKeyboard(phone)).toEqual([]);
  phone.blur();
  await phone.setLetters(LARGEST_LETTERS);
  expect(faultsOn(phone)).toEqual([]);
}

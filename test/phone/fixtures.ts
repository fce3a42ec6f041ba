import { test as base } from '../e2e/fixtures.ts';
import type { PhoneOptions } from './device.ts';
import { Phone } from './phone.ts';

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

export { expect } from '@playwright/test';

const PEOPLE = {
  owner: { user: { id: 1, name: 'Deniz Korkmaz', role: 'admin' }, account: { type: 'business' } },
  private: { user: { id: 1, name: 'Deniz Korkmaz', role: 'personal' }, account: { type: 'personal' } },
};

/** What the demo has left on the phone of somebody who has signed in before. */
export const demoOf = (who: keyof typeof PEOPLE): Record<string, string> => ({
  session: JSON.stringify({ state: { server: 'demo', demo: true, me: PEOPLE[who] }, version: 0 }),
});

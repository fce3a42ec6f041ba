/*
 * Starts the phone's bundle with different memories and links, and waits for a text of the screen
 * that has to come first.
 */
import { demoOf, expect, test } from './fixtures.ts';

const STARTS = [
  { shows: 'the first page', until: 'Giriş yap' },
  { shows: 'the home of whoever is signed in', until: 'Düşük stok', stored: demoOf('owner') },
  {
    shows: 'the conversation of a notice',
    until: 'Burak Şener',
    link: 'mirelo://sohbet/3',
    stored: demoOf('owner'),
  },
  {
    shows: 'the end of a call that was answered too late',
    until: 'Arama sona erdi',
    link: 'mirelo://arama/5',
    stored: demoOf('owner'),
  },
  {
    shows: 'the requests that a notice tells of',
    until: 'Yeni talep',
    link: 'mirelo://talepler',
    stored: demoOf('owner'),
  },
];

// `shows` and `until` are for the test alone; what remains in `start` is handed to `startPhone` as
// its options.
for (const { shows, until, ...start } of STARTS) {
  test(`the phone’s bundle shows ${shows}`, async ({ startPhone }) => {
    const phone = await startPhone(start);
    await phone.until(until);
    expect(phone.asksEarly).toBe(true);
  });
}

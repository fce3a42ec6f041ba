// Draws any screen of the phone's own bundle as a picture, in the demo:
//   npm run phone -- /garson/A1 --press Latte --width 320 --letters 1.3
import { writeFileSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { chromium } from '@playwright/test';
import { demoOf, linkTo } from '../test/phone/demo.ts';
import { Phone, wait } from '../test/phone/phone.ts';
import { pageOf } from '../test/phone/picture.ts';
import { buildPhone } from './buildPhone.mjs';
import { findChromium, provideChromium } from './chromium.mjs';

const ANSWER_MS = 1500;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    /** "owner", "private" or "nobody". */
    as: { type: 'string', default: 'owner' },
    /** What is touched first, one after the other: the beginnings of names or texts. */
    press: { type: 'string', multiple: true, default: [] },
    width: { type: 'string', default: '360' },
    height: { type: 'string', default: '800' },
    letters: { type: 'string', default: '1' },
    out: { type: 'string', default: 'dist/phone.png' },
  },
});
const { as: who, press, out } = values;
const [address = '/'] = positionals;
const [width, height, letters] = [values.width, values.height, values.letters].map(Number) as [number, number, number];
if (who !== 'owner' && who !== 'private' && who !== 'nobody') throw new Error(`Nobody is called "${who}".`);

provideChromium();
if (!buildPhone()) process.exit(1);
const phone = await Phone.start({
  stored: who === 'nobody' ? { 'intro.seen.v1': '1' } : demoOf(who),
  link: linkTo(address),
  screen: { width, height, letters },
  pace: 10,
});
await phone.settled();
for (const name of press) await phone.press(new RegExp(`^${RegExp.escape(name)}`));
// The demo takes its time to answer, as a server does.
await wait(ANSWER_MS);
await phone.settled();

const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: 2 });
await page.setContent(pageOf(phone));
writeFileSync(out, await page.screenshot());
await browser.close();
for (const error of phone.errors) console.error(error);
console.log(`\n  ${out}\n`);
process.exit(phone.errors.length ? 1 : 0);

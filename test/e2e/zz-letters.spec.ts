/*
 * Prints what `textFaults` finds and takes a picture at three letter sizes, on the page that the
 * environment names; it asserts nothing about the result.
 */
import { APP, test } from './fixtures.ts';
import { scaleLetters, textFaults } from './textFaults.ts';

test.use({ viewport: { width: 320, height: 640 }, isMobile: true, deviceScaleFactor: 1 });
const name = process.env.LOOK_NAME ?? 'x';
test('letters', async ({ openAs, server }) => {
  const page = await openAs(server.people.ayse);
  await scaleLetters(page, APP);
  await page.goto(server.url + process.env.LOOK_PATH!);
  // `LOOK_TEXT` is read as a pattern, so dots and brackets in it need escaping.
  await page.getByText(new RegExp(process.env.LOOK_TEXT!)).filter({ visible: true }).first().waitFor();
  for (const letters of [1, 1.3, 2]) {
    console.log(letters, await textFaults(page, letters, 'nothing'));
    await page.screenshot({ path: `/tmp/menu-${name}-${letters}.png` });
  }
});

/*
 * Sends a file over a slowed line and checks the percentages shown on the way. An observer inside
 * the page collects them from before the upload starts, and the test fetches the collection once
 * the percentage has gone and the file has reached the server.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';

const BYTES_PER_SECOND = 1_000_000;

/** Every percentage that the page shows from now on: a busy machine would miss some by looking now and then. */
async function notePercents(page: Page): Promise<() => Promise<number[]>> {
  const percents = await page.evaluateHandle(() => {
    const seen = new Set<number>();
    // Only changes to existing text nodes are reported, hence the step up to the parent element
    // for the whole text.
    new MutationObserver((changes) => {
      for (const { target } of changes) {
        const [, percent] = /^%(\d+)$/.exec(target.parentElement?.textContent ?? '') ?? [];
        if (percent) seen.add(Number(percent));
      }
    }).observe(document, { subtree: true, characterData: true });
    return seen;
  });
  return () => percents.evaluate((seen) => [...seen]);
}

test('a long upload tells how far it is', async ({ server, openAs }) => {
  const page = await openAs(server.people.ayse, `/sohbet/${server.team}`);
  const network = await page.context().newCDPSession(page);
  await network.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 0,
    downloadThroughput: -1,
    uploadThroughput: BYTES_PER_SECOND,
  });

  const shown = await notePercents(page);
  const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><rect width="40" height="30"/></svg>';
  await page.getByRole('button', { name: 'Ek ekle' }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Galeri', exact: true }).click();
  // Trailing spaces leave the drawing valid and fill it up to 4,000,000 bytes, about four seconds
  // at this speed.
  const buffer = Buffer.from(drawing.padEnd(4 * BYTES_PER_SECOND));
  await (await chooser).setFiles([{ name: 'vitrin.svg', mimeType: 'image/svg+xml', buffer }]);

  const percent = page.getByText(/^%\d+$/);
  await percent.waitFor();
  await percent.waitFor({ state: 'hidden' });
  await expect.poll(() => server.world.conversations.get(server.team)?.messages.at(-1)?.file?.name).toBe('vitrin.svg');
  const between = (await shown()).filter((value) => value > 0 && value < 100);
  expect(between.length).toBeGreaterThan(3);
  // The set keeps the order of first appearance, so this fails if a lower value first shows up
  // after a higher one.
  expect(between).toEqual([...between].sort((a, b) => a - b));
});

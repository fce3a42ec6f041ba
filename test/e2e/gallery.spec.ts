// The developers' gallery, as `npm run gallery` shows it.
import { spawn } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { expect, type Page, test } from '@playwright/test';
import { freePort } from '../../scripts/freePort.mjs';

const SECTIONS = readdirSync('src/gallery/sections').map((file) => file.replace('.tsx', ''));

/** Each button opens a screen of its own, which Escape closes. */
async function openEachState(page: Page): Promise<void> {
  const states = page.getByRole('button');
  for (const name of await states.allTextContents()) {
    await states.filter({ hasText: new RegExp(`^${name.replace('?', '\\?')}$`) }).click();
    await expect(page.getByRole('dialog')).toBeVisible();
    // A busy machine may show the screen before it listens to keys.
    await expect(async () => {
      await page.keyboard.press('Escape');
      await expect(page.getByRole('dialog')).toHaveCount(0, { timeout: 1000 });
    }).toPass();
  }
}

test('every section of the gallery opens', async ({ page }) => {
  test.setTimeout(300_000);
  const port = await freePort(8090 + test.info().workerIndex);
  const gallery = spawn('node', ['scripts/gallery.mjs'], { env: { ...process.env, PORT: String(port) } });
  const faults: string[] = [];
  page.on('console', (message) => {
    // Some pictures are missing on purpose.
    if (message.type() === 'error' && !message.text().startsWith('Failed to load')) faults.push(message.text());
  });
  page.on('pageerror', (error) => faults.push(String(error.stack)));
  try {
    await expect
      .poll(() =>
        fetch(`http://localhost:${port}/icon.png`).then(
          () => true,
          () => false,
        ),
      )
      .toBe(true);
    await page.goto(`http://localhost:${port}`);
    for (const section of SECTIONS) {
      await page.evaluate((name) => {
        window.location.hash = name;
      }, section);
      // A section that cannot be loaded has no title of its own.
      await expect(page.getByRole('tab', { selected: true }).first()).not.toHaveText(section);
      if (/calls/i.test(section)) await openEachState(page);
    }
    expect(faults).toEqual([]);
  } finally {
    gallery.kill();
  }
});

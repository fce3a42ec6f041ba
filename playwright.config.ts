import { defineConfig } from '@playwright/test';
import { findChromium } from './scripts/chromium.mjs';
import type { Settings } from './test/e2e/fixtures';

export default defineConfig<Settings>({
  testDir: 'test/e2e',
  testMatch: '**/*.spec.ts',
  fullyParallel: true,
  workers: process.env.CI ? 4 : undefined,
  retries: process.env.CI ? 2 : 0,
  // Only ends what hangs: the longest walks take 40 seconds, and twice that on a busy machine.
  timeout: 120_000,
  expect: { timeout: 10_000 },
  reporter: [['line'], ['json', { outputFile: 'test-results/browser.json' }]],
  outputDir: 'test-results/browser',
  projects: [
    { name: 'app' },
    // The phone's own bundle, on a phone made up by the tests.
    { name: 'phone', testDir: 'test/phone' },
    // Some tests run once more with a server that leaves out every field that is empty.
    { name: 'lean', grep: /@lean/, use: { lean: true } },
  ],
  use: {
    // A phone as its owner holds it; much of this app moves for ever, so tests ask for stillness.
    viewport: { width: 412, height: 892 },
    deviceScaleFactor: 2,
    hasTouch: true,
    locale: 'tr-TR',
    timezoneId: 'Europe/Istanbul',
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: {
      executablePath: findChromium(),
      args: [
        '--use-fake-ui-for-media-stream',
        '--use-fake-device-for-media-stream=device-count=3',
        '--disable-background-networking',
      ],
    },
    // Recording costs a third of the processor's time, so CI records only what failed and is tried again.
    trace: process.env.CI ? 'on-first-retry' : 'retain-on-failure',
  },
});

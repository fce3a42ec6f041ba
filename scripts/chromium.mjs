import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

// The first has no window of its own, whose toolbar would cost a test as much as a page.
const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

const onPath = () =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name)))
    .find(existsSync);

/** The browser for the tests: the setting MIRELO_CHROMIUM, else the first one on PATH, else undefined. */
export function findChromium() {
  return process.env.MIRELO_CHROMIUM || onPath();
}

/** Makes sure that there is a browser: as root on Debian its package, elsewhere the test tool's own download. */
export function provideChromium() {
  if (findChromium()) return;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    const apt = (...args) =>
      execFileSync('apt-get', args, { stdio: 'inherit', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } });
    apt('update', '-q');
    apt('install', '-y', '-q', 'chromium-headless-shell', 'fonts-noto-color-emoji');
    return;
  }
  execFileSync('playwright', ['install', 'chromium'], { stdio: 'inherit', shell: process.platform === 'win32' });
}

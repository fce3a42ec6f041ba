// Runs all tests: unit tests, then the built app on a made-up phone and in a real browser.
// Words after `npm test --` choose test files.
import { spawnSync } from 'node:child_process';
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { buildPhone } from './buildPhone.mjs';
import { provideChromium } from './chromium.mjs';
import { installPackages } from './install.mjs';

const REPORTS = 'test-results';
const chosen = process.argv.slice(2);

installPackages();
provideChromium();
rmSync(REPORTS, { recursive: true, force: true });
mkdirSync(REPORTS, { recursive: true });

const run = (command, args, env = {}) =>
  spawnSync(command, args, {
    stdio: 'inherit',
    shell: process.platform === 'win32',
    env: { ...process.env, EXPO_OFFLINE: '1', ...env },
  }).status === 0;

const read = (file) => {
  try {
    return JSON.parse(readFileSync(`${REPORTS}/${file}`, 'utf8'));
  } catch {
    return null;
  }
};

const unitPassed = run('jest', ['--json', `--outputFile=${REPORTS}/unit.json`, '--passWithNoTests', ...chosen]);
const built = buildPhone() && run('expo', ['export', '-p', 'web', '--output-dir', 'dist/web']);
const browserPassed = built && run('playwright', ['test', ...chosen]);

const unit = read('unit.json');
const browser = read('browser.json');
const passed = (unit?.numPassedTests ?? 0) + (browser?.stats.expected ?? 0) + (browser?.stats.flaky ?? 0);
const failed = (unit?.numFailedTests ?? 0) + (browser?.stats.unexpected ?? 0);
// A suite that could not run has no failed tests to count.
const broken = [unit && unitPassed, built, browser && browserPassed].filter((ok) => !ok).length;

console.log(`\n${passed} passed, ${Math.max(failed, broken)} failed`);
process.exit(broken ? 1 : 0);

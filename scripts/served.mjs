// Types the README's first command as a newcomer does, on a machine without a desktop, lets browser tests look at what
// it serves, and ends it with Ctrl+C. Words after `npm run served --` choose other test files.
import { spawn } from 'node:child_process';
import { setTimeout as sleep } from 'node:timers/promises';
import { provideChromium } from './chromium.mjs';

const END_MS = 10_000;
const chosen = process.argv.slice(2);
const TESTS = chosen.length ? [chosen] : [['firstCommand'], ['allScreens']];

// A group of its own, as in a terminal, whose Ctrl+C reaches all of it.
const start = spawn('npm', ['start'], { detached: true, stdio: ['ignore', 'pipe', 'inherit'] });
const isRunning = () => {
  try {
    return process.kill(-start.pid, 0);
  } catch {
    return false;
  }
};
// However this ends, nothing stays behind.
process.on('exit', () => isRunning() && process.kill(-start.pid, 'SIGKILL'));
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(1));

const address = await new Promise((tell, fail) => {
  let said = '';
  start.stdout.on('data', (text) => {
    process.stdout.write(text);
    said += text;
    const [, found] = /Mirelo: (\S+)\/telefon\.html/.exec(said) ?? [];
    if (found) tell(found);
  });
  start.on('exit', () => fail(new Error('"npm start" has ended by itself.')));
});

const passes = (...tests) =>
  new Promise((tell) => {
    const env = { ...process.env, MIRELO_APP: address };
    spawn('playwright', ['test', '--project=app', ...tests], { stdio: 'inherit', env }).on('exit', (code) =>
      tell(code === 0),
    );
  });

let passed = true;
provideChromium();
for (const tests of TESTS) {
  passed = (await passes(...tests)) && passed;
  console.log(`${tests.join(' ')}: after ${Math.round(performance.now() / 1000)} s`);
}
process.kill(-start.pid, 'SIGINT');
for (let waited = 0; isRunning() && waited < END_MS; waited += 100) await sleep(100);
if (isRunning()) throw new Error('Ctrl+C has left something running.');
process.exit(passed ? 0 : 1);

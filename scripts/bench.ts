// npm run bench: every figure of the app, each as soon as it is there. "npm run bench thread" measures one subject alone.
import { fork } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { provideChromium } from './chromium.mjs';

const SUBJECTS = ['engine', 'thread', 'feed', 'menu', 'kitchen', 'start'];

/** Each in a process of its own, one after the other, so that none pays for what another left. */
const measure = (subject: string): Promise<number> =>
  new Promise((resolve) => {
    fork(fileURLToPath(new URL(`bench/${subject}.ts`, import.meta.url))).on('exit', (code) => resolve(code ?? 1));
  });

const wanted = process.argv.slice(2);
const unknown = wanted.filter((subject) => !SUBJECTS.includes(subject));
if (unknown.length) throw new Error(`Unknown: ${unknown}. There are ${SUBJECTS.join(', ')}.`);

provideChromium();
for (const subject of wanted.length ? wanted : SUBJECTS) {
  console.log(`\n${subject}`);
  process.exitCode = (await measure(subject)) || process.exitCode;
}

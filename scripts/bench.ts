// npm run bench: every figure of the app in one table. "npm run bench thread" measures one subject alone.
import { fork } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { type Row, report } from './bench/table.ts';
import { provideChromium } from './chromium.mjs';

const SUBJECTS = ['engine', 'thread', 'feed', 'menu', 'kitchen', 'start'];

/** Each in a process of its own, one after the other, so that none pays for what another left. */
const measure = (subject: string): Promise<Row[]> =>
  new Promise((resolve, reject) => {
    let rows: Row[] | undefined;
    fork(fileURLToPath(new URL(`bench/${subject}.ts`, import.meta.url)))
      .on('message', (message) => {
        rows = message as Row[];
      })
      .on('exit', () => (rows ? resolve(rows) : reject(new Error(`"${subject}" gave no figures.`))));
  });

const wanted = process.argv.slice(2);
const unknown = wanted.filter((subject) => !SUBJECTS.includes(subject));
if (unknown.length) throw new Error(`Unknown: ${unknown}. There are ${SUBJECTS.join(', ')}.`);

provideChromium();
const table: Row[] = [];
for (const subject of wanted.length ? wanted : SUBJECTS) table.push(...(await measure(subject)));
report(table);

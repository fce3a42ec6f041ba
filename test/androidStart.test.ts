import { execFileSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { startOnBarePhone } from './barePhone';

let script = '';

beforeAll(() => {
  const folder = mkdtempSync(join(tmpdir(), 'mirelo-bundle-'));
  const { JEST_WORKER_ID: _, ...env } = process.env;
  const how = ['export', '-p', 'android', '--no-bytecode', '--no-minify', '--output-dir', folder];
  execFileSync(process.execPath, [resolve('node_modules/expo/bin/cli'), ...how], {
    env: { ...env, NODE_ENV: 'production', EXPO_OFFLINE: '1', CI: '1' },
    stdio: 'pipe',
  });
  const { bundle } = JSON.parse(readFileSync(join(folder, 'metadata.json'), 'utf8')).fileMetadata.android;
  script = readFileSync(join(folder, bundle), 'utf8');
  rmSync(folder, { recursive: true, force: true });
}, 300_000);

const me = { user: { id: 1, name: 'Deniz Korkmaz', role: 'admin' }, account: { type: 'business' } };
const session = JSON.stringify({ state: { server: 'demo', demo: true, me }, version: 0 });

test.each([
  ['the first page', { until: 'Giriş yap' }],
  ['the home of whoever is signed in', { until: 'Düşük stok', stored: { session } }],
  ['the conversation of a notice', { until: 'Burak Şener', link: 'mirelo://sohbet/3', stored: { session } }],
  [
    'the end of a call that was answered too late',
    { until: 'Arama sona erdi', link: 'mirelo://arama/5', stored: { session } },
  ],
  ['the requests that a notice tells of', { until: 'Yeni talep', link: 'mirelo://talepler', stored: { session } }],
])(
  'the phone’s bundle shows %s without anything of a browser',
  async (_, start) => {
    const { texts, errors, asksEarly } = await startOnBarePhone(script, start);
    expect(errors).toEqual([]);
    expect(asksEarly).toBe(true);
    expect(texts).toContain(start.until);
  },
  60_000,
);

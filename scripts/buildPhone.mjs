// Builds the phone's bundle for the tests: readable, as text, and with a link to every screen.
import { spawnSync } from 'node:child_process';
import { fileURLToPath } from 'node:url';

export function buildPhone() {
  const how = ['export', '-p', 'android', '--no-bytecode', '--no-minify', '--output-dir', 'dist/phone'];
  const env = { ...process.env, EXPO_OFFLINE: '1', MIRELO_EVERY_LINK: '1' };
  return spawnSync('expo', how, { stdio: 'inherit', shell: process.platform === 'win32', env }).status === 0;
}

if (process.argv[1] === fileURLToPath(import.meta.url)) process.exit(buildPhone() ? 0 : 1);

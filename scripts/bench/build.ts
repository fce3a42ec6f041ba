import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';

export const APP = process.env.MIRELO_APP ?? 'dist/web';

/** Runs the bundler. It lists all files that it writes, which only matters when it fails. */
export function bundle(how: string[], folder = '.'): void {
  const env = { ...process.env, EXPO_OFFLINE: '1' };
  const { status, output } = spawnSync('expo', how, { cwd: folder, env, encoding: 'utf8', maxBuffer: Infinity });
  if (status === 0) return;
  console.error(output?.join(''));
  throw new Error(`Failed: expo ${how.join(' ')}`);
}

/** Builds the app unless it is there. */
export function buildApp(): void {
  if (!existsSync(`${APP}/index.html`)) bundle(['export', '-p', 'web', '--output-dir', APP]);
}

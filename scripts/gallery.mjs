// Shows every component in every state. Reloading the page rebuilds it.
import { spawnSync } from 'node:child_process';
import { copyFileSync, createReadStream, existsSync, mkdirSync } from 'node:fs';
import { createServer } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { installPackages } from './install.mjs';

/**
 * The build writes here and the server reads from here, so the bundle saved as `gallery.js`
 * answers the page's request for `/gallery.js`.
 */
const FOLDER = 'dist/gallery';
const port = Number(process.env.PORT ?? 8090);
const types = { '.js': 'text/javascript', '.png': 'image/png', '.wav': 'audio/wav', '.ttf': 'font/ttf' };
const page = `<!doctype html><html lang="tr"><meta charset="utf-8"><title>Mirelo: galeri</title>
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>html, body, #root { height: 100%; margin: 0 } body { overflow: hidden; background: #08080a } #root { display: flex }</style>
<div id="root"></div><script src="/gallery.js"></script></html>`;

/**
 * Blocks the whole server until the bundler ends. The page goes out only afterwards, so the script
 * it then asks for is already the new one. A bundler that cannot start has a null status, which
 * counts as a failure too.
 */
function build() {
  mkdirSync(FOLDER, { recursive: true });
  copyFileSync('assets/icon.png', join(FOLDER, 'icon.png'));
  // Split at single spaces, so no value in this text may contain one.
  const what = '--platform web --dev false --minify false --entry-file gallery.tsx'.split(' ');
  const output = ['--bundle-output', join(FOLDER, 'gallery.js'), '--assets-dest', FOLDER];
  const { status } = spawnSync('expo', ['export:embed', ...what, ...output], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
    env: { ...process.env, EXPO_OFFLINE: '1' },
  });
  return status === 0;
}

installPackages();
createServer((request, response) => {
  const path = normalize(decodeURIComponent(new URL(request.url ?? '/', 'http://localhost').pathname));
  if (path === '/') {
    // Only the page itself triggers a build; its script, images and fonts are then read from disk
    // as they are.
    const built = build();
    response.writeHead(built ? 200 : 500, { 'content-type': 'text/html; charset=utf-8' });
    response.end(built ? page : 'The build failed; the terminal says why.');
    return;
  }
  const file = join(FOLDER, path);
  if (!existsSync(file)) {
    response.writeHead(404).end();
    return;
  }
  // The type follows the file's ending: `/icon.png` gets `image/png`, and an ending outside the
  // table is sent as plain bytes.
  response.writeHead(200, { 'content-type': types[extname(file)] ?? 'application/octet-stream' });
  createReadStream(file).pipe(response);
}).listen(port, 'localhost', () => console.log(`\n  Gallery: http://localhost:${port}\n`));

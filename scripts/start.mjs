// Starts the app for the browser and opens it in a frame of a phone's size.
import { spawn } from 'node:child_process';
import { freePort } from './freePort.mjs';
import { installPackages } from './install.mjs';

installPackages();

const port = await freePort(Number(process.env.PORT ?? 8081));
const address = `http://localhost:${port}/telefon.html`;

const expo = spawn('expo', ['start', '--port', String(port), ...process.argv.slice(2)], {
  stdio: 'inherit',
  shell: process.platform === 'win32',
  // The code that it would print is for an app without our native modules.
  env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_QR_CODE: '1' },
});
expo.on('exit', (code) => process.exit(code ?? 1));

const answers = async () => {
  try {
    return (await fetch(address)).ok;
  } catch {
    return false;
  }
};

while (!(await answers())) await new Promise((wake) => setTimeout(wake, 500));
console.log(`\n  Mirelo: ${address}\n`);

const openers = { darwin: ['open'], win32: ['cmd', '/c', 'start'] };
const [command, ...before] = openers[process.platform] ?? ['xdg-open'];
const opener = spawn(command, [...before, address], { stdio: 'ignore', detached: true });
// Without a desktop, the printed address has to do.
opener.on('error', () => {});
opener.unref();

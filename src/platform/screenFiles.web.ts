import { ctx } from 'expo-router/_ctx';
import { whenIdle } from './whenIdle';

// In a browser each screen has its own files. React shows an empty page for at least 300 ms when they are missing, so
// they are loaded ahead.

const IDLE_AFTER_MS = 1500;

/** Long enough for the largest file over a poor mobile network. */
const FILE_LIMIT_MS = 30_000;

// Without a limit, a stalled file would leave its screen empty. After a failure, the screen offers a retry.
new MutationObserver((changes) => {
  for (const added of changes.flatMap((change) => [...change.addedNodes])) {
    if (!(added instanceof HTMLScriptElement)) continue;
    setTimeout(() => added.isConnected && added.dispatchEvent(new Event('error')), FILE_LIMIT_MS);
  }
}).observe(document.head, { childList: true });

const fileOf = (name: string) => `./${name}.tsx`;
const nameOf = (file: string) => file.slice('./'.length, -'.tsx'.length);

const fetched = new Set<string>();

async function fetchFile(file: string): Promise<void> {
  await ctx(file);
  fetched.add(file);
}

export async function fetchScreens(names: readonly string[]): Promise<void> {
  await Promise.all(names.map((name) => fetchFile(fileOf(name))));
}

/** A group of screens has no file of its own. */
export const isFetched = (name: string): boolean => fetched.has(fileOf(name)) || !ctx.keys().includes(fileOf(name));

/** The address of a route file, without groups and "index". */
const visibleParts = (path: string) =>
  path.split('/').filter((part) => part && part !== 'index' && !part.startsWith('('));

export function addressedScreens(): string[] {
  const asked = visibleParts(window.location.pathname);
  if (!asked.length) return [];
  const fits = (parts: string[]) =>
    parts.length === asked.length && parts.every((part, i) => part === asked[i] || part.startsWith('['));
  return ctx
    .keys()
    .map(nameOf)
    .filter((name: string) => fits(visibleParts(name)));
}

const online = () =>
  new Promise<void>((wake) => {
    if (navigator.onLine) wake();
    else window.addEventListener('online', () => wake(), { once: true });
  });

export function fetchScreensWhenIdle(first: readonly string[]): void {
  const { connection } = navigator as { connection?: { saveData?: boolean } };
  // In development this would build every screen.
  if (__DEV__ || connection?.saveData) return;
  setTimeout(async () => {
    for (const file of new Set([...first.map(fileOf), ...ctx.keys()])) {
      await new Promise<void>((wake) => whenIdle(wake));
      await online();
      try {
        await fetchFile(file);
      } catch {
        // On a broken line all the others would fail, too, and then stay missing. Each one comes with its screen.
        return;
      }
    }
  }, IDLE_AFTER_MS);
}

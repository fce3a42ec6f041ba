import { ctx } from 'expo-router/_ctx';

// A browser gets each screen as files of its own. One that is missing when it is to be drawn leaves an empty page
// for at least 300 ms, however fast it comes. So screens are fetched ahead.

const CALM_AFTER_MS = 1500;

/** Long enough for the largest file over a poor mobile network. */
const FILE_LIMIT_MS = 30_000;

// A file that neither comes nor fails would leave its screen empty for ever. Once it counts as failed, the screen
// offers another try.
new MutationObserver((changes) => {
  for (const added of changes.flatMap((change) => [...change.addedNodes])) {
    if (!(added instanceof HTMLScriptElement)) continue;
    setTimeout(() => added.isConnected && added.dispatchEvent(new Event('error')), FILE_LIMIT_MS);
  }
}).observe(document.head, { childList: true });

const fileOf = (name: string) => `./${name}.tsx`;
const nameOf = (file: string) => file.slice('./'.length, -'.tsx'.length);

export async function fetchScreens(names: readonly string[]): Promise<void> {
  await Promise.all(names.map((name) => ctx(fileOf(name))));
}

/** What an address shows of a route: neither groups nor the name of a folder's first screen. */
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

const calm = () =>
  new Promise<void>((wake) => {
    if (typeof requestIdleCallback === 'function') requestIdleCallback(() => wake());
    else setTimeout(wake, 100);
  });

export function fetchScreensInCalm(first: readonly string[]): void {
  const { connection } = navigator as { connection?: { saveData?: boolean } };
  // While the app is being developed each screen would have to be built for it.
  if (__DEV__ || connection?.saveData) return;
  setTimeout(async () => {
    for (const file of new Set([...first.map(fileOf), ...ctx.keys()])) {
      await calm();
      try {
        await ctx(file);
      } catch {
        // It is asked for again when it is opened.
      }
    }
  }, CALM_AFTER_MS);
}

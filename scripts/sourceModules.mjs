// Lets Node.js import the app's modules as the browser build does.
import { existsSync, readFileSync } from 'node:fs';
import { registerHooks, stripTypeScriptTypes } from 'node:module';
import { fileURLToPath, pathToFileURL } from 'node:url';

const SOURCE = new URL('../src/', import.meta.url);
/**
 * Tried in this order, so a browser variant wins: `@/a/b` becomes `src/a/b.web.ts`, else
 * `src/a/b.ts`, else `src/a/b/index.ts`.
 */
const ENDINGS = ['.web.ts', '.ts', '/index.ts'];

/** Replaces native modules that stores import. */
const STAND_INS = {
  'react-native': `export const AppState = { currentState: 'active', addEventListener: () => ({ remove() {} }) };`,
  'expo-application': `export const nativeApplicationVersion = null, nativeBuildVersion = null;`,
  'expo-constants': `export default {};`,
};

registerHooks({
  resolve(name, context, next) {
    // The replacement's code travels inside the address itself, so no file is needed, and
    // `shortCircuit` ends the search before Node.js looks for the real package.
    if (name in STAND_INS) {
      return { url: `data:text/javascript,${encodeURIComponent(STAND_INS[name])}`, shortCircuit: true };
    }
    // A relative import counts only if the importing file lies in `src`; packages keep the usual
    // resolution.
    const isOwn = name.startsWith('@/') || (name.startsWith('.') && context.parentURL?.startsWith(SOURCE.href));
    if (!isOwn) return next(name, context);
    const path = fileURLToPath(
      name.startsWith('@/') ? new URL(name.slice(2), SOURCE) : new URL(name, context.parentURL),
    );
    const file = ENDINGS.map((ending) => path + ending).find((one) => existsSync(one));
    return file ? { url: pathToFileURL(file).href, shortCircuit: true } : next(name, context);
  },

  load(url, context, next) {
    if (!url.startsWith(SOURCE.href)) return next(url, context);
    // Mode `transform` also turns TypeScript syntax that produces code, such as enums, into
    // JavaScript; plain stripping would reject it.
    const source = stripTypeScriptTypes(readFileSync(fileURLToPath(url), 'utf8'), { mode: 'transform' });
    return { format: 'module', source, shortCircuit: true };
  },
});

// What each native package really offers, read from its Kotlin source: anything else is `undefined`, as on a phone.
import { globSync, readFileSync } from 'node:fs';
import config from '../../app.config.ts';

/**
 * How a module's names behave: waits are answered with a promise, answers at once, and values are
 * read without a call. Props and events describe its views.
 */
interface Offer {
  waits: Set<string>;
  answers: Set<string>;
  values: Set<string>;
  props: Set<string>;
  events: Set<string>;
}

/**
 * Matches a definition such as AsyncFunction("load"), with or without type arguments, and captures
 * load. The word boundary keeps the pattern for Function from also matching inside AsyncFunction.
 */
const CALL = (kind: string) => new RegExp(`\\b${kind}(?:<[^(]*>)?\\(\\s*"([^"]+)"`, 'g');
const IN_ONE_LINE: [keyof Offer, RegExp][] = [
  ['waits', CALL('(?:Static)?AsyncFunction')],
  ['waits', /@JS(?:\([^)]*\))?\s+(?:override\s+)?suspend fun (\w+)/g],
  ['answers', CALL('(?:Static)?Function')],
  ['answers', /@JS(?:\([^)]*\))?\s+(?:override\s+)?fun (\w+)/g],
  ['values', CALL('(?:Property|Constant)')],
  ['values', /@JS(?:\([^)]*\))?\s+(?:override\s+)?va[lr] (\w+)/g],
  ['props', CALL('Prop')],
];
/** Lists of names, and what a name in them looks like. */
const IN_LISTS: [keyof Offer, list: RegExp, name: RegExp][] = [
  ['values', /\bConstants\s*[({]([\s\S]*?)\n\s{4}[)}]/g, /"([^"]+)"\s+to\b/g],
  ['props', /\bPropGroup\(([^{]*)\{/g, /"([^"]+)"/g],
  ['events', /\bEvents\(([^)]*)\)/g, /"([^"]+)"/g],
];

function nameIn(source: string): string | undefined {
  // The name may be given as text, in the annotation, or as a constant. The two empty groups in
  // the second pattern move the constant to the third place, where the destructuring expects it.
  const [, text, annotated, constant] =
    /\bName\(\s*"([^"]+)"\s*\)|@ExpoModule\("([^"]+)"\)/.exec(source) ?? /\bName\(\s*()()(\w+)\s*\)/.exec(source) ?? [];
  // A constant is resolved only within the same source: Name(NAME) needs a line like NAME =
  // "ExpoThing" there, otherwise the file has no name and is skipped.
  return text || annotated || new RegExp(`\\b${constant}\\s*=\\s*"([^"]+)"`).exec(source)?.[1];
}

function readOffered(): Map<string, Offer> {
  const offered = new Map<string, Offer>();
  for (const file of globSync('node_modules/expo*/android/src/main/**/*.kt')) {
    // Line comments go first, so that a definition that is commented out does not count as
    // offered.
    const source = readFileSync(file, 'utf8').replace(/\/\/.*$/gm, '');
    const name = /ModuleDefinition|@ExpoModule\(/.test(source) ? nameIn(source) : undefined;
    if (!name) continue;
    const empty = { waits: new Set(), answers: new Set(), values: new Set(), props: new Set(), events: new Set() };
    // Several files may define a module of the same name; their names are gathered in one offer.
    const offer = offered.get(name) ?? (empty as Offer);
    offered.set(name, offer);
    for (const [kind, pattern] of IN_ONE_LINE) for (const [, one] of source.matchAll(pattern)) offer[kind].add(one!);
    for (const [kind, list, pattern] of IN_LISTS) {
      // First finds each list, then the names within it, because one list holds several.
      for (const [, names] of source.matchAll(list))
        for (const [, one] of names!.matchAll(pattern)) offer[kind].add(one!);
    }
  }
  return offered;
}

/**
 * Read once, when this module is first imported.
 */
export const OFFERED = readOffered();

/**
 * Collects the permissions named in the packages' manifests, which count beside those in the app's
 * config. A blocked one is refused even if a package names it.
 */
const ofPackages = globSync('node_modules/{expo,react-native}*/android/src/main/AndroidManifest.xml').flatMap(
  (file) => readFileSync(file, 'utf8').match(/android\.permission\.\w+/g) ?? [],
);
const { permissions = [], blockedPermissions = [] } = config.android ?? {};

/** Its owner allows the app whatever it asks for. Android asks them only for what the app and its packages name. */
export const mayUse = (permission: string): boolean =>
  [...permissions, ...ofPackages].includes(permission) && !blockedPermissions.includes(permission);

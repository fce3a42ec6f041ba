import { globSync, readFileSync } from 'node:fs';
import { parseSync, types as t, traverse } from '@babel/core';

// A browser reads out by itself what has the role of an alert or a status. A phone does so only with
// `accessibilityLiveRegion` or when it is told to, and its texts do not know `aria-live`.

/** Elements of which only a browser would tell. */
function silentOnPhones(file: string): string[] {
  const parserOpts = { plugins: ['typescript' as const, 'jsx' as const] };
  const source = readFileSync(file, 'utf8');
  const isTold = source.includes('announceForAccessibility');
  const tree = parseSync(source, { filename: file, configFile: false, babelrc: false, parserOpts });
  const found: string[] = [];
  traverse(tree!, {
    JSXOpeningElement({ node: { attributes, loc } }) {
      const given = new Map(attributes.map((one) => (t.isJSXAttribute(one) ? [one.name.name, one.value] : ['', null])));
      const role = given.get('role') ?? given.get('accessibilityRole');
      const isNews = t.isStringLiteral(role) && /^(alert|status)$/.test(role.value);
      if (given.has('aria-live') || (isNews && !isTold && !given.has('accessibilityLiveRegion')))
        found.push(`${file}:${loc?.start.line}`);
    },
  });
  return found;
}

test('a phone reads out what a browser reads out', () => {
  const files = globSync('src/**/*.tsx').filter(
    (file) => !/\.(test|web)\./.test(file) && /aria-live|["'](alert|status)["']/.test(readFileSync(file, 'utf8')),
  );
  expect(files.length).toBeGreaterThan(20);
  expect(files.flatMap(silentOnPhones)).toEqual([]);
});

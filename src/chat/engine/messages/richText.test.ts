import { applyFormat, firstLink, hasRichSyntax, parseRichText, plainText, type RichSpan } from './richText';

const parses: [text: string, spans: RichSpan[]][] = [
  ['*bold* and _it_', [{ text: 'bold', b: true }, { text: ' and ' }, { text: 'it', i: true }]],
  ['snake_case_name', [{ text: 'snake_case_name' }]],
  ['2*3*4', [{ text: '2*3*4' }]],
  ['*bold*text', [{ text: '*bold*text' }]],
  ['ş*ince*', [{ text: 'ş*ince*' }]],
  ['* x* ve *x *', [{ text: '* x* ve *x *' }]],
  ['*a *b* c*', [{ text: 'a *b', b: true }, { text: ' c*' }]],
  ['**x**', [{ text: '*x', b: true }, { text: '*' }]],
  ['*_~üç~_*', [{ text: 'üç', b: true, i: true, s: true }]],
  ['||secret||', [{ text: 'secret', spoiler: 1 }]],
  ['||a ||b|| c||', [{ text: 'a ||b', spoiler: 1 }, { text: ' c||' }]],
  ['||a *||b||* c||', [{ text: 'a *||b', spoiler: 1 }, { text: '* c||' }]],
  ['a||b||', [{ text: 'a||b||' }]],
  ['||`kod`||', [{ text: 'kod', code: true }]],
  ['`a\nb`', [{ text: '`a\nb`' }]],
  ['`a*b*`', [{ text: 'a*b*', code: true }]],
  ['bak ```\njs\n*1*\n``` ok', [{ text: 'bak ' }, { text: 'js\n*1*', code: true, block: true }, { text: ' ok' }]],
  ['``````', [{ text: '``````' }]],
  [
    'see https://x.example/a_b_*c*.',
    [{ text: 'see ' }, { text: 'https://x.example/a_b_*c*', link: 'https://x.example/a_b_*c*' }, { text: '.' }],
  ],
  [
    'www.x.example’de “https://y.example/ş…”',
    [
      { text: 'www.x.example', link: 'https://www.x.example' },
      { text: '’de “' },
      { text: 'https://y.example/ş', link: 'https://y.example/ş' },
      { text: '…”' },
    ],
  ],
  ['(www.x.example)', [{ text: '(' }, { text: 'www.x.example', link: 'https://www.x.example' }, { text: ')' }]],
  ['Http://x.example', [{ text: 'Http://x.example' }]],
  ['HTTP://x.example', [{ text: 'HTTP://x.example', link: 'HTTP://x.example' }]],
  ['biri@www.x.example', [{ text: 'biri@www.x.example' }]],
  ['www.', [{ text: 'www.' }]],
  [
    '@depo hi @Kasa.',
    [{ text: '@depo', mention: 'depo' }, { text: ' hi ' }, { text: '@Kasa', mention: 'kasa' }, { text: '.' }],
  ],
  ['@ab x@abc ç@abc', [{ text: '@ab x@abc ç@abc' }]],
  [`@${'K'.repeat(26)}`, [{ text: `@${'K'.repeat(24)}`, mention: 'k'.repeat(24) }, { text: 'KK' }]],
  [
    '*selam @kasa*',
    [
      { text: 'selam ', b: true },
      { text: '@kasa', b: true, mention: 'kasa' },
    ],
  ],
  ['`@kasa`', [{ text: '@kasa', code: true }]],
];

test.each(parses)('%j is read as its spans', (text, spans) => {
  expect(parseRichText(text)).toEqual(spans);
});

test('a long text is read up to a limit', () => {
  expect(parseRichText(`*a* ${'b'.repeat(9000)}`).map(({ text }) => text.length)).toEqual([1, 7997]);
});

test('plain text hides each spoiler once and keeps the rest readable', () => {
  expect(plainText('a ||b|| c ||d *e* @kasa|| ```f```')).toBe('a ▒▒▒ c ▒▒▒ f');
  expect(plainText(null)).toBe('');
  expect(firstLink('*önce* www.a.example sonra https://b.example')).toBe('https://www.a.example');
  expect(firstLink('yok')).toBeNull();
});

test('texts that can hold no markup are told apart', () => {
  expect(['merhaba dünya!', '', null].map(hasRichSyntax)).toEqual([false, false, false]);
  expect(['a*', 'WWW.x', 'hTTp://'].map(hasRichSyntax)).toEqual([true, true, true]);
});

const formats: [string, number, number, Parameters<typeof applyFormat>[2], string, number, number][] = [
  ['merhaba dünya', 0, 7, 'b', '*merhaba* dünya', 1, 8],
  ['*merhaba* dünya', 1, 8, 'b', 'merhaba dünya', 0, 7],
  ['*merhaba* dünya', 0, 9, 'b', 'merhaba dünya', 0, 7],
  ['merhaba dünya', 8, 0, 'i', '_merhaba_ dünya', 1, 8],
  ['abc', 1, 1, 'spoiler', 'a||||bc', 3, 3],
  ['a   b', 1, 4, 's', 'a   b', 1, 4],
  ['abc', 2, 99, 'code', 'ab`c`', 3, 4],
];

test.each(formats)('%j from %i to %i formatted with %s', (text, start, end, key, result, from, to) => {
  expect(applyFormat(text, { start, end }, key)).toEqual({ text: result, sel: { start: from, end: to } });
});

test.each(['```a', '(*a', '`a\n'])('a text of many "%s" that nothing closes is parsed at once', (opening) => {
  const text = opening.repeat(8000 / opening.length);
  // The quickest of a few: a busy machine makes single ones slow.
  const times = Array.from({ length: 5 }, () => {
    const start = performance.now();
    parseRichText(text);
    return performance.now() - start;
  });
  expect(Math.min(...times)).toBeLessThan(100);
});

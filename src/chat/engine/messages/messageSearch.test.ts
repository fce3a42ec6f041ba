import {
  activeFilterCount,
  buildSearchQuery,
  EMPTY_FILTERS,
  findInThread,
  highlightRanges,
  snippetStart,
} from './messageSearch';

const NEW_YEAR_NIGHT = Date.UTC(2026, 11, 31, 23, 30);
const MARCH = Date.UTC(2026, 2, 10, 9);

const queries: [changes: object, now: number, query: object | null][] = [
  [{ q: 'a' }, MARCH, null],
  [{ q: ' ', conversation: { id: 4 }, range: 'today' }, MARCH, null],
  [{ q: 'a', type: 'photo' }, MARCH, { type: 'photo' }],
  [
    { q: '  kasa   fişi ', from: { id: 9 }, conversation: { id: 4 } },
    MARCH,
    { q: 'kasa fişi', from: 9, conversation_id: 4 },
  ],
  [{ q: 'x'.repeat(150) }, MARCH, { q: 'x'.repeat(100) }],
  [{ q: `${'x'.repeat(99)}😀` }, MARCH, { q: 'x'.repeat(99) }],
  [{ q: 'ab', range: 'today' }, NEW_YEAR_NIGHT, { q: 'ab', date_from: '2027-01-01', date_to: '2027-01-01' }],
  [{ q: 'ab', range: '7d' }, MARCH, { q: 'ab', date_from: '2026-03-04', date_to: '2026-03-10' }],
  [{ q: 'ab', range: '30d' }, MARCH, { q: 'ab', date_from: '2026-02-09', date_to: '2026-03-10' }],
];

test.each(queries)('%j asks the server', (changes, now, query) => {
  expect(buildSearchQuery({ ...EMPTY_FILTERS, ...changes }, now)).toEqual(query);
});

test('active filters are counted without the text', () => {
  expect(activeFilterCount({ ...EMPTY_FILTERS, q: 'kasa' })).toBe(0);
  expect(activeFilterCount({ ...EMPTY_FILTERS, type: 'file', from: { id: 1 }, range: 'today' })).toBe(3);
});

test('hits are marked where they stand in the shown text', () => {
  expect(highlightRanges('Şube şubesi', 'sube')).toEqual([
    [0, 4],
    [5, 9],
  ]);
  expect(highlightRanges('İİ IŞIK', 'isik')).toEqual([[3, 7]]);
  expect(highlightRanges('kasa fişi', 'fi kasa şi sa')).toEqual([
    [0, 4],
    [5, 9],
  ]);
  expect(highlightRanges('kasa', '  ')).toEqual([]);
});

test.each([
  ['Kasa fişi', 'fişi', 'Kasa'],
  [`${'Uzun bir giriş. '.repeat(8)}Sonra kasa fişi`, 'kasa', 'Uzun bir giriş. Sonra kasa'],
  [`${'Uzun bir giriş. '.repeat(8)}Sonra kasa fişi`, 'u kasa', 'Uzun bir giriş. Sonra kasa'],
  [`${'Uzun bir giriş. '.repeat(8)}https://mirelo.example/blog/stok-yonetimi`, 'stok', 'stok-yonetimi'],
])('a short look at %j shows %s', (text, q, begins) => {
  expect(text.slice(snippetStart(text, highlightRanges(text, q)))).toMatch(new RegExp(`^${begins}`));
});

test('a thread is searched from its newest message, without what no one can read there', () => {
  const message = (id: number, body: string | null, changes = {}) =>
    ({ id, body, deleted: false, type: 'text', ...changes }) as Parameters<typeof findInThread>[0][number];
  const thread = [
    message(1, 'Çay var'),
    message(2, 'çay', { deleted: true }),
    message(3, 'çay', { type: 'system' }),
    message(4, null),
    message(5, 'bir çay daha'),
    message(-1, 'çay'),
  ];
  expect(findInThread(thread, ' CAY ')).toEqual([5, 1]);
  expect(findInThread(thread, 'ç')).toEqual([]);
});

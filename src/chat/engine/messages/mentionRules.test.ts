import { activeMention, applyMention, mentionedNames, suggestMentions } from './mentionRules';

const typed: [text: string, caret: number, found: ReturnType<typeof activeMention>][] = [
  ['merhaba @de', 11, { start: 8, query: 'de' }],
  ['(@Kasa', 6, { start: 1, query: 'kasa' }],
  ['@ILKER', 6, { start: 0, query: 'ilker' }],
  ['@', 1, { start: 0, query: '' }],
  ['mail@ab', 7, null],
  ['@kasa ', 6, null],
  ['kasa', 4, null],
  ['@kasa', 0, null],
  ['@kasa', 6, null],
  [`@${'a'.repeat(24)}`, 25, { start: 0, query: 'a'.repeat(24) }],
  [`@${'a'.repeat(25)}`, 26, null],
];

test.each(typed)('at %j with the caret at %i', (text, caret, found) => {
  expect(activeMention(text, caret)).toEqual(found);
});

test('the chosen name replaces the whole old one and leaves a single blank', () => {
  expect(applyMention('@deneme dünya', { start: 0 }, 3, 'kasa')).toEqual({ text: '@kasa dünya', caret: 6 });
  expect(applyMention('bak @d, sonra', { start: 4 }, 6, 'depo')).toEqual({ text: 'bak @depo , sonra', caret: 10 });
});

test('mentioned names come once each, as the server finds them', () => {
  expect(mentionedNames('@Kasa. ve @kasa, ç@depo @ab. a@yok @@yok @herkes')).toEqual(['kasa', 'depo', 'ab', 'herkes']);
  expect(mentionedNames('@... @ab')).toEqual([]);
  expect(mentionedNames(null)).toEqual([]);
});

test('people are offered by how well they match, then in Turkish order', () => {
  const person = (id: number, name: string, username: string) => ({ id, name, username, avatar: null });
  const people = [
    person(1, 'Merkez Şube', 'merkez'),
    person(2, 'Zeynep', 'gece_sube'),
    person(3, 'Şube Depo', 'depo'),
    person(4, 'Ali', 'subeci'),
    person(5, 'Çınar', 'cinar'),
    person(6, 'Can', 'can'),
    person(7, 'Sube Ben', 'sube'),
  ];
  const offered = (query: string, options = {}) =>
    suggestMentions(people, query, { myId: 7, ...options }).map(({ id }) => id);
  expect(offered('sube')).toEqual([4, 3, 1, 2]);
  expect(offered('c')).toEqual([6, 5, 4, 2]);
  expect(offered('', { everyone: true, limit: 3 })).toEqual([0, 4, 6]);
  expect(['her', 'ev', 'ka'].map((query) => offered(query, { everyone: true })[0])).toEqual([0, 0, undefined]);
});

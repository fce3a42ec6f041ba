/*
 * Tests the small display rules of a message with worked values: photo frames, sender colours,
 * links of automatic lines, quotes and link hosts.
 */
import type { AutoNote } from '@/api/records/chat';
import { autoLink, linkHost, photoHeight, quoteText, senderColor } from './messageRules';

// A ratio of 4 is lowered to 1.8, and 300 / 1.8 gives 167. A ratio of 0.25 is raised to 0.5, which
// gives 600 and is cut to 340. Missing or zero sizes count as 4 × 3, hence 225.
test.each([
  [4000, 1000, 167], // not flatter than 1.8
  [1000, 4000, 340], // not higher than 340
  [800, 600, 225],
  [null, null, 225],
  [0, 0, 225],
])('a photo of %s × %s stands in a frame 300 wide and %s high', (width, height, frame) => {
  expect(photoHeight({ width, height }, 300)).toBe(frame);
});

// The table has ten colours: 20 leads to index 0, and -13 and 3 both lead to index 3. The flag
// user_mirelo overrides the id 7.
test('a sender keeps a colour of the table, whatever the id', () => {
  const of = (user_id: number | null, user_mirelo = false) => senderColor({ user_id, user_mirelo });
  expect([of(null), of(20), of(7, true)]).toEqual(['#c4b5fd', '#c4b5fd', '#c4b5fd']);
  expect(of(-13)).toBe(of(3));
});

test.each<[string | null, string | null]>([
  ['/stok/3?sube=1', 'https://app.example/stok/3?sube=1'],
  ['.kotu.example/', null],
  ['@kotu.example', null],
  ['//kotu.example', null],
  ['/\\kotu.example', null],
  [null, null],
])('an automatic line that names %s opens %s', (url, address) => {
  const auto: AutoNote = { icon: 'box', url, label: 'Aç' };
  expect(autoLink('https://app.example/', auto)).toBe(address);
  expect(autoLink('https://app.example/', { ...auto, label: null })).toBeNull();
  expect(autoLink('', auto)).toBeNull();
});

test('a quote keeps hidden text hidden', () => {
  expect(quoteText({ type: 'text', deleted: false, body: '*Katil* ||uşak||' })).toBe('Katil ▒▒▒');
});

test('a link without a site name shows its host', () => {
  expect(['HTTPS://ornek.com/a/b', 'www.ornek.com'].map(linkHost)).toEqual(['ornek.com', 'www.ornek.com']);
});

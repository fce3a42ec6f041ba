import type { PersonRelation } from '@/api/records/people';
import { appearsIn, groupRoom, pageOffer, searchOffer, wantedPerson } from './peopleRules';

test.each<[PersonRelation, string, string, string]>([
  [{ state: 'connected' }, 'Yaz', 'Mesaj yaz', 'Mesaj yaz'],
  [{ state: 'support' }, 'Yaz', 'Mesaj yaz', 'Mesaj yaz'],
  [{ state: 'colleague' }, 'Yaz', 'Mesaj yaz', 'Mesaj yaz'],
  [{ state: 'incoming' }, 'İsteği gör', 'İsteğini gör', 'İsteğini gör'],
  [{ state: 'requested' }, '(İstek gönderildi)', '(İstek gönderildi)', '(İstek gönderildi)'],
  [{ state: 'none', can_request: true }, 'İstek gönder', 'Mesaj isteği gönder', 'Mesaj isteği gönder'],
  [{ state: 'none' }, '(Kapalı)', '(Mesaj isteği kapalı)', 'Destek sohbeti aç'],
])('%j: the buttons of search, page, and page for support', (relation, search, page, support) => {
  // In brackets: cannot be pressed.
  const offers = [searchOffer(relation), pageOffer(relation, false), pageOffer(relation, true)];
  expect(offers.map(({ text, enabled }) => (enabled ? text : `(${text})`))).toEqual([search, page, support]);
});

test('a private group holds fifty people, its maker included; a business sets no limit', () => {
  expect([0, 1, 45, 50, 60].map((members) => groupRoom(members, true))).toEqual([49, 49, 5, 0, 0]);
  expect(groupRoom(60, false)).toBe(Number.POSITIVE_INFINITY);
});

test('people are looked for as they are written', () => {
  expect([' @deniz ', '@@deniz', 'de'].map(wantedPerson)).toEqual(['deniz', '@deniz', 'de']);
  expect(appearsIn('ISIL k', 'Işıl', 'Kasiyer', null)).toBe(true);
  expect(appearsIn('deniz ', 'Deniz', null)).toBe(true);
  expect(appearsIn('deniz x', 'Deniz', null)).toBe(false);
});

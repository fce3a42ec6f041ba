import type { ImportCategory } from '@/api/records/restaurant';
import { doubt, isKnown, openReview, priced, priceField, type Review, renamed, reviewed, without } from './review';

const MENU: ImportCategory[] = [
  { name_tr: 'Kahveler', icon: 'coffee', items: [{ name_tr: 'Cortado', price: 0, uncertain: true, note: 'Bulanık' }] },
  {
    name_tr: 'Tatlılar',
    items: [
      { name_tr: 'Sufle', price: 1250.5, uncertain: true, note: 'Bulanık' },
      { name_tr: 'Sufle', price: 1250, vegan: true },
    ],
  },
];

const rows = (review: Review) => review.flatMap((category) => category.rows);
const fields = (review: Review) => rows(review).map(priceField);

test('a price stands in its field so that it can be typed on', () => {
  const review = openReview(MENU);
  expect(fields(review)).toEqual(['', '1250,50', '1250']);
  const last = rows(review)[2]!.id;
  for (const [typed, price] of [
    ['1.250', 1250],
    ['1.25', 1.25],
    ['12,5', 12.5],
    ['abc', 0],
  ] as const) {
    const changed = priced(review, last, typed);
    expect(fields(changed)[2]).toBe(typed);
    expect(reviewed(changed)[1]!.items[1]).toEqual({ name_tr: 'Sufle', price, vegan: true, uncertain: false });
  }
});

test('corrections stay with their row when another with its name is deleted, and a category goes with its last', () => {
  const [cortado, sufle, other] = rows(openReview(MENU)).map(({ id }) => id);
  let review = priced(openReview(MENU), sufle!, '99');
  review = renamed(review, other!, 'Profiterol');
  review = without(without(review, sufle!), cortado!);
  expect(fields(review)).toEqual(['1250']);
  expect(reviewed(review)).toEqual([
    { name_tr: 'Tatlılar', items: [{ name_tr: 'Profiterol', price: 1250, vegan: true }] },
  ]);
});

test.each([
  [{ name_tr: 'Çay', price: 0, note: 'Bulanık' }, 'Fiyatı girin'],
  [{ name_tr: 'Çay', price: 20, note: 'Bulanık' }, 'Bulanık'],
  [{ name_tr: 'Çay', price: 20 }, 'Fiyatı kontrol edin'],
])('%p is to be looked at', (item, text) => {
  expect(doubt(item)).toBe(text);
});

test('a category is known by its Turkish name', () => {
  expect(isKnown({ name_tr: ' IZGARALAR', items: [] }, ['Izgaralar'])).toBe(true);
  expect(isKnown({ name_tr: 'Çaylar', items: [] }, ['Caylar'])).toBe(false);
});

import type { MenuInsights, MenuItem } from '@/api/records/restaurant';
import { insightTags, type MenuFilter, passesFilter, priceText, timeLeft, typedPrice } from './menuRules';

const insights = {
  days: 30,
  has_sales: true,
  stars: [{ id: 1 }, { id: 2 }],
  dead: [{ id: 3 }, { id: 2 }],
  sleepy: [{ id: 4, qty: 2.5 }],
} as MenuInsights;

test('the last thing known of an item is its tag', () => {
  expect(
    Object.fromEntries([...insightTags(insights)].map(([id, { kind, text }]) => [id, `${kind}: ${text}`])),
  ).toEqual({
    1: 'star: Ciroda #1',
    2: 'dead: 30 gündür satış yok',
    3: 'dead: 30 gündür satış yok',
    4: 'sleepy: 30 günde 2,5 adet',
  });
  expect(insightTags({ ...insights, has_sales: false }).size).toBe(0);
});

test.each<[MenuFilter, number[]]>([
  ['all', [1, 2, 3]],
  ['off', [2]],
  ['dead', [2, 3]],
  [7, [1, 3]],
])('the filter %s', (filter, ids) => {
  const items = [
    { id: 1, category_id: 7, active: true },
    { id: 2, category_id: 8, active: false },
    { id: 3, category_id: 7, active: true },
  ] as MenuItem[];
  const tags = insightTags(insights);
  expect(items.filter((item) => passesFilter(item, filter, tags.get(item.id))).map(({ id }) => id)).toEqual(ids);
});

test.each([
  [null, 'satış yok', 'none'],
  [59, '~59 dk', 'now'],
  [60, '~1 sa', 'now'],
  [61, '~1 sa', 'soon'],
  [140, '~2,3 sa', 'soon'],
])('%p minutes', (minutes, text, urgency) => {
  expect(timeLeft(minutes)).toEqual({ text, urgency });
});

test.each([
  ['0,', 0],
  ['999999', 999_999],
  ['999999,01', null],
  ['', null],
  [priceText(1250.5), 1250.5],
  [priceText(1250), 1250],
  [priceText(null), null],
])('%p typed is the price %p', (text, price) => {
  expect(typedPrice(text)).toBe(price);
});

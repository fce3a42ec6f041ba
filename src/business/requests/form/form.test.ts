/*
 * Checks the form's logic without rendering it: basket changes, the body that is sent, the sorting
 * of server messages and the choice of days. Most cases start from one shared basket, `filled`,
 * which no test alters because the basket functions return new arrays.
 */
import { addProduct, type Basket, changeLine, putBack, requestBody, stepped } from './basket';
import { readFaults } from './formFaults';
import { istanbulToday, neededDays } from './neededDays';

const hit = (id: number, name: string, unit: string | null = 'kg') => ({ id, name, unit, category: null });
/**
 * Four taps make three lines: the second “Un” raises the first to 2 and keeps its place. “Poşet”
 * has no unit, which later shows that a null unit is left out.
 */
const filled = [hit(1, 'Un'), hit(2, 'Süt', 'lt'), hit(3, 'Poşet', null), hit(1, 'Un')].reduce<Basket>(addProduct, []);

test('a product that is tapped again grows, and a removed one comes back to its place', () => {
  expect(filled.map(({ name, qty }) => [name, qty])).toEqual([
    ['Un', 2],
    ['Süt', 1],
    ['Poşet', 1],
  ]);
  // Put back at 1, the line stands between the others again. In an empty basket the same place
  // simply means the end. For a product that is present, the very same array returns, hence
  // `toBe`.
  const without = filled.filter(({ name }) => name !== 'Süt');
  expect(putBack(without, filled[1]!, 1)).toEqual(filled);
  expect(putBack([], filled[1]!, 1)).toEqual([filled[1]]);
  expect(putBack(filled, filled[1]!, 0)).toBe(filled);
});

// 1 − 1 is 0 and below the minimum of 0.01. 1.01 − 1 leaves a binary remainder that rounding
// removes. 99,999,998.5 + 1 exceeds the maximum by a half.
test.each([
  [1, -1, null],
  [1.01, -1, 0.01],
  [1.5, 1, 2.5],
  [99_999_998.5, 1, null],
] as const)('a step from %d by %d leads to %p', (qty, step, next) => {
  expect(stepped(qty, step)).toBe(next);
});

test('what is empty is not sent', () => {
  const basket = changeLine(filled, 2, { note: ' taze ' });
  expect(requestBody(basket, { priority: 'urgent', neededBy: '2026-01-05', notes: ' Akşama ', branch: 4 })).toEqual({
    priority: 'urgent',
    needed_by: '2026-01-05',
    notes: 'Akşama',
    branch_id: 4,
    items: [
      { product_id: 1, quantity: 2, unit: 'kg' },
      { product_id: 2, quantity: 1, unit: 'lt', line_note: 'taze' },
      { product_id: 3, quantity: 1 },
    ],
  });
  expect(requestBody([], { priority: 'normal', neededBy: null, notes: '  ', branch: null })).toEqual({
    priority: 'normal',
    items: [],
  });
});

test('every message of the server has its place', () => {
  const messages = {
    needed_by: ['Tarih geçti.', 'Başka'],
    'items.1.quantity': ['Çok fazla.'],
    'items.1.unit': ['Birim yok.'],
    'items.10.unit': ['Satır yok.'],
    depot: ['Depo kapalı.'],
    notes: [],
  };
  expect(readFaults(messages, filled)).toEqual({
    fields: { needed_by: 'Tarih geçti.' },
    lines: { 2: 'Çok fazla.' },
    others: ['Satır yok.', 'Depo kapalı.'],
  });
});

test('after midnight the new date has begun, though not the business day', () => {
  // Half past midnight in Istanbul is still 21:30 of the day before in UTC. One hour earlier the
  // Istanbul date is 28 February.
  const night = Date.parse('2026-03-01T00:30:00+03:00');
  expect(istanbulToday(night)).toBe('2026-03-01');
  expect(istanbulToday(night - 3_600_000)).toBe('2026-02-28');
  const days = neededDays('2026-12-18');
  expect(days).toHaveLength(8);
  expect(days.slice(0, 2).map(({ label }) => label)).toEqual(['Bugün', 'Yarın']);
  // The pattern accepts the date with or without its year.
  expect(days[2]).toMatchObject({ day: '2026-12-20', label: expect.stringMatching(/^20 Aralık( 2026)? Paz$/) });
});

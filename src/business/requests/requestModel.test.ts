/*
 * Pins down the rules around a request's life: the texts for filters and empty lists, the
 * quantities that an action proposes, the reading of typed numbers, and the steps drawn for each
 * status. The cases are mostly tables of input and expected result, run against one shared item
 * line or a set of empty stamps that single cases override.
 */
import type { MaterialRequest, MaterialRequestItem, RequestAction } from '@/api/records/operations';
import { checkInput, emptyInput, typedQty } from './actionInput';
import { defaultQty, differenceText, emptyCopy, isRequestFilter, qtyInput, stockChip } from './requestModel';
import { requestSteps } from './requestSteps';

/**
 * Asked for 12, approved with 0, not yet shipped or received. The 0 beside the nulls tells a check
 * for null from one for falsy values.
 */
const line = {
  unit: 'kg',
  id: 7,
  quantity: 12,
  approved_qty: 0,
  shipped_qty: null,
  received_qty: null,
} as MaterialRequestItem;

test('filters are known by their keys', () => {
  expect(['all', 'overdue', 'Açık', '', 3, ['open']].map(isRequestFilter)).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
  ]);
});

// Search text outranks the urgent switch, and that outranks the plain text of the filter: the last
// row is urgent too, yet speaks of no match.
test.each([
  ['pending', '', true, 'Onay bekleyen acil talep yok'],
  ['shipped', '', false, 'Yolda talep yok'],
  ['all', '', true, 'Acil talep yok'],
  ['all', '', false, 'Henüz talep yok'],
  ['pending', '#12', true, 'Eşleşen talep yok'],
] as const)('an empty list of "%s", searched for "%s", urgent %s', (filter, search, urgent, title) => {
  expect(emptyCopy(filter, search, urgent).title).toBe(title);
});

test('an action proposes what the step before has settled', () => {
  expect(defaultQty('approve', line)).toBe(12);
  // An approved 0 is a decision, and no missing value.
  expect(defaultQty('ship', line)).toBe(0);
  // Nothing has been shipped, so the quantity asked for is proposed, not the approved 0.
  expect(defaultQty('receive', line)).toBe(12);
});

// Four decimals at most, a comma as the separator and no grouping of thousands, since the text
// goes back into an input. 0.00004 rounds to plain “0”.
test.each([
  [2.5, '2,5'],
  [1000, '1000'],
  [1.23456, '1,2346'],
  [0.00004, '0'],
])('%d is typed as "%s"', (quantity, text) => {
  expect(qtyInput(quantity)).toBe(text);
});

test('differences and stock levels', () => {
  expect(differenceText(9.5, 10, 'kg')).toBe('−0,5 kg');
  // 0.1 + 0.2 is 0.30000000000000004 in binary; such a remainder must not show as a difference.
  expect(differenceText(0.1 + 0.2, 0.3, 'kg')).toBeNull();
  expect(differenceText(3, null, 'kg')).toBeNull();
  // The status decides, not the number: with “out” the chip says that there is none, although the
  // quantity is 3.
  expect(stockChip({ quantity: 3, status: 'out' }, 'kg')).toEqual({ label: 'Stokta yok', tone: 'bad' });
  expect(stockChip({ quantity: 3, status: 'low' }, 'kg')).toEqual({ label: 'Az: 3 kg', tone: 'warn' });
  expect(stockChip(null, 'kg')).toBeNull();
});

// What is typed into an action -----------------------------------------------

const check = (action: RequestAction, typed: string, note = '') =>
  checkInput({ action, note, quantities: { 7: typed } }, [line]);

// A comma marks decimals. A point does too in “1.5”, but before a comma, as in “1.500,25”, it
// groups thousands. Two commas make no number and get the same message as an empty field; 0 is a
// valid answer.
test.each([
  ['1,5', 1.5],
  ['1.5', 1.5],
  ['1.500,25', 1500.25],
  ['0', 0],
  ['99999999', 99_999_999],
  ['', 'Miktar girin (0 olabilir).'],
  ['1,2,3', 'Miktar girin (0 olabilir).'],
  ['100000000', 'Miktar çok büyük.'],
])('a quantity of "%s"', (typed, expected) => {
  expect(check('ship', typed)).toEqual(
    typeof expected === 'number'
      ? { send: { action: 'ship', items: [{ id: 7, qty: expected }] } }
      : { faults: { quantities: { 7: expected } } },
  );
});

// Three digits after a point can be read both ways, and the unit settles it: weights and volumes,
// in any case of letters, give 1.5, pieces and boxes 1500.
test.each([
  ['kg', 1.5],
  ['Lt', 1.5],
  ['adet', 1500],
  ['kutu', 1500],
])('1.500 %s are %d', (unit, qty) => {
  expect(checkInput({ action: 'ship', note: '', quantities: { 7: '1.500' } }, [{ ...line, unit }])).toEqual({
    send: { action: 'ship', items: [{ id: 7, qty }] },
  });
});

test('a rejection needs its reason, and only quantities that an action sets are sent', () => {
  expect(check('reject', '1', ' ')).toEqual({
    faults: { note: 'Ret nedenini yazın; şubeye bu not iletilir.', quantities: {} },
  });
  // A blank note is left out of the body, and so are quantities, which cancelling does not set.
  expect(check('cancel', '', '  ')).toEqual({ send: { action: 'cancel' } });
  expect(check('prepare', '', ' Akşama ')).toEqual({ send: { action: 'prepare', note: 'Akşama' } });
  expect(emptyInput('approve', [line]).quantities).toEqual({ 7: '12' });
  expect(emptyInput('prepare', [line]).quantities).toEqual({});
  // Sign, space and letter are dropped while typing; separators stay, even one at the end.
  expect(typedQty('-1 a,5.')).toBe('1,5.');
});

// Steps ----------------------------------------------------------------------

const stamps = {
  approved_at: null,
  approved_by: null,
  prepared_at: null,
  prepared_by: null,
  shipped_at: null,
  shipped_by: null,
  received_at: null,
  received_by: null,
};
/**
 * Shortens the result for the table: the states as one string, and the end as its time and person,
 * or null for a request still under way.
 */
const drawn = (request: object) => {
  const { steps, end } = requestSteps({
    created_at: '1',
    requested_by: 'Mert',
    updated_at: '9',
    stamps,
    timeline: [],
    status_label: 'Reddedildi',
    ...request,
  } as unknown as MaterialRequest);
  return [steps.map(({ state }) => state).join(' '), end && [end.at, end.by]];
};

// Preparation without a stamp is “skipped” once a later step has one. An unknown status leaves all
// five steps ahead. A rejected or cancelled request stops at the last step it reached; its end
// comes from the timeline, or from `updated_at` with no name where the timeline is empty.
test.each([
  ['a new one', { status: 'pending' }, 'current ahead ahead ahead ahead', null],
  [
    'one shipped without preparation',
    { status: 'shipped', stamps: { ...stamps, approved_at: '2', shipped_at: '3' } },
    'passed passed skipped current ahead',
    null,
  ],
  ['one of an unknown status', { status: 'parked' }, 'ahead ahead ahead ahead ahead', null],
  ['one rejected at once', { status: 'rejected' }, 'passed', ['9', null]],
  [
    'one cancelled on its way',
    {
      status: 'cancelled',
      stamps: { ...stamps, approved_at: '2', shipped_at: '3' },
      timeline: [{ type: 'cancelled', at: '5', user: 'Ayşe' }],
    },
    'passed passed skipped passed',
    ['5', 'Ayşe'],
  ],
])('the steps of %s', (_, request, states, end) => {
  expect(drawn(request)).toEqual([states, end]);
});

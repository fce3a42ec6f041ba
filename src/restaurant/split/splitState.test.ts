import {
  openSplit,
  type Split,
  typedAmount,
  withName,
  withoutPerson,
  withPerson,
  withRest,
  withTyped,
} from './splitState';

const names = ({ people }: Split) => people.map(({ name }) => name);

test.each([
  [6, 6],
  [12, 8],
  [0, 2],
])('a table for %p opens with %p people', (seats, people) => {
  expect(openSplit(seats).people).toHaveLength(people);
});

test('names, amounts and lines move up with their people', () => {
  let split = withTyped({ ...openSplit(4), selected: 3 }, '50');
  split = withName(split, 3, '  Ece ');
  split = withoutPerson({ ...split, assignments: new Map([['a', [1, 3]]]) }, 1);
  expect(names(split)).toEqual(['', '', 'Ece']);
  expect(typedAmount(split.people[2]!)).toBe(50);
  expect(split.assignments.get('a')).toEqual([2]);
});

test.each([
  ['the last one leaves and was selected', 3, 3, 2],
  ['somebody before the selected one leaves', 1, 3, 2],
  ['the selected one leaves', 1, 1, 1],
  ['somebody behind the selected one leaves', 2, 1, 1],
])('%s', (_, gone, selected, expected) => {
  expect(withoutPerson({ ...openSplit(4), selected }, gone).selected).toBe(expected);
});

test('somebody new is selected at once', () => {
  expect(withPerson(openSplit(2))).toMatchObject({ selected: 2, people: { length: 3 } });
});

test.each([
  ['1.234,50', 1234.5],
  ['1.250', 1250],
  ['-5', 0],
  ['abc', 0],
])('%p typed is %p', (typed, amount) => {
  expect(typedAmount({ name: '', typed })).toBe(amount);
});

test('the rest joins what was typed, in a form that can be typed on', () => {
  const typed = withTyped({ ...openSplit(2), mode: 'amount' }, '10');
  const rest = (total: number) => withRest(typed, { lines: [], total }).people[0]!.typed;
  expect([rest(25), rest(1250.1)]).toEqual(['25', '1250,10']);
});

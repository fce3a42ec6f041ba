import type { ChatPoll } from '@/api/records/chat';
import {
  applyVote,
  leadingOptions,
  nextSelection,
  normalizeOptionFields,
  optionPercent,
  validatePoll,
} from './pollRules';

const ME = { id: 12, name: 'Ece' };

function poll(votes: number[], changes: Partial<ChatPoll> = {}): ChatPoll {
  return {
    id: 1,
    question: 'Ne zaman?',
    multiple: false,
    anonymous: false,
    closed: false,
    closed_at: null,
    can_close: false,
    can_vote: true,
    total_voters: votes.reduce((sum, count) => sum + count, 0),
    my_votes: [],
    options: votes.map((count, index) => ({ id: index + 1, text: `${index}`, votes: count, me: false, voters: [] })),
    ...changes,
  };
}

test('a tap takes back the only vote, replaces a single one and toggles one of several', () => {
  expect(nextSelection(poll([1, 0], { my_votes: [1] }), 1)).toEqual([]);
  expect(nextSelection(poll([1, 0], { my_votes: [1] }), 2)).toEqual([2]);
  expect(nextSelection(poll([1, 0], { multiple: true, my_votes: [1] }), 2)).toEqual([1, 2]);
  expect(nextSelection(poll([1, 1], { multiple: true, my_votes: [1, 2] }), 1)).toEqual([2]);
});

test('a vote moves with its voter and leaves the number of voters', () => {
  const voted = applyVote(poll([2, 1, 0]), [1], ME);
  const moved = applyVote(voted, [2], ME);
  expect(voted.total_voters).toBe(4);
  expect(moved.total_voters).toBe(4);
  expect(moved.my_votes).toEqual([2]);
  expect(moved.options.map(({ votes, me, voters }) => [votes, me, voters])).toEqual([
    [2, false, []],
    [2, true, [ME]],
    [0, false, []],
  ]);
  expect(moved.options[2]).toBe(voted.options[2]);
  expect(applyVote(moved, [], ME).total_voters).toBe(3);
});

test('no count falls below zero, and an anonymous poll names nobody', () => {
  const torn = poll([0, 0], { my_votes: [1], total_voters: 0, anonymous: true });
  const result = applyVote(torn, [], ME);
  expect([result.total_voters, result.options[0]!.votes]).toEqual([0, 0]);
  expect(applyVote(torn, [2], ME).options[1]!.voters).toEqual([]);
});

test('shares count people where several options may be chosen, else votes', () => {
  expect(optionPercent(poll([3, 4], { multiple: true, total_voters: 4 }), 3)).toBe(75);
  expect(optionPercent(poll([1, 1, 1]), 1)).toBe(33);
  expect(optionPercent(poll([0, 0]), 0)).toBe(0);
  expect([poll([0, 0]), poll([2, 1, 2])].map(leadingOptions)).toEqual([[], [1, 3]]);
});

const forms: [question: string, options: string[], message: string | null][] = [
  ['  ', [], 'Anket sorusunu yazın.'],
  ['x'.repeat(201), ['a', 'b'], 'Soru en fazla 200 karakter olabilir.'],
  ['?', ['a', ' '], 'En az 2 seçenek gerekli.'],
  ['?', [...'abcdefghijklm'], 'En fazla 12 seçenek eklenebilir.'],
  ['?', ['a', 'x'.repeat(101)], 'Bir seçenek en fazla 100 karakter olabilir.'],
  ['?', [' Evet ', 'evet'], 'Aynı seçenek iki kez yazılmış.'],
  ['?', ['İ', 'i'], 'Aynı seçenek iki kez yazılmış.'],
  ['?', ['I', 'i'], null],
];

test.each(forms)('a poll asking %j with %j', (question, options, message) => {
  expect(validatePoll({ question, options })).toBe(message);
});

test('one empty field waits at the end until the most are filled', () => {
  const full = [...'abcdefghijkl'];
  expect(normalizeOptionFields(['a', ' ', 'c'], 12)).toEqual(['a', 'c', '']);
  expect(normalizeOptionFields(full, 12)).toEqual(full);
  expect(normalizeOptionFields([], 12)).toEqual(['', '']);
  expect(normalizeOptionFields(['', 'b', ''], 12)).toEqual(['', 'b', '']);
});

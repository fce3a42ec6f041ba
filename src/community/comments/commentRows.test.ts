/*
 * Checks how `commentRows` merges comments, replies, newly written ones and patches into one flat
 * list, and how `withNextReplies` joins pages. `drawn` turns the rows into a short line of text,
 * so that each case can state the whole order at once.
 */
import type { CommunityComment } from '@/api/records/community';
import { type CommentSources, commentRows, type FetchedReplies, withNextReplies } from './commentRows';

const comment = (id: number, fields: Partial<CommunityComment> = {}) => ({ id, ...fields }) as CommunityComment;
const reply = (id: number, parent_id: number) => comment(id, { parent_id });
/**
 * Replies whose first page has arrived; a null cursor means that there are no more.
 */
const fetched = (cursor: string | null, ...items: CommunityComment[]): FetchedReplies => ({
  items,
  cursor,
  loaded: true,
  loading: false,
});

/** Rows as short texts: "1" a comment, "1!" the pinned one, "-2" a reply, "+3" a way to three more. */
const drawn = (sources: Partial<CommentSources>) =>
  commentRows({ items: [], pinned: null, replies: new Map(), written: [], patches: new Map(), ...sources })
    .map((row) => {
      // The number is printed even when it is 0, since an open cursor alone is enough for this
      // row.
      if (row.type === 'more') return `+${row.remaining}`;
      if (row.type === 'reply') return `-${row.comment.id}`;
      return `${row.comment.id}${row.isPinned ? '!' : ''}`;
    })
    .join(' ');

/**
 * Five replies are counted and two came along, so "+3" follows them.
 */
const busy = comment(1, { replies_count: 5, replies_preview: [reply(11, 1), reply(12, 1)] });

// In the case with new ones, 2 and 12 are already listed and are not repeated, while 31 stands
// below the new comment 3. The patched count of 6 less the visible 11, 12 and 14 gives "+3". In
// the last case the count of 4 less the one visible reply gives 3.
test.each<[string, Partial<CommentSources>, string]>([
  ['the pinned comment stands once, at the top', { items: [comment(2), busy], pinned: busy }, '1! -11 -12 +3 2'],
  [
    'fetched replies take the place of the first ones',
    { items: [busy], replies: new Map([[1, fetched('b', reply(11, 1), reply(13, 1))]]) },
    '1 -11 -13 +3',
  ],
  [
    'at the end nothing leads further',
    { items: [busy], replies: new Map([[1, fetched(null, reply(11, 1))]]) },
    '1 -11',
  ],
  [
    'the server may have more than it counted',
    { items: [comment(1, { replies_count: 1 })], replies: new Map([[1, fetched('b', reply(11, 1))]]) },
    '1 -11 +0',
  ],
  [
    'new ones stand below, each once',
    {
      items: [busy, comment(2)],
      written: [comment(3), reply(14, 1), comment(2), reply(12, 1), reply(31, 3)],
      patches: new Map([[1, { replies_count: 6 }]]),
    },
    '1 -11 -12 -14 +3 2 3 -31',
  ],
  [
    'a deleted comment takes its replies along',
    { items: [busy, comment(2)], pinned: busy, patches: new Map([[1, { deleted: true }]]) },
    '2',
  ],
  [
    'a deleted reply goes alone',
    {
      items: [busy],
      patches: new Map<number, object>([
        [1, { replies_count: 4 }],
        [11, { deleted: true }],
      ]),
    },
    '1 -12 +3',
  ],
])('%s', (_name, sources, rows) => {
  expect(drawn(sources)).toBe(rows);
});

// The second page repeats 11, which is kept once, and has no `next_cursor`, which becomes null.
test('the next replies follow those that are there', () => {
  const first = withNextReplies(
    { items: [], cursor: null, loaded: false, loading: true },
    { comments: [reply(11, 1)], next_cursor: 'b' },
  );
  expect(first).toEqual(fetched('b', reply(11, 1)));
  expect(withNextReplies(first, { comments: [reply(11, 1), reply(12, 1)] })).toEqual(
    fetched(null, reply(11, 1), reply(12, 1)),
  );
});

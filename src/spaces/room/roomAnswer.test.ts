/*
 * Runs the functions that merge server answers into a room on small hand-made views, and checks
 * which messages survive and in what order. A body is made from the id unless one is given, so the
 * expected lists mostly read as ids.
 */
import type { RoomView, SpaceMessage } from '@/api/records/spaces';
import { findSent, knownUpTo, refreshed, withChanged, withNews, withoutMessage, withSent } from './roomAnswer';

/**
 * Each call makes a new object, and changes are told by object identity, so an unchanged message
 * must be the same object in both views.
 */
const message = (id: number, body = `m${id}`, more: Partial<SpaceMessage> = {}) =>
  ({ id, body, kind: 'text', reactions: [], ...more }) as SpaceMessage;

const view = (messages: SpaceMessage[], more: Partial<RoomView> = {}) =>
  ({ room: { format: 'chat' }, here_count: 1, parent: null, messages, polls: [], ...more }) as RoomView;

const shown = ({ messages }: RoomView) => messages.map(({ body }) => body);

test('others’ messages from before an own one are still asked for, and take their place', () => {
  const before = view([message(1)]);
  const now = withSent(before, message(5));
  // Message 5 is marked as early, so asking goes on from 1 and 3 is not skipped.
  expect(knownUpTo(now)).toBe(1);
  const later = withNews(now, view([message(3), message(5), message(6)], { here_count: 4 }), before);
  expect(shown(later)).toEqual(['m1', 'm3', 'm5', 'm6']);
  expect(later.here_count).toBe(4);
  expect(knownUpTo(later)).toBe(6);
  expect(withSent(later, message(5))).toBe(later);
  expect(withNews(later, view([]))).toBe(later);
});

test('a refresh keeps what came after it had left, and drops what is gone', () => {
  const [one, gone] = [message(1), message(2)];
  const before = view([one, gone]);
  const now = withSent(withChanged(before, message(1, 'with a reaction')), message(4));
  // Message 4 is new since `before` and stays; 2 is unchanged and not in the answer, so it goes.
  expect(shown(refreshed(view([message(1, 'old'), message(3)]), before, now))).toEqual(['with a reaction', 'm3', 'm4']);
  // The own message was deleted before the next refresh.
  expect(shown(refreshed(view([message(1), message(3)]), now, now))).toEqual(['m1', 'm3']);
  // Changed here, and deleted there.
  expect(shown(refreshed(view([message(1)]), before, withChanged(before, message(2, 'changed'))))).toEqual(['m1']);
});

test('a refresh keeps older messages, unless some are missing between them and its own', () => {
  const now = view([message(1), message(2), message(3)]);
  const after = (...ids: number[]) =>
    shown(
      refreshed(
        view(
          ids.map((id) => message(id)),
          { has_more: true },
        ),
        now,
        now,
      ),
    );
  expect(after(3, 4)).toEqual(['m1', 'm2', 'm3', 'm4']);
  // The newest known is 3 and the answer starts at 5, so 4 may be missing and the old ones go.
  expect(after(5, 6)).toEqual(['m5', 'm6']);
  expect(shown(withoutMessage(now, 2))).toEqual(['m1', 'm3']);
});

test('a gallery keeps the order of its answer', () => {
  const clips = view([message(9), message(2)], { room: { format: 'gallery' } as RoomView['room'] });
  // Sorting by id would put 2 before 9.
  expect(shown(refreshed(clips, undefined, view([message(5)])))).toEqual(['m9', 'm2']);
});

test('a vote shows in the list, in the pinned card and above a thread, and no older answer undoes it', () => {
  const before = view([message(1)], { polls: [message(1)], parent: message(1) });
  const now = withChanged(before, message(1, 'voted'));
  expect([now.messages[0], now.polls[0], now.parent].map((held) => held?.body)).toEqual(['voted', 'voted', 'voted']);
  expect(refreshed(before, before, now)).toMatchObject({ polls: [{ body: 'voted' }], parent: { body: 'voted' } });
  // Message 2 is there because news without messages is ignored altogether.
  expect(withNews(now, view([message(2)], { polls: [message(1)] }), before).polls[0]?.body).toBe('voted');
});

test('the copy of an own message is told from others that say the same', () => {
  const mine = { mine: true };
  const list = [message(1, 'ok', mine), message(2, 'ok'), message(3, 'ok', mine), message(4, 'ok', mine)];
  // 1 is not after `since`, 2 is someone else's and 3 is taken, which leaves 4.
  expect(findSent(list, message(-1, 'ok'), 1, new Set([3]))?.id).toBe(4);
  expect(findSent(list, message(-1, 'ok', { kind: 'poll' }), 0, new Set())).toBeUndefined();
});

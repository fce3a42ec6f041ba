/*
 * Checks the pinned bar, the list of pins and the search bar through their visible texts and
 * accessibility labels. A bare getBy call is a check too, because it throws when nothing matches.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { MessagePin } from '@/api/records/chat';
import { PinnedBar, PinsList, ThreadSearchBar } from './threadBars';

// Fixed zero insets, so the components render without a safe area provider.
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
// Unmounts after each test, so leftovers do not match the next test's queries.
afterEach(cleanup);

/**
 * The default preview applies only when none is passed; an empty string is kept.
 */
const pin = (message_id: number, preview = `Not ${message_id}`): MessagePin => ({
  message_id,
  type: 'text',
  preview,
  user_id: 2,
  user_name: 'Mert Çağlar',
  pinned_by: { id: 1, name: 'Ayşe Yıldırım' },
  pinned_at: '2026-05-01T09:00:00Z',
});

test('each tap on the bar goes to the pin shown and then shows the next, around and around', () => {
  const jumps: number[] = [];
  const bar = (pins: MessagePin[]) => (
    <PinnedBar pins={pins} accent="#7c4dff" onJump={(id) => jumps.push(id)} onList={() => {}} />
  );
  const { rerender } = render(bar([6, 5, 4].map((id) => pin(id))));
  // Looks the bar up anew for each tap, because its label changes with the pin.
  const tap = () => fireEvent.click(screen.getByLabelText(/^Sabitlenen mesaj/));
  screen.getByText('Sabitlenen mesaj 1/3');
  tap();
  screen.getByText('Sabitlenen mesaj 2/3');
  tap();
  tap();
  tap();
  // Four taps on three pins: the fourth wraps round to the first.
  expect(jumps).toEqual([6, 5, 4, 6]);

  // The list shrinks to one pin after the position has moved on, and that pin must still show. Its
  // long name is cut to 17 letters and an ellipsis.
  rerender(bar([{ ...pin(6), user_name: 'Muvaffakiyetsizleştiricileştiriveremeyen' }]));
  screen.getByText('Muvaffakiyetsizle…:');

  // A single pin shows no counter, and an empty preview is read out as a general word.
  rerender(bar([pin(9, '')]));
  screen.getByText('Sabitlenen mesaj');
  screen.getByLabelText('Sabitlenen mesaj 1 / 1: Mesaj. Mesaja gitmek için dokunun');
  rerender(bar([]));
  expect(screen.queryByText(/Sabitlenen/)).toBeNull();
});

test('the list of pins names author and pinner, and lets go of a pin only with the right to', () => {
  const onUnpin = jest.fn();
  const list = (canPin: boolean) => <PinsList pins={[pin(6)]} canPin={canPin} onJump={() => {}} onUnpin={onUnpin} />;
  const { rerender } = render(list(true));
  screen.getByText('Mert Çağlar · Ayşe sabitledi');
  fireEvent.click(screen.getByLabelText('Sabitlemeyi kaldır'));
  expect(onUnpin).toHaveBeenCalledWith(6);
  rerender(list(false));
  expect(screen.queryByLabelText('Sabitlemeyi kaldır')).toBeNull();
});

// One letter gives no counter, two letters without a match give 0, and index 2 of 12 reads 3/12.
test.each([
  ['a', 0, 0, null, true],
  ['ab', 0, 0, '0', true],
  ['süt', 12, 2, '3/12', false],
])('searching for "%s" with %i matches', (query, count, index, counter, isStuck) => {
  const nothing = () => {};
  render(
    <ThreadSearchBar
      {...{ query, count, index }}
      accent="#7c4dff"
      onQuery={nothing}
      onPrev={nothing}
      onNext={nothing}
      onClose={nothing}
      onGlobal={nothing}
    />,
  );
  if (counter) screen.getByText(counter);
  // The link to the wider search must appear exactly when a counter does.
  expect(screen.queryByText('Eski mesajlarda ve tüm sohbetlerde ara') === null).toBe(counter === null);
  expect(screen.getByLabelText('Daha eski sonuç').getAttribute('aria-disabled') === 'true').toBe(isStuck);
});

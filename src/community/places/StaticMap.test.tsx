/*
 * Checks that a map whose tile failed to load draws its tiles anew after `retryUnanswered`.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { retryUnanswered } from '@/api/serverCache';
import { StaticMap } from './StaticMap';

// A plain `img` lets the test fire the load error; its empty `alt` gives it the role
// `presentation`.
jest.mock('expo-image', () => ({
  Image: ({ source, onError }: { source: { uri: string }; onError?: () => void }) => (
    <img alt="" src={source.uri} onError={onError} />
  ),
}));

test('a piece that a broken line has left out is asked for again once the line is whole', async () => {
  render(<StaticMap lat={41} lng={29} zoom={16} width={360} height={190} />);
  const pieces = screen.getAllByRole('presentation');
  expect(pieces).toHaveLength(9);
  fireEvent.error(pieces[4]!);
  await act(retryUnanswered);
  // Compares the DOM nodes themselves: a different node shows that the tile was mounted again.
  expect(screen.getAllByRole('presentation')[4]).not.toBe(pieces[4]);
});

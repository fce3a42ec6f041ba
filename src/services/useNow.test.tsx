import { act, render, screen } from '@testing-library/react';
import { AppState, type AppStateStatus, Text } from 'react-native';
import { formatRelative } from '@/api/formatters';
import { useNow } from './useNow';

const Since = ({ at }: { at: number }) => <Text>{useNow(() => formatRelative(at))}</Text>;

test('how long ago something was grows old on a screen whose data stay the same', () => {
  jest.useFakeTimers({ now: new Date(2026, 2, 6, 23, 58, 30) });
  const at = Date.now();
  const { rerender } = render(<Since at={at} />);
  expect(screen.getByText('az önce')).toBeTruthy();
  act(() => jest.advanceTimersByTime(90_000));
  // On the stroke of midnight.
  expect(screen.getByText('1 dk önce')).toBeTruthy();
  act(() => jest.advanceTimersByTime(3_600_000));
  expect(screen.getByText('Dün 23:58')).toBeTruthy();

  // A list hands its rows on to other entries.
  rerender(<Since at={Date.now()} />);
  expect(screen.getByText('az önce')).toBeTruthy();
  jest.useRealTimers();
});

test('a phone that has slept tells the time again as soon as somebody is back', () => {
  jest.useFakeTimers({ now: new Date(2026, 2, 6, 23, 58) });
  const listen = jest.spyOn(AppState, 'addEventListener');
  render(<Since at={Date.now()} />);
  jest.setSystemTime(new Date(2026, 2, 7, 8, 0));
  const [[, tell]] = listen.mock.calls as [[string, (state: AppStateStatus) => void]];
  act(() => tell('active'));
  expect(screen.getByText('Dün 23:58')).toBeTruthy();
  jest.useRealTimers();
});

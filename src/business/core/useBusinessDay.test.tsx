import { act, render, screen } from '@testing-library/react';
import { AppState, type AppStateStatus, Text } from 'react-native';
import { rangeLabel } from '@/api/businessDays';
import { useBusinessDay } from './useBusinessDay';

function Label() {
  return <Text>{rangeLabel('2026-03-05', '2026-03-05', useBusinessDay())}</Text>;
}

test('a screen that stays open moves on to the next business day at 05:00 in Istanbul', () => {
  jest.useFakeTimers({ now: Date.parse('2026-03-06T04:59:30+03:00') });
  render(<Label />);
  expect(screen.getByText('Bugün')).toBeTruthy();
  act(() => jest.advanceTimersByTime(30_000));
  expect(screen.getByText('Dün')).toBeTruthy();
  act(() => jest.advanceTimersByTime(24 * 3_600_000));
  expect(screen.getByText('5 Mart')).toBeTruthy();
  jest.useRealTimers();
});

test('the morning after, a phone that has slept shows the new day', () => {
  jest.useFakeTimers({ now: Date.parse('2026-03-05T23:00:00+03:00') });
  const listen = jest.spyOn(AppState, 'addEventListener');
  render(<Label />);
  // No timer rings meanwhile.
  jest.setSystemTime(Date.parse('2026-03-06T08:00:00+03:00'));
  const [[, tell]] = listen.mock.calls as [[string, (state: AppStateStatus) => void]];
  act(() => tell('active'));
  expect(screen.getByText('Dün')).toBeTruthy();
  jest.useRealTimers();
});

/*
 * Taps a rendered card under a faked clock to check that two quick taps open its page once.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import type { BizNotification } from '@/api/records/business';
import { NotificationCard } from './NotificationCard';

test('a double tap opens its page once', () => {
  const onOpen = jest.fn();
  const notification = {
    id: 1,
    title: 'Süt azaldı',
    type: 'stock',
    created_at: '2026-01-01',
  } as unknown as BizNotification;
  render(<NotificationCard notification={notification} accent="#fff" onOpen={onOpen} />);
  const row = screen.getByRole('button');
  const tapAt = (time: number) => {
    jest.spyOn(performance, 'now').mockReturnValue(time);
    fireEvent.click(row);
  };
  // The tap at 1200 comes 200 ms after the first and is dropped; the one at 2000 opens again,
  // which makes two calls.
  for (const time of [1000, 1200, 2000]) tapAt(time);
  expect(onOpen).toHaveBeenCalledTimes(2);
});

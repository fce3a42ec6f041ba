/*
 * Checks the viewer's time limit with fake timers, moving the timers and the clock apart to
 * imitate a phone that slept.
 */
import { act, render, screen } from '@testing-library/react';
import { ViewOnceViewer } from './ViewOnceViewer';

jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ fileSource: (uri: string) => ({ uri }) }) }));
jest.mock('@/platform/privatePicture', () => ({ usePrivatePicture: () => null }));

test('a view-once photo closes after a minute, also when the phone slept meanwhile', () => {
  jest.useFakeTimers();
  const onClose = jest.fn();
  render(<ViewOnceViewer url="/foto" onClose={onClose} />);
  expect(screen.getByLabelText('Tek seferlik fotoğraf')).toBeTruthy();
  act(() => void jest.advanceTimersByTime(10_000));
  expect(screen.getByText('Tek seferlik · 50 sn')).toBeTruthy();
  // No timer runs during sleep, but the clock goes on.
  jest.setSystemTime(Date.now() + 60_000);
  // Moving the clock fires no timer, so nothing has closed yet. The next tick finds 71 seconds
  // gone, well past 60, and must close exactly once.
  expect(onClose).not.toHaveBeenCalled();
  act(() => void jest.advanceTimersByTime(1000));
  expect(onClose).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});

import { act, render, renderHook } from '@testing-library/react';
import { router } from 'expo-router';
import { useSession } from '@/api/sessionStore';
import { safeBack, useBackFromHere, useBackOverlay } from './backNavigation';
import { closeTopOverlay, hasOverlay, pushOverlay } from './overlayStack';

let mockFocused = true;
jest.mock('expo-router', () => ({
  router: { canGoBack: jest.fn(), back: jest.fn(), replace: jest.fn() },
  useIsFocused: () => mockFocused,
  useNavigation: () => ({ isFocused: () => mockFocused }),
}));

function Sheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  useBackOverlay(visible, onClose);
  return null;
}

test('the newest open overlay closes first, with what its screen gave last', () => {
  const closed: string[] = [];
  const { rerender, unmount } = render(<Sheet visible onClose={() => closed.push('stale')} />);
  rerender(<Sheet visible onClose={() => closed.push('sheet')} />);
  const remove = pushOverlay(() => closed.push('removed'));
  pushOverlay(() => {
    closed.push('failing');
    throw new Error('cannot close');
  });
  remove();
  remove();
  expect(closeTopOverlay()).toBe(true);
  expect(closeTopOverlay()).toBe(true);
  expect(closed).toEqual(['failing', 'sheet']);
  expect(closeTopOverlay()).toBe(false);

  rerender(<Sheet visible={false} onClose={() => {}} />);
  rerender(<Sheet visible onClose={() => {}} />);
  expect(hasOverlay()).toBe(true);
  unmount();
  expect(hasOverlay()).toBe(false);
});

test('a screen without history leads home', () => {
  jest.mocked(router.canGoBack).mockReturnValue(false);
  useSession.setState({ me: { user: {}, account: { type: 'personal' } } as never });
  safeBack();
  expect(router.replace).toHaveBeenCalledWith('/mesajlar');
  jest.mocked(router.replace).mockImplementation(() => {
    throw new Error('no navigator');
  });
  expect(safeBack).not.toThrow();
});

test('a screen that is done while a call lies over it is left once the call is over', () => {
  jest.mocked(router.canGoBack).mockReturnValue(true);
  mockFocused = false;
  const { result, rerender } = renderHook(useBackFromHere);
  act(() => result.current());
  expect(router.back).not.toHaveBeenCalled();
  mockFocused = true;
  rerender();
  expect(router.back).toHaveBeenCalledTimes(1);
  rerender();
  expect(router.back).toHaveBeenCalledTimes(1);
});

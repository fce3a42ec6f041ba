import { act, render } from '@testing-library/react';
import { Text } from 'react-native';
import { makeMutable } from 'react-native-reanimated';
import { KeyboardPlace } from './KeyboardPlace';

const EDGE = 48;
const KEYBOARD = 280;

const mockMotion = { height: makeMutable(0), progress: makeMutable(0) };
jest.mock('@/platform/keyboard', () => ({ useKeyboardMotion: () => mockMotion, KEYBOARD_OPENS_MS: 400 }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 48 }) }));

const move = (part: number) =>
  act(async () => {
    mockMotion.progress.set(part);
    mockMotion.height.set(part * KEYBOARD);
    await jest.advanceTimersByTimeAsync(50);
  });

test('the writing bar stays where it is while panel and keyboard change places', async () => {
  jest.useFakeTimers();
  const place = (open: boolean) => (
    <KeyboardPlace open={open} hasKeyboard={() => true}>
      <Text>emoji</Text>
    </KeyboardPlace>
  );
  const { container, rerender } = render(place(false));
  const bar = () =>
    mockMotion.height.get() + Number.parseFloat((container.firstElementChild as HTMLElement).style.height);
  await move(0);
  expect(bar()).toBe(EDGE);
  await move(1);
  expect(bar()).toBe(KEYBOARD);
  rerender(place(true));
  for (const part of [1, 0.6, 0.2, 0]) {
    await move(part);
    expect(bar()).toBe(KEYBOARD);
  }
  rerender(place(false));
  for (const part of [0, 0.5, 1]) {
    await move(part);
    expect(bar()).toBe(KEYBOARD);
  }
  await act(() => jest.advanceTimersByTimeAsync(1000));
  await move(0);
  expect(bar()).toBe(EDGE);
  jest.useRealTimers();
});

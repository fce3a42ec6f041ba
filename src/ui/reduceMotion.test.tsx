import { act, render, screen } from '@testing-library/react';
import { AccessibilityInfo } from 'react-native';
import { reduceMotionNow, useReduceMotion } from './reduceMotion';

const Reading = () => <p>{String(useReduceMotion())}</p>;

test('the whole app shares one reading, which follows the system', async () => {
  let tell: (reduced: boolean) => void = () => {};
  const ask = jest.spyOn(AccessibilityInfo, 'isReduceMotionEnabled').mockResolvedValue(true);
  const listen = jest.spyOn(AccessibilityInfo, 'addEventListener').mockImplementation((_, listener) => {
    tell = listener as typeof tell;
    return { remove() {} } as ReturnType<typeof AccessibilityInfo.addEventListener>;
  });

  expect(reduceMotionNow()).toBe(false);
  await act(async () => void render(<Reading />));
  expect(screen.getByText('true')).toBeTruthy();
  expect(reduceMotionNow()).toBe(true);

  act(() => tell(false));
  expect(screen.getByText('false')).toBeTruthy();
  expect([ask, listen].map((call) => call.mock.calls.length)).toEqual([1, 1]);
});

test('the first screen knows the setting before the system answers', () => {
  const asked = jest.spyOn(window, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
  // The animations announce it to developers.
  const warned = jest.spyOn(console, 'warn').mockImplementation();
  jest.isolateModules(() => expect(require('./reduceMotion').reduceMotionNow()).toBe(true));
  for (const spy of [asked, warned]) spy.mockRestore();
});

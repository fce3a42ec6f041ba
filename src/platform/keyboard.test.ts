import type { TextInputInstance } from 'react-native';
import { KeyboardController } from 'react-native-keyboard-controller';
import { openKeyboard } from './keyboard.ts';

jest.mock('react-native-keyboard-controller', () => ({
  KeyboardController: { setFocusTo: jest.fn(), isVisible: jest.fn() },
}));
const { setFocusTo, isVisible } = jest.mocked(KeyboardController);

/** As on the phone, `focus` does nothing for a field that has the focus. */
function fieldOf(focused: boolean) {
  const focus = jest.fn(() => {
    focused = true;
  });
  return { isFocused: () => focused, focus } as Partial<TextInputInstance> as TextInputInstance;
}

beforeEach(() => {
  jest.useFakeTimers();
  setFocusTo.mockClear();
});

test.each([
  ['a field gets the focus, and the keyboard comes', false, true, 0],
  ['a field that kept the focus gets its keyboard back', true, true, 1],
  ['a keyboard that the phone refused is asked for again', false, false, 1],
])('%s', (_, focused, comes, calls) => {
  isVisible.mockReturnValue(comes);
  const field = fieldOf(focused);
  openKeyboard(field);
  expect(field.focus).toHaveBeenCalledTimes(focused ? 0 : 1);
  jest.runAllTimers();
  expect(setFocusTo.mock.calls).toEqual(Array(calls).fill(['current']));
});

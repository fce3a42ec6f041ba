import type { TextInputInstance } from 'react-native';
import { KeyboardController } from 'react-native-keyboard-controller';
import { openKeyboard } from './keyboard.ts';

jest.mock('react-native-keyboard-controller', () => ({ KeyboardController: { setFocusTo: jest.fn() } }));

test('a field that kept the focus gets its keyboard back', () => {
  let focused = false;
  // As on the phone: nothing happens when the field has the focus already.
  const focus = jest.fn(() => {
    focused = true;
  });
  const field = { isFocused: () => focused, focus } as Partial<TextInputInstance> as TextInputInstance;
  openKeyboard(field);
  expect(focus).toHaveBeenCalledTimes(1);
  expect(KeyboardController.setFocusTo).not.toHaveBeenCalled();
  openKeyboard(field);
  expect(KeyboardController.setFocusTo).toHaveBeenCalledWith('current');
});

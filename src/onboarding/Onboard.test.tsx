/*
 * Renders the button and the field of the signed-out forms, and checks them through what a user
 * can find: roles, labels and texts.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { GlowButton, OnbField } from './Onboard';

// Each row gives a name, the extra props and the number of presses that must reach the handler
// after one click.
test.each([
  ['ready', {}, 1],
  ['loading', { loading: true }, 0],
  ['disabled', { disabled: true }, 0],
])('a %s button', (_, state, presses) => {
  const onPress = jest.fn();
  render(<GlowButton title="Devam" onPress={onPress} {...state} />);
  fireEvent.click(screen.getByRole('button', { name: 'Devam' }));
  expect(onPress).toHaveBeenCalledTimes(presses);
});

test('a field shows what is wrong in place of its hint, and hands its events on', () => {
  const onFocus = jest.fn();
  // Only the error varies, so the second render updates the same field.
  const field = (error: string | null) => (
    <OnbField label="E-posta" hint="Giriş için" error={error} onFocus={onFocus} value="a" />
  );
  const { rerender } = render(field('Geçersiz'));
  expect(screen.queryByText('Giriş için')).toBeNull();
  screen.getByText('Geçersiz');

  rerender(field(null));
  screen.getByText('Giriş için');
  expect(screen.queryByText('Geçersiz')).toBeNull();

  // Finding the field by its label also proves that the label reaches the input.
  fireEvent.focus(screen.getByLabelText('E-posta'));
  expect(onFocus).toHaveBeenCalledTimes(1);
});

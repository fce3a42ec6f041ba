import type { TextStyle } from 'react-native';

/** A textarea does not grow with its text, so its height is measured and set. */
export function fitToText(field: unknown): void {
  if (!(field instanceof HTMLTextAreaElement)) return;
  const box = field.parentElement;
  // Keep the surroundings' height while measuring, or a list above would scroll.
  if (box) box.style.minHeight = `${box.offsetHeight}px`;
  field.style.height = '0px';
  field.style.height = `${field.scrollHeight}px`;
  if (box) box.style.minHeight = '';
}

/** The default line height of browsers cuts the dots of İ, Ğ, Ü and Ö. */
export const roomForDots = { lineHeight: '1.35' } as unknown as TextStyle;

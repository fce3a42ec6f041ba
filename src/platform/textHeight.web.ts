import type { TextStyle } from 'react-native';

/** A browser's text area keeps its height whatever it holds: it is measured with none, and set to what it needs. */
export function fitToText(field: unknown): void {
  if (!(field instanceof HTMLTextAreaElement)) return;
  const box = field.parentElement;
  // Its surroundings must not shrink with it meanwhile: a list above would lose its place.
  if (box) box.style.minHeight = `${box.offsetHeight}px`;
  field.style.height = '0px';
  field.style.height = `${field.scrollHeight}px`;
  if (box) box.style.minHeight = '';
}

/** A browser's own line height cuts the dots off İ, Ğ, Ü and Ö. */
export const roomForDots = { lineHeight: '1.35' } as unknown as TextStyle;

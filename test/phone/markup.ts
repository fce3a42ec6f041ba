import type { Any } from './views.ts';

export const escaped = (text: unknown): string => String(text).replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** The framework hands colours over as one number: opacity, red, green, blue. */
export function colorOf(value: Any): string | undefined {
  if (typeof value !== 'number') return typeof value === 'string' ? value : undefined;
  const [opacity, ...parts] = [24, 16, 8, 0].map((shift) => (value >>> shift) & 255);
  return `rgba(${parts.join()},${(opacity! / 255).toFixed(3)})`;
}

/** Points per pixel with which a title fits 280 points in one line: steps of a half, from 1.5 to 3. */
export function pixelTitleSize(title: string): number {
  const units = Math.max(1, [...title].length * 6);
  return Math.min(3, Math.max(1.5, Math.floor((280 / units) * 2) / 2));
}

/** The pixel size at which a title fits into 280 points: 1.5 to 3, in steps of 0.5. */
export function pixelTitleSize(title: string): number {
  const units = Math.max(1, [...title].length * 6);
  return Math.min(3, Math.max(1.5, Math.floor((280 / units) * 2) / 2));
}

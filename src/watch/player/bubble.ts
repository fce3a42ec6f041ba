/** How far from the left edge a reaction rises: the same on every phone, by its id. In points. */
export function bubbleLeft(id: string, width: number, size: number): number {
  let hash = 0;
  for (let index = 0; index < id.length; index += 1) hash = (hash * 31 + id.charCodeAt(index)) | 0;
  const share = 0.12 + ((Math.abs(hash) % 1000) / 1000) * 0.76;
  return share * Math.max(0, width - size);
}

/** How far it rises, in points. */
export const bubbleRise = (height: number): number => Math.max(80, height * 0.7);

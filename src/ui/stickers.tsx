/**
 * Offers no sticker keys, labels a key with itself and draws nothing.
 */
export const STICKER_KEYS: readonly string[] = [];

export function stickerLabel(key: string): string {
  return key;
}

export interface StickerProps {
  name: string;
  size?: number;
}

export function Sticker(_props: StickerProps): React.ReactNode {
  return null;
}

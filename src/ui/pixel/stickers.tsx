import { Text } from 'react-native-svg';
import { PixelPicture } from './PixelPicture';
import { STICKER_GRID, stickerLabel, stickerPaths, stickerShape } from './stickerArt';

export { STICKER_KEYS, stickerLabel } from './stickerArt';

export interface StickerProps {
  /** A sticker's key; an unknown one draws nothing. */
  name: string;
  size?: number;
}

export function Sticker({ name, size = 140 }: StickerProps) {
  const art = stickerShape(name);
  const paths = stickerPaths(name);
  if (!art || !paths) return null;
  const { caption } = art;
  return (
    <PixelPicture paths={paths} grid={STICKER_GRID} size={size} label={`Pemmo-san: ${stickerLabel(name)}`}>
      {caption && (
        <Text
          x={16}
          y={27.9}
          textAnchor="middle"
          fontFamily="sans-serif"
          fontWeight="900"
          fontSize={4.1}
          fill="#fff"
          textLength={caption.length}
          lengthAdjust="spacingAndGlyphs"
        >
          {caption.text}
        </Text>
      )}
    </PixelPicture>
  );
}

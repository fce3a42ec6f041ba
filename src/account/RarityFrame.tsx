import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { BadgeRarity } from '@/api/records/people';

interface RarityFrameProps {
  rarity: BadgeRarity;
  /** Diameter of the glyph's circle. */
  size: number;
  animated?: boolean;
  locked?: boolean;
  bg?: string;
  children?: ReactNode;
}

/** Stands in for the rarity's frame: keeps its place around the glyph, without drawing it. */
export function RarityFrame({ size, locked = false, children }: RarityFrameProps) {
  const side = size + 2 * Math.round(0.22 * size);
  return (
    <View
      style={{ width: side, height: side, alignItems: 'center', justifyContent: 'center', opacity: locked ? 0.45 : 1 }}
    >
      {children}
    </View>
  );
}

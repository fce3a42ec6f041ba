/*
 * Turns an icon name into a glyph, alone or centred on a coloured rounded square. The badge builds
 * on the glyph and sets its size and colour; businesses on Mirelo get the strong brand colour with
 * a white glyph.
 */
import { View } from 'react-native';
import {
  BedDouble,
  Building2,
  CircleDashed,
  Coffee,
  GraduationCap,
  Landmark,
  type LucideIcon,
  MapPin,
  Plane,
  Ship,
  ShoppingBag,
  Signpost,
  Store,
  Ticket,
  TrainFront,
  Trees,
  Umbrella,
  Utensils,
  Wine,
} from '@/ui/icons';
import { colors, layout } from '@/ui/theme';

const GLYPHS: Record<string, LucideIcon> = {
  food: Utensils,
  coffee: Coffee,
  drink: Wine,
  park: Trees,
  landmark: Landmark,
  hotel: BedDouble,
  beach: Umbrella,
  shop: ShoppingBag,
  city: Building2,
  area: CircleDashed,
  street: Signpost,
  ticket: Ticket,
  school: GraduationCap,
  plane: Plane,
  train: TrainFront,
  ship: Ship,
  mirelo: Store,
  pin: MapPin,
};

interface PlaceGlyphProps {
  icon?: string | null;
  size?: number;
  color?: string;
}

export function PlaceGlyph({ icon, size = 20, color = colors.brandText }: PlaceGlyphProps) {
  // Null, an empty string and unknown names fall back to the pin. The own-key check keeps
  // inherited names such as 'constructor' from being rendered as a component.
  const Glyph = (icon && Object.hasOwn(GLYPHS, icon) && GLYPHS[icon]) || MapPin;
  return <Glyph size={size} color={color} />;
}

interface PlaceBadgeProps {
  icon?: string | null;
  /** The place is a business on Mirelo. */
  mirelo?: boolean;
  size?: number;
}

/**
 * Everything scales with the size: 40 gives a corner radius of 12 and a glyph of 20. An undefined
 * colour lets the glyph's own default apply.
 */
export function PlaceBadge({ icon, mirelo = false, size = 40 }: PlaceBadgeProps) {
  const backgroundColor = mirelo ? colors.brand : colors.brandSoft;
  return (
    <View style={[layout.centred, { width: size, height: size, borderRadius: 0.3 * size, backgroundColor }]}>
      <PlaceGlyph icon={icon} size={Math.round(size / 2)} color={mirelo ? colors.white : undefined} />
    </View>
  );
}

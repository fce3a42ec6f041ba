import { Text, View } from 'react-native';
import type { Badge } from '@/api/records/people';
import { BadgeRow } from '@/ui/badgeGlyphs';
import { type } from '@/ui/theme';

export interface BadgeShowcaseProps {
  userId: number;
  items: Badge[];
  /** How many badges there are to earn. */
  total: number;
}

/** The user's own badge collection. So far it shows them in a row. */
export function BadgeShowcase({ items }: BadgeShowcaseProps) {
  return (
    <View style={{ gap: 8 }}>
      <Text style={type.bodyStrong}>Rozet koleksiyonun</Text>
      <BadgeRow badges={items} size={22} max={6} interactive />
    </View>
  );
}

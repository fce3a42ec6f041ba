import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { PostVisibility } from '@/api/records/community';
import { useAccent } from '@/ui/accent';
import { Globe, Lock, type LucideIcon, Users } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';

const CHOICES: [PostVisibility, string, LucideIcon][] = [
  ['public', 'Herkes', Globe],
  ['followers', 'Yalnızca takipçilerim', Users],
  ['private', 'Sadece ben', Lock],
];

interface AudienceProps {
  value: PostVisibility;
  onChange: (value: PostVisibility) => void;
}

/** Room for the longest word. */
const TILE = 88;

/** Who may see a new post. */
export function Audience({ value, onChange }: AudienceProps) {
  const accent = useAccent();
  const { fontScale } = useWindowDimensions();
  return (
    <View role="radiogroup" aria-label="Kimler görebilir?" style={styles.group}>
      <Text style={styles.label}>Kimler görebilir?</Text>
      <View style={styles.tiles}>
        {CHOICES.map(([audience, label, Icon]) => {
          const isChosen = audience === value;
          return (
            <Pressable
              key={audience}
              onPress={() => {
                haptic.select();
                onChange(audience);
              }}
              role="radio"
              aria-checked={isChosen}
              aria-label={label}
              style={[
                styles.tile,
                { flexBasis: TILE * fontScale },
                isChosen && { borderColor: accent, backgroundColor: alpha(accent, 0.14) },
              ]}
            >
              <Icon size={20} color={isChosen ? accent : colors.textMuted} />
              <Text style={styles.name}>{label}</Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: 8 },
  label: { ...type.small, fontWeight: '600' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tile: {
    ...layout.centred,
    ...layout.card,
    flexGrow: 1,
    gap: 6,
    minHeight: 74,
    paddingHorizontal: 6,
    paddingVertical: 10,
    borderRadius: radius.md,
  },
  name: { ...type.small, color: colors.text, textAlign: 'center' },
});

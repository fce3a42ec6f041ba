import { StyleSheet, Text, View } from 'react-native';
import type { SpaceTemplate } from '@/api/records/spaces';
import { Gamepad2, GraduationCap, House, type LucideIcon, RadioTower, Users } from '@/ui/icons';
import { haptic } from '@/ui/kit/haptic';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { CARD } from '../core/spaceKit';

const ICONS = new Map<string | undefined, LucideIcon>([
  ['radio', RadioTower],
  ['gamepad', Gamepad2],
  ['graduation', GraduationCap],
  ['home', House],
]);

interface TemplateTilesProps {
  templates: readonly SpaceTemplate[];
  chosen: string;
  onChoose: (key: string) => void;
}

export function TemplateTiles({ templates, chosen, onChoose }: TemplateTilesProps) {
  const flexBasis = useLargeLetters() ? '100%' : '45%';
  return (
    <View style={styles.tiles}>
      {templates.map(({ key, label, hint, icon }) => {
        const active = key === chosen;
        const Icon = ICONS.get(icon) ?? Users;
        return (
          <PlainButton
            key={key}
            onPress={() => {
              haptic.select();
              onChoose(key);
            }}
            aria-pressed={active}
            accessibilityState={{ selected: active }}
            style={[styles.tile, { flexBasis }, active && styles.active]}
            fade={0.85}
          >
            <View style={[styles.icon, active && styles.activeIcon]}>
              <Icon size={19} color={active ? colors.brandText : colors.textMuted} />
            </View>
            <Text style={styles.label}>{label}</Text>
            <Text style={styles.hint}>{hint}</Text>
          </PlainButton>
        );
      })}
    </View>
  );
}

/** What a space made from the template starts with. */
export function TemplateCard({ template: { rooms, roles, protection } }: { template: SpaceTemplate }) {
  return (
    <View style={styles.card}>
      <Text role="heading" style={styles.cardTitle}>
        Seninle birlikte hazır gelecek
      </Text>
      <Chips label="Odalar" items={rooms} />
      <Chips label="Roller" items={roles} />
      <View style={styles.line}>
        <Text style={styles.name}>Koruma</Text>
        <Text style={styles.protection}>{protection}</Text>
      </View>
    </View>
  );
}

function Chips({ label, items }: { label: string; items: readonly string[] }) {
  return (
    <View style={styles.line}>
      <Text style={styles.name}>{label}</Text>
      <View style={styles.chips}>
        {items.map((item) => (
          <Text key={item} style={styles.chip}>
            {item}
          </Text>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  tile: {
    flexGrow: 1,
    gap: 3,
    padding: 13,
    borderRadius: 16,
    borderWidth: 1.5,
    borderColor: 'transparent',
    backgroundColor: CARD,
  },
  active: { borderColor: '#8b5cf6' },
  icon: { ...layout.centred, width: 36, height: 36, marginBottom: 6, borderRadius: 11, backgroundColor: '#1c1c21' },
  activeIcon: { backgroundColor: 'rgba(139,92,246,0.2)' },
  label: { fontSize: 15, lineHeight: 21, fontWeight: '600', color: colors.text },
  hint: { fontSize: 12.5, lineHeight: 17, color: colors.textMuted },
  card: { gap: 12, padding: 15, borderRadius: 16, backgroundColor: CARD },
  cardTitle: { fontSize: 13.5, lineHeight: 19, fontWeight: '600', color: colors.text },
  line: { gap: 6 },
  name: { fontSize: 12, lineHeight: 17, color: colors.textSubtle },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: {
    maxWidth: '100%',
    paddingHorizontal: 9,
    paddingVertical: 4,
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: '#1c1c21',
    fontSize: 12.5,
    lineHeight: 17,
    color: '#d4d4d8',
  },
  protection: { fontSize: 13, lineHeight: 18, color: '#d4d4d8' },
});

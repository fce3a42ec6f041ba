/*
 * Lets the user choose how exactly a post names its place. The options and their order come from
 * `precisionOptions`; this screen adds icons and the recommended tag, and hands only the chosen
 * precision to `onChoose`. It keeps no choice of its own, so joining the precision with the place
 * is up to the caller.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { CommunityPlace, LocationPrecision } from '@/api/records/community';
import { useAccent } from '@/ui/accent';
import { Building2, CircleDashed, type LucideIcon, MapPin } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Header, PlainButton } from '@/ui/uiKit';
import { useColumn } from '../core/column';
import { precisionOptions } from './placeKit';

/**
 * The `Record` type makes a new precision fail to compile until it has an icon here.
 */
const ICONS: Record<LocationPrecision, LucideIcon> = { place: MapPin, district: CircleDashed, city: Building2 };

interface PrecisionProps {
  place: CommunityPlace;
  onBack: () => void;
  onChoose: (precision: LocationPrecision) => void;
}

/** How much of the place the post tells. */
export function Precision({ place, onBack, onChoose }: PrecisionProps) {
  // The tag goes to the first row, which `precisionOptions` fills with the place itself. A café in
  // Moda, İstanbul gives three rows: whole place, district, city. Each precision occurs at most
  // once, so it can serve as the key.
  const accent = useAccent();
  const { side } = useColumn();
  return (
    <>
      <Header title="Ne kadarını paylaşalım?" onBack={onBack} />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.list, { paddingHorizontal: side + space.lg }]}
      >
        {precisionOptions(place).map(({ precision, title, subtitle }, index) => {
          // Needs the capital letter: JSX would read a lower-case name as a built-in element.
          const Icon = ICONS[precision];
          return (
            <PlainButton
              key={precision}
              onPress={() => onChoose(precision)}
              aria-label={`${title}: ${subtitle}`}
              style={styles.option}
              fade={0.75}
            >
              <Icon size={22} color={accent} />
              <View style={styles.texts}>
                <Text style={type.bodyStrong}>{title}</Text>
                <Text style={type.small}>{subtitle}</Text>
              </View>
              {index === 0 && (
                <Text style={[styles.tag, { color: colors.text, backgroundColor: alpha(accent, 0.3) }]}>Önerilen</Text>
              )}
            </PlainButton>
          );
        })}
        <Text style={type.caption}>
          Semt ya da şehir seçersen tam yer hiçbir yerde kaydedilmez; gönderin o bölgenin sayfasında görünür.
        </Text>
      </ScrollView>
    </>
  );
}

/**
 * The texts keep at least 120 in width; when the tag no longer fits beside them, `flexWrap` moves
 * it to a second line.
 */
const styles = StyleSheet.create({
  list: { gap: 10, paddingVertical: space.sm },
  option: { ...layout.row, ...layout.card, flexWrap: 'wrap', gap: 12, padding: 14, borderRadius: radius.md },
  texts: { flex: 1, minWidth: 120 },
  tag: {
    marginLeft: 'auto',
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: radius.pill,
    fontSize: 12,
    fontWeight: '700',
    overflow: 'hidden',
  },
});

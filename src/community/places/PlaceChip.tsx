/*
 * Shows the place picked for a post, or a row for adding one while there is none. It holds no
 * state: the parent owns the pick, and taps only call back to choose, change or remove it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { inOneLine } from '@/api/formatters';
import type { PlacePick } from '@/api/records/community';
import { MapPin, X } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { AddRow } from '../core/AddRow';
import { PlaceBadge } from './PlaceBadge';
import { PRECISION_LABELS, placeAddress } from './placeKit';

interface PlaceChipProps {
  /**
   * Null means that no place has been picked.
   */
  value: PlacePick | null;
  onPick: () => void;
  onClear: () => void;
}

/** The place of a post that is being written. */
export function PlaceChip({ value, onPick, onClear }: PlaceChipProps) {
  if (!value) return <AddRow icon={MapPin} label="Konum ekle" onPress={onPick} />;
  // The precision travels with the place and leads the second line, so the writer sees how exactly
  // the post will tell it.
  const { place, precision } = value;
  // Changing and removing are buttons side by side, not one inside the other, so a tap on the
  // cross does not also open the picker. The cross measures 18 + 2 × 6 = 30, and its hitSlop of 10
  // on each side widens the touch area to 50.
  return (
    <View style={[styles.row, styles.chosen]}>
      <PlainButton onPress={onPick} aria-label={`Konum: ${place.name}. Değiştir`} style={[styles.place, layout.fill]}>
        <PlaceBadge icon={place.icon} mirelo={Boolean(place.mirelo)} size={38} />
        <View style={layout.fill}>
          <Text numberOfLines={1} style={type.bodyStrong}>
            {place.name}
          </Text>
          <Text numberOfLines={1} style={type.small}>
            {inOneLine(PRECISION_LABELS[precision], place.kind_label, placeAddress(place))}
          </Text>
        </View>
      </PlainButton>
      <PlainButton onPress={onClear} hitSlop={10} aria-label="Konumu kaldır" style={styles.clear}>
        <X size={18} color={colors.textMuted} />
      </PlainButton>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { ...layout.row, ...layout.card, gap: 12, minHeight: 62, padding: 8, borderRadius: radius.md },
  chosen: { borderColor: alpha(colors.brand, 0.5) },
  place: { ...layout.row, gap: 12 },
  clear: { padding: 6 },
});

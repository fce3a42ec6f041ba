import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { trUpper } from '@/api/formatters';
import { FitText } from '@/platform/fitText';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton, SearchBox } from '@/ui/uiKit';
import { toneColor } from './tones';

interface CardProps {
  title?: string;
  /** Stands at the right end of the head. */
  right?: ReactNode;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
}

export function Card({ title, right, children, style, onPress }: CardProps) {
  const content = (
    <>
      {(title || right) && (
        <View style={styles.cardHead}>
          <Text style={[type.label, styles.cardTitle]}>{title && trUpper(title)}</Text>
          {right}
        </View>
      )}
      {children}
    </>
  );
  if (!onPress) return <View style={[styles.card, style]}>{content}</View>;
  return (
    <PlainButton onPress={onPress} style={[styles.card, style]} fade={0.88}>
      {content}
    </PlainButton>
  );
}

interface StatTileProps {
  label?: string;
  value?: string;
  sub?: ReactNode;
  tone?: string;
  style?: StyleProp<ViewStyle>;
}

/** A figure with more characters than this does not fit beside two others on a narrow phone. */
const SHORT_FIGURE = 13;

/** One figure; three fit side by side. */
export function StatTile({ label, value = '', sub, tone, style }: StatTileProps) {
  const large = useLargeLetters() || value.length > SHORT_FIGURE;
  return (
    <View style={[styles.tile, style, large && styles.wideTile]}>
      <Text style={type.caption} numberOfLines={2}>
        {label}
      </Text>
      <FitText style={[styles.tileValue, tone ? { color: toneColor(tone) } : null]}>{value}</FitText>
      {typeof sub === 'string' ? (
        <Text style={type.caption} numberOfLines={2}>
          {sub}
        </Text>
      ) : (
        sub
      )}
    </View>
  );
}

interface SearchFieldProps {
  value?: string;
  onChangeText?: (text: string) => void;
  placeholder?: string;
  autoFocus?: boolean;
}

export const SearchField = ({ value = '', onChangeText, ...field }: SearchFieldProps) => (
  <SearchBox {...field} text={value} onChange={(text) => onChangeText?.(text)} style={styles.search} />
);

interface ToneChipProps {
  label?: string;
  tone?: string | null;
  icon?: ReactNode;
}

export function ToneChip({ label, tone, icon }: ToneChipProps) {
  const color = toneColor(tone);
  return (
    <View style={[styles.toneChip, { backgroundColor: alpha(color, 0.14), borderColor: alpha(color, 0.32) }]}>
      {icon}
      <Text style={[styles.toneLabel, { color }]} numberOfLines={1}>
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { ...layout.card, borderRadius: radius.lg, padding: space.lg, gap: space.md },
  // What stands at the right moves below a title of large letters.
  cardHead: {
    ...layout.row,
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: space.sm,
  },
  cardTitle: { flexGrow: 1 },
  tile: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: '30%',
    minWidth: '30%',
    backgroundColor: colors.surface2,
    borderRadius: radius.md,
    padding: space.md,
    gap: 2,
  },
  wideTile: { flexBasis: '100%' },
  tileValue: { color: colors.text, fontSize: 18, lineHeight: 24, fontWeight: '700' },
  search: { marginHorizontal: 0 },
  toneChip: {
    ...layout.row,
    minHeight: 24,
    maxWidth: '100%',
    alignSelf: 'flex-start',
    gap: 4,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: radius.pill,
  },
  toneLabel: { fontSize: 12, fontWeight: '700', flexShrink: 1 },
});

/*
 * Draws a small tile with a label, a value with its unit, and a little picture below. The picture
 * is a row of squares where `squares` is given and otherwise a line through the `spark` values.
 * The tile acts as a button only when it gets `onPress`.
 */
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { FitText } from '@/platform/fitText';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';

/**
 * A value of 0 lies at y 16 (`foot`) and the highest at y 2 (`foot` less `rise`), so the stroke
 * has 2 free above and below within the height of 18.
 */
const SPARK = { width: 80, height: 18, foot: 16, rise: 14 };
/**
 * With 40 tables 16 squares are drawn; `on` and `hot` are not scaled down to match.
 */
const MOST_SQUARES = 16;

export interface KpiTileProps {
  label: string;
  value: string;
  unit?: string;
  spark?: readonly number[];
  /** A square for each of `total` tables: `on` of them are taken, and `hot` of these wait for a waiter. */
  squares?: { on: number; total: number; hot?: number };
  onPress?: () => void;
  wide?: boolean;
}

export function KpiTile({ label, value, unit = '', spark = [], squares, onPress, wide = false }: KpiTileProps) {
  return (
    <PlainButton
      disabled={!onPress}
      role={onPress && 'button'}
      accessibilityLabel={`${label}: ${value}${unit}`}
      onPress={onPress}
      style={[styles.tile, wide && styles.wide]}
      lit={colors.surface2}
    >
      <Text style={type.caption} numberOfLines={2}>
        {label}
      </Text>
      <FitText style={styles.value}>
        {value}
        <Text style={styles.unit}>{unit}</Text>
      </FitText>
      {squares ? <Squares {...squares} /> : <Spark values={spark} color={colors.success} />}
    </PlainButton>
  );
}

/**
 * Coloured from the left, and `hot` is counted within `on`: with 8 tables, 5 taken and 2 waiting,
 * two squares are red, three violet and three grey.
 */
const Squares = ({ on, total, hot = 0 }: NonNullable<KpiTileProps['squares']>) => (
  <View style={styles.squares}>
    {Array.from({ length: Math.min(total, MOST_SQUARES) }, (_, index) => (
      <View
        key={index}
        style={[styles.square, { backgroundColor: index < hot ? '#f43f5e' : index < on ? '#a78bfa' : '#27272a' }]}
      />
    ))}
  </View>
);

function Spark({ values, color }: { values: readonly number[]; color: string }) {
  // A single value would mean dividing by zero below. The empty view keeps the height, so tiles
  // stay aligned.
  if (values.length < 2) return <View style={styles.spark} />;
  // At least 1, so a row of zeros becomes a flat line at the foot instead of a division by zero.
  const top = Math.max(1, ...values);
  // The values 0, 5 and 10 become the points 0,16 then 40,9 then 80,2: y grows downwards, so a
  // higher value gets a smaller y.
  const points = values.map((value, index) => {
    const x = (index / (values.length - 1)) * SPARK.width;
    return `${x.toFixed(1)},${(SPARK.foot - (value / top) * SPARK.rise).toFixed(1)}`;
  });
  return (
    <Svg
      width={SPARK.width}
      height={SPARK.height}
      viewBox={`0 0 ${SPARK.width} ${SPARK.height}`}
      style={styles.drawing}
    >
      <Path
        d={`M${points.join(' L')}`}
        stroke={color}
        strokeWidth={1.6}
        strokeLinecap="round"
        strokeLinejoin="round"
        fill="none"
      />
    </Svg>
  );
}

const styles = StyleSheet.create({
  tile: {
    ...layout.card,
    flexGrow: 1,
    flexBasis: '30%',
    minWidth: 0,
    padding: space.md,
    gap: 3,
    borderRadius: radius.md,
  },
  wide: { flexBasis: '100%' },
  value: { color: colors.text, fontSize: 20, lineHeight: 26, fontWeight: '700', fontVariant: ['tabular-nums'] },
  unit: { fontSize: 13, fontWeight: '600', color: colors.textMuted },
  squares: { ...layout.row, minHeight: SPARK.height, gap: 2 },
  square: { flexShrink: 1, width: 4, height: 10, borderRadius: 1.5 },
  spark: { height: SPARK.height },
  // A narrow tile makes the drawing smaller.
  drawing: { maxWidth: '100%' },
});

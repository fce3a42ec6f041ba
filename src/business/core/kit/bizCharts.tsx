/*
 * Draws a touchable bar chart, a donut and a share bar. The geometry comes from `chartGeometry`,
 * which turns values into boxes, angles and path strings; the components here add colours, labels
 * and touch. The bar chart needs two passes: it first lays out an empty area, then draws once
 * `onLayout` has reported a width. Its only other state is the index of the touched bar, which
 * decides the detail text above and which bars turn faint. The donut and the share bar keep no
 * state and follow from their props alone.
 */
import { type ReactNode, useState } from 'react';
import { type GestureResponderEvent, type LayoutChangeEvent, Pressable, StyleSheet, Text, View } from 'react-native';
import Svg, { Circle, Line, Path } from 'react-native-svg';
import { FitText } from '@/platform/fitText';
import { colors, layout, type } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';
import { arcPath, barLayout, barPath, donutSlices, labelStep } from './chartGeometry';

export { Atmosphere, GLOWS } from '@/ui/atmosphereGlows';
export { methodColor } from './chartGeometry';

export interface BarEntry {
  /**
   * Identifies both the bar and its axis label for React, so it must be unique within `data`.
   */
  key: string;
  /** Stands on the axis, under the bar. */
  label: string;
  value: number;
  /** Caption of the detail that a touch shows; without it, `label` is the caption. */
  title?: string;
  /** Stands under the value in that detail. */
  sub?: string;
}

interface BarChartProps {
  data: readonly BarEntry[];
  color: string;
  height?: number;
  format: (value: number) => string;
  /**
   * How many labels the axis has room for; `labelStep` turns it into the distance between labelled
   * bars.
   */
  maxLabels?: number;
}

/** Least width of a label's place on the axis. */
const LABEL_WIDTH = 28;

/** The x position of a touch inside the chart. Browsers name it differently. */
const touchX = ({ nativeEvent }: GestureResponderEvent): number =>
  nativeEvent.locationX ?? (nativeEvent as unknown as MouseEvent).offsetX;

/** A bar chart that shows a bar's value on touch. Use a new `key` for other data. */
export function BarChart({ data, color, height = 160, format, maxLabels = 7 }: BarChartProps) {
  const [width, setWidth] = useState(0);
  // A position in `data`, not a key: if the entries changed in place, the selection would move to
  // whichever entry now stands there.
  const [selected, setSelected] = useState<number | null>(null);

  const measure = (event: LayoutChangeEvent) => {
    const measured = Math.round(event.nativeEvent.layout.width);
    // Ignore differences below a point, which would cause endless layouts.
    setWidth((kept) => (Math.abs(measured - kept) <= 1 ? kept : measured));
  };

  const bar = selected === null ? undefined : data[selected];
  // The first render calls this with width 0. Its results are used only where `drawn` is true.
  const { bars, base, top, slot } = barLayout(
    data.map((entry) => entry.value),
    width,
    height,
  );
  const drawn = width > 0 && data.length > 0;
  const step = labelStep(data.length, maxLabels);
  // A label may spread over the bars that go without one, less 2 points of distance: step 4 and
  // slot 10 give 38. With step 1 and slot 20 the result would be 18, so the least width of 28
  // applies.
  const labelWidth = Math.max(LABEL_WIDTH, step * slot - 2);

  const pick = (x: number) => {
    if (!drawn) return;
    // The whole slot counts, so a touch above a low bar or beside it still finds it. With 4 bars
    // and a slot of 50, x = 120 gives index 2; x = 200, the right edge, would give 4 and is held
    // at 3.
    const index = Math.min(data.length - 1, Math.max(0, Math.floor(x / slot)));
    haptic.select();
    // A second touch on the same bar clears the selection, and the detail shows the total again.
    setSelected(index === selected ? null : index);
  };

  return (
    <View>
      <View style={styles.detail}>
        <Text style={type.caption}>{bar ? (bar.title ?? bar.label) : 'Ayrıntı için bir çubuğa dokunun'}</Text>
        <FitText style={styles.figure}>
          {format(bar ? bar.value : data.reduce((sum, entry) => sum + entry.value, 0))}
        </FitText>
        {bar ? bar.sub && <Text style={type.caption}>{bar.sub}</Text> : <Text style={type.caption}>Toplam</Text>}
      </View>
      <Pressable
        accessibilityRole="image"
        accessibilityLabel="Satış çubuk grafiği"
        onLayout={measure}
        onPress={(event) => pick(touchX(event))}
        style={{ height }}
      >
        {drawn && (
          <View style={styles.drawing}>
            <Svg width={width} height={height}>
              {[base - (base - top) / 2, top].map((y) => (
                <Line key={y} x2={width} y1={y} y2={y} stroke={colors.border} strokeDasharray="2 4" />
              ))}
              {bars.map(
                (box, index) =>
                  box && (
                    <Path
                      key={data[index]!.key}
                      d={barPath(box.x, box.y, box.width, box.height)}
                      fill={color}
                      opacity={selected === null || selected === index ? 1 : 0.38}
                    />
                  ),
              )}
              <Line x2={width} y1={base} y2={base} stroke={colors.borderStrong} />
            </Svg>
            {data.map(
              (entry, index) =>
                index % step === 0 && (
                  <Text
                    key={entry.key}
                    numberOfLines={1}
                    maxFontSizeMultiplier={1.2}
                    style={[
                      styles.axis,
                      { top: base + 3, left: index * slot + slot / 2 - labelWidth / 2, width: labelWidth },
                    ]}
                  >
                    {entry.label}
                  </Text>
                ),
            )}
          </View>
        )}
      </Pressable>
    </View>
  );
}

export interface DonutSlice {
  key: string;
  label: string;
  value: number;
  color: string;
}

/**
 * `size` is the outer diameter, and `thickness` is taken inwards from it. `center` lies over the
 * hole and lets touches through.
 */
interface DonutProps {
  slices: readonly DonutSlice[];
  size?: number;
  thickness?: number;
  center?: ReactNode;
}

/**
 * Degrees left free between neighbouring shares. A share that stands alone gets no gap and spans
 * the full 360.
 */
const DONUT_GAP = 2.5;

export function Donut({ slices, size = 132, thickness = 16, center }: DonutProps) {
  const middle = size / 2;
  // The angles come back in the order of the slices, one pair for each, so the index connects them
  // below.
  const angles = donutSlices(
    slices.map((slice) => slice.value),
    DONUT_GAP,
  );
  // A stroke lies half on each side of its radius. With size 132 and thickness 16 the radius is
  // 58, so the ring covers 50 to 66, the same band that `arcPath` fills from its outer radius of
  // 66.
  const ring = { cx: middle, cy: middle, r: middle - thickness / 2, strokeWidth: thickness, fill: 'none' };
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={slices.map((slice) => slice.label).join(', ')}
      style={{ width: size, height: size }}
    >
      <Svg width={size} height={size}>
        <Circle {...ring} stroke={colors.surface3} />
        {slices.map((slice, index) => {
          const { start, end } = angles[index]!;
          // A sector all around would end where it begins, and an arc between one point and itself draws nothing.
          if (end - start === 360) return <Circle key={slice.key} {...ring} stroke={slice.color} />;
          // A share of zero has equal angles. `arcPath` then returns an empty string, and no
          // element is drawn.
          const path = arcPath(middle, middle, middle, thickness, start, end);
          return path && <Path key={slice.key} d={path} fill={slice.color} />;
        })}
      </Svg>
      {center && <View style={styles.center}>{center}</View>}
    </View>
  );
}

interface ShareBarProps {
  value: number;
  max: number;
  color: string;
  height?: number;
}

export function ShareBar({ value, max, color, height = 6 }: ShareBarProps) {
  // 30 of 40 fills 75%. Values above `max` stop at 100% and negative ones at 0; a `max` of 0
  // leaves the bar empty instead of dividing by zero.
  const share = max > 0 ? Math.min(1, Math.max(0, value / max)) : 0;
  const shape = { height, borderRadius: height / 2 };
  return (
    <View style={[styles.track, shape]}>
      <View style={[shape, { width: `${share * 100}%`, backgroundColor: color }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  detail: { minHeight: 44 },
  figure: { color: colors.text, fontSize: 20, lineHeight: 26, fontWeight: '700' },
  // Touch positions must be relative to the chart, not to a bar.
  drawing: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  axis: { position: 'absolute', textAlign: 'center', fontSize: 10.5, color: colors.textSubtle },
  center: { ...StyleSheet.absoluteFill, ...layout.centred, pointerEvents: 'none' },
  track: { backgroundColor: colors.surface3, overflow: 'hidden' },
});

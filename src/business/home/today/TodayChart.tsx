import { StyleSheet, Text, type TextStyle, useWindowDimensions, View } from 'react-native';
import Svg, { Circle, Defs, G, Line, LinearGradient, Path, Rect, Stop } from 'react-native-svg';
import { hourLabel } from '@/api/businessDays';
import { formatMoney, formatMoneyShort, formatTime } from '@/api/formatters';
import type { TodayReport } from '@/api/records/business';
import { useDrawingId } from '@/ui/atmosphereGlows';
import { alpha, colors, layout } from '@/ui/theme';
import { across, area, type ChartFrame, chartFrame, nowLabel, type Point, place, smooth } from './chartShape';
import { type ChartSeries, chartSeries, dayForecast } from './homeForecasts';

export const LINES = { today: '#a78bfa', forecast: '#e879f9', lastWeek: '#52525b' } as const;

const NOW = '#f0abfc';
const BARS_HEIGHT = 36;
/** Larger letters than these would leave no room for the lines. */
const LARGEST_LETTERS = 1.8;
const HOUR_LABELS = [0, 0.25, 0.5, 0.75, 1];

/** Where things lie in a chart of this width, with letters as large as the phone's. */
export function useChartFrame(width: number): ChartFrame {
  const { fontScale } = useWindowDimensions();
  return chartFrame(width, Math.min(LARGEST_LETTERS, Math.max(1, fontScale)));
}

interface TodayChartProps {
  data: TodayReport;
  frame: ChartFrame;
  /** The hour under a finger. */
  touched: number | null;
}

/** The lines of today's and last week's turnover, with a forecast up to closing time. */
export function TodayChart({ data, frame, touched }: TodayChartProps) {
  const { width, height, zero } = frame;
  const series = chartSeries(data);
  const forecast = dayForecast(data);
  const today = series.today.map((point) => place(frame, point, series.max));
  const now = today.at(-1);
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={`Saatlik ciro grafiği${forecast ? `, gün sonu tahmini ${formatMoney(forecast)}` : ''}`}
      style={{ width, height }}
    >
      <Svg width={width} height={height}>
        <ReceiptBars data={data} frame={frame} />
        <Line x2={width} y1={zero} y2={zero} stroke={alpha(colors.white, 0.08)} />
        <Lines series={series} today={today} frame={frame} />
        {touched === null ? now && <NowMarker at={now} zero={zero} /> : <TouchMarker {...{ series, frame, touched }} />}
      </Svg>
      <Labels data={data} frame={frame} now={touched === null ? now : undefined} forecast={forecast} />
    </View>
  );
}

function ReceiptBars({ data: { hours }, frame }: { data: TodayReport; frame: ChartFrame }) {
  const counts = hours.map((row) => row.today_receipts ?? 0);
  const top = Math.max(1, ...counts);
  const width = Math.max(3, (frame.width / hours.length) * 0.55);
  return counts.map((count, index) => {
    if (count <= 0) return null;
    const height = (count / top) * BARS_HEIGHT;
    const middle = across(frame, index / Math.max(1, hours.length - 1));
    return (
      <Rect
        key={index}
        x={middle - width / 2}
        y={frame.zero - height}
        width={width}
        height={height}
        rx={2}
        fill={alpha(colors.white, 0.05)}
      />
    );
  });
}

function Lines({ series, today, frame }: { series: ChartSeries; today: Point[]; frame: ChartFrame }) {
  const id = useDrawingId();
  const [fill, stroke] = [`${id}fill`, `${id}stroke`];
  const line = smooth(today);
  const [from, to] = series.forecast.map((point) => place(frame, point, series.max));
  return (
    <>
      <Defs>
        <LinearGradient id={fill} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor="#8b5cf6" stopOpacity={0.38} />
          <Stop offset="1" stopColor="#8b5cf6" stopOpacity={0} />
        </LinearGradient>
        <LinearGradient id={stroke} gradientUnits="userSpaceOnUse" x1="0" y1="0" x2={frame.width} y2="0">
          <Stop offset="0" stopColor={LINES.today} />
          <Stop offset="1" stopColor={LINES.forecast} />
        </LinearGradient>
      </Defs>
      <Path
        d={smooth(series.lastWeek.map((point) => place(frame, point, series.max)))}
        stroke={LINES.lastWeek}
        strokeWidth={1.5}
        strokeDasharray="2 4"
        strokeLinecap="round"
        fill="none"
      />
      <Path d={area(today, frame.zero)} fill={`url(#${fill})`} />
      <Path d={line} stroke={alpha(LINES.today, 0.35)} strokeWidth={6} strokeLinecap="round" fill="none" />
      <Path d={line} stroke={`url(#${stroke})`} strokeWidth={2.25} strokeLinecap="round" fill="none" />
      {from && to && (
        <Line
          x1={from.x}
          y1={from.y}
          x2={to.x}
          y2={to.y}
          stroke={LINES.forecast}
          strokeWidth={1.5}
          strokeDasharray="1 5"
          strokeLinecap="round"
        />
      )}
    </>
  );
}

const NowMarker = ({ at: { x, y }, zero }: { at: Point; zero: number }) => (
  <G>
    <Line x1={x} x2={x} y1={y} y2={zero} stroke={alpha(NOW, 0.35)} strokeDasharray="2 3" />
    <Circle cx={x} cy={y} r={9} fill={alpha(NOW, 0.18)} />
    <Circle cx={x} cy={y} r={4.5} fill={colors.bg} stroke={NOW} strokeWidth={2} />
  </G>
);

interface TouchMarkerProps {
  series: ChartSeries;
  frame: ChartFrame;
  touched: number;
}

/** The hour under the finger, on both lines as far as they go. */
function TouchMarker({ series, frame, touched }: TouchMarkerProps) {
  const [today, lastWeek] = [series.today[touched], series.lastWeek[touched]];
  if (!lastWeek) return null;
  const before = place(frame, lastWeek, series.max);
  const now = today && place(frame, today, series.max);
  return (
    <G>
      <Line
        x1={before.x}
        x2={before.x}
        y1={Math.min(before.y, now?.y ?? before.y)}
        y2={frame.zero}
        stroke={alpha(colors.white, 0.35)}
      />
      <Circle cx={before.x} cy={before.y} r={4} fill={colors.bg} stroke={colors.textMuted} strokeWidth={2} />
      {now && <Circle cx={now.x} cy={now.y} r={5} fill={colors.bg} stroke={NOW} strokeWidth={2.5} />}
    </G>
  );
}

interface LabelsProps {
  data: TodayReport;
  frame: ChartFrame;
  /** Absent while a finger reads another hour. */
  now: Point | undefined;
  forecast: number | null;
}

/** The width of a digit, as a part of the letters' size. */
const DIGIT = 0.6;

function Labels({ data: { hours, generated_at }, frame, now, forecast }: LabelsProps) {
  const { letters } = frame;
  const text = (size: number, color: string): TextStyle => ({
    fontSize: size * letters,
    lineHeight: size * 1.2 * letters,
    color,
    fontVariant: ['tabular-nums'],
  });
  const closing = forecast ? `≈ ${formatMoneyShort(forecast)}` : '';
  const time = now && formatTime(generated_at);
  const box = now && nowLabel(frame, now, closing.length * DIGIT * 10 * letters);
  return (
    <>
      {time && box ? (
        <View style={[styles.now, box]}>
          <Text allowFontScaling={false} numberOfLines={1} style={[text(11, colors.bg), styles.strong]}>
            {time}
          </Text>
        </View>
      ) : null}
      {closing ? (
        <View style={styles.closing}>
          <Text allowFontScaling={false} style={text(10, NOW)}>
            {closing}
          </Text>
          <Text allowFontScaling={false} style={text(9, colors.textSubtle)}>
            gün sonu
          </Text>
        </View>
      ) : null}
      {HOUR_LABELS.map((fraction) => {
        const row = hours[Math.round(fraction * (hours.length - 1))];
        const width = 4 * DIGIT * 10 * letters;
        const align = fraction === 0 ? 'left' : fraction === 1 ? 'right' : 'center';
        const left = across(frame, fraction) - (align === 'left' ? 0 : align === 'right' ? width : width / 2);
        return (
          <Text
            key={fraction}
            allowFontScaling={false}
            numberOfLines={1}
            style={[styles.hour, text(10, colors.textFaint), { left, width, textAlign: align }]}
          >
            {row && hourLabel(row.hour)}
          </Text>
        );
      })}
    </>
  );
}

const styles = StyleSheet.create({
  now: { ...layout.centred, position: 'absolute', borderRadius: 7, backgroundColor: '#f4f4f5' },
  strong: { fontWeight: '700' },
  closing: { position: 'absolute', top: 0, right: 2, alignItems: 'flex-end' },
  hour: { position: 'absolute', bottom: 0 },
});

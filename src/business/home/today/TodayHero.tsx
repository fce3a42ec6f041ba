import { LinearGradient } from 'expo-linear-gradient';
import { type Href, router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { GestureDetector, useCompetingGestures, usePanGesture } from 'react-native-gesture-handler';
import Svg, { Line } from 'react-native-svg';
import { formatListTime, formatMoney, formatNumber } from '@/api/formatters';
import type { TodayReport } from '@/api/records/business';
import { dropTouchClick } from '@/platform/browserTouch';
import { FitText } from '@/platform/fitText';
import { ArrowDownRight, ArrowUpRight, Sparkles } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import { ROUTES } from '../../core/bizRoutes';
import { hourAt } from './chartShape';
import { type DayReading, dayReading, weekdayOf } from './homeForecasts';
import { LINES, TodayChart, useChartFrame } from './TodayChart';

/** How long a finger rests before it reads the chart and no longer opens the reports. */
const HOLD_MS = 220;
const DRAG = 10;

interface TodayHeroProps {
  data: TodayReport;
  tip: string | null;
  /** The figures are not live: newer ones have not come yet. */
  old?: boolean;
}

/** Today's turnover. A tap opens the reports, a finger that rests on the chart reads an hour. */
export function TodayHero({ data, tip, old = false }: TodayHeroProps) {
  const [hour, setHour] = useState<number | null>(null);
  const reading = dayReading(data, hour);
  return (
    <PlainButton
      accessibilityLabel={`Bugünkü ciro ${formatMoney(data.today.net)}, raporları aç`}
      onPress={() => router.push(ROUTES.reports as Href)}
      style={heroFrame}
      fade={0.92}
    >
      <HeroLight />
      <View style={styles.head}>
        <Text style={[type.bodyStrong, styles.title]}>
          {reading.at && !reading.toCome ? `Bugünkü ciro · ${reading.at}` : 'Bugünkü ciro'}
        </Text>
        <View style={styles.live}>
          <View style={[styles.dot, old && styles.oldDot]} />
          <Text style={styles.liveText}>{old ? formatListTime(data.generated_at) : 'CANLI'}</Text>
        </View>
      </View>
      <Amount value={reading.net} />
      <Comparison reading={reading} day={weekdayOf(data.last_week.business_day)} />
      <ReadableChart data={data} hour={hour} onHour={setHour} />
      <View style={styles.legends}>
        <Legend color={LINES.today} label="Bugün" />
        <Legend color={LINES.forecast} label="Gün sonu tahmini" dashed />
        <Legend color={LINES.lastWeek} label="Geçen hafta" dashed />
      </View>
      {tip && (
        <View style={styles.tip}>
          <View style={styles.tipIcon}>
            <Sparkles size={14} color={LINES.today} />
          </View>
          <Text style={[type.small, styles.tipText]}>{tip}</Text>
        </View>
      )}
    </PlainButton>
  );
}

export const HeroLight = () => (
  <LinearGradient colors={['#241544', '#110d1d']} style={[StyleSheet.absoluteFill, styles.light]} />
);

function Amount({ value }: { value: number }) {
  const large = useLargeLetters();
  const [whole, decimals = '00'] = formatMoney(value).replace(' ₺', '').split(',');
  return (
    <FitText style={type.hero} minimumFontScale={0.3}>
      {whole}
      <Text style={[styles.pale, !large && styles.decimals]}>,{decimals} ₺</Text>
    </FitText>
  );
}

/** More characters than this do not fit beside the percentage. */
const SHORT_COMPARISON = 40;

function Comparison({ reading: { at, lastWeek, changePct }, day }: { reading: DayReading; day: string }) {
  const falls = changePct !== null && changePct < 0;
  const before = `geçen ${day} ${at ? `${at} ·` : 'bu saatte'} ${formatMoney(lastWeek)}`;
  const large = useLargeLetters() || before.length > SHORT_COMPARISON;
  const Arrow = falls ? ArrowDownRight : ArrowUpRight;
  return (
    <View style={styles.comparison}>
      {changePct !== null && (
        <>
          <Arrow size={16} color={falls ? colors.danger : colors.success} />
          <Text style={[styles.change, { color: falls ? colors.dangerText : colors.success }]}>
            {formatNumber(Math.abs(changePct), 1)}%
          </Text>
        </>
      )}
      {large ? (
        <Text style={[type.small, styles.ownLine]}>{before}</Text>
      ) : (
        <FitText minimumFontScale={0.4} style={[type.small, layout.fill]}>
          {before}
        </FitText>
      )}
    </View>
  );
}

interface ReadableChartProps {
  data: TodayReport;
  hour: number | null;
  onHour: (hour: number | null) => void;
}

function ReadableChart({ data, hour, onHour }: ReadableChartProps) {
  const [width, setWidth] = useState(0);
  const frame = useChartFrame(width);

  const read = (x: number) => {
    const next = hourAt(frame, x, data.hours.length);
    if (next === hour) return;
    haptic.select();
    onHour(next);
  };
  const start = ({ x }: { x: number }) => {
    dropTouchClick();
    read(x);
  };
  const follow = ({ x }: { x: number }) => read(x);
  const leave = () => onHour(null);
  const drag = usePanGesture({
    disableReanimated: true,
    // @ts-expect-error Lets the page scroll where a finger moves up or down. `GestureDetector` takes this too, but
    // forgets it whenever the gesture changes.
    touchAction: 'pan-y',
    activeOffsetX: [-DRAG, DRAG],
    failOffsetY: [-DRAG, DRAG],
    onActivate: start,
    onUpdate: follow,
    onFinalize: leave,
  });
  const hold = usePanGesture({
    disableReanimated: true,
    // @ts-expect-error As above.
    touchAction: 'pan-y',
    activateAfterLongPress: HOLD_MS,
    onActivate: start,
    onUpdate: follow,
    onFinalize: leave,
  });
  const either = useCompetingGestures(drag, hold);

  return (
    <GestureDetector gesture={either} touchAction="pan-y">
      <View
        // In a browser, what lies beneath another screen is measured as 0 wide.
        onLayout={({ nativeEvent }) => setWidth((kept) => Math.round(nativeEvent.layout.width) || kept)}
        style={{ minHeight: frame.height }}
      >
        {width > 0 && <TodayChart data={data} frame={frame} touched={hour} />}
      </View>
    </GestureDetector>
  );
}

function Legend({ color, label, dashed = false }: { color: string; label: string; dashed?: boolean }) {
  return (
    <View style={styles.legend}>
      <Svg width={12} height={2}>
        <Line x2={12} y1={1} y2={1} stroke={color} strokeWidth={2} strokeDasharray={dashed ? '3 1.5' : undefined} />
      </Svg>
      <Text style={type.caption}>{label}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: {
    padding: space.lg,
    gap: space.sm,
    borderRadius: radius.xl,
    borderWidth: 1,
    borderColor: alpha('#8b5cf6', 0.28),
    overflow: 'hidden',
  },
  light: { pointerEvents: 'none' },
  head: { ...layout.row, gap: space.sm },
  title: { flex: 1, color: colors.brandText },
  live: { ...layout.row, gap: 5 },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: colors.online },
  oldDot: { backgroundColor: colors.warning },
  liveText: { ...type.label, color: colors.textMuted },
  pale: { color: colors.textMuted },
  decimals: { fontSize: 20, letterSpacing: 0 },
  comparison: { ...layout.row, flexWrap: 'wrap', gap: 4 },
  change: { ...type.small, fontWeight: '700', marginRight: 4 },
  ownLine: { flexBasis: '100%' },
  legends: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.lg, rowGap: 4 },
  legend: { ...layout.row, gap: 6 },
  tip: { ...layout.row, gap: space.sm, marginTop: 4 },
  tipIcon: { ...layout.centred, width: 26, height: 26, borderRadius: 8, backgroundColor: alpha('#8b5cf6', 0.2) },
  tipText: { flex: 1, color: colors.text },
});

export const heroFrame = styles.frame;

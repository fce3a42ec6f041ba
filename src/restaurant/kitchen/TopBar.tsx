import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { formatTime, trUpper } from '@/api/formatters';
import type { KitchenTicket } from '@/api/records/restaurant';
import { FitText } from '@/platform/fitText';
import { safeBack } from '@/services/backNavigation';
import { SECOND_MS, useNow } from '@/services/useNow';
import { ChevronLeft } from '@/ui/icons';
import { colors, gradients, layout, radius, space, type } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { Forecast } from './Forecast';
import { LARGEST } from './TicketTimes';
import { useForecast } from './useBoard';

const TITLE = 'Mutfak';

interface TopBarProps {
  wide: boolean;
  tickets: readonly KitchenTicket[];
  /** Those on the board. */
  open: number;
}

export function TopBar({ wide, tickets, open }: TopBarProps) {
  const { top } = useSafeAreaInsets();
  const forecast = useForecast().data;
  const branch = tickets[0]?.branch;
  return (
    <View style={[styles.bar, { paddingTop: top + space.sm }]}>
      <View style={[styles.row, !wide && styles.narrow]}>
        {!wide && (
          <IconButton label="Geri" size={48} onPress={safeBack} style={styles.back}>
            <ChevronLeft size={28} color={colors.text} />
          </IconButton>
        )}
        <LinearGradient colors={gradients.brand} style={styles.mark}>
          <Text allowFontScaling={false} style={styles.letter}>
            M
          </Text>
        </LinearGradient>
        <View style={wide ? styles.wideTitle : styles.title}>
          <FitText role="heading" maxFontSizeMultiplier={LARGEST} style={type.title}>
            {TITLE}
          </FitText>
          <Text maxFontSizeMultiplier={LARGEST} numberOfLines={2} style={type.label}>
            {`${branch ? `${trUpper(branch)} · ` : ''}${open} AÇIK FİŞ`}
          </Text>
        </View>
        {wide && forecast?.ready && <Forecast forecast={forecast} />}
        <Clock />
      </View>
      {!wide && forecast?.ready && <Forecast forecast={forecast} />}
    </View>
  );
}

function Clock() {
  const time = useNow((now) => formatTime(now), SECOND_MS);
  return (
    <Text maxFontSizeMultiplier={LARGEST} style={styles.clock}>
      {time}
    </Text>
  );
}

const styles = StyleSheet.create({
  bar: { gap: space.sm, paddingHorizontal: space.md, paddingBottom: space.sm },
  row: { ...layout.row, gap: space.md },
  // Its sign stands where it does on every other screen.
  back: { marginLeft: -space.sm },
  mark: { ...layout.centred, width: 42, height: 42, borderRadius: radius.md },
  letter: { fontSize: 24, fontWeight: '900', color: colors.white },
  // On a small phone in large letters the clock moves below.
  narrow: { flexWrap: 'wrap', gap: space.sm },
  title: { flexGrow: 1, flexBasis: 80 },
  wideTitle: { flexShrink: 1, maxWidth: 260 },
  clock: { ...type.hero, marginLeft: 'auto', fontSize: 32, lineHeight: 38, fontWeight: '800', letterSpacing: -1 },
});

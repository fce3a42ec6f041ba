/*
 * Draws one strip about the next hour: a fixed rising line as ornament, whether it will be busy or
 * quiet, a sentence that useNow keeps in step with the clock, and chips for dishes to prepare. The
 * forecast comes in as a prop; nothing is fetched here.
 */
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { formatQty } from '@/api/formatters';
import type { KitchenForecast } from '@/api/records/restaurant';
import { useNow } from '@/services/useNow';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { expectation, isBusyHour } from './forecastText';
import { LARGEST } from './TicketTimes';

const ORANGE = '#fb923c';
const SHOWN_DISHES = 3;

/** What the coming hour will bring, and what can be made beforehand. */
export function Forecast({ forecast }: { forecast: KitchenForecast }) {
  // Takes the first three in the order given: of five dishes the last two are dropped, and with
  // none the whole block of chips is left out. The names serve as React keys, so they must differ.
  const dishes = forecast.prep.slice(0, SHOWN_DISHES);
  // Worked out again as time passes, while the word for busy or quiet is judged only when the
  // strip renders.
  const expected = useNow(() => expectation(forecast));
  return (
    <View style={styles.row}>
      <Svg width={44} height={28} aria-hidden>
        <Path
          d="M2 24L12 17L20 20L30 9L42 4"
          fill="none"
          stroke={ORANGE}
          strokeWidth={3}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </Svg>
      <View style={styles.texts}>
        <Text
          maxFontSizeMultiplier={LARGEST}
          style={type.bodyStrong}
        >{`Önümüzdeki 60 dk ${isBusyHour(forecast) ? 'yoğun' : 'sakin'}`}</Text>
        <Text maxFontSizeMultiplier={LARGEST} style={type.small}>
          {expected}
        </Text>
      </View>
      {dishes.length > 0 && (
        <View style={styles.dishes}>
          <Text maxFontSizeMultiplier={LARGEST} style={[type.small, styles.chip]}>
            Şimdiden hazırla:
          </Text>
          {dishes.map(({ name, qty }) => (
            <Text key={name} maxFontSizeMultiplier={LARGEST} style={[styles.chip, styles.dish]}>
              <Text style={styles.qty}>{formatQty(qty)}</Text> {name}
            </Text>
          ))}
        </View>
      )}
    </View>
  );
}

/**
 * The texts ask for a width of 200 before they grow, so in a narrow row the dishes wrap beneath
 * them.
 */
const styles = StyleSheet.create({
  row: {
    ...layout.row,
    flexGrow: 1,
    flexShrink: 1,
    flexWrap: 'wrap',
    gap: space.sm,
    padding: space.sm,
    borderRadius: radius.md,
    backgroundColor: alpha(ORANGE, 0.1),
  },
  texts: { flexGrow: 1, flexBasis: 200 },
  dishes: { maxWidth: '100%', flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: { paddingVertical: 4 },
  dish: {
    ...type.small,
    paddingHorizontal: 10,
    color: colors.text,
    borderRadius: radius.sm,
    backgroundColor: alpha(colors.white, 0.1),
  },
  qty: { fontWeight: '800' },
});

/*
 * Lists the products at the top of today's summary with place, quantity and amount. The order is
 * the one the summary brings, and the place is just the position in it. The whole section is one
 * button to the reports for accounts with that access; for others the same list stands there
 * without an action.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { formatMoney, formatNumber, trUpper } from '@/api/formatters';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, layout, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { useBizAccess } from '../../core/bizHooks';
import { ROUTES } from '../../core/bizRoutes';
import { useSummary } from './homeQueries';
import { SectionHead, sectionFrame } from './sections';

/**
 * The most rows shown; a shorter list is shown as it is.
 */
const MOST_ITEMS = 5;

export function BestSellers() {
  const { data: summary } = useSummary();
  // Sets the press, the button role and the `opens` flag of the heading together, so the section
  // does not announce an action it lacks.
  const { reports } = useBizAccess();
  const large = useLargeLetters();
  // A summary that is still loading and one without sales both give an empty list, and the section
  // then takes no room. Of seven products the first five stay.
  const items = summary?.top_items.slice(0, MOST_ITEMS) ?? [];
  if (!items.length) return null;
  return (
    <PlainButton
      disabled={!reports}
      role={reports ? 'button' : undefined}
      onPress={() => router.push(ROUTES.reports as Href)}
      style={sectionFrame}
      lit={colors.surface2}
    >
      <SectionHead title={trUpper('Bugün en çok satanlar')} opens={reports} />
      {items.map(({ name, qty, total }, index) => (
        <View key={index} style={styles.row}>
          <View style={styles.place}>
            <Text allowFontScaling={false} style={styles.number}>
              {index + 1}
            </Text>
          </View>
          <View style={styles.line}>
            <View style={[styles.item, large && styles.ownLine]}>
              <Text style={type.body} numberOfLines={2}>
                {name}
              </Text>
              <Text style={type.caption}>{formatNumber(qty)} adet</Text>
            </View>
            <Text style={[type.number, styles.total]}>{formatMoney(total)}</Text>
          </View>
        </View>
      ))}
    </PlainButton>
  );
}

/**
 * `ownLine` claims the full width, which forces the amount onto the next line. Its automatic left
 * margin keeps `total` at the right edge there too.
 */
const styles = StyleSheet.create({
  row: { ...layout.row, gap: space.md },
  place: { ...layout.centred, width: 24, height: 24, borderRadius: 12, backgroundColor: colors.surface3 },
  number: { color: colors.textMuted, fontSize: 12, fontWeight: '700' },
  // The amount moves below a name that needs the room.
  line: { ...layout.row, flex: 1, flexWrap: 'wrap', columnGap: space.md },
  item: { flexGrow: 1, flexBasis: 110 },
  ownLine: { flexBasis: '100%' },
  total: { fontSize: 14.5, marginLeft: 'auto' },
});

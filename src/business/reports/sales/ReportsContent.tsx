/*
 * Shows the sales of a range of business days, with chips to change the range. Two queries run
 * side by side, one for the sales and one for the best-selling items, and share branch, range and
 * tenant. The sales query decides between cards, error and skeleton; the items query is handed
 * whole to its own card. While new figures load, the earlier ones may stay on screen, dimmed, and
 * the range bar says that they are being updated.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { type DateRange, PRESET_LABELS, rangeDays, rangeLabel } from '@/api/businessDays';
import { errorMessage } from '@/api/errors';
import { useSession } from '@/api/sessionStore';
import { useAccent } from '@/ui/accent';
import { CalendarDays, ChevronRight, FileText } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Chip, ErrorBanner } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { Wheel } from '@/ui/Wheel';
import { Card, ChipRow, QueryError } from '../../core/biz';
import { useBizBranch } from '../../core/bizHooks';
import { bizKeys } from '../../core/bizKeys';
import { ROUTES } from '../../core/bizRoutes';
import { keepWithinTenant } from '../../core/keepWithinTenant';
import { salesQuery } from '../../core/salesQuery';
import { useBusinessDay } from '../../core/useBusinessDay';
import { ReportSkeleton } from './ReportSkeleton';
import type { ReportChoice } from './reportChoice';
import { ExtrasCard, FxCard, Hero, PaymentsCard, SeriesCard } from './SalesCards';
import { TopItemsCard } from './TopItemsCard';

/**
 * For the top items; the sales query brings its own settings from salesQuery.
 */
const STALE_MS = 60_000;
const TOP_ITEMS = 10;
/**
 * The custom range is left out because its chip opens the calendar instead of setting a preset.
 */
const PRESETS = ['today', 'yesterday', 'week', 'month'] as const;

/**
 * The parent holds the choice and works out the range from it, so the two arrive together and
 * nothing is stored here.
 */
interface ReportsContentProps {
  range: DateRange;
  choice: ReportChoice;
  /**
   * Takes just the fields that change: a chip sends the preset, the items card sends the sort.
   */
  onChoose: (change: Partial<ReportChoice>) => void;
  onCustom: () => void;
}

/**
 * Loaded sales take precedence over an error: if a refetch fails, the cards stay and a banner with
 * a retry appears above them. The full error view is for a failure with no figures to show. The
 * chips and the range bar stand outside these cases, so another range can be chosen even then.
 */
export function ReportsContent({ range, choice, onChoose, onCustom }: ReportsContentProps) {
  const accent = useAccent();
  const { bottom } = useSafeAreaInsets();
  const tenant = useSession((session) => session.tenantOverride);
  const branch = useBizBranch((state) => state.branch);
  const { preset, sort } = choice;
  const { from, to } = range;

  // The placeholder lets a change of range or branch keep the earlier figures up instead of
  // falling back to the skeleton. The current tenant is passed along so that the helper can tell
  // whose figures they are.
  const sales = useQuery({ ...salesQuery(branch, range, tenant), placeholderData: keepWithinTenant(tenant) });
  // The sort is part of this key and is not given to the sales query, so a new order asks the
  // server for the items again but leaves the sales alone.
  const top = useQuery({
    queryKey: bizKeys.topItems(branch, from, to, sort, tenant),
    queryFn: () => getApi().topItems({ branch, from, to, sort, limit: TOP_ITEMS }),
    staleTime: STALE_MS,
    placeholderData: keepWithinTenant(tenant),
  });
  // One pull refetches both, or the items could lag behind the totals above them.
  const pull = usePullToRefresh(() => [sales.refetch(), top.refetch()]);
  // Both flags are needed. A refetch of the range's own figures is no placeholder and does not dim
  // the cards; a placeholder whose request is paused, as without a network, is not being updated
  // either.
  const updating = [sales, top].some((query) => query.isPlaceholderData && query.isFetching);

  return (
    <>
      <ChipRow style={styles.chips}>
        {PRESETS.map((one) => (
          <Chip
            key={one}
            label={PRESET_LABELS[one]}
            active={one === preset}
            onPress={() => onChoose({ preset: one })}
          />
        ))}
        <Chip label={PRESET_LABELS.custom} active={preset === 'custom'} onPress={onCustom} />
      </ChipRow>
      <RangeBar range={range} updating={updating} />
      {sales.data ? (
        <ScrollView
          refreshControl={<RefreshControl {...pull} />}
          contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xxl }]}
        >
          {sales.error && <ErrorBanner inPage text={errorMessage(sales.error)} onRetry={() => void sales.refetch()} />}
          <View style={[styles.cards, updating && styles.updating]}>
            <Hero data={sales.data} />
            <SeriesCard data={sales.data} color={accent} />
            <PaymentsCard data={sales.data} />
            <FxCard data={sales.data} />
            <ExtrasCard data={sales.data} />
            <TopItemsCard query={top} sort={sort} onSort={(next) => onChoose({ sort: next })} color={accent} />
          </View>
          <Card onPress={() => router.push(ROUTES.zList)}>
            <View style={styles.link}>
              <View style={[styles.linkIcon, { backgroundColor: alpha(accent, 0.16) }]}>
                <FileText size={20} color={accent} />
              </View>
              <View style={layout.fill}>
                <Text style={type.bodyStrong}>Z raporları</Text>
                <Text style={type.small}>Gün sonu kapanışları ve kasa farkları</Text>
              </View>
              <ChevronRight size={20} color={colors.textSubtle} />
            </View>
          </Card>
        </ScrollView>
      ) : sales.error ? (
        <QueryError error={sales.error} onRetry={() => void sales.refetch()} />
      ) : (
        <ReportSkeleton />
      )}
    </>
  );
}

/**
 * Names the range in words and adds the number of days when there is more than one. The box on the
 * right stays mounted while empty, so that a screen reader already watches it as a live region
 * when the message appears.
 */
function RangeBar({ range: { from, to }, updating }: { range: DateRange; updating: boolean }) {
  const dayStart = useBusinessDay();
  const days = rangeDays(from, to);
  return (
    <View style={styles.range}>
      <CalendarDays size={16} color={colors.textSubtle} />
      <Text numberOfLines={2} style={styles.rangeText}>
        {rangeLabel(from, to, dayStart)}
        {days > 1 && <Text style={styles.days}>{`  ·  ${days} gün`}</Text>}
      </Text>
      <View accessibilityLiveRegion="polite" style={styles.busy}>
        {updating && (
          <>
            <Wheel size="small" color={colors.textSubtle} />
            <Text style={type.caption}>Güncelleniyor…</Text>
          </>
        )}
      </View>
    </View>
  );
}

/**
 * The range bar may wrap: with a long label or large type, the message moves to a line of its own,
 * and its automatic left margin keeps it at the right.
 */
const styles = StyleSheet.create({
  chips: { paddingVertical: space.xs },
  range: {
    ...layout.row,
    flexWrap: 'wrap',
    alignContent: 'center',
    gap: space.sm,
    minHeight: 44,
    paddingHorizontal: space.lg,
  },
  rangeText: { ...type.bodyStrong, flexShrink: 1 },
  days: { ...type.small, fontWeight: '400' },
  busy: { ...layout.row, gap: 6, marginLeft: 'auto' },
  content: { paddingHorizontal: space.lg, gap: space.md },
  cards: { gap: space.md },
  updating: { opacity: 0.6 },
  link: { ...layout.row, gap: space.md },
  linkIcon: { ...layout.centred, width: 40, height: 40, borderRadius: radius.sm },
});

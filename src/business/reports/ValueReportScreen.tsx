/*
 * Shows the value report for a chosen number of days, behind an access gate. The outer screen
 * draws the backdrop and, without access, a plain header; the inner one fetches by tenant, branch
 * and period and draws its own header. Its result also feeds the shared text, so both come from
 * the same data.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { safeBack } from '@/services/backNavigation';
import { shareText as share } from '@/services/shareText';
import { ChevronLeft, Share2, TrendingUp } from '@/ui/icons';
import { colors, layout, space, type } from '@/ui/theme';
import { EmptyState, Header, haptic, IconButton, ListSkeleton, Segments } from '@/ui/uiKit';
import { ModuleGate, QueryError } from '../core/biz';
import { useBizAccess, useBizBranch } from '../core/bizHooks';
import { bizKeys } from '../core/bizKeys';
import { Atmosphere, GLOWS } from '../core/kit/bizCharts';
import { Caught, Hero, ShareButton, Sources } from './value/ValueCards';
import { shareText, VALUE_PERIODS } from './value/valueReport';

/**
 * Days selected when the report mounts; the choice is local state and is lost on unmount.
 */
const USUAL_PERIOD = 30;
const TITLE = "Mirelo'nun getirdiği";

/** What the product earned the business, and what it caught. */
export default function ValueReportScreen() {
  // Read here as well as in the gate, because the header depends on it: exactly one of the two
  // headers should show.
  const { valueReport } = useBizAccess();
  return (
    <View style={layout.screen}>
      <Atmosphere glows={GLOWS.money} />
      {/* The report draws its own header, with a button to share it. */}
      {!valueReport && <Header title={TITLE} />}
      <ModuleGate allowed={(access) => access.valueReport}>
        <Report />
      </ModuleGate>
    </View>
  );
}

/**
 * A separate component, so that its query starts when the gate renders its children. Data is
 * tested before the error, so a failed refetch leaves the loaded report on screen. An undefined
 * sales still shows the cards, while null or 0 leads to the empty state.
 */
function Report() {
  const { top, bottom } = useSafeAreaInsets();
  const tenant = useSession((session) => session.tenantOverride);
  const branch = useBizBranch((state) => state.branch);
  const [days, setDays] = useState<number>(USUAL_PERIOD);
  // Tenant, branch and days are all in the key, so a change of one is a different cache entry. No
  // placeholder is given: going to a period that is not cached shows the skeleton until its answer
  // comes. The tenant is not passed to the request, but without it in the key two tenants would
  // share one entry.
  const { data, error, refetch } = useQuery({
    queryKey: bizKeys.valueReport(tenant, branch, days),
    queryFn: () => getApi().valueReport(days, branch),
  });

  // Serves both the header icon and the button below the cards. The icon can be pressed before the
  // report has loaded, and then nothing happens.
  const send = async () => {
    if (!data) return;
    haptic.light();
    // The user sees that no share sheet opens.
    await share(shareText(data)).catch(() => {});
  };

  return (
    <ScrollView contentContainerStyle={[styles.content, { paddingTop: top + 6, paddingBottom: bottom + space.xxl }]}>
      <View style={styles.head}>
        <IconButton label="Geri" onPress={safeBack}>
          <ChevronLeft size={26} color={colors.text} />
        </IconButton>
        <Text role="heading" style={styles.title}>
          {TITLE}
        </Text>
        <IconButton label="Paylaş" onPress={() => void send()}>
          <Share2 size={22} color={colors.text} />
        </IconButton>
      </View>
      <Segments<number> items={PERIODS} value={days} onChange={setDays} />
      {data ? (
        data.sales === undefined || (data.sales ?? 0) > 0 ? (
          <>
            <Hero report={data} />
            <Sources brought={data.brought} />
            <Caught caught={data.caught} />
            <ShareButton onPress={() => void send()} />
            <Text style={styles.note}>Yalnızca kasadaki ödenmiş fişlerden ölçülür. Tahmin içermez.</Text>
          </>
        ) : (
          <EmptyState
            icon={<TrendingUp size={30} color={colors.textMuted} />}
            title="Henüz satış yok"
            text="Kasadan satış yapıldıkça Mirelo'nun getirdiği satış burada görünür."
          />
        )
      ) : error ? (
        <QueryError error={error} onRetry={() => void refetch()} />
      ) : (
        // Takes back the page's margins: the skeleton has its own.
        <View style={styles.waiting}>
          <ListSkeleton rows={4} avatar={0} />
        </View>
      )}
    </ScrollView>
  );
}

/**
 * Pairs of value and label for the segments: 30 becomes [30, '30 gün']. It stands below Report but
 * is filled when the module loads, before a first render reads it.
 */
const PERIODS = VALUE_PERIODS.map((days) => [days, `${days} gün`] as const);

/**
 * The head's negative margin takes back part of the page's side padding, which brings the icon
 * buttons nearer to the edges.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, gap: space.md, paddingHorizontal: space.lg },
  head: { ...layout.row, minHeight: 48, marginHorizontal: -space.sm },
  title: { ...type.heading, fontSize: 18, flex: 1 },
  note: { ...type.caption, textAlign: 'center' },
  waiting: { marginHorizontal: -space.lg },
});

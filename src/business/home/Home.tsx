/*
 * Puts together the home screen of the business from separate blocks. The screen starts the
 * queries, reduces them to how they stand, and lets homeBlocks decide from that and from the
 * user's switches which blocks appear and in what state. Errors of the summary and the branches
 * also feed the tenant watch and the choice of the card that asks for a tenant. Pulling down
 * renews the queries that the user's access allows, and a note appears when the first figures take
 * long.
 */
import { type Href, router, useIsFocused } from 'expo-router';
import { useState } from 'react';
import { RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { shouldAskNotifications } from '@/account/core/pushRegistration';
import { errorMessage } from '@/api/errors';
import { trUpper } from '@/api/formatters';
import { SECOND_MS, useNow } from '@/services/useNow';
import { useAccent } from '@/ui/accent';
import { BellRing, ChevronRight, type LucideIcon, Store } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Button, ErrorBanner, PlainButton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { isForbidden } from '../core/bizAccessRules';
import { useBizAccess, useBranches, useInbox } from '../core/bizHooks';
import { ROUTES } from '../core/bizRoutes';
import { Atmosphere } from '../core/kit/bizCharts';
import { isTenantRequired } from '../core/tenantSwitch';
import { AttentionBlock } from './today/AttentionBlock';
import { BestSellers } from './today/BestSellers';
import { HomeChips, TenantSwitcher, TopRow } from './today/HomeTop';
import { homeBlocks } from './today/homeFacts';
import { standing, useHomeSwitches, useSummary, useTodayReport, useTodaySales } from './today/homeQueries';
import { retryFailed, useHomeRefresh } from './today/homeRefresh';
import { GridSkeleton, IndicatorGrid } from './today/IndicatorGrid';
import { PaymentBlock } from './today/PaymentMix';
import { SectionLink } from './today/SectionLink';
import { TodayBlock } from './today/TodayBlock';
import { pickTenant, useTenantWatch } from './today/tenantWatch';

/**
 * How long the figures may be awaited before the note about a late server appears, in
 * milliseconds.
 */
const PATIENCE_MS = 7000;

/**
 * The business's day at a glance. This screen reads only how its queries stand; each block reads what it shows, so
 * that new figures redraw their own block.
 */
export default function Home() {
  const { top } = useSafeAreaInsets();
  const accent = useAccent();
  const switches = useHomeSwitches();
  const { inbox: hasInbox } = useBizAccess();
  // Draws the home anew when the user comes back from the screen that asks for permission to notify.
  useIsFocused();
  // The function itself is handed over, not its result, so that useNow can ask it again.
  const asksForNotices = useNow(shouldAskNotifications);

  const summary = useSummary();
  const branches = useBranches(switches.dashboard);
  // The two report queries are created for every user, as hooks must run on each render in the
  // same order. The pull below leaves them out where the reports switch is off.
  const today = useTodayReport();
  const sales = useTodaySales();
  // Read here and not only below: a query of which a screen has read nothing redraws it with each of its steps.
  const { refetch: refetchInbox } = useInbox();
  // The summary and the branches are always asked again. The reports and the inbox join only where
  // the user has them, so a pull sends no request for something this user cannot see.
  const pull = usePullToRefresh(() => [
    summary.refetch(),
    branches.refetch(),
    ...(switches.reports ? [today.refetch(), sales.refetch()] : []),
    ...(hasInbox ? [refetchInbox()] : []),
  ]);
  useHomeRefresh();
  // The error of the summary goes first; that of the branches is passed on only when the summary
  // has none.
  useTenantWatch(summary.error ?? branches.error);

  // Everything that decides about the blocks goes in here, and the markup below mostly reads the
  // outcome. A tenant counts as required as soon as either of the two queries says so, whichever
  // answers first.
  const blocks = homeBlocks(switches, {
    summary: standing(summary),
    summaryFailed: summary.isError,
    tenantRequired: isTenantRequired(summary.error) || isTenantRequired(branches.error),
    today: standing(today),
    sales: standing(sales),
  });
  // A forbidden summary gets its banner without a retry, unlike other errors. The late note stands
  // in one place for both the hero and the indicators, so it stays mounted, and its clock runs on,
  // when one of them arrives before the other.
  return (
    <View style={layout.screen}>
      <Atmosphere />
      <ScrollView
        contentContainerStyle={[styles.content, { paddingTop: top + space.lg }]}
        refreshControl={<RefreshControl {...pull} />}
      >
        <TopRow />
        {switches.platformOwner && <TenantSwitcher accent={accent} />}
        {switches.dashboard && <HomeChips />}
        {asksForNotices && (
          <Invitation
            icon={BellRing}
            accent={accent}
            title="Bildirimleri açın"
            text="Uygulama kapalıyken mesaj, arama ve garson çağrılarından haberdar olun."
            onPress={() => router.push('/bildirim-izni')}
          />
        )}
        {blocks.summaryError && (
          <ErrorBanner
            inPage
            text={errorMessage(summary.error)}
            onRetry={isForbidden(summary.error) ? undefined : () => void retryFailed()}
          />
        )}
        {(blocks.hero === 'coming' || blocks.indicators === 'coming') && <LateNote />}
        {blocks.tenantCard && (
          <Invitation
            icon={Store}
            accent={accent}
            title="Bir işletme seçin"
            text="Günün özetini, şubeleri ve kasayı görmek için listeden bir işletmeye girin."
            onPress={pickTenant}
          />
        )}
        <TodayBlock standing={blocks.hero} />
        <AttentionBlock />
        {switches.dashboard && (
          <SectionLink label={trUpper('Diğer göstergeler')} onPress={() => router.navigate(ROUTES.hub as Href)} />
        )}
        {blocks.indicators === 'coming' ? <GridSkeleton /> : <IndicatorGrid withSales={blocks.salesCards} />}
        <PaymentBlock standing={blocks.payments} />
        <BestSellers />
        {blocks.toMessages && <Button title="Mesajlar’a git" onPress={() => router.navigate('/mesajlar')} />}
      </ScrollView>
    </View>
  );
}

/** On a stalled line the figures fail only after a minute. Until then this says that they are still being waited for. */
function LateNote() {
  // Date.now is passed as the initializer, so it runs once when the note is mounted and the value
  // stays fixed. Each new wait that mounts the note afresh starts its own count.
  const [since] = useState(Date.now);
  // The comparison is strict: after exactly 7000 ms the note is still hidden, and it shows with
  // the next check after that.
  const late = useNow((now) => now - since > PATIENCE_MS, SECOND_MS);
  return (
    late && (
      <Text accessibilityLiveRegion="polite" style={type.small}>
        Sunucu henüz yanıt vermedi. Rakamlar gelince burada görünecek.
      </Text>
    )
  );
}

/**
 * The icon is passed as a component and not as a finished element, so that the card sets its size
 * and colour itself. The accent comes from the screen, which has already read it.
 */
interface InvitationProps {
  icon: LucideIcon;
  accent: string;
  title: string;
  text: string;
  onPress: () => void;
}

/** A step that the user should take before the rest is of use. */
const Invitation = ({ icon: Icon, accent, title, text, onPress }: InvitationProps) => (
  <PlainButton onPress={onPress} style={styles.invitation} lit={colors.surface2}>
    <View style={[styles.icon, { backgroundColor: alpha(accent, 0.16) }]}>
      <Icon size={20} color={accent} />
    </View>
    <View style={styles.texts}>
      <Text style={type.bodyStrong}>{title}</Text>
      <Text style={type.small}>{text}</Text>
    </View>
    <ChevronRight size={18} color={colors.textSubtle} />
  </PlainButton>
);

/**
 * The gap in "content" makes the distance between the blocks. A block that draws nothing leaves no
 * hole, so blocks can be dropped without touching the others.
 */
const styles = StyleSheet.create({
  content: { padding: space.lg, paddingBottom: space.xxl, gap: space.lg },
  invitation: { ...layout.row, ...layout.card, gap: space.md, padding: space.lg, borderRadius: radius.lg },
  icon: { ...layout.centred, width: 42, height: 42, borderRadius: 13 },
  texts: { flex: 1, gap: 2 },
});

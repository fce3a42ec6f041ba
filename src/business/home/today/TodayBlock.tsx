import { type Href, router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useNow } from '@/services/useNow';
import { useLargeLetters } from '@/ui/largeLetters';
import { space } from '@/ui/theme';
import { Skeleton } from '@/ui/uiKit';
import { useBizAccess } from '../../core/bizHooks';
import { FailedNote } from './FailedNote';
import { dayTiles, kitchenTip, type Standing, tableFigures, tileFigures } from './homeFacts';
import { useKitchenForecast, useSummary, useTables, useTodayReport } from './homeQueries';
import { KpiTile } from './KpiTile';
import { HeroLight, heroFrame, TodayHero } from './TodayHero';

/** How long a report counts as live: the next one comes after a minute, on a slow line some seconds later. */
const LIVE_MS = 90_000;

/** Today's turnover with its tiles, or what stands in their place. */
export function TodayBlock({ standing }: { standing: Standing }) {
  if (standing === 'off') return null;
  if (standing === 'coming') return <HeroSkeleton />;
  if (standing === 'failed') return <FailedNote what="Bugünkü ciro" />;
  return (
    <>
      <Hero />
      <DayTiles />
    </>
  );
}

function Hero() {
  const { data, isRefetchError, dataUpdatedAt } = useTodayReport();
  const { data: forecast } = useKitchenForecast();
  // When the phone has slept, an old report stands here until the next one has come.
  const isOld = useNow((now) => now - dataUpdatedAt > LIVE_MS);
  return data && <TodayHero data={data} tip={kitchenTip(forecast)} old={isRefetchError || isOld} />;
}

const HeroSkeleton = () => (
  <View style={heroFrame}>
    <HeroLight />
    <Skeleton width="40%" height={16} />
    <Skeleton width="65%" height={42} />
    <Skeleton width="80%" height={14} />
    <Skeleton width="100%" height={132} radius={14} />
  </View>
);

function DayTiles() {
  const { data: figures } = useTodayReport(tileFigures);
  const { data: tables } = useTables(tableFigures);
  const { data: summary } = useSummary();
  const { tableCalls } = useBizAccess();
  const large = useLargeLetters();
  if (!figures) return null;
  const tiles = dayTiles({
    figures,
    tables,
    openCalls: summary?.waiter_calls?.open ?? 0,
    tableCalls,
  });
  return (
    <View style={styles.tiles}>
      {tiles.map(({ href, ...tile }) => (
        <KpiTile key={tile.label} {...tile} wide={large} onPress={href ? () => router.push(href as Href) : undefined} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
});

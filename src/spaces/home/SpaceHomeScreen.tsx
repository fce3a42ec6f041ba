import { type Href, router, useLocalSearchParams } from 'expo-router';
import { RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { SpaceHome } from '@/api/records/spaces';
import { putAnswer } from '@/api/serverCache';
import { useChange } from '@/services/useChange';
import { Bot, UserPlus } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { ErrorBanner, Header, IconButton, PlainButton, Skeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { shareInvite } from '../core/shareInvite';
import { BG, CARD, LINE, SpaceIcon } from '../core/spaceKit';
import { useRoomList, useSpaceHome } from '../core/spaceQueries';
import { SpaceRoutes } from '../core/spaceRoutes';
import { num, SK } from '../core/spaceRules';
import { HotRooms } from './HotRooms';
import { writeTarget } from './homeRules';
import { SummaryCard } from './SummaryCard';
import { NowEvents, TodayEvents } from './TodayEvents';

const REFRESH_MS = 60_000;
const STALE_MS = 30_000;

const open = (route: string) => router.push(route as Href);

/** The front page of a space. */
export default function SpaceHomeScreen() {
  const id = Number(useLocalSearchParams<{ id: string }>().id);
  const { bottom } = useSafeAreaInsets();
  const home = useSpaceHome(id, { staleTime: STALE_MS, every: REFRESH_MS });
  const rooms = useRoomList(id);
  const pull = usePullToRefresh(() => [home.refetch(), rooms.refetch()]);
  const { data } = home;

  const seen = useChange({
    repeatable: true,
    send: () => getApi().spaces.summarySeen(id),
    done: () => putAnswer<SpaceHome>(SK.home(id), (old) => old && { ...old, summary: null }),
    failure: 'Kaydedilemedi',
  });
  const toRooms = () => open(SpaceRoutes.rooms(id));
  const write = () => {
    const room = writeTarget(rooms.data?.rooms);
    if (room) open(SpaceRoutes.room(room.id));
    else toRooms();
  };

  return (
    <View style={styles.screen}>
      <HomeHeader id={id} space={data?.space} />
      <ScrollView refreshControl={<RefreshControl {...pull} />} contentContainerStyle={styles.body}>
        {home.isError && !data ? (
          <ErrorBanner inPage text={errorMessage(home.error)} onRetry={() => void home.refetch()} />
        ) : null}
        {data ? (
          <>
            {data.summary ? (
              <SummaryCard summary={data.summary} busy={seen.busy} onSeen={seen.run} onDetails={toRooms} />
            ) : null}
            <NowEvents events={data.now} />
            <TodayEvents spaceId={id} events={data.today} />
            <HotRooms rooms={data.hot} count={data.rooms_count} onAll={toRooms} />
          </>
        ) : home.isPending && !home.isError ? (
          <View role="status" accessibilityLiveRegion="polite" aria-label="Topluluk açılıyor" style={styles.loading}>
            <Skeleton height={180} radius={18} />
            <Skeleton height={64} radius={14} />
            <Skeleton height={64} radius={14} />
          </View>
        ) : null}
      </ScrollView>
      <View style={[styles.bar, { paddingBottom: bottom + 10 }]}>
        <PlainButton onPress={write} aria-label="Topluluğa yaz" style={styles.field} fade={0.8}>
          <Text style={styles.placeholder}>Topluluğa yaz ya da konu aç</Text>
        </PlainButton>
      </View>
    </View>
  );
}

function HomeHeader({ id, space }: { id: number; space: SpaceHome['space'] | undefined }) {
  const invite = useChange({ send: (name: string) => shareInvite(id, name) });
  const tools = (
    <>
      <IconButton label="Botlar" onPress={() => open(SpaceRoutes.bots(id))}>
        <Bot size={21} color={colors.text} />
      </IconButton>
      <IconButton label="Davet et" onPress={() => space && invite.run(space.name)}>
        <UserPlus size={21} color={colors.text} />
      </IconButton>
    </>
  );
  return (
    <Header right={tools}>
      <View style={styles.head}>
        {space ? <SpaceIcon initials={space.initials} /> : <Skeleton width={40} height={40} radius={12} />}
        <View style={layout.fill}>
          <Text role="heading" numberOfLines={1} style={styles.name}>
            {space?.name ?? ' '}
          </Text>
          {space ? (
            <Text numberOfLines={2} style={styles.counts}>
              {num(space.members_count)} üye
              {space.here_count ? <Text style={styles.here}>{` · ${num(space.here_count)} burada`}</Text> : null}
            </Text>
          ) : null}
        </View>
      </View>
    </Header>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: BG },
  head: { ...layout.row, gap: 10 },
  name: { fontSize: 16, lineHeight: 21, fontWeight: '700', color: colors.text },
  counts: { fontSize: 12.5, lineHeight: 17, color: colors.textMuted },
  here: { color: '#4ade80' },
  body: { gap: 22, paddingHorizontal: 16, paddingTop: 10, paddingBottom: 24 },
  loading: { gap: 12 },
  bar: { paddingHorizontal: 16, paddingTop: 10, borderTopWidth: 1, borderTopColor: LINE },
  field: { minHeight: 48, justifyContent: 'center', paddingHorizontal: 16, borderRadius: 14, backgroundColor: CARD },
  placeholder: { fontSize: 15, lineHeight: 21, color: colors.textSubtle },
});

/*
 * Shows a place and the posts made there. The screen reads the id from the route and queries the
 * place, then shows an error, the feed or a skeleton. The feed below keeps the chosen tab, loads
 * that tab's posts and puts the place's head above them. Refreshing renews both queries.
 */
import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { CommunityPlace } from '@/api/records/community';
import { MapPin } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { EmptyState, ErrorBanner, Header } from '@/ui/uiKit';
import { useColumn } from '../core/column';
import { communityErrorText } from '../core/communityErrors';
import { CommunityGate } from '../core/communityGate';
import { CK } from '../core/communityKeys';
import { usePostPatches } from '../core/communityStores';
import { FeedSkeleton } from '../core/placeholders';
import { PostList } from '../core/post/postList';
import { useCommunityList } from '../core/useCommunityList';
import { PlaceHead, type PlaceTab } from './PlaceHead';

const STALE_MS = 60_000;
/**
 * For the skeleton shown before the place is there; the feed that follows uses the width of its
 * column.
 */
const LOADING_WIDTH = 360;

/** The page of a place: where it is, and what people have posted there. */
export default function KonumEkrani() {
  // A missing or non-numeric id becomes NaN and then 0, and the query below runs only for ids
  // above 0.
  const id = Number(useLocalSearchParams<{ id: string }>().id) || 0;
  const { data, error, refetch } = useQuery({
    queryKey: CK.place(id),
    queryFn: ({ signal }) => getApi().community.place(id, { signal }),
    staleTime: STALE_MS,
    enabled: id > 0,
  });
  return (
    <View style={layout.screen}>
      <Header title={data?.name ?? 'Konum'} />
      <CommunityGate>
        {error ? (
          <ErrorBanner text={communityErrorText(error)} onRetry={() => void refetch()} />
        ) : data ? (
          <PlaceFeed key={id} id={id} place={data} onRefresh={refetch} />
        ) : (
          <FeedSkeleton width={LOADING_WIDTH} />
        )}
      </CommunityGate>
    </View>
  );
}

interface PlaceFeedProps {
  id: number;
  place: CommunityPlace;
  onRefresh: () => Promise<unknown>;
}

function PlaceFeed({ id, place, onRefresh }: PlaceFeedProps) {
  // Begins anew for each place, because the parent gives this component the id as its key.
  const [tab, setTab] = useState<PlaceTab>('popular');
  const column = useColumn();
  // The tab is part of the key, so each tab has its own cached posts and cursor. Switching tabs
  // swaps the list but leaves the head in place, since a pending list changes only what fills the
  // empty space.
  const list = useCommunityList(
    CK.placePosts(id, tab),
    (cursor, signal) => getApi().community.placePosts(id, tab, cursor, { signal }),
    ({ posts }) => posts,
    { patches: usePostPatches },
  );
  // Both requests run at the same time, and the list's result is passed on, because the post list
  // expects what its own refresh would return.
  const refreshAll = async () => (await Promise.all([list.refresh(), onRefresh()]))[0];
  return (
    <PostList
      list={{ ...list, refresh: refreshAll }}
      column={column}
      header={<PlaceHead id={id} place={place} tab={tab} onTab={setTab} />}
      empty={
        list.isPending ? (
          <FeedSkeleton width={column.width} />
        ) : (
          <EmptyState
            icon={<MapPin size={30} color={colors.textMuted} />}
            title="Burada henüz gönderi yok"
            text={`${place.name} için görebileceğin bir gönderi yok. İlk paylaşan sen ol!`}
          />
        )
      }
    />
  );
}

/*
 * Shows the user's saved posts as a grid of three columns that loads further pages towards its
 * end. The screen draws the header and leaves the rest to CommunityGate, with SavedGrid inside it;
 * the same skeleton serves while the gate and then the list are loading.
 */
import { View } from 'react-native';
import type { CommunityPost } from '@/api/records/community';
import { Bookmark } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { EmptyState, Header } from '@/ui/uiKit';
import { CommunityGate } from '../core/communityGate';
import { GRID_MAX, GridSkeleton, PagedList, useColumn } from '../core/communityKit';
import { cellSize, GridSlot } from '../core/post/gridCell';
import { useSavedPosts } from '../core/post/savedPosts';

/**
 * Milliseconds, and shorter than the minute that `useCommunityList` takes by default.
 */
const STALE_MS = 10_000;

/** The posts that the user has saved. */
export default function KaydedilenGonderiler() {
  const { width } = useColumn(GRID_MAX);
  return (
    <View style={layout.screen}>
      <Header title="Kaydedilenler" subtitle="Yalnızca sen görürsün" />
      <CommunityGate loading={<GridSkeleton width={width} />}>
        <SavedGrid />
      </CommunityGate>
    </View>
  );
}

/**
 * List keys have to be strings while post ids are numbers. Defined out here, the function stays
 * the same between renders.
 */
const keyOf = ({ id }: CommunityPost): string => String(id);

/**
 * A component of its own, so that the list's hook runs only once the gate renders its children,
 * not as soon as the screen opens.
 */
function SavedGrid() {
  const { width } = useColumn(GRID_MAX);
  const list = useSavedPosts({ staleTime: STALE_MS });
  const size = cellSize(width);

  // Pending means that there is no data yet; a later refetch keeps the grid on screen.
  if (list.isPending) return <GridSkeleton width={width} />;
  return (
    <PagedList
      list={list}
      maxWidth={GRID_MAX}
      numColumns={3}
      keyExtractor={keyOf}
      renderItem={({ item, index }) => <GridSlot post={item} index={index} size={size} />}
      onEndReachedThreshold={0.8}
      empty={
        <EmptyState
          icon={<Bookmark size={30} color={colors.textMuted} />}
          title="Kaydedilen gönderi yok"
          text="Beğendiğin gönderileri yer imi simgesiyle kaydet; burada toplanır."
        />
      }
    />
  );
}

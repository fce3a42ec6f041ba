/*
 * Shows a loaded profile as a single list of three columns: the header and tabs scroll with the
 * rows, which are grid cells for posts or full-width rows for places. Own posts and saved posts
 * come from two separate lists, while places are worked out from the posts already loaded. The
 * selected tab decides which list feeds the rows, the footer, further loading and the empty state.
 * Whether the viewer may see posts gates the query, the rows and the tabs alike.
 */
import { type Href, router } from 'expo-router';
import { useRef, useState } from 'react';
import { type LayoutChangeEvent, RefreshControl, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import type { CommunityPost, CommunityProfile } from '@/api/records/community';
import { List, type ListRef } from '@/platform/list';
import { Bookmark, Camera, Lock, MapPin } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { Button, EmptyState, ErrorBanner } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { GRID_MAX, useColumn } from '../column';
import { communityErrorText } from '../communityErrors';
import { CK } from '../communityKeys';
import { CommunityRoutes } from '../communityRoutes';
import { usePostPatches } from '../communityStores';
import { GridSkeleton, ListFooter } from '../placeholders';
import { cellSize, GridSlot } from '../post/gridCell';
import { useSavedPosts } from '../post/savedPosts';
import { useCommunityList } from '../useCommunityList';
import { PlaceRow } from './PlaceRow';
import { ProfileHeader } from './ProfileHeader';
import { type ProfileTab, ProfileTabs } from './ProfileTabs';
import { type PlaceGroup, placesOf } from './profilePlaces';

/**
 * One minute, shared by the posts and the saved list.
 */
const STALE_MS = 60_000;
const COLUMNS = 3;

/**
 * Both kinds go through the same list, so each callback that gets an entry has to tell them apart
 * first.
 */
type Entry = CommunityPost | PlaceGroup;

/**
 * The field `n` is the only mark of a place group; a post record that gained a field of that name
 * would be drawn as a place.
 */
const isPlace = (entry: Entry): entry is PlaceGroup => 'n' in entry;
/**
 * Places and posts number their ids separately, so the prefix keeps place 3 and post 3 from
 * sharing a key.
 */
const keyOf = (entry: Entry) => (isPlace(entry) ? `place ${entry.place.id}` : String(entry.id));

interface ProfileBodyProps {
  profile: CommunityProfile;
  refetch: () => Promise<unknown>;
  asTab: boolean;
}

/** A profile that has been loaded, with the posts below it. */
export function ProfileBody({ profile, refetch, asTab }: ProfileBodyProps) {
  const { username, is_self, can_view_posts } = profile;
  // The owner counts as allowed whatever `can_view_posts` says.
  const isOpen = is_self || can_view_posts;
  const { bottom } = useSafeAreaInsets();
  const { width, side } = useColumn(GRID_MAX);
  const size = cellSize(width);
  const [tab, setTab] = useState<ProfileTab>('posts');

  const posts = useCommunityList(
    CK.userPosts(username),
    (cursor, signal) => getApi().community.userPosts(username, cursor, { signal }),
    (page) => page.posts,
    { enabled: isOpen, staleTime: STALE_MS, patches: usePostPatches },
  );
  // Enabled only on the owner's saved tab, so opening a profile doesn't ask for saved posts.
  const saved = useSavedPosts({ enabled: is_self && tab === 'saved', staleTime: STALE_MS });
  // On the places tab this is the posts list, so waiting, errors and the footer there speak of the
  // posts that the places are drawn from.
  const shown = tab === 'saved' ? saved : posts;
  // The groups cover only the pages loaded so far; their numbers can grow as more posts arrive.
  const entries: Entry[] = tab === 'places' ? placesOf(posts.items) : shown.items;
  // The profile is fetched again on each pull, the posts only if they may be seen, and the saved
  // ones only while their tab is selected.
  const pull = usePullToRefresh(() => [
    refetch(),
    ...(isOpen ? [posts.refresh()] : []),
    ...(tab === 'saved' ? [saved.refresh()] : []),
  ]);

  const list = useRef<ListRef>(null);
  // Height of the profile header without the tabs. A ref is enough, since only `select` reads it
  // and a new measurement needs no new render.
  const headerHeight = useRef(0);
  const select = (next: ProfileTab) => {
    setTab(next);
    // The other tab begins with its first row, and the tabs stay in view.
    const top = headerHeight.current;
    // With a header of 400, a list scrolled to 900 goes back to 400, which puts the tabs at the
    // top edge; one at 150 stays put, as the tabs haven't passed that edge yet. There is no
    // animation, because the rows under the viewer have just been replaced.
    if ((list.current?.getState().scroll ?? 0) > top)
      void list.current?.scrollToOffset({ offset: top, animated: false });
  };

  // The data is emptied for a closed profile whatever the query still holds, which brings up the
  // empty state with the lock.
  return (
    <List<Entry>
      ref={list}
      data={isOpen ? entries : []}
      numColumns={COLUMNS}
      keyExtractor={keyOf}
      getItemType={(entry) => (isPlace(entry) ? 'place' : 'post')}
      overrideItemLayout={(layout, entry) => {
        // A place takes all three columns; without this it would be squeezed into one grid cell.
        if (isPlace(entry)) layout.span = COLUMNS;
      }}
      renderItem={({ item, index }) =>
        isPlace(item) ? <PlaceRow group={item} /> : <GridSlot post={item} index={index} size={size} />
      }
      onEndReached={() => {
        // The end of the places tab asks for no further page of posts.
        if (tab !== 'places') shown.loadMore();
      }}
      onEndReachedThreshold={0.8}
      refreshControl={<RefreshControl {...pull} />}
      contentContainerStyle={{ paddingHorizontal: side, paddingBottom: asTab ? 24 : bottom + 24 }}
      ListHeaderComponent={
        <>
          <View
            onLayout={({ nativeEvent }: LayoutChangeEvent) => {
              // Only the part above the tabs is measured. If the tabs moved inside this view,
              // `select` would scroll them out of sight.
              headerHeight.current = nativeEvent.layout.height;
            }}
          >
            <ProfileHeader profile={profile} asTab={asTab} isOpen={isOpen} />
          </View>
          {isOpen && (
            <ProfileTabs
              tabs={is_self ? ['posts', 'places', 'saved'] : ['posts', 'places']}
              selected={tab}
              onSelect={select}
            />
          )}
        </>
      }
      ListEmptyComponent={<NoPosts profile={profile} isOpen={isOpen} tab={tab} list={shown} width={width} />}
      ListFooterComponent={<ListFooter list={shown} />}
    />
  );
}

interface NoPostsProps {
  profile: CommunityProfile;
  isOpen: boolean;
  tab: ProfileTab;
  /**
   * The posts list is passed here too, so both lists have to offer these three fields.
   */
  list: Pick<ReturnType<typeof useSavedPosts>, 'isPending' | 'error' | 'refetch'>;
  width: number;
}

/** What stands in place of the posts. */
function NoPosts({ profile, isOpen, tab, list: { isPending, error, refetch }, width }: NoPostsProps) {
  // The order of the checks matters. A closed profile comes first, because its posts query isn't
  // enabled and its state can't explain the missing posts.
  if (!isOpen)
    return (
      <EmptyState
        icon={<Lock size={30} color={colors.textMuted} />}
        title="Bu hesap gizli"
        text="Gönderilerini görmek için takip isteği gönder."
      />
    );
  if (isPending) return <GridSkeleton width={width} rows={tab === 'places' ? 1 : 2} />;
  // Waiting and failure come before the texts below, which would otherwise claim that there is
  // nothing while the answer is still unknown.
  if (error) return <ErrorBanner text={communityErrorText(error)} onRetry={() => void refetch()} />;
  if (tab === 'places')
    return (
      <EmptyState
        icon={<MapPin size={30} color={colors.textMuted} />}
        title="Henüz mekân yok"
        text="Konum eklenen gönderilerin yerleri burada toplanır."
      />
    );
  // Only the owner is offered this tab, so the text can address the viewer directly.
  if (tab === 'saved')
    return (
      <EmptyState
        icon={<Bookmark size={30} color={colors.textMuted} />}
        title="Kaydedilen yok"
        text="Gönderilerdeki kaydet işaretine dokun; yalnızca sen görürsün."
      />
    );
  // What is left is the posts tab: the owner is invited to write, anybody else reads the plain
  // note below.
  if (profile.is_self)
    return (
      <EmptyState
        icon={<Camera size={30} color={colors.textMuted} />}
        title="İlk gönderini paylaş"
        text="Fotoğraflarını ve düşüncelerini toplulukla paylaş."
        action={<Button title="Paylaş" size="md" onPress={() => router.push(CommunityRoutes.compose as Href)} />}
      />
    );
  return (
    <EmptyState
      icon={<Camera size={30} color={colors.textMuted} />}
      title="Henüz gönderi yok"
      text={`${profile.name} henüz bir şey paylaşmadı.`}
    />
  );
}

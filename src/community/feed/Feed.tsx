/*
 * Shows one of two post lists, chosen by `kind`, with its loading, failed and empty states.
 * `useCommunityList` fetches the pages and applies the local post patches, and PostList draws the
 * result together with the header, failure and empty views built here. Scrolling and the wish to
 * explore go back to the parent through callbacks.
 */
import { type Href, router } from 'expo-router';
import { View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { Button, EmptyState, LoadFailure } from '@/ui/uiKit';
import { communityErrorText } from '../core/communityErrors';
import { RestrictionBanner } from '../core/communityGate';
import { CK } from '../core/communityKeys';
import { type Column, FeedSkeleton, RequestsCard } from '../core/communityKit';
import { CommunityRoutes } from '../core/communityRoutes';
import { usePostPatches } from '../core/communityStores';
import { PostList } from '../core/post/postList';
import { useCommunityList } from '../core/useCommunityList';

interface FeedProps {
  kind: 'takip' | 'kesfet';
  column: Column;
  /** What stands above the posts is not known yet. */
  isWaiting: boolean;
  /** Covered at the top. */
  top: number;
  /** Follow requests that wait for the user. */
  requests: number;
  /** Turns to the posts of everybody. */
  onExplore: () => void;
  onScroll: (y: number) => void;
}

/**
 * It uses nothing from the component, so it stands outside and both empty states share it.
 */
const compose = () => router.push(CommunityRoutes.compose as Href);

/** The posts of those whom the user follows, or of everybody. */
export function Feed({ kind, isWaiting, column, top, requests, onExplore, onScroll }: FeedProps) {
  const isFollowing = kind === 'takip';
  // The query key and the request must switch together: `isFollowing` picks both, so each kind
  // keeps its own cached pages. If only one of them changed, the posts of one list would be stored
  // under the other's key.
  const list = useCommunityList(
    isFollowing ? CK.feed : CK.explore,
    (cursor, signal) => {
      // The API is asked for at each fetch and not kept from an earlier render.
      const { community } = getApi();
      return isFollowing ? community.feed(cursor, { signal }) : community.explore(cursor, { signal });
    },
    ({ posts }) => posts,
    { patches: usePostPatches },
  );

  // `isPending` is true only while there are neither posts nor an error, so cached posts appear at
  // once and a failed first load goes on to PostList with its `failure` view. `isWaiting` holds
  // back even loaded posts, because `top` depends on what stands above them and they would jump
  // once it is known.
  if (list.isPending || isWaiting)
    return (
      <View style={{ paddingHorizontal: column.side, paddingTop: top }}>
        <FeedSkeleton width={column.width} />
      </View>
    );
  // `top` is handed on as a number, since FeedTop lies over the list and takes no room in the
  // layout. The request card belongs to the followed list only, while the restriction banner
  // stands above both.
  return (
    <PostList
      list={list}
      column={column}
      top={top}
      onScroll={onScroll}
      header={
        <>
          <RestrictionBanner />
          {isFollowing && <RequestsCard count={requests} />}
        </>
      }
      failure={
        <LoadFailure
          title="Akış yüklenemedi"
          text={communityErrorText(list.error)}
          again="Tekrar dene"
          onRetry={() => void list.refetch()}
        />
      }
      empty={
        isFollowing ? (
          <EmptyState
            pemmo
            title="Akışın henüz boş"
            text="Takip ettiğin kişilerin ve işletmelerin gönderileri burada görünür. Keşfet’te ilginç hesaplar bul ya da ilk gönderini paylaş."
            action={
              <View style={{ gap: 8 }}>
                <Button title="Keşfet" onPress={onExplore} />
                <Button title="Paylaş" variant="secondary" onPress={compose} />
              </View>
            }
          />
        ) : (
          <EmptyState
            pemmo
            title="Henüz gönderi yok"
            text="Son günlerde herkese açık gönderi paylaşılmadı. İlk paylaşımı sen yap!"
            action={<Button title="Paylaş" onPress={compose} />}
          />
        )
      }
    />
  );
}

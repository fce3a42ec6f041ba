/*
 * Shows one business's page: its header and its announcements, found by the slug in the route. The
 * top component queries the page because the title bar and the report button need it outside the
 * gate, and hands the result to the body. The body chooses between skeleton, error and list, and
 * loads the announcements only once the page is there.
 */
import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { CommunityPage } from '@/api/records/community';
import { Flag, Megaphone, Store } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { EmptyState, ErrorBanner, Header, IconButton } from '@/ui/uiKit';
import { useColumn } from '../core/column';
import { reportPage } from '../core/communityActions';
import { communityErrorKind, communityErrorText } from '../core/communityErrors';
import { CommunityGate } from '../core/communityGate';
import { CK } from '../core/communityKeys';
import { usePostPatches } from '../core/communityStores';
import { BackToFeed, FeedSkeleton } from '../core/placeholders';
import { PostList } from '../core/post/postList';
import { useCommunityList } from '../core/useCommunityList';
import { PageHeader } from './PageHeader';

/**
 * A page fetched less than a minute ago is shown from the cache without a new request.
 */
const STALE_MS = 60_000;

/** What a business tells its followers. */
export default function IsletmeSayfasi() {
  const { slug = '' } = useLocalSearchParams<{ slug: string }>();
  const {
    data: page,
    error,
    refetch,
  } = useQuery({
    queryKey: CK.page(slug),
    // The signal lets the query cancel a request whose result is no longer wanted.
    queryFn: ({ signal }) => getApi().community.page(slug, { signal }),
    staleTime: STALE_MS,
  });
  return (
    <View style={layout.screen}>
      <Header
        title={page?.name ?? 'İşletme sayfası'}
        right={
          page && (
            <IconButton label="Sayfayı bildir" onPress={() => reportPage(page)}>
              <Flag size={20} color={colors.textMuted} />
            </IconButton>
          )
        }
      />
      <CommunityGate>
        <PageBody key={slug} slug={slug} page={page} error={error} refetch={refetch} />
      </CommunityGate>
    </View>
  );
}

interface PageBodyProps {
  slug: string;
  page: CommunityPage | undefined;
  /**
   * Can be set while a page is present: a failed refetch leaves the earlier data in place.
   */
  error: Error | null;
  refetch: () => Promise<unknown>;
}

function PageBody({ slug, page, error, refetch }: PageBodyProps) {
  const column = useColumn();
  // Waits for the page, so a slug without one asks for no posts. The cursor is handed through for
  // the next portion, and patches overlay the posts with local changes from the store.
  const list = useCommunityList(
    CK.pagePosts(slug),
    (cursor, signal) => getApi().community.pagePosts(slug, cursor, { signal }),
    ({ posts }) => posts,
    { patches: usePostPatches, enabled: Boolean(page) },
  );

  // Tested before the error, so a page already loaded stays on screen when a later refetch fails.
  if (!page) {
    if (!error) return <FeedSkeleton width={column.width} count={1} />;
    // A page that is gone gets a way back to the feed instead of a retry button, as asking again
    // would not bring it.
    if (communityErrorKind(error) === 'gone') return <NoPage />;
    return <ErrorBanner text={communityErrorText(error)} onRetry={() => void refetch()} />;
  }
  // Pulling to refresh renews the posts and the page's own figures together. The caller gets the
  // list's result, the first of the two, as if only the list had been refreshed.
  const refreshAll = async () => (await Promise.all([list.refresh(), refetch()]))[0];
  return (
    <PostList
      list={{ ...list, refresh: refreshAll }}
      column={column}
      header={<PageHeader page={page} width={column.width} />}
      endText={null}
      empty={
        list.isPending ? (
          <FeedSkeleton width={column.width} count={1} />
        ) : (
          <EmptyState
            icon={<Megaphone size={30} color={colors.textMuted} />}
            title="Henüz duyuru yok"
            text={`${page.name} Toplulukta henüz bir şey paylaşmadı. Takip et, ilk duyurusu sana bildirim olarak gelsin.`}
          />
        )
      }
    />
  );
}

const NoPage = () => (
  <EmptyState
    icon={<Store size={30} color={colors.textMuted} />}
    title="Sayfa bulunamadı"
    text="Bu işletme sayfası yayında değil."
    action={<BackToFeed />}
  />
);

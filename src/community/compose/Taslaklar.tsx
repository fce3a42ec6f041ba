/*
 * Lists the user's own drafts behind the community gate. `Drafts` loads them page by page and
 * filters them once more against the local patches, so a change of status made on this device
 * shows at once. The filtered items replace those in the list object, while its other fields reach
 * `PostList` untouched.
 */
import { type Href, router } from 'expo-router';
import { View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { Pencil } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout } from '@/ui/theme';
import { Button, EmptyState, Header } from '@/ui/uiKit';
import { useColumn } from '../core/column';
import { CommunityGate } from '../core/communityGate';
import { CK } from '../core/communityKeys';
import { CommunityRoutes } from '../core/communityRoutes';
import { usePostPatches } from '../core/communityStores';
import { FeedSkeleton } from '../core/placeholders';
import { PostList } from '../core/post/postList';
import { useCommunityList } from '../core/useCommunityList';

/**
 * Milliseconds during which a fetched list counts as fresh.
 */
const STALE_MS = 5000;

/** The user's posts that nobody else sees yet. */
export default function Taslaklar() {
  return (
    <View style={layout.screen}>
      <Header title="Taslaklar" subtitle="Yalnızca sen görürsün" />
      <CommunityGate>
        <Drafts />
      </CommunityGate>
    </View>
  );
}

/**
 * Kept apart from the screen so that its hooks, and with them the request, belong to what the gate
 * wraps.
 */
function Drafts() {
  const column = useColumn();
  const list = useCommunityList(
    CK.drafts,
    (cursor, signal) => getApi().community.drafts(cursor, { signal }),
    ({ posts }) => posts,
    { patches: usePostPatches, staleTime: STALE_MS },
  );
  // A published draft leaves the list before it is fetched again.
  const patches = usePostPatches(({ m }) => m);
  // The patched status wins over the fetched one: a post fetched as 'draft' and patched to
  // 'visible' drops out, one without a patch is judged by its own status.
  const drafts = list.items.filter(({ id, status }) => (patches.get(id)?.status ?? status) === 'draft');

  // Placed after all hooks, which must run while the list is loading too.
  if (list.isPending) return <FeedSkeleton width={column.width} />;
  return (
    <>
      <PostList
        list={{ ...list, items: drafts }}
        column={column}
        endText={null}
        empty={
          <EmptyState
            icon={<Pencil size={30} color={colors.textMuted} />}
            title="Taslak yok"
            text="Paylaşırken “Taslağa kaydet” dersen gönderin burada bekler; istediğin zaman yayınlarsın."
            action={
              <Button title="Yeni gönderi" size="md" onPress={() => router.push(CommunityRoutes.compose as Href)} />
            }
          />
        }
      />
      {/* Once a draft is published, the next one lies beneath the finger. */}
      <TapShield key={drafts.length} />
    </>
  );
}

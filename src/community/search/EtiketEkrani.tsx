/*
 * Shows the posts under one hashtag, below a head with the tag's name and number of posts. The tag
 * comes from the address and serves as the cache key, the request's argument and the title. Where
 * there are no posts, a button leads to the compose screen with the tag already in its address.
 */
import { type Href, router, useLocalSearchParams } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { TagSummary } from '@/api/records/community';
import { useAccent } from '@/ui/accent';
import { Hash, ImagePlus } from '@/ui/icons';
import { colors, layout, space, textOn, type } from '@/ui/theme';
import { Button, EmptyState, Header } from '@/ui/uiKit';
import { useColumn } from '../core/column';
import { compactCount } from '../core/communityFigures';
import { CommunityGate } from '../core/communityGate';
import { CK } from '../core/communityKeys';
import { CommunityRoutes } from '../core/communityRoutes';
import { usePostPatches } from '../core/communityStores';
import { FeedSkeleton } from '../core/placeholders';
import { PostList } from '../core/post/postList';
import { useCommunityList } from '../core/useCommunityList';
import { TagBadge } from './TagBadge';

/** The posts with a hashtag. */
export default function EtiketEkrani() {
  // One leading "#" is taken off, as the title and the texts add their own: "#kahve" and "kahve"
  // both give "kahve". A missing tag gives an empty string.
  const tag = (useLocalSearchParams<{ tag: string }>().tag ?? '').replace(/^#/, '');
  return (
    <View style={layout.screen}>
      <Header title={`#${tag}`} />
      <CommunityGate>
        <TagFeed key={tag} tag={tag} />
      </CommunityGate>
    </View>
  );
}

/**
 * Mounted with the tag as its key, so another tag starts with fresh state instead of taking over
 * that of the last one.
 */
function TagFeed({ tag }: { tag: string }) {
  const column = useColumn();
  // The patches store is handed over so that local changes to posts can be applied to this list
  // too.
  const list = useCommunityList(
    CK.tag(tag),
    (cursor, signal) => getApi().community.tag(tag, cursor, { signal }),
    ({ posts }) => posts,
    { patches: usePostPatches },
  );
  // The head is drawn only when the first page brings a summary of the tag.
  const { firstPage, isPending } = list;

  if (isPending) return <FeedSkeleton width={column.width} />;
  return (
    <PostList
      list={list}
      column={column}
      header={firstPage?.tag && <TagHead tag={firstPage.tag} />}
      empty={<NoPosts tag={tag} />}
    />
  );
}

/**
 * The name is the one in the server's summary, which need not be spelled like the address.
 */
const TagHead = ({ tag: { name, posts_count } }: { tag: TagSummary }) => (
  <View style={styles.head}>
    <TagBadge size={56} />
    <View style={styles.texts}>
      <Text role="heading" style={type.title}>
        #{name}
      </Text>
      <Text style={type.small}>{compactCount(posts_count)} gönderi</Text>
    </View>
  </View>
);

/**
 * The tag is encoded for the compose address, so "çay" becomes "%C3%A7ay"; a raw "&" or "#" would
 * cut the parameter short.
 */
function NoPosts({ tag }: { tag: string }) {
  const accent = useAccent();
  return (
    <EmptyState
      icon={<Hash size={30} color={colors.textMuted} />}
      title="Bu etikette gönderi yok"
      text={`#${tag} etiketiyle görebileceğin bir gönderi henüz yok.`}
      action={
        <Button
          title="Bu etiketle paylaş"
          size="md"
          icon={<ImagePlus size={18} color={textOn(accent)} />}
          onPress={() => router.push(`${CommunityRoutes.compose}?etiket=${encodeURIComponent(tag)}` as Href)}
        />
      }
    />
  );
}

const styles = StyleSheet.create({
  head: { ...layout.row, gap: 12, paddingHorizontal: space.lg, paddingBottom: space.lg },
  texts: { flex: 1, gap: 2 },
});

/*
 * Shows a single post in full, with a button below it that leads to its comments. A post that is
 * deleted or gone is checked for first, even when data is in hand; after that come the skeleton or
 * the error banner, which appear only while there is no post to show. When asked to, the screen
 * also opens the comments by itself, once the post is there and the screen has focus.
 */
import { useQuery } from '@tanstack/react-query';
import { type Href, router, useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { RefreshControl, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useBackFromHere } from '@/services/backNavigation';
import { ImageOff, MessageCircle } from '@/ui/icons';
import { colors, space } from '@/ui/theme';
import { Button, EmptyState, ErrorBanner } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { communityErrorKind, communityErrorText } from '../core/communityErrors';
import { BackToFeed, PostSkeleton, useColumn } from '../core/communityKit';
import { postQuery } from '../core/communityQueries';
import { CommunityRoutes } from '../core/communityRoutes';
import { usePostPatches } from '../core/communityStores';
import { PostCard } from '../core/post/postCard';

const STALE_MS = 15_000;
/** The post is seen before its comments cover it. */
const COMMENTS_AFTER_MS = 250;

interface PostDetailProps {
  id: number;
  /** The comments open by themselves, once. */
  openComments: boolean;
}

export function PostDetail({ id, openComments }: PostDetailProps) {
  const { width, side } = useColumn();
  const { bottom } = useSafeAreaInsets();
  // Deleted here, or a like has found nothing any more.
  const isDropped = usePostPatches(({ m }) => Boolean(m.get(id)?.deleted));
  // A post marked as deleted is no longer fetched. A cached copy younger than 15 seconds is used
  // on mount without a new request.
  const query = useQuery({ ...postQuery(id), staleTime: STALE_MS, enabled: !isDropped });
  const { data: post, error, refetch } = query;
  const pull = usePullToRefresh(() => [refetch()]);
  const showComments = () => router.push(CommunityRoutes.comments(id) as Href);

  const goBack = useBackFromHere();
  // Read from openComments at the first render only; a later change of the prop has no effect.
  const [isDue, setDue] = useState(openComments);
  // A call or a notice may have opened another screen while the post was fetched.
  const opensComments = useIsFocused() && isDue && Boolean(post);
  // Losing focus within the 250 ms clears the timer but leaves isDue true, so the wait starts over
  // when the screen has focus again.
  useEffect(() => {
    if (!opensComments) return;
    const timer = setTimeout(() => {
      // Cleared along with the push, or coming back from the comments would open them again.
      setDue(false);
      showComments();
    }, COMMENTS_AFTER_MS);
    return () => clearTimeout(timer);
  }, [opensComments]);

  // The copy of a list may still be there.
  if (isDropped || communityErrorKind(error) === 'gone') return <PostGone />;
  // A failed refetch with a post in hand keeps the post on screen.
  if (!post) {
    if (!error)
      return (
        <View style={{ paddingHorizontal: side, paddingTop: space.sm }}>
          <PostSkeleton width={width} />
        </View>
      );
    return <ErrorBanner text={communityErrorText(error)} onRetry={() => void refetch()} />;
  }
  return (
    <ScrollView
      contentContainerStyle={{ paddingHorizontal: side, paddingTop: space.sm, paddingBottom: bottom + 24 }}
      refreshControl={<RefreshControl {...pull} />}
    >
      <PostCard post={post} width={width} full onDeleted={goBack} />
      <Button
        title={post.comments_enabled ? 'Yorumları gör ve yaz' : 'Yorumları gör'}
        variant="secondary"
        icon={<MessageCircle size={18} color={colors.text} />}
        onPress={showComments}
        style={styles.comments}
      />
    </ScrollView>
  );
}

const PostGone = () => (
  <EmptyState
    icon={<ImageOff size={30} color={colors.textMuted} />}
    title="Gönderi bulunamadı"
    text="Bu gönderi silinmiş, kaldırılmış ya da sana görünmüyor."
    action={<BackToFeed />}
  />
);

const styles = StyleSheet.create({ comments: { marginHorizontal: space.lg } });

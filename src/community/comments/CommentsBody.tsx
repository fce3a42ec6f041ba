/*
 * Loads a post and its comments, then shows them as one list with the composer below. Comments,
 * loaded replies and what the user has just written are merged into flat rows, and the list, its
 * keys and the scrolling to a new comment all rely on those rows. Writing runs through the form
 * from useCommentForm. A post that is gone closes the view through onGone, and paging pauses while
 * a new comment is brought into view.
 */
import { useQuery } from '@tanstack/react-query';
import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { CommunityComment, CommunityPost } from '@/api/records/community';
import { List, type ListRef } from '@/platform/list';
import { toast } from '@/services/toastStore';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, type } from '@/ui/theme';
import { EmptyLine, ErrorBanner, LoadingWheel, PlainButton } from '@/ui/uiKit';
import { UNSENT, useLeaveGuard } from '@/ui/useLeaveGuard';
import { Wheel } from '@/ui/Wheel';
import { CK, postQuery, useCommunityList } from '../core/communityCore';
import { communityErrorKind, communityErrorText } from '../core/communityErrors';
import { compactCount } from '../core/communityFigures';
import { useCommentPatches, useLivePost } from '../core/communityStores';
import { ListFooter } from '../core/placeholders';
import { CommentComposer, CommentsClosed } from './CommentComposer';
import { CommentRow } from './CommentRow';
import { openCommentMenu } from './commentMenu';
import { type CommentListRow, commentRows } from './commentRows';
import { noticeArrival } from './commentSender';
import { useCommentForm } from './useCommentForm';
import { useReplies } from './useReplies';

const POST_STALE_MS = 30_000;
const COMMENTS_STALE_MS = 15_000;

/**
 * The signal is passed on to the request, so that a page nobody waits for any more can be aborted.
 */
const useComments = (postId: number) =>
  useCommunityList(
    CK.comments(postId),
    (cursor, signal) => getApi().community.comments(postId, cursor, { signal }),
    ({ comments }) => comments,
    { staleTime: COMMENTS_STALE_MS, patches: useCommentPatches },
  );

interface CommentsBodyProps {
  postId: number;
  /** The post does not exist any more. */
  onGone: () => void;
}

/** The comments of one post, and the field to write more. */
export function CommentsBody({ postId, onGone }: CommentsBodyProps) {
  const { data: post, error, refetch } = useQuery({ ...postQuery(postId), staleTime: POST_STALE_MS });
  const list = useComments(postId);
  // Independent of whether a post is cached: a refetch that finds it gone also closes the view.
  const isGone = error !== null && communityErrorKind(error) === 'gone';
  // An effect event sees the latest onGone without being a dependency, so a new callback from the
  // parent does not show the toast a second time.
  const leave = useEffectEvent(() => {
    toast.info('Gönderi kullanılamıyor', 'Bu gönderi silinmiş ya da artık görünmüyor.');
    onGone();
  });
  useEffect(() => {
    if (isGone) leave();
  }, [isGone]);

  // Only a pending list holds the view back. An error of the list is shown further down, in place
  // of the empty list.
  if (post && !list.isPending) return <Comments post={post} list={list} />;
  return (
    <View style={layout.fill}>
      <LoadingWheel />
      {error && !isGone && <ErrorBanner text={communityErrorText(error)} onRetry={() => void refetch()} />}
    </View>
  );
}

/**
 * A 'more' row carries the comment whose replies it loads, so the id alone would clash: "comment
 * 7" and "more 7" stay distinct.
 */
const keyOf = ({ type: kind, comment }: CommentListRow) => `${kind} ${comment.id}`;

interface CommentsProps {
  post: CommunityPost;
  list: ReturnType<typeof useComments>;
}

function Comments({ post: held, list }: CommentsProps) {
  const post = useLivePost(held);
  const { items, firstPage, error, isFetchingNextPage, isFetchNextPageError, refetch } = list;
  const { replies, loadMore } = useReplies();
  const form = useCommentForm(post);
  const { written, reply } = form;
  useLeaveGuard(form.isUnsent, { ...UNSENT, onLeave: form.drop });
  const patches = useCommentPatches(({ m }) => m);
  const rows = commentRows({ items, pinned: firstPage?.pinned, replies, written, patches });
  // There is no dependency list on purpose of order: noticeArrival gets the current rows after
  // every render.
  useEffect(() => noticeArrival(post.id, rows));
  // Counts the loaded replies of all comments and serves as the key of TapShield. Going from 3 to
  // 8 replies mounts a new shield, while a render without new replies leaves the old one alone.
  const shownReplies = [...replies.values()].reduce((sum, { items }) => sum + items.length, 0);
  const view = useRef<ListRef>(null);
  const isMoving = useNewestInView(view, rows, written);

  const canReply = post.comments_enabled;
  // The pinned comment comes with the first page, so the list is refreshed once pinning is done.
  const openMenu = (comment: CommunityComment) =>
    openCommentMenu({ comment, post, onReply: () => reply(comment), onPinned: () => void list.refresh() });

  return (
    <>
      <List
        ref={view}
        data={rows}
        keyExtractor={keyOf}
        getItemType={(row) => row.type}
        renderItem={({ item }) =>
          item.type === 'more' ? (
            <MoreReplies row={item} onPress={() => void loadMore(item.comment.id)} />
          ) : (
            <CommentRow
              comment={item.comment}
              isReply={item.type === 'reply'}
              isPinned={item.type === 'comment' && item.isPinned}
              onReply={canReply ? reply : undefined}
              onMenu={openMenu}
            />
          )
        }
        onEndReached={() => {
          // Scrolling to a new comment reaches the end by itself; loading then would put the next
          // page below it and move it away from the end.
          if (!isMoving()) list.loadMore();
        }}
        onEndReachedThreshold={0.6}
        style={layout.fill}
        ListEmptyComponent={
          error ? (
            <ErrorBanner text={communityErrorText(error, 'Yorumlar yüklenemedi.')} onRetry={() => void refetch()} />
          ) : (
            <EmptyLine text={canReply ? 'Henüz yorum yok. İlk yorumu sen yaz.' : 'Bu gönderide yorum yok.'} />
          )
        }
        ListFooterComponent={
          isFetchingNextPage || isFetchNextPageError ? <ListFooter list={list} /> : <View style={styles.gap} />
        }
      />
      {post.comments_enabled ? (
        <CommentComposer
          fieldRef={form.field}
          text={form.text}
          onChange={form.setText}
          max={form.max}
          target={form.target}
          onCancelReply={form.cancelReply}
          onSend={form.send}
          busy={form.busy}
        />
      ) : (
        <CommentsClosed />
      )}
      {/* Replies appear where the finger has asked for them. */}
      <TapShield key={shownReplies} />
    </>
  );
}

/**
 * Brings what the user has just written into view. Its place is the end of what has been loaded, so a next page would
 * push it out again: the returned function says whether the list is on its way there, or has not been moved since.
 */
function useNewestInView(
  list: RefObject<ListRef | null>,
  rows: readonly CommentListRow[],
  written: readonly CommunityComment[],
): () => boolean {
  // Undefined as long as nothing has been written.
  const newest = written.at(-1)?.id;
  // Whoever opens the comments begins at their top, also where an own one has arrived meanwhile.
  const shown = useRef(newest);
  /** Where the list has come to rest. */
  const place = useRef<number | undefined>(undefined);
  // Scrolls first and records afterwards. Both refs are set without a pause in between, so the
  // function returned below sees no gap between being on the way and being at rest.
  const show = useEffectEvent(async (id?: number) => {
    // The 'more' row is skipped because it carries a comment too and could match the same id. If
    // no row matches, nothing scrolls, but the id still counts as shown.
    const index = rows.findIndex(({ comment, type: kind }) => kind !== 'more' && comment.id === id);
    if (index >= 0) await list.current?.scrollToIndex({ index, viewPosition: 1 });
    place.current = list.current?.getState().scroll;
    shown.current = id;
  });
  useEffect(() => {
    if (newest !== shown.current) void show(newest);
  }, [newest]);
  // Say comment 41 is written: newest is 41 and shown is not yet, so this is true. Once the list
  // rests at 900, the positions match and it stays true. When the user scrolls to 870 it turns
  // false, and paging resumes.
  return () => newest !== shown.current || list.current?.getState().scroll === place.current;
}

interface MoreRepliesProps {
  row: Extract<CommentListRow, { type: 'more' }>;
  onPress: () => void;
}

/**
 * While loading, the button is disabled, so a second tap does not ask for the same replies again.
 * Without a positive remaining count, the label names no number.
 */
function MoreReplies({ row: { remaining, isLoading }, onPress }: MoreRepliesProps) {
  return (
    <PlainButton onPress={onPress} disabled={isLoading} aria-busy={isLoading} style={styles.more}>
      <View style={styles.rule} />
      {isLoading ? (
        <Wheel size="small" color={colors.textSubtle} />
      ) : (
        <Text style={styles.moreText}>
          {remaining > 0 ? `${compactCount(remaining)} yanıtı daha gör` : 'Daha fazla yanıt gör'}
        </Text>
      )}
    </PlainButton>
  );
}

/**
 * The indent of 62 matches that of the reply rows in CommentRow, so change both together.
 */
const styles = StyleSheet.create({
  gap: { height: 12 },
  more: { ...layout.row, gap: 12, minHeight: 40, paddingLeft: 62, paddingRight: 14 },
  rule: { width: 26, height: 1, backgroundColor: colors.borderStrong },
  moreText: { ...type.small, flexShrink: 1, fontWeight: '600' },
});

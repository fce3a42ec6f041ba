import type { InfiniteData } from '@tanstack/react-query';
import type { CommentPage, CommunityComment } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { CK } from '../core/communityKeys';
import { currentComment, useCommentPatches } from '../core/communityStores';

/** Counts a new reply of the user's own below its comment, or one that they have deleted. */
export function countReplies(postId: number, commentId: number, by: 1 | -1): void {
  const pages = queryClient.getQueryData<InfiniteData<CommentPage>>(CK.comments(postId))?.pages ?? [];
  const listed = pages.flatMap(({ comments, pinned }) => (pinned ? [pinned, ...comments] : comments));
  // One that has just been written is not in the list yet.
  const comment = listed.find(({ id }) => id === commentId) ?? ({ id: commentId } as CommunityComment);
  const before = currentComment(comment).replies_count ?? 0;
  useCommentPatches.getState().patch(commentId, { replies_count: Math.max(0, before + by) });
}

import type { CommunityComment, Cursor } from '@/api/records/community';
import type { CommentPatch } from '../core/communityStores';

/** Replies that have been fetched for one comment. */
export interface FetchedReplies {
  items: readonly CommunityComment[];
  /** Where the next ones begin; null at the end. */
  cursor: Cursor;
  /** The first of them have arrived, and take the place of those that came with the comment. */
  loaded: boolean;
  loading: boolean;
}

export type CommentListRow =
  | { type: 'comment'; comment: CommunityComment; isPinned: boolean }
  | { type: 'reply'; comment: CommunityComment }
  /** Leads to the comment's replies that are not shown. */
  | { type: 'more'; comment: CommunityComment; remaining: number; isLoading: boolean };

export interface CommentSources {
  /** Comments in the server's order. */
  items: readonly CommunityComment[];
  pinned: CommunityComment | null | undefined;
  replies: ReadonlyMap<number, FetchedReplies>;
  /** Comments and replies that the user has just written. */
  written: readonly CommunityComment[];
  patches: ReadonlyMap<number | string, CommentPatch>;
}

/** The pinned comment, then the others, then the new ones; each with its replies. */
export function commentRows({ items, pinned, replies, written, patches }: CommentSources): CommentListRow[] {
  const isThere = ({ id }: CommunityComment) => !patches.get(id)?.deleted;

  const thread = (comment: CommunityComment): CommentListRow[] => {
    if (!isThere(comment)) return [];
    const fetched = replies.get(comment.id);
    const shown = fetched?.loaded ? fetched.items : (comment.replies_preview ?? []);
    const known = new Set(shown.map(({ id }) => id));
    const news = written.filter(({ id, parent_id }) => parent_id === comment.id && !known.has(id));
    const visible = [...shown, ...news].filter(isThere);
    const count = patches.get(comment.id)?.replies_count ?? comment.replies_count ?? 0;
    const remaining = Math.max(0, count - visible.length);
    const hasMore = fetched?.loaded ? fetched.cursor !== null : remaining > 0;
    return [
      { type: 'comment', comment, isPinned: comment.id === pinned?.id },
      ...visible.map((reply) => ({ type: 'reply' as const, comment: reply })),
      ...(hasMore ? [{ type: 'more' as const, comment, remaining, isLoading: fetched?.loading ?? false }] : []),
    ];
  };

  const listed = new Set([pinned?.id, ...items.map(({ id }) => id)]);
  return [
    ...(pinned ? [pinned] : []),
    ...items.filter(({ id }) => id !== pinned?.id),
    ...written.filter(({ id, parent_id }) => !parent_id && !listed.has(id)),
  ].flatMap(thread);
}

/** The replies that were there, followed by those of the next page that are new. */
export function withNextReplies(
  before: FetchedReplies | undefined,
  { comments, next_cursor }: { comments: readonly CommunityComment[]; next_cursor?: string | null },
): FetchedReplies {
  const held = before?.loaded ? before.items : [];
  const known = new Set(held.map(({ id }) => id));
  return {
    items: [...held, ...comments.filter(({ id }) => !known.has(id))],
    cursor: next_cursor || null,
    loaded: true,
    loading: false,
  };
}

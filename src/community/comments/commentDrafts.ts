import { create } from 'zustand';
import type { CommunityComment } from '@/api/records/community';
import type { Attempt } from '@/api/serverClock';
import { whenSignedOut } from '@/api/sessionStore';

export interface NewComment {
  body: string;
  /** The comment that it answers. */
  target: CommunityComment | null;
}

export interface SentComment extends NewComment {
  attempt: Attempt;
}

interface CommentDraft {
  text: string;
  target: CommunityComment | null;
  sending: NewComment | null;
  /** The last one that got no answer: it may have arrived. */
  unanswered: SentComment | null;
  /** New ones that the list may not hold yet. */
  written: readonly CommunityComment[];
}

const EMPTY: CommentDraft = { text: '', target: null, sending: null, unanswered: null, written: [] };

/** What the user writes below each post. The sheet may be closed and opened again before the server answers. */
const useDrafts = create<Readonly<Record<number, CommentDraft>>>()(() => ({}));
whenSignedOut(() => useDrafts.setState({}, true));

export const useCommentDraft = (postId: number): CommentDraft => useDrafts((all) => all[postId]) ?? EMPTY;
export const commentDraft = (postId: number): CommentDraft => useDrafts.getState()[postId] ?? EMPTY;
export const changeDraft = (postId: number, fields: Partial<CommentDraft>): void =>
  useDrafts.setState({ [postId]: { ...commentDraft(postId), ...fields } });

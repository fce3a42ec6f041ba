import { useState } from 'react';
import { getApi } from '@/api/apiFactory';
import { useMountedRef } from '@/services/useMountedRef';
import { reportWriteError } from '../core/communityCore';
import { type FetchedReplies, withNextReplies } from './commentRows';

const NONE: FetchedReplies = { items: [], cursor: null, loaded: false, loading: false };

/** The replies that the user has asked for, by their comment's id. They are forgotten with the sheet. */
export function useReplies() {
  const [replies, setReplies] = useState<ReadonlyMap<number, FetchedReplies>>(new Map());
  const isOpen = useMountedRef();
  const change = (id: number, next: (before?: FetchedReplies) => FetchedReplies) =>
    setReplies((all) => new Map(all).set(id, next(all.get(id))));

  const loadMore = async (commentId: number) => {
    const held = replies.get(commentId);
    if (held?.loading) return;
    change(commentId, (before = NONE) => ({ ...before, loading: true }));
    const next = held?.cursor;
    try {
      const page = await getApi().community.replies(commentId, next);
      if (isOpen.current) change(commentId, (before) => withNextReplies(before, page));
    } catch (error) {
      if (!isOpen.current) return;
      change(commentId, (before = NONE) => ({ ...before, loading: false }));
      reportWriteError(error, 'Yanıtlar yüklenemedi');
    }
  };
  return { replies, loadMore };
}

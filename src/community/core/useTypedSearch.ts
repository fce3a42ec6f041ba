import { useEffect, useState } from 'react';
import { communityErrorText } from './communityErrors';

interface Found<Item> {
  items: readonly Item[];
  /** The text that `items` answer. */
  text: string | null;
  busy: boolean;
  error: string | null;
}

/**
 * Searches while somebody types: `pauseMs` after the last letter, one request at a time. `text` null searches nothing.
 * What was found last stays until something else is found.
 */
export function useTypedSearch<Item>(
  text: string | null,
  pauseMs: number,
  search: (text: string, signal: AbortSignal) => Promise<readonly Item[]>,
): Found<Item> & { isAnswered: boolean } {
  const [found, setFound] = useState<Found<Item>>({ items: [], text: null, busy: false, error: null });

  useEffect(() => {
    if (text === null) {
      setFound((before) => ({ ...before, busy: false }));
      return;
    }
    const leaving = new AbortController();
    const show = (news: Partial<Found<Item>>) => {
      if (!leaving.signal.aborted) setFound((before) => ({ ...before, ...news }));
    };
    const timer = setTimeout(() => {
      show({ busy: true, error: null });
      search(text, leaving.signal).then(
        (items) => show({ items, text, busy: false }),
        (error) => show({ busy: false, error: communityErrorText(error) }),
      );
    }, pauseMs);
    return () => {
      clearTimeout(timer);
      leaving.abort();
    };
  }, [text]);

  return { ...found, isAnswered: !found.busy && !found.error && found.text === text };
}

import { type RefObject, useEffect, useRef } from 'react';
import type { ListRef } from '@/platform/list';

/** The ref of a list that goes to its top whenever it shows something else. `shown` is null while that is loading. */
export function useListTop(shown: string | null): RefObject<ListRef | null> {
  const list = useRef<ListRef>(null);
  useEffect(() => {
    if (shown !== null) void list.current?.scrollToOffset({ offset: 0 });
  }, [shown]);
  return list;
}

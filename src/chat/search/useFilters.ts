import { useEffect, useState } from 'react';
import type { SearchFilters } from '@/chat/engine/messages/messageSearch';

const TYPING_PAUSE_MS = 320;

export interface Named {
  id: number;
  name: string;
}

export interface Titled {
  id: number;
  title: string;
}

export type Filters = SearchFilters<Named, Titled>;

/** `live` is what the controls show, `applied` what is searched for: it follows after a pause in typing. */
export function useFilters(start: () => Filters) {
  const [live, setLive] = useState(start);
  const [applied, setApplied] = useState(live);
  useEffect(() => {
    if (live === applied) return;
    const timer = setTimeout(() => setApplied(live), live.q === applied.q ? 0 : TYPING_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [live, applied]);
  const change = (changes: Partial<Filters>) => setLive((now) => ({ ...now, ...changes }));
  return { live, applied, change };
}

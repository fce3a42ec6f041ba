import { useState } from 'react';
import type { ConversationSummary } from '@/api/records/chat';

/**
 * Keeps the conversations in the order in which a screen has first shown them. Where something is sent to them, each
 * would jump to the top at once, and another one would lie beneath the finger. New ones follow at the end.
 */
export function useSteadyOrder(list: readonly ConversationSummary[] | undefined): ConversationSummary[] {
  const [places, setPlaces] = useState<ReadonlyMap<number, number>>();
  if (!places && list) setPlaces(new Map(list.map(({ id }, place) => [id, place])));
  const placeOf = ({ id }: ConversationSummary) => places?.get(id) ?? Number.MAX_SAFE_INTEGER;
  return [...(list ?? [])].sort((one, other) => placeOf(one) - placeOf(other));
}

import { useQuery } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { getApi } from '@/api/apiFactory';
import { SK } from './spaceRules';

const LIST_STALE_MS = 60_000;
const HOME_STALE_MS = 60_000;
const ROOMS_STALE_MS = 30_000;

/** A screen that lies beneath another one asks for nothing, and looks again once it is back, with what it had. */
const useOnlyInFront = () => ({ subscribed: useIsFocused(), gcTime: Number.POSITIVE_INFINITY });

export const useMySpaces = () =>
  useQuery({
    queryKey: SK.list,
    queryFn: () => getApi().spaces.list(),
    staleTime: LIST_STALE_MS,
    retry: false,
    ...useOnlyInFront(),
  });

interface HomeOptions {
  staleTime?: number;
  /** Asks again and again while the screen is in front. */
  every?: number;
}

/** What a space's front page tells. */
export function useSpaceHome(id: number, { staleTime = HOME_STALE_MS, every }: HomeOptions = {}) {
  return useQuery({
    queryKey: SK.home(id),
    queryFn: () => getApi().spaces.home(id),
    enabled: id > 0,
    staleTime,
    refetchInterval: every,
    ...useOnlyInFront(),
  });
}

export function useRoomList(id: number) {
  return useQuery({
    queryKey: SK.rooms(id),
    queryFn: () => getApi().spaces.rooms(id),
    enabled: id > 0,
    staleTime: ROOMS_STALE_MS,
    ...useOnlyInFront(),
  });
}

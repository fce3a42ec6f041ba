import { useIsFocused } from 'expo-router';
import { use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { ApiError, errorMessage } from '@/api/errors';
import { realtime } from '@/chat/engine/realtime/realtime';
import { useThreads } from '@/chat/engine/threads/threads';
import { safeBack } from '@/services/backNavigation';
import { PathInFront } from '@/services/screenInFront';
import { toast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { fetchWatch } from '../core/watchRequests';
import { setMini, useConvWatch } from '../core/watchStore';

/** How often a room without a session is asked for one: no long poll follows it. */
const ROOM_POLL_MS = 12_000;

/** Loads the thread for title, rights and chat. */
function openThread(conv: number): void {
  const { threads, load, refreshDetail, catchUp } = useThreads.getState();
  const thread = threads[conv];
  if (!thread || thread.status === 'error' || thread.hasAfter) {
    void load(conv);
    return;
  }
  void catchUp(conv);
  if (!thread.detail) void refreshDetail(conv);
}

/** There is no such conversation or room, or nobody watches together there. */
const isRefusal = (error: unknown) => error instanceof ApiError && (error.status === 403 || error.status === 404);

/**
 * Keeps what the screen shows current while it is in front. Gives why there can be no film here, null where there can
 * be one, and nothing until the server has been asked.
 */
export function useWatchLife(conv: number): string | null | undefined {
  const [refusal, setRefusal] = useState<string | null>();
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    // After other failures, long poll and players ask again.
    fetchWatch(conv).then(
      () => setRefusal(null),
      (error) => setRefusal(isRefusal(error) ? errorMessage(error) : null),
    );
    if (conv < 0) return;
    openThread(conv);
    return realtime.claim(conv);
  }, [conv, isFocused]);

  const isEmptyRoom = useConvWatch(conv).session === null && conv < 0;
  useEffect(() => {
    if (!isFocused || !isEmptyRoom) return;
    const timer = setInterval(() => fetchWatch(conv).catch(() => {}), ROOM_POLL_MS);
    return () => clearInterval(timer);
  }, [conv, isFocused, isEmptyRoom]);
  return refusal;
}

const isCall = (path: string) => /^\/(grup-)?arama\//.test(path);
const isFilm = (path: string) => path.startsWith('/izle/');

/**
 * Whether another screen lies over this one, opened by a notice or a link: the film goes along to it in the mini
 * player. A call leaves it where it is.
 */
export function useFilmAway(conv: number): boolean {
  const path = use(PathInFront);
  const isFocused = useIsFocused();
  const isAway = !isFocused && path !== `/izle/${conv}` && !isCall(path);
  // Nobody sees two films at once.
  const goesAlong = isAway && !isFilm(path);
  useEffect(() => setMini(goesAlong ? conv : null), [conv, goesAlong]);
  return isAway;
}

/** Leaves the screen when the session ends. Gives how to tell that the user ends it. */
export function useSessionEnd(conv: number): (endsMyself: boolean) => void {
  const { session, loaded } = useConvWatch(conv);
  const isFocused = useIsFocused();
  const hasSession = session !== null;
  const hasSeen = useRef(false);
  const isMine = useRef(false);

  const leave = useEffectEvent(() => {
    hasSeen.current = false;
    actionSheet.hide();
    toast.info(isMine.current ? 'Birlikte İzle bitirildi' : 'Birlikte İzle sona erdi');
    safeBack();
  });
  useEffect(() => {
    if (hasSession) hasSeen.current = true;
    // Going back closes the screen in front, which may be a call.
    else if (loaded && hasSeen.current && isFocused) leave();
  }, [hasSession, loaded, isFocused]);
  return (endsMyself) => {
    isMine.current = endsMyself;
  };
}

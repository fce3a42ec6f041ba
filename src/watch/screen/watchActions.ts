import type { RefObject } from 'react';
import type { WatchControl, WatchQueueItem, WatchSession } from '@/api/records/watch';
import { useThreads } from '@/chat/engine/threads/threads';
import { haptic } from '@/ui/uiKit';
import { expectedPosition } from '../core/serverClock';
import { controlWatch, inQueueOrder } from '../core/watchRequests';
import { canManage } from '../core/watchRules';
import { serverNow, useWatch } from '../core/watchStore';
import type { SyncedPlayerHandle } from '../player/SyncedPlayer';

export const sessionOf = (key: number): WatchSession | null => useWatch.getState().convs[key]?.session ?? null;

const isAdmin = (key: number) => key > 0 && useThreads.getState().threads[key]?.detail?.is_admin;

export const managesNow = (key: number): boolean => canManage(sessionOf(key), isAdmin(key));

const isSame = (item: WatchQueueItem) => (other: WatchQueueItem | undefined) =>
  other?.url === item.url && other.by_id === item.by_id;

/** Before the film's end, so that a skip does not finish it. */
const END_MARGIN_S = 0.5;

/**
 * What one does on the watch screen of a conversation or room. Everything looks at the session and the rights of the
 * moment when it runs, because the menu it comes from may be older.
 */
export function watchActions(key: number, player: RefObject<SyncedPlayerHandle | null>) {
  const controlled = () => {
    const session = sessionOf(key);
    return session?.can_control ? session : null;
  };
  const positionIn = (session: WatchSession) => player.current?.time() ?? expectedPosition(session, serverNow(key));
  // The server ends a film only if it knows its length.
  const isOver = (session: WatchSession) => session.state === 'ended' || player.current?.isOver() === true;
  const startPosition = (session: WatchSession) => (isOver(session) ? 0 : positionIn(session));
  const seek = (position: number) => {
    if (controlled()) void controlWatch(key, 'seek', { position: Math.max(0, position) });
  };

  return {
    toggle() {
      const session = controlled();
      if (!session) return;
      haptic.light();
      if (session.state === 'playing' && !isOver(session))
        void controlWatch(key, 'pause', { position: positionIn(session) });
      else void controlWatch(key, 'play', { position: startPosition(session) });
    },
    seek,
    skip(seconds: number) {
      const session = controlled();
      if (!session) return;
      const target = positionIn(session) + seconds;
      const duration = player.current?.duration() || session.duration || 0;
      seek(duration > 0 ? Math.min(target, duration - END_MARGIN_S) : target);
    },
    setRate(rate: number) {
      if (controlled()) void controlWatch(key, 'rate', { rate });
    },
    countDown() {
      const session = controlled();
      if (!session || (session.state === 'playing' && !isOver(session))) return;
      void controlWatch(key, 'play', { position: startPosition(session), countdown: true });
    },
    setControl(control: WatchControl) {
      if (managesNow(key)) void controlWatch(key, 'control', { control });
    },
    /** Goes on to this item, unless somebody has done so already. */
    next(item: WatchQueueItem) {
      void inQueueOrder(key, () =>
        managesNow(key) && isSame(item)(sessionOf(key)?.queue?.[0]) ? controlWatch(key, 'next') : undefined,
      );
    },
    /** `place` is where the item stood when it was shown. */
    removeFromQueue(item: WatchQueueItem, place: number, userId: number | null) {
      void inQueueOrder(key, () => {
        const queue = sessionOf(key)?.queue ?? [];
        const index = isSame(item)(queue[place]) ? place : queue.findIndex(isSame(item));
        const mayRemove = managesNow(key) || item.by_id === userId;
        return index >= 0 && mayRemove ? controlWatch(key, 'queue_remove', { index }) : undefined;
      });
    },
  };
}

export type WatchActions = ReturnType<typeof watchActions>;

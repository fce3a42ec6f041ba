import type { WatchConfig } from '@/api/records/chat';
import type { WatchSession } from '@/api/records/watch';
import type { PlayerInfo } from '../player/SyncedPlayer';
import type { WatchLayout } from './layout';
import type { useFullScreen } from './useFullScreen';
import type { WatchFacts } from './useWatchFacts';
import type { WatchActions } from './watchActions';
import type { WatchMenus } from './watchMenus';

/** What the parts around the player show and do. */
export interface StageView {
  facts: WatchFacts;
  session: WatchSession;
  config: WatchConfig;
  /** Null until the player has reported. */
  info: PlayerInfo | null;
  isPlaying: boolean;
  /** The player is loading what everybody watches. */
  isWaiting: boolean;
  manages: boolean;
  /** Seconds; the duration is 0 while unknown. */
  position: number;
  duration: number;
  layout: WatchLayout;
  full: ReturnType<typeof useFullScreen>;
  /** Null in rooms, which have no chat here. */
  chat: { isShown: boolean; isUnread: boolean; onPress: () => void } | null;
  actions: WatchActions;
  menus: WatchMenus;
  openSheet: (mode: 'queue' | 'change') => void;
}

import type { Me } from '@/api/records/session';
import type { GroupCallPeer, GroupCallView } from '../../core/groupCallStore';

/** One participant, the user among them. */
export interface Tile extends GroupCallPeer {
  isMe: boolean;
}

/** In a voice room `cam` and `videoUrl` stand for a shared screen. */
export function tilesOf(call: GroupCallView, me: Me | null): Tile[] {
  const own: Tile = {
    id: me?.user.id ?? 0,
    name: me?.user.name ?? 'Sen',
    avatar: null,
    mirelo: false,
    mic: !call.muted,
    cam: call.space ? call.sharing : !call.camOff,
    connected: true,
    videoUrl: call.space ? call.shareUrl : call.localUrl,
    isMe: true,
  };
  return [own, ...call.peers.map((peer) => ({ ...peer, isMe: false }))];
}

/** Whose screen a voice room looks at: somebody else's before the own one. */
export function stageOf(tiles: readonly Tile[]): Tile | undefined {
  const shared = tiles.filter(({ cam, videoUrl }) => cam && videoUrl !== null);
  return shared.find(({ isMe }) => !isMe) ?? shared[0];
}

const GAP = 8;
const MARGIN = 12;
/** What the title and the buttons take of the height. */
const FRAME = 230;
const LOWEST = 150;
const BESIDE_STAGE = { columns: 3, height: 112 };
/** Further rows are scrolled to. */
const ROWS_IN_SIGHT = 3;

interface Room {
  /** Of the window. */
  width: number;
  height: number;
  /** What the phone itself takes at the top and the bottom. */
  insets: number;
}

export function tileSizes({ width, height, insets }: Room, count: number, hasStage: boolean) {
  const across = width - 2 * MARGIN;
  const stage = hasStage ? Math.round(Math.min(0.5 * height, 1.2 * across)) : 0;
  const columns = hasStage ? BESIDE_STAGE.columns : count > 2 ? 2 : 1;
  const tileWidth = (across - GAP * (columns - 1)) / columns;
  const rows = Math.min(ROWS_IN_SIGHT, Math.ceil(count / columns));
  const free = height - insets - FRAME - stage;
  const fitting = Math.max(LOWEST, Math.min(1.25 * tileWidth, (free - GAP * (rows - 1)) / rows));
  return { stage, tile: { width: tileWidth, height: hasStage ? BESIDE_STAGE.height : fitting } };
}

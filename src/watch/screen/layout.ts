interface Room {
  width: number;
  height: number;
  /** What the phone's right edge takes. */
  right: number;
}

export interface WatchLayout {
  /** Full screen on an upright phone that cannot be turned by the app: the player lies on its side. */
  isTurned: boolean;
  /** The controls stand beside a chat instead of above it. */
  isWide: boolean;
  showsChat: boolean;
  chatWidth: number;
  /** Of the column with the player. */
  columnWidth: number;
}

const WIDE = 720;
const CHAT_MIN = 280;

/** How the watch screen uses its window. */
export function watchLayout(
  { width, height, right }: Room,
  { isFull, canTurn, wantsChat }: { isFull: boolean; canTurn: boolean; wantsChat: boolean },
): WatchLayout {
  const isTurned = isFull && !canTurn && height > width;
  // Half of an upright phone's screen, beside another app, can be wider than high: film and chat do not fit in a row.
  const isWide = !isTurned && (width >= WIDE || (width > height && width >= 2 * CHAT_MIN));
  const showsChat = isWide && wantsChat;
  const chatWidth = Math.round(Math.min(380, Math.max(CHAT_MIN, 0.32 * width))) + right;
  return { isTurned, isWide, showsChat, chatWidth, columnWidth: showsChat ? width - chatWidth : width };
}

/** Space between the narrow layout's player and the edges. */
export const CARD_MARGIN = 12;

/** Size of the player outside full screen. */
export function playerBox({ isWide, columnWidth }: WatchLayout, height: number, isSite: boolean) {
  const width = isWide ? columnWidth : columnWidth - 2 * CARD_MARGIN;
  const picture = (width * 9) / 16;
  if (!isWide) return { width, height: Math.round(picture) };
  return { width, height: Math.round(isSite ? 0.58 * height : Math.min(picture, 0.62 * height)) };
}

/** How long a film is, roughly. */
export function durationText(seconds: number): string | null {
  if (!(seconds > 0)) return null;
  const minutes = Math.round(seconds / 60);
  return minutes < 60 ? `${Math.max(1, minutes)} dk` : `${Math.round(minutes / 60)} saat`;
}

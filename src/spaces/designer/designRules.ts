import type { Room, RoomPattern, RoomView, RoomWidget } from '@/api/records/spaces';
import { isHex } from '../core/spaceColors';
import { isSame } from '../core/spaceRules';

export const WIDGETS_MAX = 4;
export const ROWS_MAX = 10;
export const LINKS_MAX = 5;
export const REACTIONS_MAX = 8;

/** What "Kaydet" sends: how the room looks and what is pinned on it. */
export type RoomDesign = Pick<Room, 'format' | 'color' | 'pattern' | 'widgets' | 'reactions'>;

export const designOf = ({ format, color, pattern, widgets, reactions }: RoomDesign): RoomDesign => ({
  format,
  color,
  pattern,
  widgets,
  reactions,
});

/** The user's changes to a list, made to what others have made of it. */
function mergedList<Entry>(
  opened: readonly Entry[],
  wanted: readonly Entry[],
  now: readonly Entry[],
  nameOf: (entry: Entry) => string,
): Entry[] {
  const named = (list: readonly Entry[]) => new Map(list.map((entry) => [nameOf(entry), entry]));
  const [before, mine, theirs] = [named(opened), named(wanted), named(now)];
  const orderOf = (names: Iterable<string>) => [...names].filter((name) => before.has(name) && mine.has(name)).join();
  const isMoved = orderOf(before.keys()) !== orderOf(mine.keys());
  const names = new Set(isMoved ? [...mine.keys(), ...theirs.keys()] : [...theirs.keys(), ...mine.keys()]);
  return [...names].flatMap((name) => {
    const entry = (isSame(before.get(name), mine.get(name)) ? theirs : mine).get(name);
    return entry === undefined ? [] : [entry];
  });
}

/** What the user has changed since the designer was opened; everything else as it is on the server now. */
export function mergedDesign(opened: RoomDesign, wanted: RoomDesign, now: RoomDesign): RoomDesign {
  const latest = <Field extends keyof RoomDesign>(field: Field) =>
    (wanted[field] === opened[field] ? now : wanted)[field];
  return {
    format: latest('format'),
    color: latest('color'),
    pattern: latest('pattern'),
    widgets: mergedList(opened.widgets, wanted.widgets, now.widgets, ({ type }) => type),
    reactions: mergedList(opened.reactions, wanted.reactions, now.reactions, (reaction) => reaction),
  };
}

export const PATTERN_LABEL: Record<RoomPattern, string> = {
  plain: 'Düz',
  hex: 'Altıgen',
  lines: 'Çizgili',
  glow: 'Işıklı',
};

export const CUSTOM_PALETTE = [
  ...['#ef4444', '#f97316', '#f59e0b', '#eab308', '#84cc16', '#22c55e', '#10b981', '#14b8a6'],
  ...['#06b6d4', '#0ea5e9', '#3b82f6', '#6366f1', '#8b5cf6', '#a855f7', '#d946ef', '#ec4899'],
  ...['#f43f5e', '#fb7185', '#e11d48', '#be123c', '#0f766e', '#1d4ed8', '#6d28d9', '#a3a3a3'],
] as const;

/** The custom colour in a typed code, or null. */
export function typedColor(text: string): `#${string}` | null {
  const code = text.trim().toLowerCase();
  const color = code.startsWith('#') ? code : `#${code}`;
  return isHex(color) ? (color as `#${string}`) : null;
}

/** A reaction is there once only. */
export function withReaction(reactions: readonly string[], typed: string): string[] {
  const reaction = typed.trim();
  if (!reaction || reactions.includes(reaction)) return [...reactions];
  return [...reactions, reaction].slice(0, REACTIONS_MAX);
}

// Pinned widgets ---------------------------------------------------------------

export type WidgetType = RoomWidget['type'];

/** Takes the place of the pinned one of its type, or the last place. */
export function withWidget(widgets: readonly RoomWidget[], widget: RoomWidget): RoomWidget[] {
  const isPinned = widgets.some(({ type }) => type === widget.type);
  return isPinned ? widgets.map((one) => (one.type === widget.type ? widget : one)) : [...widgets, widget];
}

/** Swaps the widget with its neighbour: -1 is up, 1 is down. */
export function movedWidget(widgets: readonly RoomWidget[], type: WidgetType, step: -1 | 1): RoomWidget[] {
  const moved = [...widgets];
  const from = moved.findIndex((one) => one.type === type);
  const to = from + step;
  if (from === -1 || to < 0 || to >= moved.length) return moved;
  [moved[from], moved[to]] = [moved[to]!, moved[from]!];
  return moved;
}

/** The poll to pin: the newest of the room. */
export const newestPoll = ({ messages, polls }: Pick<RoomView, 'messages' | 'polls'>): number | null =>
  (messages.findLast(({ kind }) => kind === 'poll') ?? polls[0])?.id ?? null;

export interface TypedRow {
  name: string;
  score: string;
}

/** The rows that have a name, highest score first. */
export const leaderboardRows = (rows: readonly TypedRow[]): { name: string; score: number }[] =>
  rows
    .filter(({ name }) => name.trim())
    .map(({ name, score }) => ({ name: name.trim(), score: Number(score) || 0 }))
    .sort((a, b) => b.score - a.score);

export interface TypedLink {
  label: string;
  url: string;
}

const ADDRESS = /^https:\/\/\S{3,}$/i;

/** The rows with an https address. One without a name is called by its address. */
export const typedLinks = (links: readonly TypedLink[]): TypedLink[] =>
  links
    .map(({ label, url }) => ({ label: label.trim() || url.trim(), url: url.trim() }))
    .filter(({ url }) => ADDRESS.test(url));

import { cut } from '@/api/cut';
import type { SitePlayerEvents, UserAction } from '../player/watchPlayer';

/** 0.95 and 1.05 let a player catch up unnoticed. */
export const PAGE_RATES: readonly number[] = [0.5, 0.75, 0.95, 1, 1.05, 1.25, 1.5, 1.75, 2];

/** What a player's page is told; `at` is in seconds. */
export type PlayerCommand =
  | { c: 'load'; id: string; at: number; play: boolean }
  | { c: 'play' | 'pause' }
  | { c: 'seek'; at: number }
  | { c: 'rate'; r: number }
  | { c: 'mute'; on: boolean };

const UNSAFE: Record<string, string> = {
  '<': '\\u003c',
  '>': '\\u003e',
  '&': '\\u0026',
  '\u2028': '\\u2028',
  '\u2029': '\\u2029',
};

/** JSON that can stand in the script of a page: no value in it can end the script. */
export const scriptJson = (value: unknown): string =>
  JSON.stringify(value).replace(/[<>&\u2028\u2029]/g, (character) => UNSAFE[character]!);

/** The script that hands a command to a page which listens to them. */
export const commandScript = (command: PlayerCommand): string => `window.__m&&window.__m(${scriptJson(command)})`;

const ratesOf = (value: unknown): number[] => (Array.isArray(value) ? value : [1]);
const numberOf = (value: unknown): number => (Number.isFinite(value) ? Number(value) : 0);

const isUserAction = (value: unknown): value is UserAction => value === 'play' || value === 'pause' || value === 'seek';

/** Raises the event that a page's message tells of. What cannot be read is dropped. */
export function readMessage(text: string, events: Partial<SitePlayerEvents>): void {
  let message: Record<string, unknown> | null;
  try {
    message = JSON.parse(text);
  } catch {
    return;
  }
  switch (message?.type) {
    case 'ready':
      events.onReady?.(ratesOf(message.rates));
      break;
    case 'state':
      events.onState?.(Number(message.s));
      break;
    case 'time':
      events.onTime?.({
        t: numberOf(message.t),
        d: numberOf(message.d),
        r: numberOf(message.r) || 1,
        rates: ratesOf(message.rates),
        s: Number(message.s),
        muted: Boolean(message.m),
      });
      break;
    case 'error':
      events.onError?.(Number(message.code));
      break;
    case 'user':
      if (isUserAction(message.action)) events.onUser?.(message.action, numberOf(message.t));
      break;
    case 'meta':
      events.onMeta?.(cut(String(message.title ?? ''), 200), numberOf(message.d));
      break;
    case 'novideo':
      events.onNoVideo?.(Boolean(message.none));
      break;
  }
}

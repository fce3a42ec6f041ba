/** Presses on a root screen that leave the app. */
const EXIT_PRESSES = 8;
/** Longest gap between two counted presses. */
export const EXIT_WINDOW_MS = 1500;
/** Shortest time between two steps back. */
const POP_COOLDOWN_MS = 350;

const SIGNED_OUT_ROOTS: ReadonlySet<string> = new Set(['/giris', '/', '/tanitim', '/kullanim', '/karsilama']);

/** A screen without history, where the back button leaves the app. */
export function isRootPath(path: string, signedIn: boolean, personal = false): boolean {
  const bare = path.replace(/\/+$/, '') || '/';
  if (!signedIn) return SIGNED_OUT_ROOTS.has(bare);
  return personal ? bare === '/mesajlar' : bare === '/' || bare === '/index';
}

/** The facts of one press of the back button. Times are milliseconds since 1970. */
export interface BackInput {
  overlay: boolean;
  pathname: string;
  signedIn: boolean;
  personal: boolean;
  canGoBack: boolean;
  call: 'idle' | 'other' | 'ended';
  now: number;
  lastPopAt: number;
}

export type BackDecision =
  'close-overlay' | 'minimise-call' | 'clear-call' | 'cooldown' | 'pop' | 'exit-guard' | 'go-home';

export function decideBack(input: BackInput): BackDecision {
  if (input.overlay) return 'close-overlay';
  if (input.call !== 'idle' && /^\/arama(\/|$)/.test(input.pathname)) {
    return input.call === 'ended' ? 'clear-call' : 'minimise-call';
  }
  if (input.canGoBack) return input.now - input.lastPopAt < POP_COOLDOWN_MS ? 'cooldown' : 'pop';
  return isRootPath(input.pathname, input.signedIn, input.personal) ? 'exit-guard' : 'go-home';
}

export interface ExitGuardState {
  /** Presses so far. */
  count: number;
  last: number;
}

export const exitGuardInitial: ExitGuardState = { count: 0, last: 0 };

export function exitGuardStep(
  { count, last }: ExitGuardState,
  now: number,
): { state: ExitGuardState; remaining: number; exit: boolean } {
  const next = count > 0 && now - last <= EXIT_WINDOW_MS ? count + 1 : 1;
  if (next >= EXIT_PRESSES) return { state: exitGuardInitial, remaining: 0, exit: true };
  return { state: { count: next, last: now }, remaining: EXIT_PRESSES - next, exit: false };
}

export const exitHintText = (remaining: number): string =>
  remaining <= 1 ? 'Çıkmak için bir kez daha basın' : `Çıkmak için ${remaining} kez daha basın`;

import { create } from 'zustand';

/** Tells whether the start-up animation is over. It covers the screens until then. */
export const useOpening = create(() => ({ splashDone: false }));

export function markSplashDone(): void {
  if (!useOpening.getState().splashDone) useOpening.setState({ splashDone: true });
}

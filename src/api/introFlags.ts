import { kv } from './storage';

const INTRO_KEY = 'intro.seen.v1';
const USAGE_KEY = 'intro.usage.v1';

export type UsageMode = 'business' | 'personal';

const introSeen = (): boolean => kv.getString(INTRO_KEY) === '1';

export const markIntroSeen = (): void => kv.set(INTRO_KEY, '1');

export function usageMode(): UsageMode | null {
  const mode = kv.getString(USAGE_KEY);
  return mode === 'business' || mode === 'personal' ? mode : null;
}

export const setUsageMode = (mode: UsageMode): void => kv.set(USAGE_KEY, mode);

/** The first route to show before sign-in; null when the intro has been seen. */
export const introStep = (): '/karsilama' | null => (introSeen() ? null : '/karsilama');

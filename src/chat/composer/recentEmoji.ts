import { kv } from '@/api/storage';

/** The list belongs to the phone: it stays when another user signs in. */
const KEY = 'emoji.recent';
const MAX = 24;

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

/** The emoji used last, the newest first. */
export function recentEmoji(): string[] {
  try {
    const stored: unknown = JSON.parse(kv.getString(KEY) ?? '[]');
    return Array.isArray(stored) ? stored.filter(isText) : [];
  } catch {
    // Treat a damaged list as empty.
    return [];
  }
}

export function rememberEmoji(emoji: string): void {
  const others = recentEmoji().filter((one) => one !== emoji);
  kv.set(KEY, JSON.stringify([emoji, ...others].slice(0, MAX)));
}

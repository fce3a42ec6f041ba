import type { WatchConfig } from '@/api/records/chat';

/** The server's settings for watching together, or null while it is not offered. */
export function useWatchConfig(): WatchConfig | null {
  return null;
}

import type { WatchConfig } from '@/api/records/chat';
import { useChatConfig } from '@/chat/engine/config/chatConfigQuery';
import { loadWebView } from '@/platform/webPage';

/** The server's settings for watching together, or null while it is not offered. */
export function useWatchConfig(): WatchConfig | null {
  const watch = useChatConfig().data?.watch;
  return watch && watch.enabled !== false ? watch : null;
}

/** Whether the installed app can show players. It may be older than this code. */
export const webViewAvailable = (): boolean => loadWebView() !== null;

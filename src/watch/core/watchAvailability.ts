import type { WatchConfig } from '@/api/records/chat';
import { useChatConfig } from '@/chat/engine/config/chatConfigQuery';

export { webViewAvailable } from '@/platform/webView';

/** The server's settings for watching together, or null while it is not offered. */
export function useWatchConfig(): WatchConfig | null {
  const watch = useChatConfig().data?.watch;
  return watch && watch.enabled !== false ? watch : null;
}

import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';

const FRESH_MS = 10 * 60_000;

export const CHAT_CONFIG_KEY = ['chat-config'] as const;

/** What the server's chat offers and allows. Every screen shares this one query. */
export const useChatConfig = () =>
  useQuery({ queryKey: CHAT_CONFIG_KEY, queryFn: () => getApi().chatConfig(), staleTime: FRESH_MS });

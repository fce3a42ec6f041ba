import { useQuery } from '@tanstack/react-query';
import { useSession } from '@/api/sessionStore';
import { entranceApi } from './openSession';

export const SERVER_CONFIG = 'config';
const FRESH_MS = 10 * 60_000;

/** The public configuration of the chosen server. */
export function useServerConfig() {
  const server = useSession((session) => session.server);
  return useQuery({
    queryKey: [SERVER_CONFIG, server],
    queryFn: async () => (await entranceApi(server)).config(),
    staleTime: FRESH_MS,
    retry: 1,
  });
}

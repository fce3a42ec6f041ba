import { useQuery } from '@tanstack/react-query';
import { apiFor } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';

const FRESH_MS = 10 * 60_000;

/** What the chosen server says about itself before anybody has signed in. */
export function useServerConfig() {
  const server = useSession((session) => session.server);
  return useQuery({
    queryKey: ['config', server],
    queryFn: () => apiFor(server).config(),
    staleTime: FRESH_MS,
    retry: 1,
  });
}

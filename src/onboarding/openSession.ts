import type { Api } from '@/api/api';
import { apiFor, loadDemo } from '@/api/apiFactory';
import type { LoginResult } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';

/** The client of a server before sign-in. The demo's has to be loaded first. */
export async function entranceApi(server: string): Promise<Api> {
  if (server === 'demo') await loadDemo();
  return apiFor(server);
}

/**
 * Signs in with what a server answered. An answer that comes after the user has chosen another server, or has
 * entered another way, counts for nothing: its token is for the server that gave it, and for no other.
 */
export async function openSession(server: string, answer: LoginResult & { kind: 'ok' }): Promise<void> {
  const session = useSession.getState();
  if (session.token || session.server !== server) return;
  await session.signIn(answer.token, answer.me, server === 'demo');
}

import type { Api } from '@/api/api';
import { apiFor, loadDemo } from '@/api/apiFactory';
import { deviceInfo } from '@/api/appConfig';
import { BUSINESS_DEMO_EMAIL, PERSONAL_DEMO_EMAIL } from '@/api/demoMode';
import { usageMode } from '@/api/introFlags';
import type { LoginResult } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';

/** The API client of a server before sign-in. Loads the demo if needed. */
export async function entranceApi(server: string): Promise<Api> {
  if (server === 'demo') await loadDemo();
  return apiFor(server);
}

/**
 * Signs in with a server's answer. The answer is ignored when the user has chosen another server or signed in
 * otherwise meanwhile: its token is valid for its own server only.
 */
export async function openSession(server: string, answer: LoginResult & { kind: 'ok' }): Promise<void> {
  const session = useSession.getState();
  if (session.token || session.server !== server) return;
  await session.signIn(answer.token, answer.me, server === 'demo');
}

/** Opens the demo whatever the chosen server. It takes a while to load: whoever has signed in meanwhile stays so. */
export async function enterDemo(): Promise<void> {
  const email = usageMode() === 'personal' ? PERSONAL_DEMO_EMAIL : BUSINESS_DEMO_EMAIL;
  const answer = await (await entranceApi('demo')).login(email, 'demo', deviceInfo());
  const session = useSession.getState();
  if (answer.kind === 'ok' && !session.token) await session.signIn(answer.token, answer.me, true);
}

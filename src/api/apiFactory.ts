import { isPersonal } from './accountRules';
import type { Api } from './api';
import { appVersion } from './appConfig';
import { type ApiError, isAccountClosed } from './errors';
import { withPersonalGuard } from './personalGuard';
import { RealApi } from './realApi';
import type { Role } from './records/session';
import { retryUnanswered } from './serverCache';
import { withinSession } from './sessionGuard';
import { isPlatformOwner, useSession } from './sessionStore';

export { ApiError, errorMessage } from './errors';

const ME_REFRESH_MS = 30_000;

/** Session facts for the demo back end. */
export interface DemoOptions {
  getTenantOverride: () => number | null;
  platform: boolean;
  role: Role | null;
  personal: boolean;
}

let fetchDemo: () => Promise<void> = async () => {};
let makeDemo: ((options: DemoOptions) => Api) | null = null;
let demo: Api | null = null;
let cached: { key: string; api: Api } | null = null;
let lastMeRefresh = 0;
/** A session that its user ends, and what to say once the server refuses it. */
let givenUp: { token: string | null; reason: string | null } | null = null;

/** Registers the demo back end, which this folder may not import. */
export function provideDemoApi(make: (options: DemoOptions) => Api): void {
  makeDemo = make;
}

/** Registers the loader of the demo's code. Called once, at the start. */
export function provideDemoLoader(load: () => Promise<void>): void {
  fetchDemo = load;
}

/** Loads the demo's code. Call it before entering demo mode. */
export const loadDemo = (): Promise<void> => fetchDemo();

/** The one demo back end of this run. */
export function demoApi(): Api {
  if (demo) return demo;
  if (!makeDemo) throw new Error('provideDemoApi has to be called before demo mode is used');
  const { me } = useSession.getState();
  demo = makeDemo({
    getTenantOverride: () => useSession.getState().tenantOverride,
    platform: isPlatformOwner(me),
    role: me?.user.role ?? null,
    personal: isPersonal(me),
  });
  return demo;
}

/** Signs out or locks the app on errors that concern the whole session. */
function onAuthError(error: ApiError): void {
  const { token, signOut, setLock } = useSession.getState();
  if (!token) return;
  if (error.status === 426) {
    setLock({ code: 'upgrade_required', message: error.message });
    return;
  }
  if (error.status !== 401 && !isAccountClosed(error)) return;
  const revoked = error.status === 401 && error.code === 'token_revoked';
  const reason = revoked ? 'Oturumunuz kapatıldı. Lütfen yeniden giriş yapın.' : error.message;
  signOut(givenUp?.token === token ? givenUp.reason : reason).catch(() => {
    // The token could not be deleted, so the session stays. The next refused request tries again.
  });
}

/** Fetches and stores the signed-in account, unless account or tenant have changed meanwhile. */
export async function refreshMe(): Promise<void> {
  const { token, tenantOverride } = useSession.getState();
  if (!token) return;
  const me = await getApi().me();
  lastMeRefresh = Date.now();
  const now = useSession.getState();
  if (now.token === token && now.tenantOverride === tenantOverride) now.setMe(me);
}

/** Fetches the account unless that has just been done: the user may have got another role. */
export function refreshMeSoon(pause = ME_REFRESH_MS): void {
  if (Date.now() - lastMeRefresh < pause) return;
  lastMeRefresh = Date.now();
  refreshMe().catch(() => {
    // Keep the known account. The next refusal or return to the app tries again.
    lastMeRefresh = 0;
  });
}

const makeRealApi = (server: string): Api =>
  new RealApi({
    server,
    appVersion,
    getToken: () => useSession.getState().token,
    getTenantOverride: () => useSession.getState().tenantOverride,
    onAuthError,
    onLineBack: () => void retryUnanswered(),
  });

/** The client of the current session, cached until the server changes. */
export function getApi(): Api {
  const session = useSession.getState();
  const key = session.demo ? 'demo' : session.server;
  if (cached?.key === key) return cached.api;
  // The chosen server can be "demo" before demo mode is entered.
  const inner = key === 'demo' ? demoApi() : makeRealApi(key);
  const api = withPersonalGuard(
    withinSession(inner),
    () => isPersonal(useSession.getState().me),
    () => refreshMeSoon(),
  );
  cached = { key, api };
  return api;
}

/** A client for what ends the session. It keeps the token, and its answers outlive the session. */
export function lastingApi(): Api {
  const { demo, server, token } = useSession.getState();
  return demo || server === 'demo' ? demoApi() : new RealApi({ server, appVersion, getToken: () => token });
}

/** From now on the server may refuse the session, because its user wants that. Gives back what revokes it. */
export function giveUpSession(reason: string | null = null): () => void {
  const mine = { token: useSession.getState().token, reason };
  givenUp = mine;
  return () => {
    if (givenUp === mine) givenUp = null;
  };
}

/** A client without a token, for requests before sign-in. */
export function apiFor(server: string): Api {
  if (server === 'demo') return demoApi();
  return new RealApi({ server, appVersion, getToken: () => null });
}

import { create } from 'zustand';
import { createJSONStorage, persist } from 'zustand/middleware';
import { DEFAULT_SERVER } from './appConfig';
import { DEMO_TOKEN } from './demoMode';
import { markIntroSeen, setUsageMode, usageMode } from './introFlags';
import { asText, flag, numberOrNull, or, orNull, record } from './records/core';
import type { Me, TenantCard } from './records/session';
import { me, tenantCard } from './records/session';
import { kv, persistStorage, secure } from './storage';

/** While set, the lock screen covers the app. */
export interface SessionLock {
  code: 'upgrade_required';
  message: string;
}

export interface SessionState {
  /** False until the stored session has been read; no screen is shown before. */
  ready: boolean;
  /** The chosen server's address in its normalised form, or "demo". */
  server: string;
  demo: boolean;
  /** Null means signed out. */
  token: string | null;
  me: Me | null;
  /** The tenant that a platform owner has opened. */
  tenantOverride: number | null;
  tenantCard: TenantCard | null;
  lock: SessionLock | null;
  /** Why the server ended the last session, for the sign-in screen. */
  signOutReason: string | null;

  /** Restores the stored session. `ready` comes once `prepared` has resolved, too. */
  bootstrap(prepared?: Promise<unknown>): Promise<void>;
  signIn(token: string, me: Me, demo?: boolean): Promise<void>;
  setMe(me: Me | null): void;
  signOut(reason?: string | null): Promise<void>;
  setServer(server: string): void;
  setLock(lock: SessionLock | null): void;
  setTenantOverride(id: number | null, card?: TenantCard | null): void;
}

type StoredSession = Pick<SessionState, 'server' | 'demo' | 'me' | 'tenantOverride' | 'tenantCard'>;

/** The stored session may be damaged or of an older app. A missing account is fetched after the start. */
const storedSession = record<StoredSession>({
  server: or(asText, DEFAULT_SERVER),
  demo: flag,
  me: orNull(me),
  tenantOverride: numberOrNull,
  tenantCard: orNull(tenantCard),
});

/** Stored data of one account, deleted at sign-out. */
const ACCOUNT_KEYS = ['cache.conversations', 'chat.unsent', 'mirelo_report_unseen'];

function forgetAccount(): void {
  for (const key of ACCOUNT_KEYS) kv.remove(key);
}

/** Whether it is known to which server a stored token belongs. */
let knowsServer = false;

const NO_ACCOUNT = { token: null, me: null, tenantOverride: null, tenantCard: null };

export const useSession = create<SessionState>()(
  persist(
    (set, get) => ({
      ready: false,
      server: DEFAULT_SERVER,
      demo: false,
      lock: null,
      signOutReason: null,
      ...NO_ACCOUNT,

      async bootstrap(prepared) {
        // A phone's secure store takes its time, so it is asked first.
        const stored = secure.getToken();
        await prepared;
        const token = get().demo ? DEMO_TOKEN : knowsServer ? await stored : null;
        if (token) {
          set({ ready: true, token });
          return;
        }
        // A phone restored from a backup has the settings but no token. Delete the rest of
        // the old account, or its opened tenant would be sent with the next one's requests.
        set({ ready: true, ...NO_ACCOUNT });
        forgetAccount();
        // Another server must not get it.
        if (!knowsServer) secure.setToken(null).catch(() => {});
      },

      async signIn(token, me, demo = false) {
        if (!demo) await secure.setToken(token);
        markIntroSeen();
        if (usageMode() === null) setUsageMode(me.account?.type === 'personal' ? 'personal' : 'business');
        set({ token, me, demo, lock: null, signOutReason: null });
      },

      setMe: (me) => set({ me }),

      async signOut(reason = null) {
        await secure.setToken(null);
        if (reason !== null && !get().token) {
          // Keep the last of several refusals, but show none to users who signed out themselves.
          if (get().signOutReason !== null) set({ signOutReason: reason });
          return;
        }
        set({ ...NO_ACCOUNT, lock: null, demo: false, signOutReason: reason });
        forgetAccount();
      },

      setServer: (server) => set({ server }),

      setLock: (lock) => set({ lock }),

      setTenantOverride: (id, card = null) =>
        set(({ tenantCard }) => ({
          tenantOverride: id,
          tenantCard: id === null ? null : (card ?? (tenantCard?.id === id ? tenantCard : null)),
        })),
    }),
    {
      name: 'session',
      storage: createJSONStorage(() => persistStorage),
      merge(stored, state) {
        knowsServer = typeof (stored as Partial<StoredSession> | undefined)?.server === 'string';
        return { ...state, ...storedSession(stored) };
      },
      partialize: ({ server, demo, me, tenantOverride, tenantCard }) => ({
        server,
        demo,
        me,
        tenantOverride,
        tenantCard,
      }),
    },
  ),
);

export const isPlatformOwner = (me: Me | null | undefined): boolean => me?.user.platform_owner === true;

/** Runs after every sign-out, for stores with account data. Returns the unsubscribe function. */
export function whenSignedOut(listener: () => void): () => void {
  return useSession.subscribe((now, before) => {
    if (before.token && !now.token) listener();
  });
}

/*
 * Plays the session store through starts, sign-ins and sign-outs, with a map in place of the
 * phone's secure store. The map and `localStorage` lie outside the modules that `startApp` loads
 * afresh, so a second `startApp` within a test acts as a restart. What is stored can be read at
 * once, but the token arrives with `bootstrap`, which also sets `ready`. `beforeEach` empties both
 * stores and resets the two failure switches.
 */
import type { Me } from './records/session';

/**
 * Jest lifts `jest.mock` above the rest of the module and lets its factory use outer variables
 * only if their names start with `mock`.
 */
const mockVault = new Map<string, string>();
let mockVaultFails = false;
let mockVaultHangs = false;
jest.mock('@/platform/secureStore', () => {
  // The switches are read at each call, so a test can break the store halfway. With both off,
  // `act` runs within the call itself, before anything is awaited.
  const guarded = (act: () => unknown) => async () => {
    if (mockVaultHangs) await new Promise(() => {});
    if (mockVaultFails) throw new Error('locked');
    return act();
  };
  return {
    secureGet: (key: string) => guarded(() => mockVault.get(key) ?? null)(),
    secureSet: (key: string, value: string) => guarded(() => void mockVault.set(key, value))(),
    secureDelete: (key: string) => guarded(() => void mockVault.delete(key))(),
  };
});

/**
 * Without a type the `account` key is missing altogether, not undefined.
 */
const account = (type?: string) => ({ user: { id: 1, name: 'Ayşe' }, ...(type && { account: { type } }) }) as Me;
const card = { id: 7, name: 'Kafe', slug: 'kafe', logo_url: null, initials: 'K', primary_color: null };

/** The app as it starts: modules afresh, the phone's stores as they were left. */
function startApp() {
  // Without the reset, `require` would hand back the store of the previous start, still in memory.
  jest.resetModules();
  const { useSession, whenSignedOut } = require('./sessionStore') as typeof import('./sessionStore');
  const { kv } = require('./storage') as typeof import('./storage');
  return { session: useSession, now: () => useSession.getState(), kv, whenSignedOut };
}

beforeEach(() => {
  localStorage.clear();
  mockVault.clear();
  mockVaultFails = false;
  mockVaultHangs = false;
});

test('a session survives a restart: the account at once, the token from the secure store', async () => {
  const before = startApp();
  before.now().setServer('https://kafe.example');
  await before.now().signIn('jeton', account('business'));
  before.now().setTenantOverride(7, card);
  before.now().setLock({ code: 'upgrade_required', message: 'Güncelleyin.' });
  // The token must not lie in plain storage, next to the account.
  expect(before.kv.getString('session')).not.toContain('jeton');
  expect(Object.keys(JSON.parse(before.kv.getString('session')!).state).sort()).toEqual([
    'demo',
    'me',
    'server',
    'tenantCard',
    'tenantOverride',
  ]);

  const { now } = startApp();
  // Before `bootstrap` the account is there but the token is not, so `ready` is still false. The
  // lock set above is not among the stored keys and is null after the restart.
  expect(now()).toMatchObject({ ready: false, token: null, server: 'https://kafe.example', me: account('business') });
  await now().bootstrap();
  expect(now()).toMatchObject({ ready: true, token: 'jeton', tenantOverride: 7, tenantCard: card, lock: null });
});

const SERVER = 'https://kafe.example';

// One account is empty, the other has a user without an id and a tenant that is no number. Only
// these are dropped: the server is still known, so the token stays.
test.each([{ me: {} }, { me: { user: { name: 'Ayşe' } }, tenantOverride: 'x' }])(
  'a damaged account on the phone is none: %j',
  async (state) => {
    localStorage.setItem('mirelo:session', JSON.stringify({ state: { server: SERVER, ...state }, version: 0 }));
    mockVault.set('mirelo_token', 'jeton');
    const { now } = startApp();
    await now().bootstrap();
    expect(now()).toMatchObject({ ready: true, server: SERVER, token: 'jeton', me: null, tenantOverride: null });
  },
);

// In turn: a state without a server, no state, JSON cut off in the middle, nothing stored. The
// token goes from the secure store too, not just from memory.
test.each(['{"state":{"me":[]},"version":0}', '{"state":null,"version":0}', '{"state":{"serv', null])(
  'a token whose server is not known any more is dropped: %s',
  async (session) => {
    if (session !== null) localStorage.setItem('mirelo:session', session);
    mockVault.set('mirelo_token', 'jeton');
    const { now } = startApp();
    await now().bootstrap();
    expect(now()).toMatchObject({ ready: true, token: null });
    expect(mockVault.size).toBe(0);
  },
);

test.each([
  ['is gone', () => mockVault.clear()],
  [
    'cannot be read',
    () => {
      mockVaultFails = true;
    },
  ],
])('when the token %s, nothing of the account is left for the next one', async (_, lose) => {
  const before = startApp();
  await before.now().signIn('jeton', account());
  before.now().setTenantOverride(7, card);
  before.kv.set('cache.conversations', '{}');
  // Comes after sign-in has written everything, so the next start finds an account and a cache
  // without a readable token.
  lose();

  const { now, kv } = startApp();
  await now().bootstrap();
  expect(now()).toMatchObject({ ready: true, token: null, me: null, tenantOverride: null, tenantCard: null });
  expect(kv.getString('cache.conversations')).toBeUndefined();
});

test('the token is read while the first screen is made ready', async () => {
  localStorage.setItem('mirelo:session', JSON.stringify({ state: { server: SERVER }, version: 0 }));
  mockVault.set('mirelo_token', 'jeton');
  const { now } = startApp();
  const screen = Promise.withResolvers<void>();
  const start = now().bootstrap(screen.promise);
  // The token still arrives below although the map is now empty: it was read before the screen was
  // ready. `ready` itself waits for the screen.
  mockVault.clear();
  expect(now().ready).toBe(false);
  screen.resolve();
  await start;
  expect(now()).toMatchObject({ ready: true, token: 'jeton' });
});

test('a secure store that never answers does not hold the start up', async () => {
  jest.useFakeTimers();
  mockVaultHangs = true;
  const { now } = startApp();
  // Not awaited, since time has to be moved on by hand first; `bootstrap` must give up on the
  // store within these ten seconds.
  void now().bootstrap();
  await jest.advanceTimersByTimeAsync(10_000);
  jest.useRealTimers();
  expect(now()).toMatchObject({ ready: true, token: null });
});

test('a demo session survives a restart without the secure store', async () => {
  // Stays on for both starts, so neither signing in to the demo nor restarting it may depend on
  // the secure store.
  mockVaultFails = true;
  await startApp().now().signIn('demo-jeton', account(), true);
  const { now } = startApp();
  await now().bootstrap();
  expect(now()).toMatchObject({ ready: true, demo: true, me: account() });
  expect(now().token).toBeTruthy();
});

test('signing out leaves the server, the reason and no account', async () => {
  const { now, kv, whenSignedOut } = startApp();
  const signedOut = jest.fn();
  whenSignedOut(signedOut);
  now().setServer('https://kafe.example');
  await now().signIn('jeton', account());
  now().setTenantOverride(7, card);
  kv.set('mirelo_report_unseen', '3');
  // Whoever shows the branch choice lets go of one that the next account has not.
  kv.set('home.branch', '3');

  // When the token cannot be deleted, signing out fails as a whole: the token stays and no
  // listener is told. The listener's count of one at the end therefore belongs to the second try.
  mockVaultFails = true;
  await expect(now().signOut()).rejects.toThrow('locked');
  expect(now().token).toBe('jeton');
  expect(signedOut).not.toHaveBeenCalled();

  mockVaultFails = false;
  await now().signOut('Oturum kapandı.');
  expect(now()).toMatchObject({
    server: 'https://kafe.example',
    token: null,
    me: null,
    tenantOverride: null,
    signOutReason: 'Oturum kapandı.',
  });
  expect(mockVault.size).toBe(0);
  expect(kv.getString('mirelo_report_unseen')).toBeUndefined();
  expect(kv.getString('home.branch')).toBe('3');
  expect(signedOut).toHaveBeenCalledTimes(1);
});

test('of two refusals at once the last reason is shown', async () => {
  const { now } = startApp();
  await now().signIn('jeton', account());
  // Both calls start before either has finished, as when two requests are refused together.
  await Promise.all([now().signOut('Süre doldu.'), now().signOut('Hesabınız kapatıldı.')]);
  expect(now()).toMatchObject({ token: null, signOutReason: 'Hesabınız kapatıldı.' });
});

test('a refusal that comes while the user signs out is no reason to show', async () => {
  const { now } = startApp();
  await now().signIn('jeton', account());
  // The user's own sign-out gives no reason, and a later call that has one must not add it.
  await Promise.all([now().signOut(), now().signOut('Oturum kapandı.')]);
  expect(now()).toMatchObject({ token: null, signOutReason: null });
});

test('the first sign-in settles the way of use', async () => {
  const { now, kv } = startApp();
  await now().signIn('a', account('personal'));
  expect(kv.getString('intro.usage.v1')).toBe('personal');
  expect(kv.getString('intro.seen.v1')).toBe('1');
  // This account has no type, so the choice made by the first one stands.
  await now().signIn('b', account());
  expect(kv.getString('intro.usage.v1')).toBe('personal');
});

test('a tenant’s card stays only with its tenant', () => {
  const { now } = startApp();
  now().setTenantOverride(7, card);
  // The same tenant without a card keeps the card it has. Another tenant drops it, and null drops
  // even a card that is passed along.
  now().setTenantOverride(7);
  expect(now().tenantCard).toEqual(card);
  now().setTenantOverride(8);
  expect(now()).toMatchObject({ tenantOverride: 8, tenantCard: null });
  now().setTenantOverride(null, card);
  expect(now()).toMatchObject({ tenantOverride: null, tenantCard: null });
});

test('works on when the page’s storage is full', async () => {
  const { now, kv } = startApp();
  // `setItem` lives on the prototype, so the spy sits there. With writing broken and storage
  // emptied beforehand, the value read below cannot come from `localStorage`.
  const full = jest.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('QuotaExceededError');
  });
  await now().signIn('jeton', account());
  expect(now().token).toBe('jeton');
  expect(kv.getString('intro.seen.v1')).toBe('1');
  full.mockRestore();
});

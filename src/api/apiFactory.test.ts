/** @jest-environment node */
import { type HttpFixture, startHttpFixture } from '@test/httpFixture';
import type { Api } from './api';
import { apiFor, getApi, provideDemoApi, refreshMe, refreshMeSoon } from './apiFactory';
import type { Me } from './records/session';
import { useSession, whenSignedOut } from './sessionStore';

const account = (id: number, type?: 'personal') =>
  ({ user: { id, name: 'Ayşe', platform_owner: false }, ...(type && { account: { type } }) }) as Me;

let server: HttpFixture;
const session = () => useSession.getState();
const signIn = (me = account(1)) => session().signIn(`jeton-${me.user.id}`, me);

beforeAll(async () => {
  server = await startHttpFixture();
  provideDemoApi(() => ({ mode: 'mock', stock: async () => 'demo' }) as unknown as Api);
});
afterAll(() => server.close());

beforeEach(async () => {
  await session().signOut();
  session().setServer(server.url);
  server.seen.length = 0;
  server.answerJson(200, {});
});

test('the client lasts as long as its server', async () => {
  const first = getApi();
  expect(first.mode).toBe('real');
  expect(getApi()).toBe(first);
  expect(getApi().stock).toBe(first.stock);
  await signIn();
  expect(getApi()).toBe(first);
  session().setServer('https://kafe.example');
  expect(getApi()).not.toBe(first);
});

test('the chosen server "demo" is the demo back end, signed in or not', async () => {
  session().setServer('demo');
  expect(getApi().mode).toBe('mock');
  await session().signIn('demo', account(1), true);
  expect(getApi().mode).toBe('mock');
  expect(apiFor('demo').mode).toBe('mock');
});

describe('a refusal that concerns the session', () => {
  const revoked = 'Oturumunuz kapatıldı. Lütfen yeniden giriş yapın.';
  test.each([
    [401, { error: { code: 'token_revoked', message: 'x' } }, { token: null, signOutReason: revoked }],
    [401, { message: 'Şifreniz değişti.' }, { token: null, signOutReason: 'Şifreniz değişti.' }],
    [403, { code: 'tenant_inactive', message: 'Kapalı.' }, { token: null, signOutReason: 'Kapalı.' }],
    [403, { code: 'başka', message: 'Olmaz.' }, { token: 'jeton-1', signOutReason: null, lock: null }],
    [
      426,
      { message: 'Güncelleyin.' },
      { token: 'jeton-1', lock: { code: 'upgrade_required', message: 'Güncelleyin.' } },
    ],
  ])('%s %j', async (status, body, expected) => {
    await signIn();
    server.answerJson(status, body);
    const signedOut = new Promise<void>((resolve) => whenSignedOut(resolve));
    const refused = getApi()
      .me()
      .catch((error) => expect(error).toMatchObject({ status }));
    await Promise.race([refused, signedOut]);
    expect(session()).toMatchObject(expected);
  });

  test('after a sign-out changes nothing', async () => {
    server.answerJson(426, {});
    await expect(getApi().me()).rejects.toMatchObject({ status: 426 });
    expect(session().lock).toBeNull();
  });
});

test('a client from before sign-in carries no token', async () => {
  await signIn();
  await apiFor(server.url).config();
  expect(server.last().headers.authorization).toBeUndefined();
  await getApi().config();
  expect(server.last().headers.authorization).toBe('Bearer jeton-1');
});

test('business operations are closed to personal accounts before any request', async () => {
  await signIn(account(1, 'personal'));
  const refusal = { status: 403, code: 'personal_account_forbidden' };
  await expect(getApi().reportsToday(null)).rejects.toMatchObject(refusal);
  expect(server.seen).toHaveLength(0);
  await getApi().conversations();
  expect(server.seen).toHaveLength(1);
});

test('a refusal by the server renews the account, once in 30 s', async () => {
  await signIn();
  const later = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 30_000);
  server.answerWith((response, { url }) => {
    const isMe = url.endsWith('/auth/me');
    response.statusCode = isMe ? 200 : 403;
    response.end(JSON.stringify(isMe ? account(1, 'personal') : { code: 'forbidden' }));
  });
  const { reportsToday } = getApi();
  await Promise.allSettled([reportsToday(null), reportsToday(null)]);
  while (!session().me?.account) await new Promise((resolve) => setTimeout(resolve, 5));
  expect(server.seen.filter(({ url }) => url.endsWith('/auth/me'))).toHaveLength(1);
  later.mockRestore();
});

test('the account is read again when some time has passed, and at once after a failure', async () => {
  await signIn();
  const asked = async () => {
    const before = server.seen.length;
    refreshMeSoon(60_000);
    await new Promise((resolve) => setTimeout(resolve, 50));
    return server.seen.length - before;
  };
  server.answerJson(200, account(1));
  await refreshMe();
  expect(await asked()).toBe(0);
  const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 60_000);
  server.answerJson(422, {});
  expect([await asked(), await asked()]).toEqual([1, 1]);
  server.answerJson(200, account(1));
  expect([await asked(), await asked()]).toEqual([1, 0]);
  now.mockRestore();
});

test.each([
  ['account', () => signIn(account(2))],
  ['tenant', async () => session().setTenantOverride(9)],
])('an answer about an earlier %s is not stored', async (_, change) => {
  await signIn();
  server.answerWith(async (response) => {
    await change();
    response.end(JSON.stringify(account(5)));
  });
  await refreshMe();
  expect(session().me?.user.id).not.toBe(5);

  server.answerJson(200, account(6));
  await refreshMe();
  expect(session().me?.user.id).toBe(6);
});

/*
 * Checks that signing out ends on the phone within the time limit whatever the server does.
 * `fetch` is replaced, so the real API layer runs and its requests can be looked at. The first
 * test uses fake timers for the limit, the second goes back to real ones.
 */
import { getApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { signOut } from './signOut';

test('a silent server holds nobody, and hears of the sign-out when it speaks again', async () => {
  jest.useFakeTimers();
  let answer = () => {};
  const send = jest.fn<Promise<unknown>, [string, RequestInit]>(
    () =>
      new Promise((resolve) => (answer = () => resolve({ status: 200, headers: new Map(), text: async () => '{}' }))),
  );
  globalThis.fetch = send as never;
  useSession.setState({ ready: true, token: 'eski', demo: false, server: 'https://kafe.example' });

  const signedOut = signOut();
  // The limit is 5000 ms: at 4900 the session still stands, at 5100 it is gone.
  await jest.advanceTimersByTimeAsync(4900);
  expect(useSession.getState().token).toBe('eski');
  await jest.advanceTimersByTimeAsync(200);
  await signedOut;
  expect(useSession.getState().token).toBeNull();

  // The sign-out went on without this answer. Once it comes, the logout request follows, still
  // carrying the old token although the store holds none.
  answer();
  await jest.advanceTimersByTimeAsync(0);
  const [address, request] = send.mock.lastCall!;
  expect(address).toMatch(/auth\/logout$/);
  expect(request.headers).toMatchObject({ Authorization: 'Bearer eski' });
});

test('who signs out is not told that the session has ended', async () => {
  jest.useRealTimers();
  const text = async () => '{"message":"Oturum kapalı.","code":"token_revoked"}';
  globalThis.fetch = jest.fn(async () => ({ status: 401, headers: new Map(), text })) as never;
  useSession.setState({ ready: true, token: 'yeni', demo: false, server: 'https://kafe.example', signOutReason: null });
  // `signOut` gives the session up before its first wait, so the refused `me()` below comes too
  // late to set a reason.
  const signedOut = signOut();
  // The server has ended it, and the long poll hears so first.
  getApi()
    .me()
    .catch(() => {});
  await signedOut;
  expect(useSession.getState()).toMatchObject({ token: null, signOutReason: null });
});

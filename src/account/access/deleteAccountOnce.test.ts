/*
 * Checks what becomes of the session when the request to delete an account gets no answer. `fetch`
 * is replaced by a queue of prepared answers, where `null` or an exhausted queue means no line.
 * Each case looks first at how `deleteAccountOnce` settles, then ends the session with a refusal
 * and compares the reason stored for the sign-out. That reason shows whether the account was still
 * taken for deleted.
 */
import { getApi } from '@/api/apiFactory';
import { useSession, whenSignedOut } from '@/api/sessionStore';
import { deleteAccountOnce } from './deleteAccountOnce';

const answer = (status: number, body: object) => ({
  status,
  headers: new Map(),
  // Builds the text anew on each call, so one answer object can be served several times, as
  // `account` is in the last case.
  text: async () => JSON.stringify(body),
});
const refusal = answer(401, { message: 'x', code: 'token_revoked' });
const account = answer(200, { user: { id: 1, name: 'Deniz' } });

async function endRefused(): Promise<string | null> {
  globalThis.fetch = jest.fn(async () => refusal) as never;
  // Listens before the request goes out, so that the sign-out cannot be missed.
  const ended = new Promise<void>(whenSignedOut);
  // Nobody hears of an answer that ends the session.
  void getApi().me();
  await ended;
  return useSession.getState().signOutReason;
}

/**
 * The same text that `deleteAccountOnce` hands to `giveUpSession`. Finding it as the reason means
 * that the session was not taken back.
 */
const DELETED = 'Hesabın silindi.';
const ENDED = 'Oturumunuz kapatıldı. Lütfen yeniden giriş yapın.';

test.each([
  ['nothing more is heard', [], 0, DELETED],
  ['the server refuses the session', [refusal], null, DELETED],
  ['the password is wrong', [answer(422, { code: 'invalid_password' })], 422, ENDED],
  ['the server still knows the account', [null, null, account], 0, ENDED],
  ['the server still knows it once the line is back', [null, null, null, account, account], 0, ENDED],
])('an account whose deletion got no answer, and then %s', async (_, answers, failure, reason) => {
  useSession.setState({
    ready: true,
    token: 'jeton',
    demo: false,
    server: 'https://kafe.example',
    signOutReason: null,
  });
  // The leading `null` leaves the first attempt unanswered in every case. With `[refusal]` the
  // queue is `[null, refusal]`: the second attempt gets the 401, which then counts as success, so
  // `outcome` is `null`.
  const queue = [null, ...answers];
  globalThis.fetch = jest.fn(async () => {
    const next = queue.shift();
    if (!next) throw new TypeError('Failed to fetch');
    return next;
  }) as never;
  // Turns both endings into a value: `null` for success, otherwise the error's status, which is 0
  // when no answer came.
  const outcome = deleteAccountOnce('şifre').then(
    () => null,
    ({ status }) => status,
  );
  await expect(outcome).resolves.toBe(failure);
  // What else the phone asks for.
  if (queue.length) await getApi().me();
  // The check whether the account still exists runs unawaited after the failure, so it needs a
  // moment to take the session back.
  await new Promise((settled) => setTimeout(settled, 20));
  expect(await endRefused()).toBe(reason);
});

test('an account is not deleted for somebody who has turned away while there was no line', async () => {
  jest.useFakeTimers();
  globalThis.fetch = jest.fn(async () => {
    throw new TypeError('Failed to fetch');
  }) as never;
  let isHere = true;
  const outcome = deleteAccountOnce('şifre', () => isHere).catch(({ status }) => status);
  await jest.advanceTimersByTimeAsync(500);
  // Half a second in, the first attempt has failed. The ten seconds that follow would leave room
  // for another one, which `isHere` must now prevent.
  isHere = false;
  await jest.advanceTimersByTimeAsync(10_000);
  jest.useRealTimers();
  expect(await outcome).toBe(0);
  const methods = jest.mocked(globalThis.fetch).mock.calls.map(([, init]) => init?.method);
  // Only deletions are counted, since the check for a living account may also call `fetch`.
  expect(methods.filter((method) => method === 'DELETE')).toHaveLength(1);
});

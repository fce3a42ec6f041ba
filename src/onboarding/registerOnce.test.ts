import type { Api } from '@/api/api';
import { ApiError } from '@/api/errors';
import { registerOnce } from './registerOnce';

const input = { email: 'elif@mirelo.test', password: 'gizli-Soz1', username: 'elif' };
const refusedFor = (...fields: string[]) =>
  new ApiError('Alınmış.', 422, 'validation_failed', Object.fromEntries(fields.map((field) => [field, ['Alınmış.']])));
const wrongPassword = new ApiError('Şifre hatalı.', 401);

/** What comes of it, and how often it was tried to sign in. */
async function open(refusal: ApiError, signedIn: unknown) {
  const login = jest.fn(async () => {
    if (signedIn instanceof Error) throw signedIn;
    return signedIn;
  });
  const api = { register: () => Promise.reject(refusal), login } as unknown as Api;
  const result = await registerOnce(api, 'x', input as never, {} as never).catch((error) => error);
  return [result, login.mock.calls.length];
}

test('an account that was opened by a request sent twice is signed in to, and nobody else’s', async () => {
  const mine = { kind: 'ok' };
  const both = refusedFor('username', 'email');
  expect(await open(both, mine)).toEqual([mine, 1]);
  expect(await open(both, wrongPassword)).toEqual([both, 1]);
  expect(await open(both, { kind: '2fa' })).toEqual([both, 1]);
  const older = refusedFor('email');
  expect(await open(older, mine)).toEqual([older, 0]);
});

import { getApi } from '@/api/apiFactory';
import { useSession, whenSignedOut } from '@/api/sessionStore';
import { deleteAccountOnce } from './deleteAccountOnce';

const refusal = { status: 401, headers: new Map(), text: async () => '{"message":"x","code":"token_revoked"}' };
const account = { status: 200, headers: new Map(), text: async () => '{"user":{"id":1,"name":"Ece"}}' };

async function endRefused(): Promise<string | null> {
  globalThis.fetch = jest.fn(async () => refusal) as never;
  const ended = new Promise<void>(whenSignedOut);
  // Nobody hears of an answer that ends the session.
  void getApi().me();
  await ended;
  return useSession.getState().signOutReason;
}

test.each([
  ['is gone for good once the session is refused', [], 'Hesabın silindi.'],
  ['is still there when the server knows it', [account], 'Oturumunuz kapatıldı. Lütfen yeniden giriş yapın.'],
])('an account whose deletion got no answer %s', async (_, looks, reason) => {
  useSession.setState({
    ready: true,
    token: 'jeton',
    demo: false,
    server: 'https://kafe.example',
    signOutReason: null,
  });
  globalThis.fetch = jest.fn(async (_address: string, { method }: RequestInit) => {
    const answer = method === 'GET' && looks[0];
    if (!answer) throw new TypeError('Failed to fetch');
    return answer;
  }) as never;
  await expect(deleteAccountOnce('şifre')).rejects.toMatchObject({ status: 0 });
  expect(await endRefused()).toBe(reason);
});

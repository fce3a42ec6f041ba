import type { Api } from '@/api/api';
import { provideDemoApi, provideDemoLoader } from '@/api/apiFactory';
import type { Me } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';
import { enterDemo } from './openSession';

test('a demo that loads slowly does not take the place of the account signed in to meanwhile', async () => {
  const account = (id: number) => ({ user: { id } }) as Me;
  provideDemoApi(() => ({ login: async () => ({ kind: 'ok', token: 'demo', me: account(1) }) }) as unknown as Api);
  await enterDemo();
  expect(useSession.getState()).toMatchObject({ token: 'demo', demo: true });
  await useSession.getState().signOut();

  let loaded = () => {};
  provideDemoLoader(() => new Promise((resolve) => (loaded = resolve)));
  const entering = enterDemo();
  await useSession.getState().signIn('own', account(2));
  loaded();
  await entering;
  expect(useSession.getState()).toMatchObject({ token: 'own', me: account(2), demo: false });
});

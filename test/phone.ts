import type { Me } from '@/api/records/session';
import type { TestServer } from './server/testServer';
import type { Account } from './server/world';

/**
 * One person's app without its screens: stores, cache and engine of its own, signed in on the test server. `loadMore`
 * requires what else the test looks at.
 */
export function startPhone<More extends object = object>(
  server: TestServer,
  account: Account,
  loadMore = () => ({}) as More,
) {
  const token = server.signIn(account);
  let modules!: ReturnType<typeof loadModules> & More;
  jest.isolateModules(() => {
    modules = { ...loadModules(), ...loadMore() };
  });
  const { useSession, useThreads, realtime, queryClient } = modules;
  const me = { user: { id: account.id, name: account.name }, account: { type: 'business' } } as Me;
  useSession.setState({ server: server.url, token, me, ready: true });

  let leave = () => {};
  const isMine = ({ headers }: { headers: { authorization?: string } }) => headers.authorization === `Bearer ${token}`;
  return {
    ...modules,
    account,
    messages: (conversation: number) => useThreads.getState().threads[conversation]?.messages ?? [],
    /** The requests of this phone that the server has answered, or at least worked on. */
    requests: (path: string) => server.log.filter((one) => isMine(one) && one.path === path && one.status !== 0),

    /** What the thread screen does when it opens. */
    async open(conversation: number): Promise<void> {
      realtime.start();
      leave = realtime.claim(conversation);
      await useThreads.getState().load(conversation);
    },

    switchOff(): void {
      leave();
      realtime.stop();
      useSession.setState({ token: null });
      queryClient.clear();
    },
  };
}

export type Phone = ReturnType<typeof startPhone>;

// Required, not imported: each phone gets modules of its own.
const loadModules = () => ({
  ...(require('@/api/sessionStore') as typeof import('@/api/sessionStore')),
  ...(require('@/api/serverCache') as typeof import('@/api/serverCache')),
  ...(require('@/chat/engine/conversations/conversationList') as typeof import('@/chat/engine/conversations/conversationList')),
  ...(require('@/chat/engine/threads/threads') as typeof import('@/chat/engine/threads/threads')),
  ...(require('@/chat/engine/realtime/realtime') as typeof import('@/chat/engine/realtime/realtime')),
});

/** Waits until something is so, and fails with the last difference when it never is. */
export async function eventually(check: () => void, limitMs = 15_000): Promise<void> {
  const end = Date.now() + limitMs;
  for (;;) {
    try {
      check();
      return;
    } catch (error) {
      if (Date.now() > end) throw error;
      await new Promise((wake) => setTimeout(wake, 20));
    }
  }
}

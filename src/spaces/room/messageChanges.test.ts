import { act, renderHook } from '@testing-library/react';
import type { SpaceMessage } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useReactions } from './messageChanges';

const mockReact = jest.fn(() => new Promise(() => {}));
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ spaces: { react: mockReact } }) }));

test('a reaction that still waited when its writer signed out can be given by the next one', async () => {
  const message = { id: 9, reactions: [] } as unknown as SpaceMessage;
  const open = () => renderHook(() => useReactions({ roomId: 4, root: null }));
  useSession.setState({ token: 'ilk' });
  const first = open();
  await act(async () => {
    first.result.current(message, '👍');
    first.result.current(message, '❤️');
  });
  first.unmount();
  await useSession.getState().signOut();
  queryClient.getMutationCache().clear();

  useSession.setState({ token: 'ikinci' });
  const next = open();
  await act(async () => next.result.current(message, '❤️'));
  expect(mockReact.mock.calls).toEqual([
    [9, '👍'],
    [9, '❤️'],
  ]);
});

import type { ConversationDetail, ScheduledMessage } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import { showScheduled } from './scheduledChanges';

const planned = (id: number, conversation_id = 7): ScheduledMessage => ({
  id,
  conversation_id,
  body: 'Vardiya listesi',
  send_at: '2030-01-01T09:00:00Z',
  silent: false,
  status: 'pending',
  error: null,
});
const cancelled = (now: ScheduledMessage): ScheduledMessage => ({ ...now, status: 'cancelled' });
const states = (conversationId: number | null) =>
  queryClient.getQueryData<ScheduledMessage[]>(chatKeys.scheduled(conversationId))?.map(({ status }) => status);
const waiting = () => useThreads.getState().threads[7]?.detail?.scheduled_count;

test('two changes in a row both last, also when an older list arrives in between', async () => {
  queryClient.setQueryData(chatKeys.scheduled(7), [planned(1), planned(2)]);
  queryClient.setQueryData(chatKeys.scheduled(null), [planned(1), planned(2), planned(3, 8)]);
  useThreads.setState({ threads: { 7: { ...emptyThread, detail: { scheduled_count: 2 } as ConversationDetail } } });
  let arrive = () => {};
  const older = queryClient.fetchQuery({
    queryKey: chatKeys.scheduled(7),
    queryFn: () =>
      new Promise<ScheduledMessage[]>((resolve) => {
        arrive = () => resolve([planned(1), planned(2)]);
      }),
  });
  older.catch(() => {});

  showScheduled(7, 1, cancelled);
  arrive();
  await new Promise((done) => setTimeout(done, 5));
  expect([states(7), waiting()]).toEqual([['cancelled', 'pending'], 1]);

  showScheduled(7, 2, cancelled);
  expect([states(7), waiting()]).toEqual([['cancelled', 'cancelled'], 0]);
  expect(states(null)).toEqual(['cancelled', 'cancelled', 'pending']);

  showScheduled(null, 3, cancelled);
  expect(waiting()).toBe(0);
  expect(useThreads.getState().threads[8]).toBeUndefined();
});

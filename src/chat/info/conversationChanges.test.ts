/*
 * Tests changes whose request gets no answer although the server may have carried them out. The
 * first drives useConversationChange through a hook and checks the places where a conversation is
 * kept; the second calls leaveOnce twice in a row. The API is a set of mocks, while the query
 * cache and the stores are real.
 */
import { conversation } from '@test/chatFixtures';
import { act, renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import type { ConversationDetail } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import { useToast } from '@/services/toastStore';
import { showDetail, useConversationChange } from './conversationChanges';
import { leaveOnce } from './leaveOnce';

const ROOM = 5;
/**
 * Jest lifts the mock call below above the imports and lets its factory refer to outer variables
 * only if their names begin with "mock". The object is read when getApi is called, by which time
 * it exists.
 */
const mockApi = { conversation: jest.fn(), conversations: jest.fn(), leave: jest.fn(), removeMember: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => mockApi }));

/**
 * Status 0 with the code 'timeout' plays the request that was never answered.
 */
const silence = new ApiError('Sunucu yanıt vermedi.', 0, 'timeout');
const detail = (...ids: number[]) => ({ id: ROOM, members: ids.map((id) => ({ id })) }) as ConversationDetail;

test('a member whose removal got no answer leaves the page, as removed, when the server has removed them', async () => {
  // The conversation is kept in the query cache and in the thread store. Both start with two
  // members, so the test notices if only one of them is updated.
  queryClient.setQueryData(chatKeys.conversation(ROOM), detail(1, 2));
  useThreads.setState({ threads: { [ROOM]: { ...emptyThread, detail: detail(1, 2) } } });
  mockApi.conversations.mockResolvedValue({ conversations: [conversation(ROOM)] });
  mockApi.conversation.mockResolvedValue(detail(1));
  mockApi.removeMember.mockRejectedValue(silence);
  const { result } = renderHook(() =>
    useConversationChange(ROOM, {
      send: () => mockApi.removeMember(ROOM, 2),
      // Judges the conversation as fetched after the silence: one member left means that the
      // removal did happen, so done runs and no error is shown.
      isDone: ({ members }) => members.length === 1,
      done: (changed: ConversationDetail) => showDetail(ROOM, changed),
    }),
  );
  await act(async () => {
    result.current.run();
    // The check after the failure runs on its own, so the test waits 20 ms within act for it to
    // finish.
    await new Promise((done) => setTimeout(done, 20));
  });
  expect(useToast.getState().current).toBeNull();
  expect(queryClient.getQueryData(chatKeys.conversation(ROOM))).toEqual(detail(1));
  expect(useThreads.getState().threads[ROOM]?.detail).toEqual(detail(1));
});

test('whoever the server no longer lets in has left, though no answer came', async () => {
  mockApi.leave.mockRejectedValue(silence);
  // The first look still finds the user inside, so the first attempt passes the silence on. From
  // then on the answer is 404, which counts as having left, and the second attempt succeeds
  // without sending another request to leave.
  mockApi.conversation.mockResolvedValueOnce(detail(1)).mockRejectedValue(new ApiError('Yok.', 404));
  await expect(leaveOnce(ROOM)).rejects.toBe(silence);
  await expect(leaveOnce(ROOM)).resolves.toBe('left');
  expect(mockApi.leave).toHaveBeenCalledTimes(1);
});

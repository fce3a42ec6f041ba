/*
 * Checks that a comment is lost neither to a stale answer nor to a failed sending. The real
 * queryClient is used and only the API is mocked. The promises hand their resolve or reject
 * function to the test, which thereby decides in which order the answers arrive.
 */
import { QueryObserver } from '@tanstack/react-query';
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react';
import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { MaterialRequest, MaterialRequestEvent } from '@/api/records/operations';
import { queryClient } from '@/api/serverCache';
import { bizKeys } from '../../core/bizKeys';
import { CommentComposer } from './CommentComposer';
import { useComment } from './useComment';

jest.mock('@/api/apiFactory', () => ({ getApi: jest.fn() }));
jest.mock('expo-router', () => ({ usePreventRemove: () => () => {} }));

/**
 * Has to equal the key that useComment builds from the request id and the session's
 * tenantOverride, or the test would look at another cache entry.
 */
const key = bizKeys.materialRequest(7, null);
const event = (id: number, note: string) => ({ id, type: 'comment', note, user: 'Ayşe' }) as MaterialRequestEvent;
const request = (...timeline: MaterialRequestEvent[]) => ({ id: 7, timeline }) as MaterialRequest;
const notes = () => queryClient.getQueryData<MaterialRequest>(key)?.timeline.map(({ note }) => note);

test('a comment stays when a look at the request that began before it was saved answers last', async () => {
  // Collects one resolver per fetch, so that an early look can be answered late.
  const looks: ((answer: MaterialRequest) => void)[] = [];
  const look = () => new Promise<MaterialRequest>((resolve) => looks.push(resolve));
  let save!: (answer: MaterialRequestEvent) => void;
  const commentMaterialRequest = () => new Promise((resolve) => (save = resolve));
  jest.mocked(getApi).mockReturnValue({ commentMaterialRequest } as never);
  const held = request(event(1, 'Acil'));
  queryClient.setQueryData(key, held);
  const { result } = renderHook(() => useComment({ request: held, reload: async () => {}, onFailed: () => {} }));

  await act(async () => result.current.send('Yolda mı?'));
  // Subscribing with staleTime 0 starts a fetch at once. It begins after the comment was sent but
  // before it is saved, so its answer knows only event 1.
  const leave = new QueryObserver(queryClient, { queryKey: key, queryFn: look, staleTime: 0 }).subscribe(() => {});
  await act(async () => save(event(2, 'Yolda mı?')));
  // The old look now answers without the comment. The expected list still has it on top, and once
  // only: the placeholder is gone.
  await act(async () => looks[0]!(held));
  leave();
  expect(notes()).toEqual(['Yolda mı?', 'Acil']);
});

test('a comment that fails after its screen was left is there again when the screen comes back', async () => {
  let fail!: (error: Error) => void;
  const commentMaterialRequest = () => new Promise((_, reject) => (fail = reject));
  jest.mocked(getApi).mockReturnValue({ commentMaterialRequest } as never);
  const composer = () => render(<CommentComposer request={request()} reload={async () => {}} />);
  const { unmount } = composer();
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'Yolda mı?' } });
  await act(async () => fireEvent.click(screen.getByRole('button')));
  // The box empties on sending, before any answer. The text found after the second render can thus
  // only have come back through the failure, which arrived while no composer was mounted.
  expect(screen.getByRole('textbox')).toHaveProperty('value', '');
  unmount();
  await act(async () => fail(new ApiError('Kapalı', 422)));
  composer();
  expect(screen.getByRole('textbox')).toHaveProperty('value', 'Yolda mı?');
});

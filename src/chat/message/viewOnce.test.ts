/*
 * Tests opening a one-time photo against the real stores, with only the request replaced. Each
 * test settles that request by hand, so it can act while the photo is still being asked for.
 */
import { message } from '@test/chatFixtures';
import { ApiError } from '@/api/errors';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import { useToast } from '@/services/toastStore';
import { canOpenOnce, openOnce, useViewOnce } from './viewOnce';

const mockApi = { openViewOnce: jest.fn() };
jest.mock('@/api/apiFactory', () => ({
  ...jest.requireActual('@/api/errors'),
  // A function, so mockApi is read only when openOnce asks for it; Jest moves this mock above the
  // imports.
  getApi: () => mockApi,
}));

const photo = message(9, { type: 'image', view_once: { opened: false, can_open: true } });
const stored = () => useThreads.getState().threads[5]!.messages[0]!;
let answer: { resolve: (value: { url: string; expires_in: number }) => void; reject: (error: Error) => void };

// The stores outlive a test, so both are set back here.
beforeEach(() => {
  useThreads.setState({ threads: { 5: { ...emptyThread, status: 'ready', messages: [photo] } } });
  useViewOnce.setState({ opening: null, url: null });
  // mockReset also drops the implementation, which is why it is given anew.
  mockApi.openViewOnce.mockReset().mockImplementation(
    () =>
      new Promise((resolve, reject) => {
        answer = { resolve, reject };
      }),
  );
});

test('one tap opens the photo once, and the message keeps what happened to it meanwhile', async () => {
  // Not awaited: openOnce marks the message as opening before its first await, so the second call
  // returns at once without a request.
  const opening = openOnce(photo);
  await openOnce(photo);
  expect(mockApi.openViewOnce).toHaveBeenCalledTimes(1);
  const reactions = [{ e: '👍', n: 1, me: false }];
  // This reaction arrives during the request and must survive the update that marks the photo as
  // opened.
  useThreads.getState().upsert(5, { ...photo, reactions });
  answer.resolve({ url: '/once', expires_in: 60 });
  await opening;
  expect(useViewOnce.getState()).toEqual({ opening: null, url: '/once' });
  expect(stored()).toMatchObject({ reactions, view_once: { opened: true, can_open: false } });
  expect(canOpenOnce(stored(), false)).toBe(false);
});

// The failure leaves view_once untouched and clears opening, so a new attempt is possible.
test('a refusal is told, and the message can be tried again', async () => {
  const opening = openOnce(photo);
  answer.reject(new ApiError('Fotoğraf başka cihazda açıldı.', 410, 'gone'));
  await opening;
  expect(useToast.getState().current).toMatchObject({ title: 'Açılamadı', body: 'Fotoğraf başka cihazda açıldı.' });
  expect(useViewOnce.getState()).toEqual({ opening: null, url: null });
  expect(canOpenOnce(stored(), false)).toBe(true);
});

test('the sender never opens the own photo', () => {
  expect(canOpenOnce(photo, true)).toBe(false);
});

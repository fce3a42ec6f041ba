/*
 * Tests what happens when topics are switched faster than the server answers. A fake API holds
 * each request until the test answers or rejects it, and keeps the server's settings in `saved`;
 * what the screen would show is read from the query cache. Each test starts with both topics on
 * and no request waiting.
 */
import * as apiFactory from '@/api/apiFactory';
import type { NotificationSettings, NotificationSettingsChanges } from '@/api/records/business';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useToast } from '@/services/toastStore';
import { chooseTopic, topicsKey } from './topicChoices';

const topic = (key: string) => ({
  key,
  label: key,
  description: '',
  available: true,
  push: true,
  inbox: true,
  inbox_supported: true,
});

/** The server's state, and the requests that wait for their answer. */
let saved: NotificationSettings;
let waiting: { changes: NotificationSettingsChanges; answer(): void; fail(): void }[];

beforeEach(() => {
  saved = { categories: [topic('messages'), topic('stock')], updated_at: null };
  waiting = [];
  // The cache has to hold the settings beforehand, since a choice changes held settings and
  // doesn't create them.
  queryClient.setQueryData(topicsKey(null), saved);
  useSession.setState({ token: 'a', tenantOverride: null });
  const updateNotificationSettings = (changes: NotificationSettingsChanges) =>
    new Promise<NotificationSettings>((resolve, reject) => {
      // The changes are merged when the answer is given, not when the request comes in, so each
      // reply includes what was answered before it. A topic the request doesn't name spreads
      // undefined and stays as it was.
      const answer = () => {
        const categories = saved.categories.map((one) => ({ ...one, ...changes.categories[one.key] }));
        saved = { categories, updated_at: '2026-01-01T00:00:00Z' };
        resolve(saved);
      };
      waiting.push({ changes, answer, fail: () => reject(new Error('Bağlantı yok')) });
    });
  jest.spyOn(apiFactory, 'getApi').mockReturnValue({ updateNotificationSettings } as never);
});

const settle = () => new Promise((done) => setTimeout(done, 5));
const answerAll = async () => {
  // An answer can let the next request go out, so the queue is looked at again after each pause
  // until nothing more arrives.
  for (let request = waiting.shift(); request; request = waiting.shift()) {
    request.answer();
    await settle();
  }
};
/** Telephone notices, as the screen shows them. */
const shown = () => queryClient.getQueryData<NotificationSettings>(topicsKey(null))!.categories.map(({ push }) => push);

test('a switch that is turned again and again ends as it was left', async () => {
  for (const value of [false, true, false]) void chooseTopic('stock', 'push', value);
  void chooseTopic('messages', 'push', false);
  // Both are off before any answer has come. The order is that of `saved`: messages, then stock.
  expect(shown()).toEqual([false, false]);
  // Four choices were made across two topics, yet one request is out; the rest wait in their
  // shared line.
  expect(waiting).toHaveLength(1);
  await answerAll();
  expect(shown()).toEqual([false, false]);
  expect(saved.categories.map(({ push }) => push)).toEqual([false, false]);
});

test('a choice that fails takes back itself only', async () => {
  void chooseTopic('stock', 'push', false);
  void chooseTopic('messages', 'push', false);
  waiting.shift()!.fail();
  await settle();
  expect(useToast.getState().current).toMatchObject({ title: 'Kaydedilemedi', body: 'Bağlantı yok' });
  // Stock is on again, while messages stays off although its own request is still open.
  expect(shown()).toEqual([false, true]);
  await answerAll();
  expect(shown()).toEqual([false, true]);
});

test('what waits for its turn is not sent for the next business', async () => {
  void chooseTopic('stock', 'push', false);
  void chooseTopic('messages', 'push', false);
  // The business changes while the first request is open. The second choice is then dropped, and
  // the late answer writes nothing under the new business's key.
  useSession.setState({ tenantOverride: 8 });
  waiting.shift()!.answer();
  await settle();
  expect(waiting).toEqual([]);
  expect(queryClient.getQueryData(topicsKey(8))).toBeUndefined();
});

import { ApiError } from '@/api/errors';
import type { ConversationSummary } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useToast } from '@/services/toastStore';
import { type ActionSheetSpec, actionSheet } from '@/ui/actionSheets';
import { chatKeys } from '../chatKeys';
import {
  mute,
  showChatMenu,
  showMuteSheet,
  showSoundSheet,
  toggleArchive,
  togglePin,
  toggleRead,
} from './chatListActions';
import { CONV_KEY, findConversation, patchConversation, useChatCounts } from './conversationList';

const mockApi = { prefs: jest.fn(), markRead: jest.fn(), mute: jest.fn(), conversations: jest.fn() };
jest.mock('@/api/apiFactory', () => ({
  getApi: () => jest.requireActual('@/api/sessionGuard').withinSession(mockApi),
  errorMessage: jest.requireActual('@/api/errors').errorMessage,
}));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const row = (id: number, changes: Partial<ConversationSummary> = {}) =>
  ({
    id,
    kind: 'group',
    title: `Sohbet ${id}`,
    unread: 0,
    muted: false,
    last_at: `2026-05-0${id}`,
    ...changes,
  }) as ConversationSummary;

const settle = () => new Promise((wake) => setTimeout(wake));
let sheet: ActionSheetSpec;
const labels = () => sheet.options.map(({ label }) => label);
const order = () => queryClient.getQueryData<{ list: ConversationSummary[] }>(CONV_KEY)?.list.map(({ id }) => id);

beforeEach(() => {
  for (const operation of Object.values(mockApi)) operation.mockReset();
  mockApi.conversations.mockRejectedValue(new ApiError('Yok', 0));
  queryClient.setQueryData(CONV_KEY, { list: [row(2), row(1)] });
  jest.spyOn(actionSheet, 'show').mockImplementation((spec) => {
    sheet = spec;
  });
});

afterAll(() => queryClient.clear());

test('a pinned conversation moves up at once, and back when the server refuses', async () => {
  let refuse = (_error: Error) => {};
  mockApi.prefs.mockReturnValue(
    new Promise((_resolve, reject) => {
      refuse = reject;
    }),
  );
  const pinning = togglePin(row(1));
  expect(order()).toEqual([1, 2]);
  refuse(new ApiError('En fazla 5 sohbet sabitlenebilir.', 422));
  await pinning;
  expect(order()).toEqual([2, 1]);
  expect(useToast.getState().current).toMatchObject({
    kind: 'error',
    title: 'Yapılamadı',
    body: 'En fazla 5 sohbet sabitlenebilir.',
  });
});

test('a change whose answer got lost is asked for once more', async () => {
  mockApi.prefs
    .mockRejectedValueOnce(new ApiError('Bağlantı yok.', 0, 'network'))
    .mockResolvedValue({ conversation: row(1, { pinned: true }), total: 0 });
  await togglePin(row(1));
  expect(findConversation(1)?.pinned).toBe(true);
  expect(useToast.getState().current?.title).toBe('Sohbet sabitlendi');
});

test('after a failed change the list is fetched whole, whatever the phone knew of it', async () => {
  queryClient.setQueryData(CONV_KEY, { list: [row(2), row(1, { unread: 3 })], fp: 'a' });
  useChatCounts.getState().set({ total: 3 });
  mockApi.conversations.mockImplementation(async (fp) =>
    fp === 'a'
      ? { conversations: [], unchanged: true, fp, total: 3 }
      : { conversations: [row(2), row(1, { unread: 3 })], fp: 'a', total: 3 },
  );
  const refusal = new ApiError('Sunucuda bir sorun oluştu.', 500);
  mockApi.markRead.mockRejectedValue(refusal);
  await toggleRead(row(1, { unread: 3 }));
  expect(findConversation(1)?.unread).toBe(3);

  mockApi.mute.mockRejectedValue(refusal);
  mockApi.conversations.mockResolvedValue({ conversations: [row(2), row(1, { unread: 4 })], fp: 'b', total: 4 });
  await mute(findConversation(1)!, 'forever');
  await settle();
  expect(findConversation(1)).toMatchObject({ muted: false, unread: 4 });
});

test('of two quick choices the last one holds, and another setting waits for its turn', async () => {
  const answers: ((pinned: boolean) => void)[] = [];
  mockApi.prefs.mockImplementation(
    () => new Promise((resolve) => answers.push((pinned) => resolve({ conversation: row(1, { pinned }), total: 0 }))),
  );
  for (const pinned of [false, true]) void togglePin(row(1, { pinned }));
  void toggleArchive(row(1));
  expect(findConversation(1)).toMatchObject({ pinned: false, user_archived: true });
  for (const pinned of [true, false, false]) {
    await settle();
    answers.shift()!(pinned);
    await settle();
    expect(findConversation(1)).toMatchObject({ pinned: false });
  }
  expect(mockApi.prefs.mock.calls.map(([, change]) => change)).toEqual([
    { pinned: true },
    { archived: true },
    { pinned: false },
  ]);
});

test('the server’s setting and total take the place of the guess, and a message that has come meanwhile stays', async () => {
  mockApi.prefs.mockImplementation(async () => {
    patchConversation(1, (now) => ({ ...now, unread: 2 }));
    return { conversation: row(1, { pinned: true, pinned_at: '2026-05-02', unread: 1 }), total: 4 };
  });
  await togglePin(row(1));
  expect(findConversation(1)).toMatchObject({ pinned: true, pinned_at: '2026-05-02', unread: 2 });
  expect(useChatCounts.getState().total).toBe(4);
  expect(useToast.getState().current?.title).toBe('Sohbet sabitlendi');
});

test('reading clears the count at once and takes back only a mark that was set', async () => {
  const unread = row(1, { unread: 3, unread_mentions: 1 });
  queryClient.setQueryData(CONV_KEY, { list: [unread] });
  mockApi.markRead.mockRejectedValue(new ApiError('Yok', 0));
  await toggleRead(unread);
  expect(findConversation(1)).toMatchObject({ unread: 0, unread_mentions: 0 });
  expect(mockApi.prefs).not.toHaveBeenCalled();

  mockApi.prefs.mockResolvedValue({ conversation: row(1), total: 0 });
  await toggleRead(row(1, { marked_unread: true }));
  await toggleRead(row(1));
  expect(mockApi.prefs.mock.calls).toEqual([
    [1, { marked_unread: false }],
    [1, { marked_unread: true }],
  ]);
});

test('a mute tells how long it lasts', async () => {
  mockApi.mute.mockResolvedValue({ muted: true, muted_until: '2030-01-01T00:00:00Z', total: 1 });
  queryClient.setQueryData(chatKeys.conversation(1), { title: 'Sohbet 1', muted: false });
  await mute(row(1), '8h');
  expect(findConversation(1)?.muted_until).toBe('2030-01-01T00:00:00Z');
  expect(queryClient.getQueryData(chatKeys.conversation(1))).toMatchObject({ title: 'Sohbet 1', muted: true });
  expect(useToast.getState().current?.body).toBe('8 saat boyunca bildirim gelmez.');
  await mute(row(1), 'forever');
  expect(useToast.getState().current?.body).toBe('Siz açana kadar bildirim gelmez. Bahsetmeler yine bildirilir.');
});

test('an answer that comes after sign-out changes nothing', async () => {
  useSession.setState({ token: 'bir' });
  mockApi.prefs.mockImplementation(async () => {
    useSession.setState({ token: null });
    queryClient.setQueryData(CONV_KEY, { list: [row(1, { title: 'Başka hesap' })] });
    return { conversation: row(1), total: 9 };
  });
  void togglePin(row(1));
  await settle();
  expect(findConversation(1)?.title).toBe('Başka hesap');
  expect(useChatCounts.getState().total).toBe(0);
});

test('the menu offers what the conversation, the user and the server allow', () => {
  const all = { pro: true, platform: false, sounds: ['default', 'bell', 'yeni'] };
  showChatMenu(row(1, { unread: 1, pinned: true, muted: true, muted_until: '2020-01-01T00:00:00Z' }), all);
  expect(labels()).toEqual([
    'Sabitlemeyi kaldır',
    'Okundu olarak işaretle',
    'Sessize al…',
    'Bildirim sesi',
    'Arşivle',
    'Klasöre ekle…',
  ]);
  showChatMenu(row(1, { kind: 'self' }), { ...all, platform: true });
  expect([sheet.title, labels()]).toEqual(['Kendime not', ['Okunmadı olarak işaretle']]);
  showChatMenu(row(1, { muted: true }), { ...all, pro: false });
  expect(labels()).toEqual(['Sesi aç']);
  showSoundSheet(row(1, { sound: 'bell' }), all.sounds);
  expect(labels()).toEqual(['Genel ayar', 'Zil', 'yeni']);
  expect(sheet.options.map(({ chosen }) => chosen)).toEqual([false, true, false]);
  showMuteSheet(row(1), true);
  expect(labels()).toEqual(['1 saat', '8 saat', '1 hafta', 'Ben açana kadar']);
});

import { message } from '@test/chatFixtures';
import { ApiError } from '@/api/errors';
import type { Message } from '@/api/records/chat';
import { endSession } from '@/api/sessionGuard';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import { useToast } from '@/services/toastStore';
import { ComposerDraft } from './composerDraft';

const mockApi = {
  typing: jest.fn(),
  send: jest.fn(),
  edit: jest.fn(),
  messages: jest.fn(),
  schedule: jest.fn(),
  scheduledList: jest.fn(),
  createPoll: jest.fn(),
};
jest.mock('@/api/apiFactory', () => ({
  getApi: () => jest.requireActual('@/api/sessionGuard').withinSession(mockApi),
  errorMessage: jest.requireActual('@/api/errors').errorMessage,
}));
jest.mock('@/ui/chatSounds', () => ({ playChatSound: jest.fn() }));

const CONVERSATION = 5;
const offline = new ApiError('İnternet yok', 0);
const own = message(41, { user_id: 1, body: 'Yarın 9 da açıyoruz' });

/** A thread as far as a composer knows it. */
function writeIn(start: { replyTo?: Message; editing?: Message } = {}) {
  const thread = {
    conversationId: CONVERSATION,
    replyTo: start.replyTo ?? null,
    editing: start.editing ?? null,
    onClearReply: () => {
      thread.replyTo = null;
    },
    onClearEdit: () => {
      thread.editing = null;
    },
    onEdit: (edited: Message) => {
      thread.editing = edited;
      draft.startEditing(edited);
    },
    onSent: jest.fn(),
  };
  const draft = new ComposerDraft(thread);
  if (thread.editing) draft.startEditing(thread.editing);
  return { thread, draft, text: () => draft.store.getState().text };
}

const settled = () => jest.advanceTimersByTimeAsync(0);
/** Until the app has given up without a line. */
const givenUp = () => jest.advanceTimersByTimeAsync(5000);
async function expectOffline(sent: Promise<unknown>) {
  const failed = expect(sent).rejects.toThrow('İnternet yok');
  await givenUp();
  await failed;
}

beforeEach(() => {
  jest.useFakeTimers();
  for (const operation of Object.values(mockApi)) operation.mockReset().mockResolvedValue({});
  useThreads.setState({ threads: { [CONVERSATION]: { ...emptyThread, status: 'ready', messages: [own] } } });
  useToast.getState().hide();
});
afterEach(() => jest.useRealTimers());

test('the others hear of typing once in four seconds, and of its end', () => {
  const { draft } = writeIn();
  draft.type(' ');
  draft.type('');
  expect(mockApi.typing).not.toHaveBeenCalled();
  draft.type('M');
  jest.advanceTimersByTime(3000);
  draft.type('Me');
  expect(mockApi.typing.mock.calls).toEqual([[CONVERSATION]]);
  jest.advanceTimersByTime(1500);
  draft.appendEmoji('☕');
  draft.type('  ');
  draft.type('');
  expect(mockApi.typing.mock.calls.slice(1)).toEqual([[CONVERSATION], [CONVERSATION, true]]);

  draft.type('Merhaba');
  draft.send();
  expect(mockApi.typing).toHaveBeenCalledTimes(4);
});

test('a message goes out trimmed with its reply, and a blank one not at all', async () => {
  const { draft, thread, text } = writeIn({ replyTo: message(7) });
  draft.type(' \n ');
  draft.send();
  expect(thread.replyTo?.id).toBe(7);
  draft.type('  Süt bitti\n');
  draft.send();
  expect(mockApi.send).toHaveBeenCalledTimes(1);
  expect(mockApi.send.mock.calls[0]).toMatchObject([CONVERSATION, { body: 'Süt bitti', reply_to_id: 7 }]);
  expect([text(), thread.replyTo]).toEqual(['', null]);
  expect(thread.onSent).toHaveBeenCalledTimes(1);

  await settled();
  draft.type('Eski metin');
  draft.send({ text: ' Sessizce düzeltilmiş metin ', silent: true });
  expect(mockApi.send.mock.calls[1]).toMatchObject([
    CONVERSATION,
    { body: 'Sessizce düzeltilmiş metin', silent: true },
  ]);
  expect(text()).toBe('');
});

test('an edit keeps the reply for the next message and sends only what changed', async () => {
  const { draft, thread, text } = writeIn({ editing: own, replyTo: message(7) });
  expect(text()).toBe(own.body);
  draft.type(` ${own.body} `);
  draft.send();
  await settled();
  expect(mockApi.edit).not.toHaveBeenCalled();
  expect([text(), thread.editing, thread.replyTo?.id]).toEqual(['', null, 7]);
  thread.onEdit(own);
  draft.type('Yarın 10 da açıyoruz');
  draft.cancel();
  expect([text(), thread.editing, thread.replyTo?.id]).toEqual(['', null, 7]);
  draft.cancel();
  expect(thread.replyTo).toBeNull();
});

test('a refused edit comes back with its text, unless something new is being written', async () => {
  mockApi.edit.mockRejectedValue(offline);
  mockApi.messages.mockRejectedValue(offline);
  const { draft, thread, text } = writeIn({ editing: own });
  draft.type('Yarın 10 da açıyoruz');
  draft.send();
  expect(text()).toBe('');
  await givenUp();
  expect(useToast.getState().current).toMatchObject({ title: 'Düzenlenemedi', body: 'İnternet yok' });
  expect([text(), thread.editing?.id]).toEqual(['Yarın 10 da açıyoruz', own.id]);

  draft.send();
  draft.type('Başka bir şey');
  await givenUp();
  expect([text(), thread.editing]).toEqual(['Başka bir şey', null]);

  draft.type('');
  thread.onEdit(own);
  expect(text()).toBe(own.body);
});

test('an edit that fails after a sign-out is not told to the next account', async () => {
  mockApi.edit.mockRejectedValue(offline);
  const { draft } = writeIn({ editing: own });
  draft.send({ text: 'Yarın 10 da açıyoruz' });
  endSession();
  await givenUp();
  expect(useToast.getState().current).toBeNull();
});

test('scheduling empties the field that it was asked from, and no newer one', async () => {
  const at = new Date('2026-05-02T06:00:00Z');
  mockApi.scheduledList.mockResolvedValue([{ conversation_id: CONVERSATION, status: 'pending' }]);
  const detail = { id: CONVERSATION } as never;
  useThreads.setState({ threads: { [CONVERSATION]: { ...emptyThread, detail } } });
  const { draft, thread, text } = writeIn({ replyTo: message(-3) });
  draft.type('Günaydın');
  const scheduled = draft.schedule('Günaydın', at, true);
  draft.type('Bu arada');
  await scheduled;
  expect(mockApi.schedule).toHaveBeenCalledWith(CONVERSATION, {
    body: 'Günaydın',
    send_at: '2026-05-02T06:00:00.000Z',
    silent: true,
  });
  expect([text(), thread.replyTo]).toEqual(['Bu arada', null]);
  await settled();
  expect(useThreads.getState().threads[CONVERSATION]?.detail?.scheduled_count).toBe(1);

  mockApi.schedule.mockRejectedValue(offline);
  await expectOffline(draft.schedule('Bu arada', at, false));
  expect(text()).toBe('Bu arada');
  mockApi.schedule.mockResolvedValue({});
  await draft.schedule('Bu arada', at, false);
  expect(text()).toBe('');
});

test('a poll takes its reply along once it has gone out, and leaves the next reply alone', async () => {
  const poll = { question: 'Öğle?', options: ['Çorba', 'Pilav'], multiple: false, anonymous: false };
  const { draft, thread } = writeIn({ replyTo: message(7) });
  mockApi.createPoll.mockRejectedValue(offline);
  await expectOffline(draft.sendPoll(poll));
  expect(thread.replyTo?.id).toBe(7);
  mockApi.createPoll.mockResolvedValue(message(42));
  const sent = draft.sendPoll(poll);
  thread.replyTo = message(8);
  await sent;
  expect(thread.replyTo.id).toBe(8);
  await draft.sendPoll(poll);
  expect(thread.replyTo).toBeNull();
});

test('a poll that is sent again keeps its id, and one that was changed gets another', async () => {
  const poll = { question: 'Öğle?', options: ['Çorba', 'Pilav'], multiple: false, anonymous: false };
  const { draft } = writeIn();
  const ids = () => mockApi.createPoll.mock.calls.map(([, { client_uuid }]) => client_uuid);
  mockApi.createPoll.mockRejectedValue(offline);
  await expectOffline(draft.sendPoll(poll));
  await expectOffline(draft.sendPoll({ ...poll, anonymous: true }));
  mockApi.createPoll.mockResolvedValue(message(42));
  await draft.sendPoll({ ...poll });
  await draft.sendPoll({ ...poll });
  const [first, changed, again, later] = ids().filter((id, at, all) => id !== all[at - 1]);
  expect(again).toBe(first);
  expect(new Set([first, changed, later]).size).toBe(3);
});

test('mentions and formats put the caret where writing goes on', () => {
  const { draft } = writeIn();
  draft.type('Selam @de nasılsın');
  draft.select({ start: 9, end: 9 });
  draft.mention({ start: 6, query: 'de' }, 'deniz');
  const caret = { start: 13, end: 13 };
  expect(draft.store.getState()).toMatchObject({ text: 'Selam @deniz nasılsın', selection: caret, pushed: caret });
  draft.select({ start: 13, end: 21 });
  expect(draft.store.getState().pushed).toBeNull();
  draft.format('b');
  expect(draft.store.getState()).toMatchObject({
    text: 'Selam @deniz *nasılsın*',
    pushed: { start: 14, end: 22 },
  });
  expect(mockApi.typing).toHaveBeenCalledTimes(1);
});

test('a photo that was being chosen as the session ended is not sent by the next account', () => {
  const { draft } = writeIn();
  endSession();
  useThreads.getState().reset();
  draft.sendFiles([{ kind: 'image', uri: 'file:///foto.jpg', name: 'foto.jpg', mime: 'image/jpeg' }]);
  expect(useThreads.getState().threads).toEqual({});
});

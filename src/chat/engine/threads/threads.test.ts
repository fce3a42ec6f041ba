import { conversation, message } from '@test/chatFixtures';
import { ApiError } from '@/api/errors';
import type { ConversationDetail, Message, MessagePage, MessagePin } from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { queryClient, retryUnanswered } from '@/api/serverCache';
import { endSession } from '@/api/sessionGuard';
import { useSession } from '@/api/sessionStore';
import { kv } from '@/api/storage';
import { chatKeys } from '@/chat/engine/chatKeys';
import { findConversation, setConversations } from '@/chat/engine/conversations/conversationList';
import { hasFailed } from '@/chat/engine/messages/messageDelivery';
import { threadCursor } from './messagePages';
import { unsent } from './threadSending';
import { type ThreadState, useThreads } from './threads';

const ROOM = 5;
const ME = 1;

/** The operations that the next test's server offers. */
const mockApi: Record<string, jest.Mock> = {};
jest.mock('@/api/apiFactory', () => ({
  ...jest.requireActual('@/api/apiFactory'),
  getApi: () => jest.requireActual('@/api/sessionGuard').withinSession(mockApi),
}));

const offer = (name: string, answer?: unknown) => {
  mockApi[name] = jest.fn(answer instanceof Error ? () => Promise.reject(answer) : async () => answer);
  return mockApi[name];
};
/** An operation whose answers come when the test says so, each to its own call. */
function held(name: string) {
  const calls: { resolve(answer: unknown): void; reject(error: Error): void }[] = [];
  mockApi[name] = jest.fn(() => new Promise((resolve, reject) => calls.push({ resolve, reject })));
  return calls;
}

const page = (messages: Message[], fields: Partial<MessagePage> = {}): MessagePage => ({
  messages,
  has_before: false,
  ...fields,
});
const store = () => useThreads.getState();
const thread = () => store().threads[ROOM]!;
const ids = () => thread().messages.map(({ id }) => id);
const bodies = () => thread().messages.map(({ body }) => body);
const refused = new ApiError('Olmadı.', 500);
/** What the app does when it is opened again by somebody. */
function restart(me: number) {
  const kept = kv.getString('chat.unsent')!;
  store().reset();
  kv.set('chat.unsent', kept);
  useSession.setState({ me: { user: { id: me, name: 'Ayşe Yıldırım' } } as Me });
  store().sendUnsent();
}
const settle = () => new Promise((wake) => setTimeout(wake));

async function open(messages: Message[], fields: Partial<ThreadState> = {}) {
  offer('messages', page(messages, { now: 't1' }));
  await store().load(ROOM);
  useThreads.setState(({ threads }) => ({ threads: { [ROOM]: { ...threads[ROOM]!, ...fields } } }));
}

afterEach(() => jest.useRealTimers());
beforeEach(() => {
  for (const name of Object.keys(mockApi)) delete mockApi[name];
  useSession.setState({ token: 'jeton', me: { user: { id: ME, name: 'Ayşe Yıldırım' } } as Me });
  store().reset();
  setConversations([conversation(9), conversation(ROOM, { unread: 2 })]);
  offer('conversations', { conversations: [], total: 0, requests: 0 });
});

describe('loading', () => {
  test('places the unread divider at the first load only', async () => {
    offer('messages', page([message(41), message(42, { user_id: ME }), message(43), message(44)], { now: 't1' }));
    await store().load(ROOM, 3);
    expect(thread()).toMatchObject({ status: 'ready', firstUnreadId: 41 });
    expect(threadCursor.getState()[ROOM]).toBe('t1');
    await store().load(ROOM, 1);
    expect(thread().firstUnreadId).toBe(41);
  });

  test('a failure leaves what is held, and says when the conversation is gone', async () => {
    offer('messages', refused);
    await store().load(ROOM);
    expect(thread()).toMatchObject({ status: 'error', error: 'Olmadı.', gone: false });
    await open([message(1)]);
    offer('messages', new ApiError('Yok.', 404));
    await store().load(ROOM);
    expect(thread()).toMatchObject({ status: 'ready', error: 'Yok.', gone: true, messages: [message(1)] });
  });

  test('a conversation is cleared also when the answer to it gets lost', async () => {
    await open([message(1), message(2)]);
    offer('clearConversation', new ApiError('Bağlantı yok.', 0, 'network'));
    await expect(store().clearConversation(ROOM, 'me')).rejects.toThrow('Bağlantı yok.');
    expect(ids()).toEqual([1, 2]);
    // Somebody has written since.
    offer('messages', page([message(3)]));
    await store().clearConversation(ROOM, 'me');
    expect(ids()).toEqual([]);
  });

  test('catching up waits for a running load, and reloads when a page does not hold it all', async () => {
    const calls = held('messages');
    const loaded = store().load(ROOM);
    await store().catchUp(ROOM);
    expect(mockApi.messages).toHaveBeenCalledTimes(1);
    calls[0]!.resolve(page([message(1)]));
    await loaded;

    const caughtUp = store().catchUp(ROOM);
    expect(mockApi.messages).toHaveBeenLastCalledWith(ROOM, { after: 1 });
    calls[1]!.resolve(page([message(2)], { has_after: true }));
    await settle();
    expect(mockApi.messages).toHaveBeenLastCalledWith(ROOM);
    calls[2]!.resolve(page([message(8), message(9)], { has_before: true }));
    await caughtUp;
    expect(ids()).toEqual([8, 9]);
  });

  test.each([
    ['loadOlder', { hasBefore: true }, page([message(3)])],
    ['loadNewer', { hasAfter: true }, page([message(9)], { has_after: false })],
  ] as const)('%s drops its page when a jump has put another window in place', async (name, fields, late) => {
    await open([message(7), message(8)], fields);
    const calls = held('messages');
    const paged = store()[name](ROOM);
    const jumped = store().jumpTo(ROOM, 100);
    calls[1]!.resolve(page([message(99), message(100)], { has_before: true, has_after: true }));
    expect(await jumped).toBe(true);
    calls[0]!.resolve(late);
    await paged;
    expect(ids()).toEqual([99, 100]);
    expect(thread()).toMatchObject({ hasBefore: true, hasAfter: true, loadingOlder: false, loadingNewer: false });
  });

  test('a closed conversation keeps its newest messages and those not sent yet, and finds the others again', async () => {
    const all = Array.from({ length: 400 }, (_, at) => message(at + 1));
    const unsent = message(-1, { pending: 'failed', client_id: 'x' });
    await open([], { messages: [...all, unsent] });
    store().close(ROOM);
    expect(ids()).toEqual([...all.slice(251).map(({ id }) => id), -1]);

    offer('messages', page(all.slice(201, 251)));
    await store().loadOlder(ROOM);
    expect(mockApi.messages).toHaveBeenCalledWith(ROOM, { before: 252 });
    expect(ids()).toEqual([...all.slice(201).map(({ id }) => id), -1]);

    store().reset();
    store().close(ROOM);
    expect(store().threads).toEqual({});
  });

  test('jumps count up, and one that finds nothing changes nothing', async () => {
    await open([message(7)]);
    await store().jumpTo(ROOM, 7);
    await store().jumpTo(ROOM, 7);
    expect(thread().highlight).toEqual({ id: 7, seq: 2 });
    const before = thread();
    offer('messages', page([message(99)]));
    expect(await store().jumpTo(ROOM, 100)).toBe(false);
    expect(thread()).toBe(before);
  });

  test('of two jumps the later one holds, whichever page comes first', async () => {
    await open([message(500)]);
    const pages = held('messages');
    const jumps = [store().jumpTo(ROOM, 10), store().jumpTo(ROOM, 90)];
    pages[1]!.resolve(page([message(90)], { has_after: true }));
    await settle();
    pages[0]!.resolve(page([message(10)], { has_after: true }));
    expect(await Promise.all(jumps)).toEqual([true, true]);
    expect(ids()).toEqual([90]);
    expect(thread().highlight?.id).toBe(90);
  });

  test('a page of newest messages does not take its reader away from where they went meanwhile', async () => {
    await open([message(500)]);
    const pages = held('messages');
    const loaded = store().load(ROOM);
    const jumped = store().jumpTo(ROOM, 10);
    pages[1]!.resolve(page([message(10)], { has_after: true }));
    await jumped;
    pages[0]!.resolve(page([message(500), message(501)]));
    await loaded;
    expect(ids()).toEqual([10]);
    expect(thread()).toMatchObject({ hasAfter: true, status: 'ready' });

    offer('messages', page([message(500), message(501)]));
    await store().load(ROOM);
    expect(ids()).toEqual([500, 501]);
  });

  test('what changes about a conversation shows in its thread, on its page and in the list', async () => {
    const detail = { ...conversation(ROOM), members: [] } as unknown as ConversationDetail;
    const key = chatKeys.conversation(ROOM);
    queryClient.setQueryData(key, detail);
    await open([message(1)], { detail });
    const shown = () => [thread().detail, queryClient.getQueryData(key), findConversation(ROOM)];

    store().applyRealtime(ROOM, { disappear_seconds: 86_400 });
    await settle();
    for (const place of shown()) expect(place).toMatchObject({ title: 'Sohbet 5', disappear_seconds: 86_400 });
    await store().patchDetail(ROOM, { title: 'Yeni ad' });
    for (const place of shown()) expect(place).toMatchObject({ title: 'Yeni ad', disappear_seconds: 86_400 });

    const fetched = offer('conversation', { ...detail, title: 'Başka ad', pins: [] });
    await store().refreshDetail(ROOM);
    expect(fetched).toHaveBeenCalledTimes(1);
    for (const place of shown().slice(0, 2)) expect(place).toMatchObject({ title: 'Başka ad' });
    // Nobody has opened this one: a record without messages would look as if it were still loading.
    await store().refreshDetail(9);
    expect(store().threads[9]).toBeUndefined();
  });

  test('pins that differ are fetched and marked; events that change nothing wake nobody', async () => {
    await open([message(1), message(2, { pinned: true })]);
    const untouched = thread().messages[0];
    const pins = [{ message_id: 2 }] as MessagePin[];
    offer('pins', pins);
    store().applyRealtime(ROOM, { pins: [2] });
    await settle();
    expect(thread().pins).toBe(pins);
    expect(thread().messages[0]).toBe(untouched);

    const woken = jest.fn();
    const stop = useThreads.subscribe(woken);
    store().applyRealtime(ROOM, { pins: [2], messages: [], typing: [], presence: null, now: 't9' });
    store().applyRealtime(77, { messages: [message(1)], now: 't9' });
    store().removeLocal(ROOM, [55]);
    store().clearTyping(ROOM);
    stop();
    expect(woken).not.toHaveBeenCalled();
    expect(threadCursor.getState()[ROOM]).toBe('t9');
  });

  test('whatever was asked for before a sign-out arrives nowhere', async () => {
    await open([message(1)]);
    const pages = held('messages');
    const sends = held('send');
    void store().load(ROOM);
    void store().jumpTo(ROOM, 55);
    void store().sendText(ROOM, 'Merhaba');
    endSession();
    store().reset();
    for (const call of pages) call.resolve(page([message(55)], { now: 't2' }));
    sends[0]!.resolve(message(56, { user_id: ME }));
    await settle();
    expect(store().threads).toEqual({});
    expect(threadCursor.getState()).toEqual({});
    expect(findConversation(ROOM)?.preview?.who).toBe('Mert');
  });
});

describe('sending', () => {
  test('a text shows at once, then as the server has it, and moves its conversation up', async () => {
    await open([message(1)], { firstUnreadId: 1 });
    const calls = held('send');
    const sent = store().sendText(ROOM, '  *Olur*  ', message(-7, { body: 'Gelir misin?' }));
    const [, local] = thread().messages;
    expect(local).toMatchObject({ body: '*Olur*', pending: 'sending', reply: { body: 'Gelir misin?' } });
    expect(thread().firstUnreadId).toBeNull();
    expect(mockApi.send).toHaveBeenCalledWith(ROOM, {
      client_id: local!.client_id,
      client_sent_at: local!.created_at,
      body: '*Olur*',
      reply_to_id: null,
    });

    const answer = message(20, { user_id: ME, body: '*Olur*', client_uuid: local!.client_id });
    // The echo may be quicker than the answer, and so may be whoever likes it.
    const liked = { ...answer, reactions: [{ e: '👍', n: 1, me: false }] };
    store().applyRealtime(ROOM, { messages: [liked] });
    calls[0]!.resolve(answer);
    await sent;
    expect(thread().messages).toEqual([message(1), { ...liked, client_id: local!.client_id }]);
    expect(findConversation(ROOM)).toMatchObject({ unread: 0, preview: { who: 'Sen', text: 'Olur' } });

    await store().sendText(ROOM, '   ');
    expect(mockApi.send).toHaveBeenCalledTimes(1);
  });

  test('texts and polls go out one after the other, files in a line of their own', async () => {
    await open([]);
    const [texts, polls, files] = [held('send'), held('createPoll'), held('upload')];
    const photo = { kind: 'image', uri: 'file:///p.jpg', name: 'p.jpg', mime: 'image/jpeg' } as const;
    const poll = { question: 'Nerede?', options: ['Moda', 'Bostancı'], multiple: false, anonymous: false };
    void store().sendText(ROOM, 'Masa 4 iptal');
    void store().sendPoll(ROOM, poll);
    void store().sendText(ROOM, 'Masa 5 iki kahve');
    for (const caption of ['1', '2']) void store().sendUpload(ROOM, { ...photo, caption });
    expect(bodies()).toEqual(['Masa 4 iptal', null, 'Masa 5 iki kahve', '1', '2']);
    expect([texts.length, polls.length, files.length]).toEqual([1, 0, 1]);

    // A failure lets the next one go, too.
    texts[0]!.reject(refused);
    await settle();
    expect([texts.length, polls.length, files.length]).toEqual([1, 1, 1]);
    polls[0]!.resolve(message(8, { user_id: ME, type: 'poll' }));
    files[0]!.resolve(message(9, { user_id: ME, type: 'image' }));
    await settle();
    expect([texts.length, polls.length, files.length]).toEqual([2, 1, 2]);
  });

  test('a text that meets silence is sent once more, and none passes it; a moving upload keeps its place', async () => {
    await open([]);
    jest.useFakeTimers();
    const [texts, files] = [held('send'), held('upload')];
    const photo = { kind: 'image', uri: 'file:///p.jpg', name: 'p.jpg', mime: 'image/jpeg' } as const;
    for (const text of ['Masa 4 hesap', 'Vazgeçtiler, iptal']) void store().sendText(ROOM, text);
    for (const caption of ['1', '2']) void store().sendUpload(ROOM, { ...photo, caption });
    await jest.advanceTimersByTimeAsync(4900);
    const [first, second] = mockApi.send!.mock.calls.map(([, payload]) => payload);
    expect(second).toEqual(first);
    mockApi.upload!.mock.calls[0]![2](0.5);
    await jest.advanceTimersByTimeAsync(4800);
    expect([texts.length, files.length]).toEqual([2, 1]);
    await jest.advanceTimersByTimeAsync(200);
    expect(files).toHaveLength(2);

    texts[1]!.resolve(message(9, { user_id: ME, body: 'Masa 4 hesap' }));
    await jest.advanceTimersByTimeAsync(0);
    expect(mockApi.send!.mock.calls.map(([, { body }]) => body).slice(2)).toEqual(['Vazgeçtiler, iptal']);
  });

  test('a text that has come back by the long poll keeps the next one waiting for no answer of its own', async () => {
    await open([]);
    jest.useFakeTimers();
    held('send');
    for (const text of ['Masa 4 hesap', 'Vazgeçtiler, iptal']) void store().sendText(ROOM, text);
    const { client_id } = thread().messages[0]!;
    store().applyRealtime(ROOM, {
      messages: [message(9, { user_id: ME, body: 'Masa 4 hesap', client_uuid: client_id })],
    });
    await jest.advanceTimersByTimeAsync(4100);
    expect(mockApi.send!.mock.calls.map(([, { body }]) => body)).toEqual(['Masa 4 hesap', 'Vazgeçtiler, iptal']);
    expect(thread().messages).toHaveLength(2);
  });

  describe('without a line', () => {
    const photo = { kind: 'image', uri: 'blob:p', name: 'p.jpg', mime: 'image/jpeg' } as const;
    const poll = { question: 'Nerede?', options: ['Moda', 'Bostancı'], multiple: false, anonymous: false };
    const lost = new ApiError('Bağlantı yok.', 0, 'network');
    const silence = new ApiError('Sunucu yanıt vermedi.', 0, 'timeout');
    const liked = message(1, { reactions: [{ e: '👍', n: 1, me: true }] });
    let hasLine: boolean;
    /** What has reached the server, in its order. */
    let arrived: unknown[];
    const told = jest.fn();

    /** An operation that fails at once, or after a long silence, while there is no line. */
    function offerOnLine(name: string, answer: unknown = {}, error = lost) {
      mockApi[name] = jest.fn(async (_, input) => {
        if (!hasLine && error === silence) await new Promise((wake) => setTimeout(wake, 20_000));
        if (!hasLine) throw error;
        arrived.push(input?.body ?? input?.caption ?? name);
        return answer;
      });
    }
    const isFailed = () => thread().messages.some(({ pending }) => pending === 'failed');

    beforeEach(async () => {
      await open([message(1)]);
      jest.useFakeTimers();
      hasLine = false;
      arrived = [];
      told.mockClear();
      unsent.tell = told;
    });

    test.each([
      ['a text', 'send', message(9), () => store().sendText(ROOM, 'Merhaba'), 'Merhaba'],
      ['a photo', 'upload', message(9, { type: 'image' }), () => store().sendUpload(ROOM, photo), 'upload'],
      ['a poll', 'createPoll', message(9, { type: 'poll' }), () => store().sendPoll(ROOM, poll), 'createPoll'],
      ['a reaction', 'react', liked, () => store().react(ROOM, message(1), '👍'), 'react'],
      ['a pin', 'pin', [], () => store().togglePin(ROOM, message(1)), 'pin'],
    ])('for a moment, %s is done without a word', async (_, operation, answer, act, sent) => {
      offerOnLine(operation, answer);
      mockApi.messages = jest.fn(async () => (hasLine ? page([message(1)]) : Promise.reject(lost)));
      let hasFailed = false;
      const stop = useThreads.subscribe(() => {
        hasFailed ||= isFailed();
      });
      const acted = act();
      await jest.advanceTimersByTimeAsync(1500);
      hasLine = true;
      await jest.advanceTimersByTimeAsync(3000);
      await acted;
      stop();
      expect([arrived, hasFailed, told.mock.calls]).toEqual([[sent], false, []]);
    });

    test('an edit that gave way to the next one has not failed', async () => {
      mockApi.edit = jest.fn(async (_id, _message, body) => {
        if (!hasLine) throw lost;
        return message(1, { body });
      });
      const failed = jest.fn();
      const edit = (body: string) => store().edit(ROOM, message(1), body).catch(failed);
      const first = edit('Saat onda');
      await jest.advanceTimersByTimeAsync(500);
      const second = edit('Saat on birde');
      await jest.advanceTimersByTimeAsync(1000);
      hasLine = true;
      await jest.advanceTimersByTimeAsync(5000);
      await Promise.all([first, second]);
      expect([failed.mock.calls, thread().messages[0]!.body]).toEqual([[], 'Saat on birde']);
    });

    test('of two reactions the second one holds, also when requests fail slowly', async () => {
      let mine: string | null = null;
      const held = () => message(1, { reactions: mine ? [{ e: mine, n: 1, me: true }] : [] });
      const onLine = async () => {
        await new Promise((wake) => setTimeout(wake, 700));
        if (!hasLine) throw lost;
      };
      mockApi.messages = jest.fn(async () => {
        await onLine();
        return page([held()]);
      });
      mockApi.react = jest.fn(async (_id, _message, emoji) => {
        await onLine();
        // Everybody has one reaction at a time.
        mine = mine === emoji ? null : emoji;
        return held();
      });
      const reacted = ['👍', '❤️'].map((emoji) => store().react(ROOM, message(1), emoji));
      await jest.advanceTimersByTimeAsync(4000);
      hasLine = true;
      await jest.advanceTimersByTimeAsync(20_000);
      await Promise.all(reacted);
      expect([mine, thread().messages[0]!.reactions]).toEqual(['❤️', held().reactions]);
    });

    test.each([
      ['at once', lost, 5000],
      ['after long silence', silence, 45_000],
    ])(
      'all fail %s, are told of once, and go out in their order when the server is back',
      async (_, error, limitMs) => {
        offerOnLine('send', message(9), error);
        offerOnLine('upload', message(8, { type: 'image' }));
        void store().sendText(ROOM, 'Masa 4 hesap');
        void store().sendText(ROOM, 'Vazgeçtiler, iptal');
        await jest.advanceTimersByTimeAsync(limitMs);
        void store().sendUpload(ROOM, { ...photo, caption: 'Fiş' });
        await jest.advanceTimersByTimeAsync(limitMs);
        const isAllFailed = () =>
          thread()
            .messages.slice(1)
            .every(({ pending }) => pending === 'failed');
        expect(isAllFailed()).toBe(true);
        expect(told.mock.calls.map(([{ body }]) => body)).toEqual(['Masa 4 hesap', 'Fiş']);

        // The line flickers.
        void retryUnanswered();
        await jest.advanceTimersByTimeAsync(limitMs);
        expect(isAllFailed()).toBe(true);
        expect(told).toHaveBeenCalledTimes(2);

        hasLine = true;
        mockApi.send!.mockImplementation(async (_id, { body, client_id }) => {
          arrived.push(body);
          return message(arrived.length + 10, { user_id: ME, body, client_uuid: client_id });
        });
        for (const _time of [1, 2]) void retryUnanswered();
        await jest.advanceTimersByTimeAsync(100);
        expect(arrived.toSorted()).toEqual(['Fiş', 'Masa 4 hesap', 'Vazgeçtiler, iptal']);
        expect(arrived.indexOf('Masa 4 hesap')).toBeLessThan(arrived.indexOf('Vazgeçtiler, iptal'));
        expect(isFailed()).toBe(false);
      },
    );

    test('what failed goes out before what is written later, and what was discarded or refused does not', async () => {
      offerOnLine('send');
      for (const text of ['Masa 4 hesap', 'Yanlış', 'Masa 5 çay']) void store().sendText(ROOM, text);
      await jest.advanceTimersByTimeAsync(5000);
      store().discard(ROOM, thread().messages[2]!);
      hasLine = true;
      mockApi.send!.mockImplementation(async (_id, { body }) => {
        arrived.push(body);
        if (body === 'Masa 5 çay') throw refused;
        return message(arrived.length + 10, { user_id: ME, body });
      });
      void store().sendText(ROOM, 'Vazgeçtiler, iptal');
      await jest.advanceTimersByTimeAsync(100);
      void retryUnanswered();
      await jest.advanceTimersByTimeAsync(100);
      expect(arrived).toEqual(['Masa 4 hesap', 'Masa 5 çay', 'Vazgeçtiler, iptal']);
      expect(thread().messages.at(-1)).toMatchObject({ body: 'Masa 5 çay', pending: 'failed' });
    });

    test('photos go out in their order as well, and before one that is sent later', async () => {
      const send = (caption: string) => void store().sendUpload(ROOM, { ...photo, caption });
      for (const operation of ['upload', 'presence']) offerOnLine(operation);
      for (const caption of ['1', '2', '3']) send(caption);
      await jest.advanceTimersByTimeAsync(5000);
      expect(thread().messages.map(({ pending }) => pending)).toEqual([undefined, 'failed', 'failed', 'failed']);
      send('4');
      await jest.advanceTimersByTimeAsync(500);
      hasLine = true;
      await jest.advanceTimersByTimeAsync(5000);
      expect(arrived).toEqual(['1', '2', '3', '4']);
    });

    test('photos keep their order also when the line is back just after the last attempt of the first one', async () => {
      offerOnLine('upload');
      mockApi.presence = jest.fn(async () => {
        hasLine = true;
      });
      for (const caption of ['1', '2', '3']) void store().sendUpload(ROOM, { ...photo, caption });
      await jest.advanceTimersByTimeAsync(5000);
      expect(arrived).toEqual(['1', '2', '3']);
    });

    test.each([
      ['breaks the line itself', 0.5, lost, 3],
      ['cannot be read any more', 0, {}, 4],
    ])('a photo that %s holds up no other', async (_what, progress, presence, attempts) => {
      const send = (caption: string) => void store().sendUpload(ROOM, { ...photo, caption });
      offer('presence', presence);
      mockApi.upload = jest.fn(async (_id, { caption }, report) => {
        arrived.push(caption);
        report(progress);
        if (caption === 'Büyük') throw lost;
        return message(arrived.length + 10, { user_id: ME, type: 'image' });
      });
      for (const caption of ['Büyük', 'Küçük']) send(caption);
      await jest.advanceTimersByTimeAsync(5000);
      send('Yeni');
      await jest.advanceTimersByTimeAsync(100);
      expect(arrived).toEqual([...Array(attempts).fill('Büyük'), 'Küçük', 'Yeni']);
      expect(thread().messages.at(-1)).toMatchObject({ body: 'Büyük', pending: 'failed' });
    });

    test('what has failed looks so also while a later text makes the phone try again, until its writer does', async () => {
      offerOnLine('send');
      for (const text of ['Masa 4 hesap', 'Vazgeçtiler, iptal']) void store().sendText(ROOM, text);
      await jest.advanceTimersByTimeAsync(5000);
      const failed = () => thread().messages.slice(1).map(hasFailed);
      void store().sendText(ROOM, 'Masa 5 çay');
      await jest.advanceTimersByTimeAsync(100);
      expect([mockApi.send!.mock.lastCall[1].body, failed()]).toEqual(['Masa 4 hesap', [true, true, false]]);
      void store().retry(ROOM, thread().messages[2]!);
      expect(failed()).toEqual([true, false, false]);
      await jest.advanceTimersByTimeAsync(5000);
      expect(failed()).toEqual([true, true, true]);
    });

    test('nothing goes out for the next account', async () => {
      offerOnLine('send');
      for (const text of ['Bir', 'İki']) void store().sendText(ROOM, text);
      await jest.advanceTimersByTimeAsync(500);
      endSession();
      store().reset();
      hasLine = true;
      void retryUnanswered();
      await jest.advanceTimersByTimeAsync(60_000);
      expect(arrived).toEqual([]);
    });
  });

  test('what still waits for its turn is not sent after a sign-out, nor once it is discarded', async () => {
    await open([]);
    const calls = held('send');
    for (const text of ['Bir', 'İki', 'Üç']) void store().sendText(ROOM, text);
    store().discard(ROOM, thread().messages[1]!);
    calls[0]!.resolve(message(9, { user_id: ME, body: 'Bir' }));
    await settle();
    expect(mockApi.send!.mock.calls.map(([, { body }]) => body)).toEqual(['Bir', 'Üç']);
    void store().sendText(ROOM, 'Dört');
    store().reset();
    calls[1]!.resolve(message(10, { user_id: ME, body: 'Üç' }));
    await settle();
    expect(calls).toHaveLength(2);
  });

  test('texts that were waiting when the app was closed go out at its next start, in order, and refused ones wait', async () => {
    await open([]);
    const calls = held('send');
    const mine = (id: number, body: string) => message(id, { user_id: ME, body });
    for (const text of ['Yasak', 'Bir', 'İki', 'Üç']) void store().sendText(ROOM, text);
    calls[0]!.reject(refused);
    await settle();
    calls[1]!.resolve(mine(9, 'Bir'));
    await settle();
    const keys = thread().messages.flatMap(({ pending, client_id }) => (pending === 'sending' ? client_id : []));

    restart(ME + 1);
    expect(store().threads).toEqual({});

    mockApi.send!.mockClear();
    calls.length = 0;
    restart(ME);
    expect(thread().messages.map(({ body, pending }) => [body, pending])).toEqual([
      ['Yasak', 'failed'],
      ['İki', 'sending'],
      ['Üç', 'sending'],
    ]);
    calls[0]!.resolve(mine(10, 'İki'));
    await settle();
    calls[1]!.resolve(mine(11, 'Üç'));
    await settle();
    expect(mockApi.send!.mock.calls.map(([, { client_id }]) => client_id)).toEqual(keys);
    expect(ids()).toEqual([10, 11, expect.any(Number)]);

    store().discard(ROOM, thread().messages[2]!);
    expect(kv.getString('chat.unsent')).toBe('[]');
  });

  test('a phone’s photos outlive the app as texts do; those that waited for a tap go on waiting, those of a page are gone', async () => {
    await open([]);
    const photo = (uri: string) => ({ kind: 'image', uri, name: 'p.jpg', mime: 'image/jpeg' }) as const;
    held('upload');
    for (const uri of ['file:///cache/1.jpg', 'blob:https://mirelo/2']) void store().sendUpload(ROOM, photo(uri));
    store().keepUpload(ROOM, photo('file:///cache/3.jpg'));
    const key = thread().messages[0]!.client_id;

    const upload = offer('upload', message(9, { user_id: ME, type: 'image' }));
    restart(ME);
    await settle();
    expect(upload.mock.calls.map(([, sent]) => sent)).toEqual([
      expect.objectContaining({ ...photo('file:///cache/1.jpg'), client_id: key }),
    ]);
    expect(thread().messages).toMatchObject([{ id: 9 }, { pending: 'failed', local_uri: 'file:///cache/3.jpg' }]);
    expect(JSON.parse(kv.getString('chat.unsent')!)).toHaveLength(1);
  });

  test('a text for a conversation that its writer is no longer in is not kept for the next start', async () => {
    await open([]);
    const isGone = new ApiError('Sohbet bulunamadı.', 404);
    for (const name of ['send', 'messages']) offer(name, isGone);
    await store().sendText(ROOM, 'Merhaba');
    expect(thread()).toMatchObject({ gone: true, messages: [{ pending: 'failed' }] });
    expect(kv.getString('chat.unsent')).toBe('[]');
  });

  test('a failed text is sent again under the same key, once', async () => {
    await open([]);
    offer('send', refused);
    await store().sendText(ROOM, 'Merhaba', null, { silent: true });
    const [failed] = thread().messages;
    expect(failed).toMatchObject({ pending: 'failed', failure: 'Olmadı.' });
    const [, payload] = mockApi.send!.mock.calls[0]!;
    expect(payload).toMatchObject({ silent: true });

    const again = offer('send', message(9, { user_id: ME, body: 'Merhaba' }));
    await Promise.all([store().retry(ROOM, failed!), store().retry(ROOM, failed!)]);
    expect(again.mock.calls).toEqual([[ROOM, payload]]);
    expect(ids()).toEqual([9]);
  });

  test('a message that arrived although its answer was lost stands as sent', async () => {
    await open([]);
    const calls = held('send');
    const sent = store().sendText(ROOM, 'Merhaba');
    const echo = message(9, { user_id: ME, client_uuid: thread().messages[0]!.client_id });
    store().applyRealtime(ROOM, { messages: [echo] });
    calls[0]!.reject(refused);
    await sent;
    expect(thread().messages).toEqual([{ ...echo, client_id: echo.client_uuid }]);
  });

  test('an upload reports its progress, and keeps its file on the phone', async () => {
    await open([]);
    const calls = held('upload');
    const photo = { kind: 'image', uri: 'file:///p.jpg', name: 'p.jpg', mime: 'image/jpeg' } as const;
    const sent = store().sendUpload(ROOM, photo);
    expect(thread().messages[0]).toMatchObject({ type: 'image', progress: 0, attachment: { url: photo.uri, size: 0 } });
    const [, payload, report] = mockApi.upload!.mock.calls[0]!;
    report(0.5);
    expect(thread().messages[0]!.progress).toBe(0.5);
    calls[0]!.reject(refused);
    await sent;
    const [failed] = thread().messages;
    expect(failed).toMatchObject({ pending: 'failed', retry: payload });
    expect(failed!.progress).toBeUndefined();

    const again = store().retry(ROOM, failed!);
    expect(thread().messages[0]).toMatchObject({ pending: 'sending', progress: 0 });
    calls[1]!.resolve(message(9, { user_id: ME, type: 'image' }));
    await again;
    expect(thread().messages[0]).toMatchObject({ id: 9, local_uri: photo.uri, client_id: payload.client_id });
  });

  test('a file that is kept goes out with a tap, not before', async () => {
    await open([message(1)]);
    const upload = offer('upload', message(9, { user_id: ME, type: 'image' }));
    store().keepUpload(ROOM, { kind: 'image', uri: 'file:///p.jpg', name: 'p.jpg', mime: 'image/jpeg' });
    expect(upload).not.toHaveBeenCalled();
    await store().retry(ROOM, thread().messages[1]!);
    expect(ids()).toEqual([1, 9]);
  });

  test('discarding drops that message alone', async () => {
    await open([message(1)]);
    offer('send', refused);
    await store().sendText(ROOM, 'Bir');
    await store().sendText(ROOM, 'İki');
    store().discard(ROOM, message(1));
    store().discard(ROOM, thread().messages[1]!);
    expect(bodies()).toEqual(['Mesaj 1', 'İki']);
  });

  test('a poll that fails leaves the thread again', async () => {
    await open([message(1)]);
    const calls = held('createPoll');
    const poll = { question: 'Nerede?', options: ['Moda', 'Bostancı'], multiple: false, anonymous: false };
    const sent = store().sendPoll(ROOM, poll, message(1));
    expect(thread().messages[1]!.poll?.options.map(({ id }) => id)).toEqual([-1, -2]);
    expect(mockApi.createPoll!.mock.calls[0]![1]).toMatchObject({ ...poll, reply_to_id: 1 });
    calls[0]!.reject(refused);
    await expect(sent).rejects.toBe(refused);
    expect(ids()).toEqual([1]);
  });
});

describe('changing messages', () => {
  test('a refusal takes back the change, and nothing else', async () => {
    await open([message(1, { reactions: [{ e: '👍', n: 2, me: true }] })]);
    const calls = held('react');
    const reacted = store().react(ROOM, thread().messages[0]!, '👍');
    expect(thread().messages[0]!.reactions).toEqual([{ e: '👍', n: 1, me: false }]);
    store().applyRealtime(ROOM, { changed: [{ ...thread().messages[0]!, body: 'Düzeltilmiş' }] });
    calls[0]!.reject(refused);
    await expect(reacted).rejects.toBe(refused);
    expect(thread().messages[0]).toMatchObject({ body: 'Düzeltilmiş', reactions: [{ e: '👍', n: 2, me: true }] });
  });

  test('the answer takes the place of the message, unless that has left the thread', async () => {
    await open([message(1, { client_id: 'c' }), message(2)]);
    const calls = held('edit');
    const edits = [1, 2].map((id) => store().edit(ROOM, message(id), 'Yeni'));
    expect(thread().messages[0]).toMatchObject({ body: 'Yeni', edited: true });
    store().removeLocal(ROOM, [2]);
    for (const [index, call] of calls.entries()) call.resolve(message(index + 1, { body: 'Yeni.' }));
    await Promise.all(edits);
    expect(thread().messages).toEqual([message(1, { body: 'Yeni.', client_id: 'c' })]);
  });

  test('an answer takes back nothing that others have done since, and old news nothing of the answer', async () => {
    const [mine, theirs] = [
      { e: '👍', n: 1, me: true },
      { e: '❤️', n: 1, me: false },
    ];
    const both = message(1, { reactions: [mine, theirs] });
    await open([message(1)]);
    const calls = held('react');
    const liked = store().react(ROOM, message(1), '👍');
    store().applyRealtime(ROOM, { changed: [both] });
    calls[0]!.resolve(message(1, { reactions: [mine] }));
    await liked;
    expect(thread().messages).toEqual([both]);

    const takenBack = store().react(ROOM, both, '👍');
    store().applyRealtime(ROOM, { changed: [{ ...both, body: 'Düzeltilmiş' }] });
    calls[1]!.resolve(message(1, { reactions: [theirs], body: 'Düzeltilmiş' }));
    await takenBack;
    expect(thread().messages).toEqual([message(1, { reactions: [theirs], body: 'Düzeltilmiş' })]);
  });

  describe('without an answer', () => {
    const silence = new ApiError('Sunucu yanıt vermedi.', 0, 'timeout');
    const liked = message(1, { reactions: [{ e: '👍', n: 1, me: true }] });

    test('what was done stays, and what was not done is taken back', async () => {
      await open([message(1)]);
      offer('react', silence);
      const around = offer('messages', page([liked]));
      await store().react(ROOM, message(1), '👍');
      expect(around).toHaveBeenCalledWith(ROOM, { around: 1 });
      expect(thread().messages).toEqual([liked]);

      offer('pin', silence);
      await expect(store().togglePin(ROOM, message(1))).rejects.toBe(silence);
      expect(thread().messages).toEqual([liked]);
    });

    test('what only sets something is sent again, unless the opposite has been chosen since', async () => {
      await open([message(1)]);
      const pin = offer('pin', []).mockRejectedValueOnce(silence);
      offer('react', message(1, { pinned: true }));
      const pinned = store().togglePin(ROOM, message(1));
      await store().react(ROOM, message(1), '👍');
      expect(await pinned).toBe(true);
      expect(pin).toHaveBeenCalledTimes(2);
      expect(thread().messages).toMatchObject([{ pinned: true }]);

      // The message of an old pin need not be loaded.
      const unpin = offer('unpin', []).mockRejectedValueOnce(silence);
      await store().unpinById(ROOM, 7);
      expect(unpin).toHaveBeenCalledTimes(2);

      const saves = held('save');
      offer('unsave', { saved: false });
      const saved = store().toggleSave(ROOM, message(1));
      const unsaved = store().toggleSave(ROOM, message(1));
      saves[0]!.reject(silence);
      await expect(saved).rejects.toBe(silence);
      expect(await unsaved).toBe(false);
      expect(saves).toHaveLength(1);
    });

    test('and without a connection, the server is asked once that is back', async () => {
      await open([message(1)]);
      offer('react', silence);
      offer('messages', silence);
      await expect(store().react(ROOM, message(1), '👍')).rejects.toBe(silence);
      expect(thread().messages).toEqual([message(1)]);
      offer('messages', page([liked]));
      store().applyRealtime(ROOM, { now: 't2' });
      await settle();
      expect(thread().messages).toEqual([liked]);
    });
  });

  test('two edits reach the server in their order, and the last one holds', async () => {
    await open([message(1)]);
    const calls = held('edit');
    const edits = ['Saat 9', 'Saat 10'].map((body) => store().edit(ROOM, message(1), body));
    expect(calls).toHaveLength(1);
    calls[0]!.resolve(message(1, { body: 'Saat 9', edited: true }));
    await edits[0];
    expect(bodies()).toEqual(['Saat 10']);
    calls[1]!.resolve(message(1, { body: 'Saat 10', edited: true }));
    await edits[1];
    expect(bodies()).toEqual(['Saat 10']);
  });

  test('a deleted message can no longer be read in the answers to it', async () => {
    const reply = {
      id: 1,
      user_id: 2,
      user_name: 'Mert',
      body: 'Kasa şifresi 4512',
      type: 'text',
      deleted: false,
    } as const;
    const answer = message(3, { reply });
    const quote = () => thread().messages.at(-1)!.reply;
    const hidden = { ...reply, body: '', deleted: true };

    await open([message(1), answer]);
    store().applyRealtime(ROOM, { changed: [message(1, { deleted: true, body: null })] });
    expect(quote()).toEqual(hidden);
    // The message itself need not be loaded.
    store().reset();
    await open([answer]);
    store().applyRealtime(ROOM, { removed: [1] });
    expect(quote()).toEqual(hidden);
    store().reset();
    await open([message(1, { user_id: ME, can_delete: true }), answer]);
    offer('deleteMessages', { removed: [1], mode: 'everyone' });
    await store().deleteMessages(ROOM, [thread().messages[0]!], 'everyone');
    expect(quote()).toEqual(hidden);
  });

  test('a message counts as pinned when the list of pins says so', async () => {
    const pins = [{ message_id: 1 }] as MessagePin[];
    await open([message(1)], { pins });
    offer('unpin', refused);
    await expect(store().togglePin(ROOM, message(1))).rejects.toBe(refused);
    expect(thread()).toMatchObject({ pins, messages: [{ pinned: true }] });
    await expect(store().unpinById(ROOM, 1)).rejects.toBe(refused);
    expect(thread()).toMatchObject({ pins, messages: [{ pinned: true }] });
    offer('unpin', []);
    expect(await store().togglePin(ROOM, message(1))).toBe(false);
    expect(thread()).toMatchObject({ pins: [], messages: [{ pinned: false }] });
  });

  test('a pin that stays comes back alone, not with another one that has been taken off meanwhile', async () => {
    const [first, second, third] = [1, 2, 3].map((message_id) => ({ message_id }) as MessagePin);
    await open([], { pins: [first!, second!, third!] });
    const calls = held('unpin');
    const refusal = expect(store().unpinById(ROOM, 2)).rejects.toBe(refused);
    const done = store().unpinById(ROOM, 1);
    calls[1]!.resolve([second, third]);
    await done;
    calls[0]!.reject(refused);
    await refusal;
    expect(thread().pins).toEqual([second, third]);
  });

  test('what the server says about saving holds', async () => {
    await open([message(1)]);
    offer('save', { saved: false });
    expect(await store().toggleSave(ROOM, message(1))).toBe(false);
    expect(thread().messages[0]!.saved).toBe(false);
  });
});

describe('deleting several', () => {
  const own = (id: number) => message(id, { user_id: ME, can_delete: true });
  const unknown = new ApiError('Yok.', 404);

  beforeEach(() => open([own(1), own(2), message(3)]));

  test('they fade out as they were; then only what the server leaves of them is seen', async () => {
    jest.useFakeTimers();
    offer('deleteMessages', { removed: [1, 2], mode: 'everyone' });
    const deleted = store().deleteMessages(ROOM, [own(1), own(2)], 'everyone');
    expect(thread().messages.map(({ removing }) => Boolean(removing))).toEqual([true, true, false]);
    const mark = { ...own(1), deleted: true, body: null };
    store().applyRealtime(ROOM, { changed: [mark] });
    expect(bodies()).toEqual(['Mesaj 1', 'Mesaj 2', 'Mesaj 3']);
    await deleted;
    await jest.advanceTimersByTimeAsync(220);
    expect(thread().messages).toEqual([mark, message(3)]);
    jest.useRealTimers();
  });

  test('they stay away when only the answer got lost', async () => {
    const silence = new ApiError('Sunucu yanıt vermedi.', 0, 'timeout');
    offer('deleteMessages', { removed: [1, 2], mode: 'me' }).mockRejectedValueOnce(silence);
    await store().deleteMessages(ROOM, [own(1), own(2)], 'me');
    offer('deleteMessages', silence);
    await expect(store().deleteMessages(ROOM, [message(3)], 'me')).rejects.toMatchObject({ code: 'timeout' });
    await new Promise((wake) => setTimeout(wake, 250));
    expect(ids()).toEqual([3]);
  });

  test('what is not allowed goes to no server, but messages known only here go', async () => {
    offer('send', refused);
    await store().sendText(ROOM, 'Merhaba');
    await expect(store().deleteMessages(ROOM, thread().messages, 'everyone')).rejects.toMatchObject({ status: 403 });
    expect(ids()).toEqual([1, 2, 3]);
  });

  test('a server that deletes one by one still deletes one; two come back', async () => {
    offer('deleteMessages', unknown);
    offer('remove', { ...own(1), deleted: true });
    queryClient.setQueryData(chatKeys.media(ROOM, 'photo'), {});
    await store().deleteMessages(ROOM, [own(1)], 'everyone');
    expect(thread().messages[0]).toMatchObject({ id: 1, deleted: true });
    expect(queryClient.getQueryState(chatKeys.media(ROOM, 'photo'))?.isInvalidated).toBe(true);
    await expect(store().deleteMessages(ROOM, [own(2), own(3)], 'everyone')).rejects.toBe(unknown);
    expect(thread().messages.map(({ id, removing }) => [id, Boolean(removing)])).toEqual([
      [1, false],
      [2, false],
      [3, false],
    ]);
  });
});

test.each([
  ['saving', 'save', { saved: true }, () => store().toggleSave(ROOM, message(1))],
  ['editing', 'edit', message(1, { body: 'Yeni' }), () => store().edit(ROOM, message(1), 'Yeni')],
  ['taking the link off', 'dropLinkPreview', message(1), () => store().dropLink(ROOM, message(1))],
  ['deleting', 'deleteMessages', { removed: [1], mode: 'me' }, () => store().deleteMessages(ROOM, [message(1)], 'me')],
  [
    'sending a photo',
    'upload',
    message(2, { attachment: { id: 7 } as Message['attachment'] }),
    () => store().sendUpload(ROOM, { kind: 'image', uri: 'file:///a.jpg', name: 'a.jpg', mime: 'image/jpeg' }),
  ],
])(
  'after %s a message, the lists of saved messages, of media and of what was found look again',
  async (_, operation, answer, change) => {
    await open([message(1)]);
    offer(operation, answer);
    const lists = [chatKeys.saved, chatKeys.search('süt'), chatKeys.media(ROOM, 'photo'), chatKeys.media(9, 'photo')];
    for (const key of lists) queryClient.setQueryData(key, {});
    await change();
    expect(lists.map((key) => queryClient.getQueryState(key)?.isInvalidated)).toEqual([true, true, true, false]);
  },
);

/*
 * Runs the engine on fake timers against a mocked API, with the test playing the server. Each wait
 * request is kept in a list and stays open until a test answers or rejects it, after which the
 * engine pauses and sends the next one. The thread store, the conversation list and the chat
 * counts are not mocked, so effects are read from them and from the mocked calls. A fresh engine
 * has its first request waiting before each test begins.
 */
import { conversation, message } from '@test/chatFixtures';
import { ApiError } from '@/api/errors';
import type { ConversationDetail, MessagePage, WaitAnswer, WaitRequest } from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { queryClient, retryUnanswered } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { findConversation, setConversations, useChatCounts } from '@/chat/engine/conversations/conversationList';
import { highestConfirmedId } from '@/chat/engine/threads/mergeMessages';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import { MireloNative } from '@/platform/mireloNative';
import { RealtimeEngine, watchBus } from './realtime';

const ROOM = 5;

/**
 * Holds both ends of the promise given to the engine, so that a test decides when and how the
 * request ends. The signal shows whether the engine has given it up.
 */
interface Waiting {
  request: WaitRequest;
  signal: AbortSignal;
  resolve(answer: WaitAnswer): void;
  reject(error: Error): void;
}

/** Every request so far, in order; the last one is the one that waits. */
const mockWaits: Waiting[] = [];
const mockMarkRead = jest.fn(async () => 0);
const mockMessages = jest.fn(async (): Promise<MessagePage> => ({ messages: [], has_before: false }));
const mockConversation = jest.fn(async (id: number) => ({ ...conversation(id), title: 'Yeni ad', members: [] }));
// Jest moves this call above the imports, so the factory runs before the constants above are set.
// That works because getApi looks them up when it is called, not when the factory runs.
jest.mock('@/api/apiFactory', () => ({
  ...jest.requireActual('@/api/apiFactory'),
  getApi: () =>
    jest.requireActual('@/api/sessionGuard').withinSession({
      markRead: mockMarkRead,
      messages: mockMessages,
      conversation: mockConversation,
      // Like a client that does not know how to be cancelled.
      wait: (request: WaitRequest, signal: AbortSignal) =>
        new Promise((resolve, reject) => mockWaits.push({ request, signal, resolve, reject })),
    }),
}));

let engine: RealtimeEngine;

/**
 * Even with 0 it settles promises and runs timers that are due, the engine's pause of no time
 * among them. The next request is therefore out afterwards.
 */
const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
const last = () => mockWaits.at(-1)!;
/**
 * The default version differs with each request, such as v2 for the second, so the engine goes on
 * without a pause. A test that repeats a version or gives undefined has to wait for the next
 * request with pause().
 */
const answer = async (fields: WaitAnswer = {}) => {
  last().resolve({ v: `v${mockWaits.length}`, ...fields });
  await pass();
};
const fail = async (error: Error) => {
  last().reject(error);
  await pass();
};
/** Milliseconds until the next request, in steps of half a second. */
async function pause(): Promise<number> {
  // Must be called right after the answer or the rejection, before time passes. It looks first and
  // then advances, so a pause of 1000 is seen on the third look, and a pause of no time would read
  // as 500.
  const before = mockWaits.length;
  for (let passed = 0; ; passed += 500) {
    if (mockWaits.length > before) return passed;
    await pass(500);
  }
}
/**
 * Replaces all threads by this one. knownUpto is what the engine sends as `after` once the status
 * is 'ready'; with 'loading' it sends null.
 */
const openThread = (messages = [message(3)], status: 'ready' | 'loading' = 'ready') =>
  useThreads.setState({
    threads: { [ROOM]: { ...emptyThread, status, messages, knownUpto: highestConfirmedId(messages) } },
  });

const setVisible = (isVisible: boolean) => {
  // Without configurable, the second call could not redefine the property and would throw.
  Object.defineProperty(document, 'visibilityState', { value: isVisible ? 'visible' : 'hidden', configurable: true });
  document.dispatchEvent(new Event('visibilitychange'));
};

beforeEach(async () => {
  jest.useFakeTimers();
  // Clears the recorded calls but not the implementations: a test that sets a lasting rejection
  // has to put the good answer back itself.
  jest.clearAllMocks();
  mockWaits.length = 0;
  useSession.setState({ token: 'jeton', me: { user: { id: 1, name: 'Ayşe' } } as Me });
  useThreads.getState().reset();
  // The fake timers and the session must be in place by now, since start() sends the first request
  // and sets its deadline at once.
  engine = new RealtimeEngine();
  engine.start();
  await pass();
});

afterEach(() => {
  // Ends the engine's timers and store subscriptions; otherwise it would still react to what the
  // next test puts into the same stores.
  engine.stop();
  queryClient.clear();
  jest.useRealTimers();
});

test('each request tells what the last answer brought', async () => {
  expect(last().request).toEqual({ v: null, fp: null });
  await answer({ v: 'a', fp: 'f' });
  expect(last().request).toEqual({ v: 'a', fp: 'f' });
  await answer({ v: 'b', fp: '' });
  expect(last().request).toEqual({ v: 'b', fp: 'f' });
  // The engine is running already, so this start returns at once. Three requests remain: the
  // first, and one after each of the two answers.
  engine.start();
  await pass(5000);
  expect(mockWaits).toHaveLength(3);
});

test('failures in a row make longer and longer pauses, until one request succeeds', async () => {
  const pauses: number[] = [];
  for (let tries = 0; tries < 5; tries += 1) {
    last().reject(new ApiError('Bağlantı yok', 0, 'network'));
    pauses.push(await pause());
  }
  // The number of failures so far picks the pause, and stays on the last step from the fourth
  // failure on.
  expect(pauses).toEqual([1000, 2000, 5000, 10_000, 10_000]);
  // A refusal has its own fixed pause and does not add to the failures. The success after it sets
  // them to 0, so the 500 that follows starts again at 1000.
  last().reject(new ApiError('Yasak', 403));
  expect(await pause()).toBe(10_000);
  await answer();
  last().reject(new ApiError('Hata', 500));
  expect(await pause()).toBe(1000);
});

test('a question out of turn does not put off the next ones, though it fails, too', async () => {
  for (const ms of [1000, 2000]) {
    last().reject(new ApiError('Bağlantı yok', 0, 'network'));
    expect(await pause()).toBe(ms);
  }
  await fail(new ApiError('Bağlantı yok', 0, 'network'));
  // Three failures are on count here and a pause of 5000 is running. resync() cuts the count to 1
  // and asks at once, so the next failure takes the second step, 2000, and not the last.
  engine.resync();
  await pass();
  last().reject(new ApiError('Bağlantı yok', 0, 'network'));
  expect(await pause()).toBe(2000);
  expect(engine.isCutOff).toBe(true);
});

test.each<[what: string, fields: WaitAnswer, ms: number]>([
  ['refused to wait', { wait_denied: true }, 5000],
  ['gave no version', { v: undefined }, 1000],
  ['was not held and brought nothing new', { v: 'old' }, 1000],
])('an answer that %s is applied, and followed by a pause', async (_what, fields, ms) => {
  // Makes 'old' the version the next request carries. The three cases then differ: a denied wait
  // has its own pause, a missing version can hold nothing, and 'old' again after 0 ms means that
  // the server did not wait.
  await answer({ v: 'old' });
  last().resolve({ v: 'a', total: 7, ...fields });
  expect(await pause()).toBe(ms);
  expect(useChatCounts.getState().total).toBe(7);
});

test('a wait that never ends is given up after 45 seconds, and asked again at once', async () => {
  const first = last();
  await pass(44_999);
  expect(mockWaits).toHaveLength(1);
  // Passes the deadline at 45,000, which aborts the request and starts a pause of no time. It does
  // not count as a failure, so there is no back-off.
  await pass(2);
  expect(first.signal.aborted).toBe(true);
  expect(mockWaits).toHaveLength(2);
  // The signal is aborted by now, so the engine drops this answer before it applies any of it.
  first.resolve({ v: 'late', total: 99 });
  await pass();
  expect(useChatCounts.getState().total).not.toBe(99);
});

describe('the conversation on screen', () => {
  test('is asked about at once, also during a pause', async () => {
    await answer({ v: 'a', fp: 'f' });
    openThread([], 'loading');
    const release = engine.claim(ROOM);
    await pass();
    // The claim drops the version, so that the server answers at once, but keeps the list's
    // fingerprint. `after` is null because the thread is not loaded.
    expect(last().request).toMatchObject({ v: null, fp: 'f', c: ROOM, after: null });

    await fail(new Error('kötü cevap'));
    openThread([message(3), message(-1, { pending: 'sending' })]);
    engine.resync();
    await pass();
    // The message still being sent has the id -1 and does not count as known, so the server is
    // asked for what follows 3.
    expect(last().request).toMatchObject({ c: ROOM, after: 3 });
    openThread([message(-1, { pending: 'sending' })]);
    await answer({ now: 't1' });
    // 0 means a loaded thread without a confirmed message, unlike the null of one that is not
    // loaded. The time of the last answer goes along as `since`.
    expect(last().request).toMatchObject({ c: ROOM, after: 0, since: 't1' });

    release();
    await pass();
    expect(last().request).toEqual({ v: null, fp: 'f' });
  });

  test('is the one claimed last, in whatever order the screens leave', () => {
    const told = jest.spyOn(MireloNative, 'setForegroundConversation');
    const [a, b] = [engine.claim(1), engine.claim(2)];
    a();
    // Releasing twice must do nothing: there is no further call to the phone, and the claim of
    // conversation 2 stays.
    a();
    expect(engine.activeConversation).toBe(2);
    b();
    expect(engine.activeConversation).toBeNull();
    // The second [2] comes from the release of 1, which reports the top claim again though it is
    // the same. 0 stands for no conversation.
    expect(told.mock.calls).toEqual([[1], [2], [2], [0]]);
    engine.claim(3);
    setVisible(false);
    setVisible(true);
    expect(told.mock.calls.slice(4)).toEqual([[3], [0], [3]]);
  });

  test('takes new messages with a sound, and is marked read once', async () => {
    const told = jest.fn();
    engine.onMessageHere = told;
    const elsewhere = jest.fn();
    engine.onNewMessage = elsewhere;
    setConversations([conversation(ROOM)]);
    openThread();
    engine.claim(ROOM);
    await pass();
    // The user's own message, with the id of the session set up above, makes no sound.
    await answer({ messages: [message(4, { user_id: 1 })] });
    expect(told).not.toHaveBeenCalled();

    // Both the unread row and the new message schedule a read mark. The second timer replaces the
    // first, so one call goes out, after 600 ms.
    await answer({ messages: [message(5)], conversations: [conversation(ROOM, { unread: 1 })] });
    expect(told).toHaveBeenCalledTimes(1);
    expect(findConversation(ROOM)?.unread).toBe(0);
    expect(elsewhere).not.toHaveBeenCalled();
    await pass(599);
    expect(mockMarkRead).not.toHaveBeenCalled();
    await pass(1);
    expect(mockMarkRead.mock.calls).toEqual([[ROOM]]);
  });

  test('is marked read again after a refusal, and once more when it is left', async () => {
    const leave = engine.claim(ROOM);
    mockMarkRead.mockRejectedValue(new ApiError('Çok hızlı', 429));
    void engine.markRead(ROOM);
    // The calls come at 0, 10,000 and 20,000 ms; the next one is due at 30,000.
    await pass(25_000);
    expect(mockMarkRead).toHaveBeenCalledTimes(3);
    // A read mark is still due, so leaving sends it at once. When that is refused as well, the
    // conversation is no longer active and nothing is scheduled again.
    leave();
    await pass(25_000);
    expect(mockMarkRead).toHaveBeenCalledTimes(4);
    mockMarkRead.mockResolvedValue(0);
  });

  test('is marked read also when it is left just after a message has come', async () => {
    const leave = engine.claim(ROOM);
    await pass();
    await answer({ fp: 'f', conversations: [conversation(ROOM, { unread: 1 })] });
    expect(findConversation(ROOM)?.unread).toBe(0);
    // Leaves before the 600 ms are over. The list shows the row as read already, so the mark must
    // go out now or the server would never hear of it.
    leave();
    await pass(1000);
    expect(mockMarkRead.mock.calls).toEqual([[ROOM]]);
  });

  test('has the list asked for whole after a read mark that failed', async () => {
    openThread();
    engine.claim(ROOM);
    await pass();
    mockMarkRead.mockRejectedValueOnce(new ApiError('Olmadı', 500));
    await answer({ fp: 'f', messages: [message(5)], conversations: [conversation(ROOM, { unread: 1 })] });
    expect(last().request).toMatchObject({ fp: 'f' });
    // The read mark fails here, while a request with the fingerprint 'f' is already waiting. The
    // doubt about the list therefore shows in the request after the next answer, and ends with a
    // list that arrives.
    await pass(600);
    await answer();
    expect(last().request).toMatchObject({ fp: null });
    await answer({ fp: 'f', conversations: [conversation(ROOM)] });
    expect(last().request).toMatchObject({ fp: 'f' });
  });

  test('gets its messages once it is loaded, and catches up after a full answer', async () => {
    openThread([], 'loading');
    engine.claim(ROOM);
    await pass();
    // This request was sent with `after` null, so its messages are left out while the typing names
    // are applied. Once the thread is ready the engine asks anew, and they are not lost.
    await answer({ messages: [message(9)], typing: ['Mert'] });
    expect(useThreads.getState().threads[ROOM]).toMatchObject({ typing: ['Mert'], messages: [] });

    openThread();
    await pass();
    expect(last().request).toMatchObject({ v: null, after: 3 });
    // 100 messages reach the cap, so more may be left at the server. Their ids run from 10 to 109,
    // and the thread is loaded on from there.
    await answer({ messages: Array.from({ length: 100 }, (_, index) => message(10 + index)) });
    expect(mockMessages).toHaveBeenCalledWith(ROOM, { after: 109 });
  });

  test.each(['load', 'loadOlder'] as const)('is asked about again when %s brings an outdated page', async (load) => {
    useThreads.setState({
      threads: { [ROOM]: { ...emptyThread, status: 'ready', messages: [message(5)], hasBefore: true } },
    });
    engine.claim(ROOM);
    await pass();
    let arrive!: (page: MessagePage) => void;
    mockMessages.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)));
    void useThreads.getState()[load](ROOM);
    await answer({ now: '2026-05-04T10:00:02Z', removed: [4] });
    // This page is a second older than the last answer and still holds message 4. The thread's
    // cursor steps back from :02 to :01, and the engine asks anew from there, so the removal is
    // told again.
    arrive({ messages: [message(3), message(4)], has_before: false, now: '2026-05-04T10:00:01Z' });
    await pass();
    expect(last().request).toMatchObject({ v: null, since: '2026-05-04T10:00:01Z' });
    await answer({ now: '2026-05-04T10:00:03Z', removed: [4] });
    expect(useThreads.getState().threads[ROOM]?.messages).toEqual([message(3), message(5)]);
  });

  test('is loaded as soon as the server answers anything again', async () => {
    useThreads.setState({ threads: { [ROOM]: { ...emptyThread, status: 'error' } } });
    engine.claim(ROOM);
    await pass();
    await answer();
    expect(mockMessages).not.toHaveBeenCalled();
    // An answered wait does not load a failed thread; the engine's retryLoad does, when the server
    // is back.
    void retryUnanswered();
    expect(mockMessages.mock.calls).toEqual([[ROOM]]);
  });

  test('is asked for its rights after news that show nowhere, but not again and again', async () => {
    openThread();
    engine.claim(ROOM);
    await pass();
    await answer();
    await answer({ v: 'a', messages: [message(4)] });
    // None of these three is news that shows nowhere: the first follows a request without a
    // version, the second adds a message, and the third repeats version 'a'.
    await answer({ v: 'a' });
    await pause();
    expect(mockConversation).not.toHaveBeenCalled();
    // Both bring a new version, but neither a list nor a change in the threads. That points to the
    // rights, yet two in a row make one request.
    for (const v of ['b', 'c']) await answer({ v });
    expect(mockConversation.mock.calls).toEqual([[ROOM]]);
    expect(useThreads.getState().threads[ROOM]?.detail?.can_post).toBe(true);
    await pass(10_001);
    await answer({ v: 'd' });
    expect(mockConversation).toHaveBeenCalledTimes(2);
  });

  test.each<[when: string, happens: () => unknown]>([
    ['somebody else writes to who may not answer', () => answer({ messages: [message(4)], conversations: [] })],
    ['the app is back on screen', () => [false, true].forEach(setVisible)],
    ['the server answers again', () => void retryUnanswered()],
  ])('is asked for its rights when %s, and ten seconds after the last look', async (_when, happens) => {
    const blocked = { ...conversation(ROOM, { can_post: false }), members: [] };
    // Answers the first look alone. Later looks get the usual detail, in which the user may write,
    // so can_post turning true proves a second look.
    mockConversation.mockResolvedValueOnce(blocked);
    openThread();
    engine.claim(ROOM);
    await useThreads.getState().refreshDetail(ROOM);
    await answer();
    const mayWrite = () => useThreads.getState().threads[ROOM]?.detail?.can_post;
    await happens();
    await pass(9000);
    expect(mayWrite()).toBe(false);
    await pass(1001);
    expect(mayWrite()).toBe(true);
  });

  test('is asked for its rights when a line tells what has become of it, not with every message', async () => {
    openThread();
    engine.claim(ROOM);
    await pass();
    await answer({ messages: [message(4)], conversations: [] });
    await pass();
    expect(mockConversation).not.toHaveBeenCalled();
    // An ordinary message asks for nothing here, since the thread is not known to be closed to the
    // user. A system line does, whatever the rights were.
    await answer({ messages: [message(5, { type: 'system' })], conversations: [] });
    await pass();
    expect(mockConversation.mock.calls).toEqual([[ROOM]]);
  });

  test('shows nobody typing of whom it has heard nothing for eight seconds', async () => {
    openThread();
    engine.claim(ROOM);
    await pass();
    const typing = () => useThreads.getState().threads[ROOM]?.typing;
    await answer({ typing: ['Mert'] });
    await pass(5000);
    await answer({ typing: ['Mert'] });
    // The second answer starts the eight seconds again at 5000, so the name goes at 13,000: still
    // there at 12,900, gone at 13,100.
    await pass(7900);
    expect(typing()).toEqual(['Mert']);
    await pass(200);
    expect(typing()).toEqual([]);
  });

  test('shows nobody typing once the connection is gone', async () => {
    openThread();
    engine.claim(ROOM);
    await pass();
    await answer({ typing: ['Mert'] });
    expect(useThreads.getState().threads[ROOM]?.typing).toEqual(['Mert']);
    // A failed request clears the names at once, without waiting for the eight seconds.
    await fail(new ApiError('Bağlantı yok', 0, 'network'));
    expect(useThreads.getState().threads[ROOM]?.typing).toEqual([]);
  });

  test('is asked about its newest messages also while an old part of it is shown', async () => {
    const told = jest.fn();
    engine.onMessageHere = told;
    openThread([message(500)]);
    mockMessages.mockResolvedValueOnce({ messages: [message(10), message(11)], has_before: true, has_after: true });
    await useThreads.getState().jumpTo(ROOM, 10);
    engine.claim(ROOM);
    await pass();
    // The thread shows 10 and 11, but the request goes by knownUpto, which is still 500. Going by
    // the shown messages would fetch all between again.
    expect(last().request).toMatchObject({ c: ROOM, after: 500 });
    await answer({ messages: [message(501)] });
    expect(told).toHaveBeenCalledTimes(1);
    expect(last().request).toMatchObject({ after: 501 });

    // The last page was written before that message.
    mockMessages.mockResolvedValueOnce({ messages: [message(500)], has_before: true, has_after: false });
    await useThreads.getState().loadNewer(ROOM);
    await pass();
    expect(last().request).toMatchObject({ v: null, after: 500 });
    // Message 501 was told of before it could be shown. It now joins the thread, but makes no
    // second sound, because its id is not above the last one notified.
    await answer({ messages: [message(501)] });
    expect(useThreads.getState().threads[ROOM]?.messages.map(({ id }) => id)).toEqual([10, 11, 500, 501]);
    expect(told).toHaveBeenCalledTimes(1);
  });

  test('tells of a message once, also where it cannot be shown yet', async () => {
    const told = jest.fn();
    engine.onMessageHere = told;
    useThreads.setState({ threads: { [ROOM]: { ...emptyThread, status: 'ready', hasAfter: true } } });
    engine.claim(ROOM);
    await pass();
    // Two messages in one answer call the listener once, as only the highest id is compared: 9 is
    // above 0, the repeat is not above 9, and 10 is.
    await answer({ messages: [message(8), message(9)] });
    await answer({ messages: [message(8), message(9)], typing: ['Mert'] });
    expect(told).toHaveBeenCalledTimes(1);
    await answer({ messages: [message(8), message(9), message(10)] });
    expect(told).toHaveBeenCalledTimes(2);
  });
});

test('an opened thread learns what others change about its conversation', async () => {
  const detail = conversation(ROOM) as ConversationDetail;
  useThreads.setState({ threads: { [ROOM]: { ...emptyThread, status: 'ready', detail } } });
  setConversations([conversation(ROOM), conversation(6)]);
  // Neither change calls for a new detail: the first is a mere unread count, and conversation 6
  // has no opened thread.
  await answer({ conversations: [conversation(ROOM, { unread: 2 }), conversation(6, { title: 'Kapalı sohbet' })] });
  expect(mockConversation).not.toHaveBeenCalled();
  await answer({ conversations: [conversation(ROOM, { title: 'Yeni ad' })] });
  expect(mockConversation.mock.calls).toEqual([[ROOM]]);
  expect(useThreads.getState().threads[ROOM]?.detail?.title).toBe('Yeni ad');
});

test('in the background nothing is asked; coming back asks at once and marks the conversation read', async () => {
  openThread();
  engine.claim(ROOM);
  await pass();
  const waiting = last();
  setVisible(false);
  // Going to the background has aborted this request, so its total must not arrive.
  waiting.resolve({ v: 'a', total: 42 });
  await pass(30_300);
  expect(last()).toBe(waiting);
  expect(useChatCounts.getState().total).not.toBe(42);

  setVisible(true);
  await pass();
  expect(last().request).toMatchObject({ v: null, c: ROOM });
  const count = mockWaits.length;
  // Coming back sends a single request, which then stays open; the read mark follows after its
  // usual 600 ms.
  await pass(2000);
  expect(mockWaits).toHaveLength(count);
  expect(mockMarkRead).toHaveBeenCalledTimes(1);
});

test('once stopped, it asks for nothing when the app comes back', async () => {
  // Stopping also removes the app state listener, so the changes of visibility below reach nobody.
  engine.stop();
  const count = mockWaits.length;
  setVisible(false);
  setVisible(true);
  await pass(5000);
  expect(mockWaits).toHaveLength(count);
});

test('an answer is dispatched in one order', async () => {
  const order: string[] = [];
  const note = (what: string) => () => void order.push(what);
  openThread();
  engine.claim(ROOM);
  await pass();
  engine.onWake = note('wake');
  engine.onRing = note('ring');
  engine.onGroupCalls = note('group calls');
  watchBus.listen(() => {
    order.push('watch');
    // A listener that fails must not keep the ring and the group calls from being passed on.
    throw new Error('kötü dinleyici');
  });
  // 'list' is noted when the conversation list first enters the query cache. With a list there
  // beforehand it would be an update, and the entry would be missing.
  const stops = [
    useChatCounts.subscribe(note('counts')),
    useThreads.subscribe(note('thread')),
    queryClient.getQueryCache().subscribe(({ type }) => type === 'added' && order.push('list')),
  ];
  await answer({
    group_calls: [],
    signals: [{ call: {} as never }],
    watch: null,
    typing: ['Mert'],
    conversations: [conversation(1)],
    total: 1234,
  });
  for (const stop of stops) stop();
  expect(order).toEqual(['wake', 'counts', 'list', 'thread', 'watch', 'ring', 'group calls']);
});

test('folders are fetched anew when their version changes, not when it is first told', async () => {
  const refetch = jest.spyOn(queryClient, 'invalidateQueries');
  // With no folder version known yet, the first one is just remembered: 1 sets it, 1 again changes
  // nothing, and 2 differs and causes the one refetch.
  await answer({ folders_v: '1' });
  await answer({ folders_v: '1' });
  expect(refetch).not.toHaveBeenCalled();
  await answer({ folders_v: '2' });
  expect(refetch).toHaveBeenCalledTimes(1);
});

test('an answer that cannot be applied whole is asked for anew', async () => {
  await answer({ v: 'a', fp: 'f' });
  engine.onRing = () => {
    throw new Error('kötü çağrı');
  };
  // The engine has taken over 'b' and 'g' before the ring fails. It must forget both, or the
  // server would believe the answer was applied and not send the lost part again.
  last().resolve({ v: 'b', fp: 'g', signals: [{ call: {} as never }] });
  expect(await pause()).toBe(1000);
  expect(last().request).toEqual({ v: null, fp: null });
});

test('after a sign-out a late answer changes nothing', async () => {
  // Belongs to the session that ends on the next line. Its answer must reach neither the counts
  // nor the list.
  const waiting = last();
  await useSession.getState().signOut();
  waiting.resolve({ v: 'a', total: 42, conversations: [conversation(1)] });
  await pass();
  expect(useChatCounts.getState().total).toBe(0);
  expect(findConversation(1)).toBeUndefined();
});

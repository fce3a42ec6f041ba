import { AppState } from 'react-native';
import { ApiError, getApi } from '@/api/apiFactory';
import type { CallRecord, LiveGroupCall } from '@/api/records/calls';
import type { ConversationSummary, Message, WaitAnswer, WaitRequest } from '@/api/records/chat';
import { queryClient, whenServerIsBack } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { FOLDERS_KEY } from '@/chat/engine/conversations/chatFolders';
import {
  CONV_KEY,
  type ConversationCache,
  isListDoubtful,
  markConversationRead,
  patchConversation,
  setConversations,
  useChatCounts,
} from '@/chat/engine/conversations/conversationList';
import { threadCursor } from '@/chat/engine/threads/messagePages';
import { type ThreadState, useThreads } from '@/chat/engine/threads/threads';
import { MireloNative } from '@/platform/mireloNative';
import { ActiveClaims } from './activeClaims';
import { findNewMessage, type NewMessage } from './newMessage';
import { watchBus } from './watchBus';

export { watchBus } from './watchBus';

/** An answer with this many new messages may not have carried them all. */
const REALTIME_MESSAGE_CAP = 100;

// Milliseconds. The request itself times out sooner than the deadline, which covers an answer that never completes.
const DEADLINE_MS = 45_000;
const BACK_OFF_MS = [1000, 2000, 5000, 10_000] as const;
const REFUSED_PAUSE_MS = 10_000;
const DENIED_PAUSE_MS = 5000;
/** After an answer that came at once and brought nothing new: else hundreds of requests would leave in a second. */
const NOT_HELD_PAUSE_MS = 1000;
const AT_ONCE_MS = 1000;
const BACKGROUND_CHECK_MS = 1000;
const READ_DELAY_MS = 600;
const READ_AGAIN_MS = 10_000;

/** Not signed in any more, not allowed, or too old an app: asking more often changes nothing. */
const REFUSED = [401, 403, 426];

/** The list with the conversation on screen marked read; the same list when it is read already. */
function withActiveRead(list: ConversationSummary[], conversationId: number): ConversationSummary[] {
  const isUnread = (row: ConversationSummary) =>
    row.id === conversationId && (row.unread > 0 || Boolean(row.unread_mentions) || Boolean(row.marked_unread));
  if (!list.some(isUnread)) return list;
  return list.map((row) => (isUnread(row) ? { ...row, unread: 0, unread_mentions: 0, marked_unread: false } : row));
}

/** Whether new messages can be added to the thread: it is loaded up to its end. */
const takesMessages = (thread: ThreadState | undefined): boolean => thread?.status === 'ready' && !thread.hasAfter;

/**
 * - stopped: nobody is signed in.
 * - background: the app is not on screen, and nothing is asked.
 * - waiting: a request waits at the server for something new.
 * - pausing: the next request goes out after a pause, often of no time.
 */
type State = 'stopped' | 'background' | 'waiting' | 'pausing';

/** Keeps the app current by one long poll: while it runs in the foreground, exactly one request waits at the server. */
export class RealtimeEngine {
  /** Called with a new message in a conversation that is not on screen. */
  onNewMessage: ((message: NewMessage) => void) | null = null;
  /** Called when somebody has written in the conversation on screen. */
  onMessageHere: (() => void) | null = null;
  /** Called with ringing calls. */
  onRing: ((calls: CallRecord[]) => void) | null = null;
  /** Called with the running group calls, whenever the server lists them. */
  onGroupCalls: ((calls?: LiveGroupCall[]) => void) | null = null;
  /** Called when anything at all has changed. */
  onWake: (() => void) | null = null;

  private state: State = 'stopped';
  /** Ends the request or the timer of the state. */
  private endState = () => {};
  private endListening = () => {};
  private fails = 0;
  /** The change version and the list's fingerprint of the last answer. */
  private v: string | null = null;
  private fp: string | null = null;
  private foldersV: string | null = null;
  private active: number | null = null;
  private readonly claims = new ActiveClaims();
  /** The newest message for which `onMessageHere` was called. */
  private lastNotifiedId = 0;
  private readTimer: ReturnType<typeof setTimeout> | null = null;

  get activeConversation(): number | null {
    return this.active;
  }

  /** The server could not be reached at the last try. */
  get isCutOff(): boolean {
    return this.fails > 0;
  }

  private get isInFront(): boolean {
    return this.state === 'waiting' || this.state === 'pausing';
  }

  private get isAway(): boolean {
    return this.state === 'background';
  }

  start(): void {
    if (this.state !== 'stopped') return;
    const app = AppState.addEventListener('change', (state) => this.followApp(state));
    // Messages that came before the thread was ready were not added, and have to be sent again.
    const endThreads = useThreads.subscribe(({ threads }, before) => {
      const { active } = this;
      if (active === null || threads === before.threads) return;
      if (takesMessages(threads[active]) && !takesMessages(before.threads[active])) this.askAnew();
    });
    // So has what a page lacks that was made before the last answer and came after it.
    const endCursor = threadCursor.subscribe((now, before) => {
      if (this.active !== null && now[this.active]! < before[this.active]!) this.askAnew();
    });
    const endRetry = whenServerIsBack(() => this.retryLoad());
    this.endListening = () => {
      // Without a page there is nothing to listen to.
      app?.remove();
      endThreads();
      endCursor();
      endRetry();
    };
    this.enter(AppState.currentState === 'active' ? 'waiting' : 'background');
  }

  stop(): void {
    this.endListening();
    this.endListening = () => {};
    this.forget();
    this.enter('stopped');
  }

  pause(): void {
    if (this.isInFront) this.enter('background');
  }

  /** Asks for everything new right now. */
  resync(): void {
    if (!useSession.getState().token) return;
    // Should it fail, too, the next pause is a short one: somebody waits for the line.
    this.fails = Math.min(this.fails, 1);
    if (this.state === 'stopped') this.start();
    else this.askAnew();
  }

  /** Makes the conversation the one on screen until the function given back is called. */
  claim(conversationId: number): () => void {
    const token = this.claims.claim(conversationId);
    this.followClaims();
    let isHeld = true;
    return () => {
      if (!isHeld) return;
      isHeld = false;
      this.claims.release(token);
      if (!this.claims.holds(conversationId)) useThreads.getState().clearTyping(conversationId);
      this.followClaims();
    };
  }

  // States ---------------------------------------------------------------------

  /** The one place that moves between the states. */
  private enter(state: State, pauseMs = 0): void {
    this.endState();
    this.endState = () => {};
    const wasAway = this.isAway;
    this.state = state;
    if (this.isAway !== wasAway) this.tellPhone();
    if (state === 'pausing') {
      // Always through a timer: a client that answers at once would never let anything else run.
      const timer = setTimeout(() => this.enter('waiting'), pauseMs);
      this.endState = () => clearTimeout(timer);
    } else if (state === 'background') {
      // After the return everything is asked for anew. Some systems do not report the return.
      this.v = null;
      const timer = setInterval(() => this.followApp(AppState.currentState), BACKGROUND_CHECK_MS);
      this.endState = () => clearInterval(timer);
    } else if (state === 'waiting') {
      const request = new AbortController();
      const deadline = setTimeout(() => this.enter('pausing'), DEADLINE_MS);
      this.endState = () => {
        clearTimeout(deadline);
        request.abort();
      };
      void this.ask(request.signal);
    }
  }

  /** Without a version the server answers at once, with the whole state of the conversation on screen. */
  private askAnew(): void {
    this.v = null;
    if (this.isInFront) this.enter('pausing');
  }

  /** The next answer brings everything, the conversation list included. */
  private forget(): void {
    this.v = null;
    this.fp = null;
  }

  /** The phone need not announce what is on screen. Once the app is left, that is nothing. */
  private tellPhone(): void {
    MireloNative.setForegroundConversation((!this.isAway && this.claims.top) || 0);
  }

  private followClaims(): void {
    const { top } = this.claims;
    this.tellPhone();
    if (top === this.active) return;
    // The list shows it as read already.
    if (this.readTimer && this.active !== null && this.isInFront) void this.markRead(this.active);
    this.active = top;
    this.lastNotifiedId = 0;
    this.askAnew();
  }

  private followApp(app: string | null | undefined): void {
    if (app !== 'active') this.pause();
    else if (this.isAway) {
      this.enter('pausing');
      this.resumeActive();
    }
  }

  // One request ----------------------------------------------------------------

  private async ask(signal: AbortSignal): Promise<void> {
    let pause = 0;
    try {
      const request = this.nextRequest();
      const askedAt = Date.now();
      const answer = await getApi().wait(request, signal);
      // Whoever has aborted the request has entered the next state, too.
      if (signal.aborted) return;
      pause = this.take(answer, request, Date.now() - askedAt);
    } catch (error) {
      if (signal.aborted) return;
      pause = this.pauseAfter(error);
    }
    if (!signal.aborted) this.enter('pausing', pause);
  }

  private nextRequest(): WaitRequest {
    const request: WaitRequest = { v: this.v, fp: isListDoubtful() ? null : this.fp };
    const { active } = this;
    if (active === null) return request;
    const thread = useThreads.getState().threads[active];
    return {
      ...request,
      c: active,
      after: thread?.status === 'ready' ? thread.knownUpto : null,
      since: threadCursor.getState()[active],
    };
  }

  /** Applies an answer, and gives the pause to make before the next request. */
  private take(answer: WaitAnswer, request: WaitRequest, tookMs: number): number {
    this.fails = 0;
    try {
      this.handle(answer, request);
    } catch (error) {
      // Part of the answer may be lost.
      this.forget();
      throw error;
    }
    if (answer.wait_denied) return DENIED_PAUSE_MS;
    // Without a version the server has nothing to hold the next request for.
    const isHeld = this.v !== null && (this.v !== request.v || tookMs >= AT_ONCE_MS);
    return isHeld ? 0 : NOT_HELD_PAUSE_MS;
  }

  private pauseAfter(error: unknown): number {
    if (error instanceof ApiError && error.code === 'aborted') return 0;
    // Without a connection we do not learn when the others stop typing.
    if (this.active !== null) useThreads.getState().clearTyping(this.active);
    if (error instanceof ApiError && REFUSED.includes(error.status)) return REFUSED_PAUSE_MS;
    const pause = BACK_OFF_MS[Math.min(this.fails, BACK_OFF_MS.length - 1)]!;
    this.fails += 1;
    // The server then answers as soon as it can, and not only when there is news: others wait to hear that it is back.
    this.v = null;
    return pause;
  }

  // The answer -----------------------------------------------------------------

  private handle(answer: WaitAnswer, { c: conversation = null, after, v: before }: WaitRequest): void {
    const { v = null, fp, folders_v, conversations, watch, signals } = answer;
    const isNew = v !== this.v;
    this.v = v;
    if (isNew) this.onWake?.();
    if (fp) this.fp = fp;
    useChatCounts.getState().set(answer);

    if (folders_v !== undefined && folders_v !== this.foldersV) {
      if (this.foldersV !== null) void queryClient.invalidateQueries({ queryKey: FOLDERS_KEY });
      this.foldersV = folders_v;
    }
    if (conversations) this.takeList(conversations, fp, conversation);
    if (conversation !== null) {
      if (conversation === this.active)
        this.takeThreadEvents(answer, conversation, after != null, isNew && before != null);
      if (watch !== undefined) watchBus.emit(conversation, watch);
    }
    if (signals?.length) this.onRing?.(signals.map(({ call }) => call));
    if ('group_calls' in answer) this.onGroupCalls?.(answer.group_calls);
  }

  private takeList(conversations: ConversationSummary[], fp: string | undefined, conversation: number | null): void {
    const before = queryClient.getQueryData<ConversationCache>(CONV_KEY)?.list ?? [];
    const message = findNewMessage(before, conversations, conversation);
    if (message) this.onNewMessage?.(message);
    const isOnScreen = conversation !== null && conversation === this.active && this.isInFront;
    const list = isOnScreen ? withActiveRead(conversations, conversation) : conversations;
    setConversations(list, fp);
    useThreads.getState().followList(before, list);
    if (isOnScreen && list !== conversations) this.scheduleRead(conversation);
  }

  private takeThreadEvents(answer: WaitAnswer, conversation: number, wasReady: boolean, isNews: boolean): void {
    const messages = (wasReady && answer.messages) || [];
    const { threads, applyRealtime, followNews, catchUp } = useThreads.getState();
    applyRealtime(conversation, { ...answer, messages });
    const myId = useSession.getState().me?.user.id;
    const isClosed = threads[conversation]?.detail?.can_post === false;
    const tellsOfRights = ({ type, user_id }: Message) => type === 'system' || (isClosed && user_id !== myId);
    const showsNowhere = isNews && !answer.conversations && threads === useThreads.getState().threads;
    if (showsNowhere || messages.some(tellsOfRights)) followNews(conversation);
    const newest = messages.reduce((id, one) => (one.user_id === myId ? id : Math.max(id, one.id)), 0);
    // The same message may come twice: before and after the thread is ready for it.
    if (newest > this.lastNotifiedId) {
      this.lastNotifiedId = newest;
      this.scheduleRead(conversation);
      this.onMessageHere?.();
    }
    if (messages.length >= REALTIME_MESSAGE_CAP) void catchUp(conversation);
  }

  /** Asks for what the thread on screen has missed without a connection. */
  private retryLoad(): void {
    const { active } = this;
    if (active === null) return;
    const { threads, catchUp, followNews } = useThreads.getState();
    if (threads[active]?.status === 'error') void catchUp(active);
    else followNews(active);
  }

  // Read marks -----------------------------------------------------------------

  /** One timer is enough: only the conversation on screen is marked. */
  private scheduleRead(conversationId: number, delayMs = READ_DELAY_MS): void {
    this.endReadTimer();
    this.readTimer = setTimeout(() => {
      this.readTimer = null;
      if (conversationId === this.active && this.isInFront) void this.markRead(conversationId);
    }, delayMs);
  }

  /** Marks the conversation on screen read. What the server refuses is sent again after a while. */
  async markRead(conversationId: number): Promise<void> {
    this.endReadTimer();
    const isRead = await markConversationRead(conversationId);
    if (!isRead && conversationId === this.active) this.scheduleRead(conversationId, READ_AGAIN_MS);
  }

  private endReadTimer(): void {
    if (this.readTimer) clearTimeout(this.readTimer);
    this.readTimer = null;
  }

  private resumeActive(): void {
    const conversation = this.active;
    if (conversation === null || !useSession.getState().token) return;
    MireloNative.clearConversationNotifications(conversation);
    const { catchUp, followNews } = useThreads.getState();
    void catchUp(conversation);
    followNews(conversation);
    patchConversation(conversation, (row) => withActiveRead([row], conversation)[0]!);
    this.scheduleRead(conversation);
  }
}

export const realtime = new RealtimeEngine();

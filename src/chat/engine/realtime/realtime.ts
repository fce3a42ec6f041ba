import { router } from 'expo-router';
import { AppState, type AppStateStatus } from 'react-native';
import { ApiError, getApi } from '@/api/apiFactory';
import type { CallRecord, LiveGroupCall } from '@/api/records/calls';
import type { ConversationSummary, WaitAnswer, WaitRequest } from '@/api/records/chat';
import type { WatchSession } from '@/api/records/watch';
import { queryClient } from '@/api/serverCache';
import { sessionGuard } from '@/api/sessionGuard';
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
import { newMessagesAfter, type ThreadState, threadCursor, useThreads } from '@/chat/engine/threads/threads';
import { MireloNative } from '@/platform/mireloNative';
import { toast } from '@/services/toastStore';
import { playChatSound } from '@/ui/chatSounds';
import { ActiveClaims } from './activeClaims';
import { newMessageToast } from './newMessageToast';

export { ActiveClaims } from './activeClaims';

/** An answer with this many new messages may not have carried them all. */
export const REALTIME_MESSAGE_CAP = 100;

// Milliseconds. The request itself times out sooner than the deadline, which covers an answer that never completes.
const DEADLINE_MS = 45_000;
const BACK_OFF_MS = [1000, 2000, 5000, 10_000] as const;
const REFUSED_PAUSE_MS = 10_000;
const DENIED_PAUSE_MS = 5000;
/** After an answer that came at once and brought nothing new: else hundreds of requests would leave in a second. */
const NOT_HELD_PAUSE_MS = 1000;
const AT_ONCE_MS = 1000;
const BACKGROUND_CHECK_MS = 1000;
const RESTART_MS = 1000;
const READ_DELAY_MS = 600;

/** Not signed in any more, not allowed, or too old an app: asking more often changes nothing. */
const REFUSED = [401, 403, 426];

type WatchListener = (conversationId: number, watch: WatchSession | null) => void;

let watchListener: WatchListener | null = null;

/** Hands the watch state of the conversation on screen to the one store that keeps it. */
export const watchBus = {
  listen(listener: WatchListener): void {
    watchListener = listener;
  },

  emit(conversationId: number, watch: WatchSession | null): void {
    try {
      watchListener?.(conversationId, watch);
    } catch {
      // A fault in watching together must not hold up the messages.
    }
  },
};

/** The list as it is once the conversation on screen counts as read; the same list when it does already. */
export function withActiveRead(list: ConversationSummary[], conversationId: number): ConversationSummary[] {
  const isUnread = (row: ConversationSummary) =>
    row.id === conversationId && (row.unread > 0 || Boolean(row.unread_mentions) || Boolean(row.marked_unread));
  if (!list.some(isUnread)) return list;
  return list.map((row) => (isUnread(row) ? { ...row, unread: 0, unread_mentions: 0, marked_unread: false } : row));
}

/** What a thread's own screen tells of its conversation, and others may change. */
const FACE = ['title', 'subtitle', 'avatar', 'can_post'] as const satisfies (keyof ConversationSummary)[];

/** Whether new messages can enter the thread: it is loaded, and up to its end. */
const takesNews = (thread: ThreadState | undefined): boolean => thread?.status === 'ready' && !thread.hasAfter;

/** Always passes through a timer: a client that answers at once would otherwise never let anything else run. */
const sleep = (ms: number, signal?: AbortSignal): Promise<void> =>
  new Promise((resolve) => {
    const timer = setTimeout(wake, signal?.aborted ? 0 : ms);
    function wake() {
      clearTimeout(timer);
      signal?.removeEventListener('abort', wake);
      resolve();
    }
    signal?.addEventListener('abort', wake);
  });

/** Keeps the app current by one long poll: while it runs in the foreground, exactly one request waits at the server. */
export class RealtimeEngine {
  /** Told of ringing calls. */
  onRing: ((calls: CallRecord[]) => void) | null = null;
  /** Told of the group calls that run, whenever the server lists them. */
  onGroupCalls: ((calls?: LiveGroupCall[]) => void) | null = null;
  /** Told that anything at all has changed. */
  onWake: (() => void) | null = null;

  private running = false;
  private loopId = 0;
  private fails = 0;
  /** Ends the request or the pause under way. */
  private ctrl: AbortController | null = null;
  /** The change version and the list's fingerprint of the last answer. */
  private v: string | null = null;
  private fp: string | null = null;
  private foldersV: string | null = null;
  private active: number | null = null;
  /** The thread of the conversation on screen took the news of the last request. */
  private tookNews = false;
  /** The newest message of others that the user was told of there. */
  private heardUpto = 0;
  private readonly claims = new ActiveClaims();
  private readTimer: ReturnType<typeof setTimeout> | null = null;
  private appState: string | null | undefined = AppState.currentState;

  constructor() {
    // The engine lives as long as the app, and so does this listener.
    AppState.addEventListener('change', (state) => this.followApp(state));
  }

  get activeConversation(): number | null {
    return this.active;
  }

  start(): void {
    if (this.running) return;
    this.v = null;
    this.running = true;
    this.spawn();
  }

  stop(): void {
    this.running = false;
    this.v = null;
    this.fp = null;
    this.ctrl?.abort();
  }

  pause(): void {
    this.ctrl?.abort();
  }

  /** Asks for everything new right now. */
  resync(): void {
    if (!useSession.getState().token) return;
    this.v = null;
    this.ctrl?.abort();
    this.start();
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

  private followClaims(): void {
    const { top } = this.claims;
    MireloNative.setForegroundConversation(top ?? 0);
    if (top === this.active) return;
    this.active = top;
    this.heardUpto = 0;
    // Without a version the server answers at once, with the state of this conversation.
    this.v = null;
    this.ctrl?.abort();
  }

  private followApp(state: AppStateStatus): void {
    const before = this.appState;
    this.appState = state;
    if (state !== 'active') {
      this.pause();
      return;
    }
    if (before === 'active') return;
    const wasRunning = this.running;
    this.resync();
    // The loop may be asleep between two looks at the app's state: a new one takes over at once.
    if (wasRunning) this.spawn();
    this.resumeActive();
  }

  private spawn(): void {
    this.loopId += 1;
    const own = this.loopId;
    const isCurrent = () => this.running && this.loopId === own;
    const restart = () => isCurrent() && this.spawn();
    this.loop(isCurrent)
      .catch(() => {
        // The restart below is the answer to whatever ended the loop.
      })
      .then(() => isCurrent() && setTimeout(restart, RESTART_MS));
  }

  private async loop(isCurrent: () => boolean): Promise<void> {
    while (isCurrent()) {
      if (this.appState !== 'active') {
        if (AppState.currentState !== 'active') {
          await sleep(BACKGROUND_CHECK_MS);
          continue;
        }
        this.appState = 'active';
      }
      const ctrl = new AbortController();
      this.ctrl = ctrl;
      const pause = await this.turn(ctrl);
      await sleep(pause, ctrl.signal);
    }
  }

  /** One request and its answer. Gives the pause to make before the next. */
  private async turn(ctrl: AbortController): Promise<number> {
    const conversation = this.active;
    const thread = conversation === null ? undefined : useThreads.getState().threads[conversation];
    const isReady = thread?.status === 'ready';
    const isCurrent = sessionGuard();
    // What was told while the thread could not take it has to be told again, at once.
    if (takesNews(thread) && !this.tookNews) this.v = null;
    this.tookNews = takesNews(thread);
    const stopLooking = useThreads.subscribe(({ threads }) => {
      if (conversation !== null && !takesNews(thread) && takesNews(threads[conversation])) ctrl.abort();
    });
    const request: WaitRequest = { v: this.v, fp: isListDoubtful() ? null : this.fp };
    if (conversation !== null) {
      request.c = conversation;
      request.after = isReady ? newMessagesAfter(conversation) : null;
      request.since = threadCursor.get(conversation) ?? thread?.since;
    }
    const askedAt = Date.now();
    try {
      const answer = await this.wait(request, ctrl);
      const isBack = this.fails > 0;
      this.fails = 0;
      if (ctrl.signal.aborted || !isCurrent()) return 0;
      this.apply(answer, conversation, isReady);
      if (isBack && conversation !== null) this.retryLoad(conversation);
      if (answer.wait_denied) return DENIED_PAUSE_MS;
      // Without a version the server has nothing to hold the next request for.
      const isHeld = this.v !== null && (this.v !== request.v || Date.now() - askedAt >= AT_ONCE_MS);
      return isHeld ? 0 : NOT_HELD_PAUSE_MS;
    } catch (error) {
      if (ctrl.signal.aborted || (error instanceof ApiError && error.code === 'aborted')) return 0;
      // Nobody would tell of the end of it: without a connection the others would seem to type for ever.
      if (conversation !== null) useThreads.getState().clearTyping(conversation);
      if (error instanceof ApiError && REFUSED.includes(error.status)) return REFUSED_PAUSE_MS;
      const pause = BACK_OFF_MS[Math.min(this.fails, BACK_OFF_MS.length - 1)]!;
      this.fails += 1;
      return pause;
    } finally {
      stopLooking();
    }
  }

  /** Ends with the handle even where the client does not. */
  private async wait(request: WaitRequest, ctrl: AbortController): Promise<WaitAnswer> {
    const deadline = setTimeout(() => ctrl.abort(), DEADLINE_MS);
    const cancelled = new Promise<never>((_, reject) => {
      ctrl.signal.addEventListener('abort', () => reject(new ApiError('Sunucu yanıt vermedi.', 0, 'timeout')));
    });
    try {
      return await Promise.race([getApi().wait(request, ctrl.signal), cancelled]);
    } finally {
      clearTimeout(deadline);
    }
  }

  private apply(answer: WaitAnswer, conversation: number | null, wasReady: boolean): void {
    try {
      this.handle(answer, conversation, wasReady);
    } catch (error) {
      // Part of the answer may be lost: the next request must not count it as known.
      this.v = null;
      this.fp = null;
      throw error;
    }
  }

  private handle(answer: WaitAnswer, conversation: number | null, wasReady: boolean): void {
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
      if (conversation === this.active) this.takeThreadEvents(answer, conversation, wasReady);
      if (watch !== undefined) watchBus.emit(conversation, watch);
    }
    if (signals?.length) this.onRing?.(signals.map(({ call }) => call));
    if ('group_calls' in answer) this.onGroupCalls?.(answer.group_calls);
  }

  private takeList(conversations: ConversationSummary[], fp: string | undefined, conversation: number | null): void {
    const held = queryClient.getQueryData<ConversationCache>(CONV_KEY)?.list ?? [];
    const news = newMessageToast(held, conversations, conversation);
    if (news) {
      const params = { id: String(news.conversationId) };
      toast.show({ ...news.toast, onPress: () => router.push({ pathname: '/sohbet/[id]', params }) });
    }
    const isOnScreen = conversation !== null && conversation === this.active && this.appState === 'active';
    const list = isOnScreen ? withActiveRead(conversations, conversation) : conversations;
    setConversations(list, fp);
    this.refreshOpened(held, list);
    if (isOnScreen && list !== conversations) this.scheduleRead(conversation);
  }

  /** An opened thread holds more of its conversation than the list tells: a group renamed by somebody else, say. */
  private refreshOpened(before: ConversationSummary[], now: ConversationSummary[]): void {
    const { threads, refreshDetail } = useThreads.getState();
    const old = new Map(before.map((row) => [row.id, row]));
    for (const row of now) {
      const last = threads[row.id]?.detail && old.get(row.id);
      if (last && FACE.some((field) => row[field] !== last[field])) void refreshDetail(row.id);
    }
  }

  private takeThreadEvents(answer: WaitAnswer, conversation: number, wasReady: boolean): void {
    const messages = (wasReady && answer.messages) || [];
    const { applyRealtime, catchUp } = useThreads.getState();
    applyRealtime(conversation, { ...answer, messages });
    const myId = useSession.getState().me?.user.id;
    const newest = messages.reduce((id, one) => (one.user_id === myId ? id : Math.max(id, one.id)), 0);
    // A thread that ends before its newest message is told of the same ones again and again.
    if (newest > this.heardUpto) {
      this.heardUpto = newest;
      this.scheduleRead(conversation);
      playChatSound('receive');
    }
    if (messages.length >= REALTIME_MESSAGE_CAP) void catchUp(conversation);
  }

  /** A thread that could not be loaded without a connection comes by itself with the next one. */
  private retryLoad(conversation: number): void {
    const { threads, catchUp } = useThreads.getState();
    if (threads[conversation]?.status === 'error') void catchUp(conversation);
  }

  /** One timer for all conversations: only the one on screen is ever marked. */
  private scheduleRead(conversationId: number): void {
    if (this.readTimer) clearTimeout(this.readTimer);
    this.readTimer = setTimeout(() => void this.markRead(conversationId), READ_DELAY_MS);
  }

  private async markRead(conversationId: number): Promise<void> {
    if (conversationId === this.active && this.appState === 'active') await markConversationRead(conversationId);
  }

  private resumeActive(): void {
    const conversation = this.active;
    if (conversation === null || !useSession.getState().token) return;
    MireloNative.clearConversationNotifications(conversation);
    void useThreads.getState().catchUp(conversation);
    patchConversation(conversation, (row) => withActiveRead([row], conversation)[0]!);
    this.scheduleRead(conversation);
  }
}

export const realtime = new RealtimeEngine();

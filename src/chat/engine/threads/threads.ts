/*
 * Keeps the loaded messages of opened conversations in one zustand store, keyed by conversation
 * id, with the actions that load, extend, trim and clear them. Pages from the API and realtime
 * answers end up in the same list; `hasBefore` and `hasAfter` tell whether it stops short of
 * either end, and `knownUpto` holds the newest confirmed id known. Requests can overlap, so an
 * action takes its `openThread` handle before waiting and checks the current state again before it
 * uses the page. The load counters, cursors and typing timer live outside the store, and `reset`
 * empties them along with it.
 */
import { create } from 'zustand';
import { ApiError, errorMessage, getApi } from '@/api/apiFactory';
import type { ClearResult, Message } from '@/api/records/chat';
import { whenServerIsBack } from '@/api/serverCache';
import { sessionGuard } from '@/api/sessionGuard';
import { useSession } from '@/api/sessionStore';
import { patchConversation, refreshConversations, useChatCounts } from '@/chat/engine/conversations/conversationList';
import { addDataStore } from '@/services/newData';
import { orFound } from '@/services/repeated';
import { forgetLines, newestGuard } from '@/services/sendInOrder';
import { conversationDetail, detailFields, patchCachedDetail } from './conversationDetail';
import { highestConfirmedId, isLocal, isOutgoing, mergeMessages, reloadMessages } from './mergeMessages';
import { messageChanges } from './messageChanges';
import { showDeletionMarks } from './messageDeletion';
import { refreshMessageLists } from './messageLists';
import { fetchPage, threadCursor } from './messagePages';
import { hideQuotes } from './quotes';
import type { OpenThread } from './threadAccess';
import { applyThreadEvents, firstUnread, pinsDiffer, withoutHistory, withPins } from './threadEvents';
import { catchUpPlan, withoutIds } from './threadRules';
import { threadSending } from './threadSending';
import { emptyThread, type ThreadLoading, type ThreadState, type ThreadsStore } from './threadState';
import { askForUnknown } from './trueState';
import { keepUnsentMessages } from './unsentMessages';

export { emptyThread, type ThreadState, type ThreadsStore } from './threadState';

/** Messages that stay of a closed conversation: what can be seen and reported before the next answer. */
const KEPT_MESSAGES = 150;

/** Milliseconds after which somebody no longer counts as typing, unless an answer has named them again. */
const TYPING_MS = 8000;
/** One is enough: only the conversation on screen hears who is typing. */
let typingEnd: ReturnType<typeof setTimeout> | undefined;

/** Running loads, counted, and running catch-ups, by conversation. */
const loads = new Map<number, number>();
/**
 * A set is enough here, while loads are counted: `load` may run twice at once for a conversation,
 * and the end of the first must not hide the second.
 */
const catchUps = new Set<number>();

const myId = (): number | null => useSession.getState().me?.user.id ?? null;

const readThread = (id: number): ThreadState | undefined => useThreads.getState().threads[id];

const writeThread = (id: number, thread: ThreadState): void =>
  useThreads.setState(({ threads }) => ({ threads: { ...threads, [id]: thread } }));

/**
 * Handle through which asynchronous work reads and writes one conversation. The session guard is
 * taken when the handle is made, so make it before any await: `write` then drops an answer once
 * `isCurrent` says no.
 */
const openThread: OpenThread = (id) => {
  const isCurrent = sessionGuard();

  const write = (change: (thread: ThreadState) => Partial<ThreadState>) => {
    if (!isCurrent()) return;
    const held = readThread(id);
    const before = held ?? emptyThread;
    const changes = change(before);
    // Values are compared by identity, so a new array with equal contents still counts as a
    // change. A conversation not held yet is written even without a difference, which creates its
    // entry.
    const isSame = (Object.keys(changes) as (keyof ThreadState)[]).every((key) => changes[key] === before[key]);
    if (!held || !isSame) writeThread(id, { ...before, ...changes });
  };

  return {
    id,
    isCurrent,
    read: () => readThread(id),
    write,
    // Puts a message in place of its outgoing copy: the copy with the same `client_id` is taken
    // out first, or both could stay in the list. Without a `client_id` there is only the merge.
    add(message) {
      write(({ messages }) => {
        const { client_id } = message;
        const kept = client_id ? messages.filter((one) => !isOutgoing(one, client_id)) : messages;
        return { messages: mergeMessages(kept, [message]) };
      });
    },
  };
};

/** The newest message known once these have come. */
const upto = ({ knownUpto }: ThreadState, messages: readonly Message[]): number =>
  Math.max(knownUpto, highestConfirmedId(messages));

const ignore = () => {};

const details = conversationDetail(openThread);

/**
 * The methods call each other through `loading` or `details` rather than `this`, so they also work
 * when spread into the store or handed to a timer.
 */
const loading: ThreadLoading = {
  // Fetches the newest page. `before` is the state ahead of the request and decides only whether
  // this is a first opening and whether the reader has moved away; the page itself is merged into
  // the state found on arrival. With `unread` 3, a first load sets the marker from the page, while
  // reloading a ready thread keeps the marker it has.
  async load(id, unread = 0) {
    const thread = openThread(id);
    const before = thread.read();
    // A thread that is already ready keeps that status during a reload, so its messages can stay
    // on screen.
    if (!before || before.status === 'error') thread.write(() => ({ status: 'loading' }));
    loads.set(id, (loads.get(id) ?? 0) + 1);
    try {
      const page = await getApi().messages(id);
      // Whoever has gone to an older part meanwhile stays there.
      const isElsewhere = !before?.hasAfter && thread.read()?.hasAfter;
      if (page.now && !isElsewhere) threadCursor.setState({ [id]: page.now });
      const ownId = myId();
      thread.write((now) => ({
        ...(page.conversation && detailFields(page.conversation, now)),
        ...(!isElsewhere && {
          messages: reloadMessages(now.messages, page.messages, ownId),
          hasBefore: page.has_before,
          hasAfter: false,
          firstUnreadId:
            before?.status !== 'ready' && unread > 0 ? firstUnread(page.messages, unread, ownId) : now.firstUnreadId,
        }),
        knownUpto: highestConfirmedId(page.messages),
        status: 'ready',
        error: null,
        gone: false,
      }));
      if (page.conversation) patchCachedDetail(id, page.conversation);
    } catch (error) {
      // With messages at hand the thread stays ready and merely carries the error. Only an empty
      // one gets the status 'error', from which the next load starts as 'loading' again.
      thread.write(({ messages }) => ({
        status: messages.length ? 'ready' : 'error',
        error: errorMessage(error),
        gone: error instanceof ApiError && error.status === 404,
      }));
    } finally {
      // Two overlapping loads count 2, 1, 0. If `reset` has emptied the map meanwhile, the
      // fallback of 1 gives 0 and not -1.
      loads.set(id, (loads.get(id) ?? 1) - 1);
    }
  },

  async catchUp(id) {
    const thread = openThread(id);
    // The plan is 'skip', 'load' or the message id after which to ask; a running load or catch-up
    // is passed in as busy.
    const plan = catchUpPlan(thread.read(), Boolean(loads.get(id)) || catchUps.has(id));
    if (plan === 'skip') return;
    if (plan === 'load') return loading.load(id);

    catchUps.add(id);
    // After a failure the next answer of the long poll, or the next return to the thread, tries again.
    const page = await fetchPage(id, { after: plan });
    catchUps.delete(id);
    // More messages follow than fit on this page, so the newest page is loaded instead of fetching
    // one page after another.
    if (page?.has_after) return loading.load(id);
    if (!page?.messages.length || thread.read()?.hasAfter) return;
    thread.write((now) => ({
      messages: mergeMessages(now.messages, page.messages, myId()),
      knownUpto: upto(now, page.messages),
    }));
  },

  async loadOlder(id) {
    const thread = openThread(id);
    // The oldest message with a positive id; others cannot serve as an anchor for the server. A
    // result of 0 means there is none, and nothing is requested.
    const edge = ({ messages }: ThreadState) => messages.find((message) => message.id > 0)?.id ?? 0;
    const now = thread.read();
    const anchor = now ? edge(now) : 0;
    if (!now?.hasBefore || now.loadingOlder || !anchor) return;
    thread.write(() => ({ loadingOlder: true }));
    const page = await fetchPage(id, { before: anchor });
    // If the page was asked for before 120 and a jump has since made 40 the oldest id, the page is
    // dropped. The flag is cleared in either case, or no older page could be requested again.
    thread.write((late) => {
      // After a jump meanwhile, the page would no longer fit.
      if (!page || edge(late) !== anchor) return { loadingOlder: false };
      return {
        loadingOlder: false,
        messages: mergeMessages(late.messages, page.messages),
        hasBefore: page.has_before,
      };
    });
  },

  async loadNewer(id) {
    const thread = openThread(id);
    const now = thread.read();
    const anchor = highestConfirmedId(now?.messages ?? []);
    if (!now?.hasAfter || now.loadingNewer || !anchor) return;
    thread.write(() => ({ loadingNewer: true }));
    const page = await fetchPage(id, { after: anchor });
    thread.write((late) => {
      // The page fits only while the list still ends at the anchor and has something after it; a
      // reload meanwhile may have reached the newest messages already.
      if (!page || !late.hasAfter || highestConfirmedId(late.messages) !== anchor) return { loadingNewer: false };
      const messages = mergeMessages(late.messages, page.messages);
      const hasAfter = page.has_after === true;
      // Messages that came while the last page was loading are to come again.
      const knownUpto = hasAfter ? late.knownUpto : highestConfirmedId(messages);
      // On the last page `knownUpto` may go down: from 510 to 505 if the list now ends at 505.
      return { loadingNewer: false, messages, hasAfter, knownUpto };
    });
  },

  close(id) {
    // Of 200 messages the first 50 go, except local ones, so slightly more than the limit can
    // remain. At or below the limit nothing changes.
    const excess = (readThread(id)?.messages.length ?? 0) - KEPT_MESSAGES;
    if (excess <= 0) return;
    // The next opening starts with the newest page anyway; scrolling up asks for the rest.
    openThread(id).write(({ messages }) => ({
      messages: messages.filter((message, index) => index >= excess || isLocal(message)),
      hasBefore: true,
    }));
  },

  // Resolves to false only when the message is not on the fetched page or no page came. A jump
  // overtaken by a later one gives true and writes nothing.
  async jumpTo(id, messageId) {
    const thread = openThread(id);
    // Taken ahead of the shortcut below, so that a jump to a message already loaded also overtakes
    // an earlier one still waiting for its page.
    const isNewest = newestGuard(`jump ${id}`);
    const highlight = ({ highlight: last }: ThreadState) => ({ id: messageId, seq: (last?.seq ?? 0) + 1 });
    if (thread.read()?.messages.some((message) => message.id === messageId)) {
      thread.write((now) => ({ highlight: highlight(now) }));
      return true;
    }
    const page = await fetchPage(id, { around: messageId });
    if (!isNewest()) return true;
    if (!page?.messages.some((message) => message.id === messageId)) return false;
    // The old list is replaced, not merged, because messages may be missing between it and the new
    // page. Only local messages are carried over.
    thread.write((now) => ({
      messages: mergeMessages(now.messages.filter(isLocal), page.messages),
      hasBefore: page.has_before,
      hasAfter: page.has_after === true,
      knownUpto: page.has_after ? upto(now, page.messages) : highestConfirmedId(page.messages),
      firstUnreadId: null,
      highlight: highlight(now),
    }));
    return true;
  },

  async loadPins(id) {
    const thread = openThread(id);
    // A failed request gives undefined, and the pins held so far stay.
    const pins = await getApi().pins(id).catch(ignore);
    if (pins) thread.write(({ messages }) => ({ pins, messages: withPins(messages, pins) }));
  },

  // Applies one realtime answer. `thread` remains the state before the events, and the later
  // comparisons of detail, pins and own messages rely on that. For a conversation not held, only
  // the cursor moves.
  applyRealtime(id, events) {
    if (events.now) threadCursor.setState({ [id]: events.now });
    const thread = readThread(id);
    if (!thread) return;
    const next = applyThreadEvents(thread, events, myId());
    const knownUpto = upto(thread, events.messages ?? []);
    if (next !== thread || knownUpto !== thread.knownUpto) writeThread(id, { ...next, knownUpto });
    if (events.typing?.length) {
      clearTimeout(typingEnd);
      typingEnd = setTimeout(loading.clearTyping, TYPING_MS, id);
    }
    if (events.changed?.length) showDeletionMarks(openThread(id), events.changed);
    askForUnknown(openThread(id));
    const { disappear_seconds } = events;
    // Undefined means the answer says nothing about this setting; any other value, 0 included, is
    // compared with the detail.
    if (disappear_seconds !== undefined && thread.detail && thread.detail.disappear_seconds !== disappear_seconds) {
      details.patchDetail(id, { disappear_seconds });
    }
    if (events.pins && pinsDiffer(thread.pins, events.pins)) void loading.loadPins(id);
    // An own message that was not sent from here may be a scheduled one.
    const isFromHere = ({ client_uuid }: Message) =>
      Boolean(client_uuid) && thread.messages.some(({ client_id }) => client_id === client_uuid);
    if (
      thread.detail?.scheduled_count &&
      events.messages?.some((message) => message.user_id === myId() && !isFromHere(message))
    ) {
      void details.refreshDetail(id);
    }
  },

  removeLocal(id, messageIds) {
    const thread = readThread(id);
    const messages = thread && hideQuotes(withoutIds(thread.messages, messageIds), messageIds);
    if (messages && messages !== thread.messages) writeThread(id, { ...thread, messages });
  },

  async clearConversation(id, mode) {
    const thread = openThread(id);
    // Sent again, it would also clear what others have written since.
    const now = thread.read() ?? emptyThread;
    // With no confirmed message known, 0 becomes infinity, so the check below passes only on an
    // empty page. With 480 as the newest, a page holding just 481 and 482 shows that the clearing
    // took effect, while one still holding 480 does not.
    const newest = upto(now, now.messages) || Number.POSITIVE_INFINITY;
    const { cleared_upto, total } = await orFound<ClearResult>(
      getApi().clearConversation(id, mode),
      async () => (await getApi().messages(id)).messages.every((one) => one.id > newest) && { cleared_upto: newest },
    );
    thread.write(({ messages }) => ({
      messages: withoutHistory(messages, cleared_upto ?? Number.POSITIVE_INFINITY),
      hasBefore: false,
      firstUnreadId: null,
    }));
    useChatCounts.getState().set({ total });
    patchConversation(id, (row) => ({ ...row, preview: null, unread: 0 }));
    refreshMessageLists(id);
    await refreshConversations();
  },

  clearUnreadMarker: (id) => openThread(id).write(() => ({ firstUnreadId: null })),

  // Reads first, since `write` would create an entry for a conversation that is not held.
  // `clearHighlight` and `upsert` check for the same reason.
  clearTyping(id) {
    if (readThread(id)?.typing.length) openThread(id).write(() => ({ typing: [] }));
  },

  clearHighlight(id) {
    if (readThread(id)?.highlight) openThread(id).write(() => ({ highlight: null }));
  },

  ...details,

  upsert(id, message) {
    if (readThread(id)) openThread(id).add(message);
  },

  reset() {
    clearTimeout(typingEnd);
    // The `true` replaces the whole state; merging an empty object would leave every cursor in
    // place. The threads below are merged instead, which keeps the store's actions.
    threadCursor.setState({}, true);
    for (const record of [loads, catchUps]) record.clear();
    forgetLines();
    useThreads.setState({ threads: {} });
  },
};

/** The messages of every conversation opened in this run. */
export const useThreads = create<ThreadsStore>()(() => ({
  threads: {},
  ...loading,
  ...threadSending(openThread, loading.load),
  ...messageChanges(openThread),
}));

useThreads.subscribe(keepUnsentMessages);
// Object keys are strings, hence the conversion back to numeric ids. The state is read when the
// callback runs, so conversations opened later are included.
whenServerIsBack(() => {
  const { threads, sendAgain } = useThreads.getState();
  for (const id of Object.keys(threads)) sendAgain(Number(id));
});
addDataStore(useThreads.subscribe);

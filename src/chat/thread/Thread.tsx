/*
 * Puts one conversation on screen and connects its parts. Messages, pins and load status come from
 * the threads store, while reply, edit, selection, search and open sheets are local state.
 * Messages pass through the expiry filter, become list items and go to the list; taps come back
 * through the action and menu objects and change the local state. Selection takes precedence over
 * search, and both replace the normal header and hide the bars below it. The foot shows the
 * selection notice, the closed notice or the composer, in that order of precedence.
 */
import { router } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { usePersonal } from '@/api/accountHooks';
import { getApi } from '@/api/apiFactory';
import type { Message } from '@/api/records/chat';
import { useSession } from '@/api/sessionStore';
import { Composer } from '@/chat/composer/Composer';
import { useChatConfig } from '@/chat/engine/config/chatConfigQuery';
import { useProConfig } from '@/chat/engine/config/proChatSettings';
import { findConversation } from '@/chat/engine/conversations/conversationList';
import { buildItems } from '@/chat/engine/messages/chatListItems';
import { findInThread } from '@/chat/engine/messages/messageSearch';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import type { KioResult } from '@/chat/kio/KioSheet';
import { jumpToMessage, messageActions } from '@/chat/message/messageActions';
import { askToDelete, copyBodies, forwardMessages, type MenuHost, showMessageMenu } from '@/chat/message/messageMenu';
import { PollVoters } from '@/chat/message/PollView';
import { KeyboardRoom } from '@/platform/keyboard';
import { useBackOverlay } from '@/services/backNavigation';
import { orToast } from '@/services/orToast';
import { useNow, useTime } from '@/services/useNow';
import { useAccent } from '@/ui/accent';
import { ArrowDown, NotebookPen } from '@/ui/icons';
import { motion } from '@/ui/motionTokens';
import { Sheet } from '@/ui/Sheet';
import { colors, layout, textOn } from '@/ui/theme';
import { EmptyState, ErrorBanner, PlainButton, Skeleton } from '@/ui/uiKit';
import { ChatBackdrop } from './ChatBackdrop';
import { ChatHeader } from './ChatHeader';
import { GroupCallBar, useJoinByLink } from './GroupCallBar';
import { MessageList, type MessageListHandle } from './MessageList';
import { SelectionHeader } from './SelectionHeader';
import { ClosedNotice, SelectionNotice } from './ThreadFoot';
import { KioSheet, PinnedBar, PinsList, ScheduledStrip, ThreadSearchBar } from './threadBars';
import { closedNotice, threadFacts } from './threadFacts';
import type { KioRequest } from './threadTypes';
import { settledRows } from './threadWindow';
import { useThreadLife } from './useThreadLife';
import { WatchBanner } from './WatchBanner';

/**
 * Handed to useTime by useVisible, so an expired message goes away at a check and not at its exact
 * moment.
 */
const EXPIRY_CHECK_MS = 30_000;
/**
 * A subscribe function that reports no changes and returns an empty unsubscribe. It stands outside
 * the component to keep one identity; a new function at each render would make React subscribe
 * again each time.
 */
const never = () => () => {};

interface ThreadProps {
  id: number;
  /** Unread messages when the conversation was opened; null if unknown. */
  unread: number | null;
  /** A message to go to, or 0. */
  messageId: number;
  /**
   * Only a wish: it counts once the facts also allow a group call.
   */
  joinsCall: boolean;
}

/** The screen of one conversation. */
export function Thread({ id, unread, messageId, joinsCall }: ThreadProps) {
  // A conversation that is not in the store falls back to one shared constant, so the code below
  // can read its fields without null checks.
  const thread = useThreads(({ threads }) => threads[id]) ?? emptyThread;
  // Read at each render. Changes of the conversation list do not re-render this screen.
  const row = useSyncExternalStore(never, () => findConversation(id));
  const me = useSession((session) => session.me);
  const personal = usePersonal();
  const accent = useAccent();
  const { data: config } = useChatConfig();
  const pro = useProConfig();

  // A set reply or edit is passed down to the composer, which clears it through its callbacks.
  const [replyTo, setReplyTo] = useState<Message | null>(null);
  const [editing, setEditing] = useState<Message | null>(null);
  /** The newest message known when the reader left the list's end; null while they are there. */
  const [leftAt, setLeftAt] = useState<number | null>(null);
  // Ids and not messages, so a selection survives when its messages are unloaded. Null means no
  // selection mode; the toggle below never leaves an empty set behind.
  const [selection, setSelection] = useState<ReadonlySet<number> | null>(null);
  // Null means the search bar is closed, while an empty query means it is open with nothing typed.
  // The index can point past the matches when some of them disappear, so read foundAt instead.
  const [search, setSearch] = useState<{ query: string; index: number } | null>(null);
  const [pinsOpen, setPinsOpen] = useState(false);
  // The message whose poll is shown in the voters sheet; null closes the sheet.
  const [voters, setVoters] = useState<Message | null>(null);
  const [kio, setKio] = useState<KioRequest | null>(null);

  // The route's number wins, then the conversation row, then 0. Since ?? skips only null and
  // undefined, a route value of 0 is kept even if the row says 5.
  useThreadLife({ id, unread: unread ?? row?.unread ?? 0, messageId });

  const { detail, messages, firstUnreadId, hasAfter, pins } = thread;
  const facts = threadFacts({ id, detail, row, me, config, pro, personal });
  const { name, kind } = facts;
  const myId = me?.user.id ?? null;
  const isPro = pro !== null;
  // Hooks must run at each render, so the condition goes in as a flag and does not wrap the call.
  useJoinByLink({ conversationId: id, name, wanted: joinsCall && facts.canCallGroup });

  const visible = useVisible(messages);
  // Local midnight in milliseconds. The number is the same all day long, so the items are built
  // from the day and not from the passing time.
  const today = useNow(() => new Date().setHours(0, 0, 0, 0));
  const items = settledRows(buildItems(visible, { myId, firstUnreadId, now: today }), thread.hasBefore);

  const list = useRef<MessageListHandle>(null);
  // Reads the store when called, because the thread may have changed since the render that created
  // this function. If newer messages exist beyond the loaded ones, they are loaded first;
  // otherwise the list would stop at the end of an older stretch. The scroll waits for the next
  // frame to give the list time to take in the new rows, and the ref may be empty when no list is
  // mounted.
  const toEnd = async () => {
    const { threads, load } = useThreads.getState();
    if (threads[id]?.hasAfter) await load(id);
    requestAnimationFrame(() => list.current?.toEnd());
  };
  const endSelection = () => setSelection(null);
  const closeSearch = () => setSearch(null);
  useBackOverlay(selection !== null, endSelection);
  useBackOverlay(search !== null, closeSearch);

  // What the long-press menu may do to this screen. It is passed along with the message whenever
  // the menu opens.
  const menu: MenuHost = {
    onReply: setReplyTo,
    // The reply is dropped first, so that the composer does not receive a reply and an edit
    // together.
    onEdit(message) {
      setReplyTo(null);
      setEditing(message);
    },
    // A notice replaces the composer during a selection. Clearing the reply and the edit keeps
    // them from coming back when the selection ends.
    onSelect(message) {
      setReplyTo(null);
      setEditing(null);
      setSelection(new Set([message.id]));
    },
    onKio: setKio,
    endSelection,
  };
  // Handlers for the rows of the message list, bound to this conversation.
  const actions = messageActions(id, {
    onReply(message) {
      setEditing(null);
      setReplyTo(message);
    },
    onToggleSelect: ({ id: one }) =>
      setSelection((now) => {
        // Works on a copy, since React would ignore a set that was changed in place. The delete
        // call returns false for an id that was not selected, and the id is then added. With 7
        // selected, tapping 9 gives 7 and 9; tapping 7 instead empties the set, which becomes null
        // and ends the selection.
        const next = new Set(now);
        if (!next.delete(one)) next.add(one);
        return next.size ? next : null;
      }),
    onShowVoters: setVoters,
    onLongPress: (message) => showMessageMenu(id, message, accent, menu),
  });

  // The search covers only loaded messages that have not expired. Older ones are reached through
  // the global search button of the bar.
  const found = search ? findInThread(visible, search.query) : [];
  // Keeps the index inside the matches: a stored 5 with three matches gives 2, and no matches give
  // 0.
  const foundAt = Math.min(search?.index ?? 0, Math.max(0, found.length - 1));
  // An effect event sees the latest matches without being a dependency of the effect. If found
  // were a dependency, each new message could pull the reader back to the match.
  const showFound = useEffectEvent(() => {
    const target = found[foundAt];
    if (target !== undefined) void jumpToMessage(id, target);
  });
  // Only their own search moves the reader, not a message that comes or goes meanwhile.
  useEffect(() => showFound(), [search?.query, search?.index]);
  // Moves from the clamped position and wraps at both ends. The added length keeps the remainder
  // from going negative: with three matches, stepping back from 0 gives (0 - 1 + 3) % 3 = 2.
  // Without matches it does nothing, which also avoids a remainder by zero.
  const step = (by: number) => {
    if (search && found.length) setSearch({ ...search, index: (foundAt + by + found.length) % found.length });
  };

  // Ids whose messages are not loaded drop out here, which is why the header gets the size of the
  // selection separately. The result follows the order of the thread, not the order of the taps.
  const selected = selection ? messages.filter((message) => selection.has(message.id)) : [];
  const selectionPlace = { conversationId: id, facts, endSelection };
  // True when neither a selection nor a search is open; the bars under the header depend on it.
  const isPlain = !selection && !search;
  const closed = closedNotice(detail);
  const conv = String(id);

  return (
    <View style={layout.screen}>
      <ChatBackdrop />
      {selection ? (
        <SelectionHeader
          count={selection.size}
          messages={selected}
          isPro={isPro}
          onClose={endSelection}
          onCopy={() => {
            // The copy is not awaited. It already holds its own array of messages, so ending the
            // selection right away does not affect it.
            void copyBodies(selected);
            endSelection();
          }}
          onForward={() => forwardMessages(selected, selectionPlace)}
          onDelete={() => askToDelete(selected, selectionPlace)}
        />
      ) : search ? (
        <ThreadSearchBar
          query={search.query}
          onQuery={(query) => setSearch({ query, index: 0 })}
          count={found.length}
          index={foundAt}
          onNext={() => step(1)}
          onPrev={() => step(-1)}
          onClose={closeSearch}
          onGlobal={() =>
            router.push({ pathname: '/mesaj-ara', params: { q: search.query.trim(), conv, title: name } })
          }
          accent={accent}
        />
      ) : (
        <ChatHeader
          conversationId={id}
          facts={facts}
          row={row}
          thread={thread}
          isPro={isPro}
          accent={accent}
          onSearch={() => setSearch({ query: '', index: 0 })}
          onSummary={() => setKio({ kind: 'summary' })}
          onPins={() => setPinsOpen(true)}
        />
      )}
      {isPro && isPlain && pins.length > 0 && (
        <PinnedBar
          pins={pins}
          accent={accent}
          onJump={(target) => void jumpToMessage(id, target)}
          onList={() => setPinsOpen(true)}
        />
      )}
      {isPro && isPlain && (
        <ScheduledStrip
          count={detail?.scheduled_count ?? 0}
          onPress={() => router.push({ pathname: '/zamanlanmis', params: { conv } })}
        />
      )}
      {isPlain && <WatchBanner conversationId={id} kind={kind} accent={accent} />}
      {isPlain && facts.canCallGroup && <GroupCallBar conversationId={id} name={name} />}

      <KeyboardRoom>
        <View style={styles.body}>
          {thread.status === 'loading' && messages.length === 0 ? (
            <LoadingBubbles />
          ) : thread.status === 'error' && messages.length === 0 ? (
            <ErrorBanner
              text={thread.error || 'Mesajlar yüklenemedi.'}
              onRetry={() => void useThreads.getState().load(id)}
            />
          ) : visible.length > 0 ? (
            <MessageList
              ref={list}
              conversationId={id}
              items={items}
              thread={thread}
              rows={{
                group: facts.groupLike,
                accent,
                personal,
                actions,
                selection,
                peerRead: thread.peerRead,
                peerDelivered: thread.peerDelivered,
                highlight: thread.highlight,
              }}
              typingName={facts.directLike && thread.typing.length > 0 ? name : null}
              onAtBottom={(isThere) => {
                // A null leftAt stands for being at the end, so a report that repeats the known
                // state is ignored. Without this, further reports while scrolling up would move
                // the mark forward and hide that new messages had come.
                if (isThere === (leftAt === null)) return;
                // Remembers the newest known message at the moment of leaving. If that was 50 and
                // the thread later knows of 53, then 53 > 50 puts the dot on the button.
                setLeftAt(isThere ? null : thread.knownUpto);
                // The store is read anew, and the unread marker is cleared only on arrival at the
                // end and only if there is one.
                const { threads, clearUnreadMarker } = useThreads.getState();
                if (isThere && threads[id]?.firstUnreadId) clearUnreadMarker(id);
              }}
            />
          ) : facts.self ? (
            <EmptyState
              icon={<NotebookPen size={30} color={colors.textMuted} />}
              title="Kendime not"
              text="Notlarını, bağlantılarını ve dosyalarını buraya yaz; yalnızca sen görürsün."
            />
          ) : (
            <EmptyState pemmo title="Henüz mesaj yok" text="İlk mesajı siz yazın 👋" />
          )}
          {messages.length > 0 && (leftAt !== null || hasAfter) && (
            <ToEndButton
              accent={accent}
              hasUnread={firstUnreadId !== null || (leftAt !== null && thread.knownUpto > leftAt)}
              onPress={() => void toEnd()}
            />
          )}
        </View>
        {selection ? (
          <SelectionNotice isPro={isPro} />
        ) : closed ? (
          <ClosedNotice conversationId={id} {...closed} />
        ) : (
          <Composer
            conversationId={id}
            replyTo={replyTo}
            editing={editing}
            onClearReply={() => setReplyTo(null)}
            onClearEdit={() => setEditing(null)}
            onEdit={setEditing}
            onSent={() => void toEnd()}
            stickers={config?.stickers}
            maxLength={config?.limits?.message_length}
            accent={accent}
            pro={pro}
            mentions={facts.groupLike}
            cardKinds={facts.cardKinds}
            canPoll={kind !== 'support'}
            myId={myId}
            onWatch={
              facts.canWatch
                ? () => router.push({ pathname: '/izle/[id]', params: { id: conv, yeni: '1' } })
                : undefined
            }
          />
        )}
      </KeyboardRoom>

      {pro && (
        <>
          <Sheet open={pinsOpen} onClose={() => setPinsOpen(false)} title={`Sabitlenen mesajlar (${pins.length})`}>
            <PinsList
              pins={pins}
              canPin={facts.canPin}
              onJump={(target) => {
                // The sheet closes before the jump, so that it does not cover the message.
                setPinsOpen(false);
                void jumpToMessage(id, target);
              }}
              onUnpin={(target) => {
                // With one pin left the list is about to become empty, so the sheet closes at once
                // and does not wait for the request.
                if (pins.length === 1) setPinsOpen(false);
                void orToast('Yapılamadı', useThreads.getState().unpinById(id, target));
              }}
            />
          </Sheet>
          <VotersSheet message={voters} onClose={() => setVoters(null)} />
          <KioSheet
            req={kio}
            onClose={() => setKio(null)}
            langs={pro.kio.langs}
            accent={accent}
            run={(req, lang) => askKio(id, req, lang)}
          />
        </>
      )}
    </View>
  );
}

/** The messages that have not expired. The clock runs only while one of them can. */
function useVisible(messages: readonly Message[]): readonly Message[] {
  // Without expiring messages the same array is returned, not a copy. Otherwise a message stays
  // while its expiry is later than the clock: at the exact moment it is already gone. A date that
  // cannot be parsed gives NaN, and the comparison then hides the message.
  const expires = messages.some(({ expires_at }) => expires_at);
  const clock = useTime(expires, EXPIRY_CHECK_MS);
  return expires ? messages.filter(({ expires_at }) => !expires_at || Date.parse(expires_at) > clock) : messages;
}

/**
 * Sends a request to the matching API call; any kind other than the first two ends up as a
 * summary. The summary covers unread messages if the conversation list has some at the time of the
 * call, and recent ones otherwise. The default language applies only when lang is undefined.
 */
async function askKio(id: number, req: KioRequest, lang = 'en'): Promise<KioResult> {
  const api = getApi();
  if (req.kind === 'translate') return api.kioTranslate(id, req.messageId, lang);
  if (req.kind === 'transcribe') return api.kioTranscribe(id, req.messageId);
  return api.kioSummary(id, findConversation(id)?.unread ? 'unread' : 'recent');
}

function VotersSheet({ message, onClose }: { message: Message | null; onClose(): void }) {
  // This state is updated during render, which makes React render again at once. The comparison
  // with the shown message stops that after one extra pass. When message turns null, the old value
  // stays and still feeds the title and the list.
  const [shown, setShown] = useState(message);
  // Keep showing the last poll during the closing animation.
  if (message && message !== shown) setShown(message);
  const poll = (message ?? shown)?.poll;
  return (
    <Sheet
      open={message !== null}
      onClose={onClose}
      title={poll?.question ?? 'Oylar'}
      subtitle={poll ? `${poll.total_voters} kişi oy verdi` : null}
    >
      {poll && <PollVoters poll={poll} />}
    </Sheet>
  );
}

/**
 * Grey bubbles for the first load. The widths double as React keys and so must differ from each
 * other. Odd positions go right: 120 and 90 there, the other three left.
 */
function LoadingBubbles() {
  return (
    <View role="status" accessibilityLiveRegion="polite" aria-label="Mesajlar yükleniyor" style={styles.loading}>
      {[180, 120, 220, 90, 160].map((width, at) => (
        <Skeleton
          key={width}
          width={width}
          height={38}
          radius={16}
          style={{ alignSelf: at % 2 ? 'flex-end' : 'flex-start' }}
        />
      ))}
    </View>
  );
}

/**
 * Floats over the list in the corner of the body. The parent mounts and unmounts it, which is what
 * starts the fade in and the fade out.
 */
function ToEndButton({ accent, hasUnread, onPress }: { accent: string; hasUnread: boolean; onPress(): void }) {
  return (
    <Animated.View entering={motion.fadeIn} exiting={motion.fadeOut} style={styles.toEndPlace}>
      <PlainButton onPress={onPress} aria-label="En alta in" style={styles.toEnd} lit={colors.surface3}>
        <ArrowDown size={20} color={colors.text} />
        {hasUnread && (
          <View style={[styles.badge, { backgroundColor: accent }]}>
            <Text style={[styles.badgeText, { color: textOn(accent) }]}>•</Text>
          </View>
        )}
      </PlainButton>
    </Animated.View>
  );
}

/**
 * The radii are half the sizes, 22 for 44 and 9 for 18, which makes the button and its badge
 * round. Change them together.
 */
const styles = StyleSheet.create({
  body: { flex: 1, overflow: 'hidden' },
  loading: { flex: 1, justifyContent: 'flex-end', gap: 10, padding: 14 },
  toEndPlace: { position: 'absolute', right: 14, bottom: 14 },
  toEnd: {
    ...layout.centred,
    width: 44,
    height: 44,
    borderRadius: 22,
    backgroundColor: colors.surface2,
    borderWidth: 1,
    borderColor: colors.borderStrong,
    boxShadow: '0 4px 14px rgba(0,0,0,0.45)',
  },
  badge: { ...layout.centred, position: 'absolute', top: -5, right: -3, width: 18, height: 18, borderRadius: 9 },
  badgeText: { fontSize: 14, lineHeight: 17, fontWeight: '700' },
});

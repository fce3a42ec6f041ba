import { useIsFocused } from 'expo-router';
import {
  type Ref,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useState,
} from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { ThreadItem } from '@/chat/engine/messages/chatListItems';
import { deliveryOf } from '@/chat/engine/messages/messageDelivery';
import type { ThreadState } from '@/chat/engine/threads/threadState';
import { useThreads } from '@/chat/engine/threads/threads';
import { MessageItem } from '@/chat/message/MessageItem';
import { useListEnd } from '@/chat/shared/useListEnd';
import { KeyboardDragArea } from '@/platform/keyboard';
import { holdPlace, List } from '@/platform/list';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { Wheel } from '@/ui/Wheel';
import { TypingDots } from './TypingDots';
import type { MessageActions } from './threadTypes';
import { isOtherPart, keepRows } from './threadWindow';

/** Distance from the end that still counts as being there. */
const AT_BOTTOM = 160;
/** Fraction of the visible height. */
const LOAD_WITHIN = 0.6;
const DRAW_BEYOND = 400;
/** Until the first rows show. With none, a long message near the end would have to be placed twice. */
const FIRST_BEYOND = 200;
/** Right afterwards. What comes into sight when the newest message is removed has then got its height unseen. */
const NEXT_BEYOND = 600;
const HIGHLIGHT_AT = 0.4;
const HIGHLIGHT_MS = 2200;

/** Values shared by all rows. */
export interface RowContext {
  group: boolean;
  accent: string;
  personal: boolean;
  actions: MessageActions;
  selection: ReadonlySet<number> | null;
  peerRead: number | null;
  peerDelivered: number | null;
  highlight: ThreadState['highlight'];
}

export interface MessageListHandle {
  toEnd(): void;
}

interface MessageListProps {
  ref: Ref<MessageListHandle>;
  conversationId: number;
  items: readonly ThreadItem[];
  thread: Pick<ThreadState, 'status' | 'loadingOlder' | 'loadingNewer' | 'hasAfter'>;
  rows: RowContext;
  /** Who is typing. Null in groups, whose header shows it. */
  typingName: string | null;
  /** Called at every scroll event. */
  onAtBottom(atBottom: boolean): void;
}

/** The messages of a thread. Another part of the conversation, as after a jump, gets a new list. */
export function MessageList(props: MessageListProps) {
  const { items } = props;
  const [shown, setShown] = useState({ source: items, items, part: 0 });
  let now = shown;
  if (items !== shown.source) {
    const isOther = isOtherPart(shown.items, items);
    now = {
      source: items,
      items: isOther ? items : keepRows(shown.items, items),
      part: shown.part + (isOther ? 1 : 0),
    };
    setShown(now);
  }
  return <MessageRows {...props} key={now.part} items={now.items} />;
}

const keyOf = (item: ThreadItem): string => item.key;
/** Cached, because the list asks for the type of every row very often. */
const typeNames = new Map<string, [own: string, others: string]>();
function typeOf(item: ThreadItem): string {
  if (item.kind !== 'msg') return item.kind;
  const { type } = item.m;
  const names = typeNames.get(type) ?? [`${type}-o`, `${type}-i`];
  typeNames.set(type, names);
  return names[item.mine ? 0 : 1];
}

function MessageRows({ ref, conversationId, items, thread, rows, typingName, onAtBottom }: MessageListProps) {
  const { status, hasAfter, loadingOlder, loadingNewer } = thread;
  // A message may be written before the first ones are there.
  const isMissingOlder = loadingOlder || status === 'loading';
  const { highlight } = rows;
  const place = (id: number) => items.findIndex((item) => item.kind === 'msg' && item.m.id === id);
  const [startAt] = useState(() => (highlight ? place(highlight.id) : -1));
  // One render late, so that the page with the newest messages does not scroll its reader to the end.
  const reachesEnd = !useDeferredValue(hasAfter) && !hasAfter;

  const tellPlace = useEffectEvent(() => onAtBottom(startAt < 0));
  useLayoutEffect(() => tellPlace(), []);

  const { list, toEnd, isReady, isMeasured, props } = useListEnd({
    newest: items.at(-1)?.key,
    reachesEnd,
    startsThere: startAt < 0,
    onDistance: (distance) => onAtBottom(distance < AT_BOTTOM),
  });
  useImperativeHandle(ref, () => ({ toEnd }));
  useLayoutEffect(() => {
    if (items.length && list.current) return holdPlace(list.current, keyOf);
  }, [items, list]);

  const target = highlight ? place(highlight.id) : -1;
  const isShown = target >= 0;
  const scrollToHighlight = useEffectEvent(() => {
    void list.current?.scrollToIndex({ index: target, animated: true, viewPosition: HIGHLIGHT_AT });
  });
  const isInFront = useIsFocused();
  const endJump = useEffectEvent(() => {
    if (highlight) list.current?.cancelScroll();
  });
  // A covered list measures nothing, and would be on its way for ever.
  useLayoutEffect(() => {
    if (!isInFront) endJump();
  }, [isInFront]);
  useEffect(() => {
    if (!highlight || !isReady || !isInFront) return;
    // The oldest message is shown only with the page before it.
    if (!isShown) return void useThreads.getState().loadOlder(conversationId);
    const frame = requestAnimationFrame(scrollToHighlight);
    return () => cancelAnimationFrame(frame);
  }, [highlight, isShown, isReady, isInFront, conversationId]);
  useEffect(() => {
    if (!highlight) return;
    const timer = setTimeout(() => useThreads.getState().clearHighlight(conversationId), HIGHLIGHT_MS);
    return () => clearTimeout(timer);
  }, [highlight, conversationId]);

  return (
    <KeyboardDragArea>
      <List
        ref={list}
        role="log"
        accessibilityLiveRegion="none"
        aria-label="Mesajlar"
        data={items}
        renderItem={({ item }) => <ThreadRow item={item} context={rows} />}
        keyExtractor={keyOf}
        getItemType={typeOf}
        drawDistance={isMeasured ? DRAW_BEYOND : isReady ? NEXT_BEYOND : FIRST_BEYOND}
        {...props}
        initialScrollIndex={startAt >= 0 ? { index: startAt, viewPosition: HIGHLIGHT_AT } : undefined}
        onStartReached={() => void useThreads.getState().loadOlder(conversationId)}
        onStartReachedThreshold={LOAD_WITHIN}
        onEndReached={() => void useThreads.getState().loadNewer(conversationId)}
        onEndReachedThreshold={LOAD_WITHIN}
        keyboardDismissMode="interactive"
        ListHeaderComponent={<Edge busy={isMissingOlder} accent={rows.accent} />}
        ListFooterComponent={
          typingName !== null && !loadingNewer ? (
            <TypingBubble name={typingName} />
          ) : loadingNewer ? (
            <Edge busy accent={rows.accent} />
          ) : (
            <View style={styles.foot} />
          )
        }
      />
    </KeyboardDragArea>
  );
}

/** Same height with and without the spinner, so that nothing moves. */
function Edge({ busy, accent }: { busy: boolean; accent: string }) {
  return <View style={styles.edge}>{busy && <Wheel color={accent} />}</View>;
}

function TypingBubble({ name }: { name: string }) {
  return (
    <View
      accessible
      role="status"
      accessibilityLiveRegion="polite"
      aria-label={`${name} yazıyor`}
      style={styles.typing}
    >
      <TypingDots color={colors.textSubtle} size={7} gap={4} />
    </View>
  );
}

function ThreadRow({ item, context }: { item: ThreadItem; context: RowContext }) {
  const { accent, selection, highlight } = context;
  if (item.kind === 'day') {
    return (
      <View style={styles.day}>
        <Text style={styles.dayText}>{item.label}</Text>
      </View>
    );
  }
  if (item.kind === 'unread') {
    const line = <View style={[styles.unreadLine, { backgroundColor: alpha(accent, 0.5) }]} />;
    return (
      <View style={styles.unread}>
        {line}
        <Text style={[styles.unreadText, { color: accent }]}>Okunmamış mesajlar</Text>
        {line}
      </View>
    );
  }
  const { m, mine, first, last } = item;
  return (
    <MessageItem
      m={m}
      mine={mine}
      first={first}
      last={last}
      group={context.group}
      delivery={mine ? deliveryOf(m, context) : 'sent'}
      accent={accent}
      actions={context.actions}
      selecting={selection !== null}
      selected={selection?.has(m.id) ?? false}
      highlight={highlight?.id === m.id ? highlight.seq : 0}
      personal={context.personal}
    />
  );
}

const styles = StyleSheet.create({
  foot: { height: 12 },
  edge: { ...layout.centred, height: 36 },
  typing: {
    alignSelf: 'flex-start',
    marginLeft: 12,
    marginTop: 6,
    marginBottom: 10,
    paddingHorizontal: 14,
    height: 36,
    justifyContent: 'center',
    borderRadius: radius.lg,
    backgroundColor: colors.bubbleIn,
  },
  day: { alignItems: 'center', paddingVertical: 12 },
  dayText: {
    ...type.caption,
    color: colors.textMuted,
    fontWeight: '600',
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: radius.pill,
    backgroundColor: alpha(colors.surface2, 0.92),
    overflow: 'hidden',
  },
  unread: { ...layout.row, gap: 10, paddingHorizontal: 14, paddingVertical: 10 },
  unreadLine: { flex: 1, height: 1 },
  unreadText: { fontSize: 12.5, fontWeight: '700' },
});

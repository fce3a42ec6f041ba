import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import {
  ActivityIndicator,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import type { ThreadItem } from '@/chat/engine/messages/chatListItems';
import { deliveryOf } from '@/chat/engine/messages/messageDelivery';
import type { ThreadState } from '@/chat/engine/threads/threadState';
import { useThreads } from '@/chat/engine/threads/threads';
import { MessageItem } from '@/chat/message/MessageItem';
import { FlashList, type FlashListRef } from '@/platform/flashList';
import { KeyboardDragArea } from '@/platform/keyboard';
import { FROM_BOTTOM, HeldCell, holdPlace } from '@/platform/listPlace';
import { alpha, colors, radius, type } from '@/ui/theme';
import { TypingDots } from './TypingDots';
import type { MessageActions } from './threadTypes';
import { isOtherStretch, keepRows } from './threadWindow';

/** Nearer to the end than this counts as being there. */
const AT_BOTTOM = 160;
/** Parts of the visible height. */
const FOLLOW_WITHIN = 0.25;
const LOAD_WITHIN = 0.6;
const DRAW_BEYOND = 400;
const HIGHLIGHT_AT = 0.4;
const HIGHLIGHT_MS = 2200;

/** What all rows share. */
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
  thread: Pick<ThreadState, 'loadingOlder' | 'loadingNewer' | 'hasAfter'>;
  rows: RowContext;
  /** Who is typing, in conversations that tell it at the end of the list. */
  typingName: string | null;
  /** Told again and again while the list moves. */
  onAtBottom(atBottom: boolean): void;
}

/** The messages of a thread. Another stretch of the conversation, as after a jump, begins a list of its own. */
export function MessageList(props: MessageListProps) {
  const { items } = props;
  const [shown, setShown] = useState({ source: items, items, stretch: 0 });
  let now = shown;
  if (items !== shown.source) {
    const isOther = isOtherStretch(shown.items, items);
    now = {
      source: items,
      items: isOther ? items : keepRows(shown.items, items),
      stretch: shown.stretch + (isOther ? 1 : 0),
    };
    setShown(now);
  }
  return <Stretch {...props} key={now.stretch} items={now.items} />;
}

const keyOf = (item: ThreadItem): string => item.key;
/** Asked of every row of the thread, again and again: the names are made once. */
const typeNames = new Map<string, [own: string, others: string]>();
function typeOf(item: ThreadItem): string {
  if (item.kind !== 'msg') return item.kind;
  const { type } = item.m;
  const names = typeNames.get(type) ?? [`${type}-o`, `${type}-i`];
  typeNames.set(type, names);
  return names[item.mine ? 0 : 1];
}

/** A list that has just come up keeps going to its first place for a while, wherever it is sent. */
const SETTLING_MS = 150;

const renderRow = ({ item, extraData }: { item: ThreadItem; extraData?: RowContext }) => (
  <ThreadRow item={item} context={extraData!} />
);

function Stretch({ ref, conversationId, items, thread, rows, typingName, onAtBottom }: MessageListProps) {
  const list = useRef<FlashListRef<ThreadItem>>(null);
  const { hasAfter, loadingOlder, loadingNewer } = thread;
  const { highlight } = rows;
  const place = (id: number) => items.findIndex((item) => item.kind === 'msg' && item.m.id === id);
  const [startAt] = useState(() => (highlight ? place(highlight.id) : -1));
  const [stage, setStage] = useState<'new' | 'drawn' | 'settled'>('new');
  const isSettled = stage === 'settled';
  /** By the last scroll event. */
  const end = useRef({ isAt: startAt < 0, isNear: startAt < 0 });

  const begin = useEffectEvent(() => {
    holdPlace(list.current, end.current.isAt);
    onAtBottom(end.current.isAt);
  });
  useLayoutEffect(() => begin(), []);

  const toEnd = () => void list.current?.scrollToEnd({ animated: true });
  useImperativeHandle(ref, () => ({ toEnd }));

  useEffect(() => {
    if (stage !== 'drawn') return;
    const timer = setTimeout(() => setStage('settled'), SETTLING_MS);
    return () => clearTimeout(timer);
  }, [stage]);

  const target = highlight ? place(highlight.id) : -1;
  const isShown = target >= 0;
  const scrollToHighlight = useEffectEvent(() => {
    void list.current?.scrollToIndex({ index: target, animated: true, viewPosition: HIGHLIGHT_AT });
  });
  useEffect(() => {
    if (!highlight || !isSettled) return;
    // The oldest message is drawn together with the page before it.
    if (!isShown) return void useThreads.getState().loadOlder(conversationId);
    const frame = requestAnimationFrame(scrollToHighlight);
    return () => cancelAnimationFrame(frame);
  }, [highlight, isShown, isSettled, conversationId]);
  useEffect(() => {
    if (!highlight) return;
    const timer = setTimeout(() => useThreads.getState().clearHighlight(conversationId), HIGHLIGHT_MS);
    return () => clearTimeout(timer);
  }, [highlight, conversationId]);

  // The list's own way of following also follows rows above that get their height, and so holds back a finger that
  // begins to move up. Here only news at the end count; inside the history its end is no end of the talk.
  const last = items.at(-1);
  const tail = useRef({ last, hasAfter, typingName });
  useEffect(() => {
    const before = tail.current;
    tail.current = { last, hasAfter, typingName };
    const isNews = before.last !== last || (typingName !== null && before.typingName === null);
    if (!isNews || before.hasAfter || hasAfter || !end.current.isNear) return;
    // At once: the list's own way there begins later, and would take back whoever starts to scroll up meanwhile.
    const frame = requestAnimationFrame(() => {
      const view = list.current?.getNativeScrollRef() as
        | Pick<FlashListRef<ThreadItem>, 'scrollToEnd'>
        | null
        | undefined;
      view?.scrollToEnd({ animated: true });
    });
    return () => cancelAnimationFrame(frame);
  }, [last, hasAfter, typingName]);

  const loadAround = (offset: number, height: number, content: number) => {
    const { loadOlder, loadNewer } = useThreads.getState();
    if (offset < LOAD_WITHIN * height) void loadOlder(conversationId);
    if (hasAfter && content - offset - height < LOAD_WITHIN * height) void loadNewer(conversationId);
  };
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentSize, contentOffset, layoutMeasurement } = nativeEvent;
    const distance = contentSize.height - (contentOffset.y + layoutMeasurement.height);
    const isAt = distance < AT_BOTTOM;
    onAtBottom(isAt);
    end.current = { isAt, isNear: distance < FOLLOW_WITHIN * layoutMeasurement.height };
    loadAround(contentOffset.y, layoutMeasurement.height, contentSize.height);
  };

  return (
    <KeyboardDragArea>
      <FlashList
        ref={list}
        data={items}
        extraData={rows}
        renderItem={renderRow}
        keyExtractor={keyOf}
        getItemType={typeOf}
        CellRendererComponent={HeldCell}
        drawDistance={DRAW_BEYOND}
        initialScrollIndex={startAt >= 0 ? startAt : undefined}
        maintainVisibleContentPosition={FROM_BOTTOM}
        onLoad={() => setStage('drawn')}
        onScroll={onScroll}
        onLayout={() => end.current.isAt && !hasAfter && void list.current?.scrollToEnd({ animated: false })}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="interactive"
        ListHeaderComponent={<Edge busy={loadingOlder} accent={rows.accent} />}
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

/** As high with the spinner as without, so that nothing moves when it comes and goes. */
function Edge({ busy, accent }: { busy: boolean; accent: string }) {
  return <View style={styles.edge}>{busy && <ActivityIndicator color={accent} />}</View>;
}

function TypingBubble({ name }: { name: string }) {
  return (
    <View accessible role="status" aria-label={`${name} yazıyor`} style={styles.typing}>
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
  edge: { height: 36, alignItems: 'center', justifyContent: 'center' },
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
  unread: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 14, paddingVertical: 10 },
  unreadLine: { flex: 1, height: 1 },
  unreadText: { fontSize: 12.5, fontWeight: '700' },
});

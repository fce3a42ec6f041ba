import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { SpaceMessage } from '@/api/records/spaces';
import { useListEnd } from '@/chat/shared/useListEnd';
import { KeyboardDragArea } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { PlainButton } from '@/ui/uiKit';
import { rgba } from '../core/spaceColors';
import { RoomMessage, type RoomMessageProps } from './RoomMessage';

const DRAW_BEYOND = 400;
/** Until the row of a new message stands in the list. */
const ROW_MS = 50;

const keyOf = ({ id }: SpaceMessage): string => String(id);
const typeOf = ({ kind }: SpaceMessage): string => kind;

interface MessageListProps extends Omit<RoomMessageProps, 'm' | 'showThread'> {
  messages: readonly SpaceMessage[];
  /** In a thread: its first message. */
  root: SpaceMessage | null;
  /** Each message is a topic, with a way into its thread. */
  topics: boolean;
}

/** A room's messages, the newest at the bottom. */
export function MessageList(props: MessageListProps) {
  // One by one: `renderItem` must stay the same when only the messages change, or all rows are drawn anew.
  const { messages, root, topics, theme, onLongPress, onThread, onReact, onVote } = props;
  const end = useListEnd({ newest: messages.at(-1)?.id });
  const { list } = end;
  const sending = messages.findLast(({ pending }) => pending)?.id;
  useEffect(() => {
    // Whoever writes wants to see it, also from further up.
    if (sending !== undefined) setTimeout(() => void list.current?.scrollToEnd({ animated: true }), ROW_MS);
  }, [sending, list]);
  return (
    <KeyboardDragArea>
      <List
        {...end.props}
        // A few replies follow the question.
        alignItemsAtEnd={!root}
        ref={list}
        role="log"
        accessibilityLiveRegion="none"
        aria-label="Mesajlar"
        data={messages}
        renderItem={({ item }) => (
          <>
            <RoomMessage
              m={item}
              theme={theme}
              onLongPress={onLongPress}
              onThread={onThread}
              onReact={onReact}
              onVote={onVote}
            />
            {topics && onThread && !item.pending ? (
              <PlainButton onPress={() => onThread(item)} hitSlop={8} style={styles.topic}>
                <Text style={[styles.topicText, { color: theme.light }]}>
                  {item.replies_count > 0 ? 'Konuya git' : 'Cevap yaz'}
                </Text>
              </PlainButton>
            ) : null}
          </>
        )}
        keyExtractor={keyOf}
        getItemType={typeOf}
        drawDistance={DRAW_BEYOND}
        keyboardDismissMode="interactive"
        ListHeaderComponent={
          root ? (
            <View style={[styles.root, { borderBottomColor: rgba(theme.main, 0.2) }]}>
              <RoomMessage
                m={root}
                theme={theme}
                onLongPress={onLongPress}
                onReact={onReact}
                onVote={onVote}
                showThread={false}
              />
            </View>
          ) : (
            <View style={styles.edge} />
          )
        }
        ListFooterComponent={<View style={styles.edge} />}
      />
    </KeyboardDragArea>
  );
}

const styles = StyleSheet.create({
  edge: { height: 10 },
  root: { paddingVertical: 8, marginBottom: 6, borderBottomWidth: 1 },
  // Below the text of the message.
  topic: { alignSelf: 'flex-start', marginLeft: 58, paddingBottom: 8 },
  topicText: { fontSize: 12.5, fontWeight: '600' },
});

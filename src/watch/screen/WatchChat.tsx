import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Message } from '@/api/records/chatMessages';
import { hasFailed, previewText } from '@/chat/engine/messages/messageDelivery';
import { useThreads } from '@/chat/engine/threads/threads';
import { keepFocus } from '@/platform/keepFocus';
import { dragClosesKeyboard } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { MessageCircle, SendHorizontal, X } from '@/ui/icons';
import { motion } from '@/ui/motionTokens';
import { colors, layout, radius, textOn, type } from '@/ui/theme';
import { FootBar, IconButton, PlainButton, PlainInput } from '@/ui/uiKit';
import { QuickReactions } from '../player/QuickReactions';
import { useWatchThread, type WatchWriting } from './useWatchChat';
import { LOADING, NO_MESSAGES, TEXT_MAX } from './WatchChatCard';
import { messageKey, panelColor } from './watchChatRules';

const SHOWN = 80;
const DRAW_BEYOND = 300;

interface WatchChatProps {
  conv: number;
  /** Names stand above the messages. */
  group: boolean;
  quick: readonly string[];
  writing: WatchWriting;
  onReact: (emoji: string) => void;
  onClose: () => void;
  style?: StyleProp<ViewStyle>;
}

/** The conversation's chat, beside the film. */
export function WatchChat({ conv, group, quick, writing, onReact, onClose, style }: WatchChatProps) {
  const { messages, typing, isLoading, mayPost, end, isOwn } = useWatchThread(conv, SHOWN);
  const accent = useAccent();
  const { top } = useSafeAreaInsets();
  return (
    <Animated.View
      entering={motion.fadeIn}
      exiting={motion.fadeOut}
      role="region"
      aria-label="Birlikte İzle sohbeti"
      style={[styles.panel, { paddingTop: top }, style]}
    >
      <View style={styles.head}>
        <MessageCircle size={18} color={accent} />
        <View style={layout.fill}>
          <Text role="heading" numberOfLines={1} style={type.bodyStrong}>
            Sohbet
          </Text>
          <Text
            accessibilityLiveRegion="polite"
            numberOfLines={1}
            style={[type.caption, typing !== '' && { color: accent }]}
          >
            {typing || 'Yazdıklarınız sohbette de kalır'}
          </Text>
        </View>
        <IconButton label="Sohbeti küçült" onPress={onClose}>
          <X size={18} color={colors.text} />
        </IconButton>
      </View>
      {messages.length ? (
        <List
          ref={end.list}
          {...end.props}
          data={messages}
          keyExtractor={messageKey}
          getItemType={(message) => (message.type === 'system' ? 'system' : isOwn(message) ? 'own' : 'other')}
          estimatedItemSize={48}
          drawDistance={DRAW_BEYOND}
          keyboardDismissMode={dragClosesKeyboard}
          renderItem={({ item }) => <Bubble conv={conv} message={item} isOwn={isOwn(item)} group={group} />}
          style={layout.fill}
          contentContainerStyle={styles.bubbles}
        />
      ) : (
        <Text style={styles.empty}>{isLoading ? LOADING : NO_MESSAGES}</Text>
      )}
      <QuickReactions emojis={quick} onReact={onReact} compact />
      <FootBar room={8} style={styles.composer}>
        {mayPost ? (
          <Composer writing={writing} />
        ) : (
          <Text style={styles.silent}>Bu sohbete mesaj gönderemezsiniz.</Text>
        )}
      </FootBar>
    </Animated.View>
  );
}

function Composer({ writing }: { writing: WatchWriting }) {
  const accent = useAccent();
  const isBlank = !writing.text.trim();
  return (
    <>
      <PlainInput
        multiline
        value={writing.text}
        onChangeText={writing.write}
        onFocus={writing.focus}
        onBlur={writing.blur}
        placeholder="Mesaj yazın…"
        aria-label="Mesaj"
        maxLength={TEXT_MAX}
        style={styles.input}
      />
      <Pressable
        {...keepFocus}
        onPress={writing.send}
        disabled={isBlank}
        role="button"
        aria-label="Gönder"
        style={({ pressed }) => [styles.send, !isBlank && { backgroundColor: accent }, pressed && styles.pressed]}
      >
        <SendHorizontal size={18} color={isBlank ? colors.textSubtle : textOn(accent)} />
      </Pressable>
    </>
  );
}

interface BubbleProps {
  conv: number;
  message: Message;
  isOwn: boolean;
  group: boolean;
}

function Bubble({ conv, message, isOwn, group }: BubbleProps) {
  const { type: kind, user_id, user_name, deleted, pending } = message;
  const failed = hasFailed(message);
  if (kind === 'system') {
    return (
      <Text numberOfLines={2} style={styles.system}>
        {previewText(message)}
      </Text>
    );
  }
  return (
    <View style={[styles.row, isOwn && styles.ownRow]}>
      <View style={[styles.bubble, isOwn && styles.own, pending === 'sending' && !failed && styles.pending]}>
        {group && !isOwn && (
          <Text numberOfLines={1} style={[styles.name, { color: panelColor(user_id) }]}>
            {user_name}
          </Text>
        )}
        <Text numberOfLines={8} style={[styles.text, deleted && styles.deleted]}>
          {previewText(message)}
        </Text>
      </View>
      {failed && (
        <PlainButton
          onPress={() => void useThreads.getState().retry(conv, message)}
          aria-label="Gönderilemedi, yeniden dene"
          hitSlop={8}
        >
          <Text style={styles.retry}>Gönderilemedi · Yeniden dene</Text>
        </PlainButton>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { backgroundColor: colors.bgElevated, borderLeftWidth: 1, borderLeftColor: colors.border },
  head: { ...layout.row, gap: 10, paddingLeft: 14, paddingRight: 6, paddingVertical: 6 },
  bubbles: { paddingHorizontal: 10, paddingVertical: 6 },
  empty: { ...type.small, flex: 1, padding: 14 },
  pressed: { opacity: 0.7, transform: [{ scale: 0.9 }] },
  composer: { flexDirection: 'row', alignItems: 'flex-end', gap: 8, paddingHorizontal: 10, paddingTop: 4 },
  input: {
    minHeight: 40,
    maxHeight: 96,
    paddingHorizontal: 14,
    paddingVertical: 9,
    borderRadius: radius.lg,
    fontSize: 15,
    backgroundColor: colors.surface2,
  },
  silent: { ...type.small, flex: 1, textAlign: 'center' },
  send: { ...layout.centred, width: 40, height: 40, borderRadius: 20, backgroundColor: colors.surface2 },
  system: { ...type.caption, textAlign: 'center', paddingVertical: 4 },
  row: { alignItems: 'flex-start', paddingVertical: 2 },
  ownRow: { alignItems: 'flex-end' },
  bubble: {
    maxWidth: '88%',
    paddingHorizontal: 11,
    paddingVertical: 7,
    borderRadius: radius.md,
    backgroundColor: colors.bubbleIn,
  },
  own: { backgroundColor: colors.bubbleOut },
  pending: { opacity: 0.6 },
  name: { ...type.caption, fontWeight: '700' },
  text: { ...type.body, fontSize: 14.5 },
  deleted: { fontStyle: 'italic', color: colors.textSubtle },
  retry: { ...type.caption, color: colors.dangerText, paddingTop: 3 },
});

import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import type { Message } from '@/api/records/chatMessages';
import type { WatchQueueItem } from '@/api/records/watch';
import { hasFailed, previewText } from '@/chat/engine/messages/messageDelivery';
import { keepFocus } from '@/platform/keepFocus';
import { List } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { Avatar } from '@/ui/avatars';
import { ListPlus, SendHorizontal } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, radius, textOn, type } from '@/ui/theme';
import { FootBar, PlainButton, PlainInput } from '@/ui/uiKit';
import { useWatchThread, type WatchWriting } from './useWatchChat';
import { cardColor, messageKey } from './watchChatRules';

const SHOWN = 60;
export const TEXT_MAX = 4000;
export const LOADING = 'Mesajlar yükleniyor…';
export const NO_MESSAGES = 'Henüz mesaj yok. İlk sözü siz söyleyin.';
const BUTTON_LETTERS = 1.3;

interface WatchChatCardProps {
  conv: number;
  /** How many watch. */
  viewers: number;
  next: WatchQueueItem | undefined;
  writing: WatchWriting;
  /** Little height is left: only messages and the field. */
  isShort: boolean;
  onQueue: () => void;
}

/** The conversation's chat, under the film. */
export function WatchChatCard({ conv, viewers, next, writing, isShort, onQueue }: WatchChatCardProps) {
  const { messages, typing, isLoading, mayPost, end, isOwn } = useWatchThread(conv, SHOWN);
  const accent = useAccent();
  const sends = mayPost && writing.text.trim() !== '';
  return (
    <View style={styles.space}>
      <View style={styles.card}>
        {!isShort && (
          <View style={styles.head}>
            <Text role="heading" style={type.bodyStrong}>
              Sohbet
            </Text>
            <Text style={styles.count}>{viewers} KİŞİ</Text>
          </View>
        )}
        {messages.length ? (
          <List
            ref={end.list}
            {...end.props}
            data={messages}
            keyExtractor={messageKey}
            estimatedItemSize={34}
            renderItem={({ item }) => <Line message={item} isOwn={isOwn(item)} />}
            style={layout.fill}
            contentContainerStyle={styles.lines}
          />
        ) : (
          <Text style={styles.empty}>{isLoading ? LOADING : NO_MESSAGES}</Text>
        )}
        {typing !== '' && (
          <Text accessibilityLiveRegion="polite" numberOfLines={1} style={styles.typing}>
            {typing}
          </Text>
        )}
        {next && !isShort && <Next item={next} />}
      </View>
      <FootBar room={12} style={styles.row}>
        {mayPost ? (
          <PlainInput
            value={writing.text}
            onChangeText={writing.write}
            onFocus={writing.focus}
            onBlur={writing.blur}
            onSubmitEditing={writing.send}
            submitBehavior="submit"
            returnKeyType="send"
            placeholder="Bir şey yaz"
            aria-label="Mesaj"
            maxLength={TEXT_MAX}
            style={styles.input}
          />
        ) : (
          <Text style={styles.silent}>Bu sohbete mesaj gönderemezsiniz.</Text>
        )}
        <View>
          <PlainButton
            {...keepFocus}
            onPress={sends ? writing.send : onQueue}
            aria-label={sends ? 'Gönder' : 'Sıraya video ekle'}
            style={[styles.button, sends && { backgroundColor: accent }]}
            fade={0.7}
          >
            {sends ? <SendHorizontal size={18} color={textOn(accent)} /> : <ListPlus size={18} color={colors.text} />}
            <Text
              maxFontSizeMultiplier={BUTTON_LETTERS}
              style={[styles.buttonText, sends && { color: textOn(accent) }]}
            >
              {sends ? 'Gönder' : 'Sıraya'}
            </Text>
          </PlainButton>
          {/* The second tap on "Gönder" must not open the queue. */}
          <TapShield key={String(sends)} />
        </View>
      </FootBar>
    </View>
  );
}

function Line({ message, isOwn }: { message: Message; isOwn: boolean }) {
  const { type: kind, body, deleted, user_id, user_name, user_avatar } = message;
  if (kind === 'system') return <Text style={styles.system}>{body}</Text>;
  return (
    <View style={[styles.line, hasFailed(message) && styles.failed]}>
      <Avatar size={26} uri={user_avatar} name={user_name} seed={user_id} />
      <Text style={styles.text}>
        <Text style={[styles.name, { color: isOwn ? '#c4b5fd' : cardColor(user_id) }]}>
          {isOwn ? 'Sen' : user_name}
        </Text>{' '}
        {deleted ? <Text style={styles.deleted}>Bu mesaj silindi</Text> : previewText(message)}
      </Text>
    </View>
  );
}

const Next = ({ item }: { item: WatchQueueItem }) => (
  <View style={styles.next}>
    {item.thumb ? (
      <Image accessibilityLabel="" source={{ uri: item.thumb }} contentFit="cover" style={styles.thumb} />
    ) : (
      <LinearGradient colors={['#f59e0b', '#ec4899']} style={styles.thumb} />
    )}
    <View style={layout.fill}>
      <Text numberOfLines={1} style={type.caption}>
        Sırada · {item.by} ekledi
      </Text>
      <Text numberOfLines={1} style={styles.nextTitle}>
        {item.title}
      </Text>
    </View>
  </View>
);

const styles = StyleSheet.create({
  space: { flex: 1, minHeight: 0 },
  card: {
    flex: 1,
    minHeight: 0,
    marginHorizontal: 12,
    paddingVertical: 10,
    gap: 6,
    borderRadius: radius.lg,
    overflow: 'hidden',
    backgroundColor: colors.surface,
  },
  head: { ...layout.row, justifyContent: 'space-between', paddingHorizontal: 14 },
  count: { ...type.caption, fontFamily: 'monospace' },
  lines: { paddingHorizontal: 14, paddingVertical: 4 },
  empty: { ...type.small, flex: 1, paddingHorizontal: 14, paddingTop: 8 },
  typing: { ...type.caption, paddingHorizontal: 14 },
  system: { ...type.caption, textAlign: 'center', paddingVertical: 4 },
  line: { flexDirection: 'row', gap: 8, paddingVertical: 4 },
  failed: { opacity: 0.6 },
  text: { ...type.body, fontSize: 14.5, flex: 1, paddingTop: 3 },
  name: { fontWeight: '700' },
  deleted: { fontStyle: 'italic', color: colors.textSubtle },
  next: { ...layout.row, gap: 10, paddingHorizontal: 14, paddingTop: 6 },
  thumb: { width: 48, height: 27, borderRadius: radius.xs },
  nextTitle: { ...type.small, color: colors.text },
  row: { ...layout.row, gap: 8, paddingHorizontal: 12, paddingTop: 8 },
  input: {
    minHeight: 46,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderRadius: radius.xl,
    backgroundColor: colors.surface2,
  },
  silent: { ...type.small, flex: 1 },
  button: {
    ...layout.row,
    minHeight: 46,
    gap: 6,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    backgroundColor: colors.surface2,
  },
  buttonText: { fontSize: 14, fontWeight: '700', color: colors.text },
});

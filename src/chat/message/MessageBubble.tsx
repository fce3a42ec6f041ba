import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Message } from '@/api/records/chat';
import { hasFailed } from '@/chat/engine/messages/messageDelivery';
import type { MessageActions } from '@/chat/thread/threadTypes';
import { menuWithoutTouch } from '@/platform/browserTouch';
import { Forward } from '@/ui/icons';
import { alpha, colors, layout } from '@/ui/theme';
import { type ContentKind, contentKind, MessageContent } from './MessageContent';
import { bubbleWidth, LONG_PRESS_MS, softText } from './messageLook';
import { senderColor } from './messageRules';
import { ReplyQuote } from './ReplyQuote';

interface MessageBubbleProps {
  m: Message;
  mine: boolean;
  first: boolean;
  group: boolean;
  accent: string;
  personal: boolean;
  actions: MessageActions;
}

/** Between a photo and the edge of its bubble. */
const PHOTO_EDGE = 4;

/** Contents that a screen reader reads as one text. */
const PLAIN: readonly ContentKind[] = ['text', 'deleted', 'sticker'];

/** The bubble of a message: sender, quote and content. */
export function MessageBubble({ m, mine, first, group, accent, personal, actions }: MessageBubbleProps) {
  const width = bubbleWidth(useWindowDimensions().width);
  const kind = contentKind(m);
  const failed = hasFailed(m);
  const onLongPress = (m.pending && !failed) || m.removing ? undefined : () => actions.onLongPress(m);
  const isPhoto = kind === 'image';
  const bare = kind === 'sticker';
  const namesSender = group && !mine && first;
  const hasHead = Boolean(m.forwarded || m.reply || namesSender);
  return (
    <Pressable
      {...menuWithoutTouch(onLongPress)}
      accessible={PLAIN.includes(kind) && !m.link && !m.reply}
      onPress={failed ? () => actions.onRetry(m) : undefined}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      style={[
        styles.shape,
        { maxWidth: width },
        mine && styles.ownSide,
        bare ? styles.bare : mine ? styles.own : styles.other,
        !bare && cornersOf(mine, first ? ROUND : TIGHT, TIGHT),
        isPhoto && (mine ? styles.ownPhoto : styles.otherPhoto),
        failed && styles.failed,
        !mine && !bare && m.mentions_me && { borderLeftWidth: 3, borderLeftColor: accent },
      ]}
    >
      {m.forwarded && !m.deleted ? (
        <View style={[styles.forwarded, isPhoto && styles.indented]}>
          <Forward size={12} color={softText(mine)} />
          <Text style={[styles.forwardedText, { color: softText(mine) }]}>
            {m.forwarded_many ? 'Çok kez iletildi' : 'İletildi'}
          </Text>
        </View>
      ) : null}
      {namesSender ? (
        <Text numberOfLines={1} style={[styles.sender, isPhoto && styles.indented, { color: senderColor(m) }]}>
          {m.user_name}
        </Text>
      ) : (
        // Who writes is seen by side and colour alone.
        <View role="img" aria-label={mine ? 'Sen' : m.user_name} style={styles.writer} />
      )}
      {m.reply && !m.deleted ? (
        <ReplyQuote
          reply={m.reply}
          mine={mine}
          onPress={() => actions.onJumpTo(m.reply!.id)}
          onLongPress={onLongPress}
        />
      ) : null}
      <MessageContent
        m={m}
        kind={kind}
        mine={mine}
        accent={accent}
        personal={personal}
        actions={actions}
        onLongPress={onLongPress}
        photoWidth={width - 2 * PHOTO_EDGE}
        photoCorners={cornersOf(mine, hasHead || first ? PHOTO_ROUND : PHOTO_TIGHT, m.body ? PHOTO_ROUND : PHOTO_TIGHT)}
      />
    </Pressable>
  );
}

const ROUND = 18;
const TIGHT = 6;

/** Corners of a photo, inside those of its bubble. */
const PHOTO_ROUND = ROUND - PHOTO_EDGE;
const PHOTO_TIGHT = TIGHT - PHOTO_EDGE;

/** The corners on the sender's side are smaller within a run. */
const cornersOf = (mine: boolean, top: number, bottom: number) =>
  mine
    ? { borderTopRightRadius: top, borderBottomRightRadius: bottom }
    : { borderTopLeftRadius: top, borderBottomLeftRadius: bottom };

const BORDER = 1;

const styles = StyleSheet.create({
  shape: { flexShrink: 1, alignSelf: 'flex-start', borderRadius: ROUND, paddingHorizontal: 12, paddingVertical: 8 },
  ownSide: { alignSelf: 'flex-end' },
  own: { backgroundColor: '#6d28d9', backgroundImage: 'linear-gradient(135deg, #7c3aed, #5b21b6)' },
  other: { backgroundColor: '#1b1b21', borderWidth: BORDER, borderColor: alpha(colors.white, 0.07) },
  bare: { paddingHorizontal: 0, paddingVertical: 2 },
  ownPhoto: { paddingHorizontal: PHOTO_EDGE, paddingVertical: PHOTO_EDGE },
  otherPhoto: { paddingHorizontal: PHOTO_EDGE - BORDER, paddingVertical: PHOTO_EDGE - BORDER },
  failed: { opacity: 0.75 },
  forwarded: { ...layout.row, gap: 4, marginBottom: 3 },
  forwardedText: { fontSize: 12, lineHeight: 16, fontStyle: 'italic' },
  sender: { fontSize: 13, lineHeight: 17, fontWeight: '700', marginBottom: 3 },
  writer: { position: 'absolute', width: 1, height: 1 },
  indented: { marginHorizontal: 6, marginTop: 3 },
});

import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { badgeCount, formatListTime } from '@/api/formatters';
import type { ConversationSummary, PreviewType } from '@/api/records/chat';
import { isMutedNow } from '@/chat/engine/conversations/chatOptions';
import { conversationTitle, looksUnread } from '@/chat/engine/conversations/conversationRules';
import { menuWithoutTouch } from '@/platform/browserTouch';
import { useNow } from '@/services/useNow';
import { VerifiedSeal } from '@/ui/badges/badgeGlyphs';
import { BellOff, Camera, FileText, type LucideIcon, Mic, Pin } from '@/ui/icons';
import { alpha, colors, layout, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { ROW_LONG_PRESS_MS } from '../ConversationRow';
import { looksTheSame } from '../conversationRowRules';
import { RowAvatar } from './faces';
import { inboxLabel, inboxText, MONO } from './inboxRules';

interface InboxRowProps {
  c: ConversationSummary;
  onPress(c: ConversationSummary): void;
  onLongPress(c: ConversationSummary): void;
}

/** One conversation of the personal inbox. */
export const InboxRow = memo(
  Row,
  (a, b) => a.onPress === b.onPress && a.onLongPress === b.onLongPress && looksTheSame(a.c, b.c),
);

function Row({ c, onPress, onLongPress }: InboxRowProps) {
  const unread = looksUnread(c);
  const time = useNow(() => formatListTime(c.last_at));
  const { preview } = c;
  const sender = preview && !preview.system && preview.who ? preview.who : null;
  const icon = preview && !preview.deleted && PREVIEW_ICONS[preview.type] ? preview.type : null;
  const title = (
    <Text numberOfLines={1} style={[styles.title, !c.verified && layout.fill, unread && styles.unreadTitle]}>
      {conversationTitle(c)}
    </Text>
  );
  const text = (
    <Text numberOfLines={1} style={[styles.text, unread && styles.unreadText, preview?.deleted && styles.deleted]}>
      {inboxText(c)}
    </Text>
  );
  return (
    <PlainButton
      {...menuWithoutTouch(() => onLongPress(c))}
      onPress={() => onPress(c)}
      onLongPress={() => onLongPress(c)}
      delayLongPress={ROW_LONG_PRESS_MS}
      aria-label={inboxLabel(c)}
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={styles.row}
    >
      <RowAvatar c={c} />
      <View style={styles.lines}>
        <View style={styles.line}>
          {c.verified ? (
            <View style={styles.titleLine}>
              {title}
              <VerifiedSeal size={14} />
            </View>
          ) : (
            title
          )}
          <Text style={[styles.time, unread && styles.unreadTime]}>{time}</Text>
        </View>
        <View style={styles.line}>
          {sender || icon ? (
            <View style={styles.preview}>
              {sender && (
                <View style={styles.sender}>
                  <Text numberOfLines={1} style={[styles.senderText, styles.senderName]}>
                    {sender}
                  </Text>
                  <Text style={styles.senderText}>:</Text>
                </View>
              )}
              {icon && <PreviewIcon t={icon} />}
              {text}
            </View>
          ) : (
            text
          )}
          <Marks c={c} unread={unread} />
        </View>
      </View>
    </PlainButton>
  );
}

const PREVIEW_ICONS: Partial<Record<PreviewType, LucideIcon>> = { image: Camera, voice: Mic, file: FileText };

function PreviewIcon({ t }: { t: PreviewType }) {
  const Icon = PREVIEW_ICONS[t];
  return Icon ? <Icon size={14} color={colors.textSubtle} /> : null;
}

function Marks({ c, unread }: { c: ConversationSummary; unread: boolean }) {
  const muted = isMutedNow(c);
  if (!muted && !unread && !c.pinned) return null;
  return (
    <View style={styles.marks}>
      {muted && <BellOff size={14} color={colors.textFaint} />}
      {c.pinned && !unread && (
        <View style={styles.pin}>
          <Pin size={14} color={colors.textFaint} />
        </View>
      )}
      {c.unread > 0 ? (
        <View style={[styles.count, muted && styles.mutedCount]}>
          <Text allowFontScaling={false} style={styles.number}>
            {badgeCount(c.unread)}
          </Text>
        </View>
      ) : (
        unread && <View style={styles.dot} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    ...layout.row,
    gap: 14,
    minHeight: 76,
    paddingHorizontal: 20,
    paddingVertical: 10,
    // In a browser a long press would select the text under the finger.
    userSelect: 'none',
  },
  lines: { flex: 1, gap: 4 },
  line: { ...layout.row, gap: 8, minHeight: 20 },
  titleLine: { ...layout.row, flex: 1, gap: 5 },
  title: { ...type.body, fontSize: 16, flexShrink: 1, fontWeight: '600' },
  unreadTitle: { fontWeight: '800' },
  time: { fontFamily: MONO, fontSize: 11.5, lineHeight: 16, color: colors.textSubtle },
  unreadTime: { color: '#a78bfa' },
  preview: { ...layout.row, flex: 1, gap: 4 },
  sender: { flexDirection: 'row', maxWidth: '45%' },
  senderText: { ...type.small, fontSize: 14, color: colors.textMuted },
  senderName: { flexShrink: 1 },
  text: { ...type.small, flex: 1, fontSize: 14, color: colors.textSubtle },
  unreadText: { color: colors.text },
  deleted: { fontStyle: 'italic' },
  marks: { ...layout.row, gap: 6 },
  pin: { transform: [{ rotate: '45deg' }] },
  count: {
    ...layout.centred,
    minWidth: 21,
    height: 21,
    paddingHorizontal: 6,
    borderRadius: 11,
    backgroundColor: colors.brand,
  },
  mutedCount: { backgroundColor: colors.surface3 },
  number: { fontFamily: MONO, color: colors.white, fontSize: 11.5, fontWeight: '700' },
  dot: { width: 9, height: 9, borderRadius: 5, backgroundColor: colors.brand },
});

import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ScheduledMessage } from '@/api/records/chat';
import { formatWhen } from '@/chat/engine/conversations/chatOptions';
import { plainText } from '@/chat/engine/messages/richText';
import { openConversationById } from '@/chat/inbox/rowActions';
import { BellOff, CalendarClock, CircleAlert, CircleCheck, CircleX, Pencil } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';

const SCHEDULED_STATUS_LABELS = {
  sent: 'Gönderildi',
  failed: 'Gönderilemedi',
  cancelled: 'İptal edildi',
} as const;

const LOOKS = {
  pending: { Icon: CalendarClock, color: colors.info },
  sent: { Icon: CircleCheck, color: colors.success },
  failed: { Icon: CircleAlert, color: colors.danger },
  cancelled: { Icon: CalendarClock, color: colors.textSubtle },
} as const;

interface ScheduledCardProps {
  item: ScheduledMessage;
  /** Names the conversation where the list holds more than one. */
  place: string | null;
  onEdit(item: ScheduledMessage): void;
  onCancel(item: ScheduledMessage): void;
}

export function ScheduledCard({ item, place, onEdit, onCancel }: ScheduledCardProps) {
  const { status, conversation_id, body, send_at, silent, error } = item;
  const { Icon, color } = LOOKS[status];
  const isPending = status === 'pending';
  return (
    <View style={[styles.card, !isPending && styles.over]}>
      <View style={styles.head}>
        <Icon size={17} color={color} />
        <Text style={[styles.state, { color }]}>
          {isPending ? formatWhen(send_at) : SCHEDULED_STATUS_LABELS[status]}
        </Text>
        {silent && (
          <View accessible role="img" aria-label="Sessiz">
            <BellOff size={14} color={colors.textSubtle} />
          </View>
        )}
        {place !== null && (
          <Pressable
            onPress={() => openConversationById(conversation_id)}
            role="link"
            hitSlop={12}
            style={styles.place}
          >
            <Text numberOfLines={1} style={[styles.placeText, styles.placeName]}>
              {place}
            </Text>
            <Text style={styles.placeText}> ›</Text>
          </Pressable>
        )}
      </View>
      <Text style={type.body}>{plainText(body)}</Text>
      {error ? <Text style={styles.error}>{error}</Text> : null}
      {isPending && (
        <View style={styles.actions}>
          <PlainButton onPress={() => onEdit(item)} style={styles.action} fade={0.7}>
            <Pencil size={16} color={colors.text} />
            <Text style={styles.actionText}>Düzenle</Text>
          </PlainButton>
          <PlainButton onPress={() => onCancel(item)} style={[styles.action, styles.cancel]} fade={0.7}>
            <CircleX size={16} color={colors.dangerText} />
            <Text style={[styles.actionText, styles.cancelText]}>İptal et</Text>
          </PlainButton>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { ...layout.card, gap: 8, marginHorizontal: 16, marginBottom: 10, padding: 14, borderRadius: radius.lg },
  over: { opacity: 0.75 },
  head: { ...layout.row, flexWrap: 'wrap', gap: 7 },
  state: { ...type.small, fontWeight: '700' },
  place: { flex: 1, minWidth: 80, flexDirection: 'row', justifyContent: 'flex-end' },
  placeName: { flexShrink: 1 },
  placeText: { ...type.small, color: colors.link },
  error: { ...type.small, color: colors.dangerText },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 4 },
  action: {
    ...layout.row,
    flexGrow: 1,
    minWidth: '45%',
    justifyContent: 'center',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 12,
    borderRadius: radius.md,
    backgroundColor: colors.surface3,
  },
  actionText: { ...type.small, fontWeight: '600', color: colors.text },
  cancel: { backgroundColor: colors.dangerSoft },
  cancelText: { color: colors.dangerText },
});

/*
 * Draws one notification as a row: an icon tile coloured by its type, the title with a dot while
 * it is unread, the message if there is one, and its age. The caller decides whether the row can
 * be tapped: without onOpen it is disabled and has no button role, so a screen reader doesn't
 * offer it as something to press.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatRelative } from '@/api/formatters';
import type { BizNotification } from '@/api/records/business';
import { useNow } from '@/services/useNow';
import { useSingleTap } from '@/ui/doubleTap';
import { alpha, colors, layout, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { notificationLook } from './notificationLook';

interface NotificationCardProps {
  notification: BizNotification;
  accent: string;
  /** Absent where the notification leads nowhere. */
  onOpen?: () => void;
}

export function NotificationCard({ notification, accent, onOpen }: NotificationCardProps) {
  const { title, message, is_read, created_at } = notification;
  const { icon: Icon, color } = notificationLook(notification.type);
  const since = useNow(() => formatRelative(created_at));
  // Hooks can't be called conditionally, so the handler is made for rows without onOpen too; the
  // optional call covers them.
  const open = useSingleTap(() => onOpen?.());
  // In the message, the space before ₺ becomes a non-breaking one, so that no line ends between an
  // amount and its currency sign.
  return (
    <PlainButton
      onPress={open}
      disabled={!onOpen}
      role={onOpen ? 'button' : undefined}
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={styles.row}
      lit={alpha(colors.white, 0.04)}
    >
      <View style={[styles.tile, { backgroundColor: alpha(color, 0.16) }]}>
        <Icon size={20} color={color} />
      </View>
      <View style={styles.texts}>
        <View style={styles.head}>
          <Text style={[type.body, styles.title, !is_read && styles.unread]}>{title}</Text>
          {!is_read && (
            <View accessible role="img" aria-label="Okunmadı" style={[styles.dot, { backgroundColor: accent }]} />
          )}
        </View>
        {message ? (
          <Text numberOfLines={3} style={type.small}>
            {message.replaceAll(' ₺', '\u00a0₺')}
          </Text>
        ) : null}
        <Text style={type.caption}>{since}</Text>
      </View>
    </PlainButton>
  );
}

/**
 * The title may shrink but doesn't grow: a long one wraps and leaves room for the unread dot, and
 * a short one has the dot right behind it.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 12 },
  tile: { ...layout.centred, width: 40, height: 40, borderRadius: 12 },
  texts: { flex: 1, gap: 2 },
  head: { ...layout.row, gap: 8 },
  title: { flexShrink: 1 },
  unread: { fontWeight: '700' },
  dot: { width: 8, height: 8, borderRadius: 4 },
});

import { StyleSheet, Text, View } from 'react-native';
import { formatDate, formatTime } from '@/api/formatters';
import type { MyReport, ReportStatus } from '@/api/records/people';
import { Avatar } from '@/ui/avatars';
import { Image, MessageSquare } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';

const STATUS: Record<ReportStatus, { text: string; color: string }> = {
  received: { text: 'Alındı', color: colors.info },
  reviewing: { text: 'İnceleniyor', color: colors.warning },
  resolved: { text: 'Sonuçlandı', color: colors.success },
};

function statusOf({ status, status_label }: MyReport) {
  const known = Object.hasOwn(STATUS, status) ? STATUS[status as ReportStatus] : STATUS.received;
  return { ...known, text: status_label || known.text };
}

function kindOf({ target_type }: MyReport): string {
  if (target_type === 'message') return 'Mesaj';
  return target_type === 'group' ? 'Grup' : 'Kişi';
}

/** One report, read aloud as a whole. */
export function ReportRow({ report }: { report: MyReport }) {
  const { target, target_type, category_label, status, outcome, images, messages, created_at, resolved_at } = report;
  const isGroup = target_type === 'group';
  const name = target?.name || (isGroup ? 'Grup' : 'Kullanıcı');
  const kind = kindOf(report);
  const isResolved = status === 'resolved';
  const label = [`${kind}: ${name}`, category_label, statusOf(report).text, formatDate(created_at), outcome];
  return (
    <View
      accessible
      role="group"
      aria-label={label.filter(Boolean).join('. ')}
      style={[styles.card, isResolved && !report.seen && styles.unseen]}
    >
      <View style={styles.head}>
        <Avatar
          uri={isGroup ? null : target?.avatar}
          name={name}
          size={40}
          kind={isGroup ? 'group' : 'person'}
          seed={target?.id}
        />
        <View style={styles.texts}>
          <Text numberOfLines={1} style={type.bodyStrong}>
            {name}
          </Text>
          <Text style={type.caption}>
            {kind} · {category_label}
          </Text>
        </View>
        <StatusChip report={report} />
      </View>
      {isResolved && outcome ? <Text style={styles.outcome}>{outcome}</Text> : null}
      <View style={styles.meta}>
        <Text style={[type.caption, styles.when]}>
          {formatDate(created_at)} {formatTime(created_at)}
          {resolved_at ? ` · sonuç ${formatDate(resolved_at)}` : ''}
        </Text>
        {images > 0 && (
          <View style={styles.count}>
            <Image size={14} color={colors.textSubtle} />
            <Text style={type.caption}>{images}</Text>
          </View>
        )}
        {messages > 0 && (
          <View style={styles.count}>
            <MessageSquare size={14} color={colors.textSubtle} />
            <Text style={type.caption}>{messages}</Text>
          </View>
        )}
        {!images && !messages && <Text style={type.caption}>Kanıt yok</Text>}
      </View>
    </View>
  );
}

function StatusChip({ report }: { report: MyReport }) {
  const { text, color } = statusOf(report);
  return (
    <View style={[styles.chip, { backgroundColor: alpha(color, 0.14) }]}>
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text style={[styles.status, { color }]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { ...layout.card, gap: 10, marginBottom: 10, padding: space.md, borderRadius: radius.lg },
  unseen: { borderColor: colors.success },
  // In large letters the status goes below the name.
  head: { ...layout.row, flexWrap: 'wrap', gap: 10 },
  texts: { flex: 1, minWidth: 120, gap: 2 },
  outcome: {
    ...type.small,
    color: colors.text,
    padding: 10,
    borderRadius: radius.sm,
    backgroundColor: colors.successSoft,
  },
  meta: { ...layout.row, flexWrap: 'wrap', gap: 10 },
  when: { flexGrow: 1, flexBasis: 150 },
  count: { ...layout.row, gap: 4 },
  chip: { ...layout.row, gap: 6, paddingHorizontal: 10, paddingVertical: 4, borderRadius: radius.pill },
  dot: { width: 6, height: 6, borderRadius: 3 },
  status: { fontSize: 12, fontWeight: '700' },
});

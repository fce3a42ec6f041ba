import { type Href, router } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { MessageCard } from '@/api/records/chat';
import { cardHref, cardKindLabel, toneColor } from '@/chat/composer/cardRules';
import {
  Bell,
  ChartColumn,
  ChevronRight,
  ClipboardList,
  Lock,
  type LucideIcon,
  Package,
  Receipt,
  User,
} from '@/ui/icons';
import { alpha, colors, layout, radius } from '@/ui/theme';
import { LONG_PRESS_MS, softText, useLeastWidth } from './messageLook';

export interface BizCardProps {
  card: MessageCard;
  mine: boolean;
  /** The viewer has a personal account, which has no business screens. */
  personal: boolean;
  onLongPress?: () => void;
}

const ICONS = new Map<string, LucideIcon>([
  ['material_request', ClipboardList],
  ['stock', Package],
  ['receipt', Receipt],
  ['z_report', ChartColumn],
  ['table_call', Bell],
]);

const SHOWN_FIELDS = 4;

/** A business record inside a message, in the state in which the server last sent it. */
export function BizCard({ card, mine, personal, onLongPress }: BizCardProps) {
  const minWidth = useLeastWidth(220);
  const { kind, available, title, subtitle, status, fields = [] } = card;
  const soft = { color: softText(mine) };
  if (!available) {
    return (
      <View style={styles.locked}>
        <Lock size={16} {...soft} />
        <Text style={[styles.lockedText, soft]}>{title}</Text>
      </View>
    );
  }

  const href = cardHref(card, { personal });
  const tone = toneColor(status?.tone);
  // The tones cannot be read on the violet of an own message, only on a dark ground.
  const ground = (share: number) => (mine ? 'rgba(16,10,32,0.62)' : alpha(tone, share));
  const Icon = ICONS.get(kind) ?? User;
  const label = cardKindLabel(kind);
  return (
    <Pressable
      disabled={!href && !onLongPress}
      onPress={href ? () => router.push(href as Href) : undefined}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      role={href ? 'button' : undefined}
      aria-label={`${label}: ${title}${status ? `, ${status.label}` : ''}${href ? ', açmak için dokunun' : ''}`}
      style={({ pressed }) => [styles.card, { minWidth, opacity: pressed && href ? 0.85 : 1 }]}
    >
      <View style={styles.top}>
        <View style={[styles.icon, { backgroundColor: ground(0.16) }]}>
          <Icon size={19} color={tone} />
        </View>
        <View style={layout.fill}>
          <Text numberOfLines={1} style={[styles.kind, soft]}>
            {label}
          </Text>
          <Text numberOfLines={2} style={styles.title}>
            {title}
          </Text>
          {subtitle ? (
            <Text numberOfLines={1} style={[styles.subtitle, soft]}>
              {subtitle}
            </Text>
          ) : null}
        </View>
        {href ? <ChevronRight size={17} {...soft} /> : null}
      </View>
      {status || fields.length > 0 ? (
        <View style={styles.facts}>
          {status ? (
            <View style={[styles.status, { backgroundColor: ground(0.14) }]}>
              <View style={[styles.dot, { backgroundColor: tone }]} />
              <Text style={[styles.statusText, { color: tone }]}>{status.label}</Text>
            </View>
          ) : null}
          {fields.slice(0, SHOWN_FIELDS).map((field) => (
            <Text key={field.label} style={[styles.field, soft]}>
              {field.label}: <Text style={styles.value}>{field.value}</Text>
            </Text>
          ))}
        </View>
      ) : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  locked: { ...layout.row, gap: 8, paddingVertical: 4 },
  lockedText: { flexShrink: 1, fontSize: 14, lineHeight: 19, fontStyle: 'italic' },
  card: { gap: 9, paddingVertical: 2 },
  top: { ...layout.row, gap: 10 },
  icon: { ...layout.centred, width: 42, height: 42, borderRadius: radius.sm },
  kind: { fontSize: 11.5, lineHeight: 15, fontWeight: '600' },
  title: { color: colors.text, fontSize: 15, lineHeight: 20, fontWeight: '700' },
  subtitle: { fontSize: 12.5, lineHeight: 17 },
  facts: { ...layout.row, flexWrap: 'wrap', columnGap: 12, rowGap: 5 },
  status: { ...layout.row, gap: 6, paddingHorizontal: 9, paddingVertical: 3, borderRadius: radius.pill },
  dot: { width: 6, height: 6, borderRadius: 3 },
  statusText: { fontSize: 12, lineHeight: 16, fontWeight: '700' },
  field: { fontSize: 12.5, lineHeight: 17 },
  value: { color: colors.text, fontWeight: '700' },
});

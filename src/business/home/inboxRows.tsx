/*
 * Draws inbox rows and decides where an opened item leads. An item's kind picks its icon and
 * colour from a table, while its target picks a screen in the app or, failing that, a page on the
 * web panel. The row only reports a press through onPress, so opening the item is up to the code
 * that renders it, for which openInboxItem is exported too.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { badgeCount, formatRelative } from '@/api/formatters';
import type { InboxItem, InboxKind } from '@/api/records/business';
import { panelAddress } from '@/api/serverNames';
import { useSession } from '@/api/sessionStore';
import { openAddress } from '@/platform/links';
import { toast } from '@/services/toastStore';
import { useNow } from '@/services/useNow';
import {
  ChevronRight,
  ClipboardCheck,
  ClipboardList,
  HandPlatter,
  Inbox,
  type LucideIcon,
  MessageCircleQuestionMark,
  PackageX,
  ShieldAlert,
} from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import { inboxHref } from '../core/bizRoutes';

interface InboxVisual {
  icon: LucideIcon;
  color: string;
}

/**
 * A Map finds only its own entries, whereas a bare object would also answer to an inherited name
 * such as 'constructor'. The satisfies clause makes the compiler demand an entry for every
 * InboxKind.
 */
const visuals = new Map<string, InboxVisual>(
  Object.entries({
    material_request_approval: { icon: ClipboardList, color: '#f59e0b' },
    material_request_receive: { icon: ClipboardCheck, color: '#38bdf8' },
    table_call: { icon: HandPlatter, color: '#f472b6' },
    stock_alert: { icon: PackageX, color: '#ef4444' },
    support_unread: { icon: MessageCircleQuestionMark, color: '#a78bfa' },
    suspicious: { icon: ShieldAlert, color: '#fb7185' },
  } satisfies Record<InboxKind, InboxVisual>),
);
const PLAIN: InboxVisual = { icon: Inbox, color: colors.textMuted };

/**
 * Takes any string, so an item of a kind that the table doesn't have still gets a row, with the
 * plain look.
 */
const inboxVisual = (kind: string): InboxVisual => visuals.get(kind) ?? PLAIN;

/** Opens the item's screen; what has none in the app opens on the server's web panel. */
export function openInboxItem({ target, web_url }: InboxItem): void {
  haptic.light();
  // A screen in the app comes first; web_url matters only when the target has no href.
  const href = inboxHref(target);
  if (href) {
    router.push(href as Href);
    return;
  }
  // This is no component, so the session is read once with getState at the time of the press and
  // not through the hook.
  const { demo, server } = useSession.getState();
  // The server may leave out a path's first slash.
  const page = web_url?.replace(/^(?!\/|https?:)/i, '/');
  // By now 'orders/7' has become '/orders/7', while a path with its slash or an address with http:
  // or https: is unchanged. When no address comes out, nothing opens, and demo mode says why in a
  // toast.
  const address = page ? panelAddress(demo ? '' : server, page) : null;
  // The phone itself tells the user what it cannot open.
  if (address) openAddress(address).catch(() => {});
  else if (demo) toast.info('Web panelde açılır', 'Tanıtım modunda web panel yok.');
}

interface InboxRowProps {
  item: InboxItem;
  /** The last row has no line beneath it. */
  last: boolean;
  onPress: (item: InboxItem) => void;
}

/**
 * One row in two layouts. Normally the texts stand between icon and count, with an arrow at the
 * end; with large letters they come last, on a line of their own, and the arrow is dropped.
 */
export function InboxRow({ item, last, onPress }: InboxRowProps) {
  const { kind, priority, title, subtitle, count, latest_at } = item;
  const { icon: Icon, color } = inboxVisual(kind);
  const urgent = priority === 'high';
  // The hook gets a function instead of a finished text, so the age can be worked out again later.
  // An empty result leaves the line out.
  const since = useNow(() => formatRelative(latest_at));
  const large = useLargeLetters();
  // Built once and placed at one of two spots below, so both layouts show the same texts.
  const texts = (
    <View style={[styles.texts, large && styles.below]}>
      <View style={styles.head}>
        {urgent && <View style={styles.dot} />}
        <Text style={[type.bodyStrong, styles.title]}>{title}</Text>
      </View>
      {subtitle ? <Text style={type.small}>{subtitle}</Text> : null}
      {since ? <Text style={type.caption}>{since}</Text> : null}
    </View>
  );
  // Empty and missing parts are left out of the spoken label, but a count of 0 stays, which a
  // plain truth test would drop. A title 'Stok' without subtitle and with a count of 3 is read as
  // 'Stok, 3'.
  return (
    <PlainButton
      accessibilityLabel={[title, subtitle, count].filter((part) => part !== '' && part != null).join(', ')}
      onPress={() => onPress(item)}
      style={[styles.row, large && styles.wrap, !last && styles.line]}
      lit={alpha(colors.white, 0.04)}
    >
      <View style={[styles.icon, { backgroundColor: alpha(color, 0.16) }]}>
        <Icon size={20} color={color} />
      </View>
      {!large && texts}
      <View style={[styles.count, urgent && styles.urgent]}>
        <Text maxFontSizeMultiplier={1.4} style={styles.number}>
          {badgeCount(count)}
        </Text>
      </View>
      {large ? texts : <ChevronRight size={18} color={colors.textFaint} style={styles.chevron} />}
    </PlainButton>
  );
}

/**
 * In the wrapping row, the basis of 100 percent moves the texts to their own line. Tabular digits
 * are equally wide, so 11 and 88 take the same room in the badge.
 */
const styles = StyleSheet.create({
  row: { ...layout.row, minHeight: 64, gap: 12, paddingHorizontal: 14, paddingVertical: 12 },
  // Large letters get the whole width, under icon and count.
  wrap: { flexWrap: 'wrap', justifyContent: 'space-between' },
  below: { flexBasis: '100%' },
  line: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.borderStrong },
  icon: { ...layout.centred, width: 40, height: 40, borderRadius: 12 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  head: { ...layout.row, gap: 7 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.danger },
  title: { flexShrink: 1 },
  // The arrow leaves the title as much room as it can.
  chevron: { marginLeft: -6, marginRight: -4 },
  count: {
    minWidth: 26,
    paddingHorizontal: 7,
    paddingVertical: 3,
    borderRadius: radius.pill,
    alignItems: 'center',
    backgroundColor: colors.surface3,
  },
  urgent: { backgroundColor: colors.danger },
  number: { color: colors.white, fontSize: 12.5, fontWeight: '800', fontVariant: ['tabular-nums'] },
});

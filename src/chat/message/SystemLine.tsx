/*
 * Draws a system message as a small centred pill with an optional symbol, the text and the time.
 * The symbol comes from the call or the automatic notice attached to the message, and a notice can
 * also get a link beneath the pill.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { formatTime } from '@/api/formatters';
import type { Message } from '@/api/records/chat';
import { useSession } from '@/api/sessionStore';
import { openWebPage } from '@/services/openWebPage';
import { Info, type LucideIcon, Package, PhoneIncoming, PhoneMissed, PhoneOutgoing, Video } from '@/ui/icons';
import { colors, layout, radius } from '@/ui/theme';
import { autoLink } from './messageRules';

/** A system message, centred. */
export function SystemLine({ m }: { m: Message }) {
  const symbol = symbolOf(m);
  return (
    <View style={styles.line}>
      <View style={styles.pill}>
        {symbol ? <symbol.Icon size={14} color={symbol.color} style={styles.symbol} /> : null}
        <Text style={styles.text}>{m.body}</Text>
        <Text style={styles.time}>{formatTime(m.created_at)}</Text>
      </View>
      {m.auto ? <AutoLink auto={m.auto} /> : null}
    </View>
  );
}

/**
 * Call statuses that mean nobody talked. They count as missed just for incoming calls.
 */
const UNANSWERED: ReadonlySet<string> = new Set(['missed', 'cancelled', 'declined', 'failed', 'busy']);

function symbolOf({ call, auto }: Message): { Icon: LucideIcon; color: string } | null {
  if (call) {
    // An incoming call with status "busy" is missed and turns red, while an outgoing one with the
    // same status keeps the outgoing phone in the muted colour.
    const missed = !call.outgoing && UNANSWERED.has(call.status);
    const phone = missed ? PhoneMissed : call.outgoing ? PhoneOutgoing : PhoneIncoming;
    // The video symbol replaces all three phones, so a missed video call is told apart by its
    // colour alone.
    return { Icon: call.kind === 'video' ? Video : phone, color: missed ? colors.danger : colors.textMuted };
  }
  // Reached when there is no call, so a call wins if a message carries both.
  if (!auto) return null;
  return auto.icon === 'box' ? { Icon: Package, color: colors.warning } : { Icon: Info, color: colors.info };
}

function AutoLink({ auto }: { auto: NonNullable<Message['auto']> }) {
  // The demo has no server whose pages could be opened.
  const server = useSession((session) => (session.demo ? '' : session.server));
  const address = autoLink(server, auto);
  // A notice without an address shows no link, and its pill stands alone.
  if (!address) return null;
  return (
    <Pressable onPress={() => void openWebPage(address)} role="link" hitSlop={6}>
      <Text style={styles.link}>{auto.label} ›</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: { alignItems: 'center', gap: 6, paddingHorizontal: 14 },
  pill: {
    ...layout.row,
    ...layout.card,
    gap: 7,
    maxWidth: '100%',
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radius.lg,
  },
  symbol: { flexShrink: 0 },
  text: { flexShrink: 1, color: colors.textMuted, fontSize: 12.5, lineHeight: 17 },
  time: { color: colors.textSubtle, fontSize: 11, lineHeight: 17, fontVariant: ['tabular-nums'] },
  link: { color: colors.brandText, fontSize: 13, fontWeight: '700' },
});

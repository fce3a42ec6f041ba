import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { formatTime } from '@/api/formatters';
import type { Message } from '@/api/records/chat';
import { expiresIn } from '@/chat/engine/conversations/chatOptions';
import { type DeliveryState, deliveryLabel, hasFailed } from '@/chat/engine/messages/messageDelivery';
import { useTime } from '@/services/useNow';
import { BellOff, Check, CheckCheck, CircleAlert, Clock, Pin, Timer } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { isEdited } from './messageRules';

interface MessageMetaProps {
  m: Message;
  mine: boolean;
  last: boolean;
  delivery: DeliveryState;
}

const GREY = '#71717a';
const SYMBOL = 12;

/** Time and state below a bubble. Within a run, only messages with something special show them. */
export function MessageMeta({ m, mine, last, delivery }: MessageMetaProps) {
  const expiry = useExpiry(m.expires_at);
  const edited = isEdited(m);
  if (!(last || m.pinned || expiry || edited || (mine && hasFailed(m)))) return null;
  return (
    <View style={[styles.line, mine && styles.own, m.reactions.length > 0 && styles.abovePills]}>
      {m.pinned ? (
        <Sign label="Sabitlendi">
          <Pin size={SYMBOL} color={GREY} />
        </Sign>
      ) : null}
      {expiry ? (
        <Sign label={`${expiry} sonra silinir`}>
          <Timer size={SYMBOL} color={GREY} />
          <Text style={styles.word}>{expiry}</Text>
        </Sign>
      ) : null}
      {mine && m.silent ? (
        <Sign label="Sessiz gönderildi">
          <BellOff size={SYMBOL} color={GREY} />
        </Sign>
      ) : null}
      {edited && !m.deleted ? <Text style={styles.word}>düzenlendi</Text> : null}
      <Text style={styles.time}>{formatTime(m.created_at)}</Text>
      {mine ? <Ticks delivery={delivery} /> : null}
    </View>
  );
}

/** An icon with a label for screen readers. */
const Sign = ({ label, children }: { label: string; children: ReactNode }) => (
  <View accessible role="img" aria-label={label} style={styles.sign}>
    {children}
  </View>
);

const TICKS = {
  sending: { Icon: Clock, color: GREY, size: SYMBOL },
  failed: { Icon: CircleAlert, color: colors.dangerText, size: 13 },
  sent: { Icon: Check, color: GREY, size: 14 },
  delivered: { Icon: CheckCheck, color: GREY, size: 15 },
  read: { Icon: CheckCheck, color: '#38bdf8', size: 15 },
};

function Ticks({ delivery }: { delivery: DeliveryState }) {
  const { Icon, color, size } = TICKS[delivery] ?? TICKS.sent;
  return (
    <Sign label={deliveryLabel(delivery)}>
      <Icon size={size} color={color} />
    </Sign>
  );
}

const EXPIRY_STEP_MS = 30_000;

/** Time left until the message disappears. */
const useExpiry = (expiresAt: string | null | undefined): string | null =>
  expiresIn(expiresAt, useTime(Boolean(expiresAt), EXPIRY_STEP_MS));

/** Below a message that could not be sent. */
export function RetryNotice({ onPress }: { onPress: () => void }) {
  return (
    <PlainButton onPress={onPress} hitSlop={6} style={[styles.notice, styles.own]}>
      <Text style={styles.noticeText}>Gönderilemedi · yeniden denemek için dokunun</Text>
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  line: { ...layout.row, alignSelf: 'flex-start', gap: 5, marginTop: 3, marginHorizontal: 5 },
  own: { alignSelf: 'flex-end' },
  // The reactions overlap this line.
  abovePills: { paddingBottom: 5 },
  sign: { ...layout.row, gap: 3 },
  word: { color: colors.textSubtle, fontSize: 11, lineHeight: 15 },
  time: { color: colors.textSubtle, fontSize: 10.5, lineHeight: 15, fontFamily: 'monospace' },
  notice: { marginTop: 4, marginBottom: 4, marginHorizontal: 5 },
  noticeText: { color: colors.dangerText, fontSize: 12, lineHeight: 16 },
});

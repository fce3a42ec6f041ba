/*
 * Shows the running times on a ticket card. Each exported component hands useNow a function of the
 * current time, with a second as the interval. The rules behind the numbers are in ticketRules;
 * here their results become text, a colour or the width of a bar.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { KitchenTicket } from '@/api/records/restaurant';
import { SECOND_MS, useNow } from '@/services/useNow';
import { colors, type } from '@/ui/theme';
import { cookingFor, isOverdue, lateBy, mmss, type Pace, paceOf, since, targetOf, waitingMinutes } from './ticketRules';

export const PACE_COLORS: Record<Pace, string> = { onTime: '#34d399', hurry: '#fbbf24', late: '#f87171' };

/** The times are large already. */
export const LARGEST = 1.4;

interface Timed {
  ticket: KitchenTicket;
}

/** How long a new ticket has been here. */
export function NewTime({ ticket }: Timed) {
  const time = useNow((now) => mmss(since(ticket.created_at, now)), SECOND_MS);
  return <Time color={colors.textMuted} text={time} />;
}

/**
 * The colour comes from paceOf, as that of the bar in CookingPace does, so clock and bar agree.
 */
export function CookingTime({ ticket }: Timed) {
  const time = useNow((now) => mmss(cookingFor(ticket, now)), SECOND_MS);
  const pace = useNow((now) => paceOf(ticket, now), SECOND_MS);
  return <Time color={PACE_COLORS[pace]} text={time} />;
}

/** How long a ready dish has been waiting for a waiter. */
export function ReadyTime({ ticket }: Timed) {
  const minutes = useNow((now) => waitingMinutes(ticket, now), SECOND_MS);
  const overdue = useNow((now) => isOverdue(ticket, now), SECOND_MS);
  const text = `${minutes} dk${overdue ? ' bekliyor' : ''}`;
  return <Time color={overdue ? PACE_COLORS.late : colors.textMuted} text={text} />;
}

const Time = ({ color, text }: { color: string; text: string }) => (
  <Text maxFontSizeMultiplier={LARGEST} style={[styles.time, { color }]}>
    {text}
  </Text>
);

/** How much of the target has gone, and by how much it has been missed. */
export function CookingPace({ ticket }: Timed) {
  const target = targetOf(ticket);
  const pace = useNow((now) => paceOf(ticket, now), SECOND_MS);
  // One percent of the target is 600 ms for each of its minutes. With a target of 10, four minutes
  // are 240,000 / 6,000 = 40. Twelve minutes would be 120 and are held at 100, so the bar never
  // outgrows its track. A start ahead of the phone's clock gives 0, not a negative width.
  const percent = useNow(
    (now) => Math.min(100, Math.max(0, Math.floor(cookingFor(ticket, now) / (600 * target)))),
    SECOND_MS,
  );
  const over = useNow((now) => lateBy(ticket, now), SECOND_MS);
  const color = PACE_COLORS[pace];
  return (
    <View style={styles.pace}>
      <View style={styles.track}>
        <View style={[styles.bar, { width: `${percent}%`, backgroundColor: color }]} />
      </View>
      {pace === 'late' && (
        <Text maxFontSizeMultiplier={LARGEST} style={[styles.late, { color }]}>
          {`HEDEF ${target} DK · ${over} DK GEÇTİ`}
        </Text>
      )}
    </View>
  );
}

/**
 * The automatic left margin pushes the time to the right end of the card's head.
 */
const styles = StyleSheet.create({
  time: { ...type.number, marginLeft: 'auto', fontSize: 30, lineHeight: 36, fontWeight: '800' },
  pace: { gap: 6 },
  track: { height: 8, borderRadius: 4, overflow: 'hidden', backgroundColor: colors.surface3 },
  bar: { height: 8, borderRadius: 4 },
  late: { ...type.small, fontSize: 17, lineHeight: 22, fontWeight: '800' },
});

/*
 * Draws one ticket as a card whose look, clock and button follow from the column it is given. Pace
 * and delay are asked again as time passes, so a card turns late or overdue without new data.
 * Allergy notes are taken out of the dishes and shown in warning boxes above the button. The
 * button reports the next step through useTicketStep; the card itself moves nothing, since the
 * board places it by the ticket's data.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { Pressable, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { formatQty } from '@/api/formatters';
import type { KitchenTicket, TicketStep } from '@/api/records/restaurant';
import { SECOND_MS, useNow } from '@/services/useNow';
import { TriangleAlert } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { CookingPace, CookingTime, LARGEST, NewTime, PACE_COLORS, ReadyTime } from './TicketTimes';
import { type ColumnKey, isAllergy, isOverdue, paceOf } from './ticketRules';
import { useTicketStep } from './useBoard';

const VIOLET = '#8b5cf6';
const GREEN = '#34d399';

/**
 * Each button names the step that takes a ticket out of its column: a new one is started, a
 * cooking one becomes ready, a ready one is served. The Record type turns a column without a step
 * into a type error.
 */
const STEPS: Record<ColumnKey, { step: TicketStep; title: string }> = {
  new: { step: 'started', title: 'Başla' },
  cooking: { step: 'ready', title: 'Hazır' },
  ready: { step: 'served', title: 'Teslim edildi' },
};

interface TicketCardProps {
  ticket: KitchenTicket;
  /**
   * Must be the column the board has sorted the ticket into, or the card offers the wrong step.
   */
  column: ColumnKey;
  /** The ticket to begin with. */
  first: boolean;
}

export function TicketCard({ ticket, column, first }: TicketCardProps) {
  // The column is tested inside the callback, because the hook itself must run on each render.
  // Only a cooking ticket turns late here, and only a ready one overdue.
  const late = useNow((now) => column === 'cooking' && paceOf(ticket, now) === 'late', SECOND_MS);
  const overdue = useNow((now) => column === 'ready' && isOverdue(ticket, now), SECOND_MS);
  // flatMap drops the empty arrays and keeps an allergy note as one whole string. Dish uses the
  // opposite test, so a note stands either in a box or in the details, never in both: change the
  // two together. Three items with no note, an ordinary one and an allergy give one box.
  const notes = ticket.items.flatMap(({ note }) => (note && isAllergy(note) ? note : []));
  const highlighted = column === 'new' && first;
  return (
    <View
      style={[
        styles.card,
        highlighted && styles.next,
        late && styles.late,
        column === 'ready' && readyLook(overdue ? 0.75 : 0.3),
      ]}
    >
      {late && (
        <LinearGradient colors={[alpha(PACE_COLORS.late, 0.28), alpha(PACE_COLORS.late, 0)]} style={styles.glow} />
      )}
      <View style={styles.head}>
        <Text maxFontSizeMultiplier={LARGEST} style={styles.number}>
          {ticket.number}
        </Text>
        <View style={styles.place}>
          <Text maxFontSizeMultiplier={LARGEST} numberOfLines={1} style={styles.placeText}>
            {ticket.table ?? 'Paket'}
          </Text>
        </View>
        {column === 'new' && <NewTime ticket={ticket} />}
        {column === 'cooking' && <CookingTime ticket={ticket} />}
        {column === 'ready' && <ReadyTime ticket={ticket} />}
      </View>
      {column === 'cooking' && <CookingPace ticket={ticket} />}
      <View style={styles.items}>
        {ticket.items.map((item, index) => (
          <Dish key={index} item={item} />
        ))}
      </View>
      {notes.map((note, index) => (
        <View key={index} style={styles.allergy}>
          <TriangleAlert size={30} color={colors.warning} />
          <Text maxFontSizeMultiplier={LARGEST} style={styles.allergyText}>
            {note}
          </Text>
        </View>
      ))}
      <StepButton ticket={ticket} column={column} filled={highlighted} />
    </View>
  );
}

function Dish({ item: { name, qty, options, note } }: { item: KitchenTicket['items'][number] }) {
  // Options come first, then an ordinary note: options A and B with note C give "A · B · C". With
  // neither, the text is empty and its line is left out.
  const details = [...options, ...(note && !isAllergy(note) ? [note] : [])].join(' · ');
  return (
    <View>
      <Text maxFontSizeMultiplier={LARGEST} style={styles.dish}>
        <Text style={styles.qty}>{`${formatQty(qty)}× `}</Text>
        {name}
      </Text>
      {details !== '' && (
        <Text maxFontSizeMultiplier={LARGEST} style={styles.details}>
          {details}
        </Text>
      )}
    </View>
  );
}

function StepButton({ ticket, column, filled }: { ticket: KitchenTicket; column: ColumnKey; filled: boolean }) {
  // While busy, the button is disabled and dimmed, so a second tap does not run the step again.
  const { busy, run } = useTicketStep(ticket);
  const { step, title } = STEPS[column];
  return (
    <Pressable
      disabled={busy}
      onPress={() => run(step)}
      role="button"
      aria-label={`${title}: ${ticket.number}`}
      style={({ pressed }) => [
        styles.button,
        column === 'new' && (filled ? styles.filled : styles.outlined),
        column === 'ready' && styles.handedOver,
        (pressed || busy) && styles.pressed,
      ]}
    >
      <Text maxFontSizeMultiplier={LARGEST} style={styles.buttonText}>
        {title}
      </Text>
    </Pressable>
  );
}

/**
 * Only the frame varies: 0.3 while a ready ticket waits, 0.75 once it is overdue.
 */
const readyLook = (frame: number): ViewStyle => ({
  borderColor: alpha(GREEN, frame),
  backgroundColor: alpha(GREEN, 0.09),
});

/**
 * The glow is taken out of the layout by its absolute position, and the card's hidden overflow
 * clips it to the rounded corners. As the card's first child it lies beneath the texts.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.md,
    padding: space.lg,
    borderWidth: 2,
    borderRadius: radius.lg,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    overflow: 'hidden',
  },
  next: { borderColor: VIOLET, boxShadow: `0 0 22px ${alpha(VIOLET, 0.35)}` },
  late: { borderColor: PACE_COLORS.late },
  glow: { position: 'absolute', top: 0, left: 0, right: 0, height: 90 },
  head: { ...layout.row, flexWrap: 'wrap', gap: space.sm },
  number: { ...type.number, fontSize: 34, lineHeight: 40, fontWeight: '800' },
  place: {
    maxWidth: '100%',
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: radius.pill,
    backgroundColor: alpha(colors.white, 0.1),
  },
  placeText: { ...type.title, fontSize: 26, lineHeight: 32, fontWeight: '800' },
  items: { gap: space.sm },
  // Read from across the kitchen.
  dish: { ...type.title, fontSize: 28, lineHeight: 34, fontWeight: '600' },
  qty: { fontWeight: '800', color: colors.warningText },
  details: { ...type.body, fontSize: 20, lineHeight: 26, color: colors.textMuted },
  allergy: {
    ...layout.row,
    gap: space.md,
    padding: space.md,
    borderWidth: 2,
    borderRadius: radius.md,
    borderColor: alpha(colors.warning, 0.7),
    backgroundColor: alpha(colors.warning, 0.16),
  },
  allergyText: { ...type.title, flex: 1, fontSize: 24, lineHeight: 30, fontWeight: '800', color: colors.warningText },
  // For wet fingers.
  button: {
    ...layout.centred,
    minHeight: 68,
    paddingHorizontal: space.lg,
    borderRadius: radius.md,
    backgroundColor: alpha(colors.white, 0.13),
  },
  outlined: { borderWidth: 2, borderColor: alpha(VIOLET, 0.7), backgroundColor: 'transparent' },
  filled: { backgroundColor: VIOLET },
  handedOver: { backgroundColor: alpha(GREEN, 0.25) },
  pressed: { opacity: 0.55 },
  buttonText: { ...type.title, fontSize: 26, lineHeight: 32, fontWeight: '800' },
});

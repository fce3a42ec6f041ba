/*
 * Fills a card with either an example of what to say or the result of what was said. Without a
 * note the example and its hints show; with one, the heard sentence is quoted above a row for each
 * item found in it. Each row joins a coloured badge for the kind, the item's text and, if there is
 * one, the table.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { NoteKind, ShiftNote, ShiftNoteItem } from '@/api/records/restaurant';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { Divider } from '@/ui/uiKit';

/**
 * The two colours carry the names of style properties, so that they can be put into a style object
 * as they are.
 */
interface Badge {
  label: string;
  backgroundColor: string;
  color: string;
}

/**
 * The labels are the same as those of NOTE_KIND in the notes folder, but the colours are this
 * panel's own. A label that changes has to change in both places.
 */
const NOTE_BADGE: Record<NoteKind, Badge> = {
  repair: { label: 'Arıza', backgroundColor: 'rgba(56,189,248,0.14)', color: '#7dd3fc' },
  stock: { label: 'Eksik', backgroundColor: 'rgba(251,191,36,0.14)', color: '#fcd34d' },
  praise: { label: 'Övgü', backgroundColor: 'rgba(52,211,153,0.14)', color: '#6ee7b7' },
  complaint: { label: 'Şikâyet', backgroundColor: 'rgba(248,113,113,0.14)', color: '#fca5a5' },
  staff: { label: 'Personel', backgroundColor: 'rgba(167,139,250,0.14)', color: '#c4b5fd' },
  other: { label: 'Diğer', backgroundColor: 'rgba(255,255,255,0.08)', color: '#d4d4d8' },
};

/** What to say, and, once it has been said, what has become of it. */
export const NotePanel = ({ note }: { note: ShiftNote | null }) => (
  <View style={styles.panel}>{note ? <Told note={note} /> : <Example />}</View>
);

const Example = () => (
  <>
    <Text style={styles.muted}>
      Örnek: “A3 tatlıdan şikâyet etti, buz makinesi ses yapıyor, limon bitti, Bahçe 2 servisi çok beğendi.”
    </Text>
    <Divider />
    <Text style={type.caption}>
      En çok 1 dakika · ses kaydı saklanmaz, yalnızca metin. Müşteri adı ya da telefon söylemeyin.
    </Text>
  </>
);

/**
 * The divider needs something on both sides: a sentence without items stands alone, and items
 * without a sentence start at the top. Index keys are enough, as the rows hold no state of their
 * own.
 */
const Told = ({ note: { heard, items } }: { note: ShiftNote }) => (
  <>
    {heard !== '' && <Text style={styles.muted}>“{heard}”</Text>}
    {heard !== '' && items.length > 0 && <Divider />}
    {items.map((item, index) => (
      <Item key={index} item={item} />
    ))}
  </>
);

/**
 * The table stands at the right edge even when the text already names it, unlike in NoteItemRow,
 * which leaves it out then.
 */
function Item({ item: { kind, text, table } }: { item: ShiftNoteItem }) {
  // A kind that has no badge falls back to 'other' instead of breaking the destructuring with
  // undefined.
  const { label, backgroundColor, color } = NOTE_BADGE[kind as NoteKind] ?? NOTE_BADGE.other;
  return (
    <View style={styles.item}>
      <View style={[styles.badge, { backgroundColor }]}>
        <Text maxFontSizeMultiplier={1} style={[styles.badgeText, { color }]}>
          {label}
        </Text>
      </View>
      <Text style={styles.text}>{text}</Text>
      {table && <Text style={styles.table}>{table}</Text>}
    </View>
  );
}

/**
 * The badge has a fixed width so that the texts of all rows begin at the same place; its label
 * does not grow with the system's letter size, or it would outgrow those 52 points. The text
 * starts from a basis of 130 and takes the room that is left, and the row wraps when that is too
 * little.
 */
const styles = StyleSheet.create({
  panel: {
    ...layout.card,
    // As wide as the page, also around a few words.
    alignSelf: 'stretch',
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
  },
  muted: { ...type.body, color: colors.textMuted },
  // In large letters the table gets a line of its own.
  item: { ...layout.row, flexWrap: 'wrap', gap: space.md },
  badge: { width: 52, paddingVertical: 4, alignItems: 'center', borderRadius: radius.xs },
  badgeText: { fontSize: 10.5, lineHeight: 14, fontWeight: '700' },
  text: { ...type.body, flexGrow: 1, flexBasis: 130 },
  table: { ...type.small, marginLeft: 'auto', fontFamily: 'monospace' },
});

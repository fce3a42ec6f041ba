/*
 * Draws one point of a shift note as a round, tinted icon badge beside its text. The kind of the
 * point picks colour and icon from a table, and noteRules decides whether the table's name is set
 * in bold before the text. A dimmed row keeps its layout and only loses opacity.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { NoteKind, ShiftNoteItem } from '@/api/records/restaurant';
import { Heart, type LucideIcon, MessageSquareWarning, PackageX, StickyNote, Users, Wrench } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { tableBefore } from './noteRules';

interface KindLook {
  label: string;
  color: string;
  icon: LucideIcon;
}

/**
 * The Record type makes the compiler ask for a look for each NoteKind, so a new kind does not
 * build until it has one here.
 */
export const NOTE_KIND: Record<NoteKind, KindLook> = {
  complaint: { label: 'Şikâyet', color: colors.danger, icon: MessageSquareWarning },
  repair: { label: 'Arıza', color: colors.warning, icon: Wrench },
  stock: { label: 'Eksik', color: '#ef6c3a', icon: PackageX },
  praise: { label: 'Övgü', color: colors.success, icon: Heart },
  staff: { label: 'Personel', color: '#38bdf8', icon: Users },
  other: { label: 'Diğer', color: colors.textMuted, icon: StickyNote },
};

/**
 * Unlike the record above, this list is not checked for completeness: a new kind has to be added
 * by hand.
 */
export const NOTE_KIND_ORDER: readonly NoteKind[] = ['complaint', 'repair', 'stock', 'staff', 'praise', 'other'];

/** One point of a note. Servers may know kinds that this app does not. */
export function NoteItemRow({ item, dimmed }: { item: ShiftNoteItem; dimmed: boolean }) {
  // The cast only quiets the compiler. A kind without an entry gives undefined, and ?? then takes
  // the look of 'other'.
  const { color, icon: Icon } = NOTE_KIND[item.kind as NoteKind] ?? NOTE_KIND.other;
  const table = tableBefore(item);
  return (
    <View style={[styles.row, dimmed && styles.dimmed]}>
      <View style={[styles.badge, { backgroundColor: alpha(color, 0.16) }]}>
        <Icon size={15} color={color} />
      </View>
      <Text style={styles.text}>
        {table && <Text style={styles.table}>{table} · </Text>}
        {item.text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md },
  dimmed: { opacity: 0.45 },
  badge: { ...layout.centred, width: 28, height: 28, borderRadius: radius.pill },
  text: { ...type.body, flex: 1, paddingTop: 3 },
  table: { fontWeight: '700' },
});

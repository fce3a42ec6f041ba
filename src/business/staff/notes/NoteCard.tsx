/*
 * Draws one shift note as a card: its summary, who left it, when and where, its items, and a
 * button that marks it as dealt with or takes that back. The look follows `resolved`: an open note
 * has an accent stripe and a green button, a resolved one is faded and offers the way back. The
 * toggle and its busy state come from `useNoteToggle`, and the active filter affects only which
 * items are dimmed.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { formatRelative, inOneLine } from '@/api/formatters';
import type { ShiftNote } from '@/api/records/restaurant';
import { useNow } from '@/services/useNow';
import { useAccent } from '@/ui/accent';
import { useSingleTap } from '@/ui/doubleTap';
import { CircleCheck, Undo2 } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { NOTE_KIND, NoteItemRow } from './noteKinds';
import type { NoteFilter } from './noteRules';
import { useNoteToggle } from './useShiftNotes';

export function NoteCard({ note, filter }: { note: ShiftNote; filter: NoteFilter }) {
  const accent = useAccent();
  const { busy, toggle } = useNoteToggle(note);
  const tap = useSingleTap(toggle);
  const { user, created_at, branch, summary, items, resolved } = note;
  // Passed as a function and not as finished text, so that the relative time can be worked out
  // again while the card stays on screen.
  const since = useNow(() => formatRelative(created_at));
  // Without a user name the team stands in as the author. `branch` may be missing too.
  const origin = inOneLine(user || 'Ekip', since, branch?.name);
  // Under a filter for one kind, the items of other kinds are dimmed but stay readable, so the
  // note keeps its context. A filter that is no key of `NOTE_KIND` dims nothing. Items are keyed
  // by their place in the note.
  return (
    <View style={[styles.card, resolved && styles.resolved]}>
      {!resolved && <View style={[styles.stripe, { backgroundColor: accent }]} />}
      <View style={styles.head}>
        <Text numberOfLines={2} style={type.bodyStrong}>
          {summary}
        </Text>
        <Text style={type.caption}>{origin}</Text>
      </View>
      {items.map((item, index) => (
        <NoteItemRow key={index} item={item} dimmed={filter in NOTE_KIND && item.kind !== filter} />
      ))}
      <Pressable
        role="button"
        aria-busy={busy}
        disabled={busy}
        onPress={tap}
        style={({ pressed }) => [styles.button, !resolved && styles.toDo, (pressed || busy) && styles.faded]}
      >
        {resolved ? (
          <Undo2 size={18} color={colors.textMuted} />
        ) : (
          <CircleCheck size={18} color={colors.bg} fill={colors.success} />
        )}
        <Text style={[styles.buttonText, !resolved && styles.toDoText]}>
          {resolved ? 'Halledildi · geri al' : 'Halledildi'}
        </Text>
      </Pressable>
    </View>
  );
}

/**
 * The stripe is positioned absolutely and takes no room from the content; `overflow: 'hidden'`
 * clips it to the card's rounded corners. Opacities multiply, so the button of a resolved card
 * drops to 0.65 × 0.5 = 0.325 while it is busy or pressed.
 */
const styles = StyleSheet.create({
  card: { ...layout.card, gap: space.md, padding: space.lg, borderRadius: radius.lg, overflow: 'hidden' },
  resolved: { opacity: 0.65 },
  stripe: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
  head: { gap: 2 },
  button: {
    ...layout.row,
    minHeight: 46,
    justifyContent: 'center',
    gap: space.sm,
    padding: space.sm,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  toDo: { backgroundColor: colors.successSoft, borderColor: alpha(colors.success, 0.4) },
  faded: { opacity: 0.5 },
  buttonText: { ...type.bodyStrong, flexShrink: 1, color: colors.textMuted },
  toDoText: { color: colors.success },
});

/*
 * Draws one entry of the history of a request, with heading, time, person and note. A comment is
 * headed by its author, another event by its label with the person on a line below.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatRelative } from '@/api/formatters';
import type { MaterialRequestEvent } from '@/api/records/operations';
import { useNow } from '@/services/useNow';
import { colors, space, type } from '@/ui/theme';

/** A comment that is still being sent has a negative id. */
export function TimelineRow({ event, last }: { event: MaterialRequestEvent; last: boolean }) {
  const { id, label, note, user, at } = event;
  const isComment = event.type === 'comment';
  // useComment gives its placeholder the id -Date.now() and swaps it for the saved event, which
  // ends the faint look.
  const isOnItsWay = id < 0;
  // Computed for a pending entry too, though not shown there, because a hook must not be skipped.
  const since = useNow(() => formatRelative(at));
  return (
    <View style={[styles.row, !last && styles.line, isOnItsWay && styles.faint]}>
      <View style={styles.head}>
        <Text style={[type.bodyStrong, styles.title]}>{isComment ? (user ?? 'Yorum') : label}</Text>
        <Text style={[type.caption, styles.time]}>{isOnItsWay ? 'Gönderiliyor…' : since}</Text>
      </View>
      {!isComment && user && <Text style={type.small}>{user}</Text>}
      {note && <Text style={type.body}>{note}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { gap: 2, paddingVertical: space.md },
  line: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.border },
  faint: { opacity: 0.6 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', gap: space.sm },
  title: { flexShrink: 1 },
  time: { marginLeft: 'auto' },
});

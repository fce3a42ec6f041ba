import { StyleSheet, Text, View } from 'react-native';
import type { WatchViewer } from '@/api/records/watch';
import { Avatar } from '@/ui/avatars';
import { colors, layout, radius, type } from '@/ui/theme';

const AVATAR = 30;
const RING = 2;
const OVERLAP = -10;

/** Who is watching now. */
export function Viewers({ viewers, max = 7 }: { viewers: readonly WatchViewer[]; max?: number }) {
  const [first] = viewers;
  if (!first) return null;
  const others = viewers.length - max;
  const count = `${viewers.length} kişi izliyor`;
  return (
    <View accessible aria-label={`${count}: ${viewers.map(({ name }) => name).join(', ')}`} style={styles.row}>
      <View style={styles.faces}>
        {viewers.slice(0, max).map(({ id, name, avatar }, index) => (
          <View key={id} style={[styles.ring, index > 0 && styles.overlapping]}>
            <Avatar size={AVATAR} seed={id} name={name} uri={avatar} />
          </View>
        ))}
        {others > 0 && (
          <View style={[styles.others, styles.overlapping]}>
            <Text allowFontScaling={false} style={styles.number}>
              +{others}
            </Text>
          </View>
        )}
      </View>
      <Text numberOfLines={1} style={styles.text}>
        {viewers.length === 1 ? `${first.name} izliyor` : count}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { ...layout.row, gap: 10 },
  faces: { flexDirection: 'row' },
  ring: { borderWidth: RING, borderColor: colors.bg, borderRadius: radius.pill },
  overlapping: { marginLeft: OVERLAP },
  others: {
    ...layout.centred,
    width: AVATAR + 2 * RING,
    height: AVATAR + 2 * RING,
    borderRadius: radius.pill,
    borderWidth: RING,
    borderColor: colors.bg,
    backgroundColor: colors.surface3,
  },
  number: { ...type.caption, fontWeight: '700', color: colors.text },
  text: { ...type.small, flex: 1 },
});

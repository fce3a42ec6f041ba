import { StyleSheet, View } from 'react-native';
import type { WatchViewer } from '@/api/records/watch';
import { Avatar } from '@/ui/avatars';
import { colors, radius } from '@/ui/theme';

const SHOWN = 4;

/** The first faces of those who watch. */
export function ViewerStack({ viewers }: { viewers: readonly WatchViewer[] }) {
  if (!viewers.length) return null;
  return (
    <View accessible role="img" aria-label={`${viewers.length} kişi izliyor`} style={styles.row}>
      {viewers.slice(0, SHOWN).map(({ id, name, avatar }, index) => (
        <View key={id} style={[styles.ring, index > 0 && styles.overlapping]}>
          <Avatar size={22} seed={id} name={name} uri={avatar} />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  ring: { borderWidth: 1.5, borderColor: colors.black, borderRadius: radius.pill },
  overlapping: { marginLeft: -6 },
});

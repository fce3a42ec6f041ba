import { StyleSheet, Text, View } from 'react-native';
import { Sheet } from '@/business/core/biz';
import { colors } from '@/ui/theme';
import { MONO } from '../core/spaceKit';

/** What the bot would do to the user, line by line. */
export function TestSheet({ lines, onClose }: { lines: readonly string[] | null; onClose: () => void }) {
  return (
    <Sheet
      visible={lines !== null}
      onClose={onClose}
      title="Deneme"
      subtitle="Hiçbir şey gönderilmedi; sana uygulansa sırayla bunlar olur"
    >
      {lines?.map((line, i) => (
        <View key={i} style={styles.row}>
          <Text style={styles.mark}>{i || '▸'}</Text>
          <Text style={styles.text}>{line}</Text>
        </View>
      ))}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingVertical: 8 },
  mark: { minWidth: 16, fontFamily: MONO, fontSize: 13.5, lineHeight: 21, color: colors.brandText },
  text: { flex: 1, minWidth: 0, fontSize: 15, lineHeight: 21, color: colors.text },
});

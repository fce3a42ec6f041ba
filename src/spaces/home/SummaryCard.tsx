import { StyleSheet, Text, View } from 'react-native';
import type { SpaceSummary } from '@/api/records/spaces';
import { Sparkles } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { CARD, MONO } from '../core/spaceKit';
import { summaryCount } from './homeRules';

interface SummaryCardProps {
  summary: SpaceSummary;
  busy: boolean;
  onSeen: () => void;
  onDetails: () => void;
}

/** What happened while the user was away. */
export function SummaryCard({ summary, busy, onSeen, onDetails }: SummaryCardProps) {
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Sparkles size={16} color={colors.brandText} />
        <Text role="heading" style={styles.title}>
          Sen yokken
        </Text>
        <Text style={styles.count}>{summaryCount(summary)}</Text>
      </View>
      {summary.items.map((item, i) => (
        <View key={i} style={styles.item}>
          <Text style={styles.number}>{i + 1}</Text>
          <Text style={styles.text}>{item}</Text>
        </View>
      ))}
      <View style={styles.buttons}>
        <Button
          title="Tamam, okudum"
          size="md"
          variant="secondary"
          loading={busy}
          onPress={onSeen}
          style={styles.wide}
        />
        <Button title="Ayrıntı" size="md" variant="ghost" onPress={onDetails} style={styles.narrow} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: 12,
    padding: 15,
    borderRadius: 18,
    borderWidth: 1,
    borderColor: 'rgba(167,139,250,0.25)',
    backgroundColor: CARD,
  },
  head: { ...layout.row, flexWrap: 'wrap', gap: 8 },
  title: { fontSize: 14.5, lineHeight: 20, fontWeight: '600', color: colors.text },
  count: { marginLeft: 'auto', fontFamily: MONO, fontSize: 11.5, lineHeight: 16, color: colors.textSubtle },
  item: { flexDirection: 'row', gap: 10 },
  number: { fontFamily: MONO, fontSize: 13, lineHeight: 20, color: colors.brandText },
  text: { flex: 1, minWidth: 0, fontSize: 14, lineHeight: 20, color: '#d4d4d8' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingTop: 2 },
  wide: { flexGrow: 2 },
  narrow: { flexGrow: 1 },
});

import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { formatMoney, formatNumber } from '@/api/formatters';
import type { VoiceOrderAnswer } from '@/api/records/restaurant';
import { AudioLines, Mic } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { qtyText } from '../core/amounts';
import type { NewLine } from '../core/cartRules';

const VIOLET = '#a78bfa';

interface VoicePanelProps {
  spoken: VoiceOrderAnswer;
  /** What the menu has of it. */
  lines: NewLine[];
  onAdd(): void;
  onCorrect(): void;
}

export function VoicePanel({ spoken: { heard, unknown }, lines, onAdd, onCorrect }: VoicePanelProps) {
  const sum = lines.reduce((total, { unit, qty }) => total + unit * qty, 0);
  return (
    <View style={styles.panel}>
      <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.wave}>
        <Mic size={20} color={VIOLET} />
        {[0, 1, 2, 3].map((part) => (
          <AudioLines key={part} size={20} color={alpha(VIOLET, 0.6)} />
        ))}
      </View>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.order}>
        {heard !== '' && <Text style={type.body}>“{heard}”</Text>}
        {lines.map((line, index) => (
          <SpokenLine key={index} line={line} />
        ))}
        {unknown.length > 0 && <Text style={styles.unknown}>Menüde bulunamadı: {unknown.join(', ')}</Text>}
      </ScrollView>
      <View style={styles.actions}>
        <PlainButton
          onPress={onAdd}
          disabled={lines.length === 0}
          aria-label={`Sepete ekle, ${formatMoney(sum)}`}
          style={[styles.action, styles.add, lines.length === 0 && styles.dimmed]}
          fade={0.7}
        >
          <Text style={styles.actionText}>Sepete ekle</Text>
        </PlainButton>
        <PlainButton onPress={onCorrect} style={[styles.action, styles.correct]} fade={0.7}>
          <Text style={styles.actionText}>Düzelt</Text>
        </PlainButton>
      </View>
    </View>
  );
}

function SpokenLine({ line: { name, qty, unit, optionNames, note } }: { line: NewLine }) {
  const details = [...optionNames, ...(note ? [note] : [])].join(' · ');
  return (
    <View style={styles.line}>
      <Text style={type.number}>{qtyText(qty)}×</Text>
      <View style={styles.name}>
        <Text style={type.bodyStrong}>{name}</Text>
        {details !== '' && <Text style={type.caption}>{details}</Text>}
      </View>
      <Text style={[type.number, styles.price]}>{formatNumber(unit * qty)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    // A long order scrolls, so that the buttons stay in sight.
    flexShrink: 1,
    gap: space.md,
    margin: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: alpha(VIOLET, 0.45),
    backgroundColor: alpha(VIOLET, 0.12),
  },
  scroll: { flexGrow: 0, flexShrink: 1 },
  order: { gap: space.md },
  wave: { ...layout.row, gap: 2 },
  // In large letters the price gets a line of its own.
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.sm },
  name: { flexGrow: 1, flexBasis: 130 },
  price: { marginLeft: 'auto' },
  unknown: { ...type.small, color: colors.warningText },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  action: { ...layout.centred, flexGrow: 1, minHeight: 48, paddingHorizontal: space.lg, borderRadius: radius.md },
  add: { backgroundColor: '#7c3aed' },
  correct: { backgroundColor: colors.surface3 },
  actionText: { ...type.bodyStrong, color: colors.white },
  dimmed: { opacity: 0.5 },
});

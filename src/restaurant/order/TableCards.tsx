import { StyleSheet, Text, View } from 'react-native';
import { formatMoney } from '@/api/formatters';
import type { ReadyTicket, TableLine } from '@/api/records/restaurant';
import { Card } from '@/business/core/biz';
import { useAccent } from '@/ui/accent';
import { Bell, ChefHat, ShoppingBag } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Button, PlainButton } from '@/ui/uiKit';
import { qtyText } from '../core/amounts';

interface ReadyTicketsProps {
  tickets: ReadyTicket[];
  /** The ticket that is being marked as served. */
  serving: number | undefined;
  onServe(id: number): void;
}

export function ReadyTickets({ tickets, serving, onServe }: ReadyTicketsProps) {
  if (!tickets.length) return null;
  return (
    <View style={styles.ready}>
      <View style={styles.readyHead}>
        <Bell size={18} color={colors.success} />
        <Text style={styles.readyTitle}>Mutfakta hazır, masaya götürün</Text>
      </View>
      {tickets.map(({ id, number, items }) => (
        <View key={id} style={styles.ticket}>
          <View style={styles.items}>
            <Text style={type.label}>{number}</Text>
            {items.map(({ name, qty, options }, index) => (
              <Text key={index} style={type.body}>
                {qtyText(qty)}× {name}
                {options?.length ? ` · ${options.join(', ')}` : ''}
              </Text>
            ))}
          </View>
          <Button
            title="Servis edildi"
            variant="secondary"
            size="md"
            icon={<ChefHat size={18} color={colors.text} />}
            loading={serving === id}
            onPress={() => onServe(id)}
          />
        </View>
      ))}
    </View>
  );
}

export function OrderedLines({ lines, onSplit }: { lines: TableLine[]; onSplit(): void }) {
  if (!lines.length) {
    return (
      <Card style={layout.row}>
        <ShoppingBag size={22} color={colors.textMuted} />
        <Text style={[type.small, layout.fill]}>Masa boş. Ürün ekleyip mutfağa gönderin.</Text>
      </Card>
    );
  }
  return (
    <Card title="Masadakiler" right={<SplitButton onPress={onSplit} />}>
      {lines.map((line) => (
        <OrderedLine key={line.id} line={line} />
      ))}
    </Card>
  );
}

function SplitButton({ onPress }: { onPress(): void }) {
  const accent = useAccent();
  return (
    <PlainButton
      onPress={onPress}
      aria-label="Hesabı böl"
      hitSlop={6}
      style={[styles.split, { backgroundColor: alpha(accent, 0.2) }]}
      fade={0.6}
    >
      <Text style={[type.small, styles.splitText, { color: accent }]}>Hesabı böl</Text>
    </PlainButton>
  );
}

const OrderedLine = ({ line: { qty, name, options, note, total, sent } }: { line: TableLine }) => (
  <View style={styles.line}>
    <Text style={type.number}>{qtyText(qty)}×</Text>
    <View style={styles.name}>
      <Text style={type.bodyStrong}>{name}</Text>
      {options.length > 0 && <Text style={type.small}>{options.join(', ')}</Text>}
      {note && <Text style={styles.note}>Not: {note}</Text>}
    </View>
    <View style={styles.end}>
      <Text style={type.number}>{formatMoney(total)}</Text>
      {sent && (
        <View accessible role="img" aria-label="Mutfağa gönderildi">
          <ChefHat size={15} color={colors.success} />
        </View>
      )}
    </View>
  </View>
);

const styles = StyleSheet.create({
  ready: {
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: alpha(colors.success, 0.45),
    backgroundColor: colors.successSoft,
  },
  readyHead: { ...layout.row, gap: space.sm },
  readyTitle: { ...type.bodyStrong, flex: 1, color: colors.success },
  ticket: { ...layout.row, flexWrap: 'wrap', gap: space.md },
  items: { flexGrow: 1, flexBasis: 150, gap: 2 },
  split: { minHeight: 36, justifyContent: 'center', paddingHorizontal: space.md, borderRadius: radius.pill },
  splitText: { fontWeight: '700' },
  // In large letters the price gets a line of its own.
  line: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.sm },
  name: { flexGrow: 1, flexBasis: 130 },
  end: { ...layout.row, alignSelf: 'flex-start', gap: space.sm, marginLeft: 'auto' },
  note: { ...type.small, color: colors.warningText },
});

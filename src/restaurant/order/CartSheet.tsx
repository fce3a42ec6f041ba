/*
 * Shows the dishes chosen for a table but not yet sent, and lets the waiter change amounts or
 * empty the cart. The sheet keeps no state of its own: lines come from the cart, and changes go
 * back through its change function. A step starts at the Stepper, passes through Line, which knows
 * only the direction, and reaches CartSheet, which adds the key of the line.
 */
import { StyleSheet, Text, View } from 'react-native';
import { formatMoney } from '@/api/formatters';
import { Card, Sheet } from '@/business/core/biz';
import { useAccent } from '@/ui/accent';
import { Trash2 } from '@/ui/icons';
import { colors, layout, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { type CartLine, stepLine } from '../core/cartRules';
import { isSoldOut, type WaiterMenu } from '../core/catalogRules';
import { Stepper } from './Stepper';
import type { TableCart } from './useTableCart';

interface CartSheetProps {
  visible: boolean;
  onClose(): void;
  cart: TableCart;
  /**
   * Undefined is passed straight on to isSoldOut, together with each line.
   */
  menu: WaiterMenu | undefined;
}

/**
 * Both changes are given as functions of the cart, so stepLine works on the lines it is handed and
 * not on those drawn here. With no lines the whole card is left out, the button that empties the
 * cart included.
 */
export function CartSheet({ visible, onClose, cart: { lines, change }, menu }: CartSheetProps) {
  const accent = useAccent();
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Sepet"
      subtitle="Henüz mutfağa gönderilmedi"
      // A dish that is taken out leaves, and another one moves beneath the finger.
      panel={lines.map(({ key }) => key).join()}
    >
      {lines.length > 0 && (
        <Card>
          <Text style={[type.label, { color: accent }]}>YENİ SİPARİŞ (henüz gönderilmedi)</Text>
          {lines.map((line) => (
            <Line
              key={line.key}
              line={line}
              soldOut={isSoldOut(menu, line)}
              onStep={(by) => change((cart) => stepLine(cart, line.key, by))}
            />
          ))}
          <PlainButton onPress={() => change(() => [])} style={styles.empty}>
            <Trash2 size={18} color={colors.dangerText} />
            <Text style={styles.emptyText}>Sepeti boşalt</Text>
          </PlainButton>
        </Card>
      )}
    </Sheet>
  );
}

interface LineProps {
  line: CartLine;
  soldOut: boolean;
  /**
   * Carries only the direction; the new quantity is worked out by stepLine.
   */
  onStep(by: 1 | -1): void;
}

/**
 * The amount is for the whole line: a unit of 115 and a qty of 2 show 230. A note made of blanks
 * counts as no note. A sold-out line keeps its stepper, so it can still be stepped down.
 */
function Line({ line, soldOut, onStep }: LineProps) {
  const accent = useAccent();
  const { name, optionNames, note, unit, qty } = line;
  return (
    <View style={styles.line}>
      <View style={styles.text}>
        <Text style={type.bodyStrong}>{name}</Text>
        {optionNames.length > 0 && <Text style={type.small}>{optionNames.join(', ')}</Text>}
        {note.trim() !== '' && <Text style={styles.note}>Not: {note.trim()}</Text>}
        {soldOut && <Text style={styles.soldOut}>Artık satışta değil</Text>}
        <Text style={[type.number, { color: accent }]}>{formatMoney(unit * qty)}</Text>
      </View>
      <Stepper qty={qty} onMinus={() => onStep(-1)} onPlus={() => onStep(1)} />
    </View>
  );
}

/**
 * The text starts at a width of 140 and grows from there. Where the stepper no longer fits beside
 * it, flexWrap puts it beneath.
 */
const styles = StyleSheet.create({
  line: { ...layout.row, flexWrap: 'wrap', gap: space.sm },
  text: { flexGrow: 1, flexBasis: 140, gap: 2 },
  note: { ...type.small, color: colors.warningText },
  soldOut: { ...type.small, color: colors.dangerText, fontWeight: '700' },
  empty: { ...layout.row, minHeight: 46, alignSelf: 'flex-start', gap: space.sm },
  emptyText: { ...type.bodyStrong, color: colors.dangerText },
});

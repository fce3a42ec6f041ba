/*
 * Lets the user type a quantity on a keypad and hands it back as a number once it lies in the
 * allowed range. The typed text is the only state; the number, the warning and the button are
 * derived from it on each render.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { parseDecimal } from '@/api/formatters';
import { space } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { NumericKeypad, QtyDisplay, Sheet } from '../../core/biz';
import { qtyInput, roundQty } from '../requestModel';
import { type BasketLine, isQty } from './basket';

interface QtySheetProps {
  visible: boolean;
  /** Undefined once the line has been removed from the basket. */
  line: BasketLine | undefined;
  onClose: () => void;
  onDone: (qty: number) => void;
}

/** Takes the quantity of one line. Give it a new `key` for each opening: it keeps what was typed. */
export function QtySheet({ visible, line, onClose, onDone }: QtySheetProps) {
  // The line is read at mounting only. A quantity of 2.5 starts as the text “2,5”.
  const [typed, setTyped] = useState(() => (line ? qtyInput(line.qty) : ''));
  const qty = parseDecimal(typed);
  // An empty field gets no warning, since nothing has been typed wrongly yet. The button goes by
  // `isQty` alone.
  const wrong = typed !== '' && !isQty(qty);
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title={line?.name ?? 'Miktar'}
      subtitle={line?.unit ? `Birim: ${line.unit}` : undefined}
      sticky={
        <QtyDisplay
          value={typed}
          unit={line?.unit ?? null}
          wrong={wrong}
          caption={wrong ? 'Miktar 0,01 ile 99.999.999 arasında olmalı.' : ''}
        />
      }
      footer={
        <Button
          title="Tamam"
          disabled={!isQty(qty)}
          onPress={() => isQty(qty) && onDone(roundQty(qty))}
          style={styles.done}
        />
      }
    >
      <NumericKeypad value={typed} onChange={setTyped} decimals={3} />
    </Sheet>
  );
}

const styles = StyleSheet.create({ done: { marginHorizontal: space.lg, marginTop: space.sm } });

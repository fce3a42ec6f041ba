/*
 * Lists the products of a request with controls for amount and note, or a hint while the basket is
 * empty. It keeps no state: a Line reports a change, BasketCard adds the product id and passes it
 * to the caller, and the result returns as a new basket. The amounts behind the minus and plus
 * buttons come from stepped, and typing an exact amount is left to the caller through onEditQty.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { formatQty } from '@/api/formatters';
import { Minus, Package, Plus, Trash2 } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { haptic, IconButton, PlainButton, PlainInput } from '@/ui/uiKit';
import { Card } from '../../core/biz';
import { type Basket, type BasketLine, stepped } from './basket';

const LONGEST_NOTE = 255;

interface BasketCardProps {
  basket: Basket;
  /** By the product's id. */
  faults: Readonly<Record<number, string>>;
  /**
   * The change holds only the altered fields, such as { qty: 3 }, so the caller has to merge it
   * into the line with this product id.
   */
  onChange: (product: number, change: Partial<BasketLine>) => void;
  /**
   * Gets the whole line and not just its id, unlike onChange.
   */
  onRemove: (line: BasketLine) => void;
  onEditQty: (line: BasketLine) => void;
}

/** What is being asked for. */
export function BasketCard({ basket, faults, onChange, onRemove, onEditQty }: BasketCardProps) {
  if (!basket.length) {
    return (
      <Card>
        <View style={styles.empty}>
          <Package size={26} color={colors.textMuted} />
          <Text style={styles.emptyText}>Henüz ürün eklenmedi. Yukarıdan arayıp dokunarak ekleyin.</Text>
        </View>
      </Card>
    );
  }
  // The product id is both the React key and the address of changes and faults, so a product may
  // stand in the basket only once.
  return (
    <Card style={styles.card}>
      {basket.map((line, index) => (
        <Line
          key={line.product_id}
          line={line}
          first={index === 0}
          fault={faults[line.product_id]}
          onChange={(change) => onChange(line.product_id, change)}
          onRemove={() => onRemove(line)}
          onEditQty={() => onEditQty(line)}
        />
      ))}
    </Card>
  );
}

interface LineProps {
  line: BasketLine;
  first: boolean;
  /**
   * Undefined when the product has no entry among the faults; then no message is drawn.
   */
  fault: string | undefined;
  onChange: (change: Partial<BasketLine>) => void;
  onRemove: () => void;
  onEditQty: () => void;
}

function Line({ line, first, fault, onChange, onRemove, onEditQty }: LineProps) {
  // noteOpen swaps the 'Not ekle' link for the input, and nothing in this card closes it again.
  // The input takes the focus only if the note is empty when it appears, so the keyboard comes up
  // for a newly opened note but not for one that already has text.
  const { name, unit, qty, note, noteOpen } = line;
  // Used for the visible amount and for the spoken label, so both say the same.
  const amount = formatQty(qty, unit);
  // A null means there is no step in that direction, and the button is disabled. The check is
  // repeated in onPress because TypeScript needs it to accept the value as a qty.
  const [less, more] = [stepped(qty, -1), stepped(qty, 1)];
  return (
    <View style={[styles.line, !first && styles.edge]}>
      <View style={styles.head}>
        <Text numberOfLines={2} style={[type.bodyStrong, layout.fill]}>
          {name}
        </Text>
        <IconButton label={`${name} ürününü çıkar`} onPress={onRemove}>
          <Trash2 size={18} color={colors.textMuted} />
        </IconButton>
      </View>
      <View style={styles.controls}>
        <StepButton label="Azalt" disabled={less === null} onPress={() => less !== null && onChange({ qty: less })}>
          <Minus size={18} color={colors.text} />
        </StepButton>
        <PlainButton
          aria-label={`Miktar ${amount}. Düzenle`}
          onPress={() => {
            // The feedback comes first, so it is felt before the caller reacts to the press.
            haptic.light();
            onEditQty();
          }}
          style={styles.qty}
          fade={0.7}
        >
          <Text numberOfLines={2} style={type.number}>
            {amount}
          </Text>
        </PlainButton>
        <StepButton label="Artır" disabled={more === null} onPress={() => more !== null && onChange({ qty: more })}>
          <Plus size={18} color={colors.text} />
        </StepButton>
        {!noteOpen && (
          <PlainButton hitSlop={10} onPress={() => onChange({ noteOpen: true })} style={styles.addNote}>
            <Text style={styles.link}>Not ekle</Text>
          </PlainButton>
        )}
      </View>
      {noteOpen && (
        <PlainInput
          value={note}
          onChangeText={(text) => onChange({ note: text })}
          autoFocus={note === ''}
          maxLength={LONGEST_NOTE}
          placeholder="Kalem notu (örn. taze, küçük boy)"
          aria-label={`${name} notu`}
          style={styles.note}
        />
      )}
      {fault && <Text style={styles.fault}>{fault}</Text>}
    </View>
  );
}

interface StepButtonProps {
  label: string;
  disabled: boolean;
  onPress: () => void;
  children: ReactNode;
}

/**
 * The disabled state goes to PlainButton to stop the press and to the style to fade the button.
 * The feedback sits here, so the handlers passed in only need to change the amount.
 */
const StepButton = ({ label, disabled, onPress, children }: StepButtonProps) => (
  <PlainButton
    aria-label={label}
    disabled={disabled}
    onPress={() => {
      haptic.select();
      onPress();
    }}
    style={[styles.step, disabled && styles.faint]}
    fade={0.7}
  >
    {children}
  </PlainButton>
);

/**
 * The card drops its gap because the lines bring their own padding and, from the second on, a top
 * border. The amount may take at most 60% of the width and two lines of text, which leaves room
 * for the step buttons; the note link moves to the right edge or wraps below.
 */
const styles = StyleSheet.create({
  card: { gap: 0, paddingVertical: space.xs },
  empty: { alignItems: 'center', gap: space.sm, paddingVertical: space.md },
  emptyText: { ...type.small, textAlign: 'center' },
  line: { gap: space.sm, paddingVertical: space.md },
  edge: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  head: { ...layout.row, gap: space.sm },
  controls: { ...layout.row, flexWrap: 'wrap', gap: space.sm },
  step: { ...layout.centred, width: 44, height: 44, borderRadius: radius.md, backgroundColor: colors.surface3 },
  faint: { opacity: 0.35 },
  qty: {
    ...layout.centred,
    minWidth: 84,
    minHeight: 44,
    maxWidth: '60%',
    paddingHorizontal: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  addNote: { marginLeft: 'auto' },
  link: { ...type.small, fontWeight: '600', color: colors.link },
  note: {
    minHeight: 44,
    paddingHorizontal: space.md,
    paddingVertical: 10,
    borderRadius: radius.md,
    backgroundColor: colors.surface2,
    fontSize: 15,
  },
  fault: { ...type.small, color: colors.dangerText },
});

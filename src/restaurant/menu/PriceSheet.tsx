/*
 * Lets one menu item's full price, and its half price if it has one, be typed on a keypad and sent
 * to the server. The owner holds the edit: key presses, taps on a box and closing all go out
 * through onEdit as functions of the current edit, and the sheet draws what comes back. Saving
 * parses the texts and runs a shared change, whose answer updates the shown menu and closes the
 * sheet if the edit is still the very object that was sent.
 */
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { formatMoney } from '@/api/formatters';
import type { MenuItem } from '@/api/records/restaurant';
import { NumericKeypad, Sheet } from '@/business/core/biz';
import { toast } from '@/services/toastStore';
import { useSoleChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { colors, radius, space, type } from '@/ui/theme';
import { Button, haptic, PlainButton } from '@/ui/uiKit';
import { showChange, tellOfMenu } from './menuChanges';
import { useTenant } from './menuQueries';
import { priceText, typedPrice } from './menuRules';

/** A price while it is changed. Both texts are what the keypad edits. */
export interface PriceEdit {
  /** As it was when the sheet opened. */
  item: MenuItem;
  /** The box that the keypad fills. */
  field: 'price' | 'price_half';
  /**
   * Kept as text while it is typed; typedPrice makes a number of it, or null if it is no valid
   * price.
   */
  price: string;
  price_half: string;
}

/**
 * Starts on the full price, the box that is drawn for items with and without a half price alike.
 */
export const editPrice = (item: MenuItem): PriceEdit => ({
  item,
  field: 'price',
  price: priceText(item.price),
  price_half: priceText(item.price_half),
});

interface PriceSheetProps {
  /** Null while the sheet is closed. */
  edit: PriceEdit | null;
  /**
   * Takes a function, so that a key press or a late answer acts on the edit of that moment and not
   * on the one last drawn.
   */
  onEdit(update: (edit: PriceEdit | null) => PriceEdit | null): void;
}

/** Changes what an item costs. */
export function PriceSheet({ edit, onEdit }: PriceSheetProps) {
  const accent = useAccent();
  const tenant = useTenant();
  const close = () => onEdit(() => null);

  // One at a time, though the menu was left meanwhile: an attempt that is repeated undoes no later price.
  const change = useSoleChange('menu price', {
    repeatable: true,
    // The prices are spread into the call: [110] for item 1 becomes setMenuItemPrice(1, 110), and
    // [110, 70] adds the half price as a third argument.
    send: ({ edit: { item }, prices }: { edit: PriceEdit; prices: [price: number, half?: number] }) =>
      getApi().setMenuItemPrice(item.id, ...prices),
    // The toast and the menu show the price from the answer, not the typed one. The name and id
    // come from the edit that was sent, since the sheet may show another item by now.
    done({ item: { price, price_half } }, { edit: { item } }) {
      haptic.success();
      toast.success(`${item.name}: ${formatMoney(price)}`);
      showChange(tenant, item.id, { price, price_half });
      tellOfMenu();
    },
    // Another item may be in hand by now, or another price of this one.
    onScreen: (_, { edit: sent }) => onEdit((now) => (now === sent ? null : now)),
    failed: () => haptic.error(),
    failure: (reason) => toast.error(reason),
  });
  // Has to stay below the hooks, which must run in the same order on every render, whether the
  // sheet is open or closed.
  if (!edit) return <Sheet visible={false} onClose={close} />;

  const { item, field } = edit;
  const price = typedPrice(edit.price);
  const half = typedPrice(edit.price_half);
  // Judged by the item as it was on opening, so clearing the half price's text does not take its
  // box away.
  const hasHalf = item.price_half !== null;
  // Sends nothing while a needed price is null, the same condition that disables the button. The
  // checks also narrow the types, so that run receives numbers only.
  const save = () => {
    if (price === null) return;
    if (!hasHalf) change.run({ edit, prices: [price] });
    else if (half !== null) change.run({ edit, prices: [price, half] });
  };

  // An empty box is not marked as wrong, whatever typedPrice makes of it. A tap copies the edit
  // even if the box was active already, so a save that is under way then no longer closes the
  // sheet: it compares objects, not prices.
  const box = (name: PriceEdit['field'], label: string, value: number | null) => (
    <PriceBox
      label={label}
      value={edit[name]}
      active={field === name}
      ok={edit[name] === '' || value !== null}
      accent={accent}
      onPress={() => onEdit((now) => now && { ...now, field: name })}
    />
  );
  return (
    <Sheet
      visible
      title={item.name}
      subtitle={hasHalf ? 'Tam ve yarım porsiyon fiyatı' : 'Yeni fiyat (KDV dahil)'}
      onClose={close}
      footer={
        <View style={styles.footer}>
          <Button
            title="Fiyatı kaydet"
            loading={change.busy}
            disabled={price === null || (hasHalf && half === null)}
            onPress={save}
          />
        </View>
      }
    >
      <View style={styles.boxes}>
        {box('price', 'Tam porsiyon', price)}
        {hasHalf && box('price_half', 'Yarım porsiyon', half)}
      </View>
      <NumericKeypad
        value={edit[field]}
        onChange={(text) => onEdit((now) => now && { ...now, [field]: text })}
        decimals={2}
      />
    </Sheet>
  );
}

interface PriceBoxProps {
  label: string;
  value: string;
  /** The keypad edits this one. */
  active: boolean;
  /**
   * False once the text is neither empty nor a valid price.
   */
  ok: boolean;
  accent: string;
  onPress(): void;
}

function PriceBox({ label, value, active, ok, accent, onPress }: PriceBoxProps) {
  // A wrong price outranks the selection: the active box loses its accent until its text is valid
  // again.
  const borderColor = ok ? (active ? accent : colors.border) : colors.danger;
  return (
    <PlainButton aria-label={label} onPress={onPress} style={[styles.box, { borderColor }]}>
      <Text style={type.caption}>{label}</Text>
      <Text style={styles.value}>{value || '0'} ₺</Text>
    </PlainButton>
  );
}

/**
 * Each box starts from a width of 120 and grows to fill the row; two that do not fit side by side
 * wrap into two lines.
 */
const styles = StyleSheet.create({
  footer: { paddingHorizontal: space.lg, paddingTop: space.sm },
  boxes: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md, paddingBottom: space.md },
  box: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 120,
    gap: 2,
    padding: space.md,
    borderRadius: radius.md,
    borderWidth: 1.5,
    backgroundColor: colors.surface2,
  },
  value: { ...type.number, fontSize: 22, lineHeight: 28 },
});

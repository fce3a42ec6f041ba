import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import { formatMoney } from '@/api/formatters';
import type { MenuItem } from '@/api/records/restaurant';
import { NumericKeypad, Sheet } from '@/business/core/biz';
import { invalidateBiz } from '@/business/core/bizRoutes';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { colors, radius, space, type } from '@/ui/theme';
import { Button, haptic } from '@/ui/uiKit';
import { patchItem, stopReading, useTenant } from './menuQueries';
import { priceText, typedPrice } from './menuRules';

type Field = 'price' | 'price_half';

interface PriceSheetProps {
  /** The item as it was when the sheet opened; null while it is closed. */
  item: MenuItem | null;
  onClose(): void;
}

/** Changes what an item costs. */
export const PriceSheet = ({ item, onClose }: PriceSheetProps) =>
  item ? <PriceEdit item={item} onClose={onClose} /> : <Sheet visible={false} onClose={onClose} />;

function PriceEdit({ item, onClose }: { item: MenuItem; onClose(): void }) {
  const accent = useAccent();
  const tenant = useTenant();
  const [field, setField] = useState<Field>('price');
  const [typed, setTyped] = useState({ price: priceText(item.price), price_half: priceText(item.price_half) });
  const price = typedPrice(typed.price);
  const half = typedPrice(typed.price_half);
  const hasHalf = item.price_half !== null;

  const change = useChange({
    // A price that is changed again is sent after the first.
    order: 'menu price',
    send: (prices: [price: number, half?: number]) => getApi().setMenuItemPrice(item.id, ...prices),
    async done({ item: { id, ...changed } }) {
      await stopReading(tenant);
      patchItem(tenant, id, changed);
      invalidateBiz('waiter-catalog');
      haptic.success();
      toast.success(`${item.name}: ${formatMoney(changed.price)}`);
    },
    onScreen: onClose,
    failed(error) {
      haptic.error();
      toast.error(errorMessage(error));
      return false;
    },
  });
  const canSave = price !== null && (!hasHalf || half !== null);
  const save = () => {
    if (price === null || change.busy) return;
    if (!hasHalf) change.run([price]);
    else if (half !== null) change.run([price, half]);
  };

  const box = (name: Field, label: string, value: number | null) => (
    <PriceBox
      label={label}
      value={typed[name]}
      active={field === name}
      ok={typed[name] === '' || value !== null}
      accent={accent}
      onPress={() => setField(name)}
    />
  );
  return (
    <Sheet
      visible
      title={item.name}
      subtitle={hasHalf ? 'Tam ve yarım porsiyon fiyatı' : 'Yeni fiyat (KDV dahil)'}
      onClose={onClose}
      footer={
        <View style={styles.footer}>
          <Button title="Fiyatı kaydet" loading={change.busy} disabled={!canSave} onPress={save} />
        </View>
      }
    >
      <View style={styles.boxes}>
        {box('price', 'Tam porsiyon', price)}
        {hasHalf && box('price_half', 'Yarım porsiyon', half)}
      </View>
      <NumericKeypad
        value={typed[field]}
        onChange={(text) => setTyped((texts) => ({ ...texts, [field]: text }))}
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
  ok: boolean;
  accent: string;
  onPress(): void;
}

function PriceBox({ label, value, active, ok, accent, onPress }: PriceBoxProps) {
  const borderColor = ok ? (active ? accent : colors.border) : colors.danger;
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={[styles.box, { borderColor }]}>
      <Text style={type.caption}>{label}</Text>
      <Text style={styles.value}>{value || '0'} ₺</Text>
    </Pressable>
  );
}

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

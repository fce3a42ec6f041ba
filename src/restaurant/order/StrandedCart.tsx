import { type Href, router } from 'expo-router';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { DiningTableDetail } from '@/api/records/restaurant';
import { ROUTES } from '@/business/core/bizRoutes';
import { useChange } from '@/services/useChange';
import { actionSheet } from '@/ui/actionSheets';
import { space, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { qtyText } from '../core/amounts';
import { type CartLine, cartCount, withoutSent } from '../core/cartRules';
import { isBusy, tableStatus } from '../core/tableStatus';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { cartKey, useWaiterCarts } from '../core/waiterCarts';

interface StrandedCartProps {
  code: string;
  /** What was entered for them. */
  lines: readonly CartLine[];
  /** None when the table no longer exists. */
  table: DiningTableDetail | undefined;
  onStay(): void;
}

/** What was entered for guests who are no longer at their table: the waiter knows where they went. */
export function StrandedCart({ code, lines, table, onStay }: StrandedCartProps) {
  const { tenant, branch } = useWaiterPlace();
  const cart = cartKey(tenant, branch, code);
  const { keepFor, move, set, setOrders } = useWaiterCarts.getState();
  const take = (to: string) => {
    move(cart, cartKey(tenant, branch, to), lines);
    router.replace(ROUTES.waiterTable(to, branch) as Href);
  };
  const empty = () => {
    set(cart, (present) => withoutSent(present, lines));
    // What is left was never sent, and is for those who sit there now.
    setOrders(cart, () => []);
    keepFor(cart, undefined);
  };
  const choose = useChange({
    send: () => getApi().waiterTables(branch),
    onScreen: ({ tables }) =>
      actionSheet.show({
        title: 'Sepet hangi masaya taşınsın?',
        options: tables
          .filter((table) => table.code !== code)
          .map((table) => ({
            label: `${table.code} · ${tableStatus(table.status).label}`,
            onPress: () => take(table.code),
          })),
      }),
    failure: 'Masalar okunamadı',
  });
  return (
    <ScrollView contentContainerStyle={styles.cart}>
      {table && (
        <Text style={styles.title}>
          {isBusy(table.status) ? `${code} masasındaki misafirler değişmiş olabilir` : `Masa ${code} boş görünüyor`}
        </Text>
      )}
      <Text style={styles.title}>Gönderilmemiş {qtyText(cartCount(lines))} ürün burada duruyor</Text>
      <Text style={styles.lines}>{lines.map(({ qty, name }) => `${qtyText(qty)}× ${name}`).join(', ')}</Text>
      <Button title="Başka masaya taşı" loading={choose.busy} onPress={choose.run} />
      <Button title="Sepeti boşalt" variant="danger" onPress={empty} />
      {table && <Button title="Bu masada kalsın" variant="secondary" onPress={onStay} />}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  cart: { gap: space.md, padding: space.lg },
  title: { ...type.bodyStrong, textAlign: 'center' },
  lines: { ...type.small, textAlign: 'center' },
});

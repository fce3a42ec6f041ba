/*
 * Lays tables out as tiles in a scrolling list, one or two to a row. The tables are first cut into
 * rows, so an item of the list is an array of tables and not a single one. Each tile is joined
 * here with what the table record lacks: the amount in its unsent cart, from the cart store, and
 * its alert, from the map by code. Header, refresh control and padding come from the caller.
 */
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import type { DiningTable } from '@/api/records/restaurant';
import { List, type ListProps } from '@/platform/list';
import { useAccent } from '@/ui/accent';
import { ConciergeBell } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { colors, layout, space } from '@/ui/theme';
import { EmptyState } from '@/ui/uiKit';
import { cartCount } from '../../core/cartRules';
import { inRows } from '../../core/inRows';
import type { TableAlert } from '../../core/tableAlerts';
import { useWaiterPlace } from '../../core/useWaiterPlace';
import { cartKey, useWaiterCarts } from '../../core/waiterCarts';
import { TableTile } from './TableTile';

interface TableGridProps {
  tables: DiningTable[];
  /** By table code. */
  alertOf: ReadonlyMap<string, TableAlert>;
  onOpen(table: DiningTable): void;
  head: ReactElement;
  page: Pick<ListProps<DiningTable>, 'refreshControl' | 'contentContainerStyle'>;
}

export function TableGrid({ tables, alertOf, onOpen, head, page }: TableGridProps) {
  const accent = useAccent();
  const { tenant, branch } = useWaiterPlace();
  const carts = useWaiterCarts((state) => state.carts);
  // In large letters a tile gets the whole width, as half of it would cut the words short.
  const columns = useLargeLetters() ? 1 : 2;
  // A row takes its key from its first table, so a row must hold at least one table and codes must
  // not repeat.
  return (
    <List
      {...page}
      data={inRows(tables, columns)}
      keyExtractor={([first]) => first!.code}
      renderItem={({ item: row }) => (
        <View style={styles.row}>
          {Array.from({ length: columns }, (_, place) => {
            // Undefined where a row has fewer tables than columns. The empty cell is drawn all the
            // same, so that a lone last tile keeps half the width instead of stretching.
            const table = row[place];
            return (
              <View key={place} style={layout.fill}>
                {table && (
                  <TableTile
                    t={table}
                    onPress={onOpen}
                    accent={accent}
                    pending={cartCount(carts[cartKey(tenant, branch, table.code)] ?? [])}
                    alert={alertOf.get(table.code)}
                  />
                )}
              </View>
            );
          })}
        </View>
      )}
      ListHeaderComponent={head}
      ListEmptyComponent={
        <EmptyState
          icon={<ConciergeBell size={30} color={colors.textMuted} />}
          title="Masa yok"
          text="Masalar web panelde ya da kasada tanımlanır."
        />
      }
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm, paddingBottom: space.sm },
});

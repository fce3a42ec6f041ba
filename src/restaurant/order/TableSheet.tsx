import { type Href, router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { formatMoney } from '@/api/formatters';
import type { DiningTableDetail, GuestFavorite, ServedAnswer } from '@/api/records/restaurant';
import { Sheet } from '@/business/core/biz';
import { ROUTES } from '@/business/core/bizRoutes';
import { removal } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { useChange, useSoleChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { colors, layout, space, type } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';
import { addToCart } from '../core/cartRules';
import { usualToCart, type WaiterMenu } from '../core/catalogRules';
import { tableStatus } from '../core/tableStatus';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { GuestCard } from './GuestCard';
import { GuestFindRow, GuestFindSheet } from './GuestFind';
import { GuestNoteSheet } from './GuestNoteSheet';
import { OrderedLines, ReadyTickets } from './TableCards';
import { guestChange, lookAtTable, readTableAgain, showGuest, showTable } from './tableCache';
import type { TableCart } from './useTableCart';

interface TableSheetProps {
  visible: boolean;
  onClose(): void;
  table: DiningTableDetail;
  menu: WaiterMenu | undefined;
  cart: TableCart;
}

/** Everything about a table that is not taking its order. */
export function TableSheet({ visible, onClose, table, menu, cart }: TableSheetProps) {
  const { code, guest, ready_tickets: ready = [] } = table;
  const { tenant, branch } = useWaiterPlace();
  const place = { tenant, branch, code };
  const accent = useAccent();
  const [open, setOpen] = useState<'find' | 'note' | null>(null);
  const closeGuest = () => setOpen(null);

  const serve = useChange({
    order: `serve at ${code}`,
    send: (ticket: number): Promise<ServedAnswer> => getApi().waiterServed(ticket, branch),
    async find(ticket) {
      const now = await lookAtTable(place);
      return !now.table.ready_tickets?.some(({ id }) => id === ticket) && now;
    },
    done(answer) {
      if (answer.table) showTable(place, { table: answer.table });
      else readTableAgain(place);
      haptic.success();
    },
    failed: () => haptic.error(),
    failure: (reason) => toast.error(reason),
  });
  const detach = useSoleChange(guestChange(place), {
    ...removal<void>(() => getApi().waiterGuestDetach(code, branch)),
    done: () => showGuest(place, null),
    failure: (reason) => toast.error(reason),
  });

  const usual = (favorite: GuestFavorite) => (menu ? usualToCart(favorite, menu.products, menu.groupsOf) : null);
  const addUsual = (favorite: GuestFavorite) => {
    const line = usual(favorite);
    if (!line) return;
    haptic.light();
    cart.change((lines) => addToCart(lines, line));
    const details = [...line.optionNames, ...(line.note ? [line.note] : [])].join(' · ');
    toast.success(`Sepete eklendi · ${line.name}`, details || undefined);
  };
  const split = () => {
    onClose();
    router.push(ROUTES.splitBill(code, branch) as Href);
  };

  return (
    <>
      <Sheet
        visible={visible}
        onClose={onClose}
        title={`Masa ${code}`}
        subtitle="Masadakiler, müşteri ve hesap"
        // A served ticket leaves, and the next one takes its place under the finger.
        panel={ready.map(({ id }) => id).join()}
      >
        <View style={styles.content}>
          <StatusRow table={table} />
          {table.note && <Text style={type.body}>Not: {table.note}</Text>}
          {guest && (
            <GuestCard
              g={guest}
              accent={accent}
              canAdd={(favorite) => usual(favorite) !== null}
              onAddUsual={addUsual}
              onNote={() => setOpen('note')}
              onDetach={detach.run}
            />
          )}
          {/* Absent when the server knows no guests. */}
          {guest === null && table.status !== 'empty' && (
            <GuestFindRow onPress={() => setOpen('find')} accent={accent} />
          )}
          <ReadyTickets tickets={ready} serving={serve.input} onServe={serve.run} />
          <OrderedLines lines={table.lines} onSplit={split} />
        </View>
      </Sheet>
      <GuestFindSheet visible={open === 'find'} onClose={closeGuest} place={place} />
      <GuestNoteSheet visible={open === 'note'} onClose={closeGuest} guest={guest} place={place} />
    </>
  );
}

function StatusRow({ table: { status, seats, since_min, lines, total } }: { table: DiningTableDetail }) {
  const accent = useAccent();
  const { label, color } = tableStatus(status);
  const since = since_min !== null && status !== 'empty' ? ` · ${since_min} dk` : '';
  return (
    <View style={styles.status}>
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text style={[type.bodyStrong, { color }]}>{label}</Text>
      <Text style={[type.small, styles.fill]}>
        {seats} kişilik{since}
      </Text>
      {lines.length > 0 && <Text style={[type.heading, { color: accent }]}>{formatMoney(total)}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flexGrow: 1 },
  content: { gap: space.lg },
  status: { ...layout.row, flexWrap: 'wrap', gap: space.sm },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: colors.textSubtle },
});

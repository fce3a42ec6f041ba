import type { TableAnswer, TableGuest } from '@/api/records/restaurant';
import { queryClient } from '@/api/serverCache';
import { within } from '@/api/within';
import { readTable, staysHere } from '../core/guestsMoved';
import { type TablePlace, waiterTableKey, waiterTablesKey } from '../core/waiterKeys';

/** The longest that an order or a bill waits for the look at its table. */
const LOOK_MS = 600;

const keyOf = ({ tenant, branch, code }: TablePlace) => waiterTableKey(tenant, branch, code);

async function change(place: TablePlace, update: (known: TableAnswer | undefined) => TableAnswer | undefined) {
  const queryKey = keyOf(place);
  // A read that began earlier would bring back the table as it was.
  await queryClient.cancelQueries({ queryKey, exact: true });
  queryClient.setQueryData<TableAnswer>(queryKey, update);
}

/**
 * The table as it is now, when that is known soon. The till may have moved the guests a moment ago: their cart then goes
 * along, and the waiter is told.
 */
export const lookAtTable = (place: TablePlace): Promise<TableAnswer | null> => {
  const look = queryClient.fetchQuery({
    queryKey: keyOf(place),
    queryFn: () => readTable(place),
    staleTime: 0,
    retry: false,
  });
  return within(LOOK_MS, look).catch(() => null);
};

export function readTableAgain(place: TablePlace): void {
  void queryClient.invalidateQueries({ queryKey: keyOf(place), exact: true });
  void queryClient.invalidateQueries({ queryKey: waiterTablesKey(place.tenant, place.branch) });
}

/** Shows the table as a change has left it. Others order for it, too, so it is then read again. */
export async function showTable(place: TablePlace, answer: TableAnswer): Promise<void> {
  const { code, lines } = answer.table;
  const known = queryClient.getQueryData<TableAnswer>(keyOf(place));
  // Where the guests have moved meanwhile, reading the table again finds out.
  if (code === place.code && staysHere(known?.table.lines ?? [], lines)) await change(place, () => answer);
  readTableAgain(place);
}

/** Null when nobody sits there whom the business knows. */
export const showGuest = (place: TablePlace, guest: TableGuest | null): Promise<void> =>
  change(place, (known) => known && { table: { ...known.table, guest } });

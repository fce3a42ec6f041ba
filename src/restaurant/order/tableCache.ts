import { getApi } from '@/api/apiFactory';
import type { TableAnswer, TableGuest } from '@/api/records/restaurant';
import { putAnswer, queryClient } from '@/api/serverCache';
import { type TablePlace, waiterTableKey, waiterTablesKey } from '../core/waiterKeys';

const keyOf = ({ tenant, branch, code }: TablePlace) => waiterTableKey(tenant, branch, code);

/** The table as it is now. Its screens show it, too. */
export async function lookAtTable(place: TablePlace): Promise<TableAnswer> {
  const queryKey = keyOf(place);
  // A read that began earlier may know less.
  await queryClient.cancelQueries({ queryKey, exact: true });
  const queryFn = () => getApi().waiterTable(place.code, place.branch);
  return queryClient.fetchQuery({ queryKey, queryFn, staleTime: 0, retry: false });
}

export function readTableAgain(place: TablePlace): void {
  void queryClient.invalidateQueries({ queryKey: keyOf(place), exact: true });
  void queryClient.invalidateQueries({ queryKey: waiterTablesKey(place.tenant, place.branch) });
}

/** Shows the table as a change has left it. Others order for it, too, so it is then read again. */
export function showTable(place: TablePlace, answer: TableAnswer): void {
  // An order that had arrived before its cart was taken to another table is answered with the first one.
  if (answer.table.code === place.code) putAnswer<TableAnswer>(keyOf(place), () => answer);
  readTableAgain(place);
}

/** One guest is brought to a table, or taken from it, at a time: an attempt that is repeated undoes no later one. */
export const guestChange = (place: TablePlace): string => `guest at ${keyOf(place).join()}`;

/** Null when nobody sits there whom the business knows. */
export const showGuest = (place: TablePlace, guest: TableGuest | null): void =>
  putAnswer<TableAnswer>(keyOf(place), (known) => known && { table: { ...known.table, guest } });

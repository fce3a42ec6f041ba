import type { TableAnswer, TableGuest } from '@/api/records/restaurant';
import { queryClient } from '@/api/serverCache';
import { waiterTableKey, waiterTablesKey } from '../core/waiterKeys';

export interface TablePlace {
  tenant: number | null;
  branch: number | null;
  code: string;
}

const keyOf = ({ tenant, branch, code }: TablePlace) => waiterTableKey(tenant, branch, code);

async function change(place: TablePlace, update: (known: TableAnswer | undefined) => TableAnswer | undefined) {
  const queryKey = keyOf(place);
  // A read that began earlier would bring back the table as it was.
  await queryClient.cancelQueries({ queryKey, exact: true });
  queryClient.setQueryData<TableAnswer>(queryKey, update);
}

export function readTableAgain(place: TablePlace): void {
  void queryClient.invalidateQueries({ queryKey: keyOf(place), exact: true });
  void queryClient.invalidateQueries({ queryKey: waiterTablesKey(place.tenant, place.branch) });
}

/** Shows the table as a change has left it. Others order for it, too, so it is then read again. */
export async function showTable(place: TablePlace, answer: TableAnswer): Promise<void> {
  await change(place, () => answer);
  readTableAgain(place);
}

/** Null when nobody sits there whom the business knows. */
export const showGuest = (place: TablePlace, guest: TableGuest | null): Promise<void> =>
  change(place, (known) => known && { table: { ...known.table, guest } });

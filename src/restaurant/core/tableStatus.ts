import type { TableStatus } from '@/api/records/restaurant';
import { colors } from '@/ui/theme';

export interface StatusLook {
  label: string;
  color: string;
}

/** How lists and sheets show a table's state. The floor plan has colours of its own. */
const TABLE_STATUS: Record<TableStatus, StatusLook> = {
  empty: { label: 'Boş', color: colors.textSubtle },
  occupied: { label: 'Dolu', color: '#a78bfa' },
  bill: { label: 'Hesap', color: '#f59e0b' },
  reserved: { label: 'Rezerve', color: '#38bdf8' },
};

/** A status that this app does not know is shown as an empty table. */
export const tableStatus = (status: string): StatusLook =>
  Object.hasOwn(TABLE_STATUS, status) ? TABLE_STATUS[status as TableStatus] : TABLE_STATUS.empty;

export const isBusy = (status: string): boolean => tableStatus(status) !== TABLE_STATUS.empty;

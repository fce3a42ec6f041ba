import type { StockStatus } from '@/api/records/operations';
import { colors } from '@/ui/theme';

interface StatusLook {
  label: string;
  /** Colours the chip. */
  tone: 'good' | 'warn' | 'bad';
  quantity: string;
  level: string;
}

/** How a status looks on a row and on the item's own screen. */
export const STATUS_LOOKS: Record<StockStatus, StatusLook> = {
  out: { label: 'Tükendi', tone: 'bad', quantity: colors.danger, level: colors.danger },
  low: { label: 'Kritik', tone: 'warn', quantity: colors.warning, level: colors.warning },
  ok: { label: 'Yeterli', tone: 'good', quantity: colors.text, level: colors.success },
};

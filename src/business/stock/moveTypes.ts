/*
 * Pairs each kind of stock movement with its label, icon and colour. Being an array, it also fixes
 * their order: in, out, waste.
 */
import type { StockMoveType } from '@/api/records/operations';
import { ArrowDownLeft, ArrowUpRight, type LucideIcon, Trash2 } from '@/ui/icons';
import { colors } from '@/ui/theme';

interface MoveLook {
  type: StockMoveType;
  label: string;
  Icon: LucideIcon;
  tone: string;
}

export const MOVE_TYPES: readonly MoveLook[] = [
  { type: 'in', label: 'Giriş', Icon: ArrowDownLeft, tone: colors.success },
  { type: 'out', label: 'Çıkış', Icon: ArrowUpRight, tone: colors.danger },
  { type: 'waste', label: 'Fire', Icon: Trash2, tone: colors.warning },
];

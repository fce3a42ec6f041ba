/*
 * Gives each kind of table alert its colour and icon, for the alert rows and the tiles alike.
 */
import { Flame, type LucideIcon, Sparkles, Timer } from '@/ui/icons';
import { colors } from '@/ui/theme';
import type { TableAlertKind } from '../../core/tableAlerts';

export const ALERT_LOOKS: Record<TableAlertKind, { color: string; icon: LucideIcon }> = {
  cold: { color: colors.danger, icon: Flame },
  no_order: { color: colors.warning, icon: Timer },
  upsell: { color: '#a78bfa', icon: Sparkles },
};

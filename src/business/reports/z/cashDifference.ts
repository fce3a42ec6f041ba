import { formatMoney } from '@/api/formatters';

export type ZTone = 'good' | 'warn' | 'bad' | 'muted';

/** Less than half a kuruş is no difference. */
const NOTHING = 0.005;

/** `difference` is the counted cash minus the expected. */
export function diffTone(difference: number | null | undefined): ZTone {
  if (difference == null) return 'muted';
  if (Math.abs(difference) < NOTHING) return 'good';
  return difference < 0 ? 'bad' : 'warn';
}

/** What the list and the head of a report say of the cash that was counted. */
export function cashChip(difference: number | null | undefined): { label: string; tone: ZTone } {
  const known = Number.isFinite(difference) ? difference! : null;
  const tone = diffTone(known);
  switch (tone) {
    case 'muted':
      return { tone, label: 'Sayılmadı' };
    case 'good':
      return { tone, label: 'Kasa tam' };
    case 'bad':
      return { tone, label: `Açık −${formatMoney(-known!)}` };
    case 'warn':
      return { tone, label: `Fazla +${formatMoney(known)}` };
  }
}

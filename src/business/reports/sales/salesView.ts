import { formatDayLong, formatDayShort, hourLabel } from '@/api/businessDays';
import { formatMoney, formatNumber } from '@/api/formatters';
import type { SalesReport, SalesTotals } from '@/api/records/business';
import type { BarEntry } from '../../core/kit/bizCharts';

export const receiptsText = (count: number): string => `${formatNumber(count)} fiş`;

function barName(key: string, byHour: boolean): Pick<BarEntry, 'label' | 'title'> {
  if (!byHour) return { label: formatDayShort(key), title: formatDayLong(key) };
  if (!/^\d+$/.test(key)) return { label: key, title: key };
  const hour = Number(key);
  return { label: hourLabel(hour), title: `${hourLabel(hour)}:00 – ${hourLabel(hour + 1)}:00` };
}

/** The sales of each hour or day. */
export const salesBars = ({ group, series }: SalesReport): BarEntry[] =>
  series.map(({ key, net, receipts }) => ({
    key,
    value: net,
    sub: receiptsText(receipts),
    ...barName(key, group === 'hour'),
  }));

export const discountsLine = ({ discounts, promos }: SalesTotals): { label: string; value: string } => ({
  label: promos > 0 ? `İndirimler (kampanya ${formatMoney(promos)})` : 'İndirimler',
  value: discounts > 0 ? `−${formatMoney(discounts)}` : formatMoney(0),
});

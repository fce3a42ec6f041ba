import { formatDayLong } from '@/api/businessDays';
import { trUpper } from '@/api/formatters';
import { closingText } from './periodText';
import type { ZReportModel, ZSection } from './zReportModel';

/** Characters of a line, as many as a message shows on a phone. */
const SHARE_WIDTH = 34;

/** Label and value at both ends of a line, or of two lines when one does not hold them. */
export function line(label: string, value: string): string {
  const gap = SHARE_WIDTH - label.length - value.length;
  return gap > 0 ? label + ' '.repeat(gap) + value : `${label}\n${value.padStart(SHARE_WIDTH)}`;
}

function sectionLines(section: ZSection): string[] {
  if (section.kind === 'kv') {
    return section.rows.flatMap(({ label, value, sub }) => [line(label, value), ...(sub ? [`  ${sub}`] : [])]);
  }
  const { head, rows, foot } = section;
  return [...rows, ...(foot ? [foot] : [])].flatMap(([name, ...cells]) => [
    `${head[0]}: ${name}`,
    ...cells.map((cell, index) => line(`  ${head[index + 1]}`, cell)),
  ]);
}

/** The whole report as plain text. */
export function shareText({ zNo, branch, day, period, closedAt, closedBy, sections }: ZReportModel): string {
  const closing = closingText(closedAt);
  return [
    `Z RAPORU${zNo === undefined ? '' : ` · Z ${zNo}`}`,
    branch && `Şube: ${branch}`,
    day && `İş günü: ${formatDayLong(day)}`,
    period && `Dönem: ${period}`,
    closing ? `Kapanış: ${closing}` : undefined,
    closedBy && `Kapatan: ${closedBy}`,
    ...sections.flatMap((section) => ['', trUpper(section.title), '-'.repeat(SHARE_WIDTH), ...sectionLines(section)]),
  ]
    .filter((text) => text !== undefined)
    .join('\n');
}

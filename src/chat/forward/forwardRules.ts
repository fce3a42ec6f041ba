import type { ConversationSummary, ForwardResult } from '@/api/records/chat';

/** The messages that a route names, as numbers. */
export const readIds = (ids: string | undefined): number[] =>
  (ids ?? '')
    .split(',')
    .map(Number)
    .filter((id) => id > 0);

/** The choice after a tap on a row, or null when no more can be chosen. */
export function toggled(
  chosen: readonly ConversationSummary[],
  row: ConversationSummary,
  max: number,
): readonly ConversationSummary[] | null {
  const others = chosen.filter(({ id }) => id !== row.id);
  if (others.length < chosen.length) return others;
  return chosen.length < max ? [...chosen, row] : null;
}

export interface Outcome {
  kind: 'success' | 'info' | 'error';
  title: string;
  body?: string;
}

/** The notice for the server's answer. `cutTo`: only so many of the chosen messages were sent. */
export function outcomeOf(
  { sent, failed }: ForwardResult,
  chosen: readonly ConversationSummary[],
  cutTo: number | null,
): Outcome {
  const reasons = failed.map(({ conversation_id, message }) => {
    const target = chosen.find(({ id }) => id === conversation_id);
    return `${target?.title ?? 'Sohbet'}: ${message}`;
  });
  if (!sent.length && !failed.length) return { kind: 'error', title: 'İletilemedi' };
  const count = `${sent.length} sohbete iletildi`;
  if (!sent.length) {
    return { kind: 'error', title: `${count}, ${failed.length} sohbete iletilemedi`, body: reasons.join('\n') };
  }
  const lines = cutTo === null ? reasons : [`İlk ${cutTo} mesaj iletildi`, ...reasons];
  const body = lines.join('\n') || undefined;
  if (failed.length) return { kind: 'info', title: `${count}, ${failed.length} sohbete iletilemedi`, body };
  return { kind: 'success', title: sent.length === 1 ? 'İletildi' : count, body };
}

/** The most options of a poll. */
export const OPTIONS_MAX = 6;

export interface PollForm {
  question: string;
  options: readonly string[];
}

export const EMPTY_POLL: PollForm = { question: '', options: ['', ''] };

/** What is posted, or null while question or options are missing. */
export function pollOf({ question, options }: PollForm): { body: string; kind: 'poll'; options: string[] } | null {
  const body = question.trim();
  const labels = options.map((option) => option.trim()).filter(Boolean);
  return body && labels.length >= 2 ? { body, kind: 'poll', options: labels.slice(0, OPTIONS_MAX) } : null;
}

export const BOARD_DAYS = ['Bugün', 'Yarın', '2 gün sonra', '3 gün sonra'] as const;

/** The moment that a board post announces: "9.05" and "21:00" are times, "9:5" is none. */
export function boardMoment(day: number, typed: string, now = new Date()): Date | null {
  const [, hour, minute] = /^(\d{1,2})[:.](\d{2})$/.exec(typed.trim())?.map(Number) ?? [];
  if (hour === undefined || minute === undefined || hour > 23 || minute > 59) return null;
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + day, hour, minute);
}

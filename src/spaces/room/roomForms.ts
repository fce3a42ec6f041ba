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

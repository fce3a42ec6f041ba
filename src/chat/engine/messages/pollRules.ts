import { trLower } from '@/api/formatters';
import type { ChatPoll, ChatPollOption } from '@/api/records/chat';

export interface PollLimits {
  options_min: number;
  options_max: number;
  question_max: number;
  option_max: number;
}

const DEFAULT_POLL_LIMITS: PollLimits = {
  options_min: 2,
  options_max: 12,
  question_max: 200,
  option_max: 100,
};

export interface PollForm {
  question: string;
  /** The option fields as typed. */
  options: readonly string[];
  multiple: boolean;
  anonymous: boolean;
}

interface Voter {
  id: number;
  name: string;
}

type MyVotes = { my_votes?: readonly number[] | null };

const votesOf = (poll: MyVotes): readonly number[] => poll.my_votes ?? [];

/** The votes that a tap on an option leads to. A tap on the only vote takes it back. */
export function nextSelection(poll: Pick<ChatPoll, 'multiple'> & MyVotes, option: number): number[] {
  const mine = votesOf(poll);
  if (poll.multiple) return mine.includes(option) ? mine.filter((id) => id !== option) : [...mine, option];
  return mine.length === 1 && mine[0] === option ? [] : [option];
}

/** The poll as it looks once the user's votes are these. */
export function applyVote(poll: ChatPoll, selection: readonly number[], me: Voter): ChatPoll {
  const before = new Set(votesOf(poll));
  const after = new Set(selection);
  const voted = Number(after.size > 0) - Number(before.size > 0);

  const change = (option: ChatPollOption): ChatPollOption => {
    const chosen = after.has(option.id);
    if (chosen === before.has(option.id)) return option;
    const others = option.voters.filter(({ id }) => id !== me.id);
    const voters = chosen ? [...others, { id: me.id, name: me.name }] : others;
    return {
      ...option,
      votes: Math.max(0, option.votes + (chosen ? 1 : -1)),
      me: chosen,
      voters: poll.anonymous ? [] : voters,
    };
  };

  return {
    ...poll,
    options: poll.options.map(change),
    total_voters: Math.max(0, poll.total_voters + voted),
    my_votes: [...after],
  };
}

/** An option's share in whole percent: of the people in a multiple-choice poll, else of the votes. */
export function optionPercent(poll: Pick<ChatPoll, 'multiple' | 'total_voters' | 'options'>, votes: number): number {
  const all = poll.multiple ? poll.total_voters : poll.options.reduce((sum, option) => sum + option.votes, 0);
  return all > 0 ? Math.round((votes / all) * 100) : 0;
}

/** Ids of the options in the lead; a tie has several, a poll without votes none. */
export function leadingOptions(poll: Pick<ChatPoll, 'options'>): number[] {
  const most = Math.max(0, ...poll.options.map(({ votes }) => votes));
  return most === 0 ? [] : poll.options.filter(({ votes }) => votes === most).map(({ id }) => id);
}

export const showResults = (poll: Pick<ChatPoll, 'closed' | 'can_vote'> & MyVotes): boolean =>
  votesOf(poll).length > 0 || poll.closed || poll.can_vote === false;

export const cleanOptions = (fields: readonly string[]): string[] =>
  fields.map((field) => field.trim().replace(/\s+/g, ' ')).filter(Boolean);

/** What keeps the form from being sent, or null. */
export function validatePoll(
  form: Pick<PollForm, 'question' | 'options'>,
  limits: PollLimits = DEFAULT_POLL_LIMITS,
): string | null {
  const question = form.question.trim();
  const options = cleanOptions(form.options);
  if (!question) return 'Anket sorusunu yazın.';
  if (question.length > limits.question_max) return `Soru en fazla ${limits.question_max} karakter olabilir.`;
  if (options.length < limits.options_min) return `En az ${limits.options_min} seçenek gerekli.`;
  if (options.length > limits.options_max) return `En fazla ${limits.options_max} seçenek eklenebilir.`;
  if (options.some(({ length }) => length > limits.option_max)) {
    return `Bir seçenek en fazla ${limits.option_max} karakter olabilir.`;
  }
  if (new Set(options.map(trLower)).size < options.length) return 'Aynı seçenek iki kez yazılmış.';
  return null;
}

/** Keeps one empty field at the end to type the next option into, and drops those emptied in the middle. */
export function normalizeOptionFields(fields: readonly string[], max: number): string[] {
  const isFilled = (field: string | undefined) => Boolean(field?.trim());
  const kept = fields.slice(0, -1).filter((field, index) => index === 0 || isFilled(field));
  kept.push(fields.at(-1) ?? '');
  while (kept.length < 2) kept.push('');
  if (isFilled(kept.at(-1)) && kept.length < max) kept.push('');
  return kept.slice(0, max);
}

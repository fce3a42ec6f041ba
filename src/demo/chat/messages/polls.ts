/*
 * Creates polls, takes votes and closes polls, each poll living on the message that carries it. A
 * new poll also starts a timer by which another member votes. Voting, closing and that timer all
 * put a new poll object on the message and raise the version, so code that runs later has to read
 * the poll from the message again.
 */
import { ApiError } from '@/api/errors';
import type { ChatPoll, Message, PollInput } from '@/api/records/chat';
import { applyVote } from '@/chat/engine/messages/pollRules';
import { invalid, isoTime, notFound } from '../../answering';
import { MOCK_ME_ID } from '../../people/demoPeople';
import { forbidden, msg } from '../chatBuilders';
import type { MockPro } from '../MockPro';

const MEMBER_VOTES_AFTER_MS = 4000;

type PollMessage = Message & { poll: ChatPoll };

export function createPoll(pro: MockPro, conversationId: number, input: PollInput): Message {
  const { s } = pro;
  // A repeated client_uuid returns the message made the first time, before any validation and
  // before ids are used up.
  const earlier = s.sentAs(conversationId, input.client_uuid);
  if (earlier) return earlier;
  const question = input.question.trim();
  // Blank options fall away before they are counted: '8', '  ' and '9' make two options, which is
  // just enough.
  const options = input.options.map((option) => option.trim()).filter(Boolean);
  if (!question || options.length < 2) throw invalid('Soru ve en az 2 seçenek gerekli.');
  s.find(conversationId);

  const poll: ChatPoll = {
    id: pro.nextPoll,
    question,
    multiple: input.multiple,
    anonymous: input.anonymous,
    closed: false,
    closed_at: null,
    can_close: true,
    can_vote: true,
    total_voters: 0,
    my_votes: [],
    options: options.map((text, i) => ({ id: pro.nextOpt + i, text, votes: 0, me: false, voters: [] })),
  };
  pro.nextPoll += 1;
  // Moves past the ids given out above: two options starting at 500 take 500 and 501, and the next
  // poll starts at 502.
  pro.nextOpt += options.length;
  const message = msg(s.takeId(), conversationId, MOCK_ME_ID, pro.meName(), null, 0, {
    type: 'poll',
    client_uuid: input.client_uuid || null,
    delivery: 'sent',
    silent: input.silent === true,
    poll,
  });
  s.push(conversationId, message);
  s.later(MEMBER_VOTES_AFTER_MS, () => memberVotes(pro, conversationId, message));
  return message;
}

/** Somebody is always quick to answer, so that a new poll comes alive. */
function memberVotes({ s }: MockPro, conversationId: number, message: Message): void {
  const { poll } = message;
  const members = s.convs.find(({ id }) => id === conversationId)?.detail.members;
  const member = members?.find(({ id }) => id !== MOCK_ME_ID);
  if (!member || !poll || poll.closed) return;
  const voter = { id: member.id, name: member.name };
  const [first, ...others] = poll.options;
  // In an anonymous poll the vote counts, but the list of voters stays as it was.
  const voters = poll.anonymous ? first!.voters : [...first!.voters, voter];
  message.poll = {
    ...poll,
    total_voters: poll.total_voters + 1,
    options: [{ ...first!, votes: first!.votes + 1, voters }, ...others],
  };
  s.version += 1;
}

function findPoll({ s }: MockPro, conversationId: number, pollId: number): PollMessage {
  const found = s.messagesOf(conversationId).find(({ poll }) => poll?.id === pollId);
  if (!found) throw notFound('Anket bulunamadı.');
  return found as PollMessage;
}

export function vote(pro: MockPro, conversationId: number, pollId: number, optionIds: readonly number[]): Message {
  const message = findPoll(pro, conversationId, pollId);
  const { poll } = message;
  if (poll.closed) throw new ApiError('Anket kapandı.', 409, 'conflict');
  if (!poll.multiple && optionIds.length > 1) throw invalid('Bu ankette tek seçenek seçilebilir.');
  // An empty list passes this check and the one above, which is how a vote is taken back.
  if (!optionIds.every((id) => poll.options.some((option) => option.id === id))) throw invalid('Geçersiz seçenek.');
  message.poll = applyVote(poll, optionIds, { id: MOCK_ME_ID, name: pro.meName() });
  pro.s.version += 1;
  return message;
}

export function closePoll(pro: MockPro, conversationId: number, pollId: number): Message {
  const message = findPoll(pro, conversationId, pollId);
  if (!message.poll.can_close) throw forbidden('Bu anketi kapatma yetkiniz yok.');
  // The closed flag is what stops both vote and the timed vote of a member; can_vote changes along
  // with it.
  message.poll = { ...message.poll, closed: true, closed_at: isoTime(), can_vote: false };
  pro.s.version += 1;
  return message;
}

import { ApiError } from '@/api/errors';
import type { SpaceMessage, SpaceMessageInput, SpacesApi } from '@/api/records/spaces';
import { toggleReaction } from '@/chat/engine/messages/reactionRules';
import { invalid, notFound } from '../answering';
import { newPoll, nextVote } from './roomRules';
import type { SpaceWorld } from './SpaceWorld';
import { emptyPhoto, spaceMe } from './spaceSeeds';

const found = (message: SpaceMessage | undefined): SpaceMessage => {
  if (!message) throw notFound('Bulunamadı.');
  return message;
};

function partsOf({ kind, options, at }: SpaceMessageInput): Partial<SpaceMessage> {
  if (kind === 'poll' && options) return { kind, poll: newPoll(options) };
  return kind === 'board' ? { kind, at } : {};
}

function voteInPoll(message: SpaceMessage, option: number): void {
  const poll = message.poll!;
  if (!poll.options[option]) throw invalid('Böyle bir seçenek yok.');
  const next = nextVote(poll.my_vote, option);
  if (poll.my_vote !== null) poll.options[poll.my_vote]!.votes -= 1;
  if (next !== null) poll.options[next]!.votes += 1;
  poll.my_vote = next;
  poll.total = poll.options.reduce((sum, { votes }) => sum + votes, 0);
}

function voteForClip(message: SpaceMessage): void {
  message.voted = !message.voted;
  message.votes_count += message.voted ? 1 : -1;
}

export function messageOperations(world: SpaceWorld) {
  const add = (room: number, body: string | null, more: Partial<SpaceMessage>) => {
    const message = world.newMessage(room, spaceMe(), body, 0, more);
    world.messages.push(message);
    return { message };
  };

  return {
    post: (room, input) =>
      world.answer(250, () => {
        if (world.rooms.find(({ id }) => id === room)?.post_role) {
          throw new ApiError('Bu odaya yalnızca yetkili roller yazabilir.', 403, 'forbidden');
        }
        const body = input.body.trim();
        if (!body) throw invalid('Boş mesaj gönderilemez.');
        const parent_id = input.parent_id ?? null;
        const root = world.messages.find(({ id }) => id === parent_id);
        if (root) root.replies_count += 1;
        const answer = add(room, body, { parent_id, ...partsOf(input) });
        world.heard(body);
        return answer;
      }),
    postPhoto: (room, _file, caption) =>
      world.answer(500, () => add(room, caption || 'Fotoğraf', { kind: 'clip', media: emptyPhoto('#f59e0b') })),
    postVoice: (room, { duration_ms, waveform = null, parent_id = null }) =>
      world.answer(300, () => add(room, null, { kind: 'voice', parent_id, voice: { url: '', duration_ms, waveform } })),
    postVideo: (room, { duration_ms, width = null, height = null }, caption = '') =>
      world.answer(600, () => add(room, caption, { kind: 'clip', video: { url: '', duration_ms, width, height } })),

    deleteMessage: async (id) => {
      world.messages = world.messages.filter((message) => message.id !== id);
    },
    vote: (id, option = null) =>
      world.answer(0, () => {
        const message = found([...world.messages, ...world.polls].find((one) => one.id === id));
        if (message.poll && option !== null) voteInPoll(message, option);
        else voteForClip(message);
        return { message };
      }),
    react: (id, emoji) =>
      world.answer(0, () => {
        const message = found(world.messages.find((one) => one.id === id));
        message.reactions = toggleReaction(message.reactions, emoji);
        return { message };
      }),
    report: async () => {},
  } satisfies Partial<SpacesApi>;
}

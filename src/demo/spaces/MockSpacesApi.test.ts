/*
 * Checks the demo's spaces: messages, rooms, galleries, threads, polls, reactions, events and
 * bots. Before each test the module is loaded afresh, so the ids and counts expected here come
 * from the seeds plus what the test itself has done. Within a test the calls act on one shared
 * state, so their order matters and each expectation builds on the steps before it.
 */
import { inDemo, startDemo } from '@test/demo';
import type { RoomQuery, SpaceMessage, SpacesApi } from '@/api/records/spaces';
import { MOCK_ME_ID } from '../people/demoPeople';
import { PERSONAL } from '../personas';

let spaces: SpacesApi;
beforeEach(() => {
  startDemo();
  // Ids are counted once for each run of the app.
  jest.isolateModules(() => {
    // A plain import would keep one module, and its counter, for all tests. Loading it inside
    // isolateModules starts the counter again, so the first new id is 911 each time.
    const { MockSpacesApi } = require('./MockSpacesApi') as typeof import('./MockSpacesApi');
    spaces = new MockSpacesApi();
  });
});

const photo = { uri: 'file:///a.jpg', name: 'a.jpg', type: 'image/jpeg' };
const view = (room: number, query?: RoomQuery) => inDemo(spaces.room(room, query));
/**
 * Keeps just the ids, in the order of the answer, so that a test can check order and selection at
 * once.
 */
const shown = async (room: number, query?: RoomQuery) => (await view(room, query)).messages.map(({ id }) => id);
const post = (room: number, body: string, more = {}) => inDemo(spaces.post(room, { body, ...more }));

// One counter serves all three kinds: the message takes 911, the room 912 and the event 913.
// Swapping the calls would swap the ids.
test('messages, rooms and events are numbered alike', async () => {
  const { message } = await post(11, '  Geliyorum ');
  expect(message).toMatchObject({ id: 911, body: 'Geliyorum', mine: true, can_delete: true });
  expect(message.user).toMatchObject({ id: MOCK_ME_ID, name: PERSONAL.name });
  expect((await inDemo(spaces.createRoom(1, { name: 'Yeni' }))).room).toMatchObject({ id: 912, format: 'chat' });
  const { event } = await inDemo(spaces.createEvent(1, { title: 'Kahvaltı', starts_at: '2030-01-01T08:00:00Z' }));
  expect(event).toMatchObject({ id: 913, title: 'Kahvaltı', ends_at: null, going_count: 0, going: [] });
});

// Room 10 comes last, so the list is not sorted by id. Room 14 goes because it is deleted, and
// room 15 because it is now kept for a role.
test('the room list keeps its order, and hides rooms that are kept for a role', async () => {
  const listed = async () => (await inDemo(spaces.rooms(1))).rooms.map(({ id }) => id);
  expect(await listed()).toEqual([11, 12, 13, 14, 15, 16, 10]);
  await inDemo(spaces.updateRoom(15, { role_only: 'mod' }));
  await inDemo(spaces.deleteRoom(14));
  expect(await listed()).toEqual([11, 12, 13, 16, 10]);
  await expect(view(14)).rejects.toMatchObject({ status: 404, message: 'Oda bulunamadı.' });
});

// 'mine' narrows the list to the user's own pictures as well, so it is empty until one is posted.
// The vote on 906 is taken back rather than added, which leaves 151.
test('a gallery comes in the order asked for', async () => {
  expect(await shown(12)).toEqual([905, 906, 907, 908]);
  expect(await shown(12, { sort: 'new' })).toEqual([908, 907, 906, 905]);
  expect(await shown(12, { sort: 'mine' })).toEqual([]);
  const { message } = await inDemo(spaces.postPhoto(12, photo));
  expect(message).toMatchObject({ body: 'Fotoğraf', kind: 'clip' });
  expect(await shown(12, { sort: 'mine' })).toEqual([message.id]);
  expect((await inDemo(spaces.vote(906))).message).toMatchObject({ voted: false, votes_count: 151 });
});

// The first message starts with a count of 12 although no replies are stored, so a reply must add
// one to that count instead of counting the thread. Replies also stay out of the room's own list,
// and 'after' leaves out the message it names.
test('a thread holds its replies, and its first message counts them', async () => {
  expect(await view(11, { parent: 902 })).toMatchObject({ parent: { replies_count: 12 }, messages: [] });
  const { message } = await post(11, 'Ben varım', { parent_id: 902 });
  expect(await view(11, { parent: 902 })).toMatchObject({ parent: { replies_count: 13 }, messages: [message] });
  expect(await shown(11)).toEqual([902, 903, 904]);
  expect(await shown(11, { after: 903 })).toEqual([904]);
});

// Room 13 answers 403 even to an empty text, so the right to post is checked before the text. In
// room 11, where posting is allowed, blanks alone give 422.
test.each([
  [10, 'Merhaba', 403],
  [13, '', 403],
  [11, '  ', 422],
])('room %i does not take "%s"', async (room, body, status) => {
  await expect(post(room, body)).rejects.toMatchObject({ status });
});

// The poll starts at 128 and 84. Voting for option 0 gives 129 and 84; moving to option 1 gives
// 128 and 85 with the total still 213; the same option again brings back 128 and 84, total 212.
test('a poll: the vote moves, and the same option again takes it back', async () => {
  const vote = async (id: number, option: number) => {
    const { poll } = (await inDemo(spaces.vote(id, option))).message;
    return [poll?.options.map(({ votes }) => votes), poll?.my_vote, poll?.total];
  };
  expect(await vote(1, 0)).toEqual([[129, 84], 0, 213]);
  expect(await vote(1, 1)).toEqual([[128, 85], 1, 213]);
  // There are two options, numbered from 0, so 2 is out of range. The refused vote must leave the
  // earlier one in place, which the next line relies on.
  await expect(vote(1, 2)).rejects.toMatchObject({ status: 422 });
  expect(await vote(1, 1)).toEqual([[128, 84], null, 212]);
});

// Without a widget the room shows poll 1; a widget's message_id puts the new poll in its place,
// not beside it.
test('a poll of the room can be pinned in place of the first one', async () => {
  expect((await view(11)).polls).toMatchObject([{ id: 1 }]);
  const { message } = await post(11, 'Saat kaçta?', { kind: 'poll', options: ['8', '9'] });
  await inDemo(spaces.updateRoom(11, { widgets: [{ type: 'poll', title: 'Anket', message_id: message.id }] }));
  expect((await view(11)).polls).toEqual([message]);
});

// The user already counts among those with 🔥 on 902, so reacting takes that back. A new emoji
// starts at 1, and its entry disappears when the count returns to 0 instead of staying with a
// zero.
test('reactions count the user in and out', async () => {
  const react = async (id: number, emoji: string) => (await inDemo(spaces.react(id, emoji))).message.reactions;
  expect((await react(902, '🔥'))[0]).toEqual({ e: '🔥', n: 33, me: false });
  expect(await react(904, '😂')).toEqual([{ e: '😂', n: 9, me: true }]);
  expect(await react(903, '🎮')).toEqual([{ e: '🎮', n: 1, me: true }]);
  expect(await react(903, '🎮')).toEqual([]);
  // Id 1 is the poll that can be voted on, but it takes no reactions.
  await expect(react(1, '🎮')).rejects.toMatchObject({ status: 404 });
});

// Each answer first leaves the old count: 'maybe' gives 7, 'no' brings it back to 6 and has no
// count of its own, and 'going' raises 13 to 14.
test('an answer to the event replaces the one before', async () => {
  const answer = async (status: 'going' | 'maybe' | 'no') => {
    const { going_count, maybe_count, my_rsvp } = (await inDemo(spaces.rsvp(31, status))).event;
    return [going_count, maybe_count, my_rsvp];
  };
  expect(await answer('maybe')).toEqual([13, 7, 'maybe']);
  expect(await answer('no')).toEqual([13, 6, 'no']);
  expect(await answer('going')).toEqual([14, 6, 'going']);
});

test('a new space needs a name, and is its maker’s own', async () => {
  // The name is trimmed before its length is checked: ' ab ' has four characters but counts as two
  // and is refused, while ' abc ' passes with three.
  await expect(inDemo(spaces.create(' ab ', 'gaming'))).rejects.toMatchObject({ status: 422 });
  const { space, hot } = await inDemo(spaces.create(' abc ', 'gaming'));
  expect(space).toMatchObject({ name: 'abc', template: 'gaming', role: 'owner', can_manage: true, members_count: 1 });
  expect(hot).toEqual([]);
  expect((await inDemo(spaces.list())).spaces).toHaveLength(1);
});

test('an own bot is kept as it was last saved', async () => {
  const { flow } = await inDemo(spaces.draftBot(1, 'Selam versin'));
  const { bot } = await inDemo(spaces.saveBot(1, { ...flow, name: '', prompt: 'Selam', status: 'active' }));
  // An empty name is replaced with a default on saving, so the list has something to show.
  expect(bot).toMatchObject({ name: 'Yeni bot', status: 'active' });
  await inDemo(spaces.updateBot(bot.id, { ...bot, name: 'Karşılayan' }));
  expect((await inDemo(spaces.bot(bot.id))).bot).toEqual({ ...bot, name: 'Karşılayan' });
  // The trial run answers in words: the trigger comes first, then the steps in their order.
  expect((await inDemo(spaces.testBot(1, bot))).lines).toEqual([
    'Biri topluluğa katıldığında',
    'Mesaj gönder',
    'Rol ver',
    '3 gün bekle',
    'Hiç mesaj yazmadıysa',
  ]);
  await inDemo(spaces.removeBot(bot.id));
  await expect(inDemo(spaces.bot(bot.id))).rejects.toMatchObject({ status: 404 });
  const installed = (await inDemo(spaces.installBot(1, 'skor'))).bots[0];
  expect(installed).toMatchObject({ installed: true, bot_id: 900, spaces_count: 1 });
});

test('an own bot answers to its word', async () => {
  const flow = {
    name: 'Yardımcı',
    prompt: '',
    status: 'active' as const,
    trigger: { type: 'keyword' as const, word: 'yardım' },
  };
  const steps = [{ type: 'message' as const, room_id: 11, text: 'Geliyorum!' }];
  await inDemo(spaces.saveBot(1, { ...flow, steps }));
  await post(11, 'Selam');
  // The word is found inside a sentence and in capitals. Turkish lower-casing is needed for this,
  // since the plain kind turns 'YARDIM' into 'yardim' with a dotted i, which does not match
  // 'yardım'.
  const { message } = await post(11, 'YARDIM eder misiniz?');
  // Ids grow, so this keeps what came after the question. The comparison also checks the length,
  // so the bot must answer exactly once.
  const after = (await view(11)).messages.filter(({ id }) => id > message.id);
  expect(after).toMatchObject([{ body: 'Geliyorum!', bot: 'Yardımcı', user: null }]);
});

test('whoever changes an answer does not change the space', async () => {
  // Kept as text, because an object could be changed along with the answer and the comparison
  // would then prove nothing.
  const before = JSON.stringify(await view(11));
  const answer = await view(11);
  answer.room.name = 'Başka';
  answer.messages[0]!.reactions.length = 0;
  answer.messages.push({} as SpaceMessage);
  expect(JSON.stringify(await view(11))).toBe(before);

  // A screen that holds the older answer must not see the newer one in it.
  const { message } = await inDemo(spaces.react(903, '🎮'));
  await inDemo(spaces.react(903, '🏆'));
  // 903 has two reactions by now; an answer sharing the stored list would show 2 here.
  expect(message.reactions).toHaveLength(1);
});

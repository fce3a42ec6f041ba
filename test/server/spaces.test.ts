/** @jest-environment node */
import { RealApi } from '@/api/realApi';
import { TestServer } from './testServer';
import type { Account } from './world';

/**
 * Both are replaced before each test. The helpers below read them when called, so they work only
 * inside a test, never while the file loads.
 */
let server: TestServer;
let space: number;

// A new server for each test, since all its state is in memory: votes, bans or roles from one test
// cannot leak into the next.
beforeEach(async () => {
  server = new TestServer();
  await server.listen();
  space = server.space.id;
});
afterEach(() => server.close());

/**
 * A client for one person, with a session of its own. It spreads the space calls flat and adds two
 * call methods and three helpers, so a test reads as people acting in turn.
 */
function phoneOf(account: Account) {
  const token = server.signIn(account);
  // These two are taken off the RealApi object and later called on the returned one, so they
  // cannot count on `this` being the RealApi.
  const { spaces, groupCallJoin, groupCallLeave } = new RealApi({
    server: server.url,
    appVersion: '2.0.0',
    getToken: () => token,
  });
  return {
    ...spaces,
    groupCallJoin,
    groupCallLeave,
    // Asks the server again at each call, so counts such as `new_count` are current. A room hidden
    // from this person is simply not in the list, hence the error names who was looking.
    async roomNamed(name: string) {
      const room = (await spaces.rooms(space)).rooms.find((one) => one.name === name);
      if (!room) throw new Error(`${account.name} sees no room "${name}"`);
      return room;
    },
    // Posts a multipart form directly. The name of the field also picks the type: 'photo' is sent
    // as image/png, 'video' as video/mp4 and 'audio' as audio/mp4. The other fields are pairs and
    // not an object because a name may repeat, as `waveform[]` does.
    async sendFile(room: number, field: string, fields: [string, string][] = []) {
      const form = new FormData();
      form.append(field, new File(['içerik'], 'a.bin', { type: field === 'photo' ? 'image/png' : `${field}/mp4` }));
      for (const [name, value] of fields) form.append(name, value);
      // No Content-Type here: fetch has to write it itself, with the boundary of the form.
      const headers = { Authorization: `Bearer ${token}` };
      const address = `${server.url}/api/mobile/v1/community/spaces/rooms/${room}/messages`;
      const { message } = await (await fetch(address, { method: 'POST', headers, body: form })).json();
      return message;
    },
    // Takes a path below the API's prefix, as `media.feed` gives it, and needs the token like any
    // other call.
    async fileAt(path: string) {
      const headers = { Authorization: `Bearer ${token}` };
      return (await fetch(`${server.url}/api/mobile/v1${path}`, { headers })).text();
    },
  };
}

/**
 * A function because the people exist only once `beforeEach` has run. Ayşe has the lowest role,
 * Mert is a mod, Deniz owns the space and Ece is not in it.
 */
const everybody = () => {
  const { ayse, mert, deniz, ece } = server.people;
  return { member: phoneOf(ayse), mod: phoneOf(mert), owner: phoneOf(deniz), guest: phoneOf(ece) };
};

test('what one writes the others read, with their own rights to it', async () => {
  const { member, mod, owner } = everybody();
  const { id } = await owner.roomNamed('Sohbet');
  const { message } = await owner.post(id, { body: 'Hoş geldiniz' });
  expect(message).toMatchObject({ mine: true, can_delete: true, role: 'owner' });
  expect((await member.room(id)).messages).toMatchObject([{ mine: false, can_delete: false, role: 'owner' }]);
  // Mert did not write it either; his right to delete comes from his role.
  expect((await mod.room(id)).messages).toMatchObject([{ mine: false, can_delete: true }]);

  expect((await member.roomNamed('Sohbet')).new_count).toBe(1);
  await member.read(id, message.id);
  // Reading up to an older id must not move the mark back, or the message would count as new
  // again.
  await member.read(id, 0);
  expect((await member.roomNamed('Sohbet')).new_count).toBe(0);
  // Marks are kept per person: what Ayşe has read stays new for Mert.
  expect((await mod.roomNamed('Sohbet')).new_count).toBe(1);

  const reply = (await member.post(id, { body: 'Selam', parent_id: message.id })).message;
  // The reply does not stand beside its parent in the room; it shows only in `replies_count` and
  // when the thread is asked for.
  expect((await owner.room(id)).messages).toMatchObject([{ id: message.id, replies_count: 1 }]);
  expect(await owner.room(id, { parent: message.id, after: message.id })).toMatchObject({
    messages: [{ id: reply.id }],
  });
  await expect(member.deleteMessage(message.id)).rejects.toMatchObject({ status: 403 });
  await mod.deleteMessage(message.id);
  // Empty although a reply had been written: it must not surface once its parent is gone.
  expect((await owner.room(id)).messages).toEqual([]);
});

test('a room can be kept for a role, for writing or altogether', async () => {
  const { member, mod, guest } = everybody();
  // `Spaces.create` gives this room the post role 'mod', so Ayşe can read it but not write.
  const news = await member.roomNamed('Duyurular');
  expect((await member.room(news.id)).room).toMatchObject({ can_post: false, can_manage: false });
  await expect(member.post(news.id, { body: 'Selam' })).rejects.toMatchObject({ status: 403 });
  await mod.post(news.id, { body: 'Bu akşam buluşuyoruz' });

  await expect(member.updateRoom(news.id, { role_only: 'mod' })).rejects.toMatchObject({ status: 403 });
  await mod.updateRoom(news.id, { role_only: 'supporter' });
  // 404 and not 403: a room kept for a higher role looks to her as if it did not exist.
  await expect(member.room(news.id)).rejects.toMatchObject({ status: 404 });
  await mod.setRole(space, server.people.ayse.id, 'supporter');
  // Supporter is exactly the role needed, so the room opens. One message, as her refused post left
  // nothing behind.
  expect((await member.room(news.id)).messages).toHaveLength(1);
  // A mod's rights end at the owner.
  await expect(mod.setRole(space, server.people.deniz.id, 'member')).rejects.toMatchObject({ status: 403 });
  await expect(guest.home(space)).rejects.toMatchObject({ status: 404 });
});

test('votes and reactions count each person once', async () => {
  const { member, mod, owner } = everybody();
  const { id } = await owner.roomNamed('Sohbet');
  const poll = (await owner.post(id, { body: 'Ne yiyelim?', kind: 'poll', options: ['Pide', 'Çorba'] })).message.id;
  await member.vote(poll, 0);
  await mod.vote(poll, 0);
  // Ayşe's second vote moves her from option 0 to option 1, so two people still make a total of 2.
  expect((await member.vote(poll, 1)).message.poll).toMatchObject({ my_vote: 1, total: 2 });
  // Mert votes for option 0 a second time, which takes his vote back and leaves only Ayşe's.
  expect((await mod.vote(poll, 0)).message.poll).toMatchObject({ my_vote: null, total: 1 });
  // Two options have the indexes 0 and 1, so 2 is out of range.
  await expect(mod.vote(poll, 2)).rejects.toMatchObject({ status: 422 });

  await member.react(poll, '🔥');
  // The same emoji from two people is one entry with n 2. Mert's second tap on the next line
  // removes his own, hence n 1 and `me` false.
  expect((await mod.react(poll, '🔥')).message.reactions).toEqual([{ e: '🔥', n: 2, me: true }]);
  expect((await mod.react(poll, '🔥')).message.reactions).toEqual([{ e: '🔥', n: 1, me: false }]);

  // A poll pinned as a widget comes along with the room, also for those who did not pin it.
  await mod.updateRoom(id, { widgets: [{ type: 'poll', title: 'Anket', message_id: poll }] });
  expect((await member.room(id)).polls).toMatchObject([{ id: poll }]);
});

test('photos, videos and voice messages come back as they were sent', async () => {
  const { member, mod } = everybody();
  const gallery = (await member.roomNamed('Klipler')).id;
  const photo = await member.sendFile(gallery, 'photo', [['body', 'Gün batımı']]);
  const video = await mod.sendFile(gallery, 'video', [
    ['duration_ms', '4000'],
    ['width', '720'],
    ['height', '1280'],
  ]);
  expect(await member.fileAt(photo.media.feed)).toBe('içerik');
  // The form carried strings; they have to come back as numbers.
  expect(video.video).toMatchObject({ duration_ms: 4000, width: 720, height: 1280 });
  // A clip takes a vote without an option. This one puts the older photo before the video in
  // 'top', while 'new' goes by time alone.
  await member.vote(photo.id);
  const order = async (sort: 'top' | 'new' | 'mine') =>
    (await mod.room(gallery, { sort })).messages.map(({ id }) => id);
  expect(await order('top')).toEqual([photo.id, video.id]);
  expect(await order('new')).toEqual([video.id, photo.id]);
  expect(await order('mine')).toEqual([video.id]);

  // 0 and 255 are sent on purpose: a zero in the waveform must not get lost as an empty value.
  const voice = await member.sendFile((await member.roomNamed('Sohbet')).id, 'audio', [
    ['duration_ms', '1500'],
    ['waveform[]', '0'],
    ['waveform[]', '255'],
  ]);
  expect(voice).toMatchObject({ kind: 'voice', voice: { duration_ms: 1500, waveform: [0, 255] } });
});

test('an invitation leads in, and a bot greets; who was sent away does not come back', async () => {
  const { member, mod, guest } = everybody();
  const { ece } = server.people;
  const { id } = await mod.roomNamed('Sohbet');
  const { flow, rooms } = await mod.draftBot(space, 'Gelene selam versin');
  // The gallery is not offered as a room for the bot to write in.
  expect(rooms).not.toContainEqual(expect.objectContaining({ name: 'Klipler' }));
  // Swaps the first step of the draft for a message with a known room and text and keeps the rest.
  // `as const` holds the type at 'message', which the union of steps needs.
  const steps = [{ type: 'message' as const, room_id: id, text: 'Selam {isim}!' }, ...flow.steps.slice(1)];
  // Only bots with the status 'active' run.
  await mod.saveBot(space, { ...flow, steps, prompt: '', status: 'active' });

  const { code } = await member.invite(space);
  // Four members: Deniz, Ayşe, Mert and Zeynep. Someone outside sees the count but not the id of
  // the space.
  expect(await guest.invitePreview(code)).toMatchObject({ member: false, space_id: null, space: { members_count: 4 } });
  expect((await guest.join(code)).space).toMatchObject({ id: space, role: 'supporter', members_count: 5 });
  // `{isim}` becomes the first word of 'Ece Şahin'. A bot's message has no user.
  expect((await guest.room(id)).messages).toMatchObject([{ body: 'Selam Ece!', bot: 'Karşılama botu', user: null }]);
  expect(await guest.invitePreview(code)).toMatchObject({ member: true, space_id: space });

  await expect(member.ban(space, ece.id)).rejects.toMatchObject({ status: 403 });
  await mod.ban(space, ece.id);
  await expect(guest.room(id)).rejects.toMatchObject({ status: 404 });
  // The code has not run out; she is refused because she is on the banned list.
  await expect(guest.join(code)).rejects.toMatchObject({ status: 404 });
});

test('who talks in a voice room is seen from outside, by those who may enter', async () => {
  const { member, mod, guest } = everybody();
  const { id, voice } = await member.roomNamed('Yayın sonrası');
  expect(voice).toBeUndefined();
  // The call of a room goes by the negative of the room's id.
  await member.groupCallJoin(-id, 'audio');
  const { call, participants } = await mod.groupCallJoin(-id, 'audio');
  expect(participants).toHaveLength(2);
  await member.groupCallLeave(call.id);
  // Two joined and one left, so Mert remains. Ayşe sees him though she is no longer in the call;
  // the room gives the people, the list of rooms just their number.
  expect((await member.room(id)).voice).toMatchObject({ call_id: call.id, people: [{ id: server.people.mert.id }] });
  expect((await member.roomNamed('Yayın sonrası')).voice).toMatchObject({ count: 1 });
  await expect(guest.groupCallJoin(-id, 'audio')).rejects.toMatchObject({ status: 404 });
});

test('an event has so many places; who comes no more makes room', async () => {
  const { member, mod } = everybody();
  const starts_at = new Date(Date.now() + 60_000).toISOString();
  const { id } = (await mod.createEvent(space, { title: 'Yemek', starts_at, capacity: 1 })).event;
  expect((await mod.rsvp(id, 'going')).event).toMatchObject({ going_count: 1, my_rsvp: 'going' });
  // The same answer again takes no second place, and the full event does not refuse the one who
  // already holds it.
  expect((await mod.rsvp(id, 'going')).event.going_count).toBe(1);
  await expect(member.rsvp(id, 'going')).rejects.toMatchObject({ status: 409 });
  // 'maybe' takes no place, so the only one is free for Ayşe.
  await mod.rsvp(id, 'maybe');
  expect((await member.rsvp(id, 'going')).event).toMatchObject({ going_count: 1, maybe_count: 1 });
});

test('who was away is told what happened, until they have read it', async () => {
  const { member, owner } = everybody();
  const { id } = await owner.roomNamed('Sohbet');
  // Joining sets the point from which news counts, and nothing has happened since.
  expect((await member.home(space)).summary).toBeNull();
  for (const body of ['Bir', 'İki']) await owner.post(id, { body });
  const { summary, hot } = await member.home(space);
  // Messages written moments ago still make one day, not zero.
  expect(summary).toEqual({ days: 1, messages: 2, items: ['Sohbet: 2 yeni mesaj'] });
  expect(hot).toMatchObject([{ room_id: id, last: 'Deniz: İki', new_count: 2 }]);
  expect((await member.list()).spaces).toMatchObject([{ id: space, active: true }]);
  await member.summarySeen(space);
  expect((await member.home(space)).summary).toBeNull();
});

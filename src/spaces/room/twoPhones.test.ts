/** @jest-environment node */
import { eventually, startPhone } from '@test/phone';
import { TestServer } from '@test/server/testServer';
import { clientId } from '@/api/ids';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const COUNT = 40;

let server: TestServer;
let room: number;
let ayse: Visitor;
let mert: Visitor;

beforeEach(async () => {
  server = new TestServer();
  await server.listen();
  room = server.spaces.roomsOf(server.space).find(({ name }) => name === 'Sohbet')!.id;
  [ayse, mert] = await Promise.all([visit('ayse'), visit('mert')]);
}, 30_000);

afterEach(async () => {
  ayse.switchOff();
  mert.switchOff();
  await server.close();
});

const loadRoom = () => ({
  ...(require('@/api/apiFactory') as typeof import('@/api/apiFactory')),
  ...(require('./roomSender') as typeof import('./roomSender')),
  ...(require('./roomData') as typeof import('./roomData')),
  ...(require('./messageChanges') as typeof import('./messageChanges')),
});

type Visitor = Awaited<ReturnType<typeof visit>>;

/** Somebody with the room open. */
async function visit(person: 'ayse' | 'mert') {
  const phone = startPhone(server, server.people[person], loadRoom);
  const place = { roomId: room, root: null };
  const refresh = () =>
    phone.queryClient.fetchQuery({ queryKey: phone.keyOf(place), queryFn: () => phone.fetchRoom(place), staleTime: 0 });
  const sender = new phone.RoomSender(place);
  await refresh();
  const held = () => phone.heldRoom(place)!.messages;
  return {
    ...phone,
    place,
    refresh,
    poll: () => phone.fetchNews(place),
    held,
    say: (body: string, key: string = clientId()) => sender.post({ body }, key),
    shown: () => [...held(), ...phone.stillWaiting(held(), sender.store.getState())].map(({ body }) => body),
  };
}

const stored = () => server.spaces.messages.filter(({ roomId }) => roomId === room).map(({ body }) => body);

test('an own message does not hide what others wrote before it', async () => {
  await ayse.say('Selam');
  await mert.refresh();
  await ayse.say('Kahve var mı?');
  await mert.say('Var');
  await eventually(() => expect(mert.shown()).toEqual(['Selam', 'Kahve var mı?', 'Var']));
  await ayse.poll();
  expect(ayse.shown()).toEqual(mert.shown());
});

test('a message is shown once, also when its copy overtakes the answer', async () => {
  await mert.say('Selam');
  await ayse.refresh();
  server.script({ method: 'POST', path: /messages$/, times: 1, delay: 300 });
  const sent = ayse.say('Geliyorum');
  expect(ayse.shown()).toEqual(['Selam', 'Geliyorum']);
  await eventually(() => expect(stored()).toHaveLength(2));
  await ayse.poll();
  expect(ayse.shown()).toEqual(['Selam', 'Geliyorum']);
  await sent;
  expect(ayse.shown()).toEqual(['Selam', 'Geliyorum']);
});

test('a refresh that left before a message came does not take it away', async () => {
  server.script({ method: 'GET', path: /rooms\/\d+$/, times: 1, delay: 300 });
  const refreshed = ayse.refresh();
  await new Promise((wake) => setTimeout(wake, 100));
  await ayse.say('İlk mesaj');
  await refreshed;
  expect(ayse.shown()).toEqual(['İlk mesaj']);
});

test('the same words can be said twice, and a lost answer does not double them', async () => {
  await ayse.say('Tamam');
  server.script({ method: 'POST', path: /messages$/, times: 1, fault: 'lose' });
  await ayse.say('Tamam');
  expect(stored()).toEqual(['Tamam', 'Tamam']);

  // Neither the answer nor the look at the room comes through; the user tries again.
  server.script({ method: 'POST', path: /messages$/, times: 1, fault: 'lose' });
  server.script({ method: 'GET', path: /rooms\/\d+$/, fault: 'refuse' });
  const key = clientId();
  await expect(ayse.say('Tamam', key)).rejects.toThrow();
  server.clearScripts();
  await ayse.say('Tamam', key);
  expect(stored()).toHaveLength(3);
});

test('what waits for its turn is not sent in the name of whoever signs in next', async () => {
  server.script({ method: 'POST', path: /messages$/, times: 1, delay: 400 });
  const [, second] = [ayse.say('Bir'), ayse.say('İki')];
  await eventually(() => expect(stored()).toEqual(['Bir']));
  ayse.useSession.setState({ token: null });
  ayse.useSession.setState({ token: server.signIn(server.people.mert) });
  // Nobody hears of the first one's answer any more: the second's turn would come five seconds later.
  await Promise.race([second, new Promise((wake) => setTimeout(wake, 5500))]);
  expect(stored()).toEqual(['Bir']);
});

test('a reaction whose answer got lost stands, and so does a vote', async () => {
  await mert.say('Selam');
  await ayse.refresh();
  const [message] = ayse.held();
  server.script({ method: 'POST', path: /react$/, times: 1, fault: 'lose' });
  await ayse.react(ayse.place, message!, '🔥');
  expect(ayse.held()[0]).toMatchObject({ reactions: [{ e: '🔥', n: 1, me: true }] });

  await new mert.RoomSender(mert.place).post(
    { body: 'Ne zaman?', kind: 'poll', options: ['Cuma', 'Pazar'] },
    clientId(),
  );
  await ayse.refresh();
  server.script({ method: 'POST', path: /vote$/, times: 1, fault: 'lose' });
  await ayse.vote(ayse.place, ayse.held()[1]!, 1);
  expect(ayse.held()[1]).toMatchObject({ poll: { my_vote: 1, total: 1 } });
});

test('what a browser sends twice by itself happens once', async () => {
  await mert.say('Selam');
  await ayse.refresh();
  const { spaces } = ayse.getApi();
  for (const name of ['post', 'react', 'vote'] as const) {
    const send = spaces[name] as (...input: unknown[]) => Promise<never>;
    let isFirst = true;
    const sendTwice = async (...input: unknown[]) => {
      if (isFirst) await send(...input);
      isFirst = false;
      return send(...input);
    };
    Object.assign(spaces, { [name]: sendTwice });
  }
  await ayse.react(ayse.place, ayse.held()[0]!, '🔥');
  await ayse.vote(ayse.place, ayse.held()[0]!, null);
  expect(ayse.held()[0]).toMatchObject({ reactions: [{ me: true }], voted: true });
  await ayse.say('Tamam');
  await eventually(() => expect(stored()).toEqual(['Selam', 'Tamam']));
  await eventually(() => expect(ayse.shown()).toEqual(['Selam', 'Tamam']));
  await ayse.say('Tamam');
  await ayse.poll();
  expect(stored()).toEqual(['Selam', 'Tamam', 'Tamam']);
});

test('the first word in an empty room comes with the next look', async () => {
  await mert.say('Selam');
  await ayse.poll();
  expect(ayse.shown()).toEqual(['Selam']);
});

test('a thread that somebody has deleted is gone with the next look', async () => {
  await mert.say('Yaz menüsü');
  await ayse.poll();
  const { id } = server.spaces.messages.at(-1)!;
  const thread = { roomId: room, root: id };
  ayse.queryClient.setQueryData(ayse.keyOf(thread), await ayse.fetchRoom(thread));
  await new ayse.RoomSender(thread).post({ body: 'Çorba olsun' }, clientId());
  expect(ayse.heldRoom(thread)).toMatchObject({ parent: { id }, messages: [{ body: 'Çorba olsun' }] });
  await mert.getApi().spaces.deleteMessage(id);
  expect(ayse.shown()).toEqual(['Yaz menüsü']);
  await ayse.fetchNews(thread);
  expect(ayse.heldRoom(thread)?.parent).toBeNull();
  expect(ayse.shown()).toEqual([]);
});

test('over a connection that loses, delays or cuts one answer in five, both end with the same messages', async () => {
  server.script({ path: /./, oneIn: 15, fault: 'lose' });
  server.script({ path: /./, oneIn: 14, fault: 'cut' });
  server.script({ path: /./, oneIn: 13, delay: 400 });

  /** As the user does it: again, until it is there. */
  const insist = async (phone: Visitor, body: string) => {
    const key = clientId();
    for (;;) {
      const isSent = await phone.say(body, key).then(
        () => true,
        () => false,
      );
      if (isSent) return;
    }
  };
  const said = { ayse: [] as string[], mert: [] as string[] };
  const talk = async (phone: Visitor, own: string[], name: string) => {
    for (let i = 0; i < COUNT / 2; i += 1) {
      own.push(`${name} ${i}`);
      await insist(phone, `${name} ${i}`);
    }
  };
  await Promise.all([talk(ayse, said.ayse, 'Ayşe'), talk(mert, said.mert, 'Mert')]);

  server.clearScripts();
  await Promise.all([ayse.poll(), mert.poll()]);
  await eventually(() => expect(ayse.shown()).toEqual(stored()));
  expect(mert.shown()).toEqual(stored());
  expect(stored().filter((body) => body?.startsWith('Ayşe'))).toEqual(said.ayse);
  expect(stored().filter((body) => body?.startsWith('Mert'))).toEqual(said.mert);
}, 60_000);

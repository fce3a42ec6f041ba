import { inDemo, startDemo } from '@test/demo';
import { MockApi } from '../MockApi';
import { CASHIER, CHEF, STRANGER, SUPPLIER, TRAVELLER } from '../personas';

let demo: MockApi;
beforeEach(() => {
  startDemo();
  demo = new MockApi();
});

test('whoever is blocked is shown as blocked everywhere, until the block is lifted', async () => {
  const seen = async () => {
    const { can_post, blocked } = await inDemo(demo.conversation(3));
    const { relation } = await inDemo(demo.person(CHEF.id));
    return [can_post, blocked, relation.blocked, (await inDemo(demo.profile())).blocked.map(({ name }) => name)];
  };
  await demo.block(CHEF.id);
  await demo.block(CHEF.id);
  expect(await seen()).toEqual([false, 'me', 'me', [CHEF.name]]);
  await demo.unblock(CHEF.id);
  expect(await seen()).toEqual([true, null, null, []]);
});

test('a report and a declined request block too, when asked to', async () => {
  const description = 'Sürekli reklam gönderiyor.';
  const report = { target_type: 'user', user_id: CHEF.id, category: 'spam', description } as const;
  await inDemo(demo.createReport(report));
  expect((await inDemo(demo.profile())).blocked).toEqual([]);
  await inDemo(demo.createReport({ ...report, block: true }));
  await inDemo(demo.declineRequest(1, true));
  expect((await inDemo(demo.profile())).blocked).toMatchObject([{ id: CHEF.id }, { name: SUPPLIER.name }]);
});

test('a conversation is the one with the person that was chosen', async () => {
  const open = async (userId: number) => {
    const id = await inDemo(demo.openDirect(userId));
    return [id, (await inDemo(demo.conversation(id))).title];
  };
  expect(await open(CHEF.id)).toEqual([3, CHEF.name]);
  const [first, second] = [await open(CASHIER.id), await open(CASHIER.id)];
  expect(first).toEqual([expect.any(Number), CASHIER.name]);
  expect(second).toEqual(first);
  expect(await inDemo(demo.person(STRANGER.id))).toMatchObject({ name: STRANGER.name, relation: { state: 'none' } });
});

test.each([
  ['the business', 'demo', 1, SUPPLIER],
  ['a private person', 'kisisel', 2, TRAVELLER],
])('%s answers whoever has asked', async (_, login, request, { id, name }) => {
  await inDemo(demo.login(login, 'x', { name: 'Telefon', platform: 'android', app_version: '2.0.0' }));
  const chat = await inDemo(demo.acceptRequest(request));
  expect((await inDemo(demo.requests())).incoming).toEqual([]);
  expect(await inDemo(demo.conversation(chat))).toMatchObject({ title: name, peer_id: id, kind: 'direct_x' });
  expect((await inDemo(demo.messages(chat))).messages).toMatchObject([{ user_id: id, type: 'text' }]);
  await expect(inDemo(demo.acceptRequest(request))).rejects.toMatchObject({ status: 404 });
});

test('a request that was sent is shown until it is taken back', async () => {
  const seen = async () => {
    const { outgoing } = await inDemo(demo.requests());
    const [found] = (await inDemo(demo.searchPeople('pelin'))).results;
    return [outgoing.map(({ user }) => user.name), found!.relation.state];
  };
  const sent = { state: 'requested', request_id: 9 };
  expect(await inDemo(demo.sendRequest(STRANGER.id, 'Merhaba'))).toEqual(sent);
  expect(await inDemo(demo.sendRequest(STRANGER.id, 'Merhaba'))).toEqual(sent);
  expect(await seen()).toEqual([[STRANGER.name], 'requested']);
  await demo.withdrawRequest(9);
  expect(await seen()).toEqual([[], 'none']);
});

test('a group of colleagues has those who were chosen, added and taken out', async () => {
  const group = await inDemo(demo.createGroup('Barista kursu', [CASHIER.id]));
  const seen = async () => {
    const { subtitle, members } = await inDemo(demo.conversation(group));
    return [subtitle, members.map(({ id }) => id)];
  };
  expect(await seen()).toEqual(['2 üye', [12, CASHIER.id]]);
  await inDemo(demo.addMembers(group, [CHEF.id]));
  expect(await seen()).toEqual(['3 üye', [12, CASHIER.id, CHEF.id]]);
  await inDemo(demo.removeMember(group, CASHIER.id));
  expect(await seen()).toEqual(['2 üye', [12, CHEF.id]]);
});

import { inDemo, startDemo } from '@test/demo';
import { MockApi } from '../MockApi';
import { CHEF, SUPPLIER } from '../personas';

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

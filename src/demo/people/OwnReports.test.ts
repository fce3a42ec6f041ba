import { inDemo, startDemo } from '@test/demo';
import type { ReportInput } from '@/api/records/people';
import { MockApi } from '../MockApi';
import { CHEF } from '../personas';

const HOUR = 3_600_000;
const photo = { uri: 'file:///a.jpg', name: 'a.jpg', type: 'image/jpeg' };

let demo: MockApi;
beforeEach(() => {
  startDemo();
  demo = new MockApi();
});

const report = (input: Partial<ReportInput> = {}) =>
  inDemo(
    demo.createReport({
      target_type: 'user',
      user_id: CHEF.id,
      category: 'spam',
      description: 'Sürekli reklam gönderiyor.',
      ...input,
    }),
  );

test.each([
  ['19 letters between blanks', { description: `  ${'a'.repeat(19)}  ` }, 'description', 'en az 20 karakter'],
  ['2001 letters', { description: 'a'.repeat(2001) }, 'description', 'en fazla 2000 karakter'],
  ['six pictures', { images: Array(6).fill(photo) }, 'images', 'En fazla 5 görsel'],
])('a report with %s is refused', async (_name, input, field, message) => {
  await expect(report(input)).rejects.toMatchObject({
    status: 422,
    message: expect.stringContaining(message),
    fields: { [field]: [expect.any(String)] },
  });
  expect((await inDemo(demo.myReports(null))).reports).toHaveLength(1);
});

test('a report is looked at after a while, and the open screens hear of it', async () => {
  const { report: made, merged } = await report({ target_type: 'message', message_ids: [301, 302] });
  expect(merged).toBe(false);
  expect(made).toMatchObject({ id: 101, status: 'received', category_label: 'Spam', messages: 13 });
  expect(made.target).toMatchObject({ id: CHEF.id, name: CHEF.name });

  const { version } = demo.s;
  await jest.advanceTimersByTimeAsync(15_000);
  expect(demo.s.version).toBeGreaterThan(version);
  expect(await inDemo(demo.myReport(101))).toMatchObject({ status: 'reviewing', status_label: 'İnceleniyor' });
  await expect(inDemo(demo.myReport(102))).rejects.toMatchObject({ status: 404 });
});

test('a second report on the same person within a day adds to the first', async () => {
  await report({ images: [photo, photo, photo] });
  const again = await report({ images: [photo, photo, photo], message_ids: Array(30).fill(1), category: 'taciz' });
  expect(again).toMatchObject({ merged: true, report: { id: 101, images: 5, messages: 50, category: 'spam' } });
  expect(await report({ target_type: 'message' })).toMatchObject({ merged: false, report: { id: 102 } });
  await jest.advanceTimersByTimeAsync(24 * HOUR);
  expect(await report()).toMatchObject({ merged: false, report: { id: 103 } });
});

test('ten targets a day; what adds to an open report is not counted', async () => {
  for (let user_id = 1; user_id <= 10; user_id += 1) await report({ user_id });
  await expect(report({ user_id: 11 })).rejects.toMatchObject({ status: 429, code: 'rate_limited' });
  expect(await report({ user_id: 10 })).toMatchObject({ merged: true });
  await jest.advanceTimersByTimeAsync(24 * HOUR);
  expect(await report({ user_id: 11 })).toMatchObject({ merged: false });
});

test('a decided report counts as unseen until the list was looked at', async () => {
  expect(await inDemo(demo.myReports(null))).toMatchObject({ unseen: 1, reports: [{ id: 3, seen: false }] });
  expect(await inDemo(demo.myReports(null))).toMatchObject({ unseen: 0, reports: [{ id: 3, seen: true }] });
});

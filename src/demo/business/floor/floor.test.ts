/*
 * Checks what happens on the floor of the demo business: table calls, staff and tills, campaigns,
 * loyalty members and notification topics. Most tests build a MockBiz at a chosen Istanbul time
 * and ask as callers of different roles, expecting either an answer or a Turkish refusal. Changes
 * stay in the MockBiz of the test, so later expectations build on earlier calls. Time moves only
 * where a test adds to the shared clock variable.
 */
import { cashier, istanbul, kitchen, outside, owner, staff, viewer } from '@test/demoCallers';
import { MockBiz } from '../MockBiz';
import { campaigns, toggleCampaign } from './campaigns';
import { loyaltyCustomer } from './loyalty';
import { notificationSettings, updateNotificationSettings } from './notificationTopics';
import { staffToday } from './staffToday';
import { tableCallAction, tableCalls } from './tableCalls';

/**
 * Kept outside businessAt so that a test can move it after the business has been built; the
 * closure passed to MockBiz reads the new value.
 */
let now: number;
const businessAt = (moment: string) => {
  now = istanbul(moment);
  return new MockBiz(() => now);
};

/**
 * Asking is not neutral: each use counts as a look and may change which calls are stored.
 */
const waiting = (biz: MockBiz, branch: number | null = null) =>
  tableCalls(biz, branch, owner).calls.map(({ id, label }) => [id, label]);

test('guests call while somebody looks, and give up after a quarter of an hour', () => {
  const biz = businessAt('2026-01-02 20:00');
  // The seeded calls come oldest first, with their waiting time in seconds.
  expect(tableCalls(biz, null, owner).calls.map(({ id, waiting_seconds }) => [id, waiting_seconds])).toEqual([
    [90, 144],
    [91, 66],
    [92, 24],
  ]);
  // Tests the edge of the pause between two calls: 40,000 ms is still too early, 40,001 is enough.
  now += 40_000;
  expect(waiting(biz)).toHaveLength(3);
  now += 1;
  expect(tableCalls(biz, 3, owner).calls.at(-1)).toMatchObject({
    id: 93,
    label: 'Masa 4',
    type: 'bill',
    payment: 'cash',
    waiting_seconds: 0,
  });
  // The pause starts again with call 93, so another 40,001 ms bring call 94, this time for branch
  // 4.
  now += 40_001;
  expect(waiting(biz, 4)).toEqual([
    [92, 'Bahçe B2'],
    [94, 'Masa 9'],
  ]);
  // Five are stored, so nobody else calls, though the first ones have gone with this look.
  now += 12 * 60_000;
  // Call 90 has now waited about 944 seconds, more than the 900 of a quarter of an hour; 91 is at
  // about 866.
  expect(waiting(biz).map(([id]) => id)).toEqual([91, 92, 93, 94]);
  // The same question again gives another answer: the look before made room, so call 95 can come.
  expect(waiting(biz).map(([id]) => id)).toEqual([91, 92, 93, 94, 95]);
});

test('a call that is answered is gone, for those of its branch', () => {
  const biz = businessAt('2026-01-02 20:00');
  expect(tableCallAction(biz, 90, cashier).calls.map((call) => call.id)).toEqual([91]);
  expect(tableCallAction(biz, 90, cashier)).toEqual({ ok: true, calls: [] });
  // The cashier may not answer a call of the other branch, and the failed attempt must leave it
  // waiting.
  expect(() => tableCallAction(biz, 92, cashier)).toThrow('Aradığınız kayıt bulunamadı.');
  expect(waiting(biz, 4)).toHaveLength(1);
  expect(() => tableCalls(biz, null, kitchen)).toThrow('Bu işlem için yetkiniz yok.');
});

// In each row the summary's counts and the unmarked add up to the eight who are planned, for
// instance 5 + 1 + 1 + 1 at 16:30. Half past midnight still finds one person at work.
test.each([
  ['2026-01-02 16:30', [7, 8, 12, 14, 20, 21], { present: 5, overtime: 1, partial: 1 }, 1],
  ['2026-01-03 00:30', [22], { present: 1 }, 7],
  ['2026-01-02 05:30', [], {}, 8],
  ['2026-01-31 23:59', [14, 22], { present: 5, overtime: 2, partial: 1 }, 0],
])('who works at %s', (moment, onNow, summary, unmarked) => {
  const { plan, attendance, till } = staffToday(businessAt(moment), null, owner);
  expect(plan?.working.filter((person) => person.on_now).map((person) => person.employee_id)).toEqual(onNow);
  // The numbers of planned and free people hold at any hour; only those at work right now change
  // with the clock.
  expect(plan).toMatchObject({ working_count: 8, off_count: 2, on_now_count: onNow.length });
  expect(attendance).toMatchObject({ summary, unmarked });
  expect(till).toHaveLength(2);
});

test('staff, tills and attendance are shown to those who need them', () => {
  const biz = businessAt('2026-01-02 16:30');
  // A part the caller may not see is missing, not empty, and shows up here as undefined.
  const parts = (caller: typeof owner) => {
    const { plan, attendance, till } = staffToday(biz, null, caller);
    return [plan?.working_count, attendance?.items.length, till?.length];
  };
  expect(parts(viewer)).toEqual([5, undefined, undefined]);
  expect(parts(cashier)).toEqual([undefined, undefined, 1]);
  // Callers who would see none of the three parts are refused instead of getting an empty answer.
  for (const caller of [kitchen, staff]) expect(() => parts(caller)).toThrow('Bu işlem için yetkiniz yok.');
  // 2 January 2026 is a Friday, day 5 when Sunday is 0.
  expect(staffToday(biz, 4, owner)).toMatchObject({ date: '2026-01-02', weekday: 5, now: '16:30', branch: { id: 4 } });
});

test('a campaign that is switched on runs, waits or has ended', () => {
  const biz = businessAt('2028-02-29 23:59');
  // Without a second argument the campaign flips; with one, it is brought to that state.
  const toggle = (id: number, active?: boolean) => {
    const { changed, message, campaign } = toggleCampaign(biz, id, active, owner);
    return [changed, message, campaign.status];
  };
  expect(campaigns(biz, owner).campaigns.map(({ id }) => id)).toEqual([4, 6, 7, 8, 3]);
  expect(toggle(4, true)).toEqual([false, '"Öğle mutlu saati" zaten açık.', 'running']);
  expect(toggle(4)).toEqual([true, '"Öğle mutlu saati" durduruldu.', 'paused']);
  expect(toggle(4, false)).toEqual([false, '"Öğle mutlu saati" zaten durdurulmuş.', 'paused']);
  // Switching on does not make a campaign run: its status can still be ended, or scheduled as for
  // 8 below.
  expect(toggle(3)).toEqual([true, '"Yaz limonatası" açıldı.', 'ended']);
  toggle(8);
  expect(toggle(8)[2]).toBe('scheduled');
  // Campaign 4, now paused, has moved from the front to the end, while 8 was toggled twice and is
  // back where it was.
  expect(campaigns(biz, owner).campaigns.map(({ id }) => id)).toEqual([6, 7, 8, 3, 4]);
  expect(() => toggleCampaign(biz, 9, true, owner)).toThrow('Kampanya bulunamadı.');
  expect(() => campaigns(biz, cashier)).toThrow('Bu işlem için yetkiniz yok.');
});

test('a member is found by phone number', () => {
  // The spaces and the leading 0 do not count; the same number with +90 must find the same member.
  const found = loyaltyCustomer('0532 111 22 38', cashier);
  expect(found).toMatchObject({ phone_masked: '+90 5•• ••• 22 38', customer: { masked: '+90 5•• ••• 22 38' } });
  expect(loyaltyCustomer('+90 532 111 22 38', cashier)).toEqual(found);
  expect(loyaltyCustomer('5321112237', owner)).toEqual({ phone_masked: '+90 5•• ••• 22 37', customer: null });
  // One number is too short with 8 digits, the other too long with 14.
  for (const phone of ['532 111 22', '00905321112238']) {
    expect(() => loyaltyCustomer(phone, owner)).toThrow('Telefon numarası geçersiz. 10 haneli cep numarası yazın.');
  }
  expect(() => loyaltyCustomer('5321112238', kitchen)).toThrow('Bu işlem için yetkiniz yok.');
});

test('notification topics keep their switches and know whom they concern', () => {
  const biz = businessAt('2026-01-31 23:59');
  // Lists only the keys of topics that concern the caller; the answer also holds the others,
  // marked as not available.
  const available = (caller: typeof owner) =>
    notificationSettings(biz, caller).categories.flatMap((topic) => (topic.available ? [topic.key] : []));
  expect(available(owner)).toHaveLength(7);
  expect(available(cashier)).toEqual(['messages', 'calls', 'table_calls', 'stock', 'material_requests']);
  expect(available(kitchen)).toEqual(['messages', 'calls', 'stock', 'material_requests']);
  expect(available(outside)).toEqual(['messages', 'calls']);

  // Stays null until switches are saved for the first time.
  expect(notificationSettings(biz, owner).updated_at).toBeNull();
  // The inbox switch of calls is asked for but stays off, as the expectation below shows. Stock
  // names only push, so its inbox switch keeps its value.
  const changes = { calls: { push: false, inbox: true }, stock: { push: false } };
  const changed = updateNotificationSettings(biz, { categories: changes }, owner);
  // Istanbul is three hours ahead of UTC, so 23:59 becomes 20:59.
  expect(changed.updated_at).toBe('2026-01-31T20:59:00.000Z');
  const switches = changed.categories.map(({ key, push, inbox }) => [key, push, inbox]);
  expect(switches).toContainEqual(['calls', false, false]);
  expect(switches).toContainEqual(['stock', false, true]);
  expect(() => updateNotificationSettings(biz, { categories: { rain: { push: true } } }, owner)).toThrow(
    'Bilinmeyen kategori.',
  );
});

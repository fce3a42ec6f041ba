/*
 * Checks table calls, campaigns and loyalty lookup against a business whose clock the test sets by
 * hand. A test builds a MockBiz at an Istanbul time, calls the operations as owner, cashier or
 * kitchen, and compares answers and refusals. State lives in that MockBiz, so the order of calls
 * within a test matters: a look at the calls can add or drop some. The loyalty lookup needs no
 * MockBiz, as its answer follows from the number alone.
 */
import { cashier, istanbul, kitchen, owner } from '@test/demoCallers';
import { MockBiz } from '../MockBiz';
import { campaigns, toggleCampaign } from './campaigns';
import { loyaltyCustomer } from './loyalty';
import { tableCallAction, tableCalls } from './tableCalls';

/**
 * MockBiz reads this variable through a closure, so adding milliseconds to it moves the clock of a
 * business that already exists.
 */
let now: number;
const businessAt = (moment: string) => {
  now = istanbul(moment);
  return new MockBiz(() => now);
};

const waiting = (biz: MockBiz, branch: number | null = null) =>
  tableCalls(biz, branch, owner).calls.map(({ id, label }) => [id, label]);

test('guests call while somebody looks, and give up after a quarter of an hour', () => {
  const biz = businessAt('2026-01-02 20:00');
  expect(tableCalls(biz, null, owner).calls.map(({ id, waiting_seconds }) => [id, waiting_seconds])).toEqual([
    [90, 144],
    [91, 66],
    [92, 24],
  ]);
  // The wait must be longer than 40 seconds: at exactly 40,000 ms nobody new calls, one
  // millisecond later call 93 comes.
  now += 40_000;
  expect(waiting(biz)).toHaveLength(3);
  now += 1;
  // 93 % 7 is 2, which picks table 4, and 93 divides by 3, which makes it a cash bill.
  expect(tableCalls(biz, 3, owner).calls.at(-1)).toMatchObject({
    id: 93,
    label: 'Masa 4',
    type: 'bill',
    payment: 'cash',
    waiting_seconds: 0,
  });
  now += 40_001;
  expect(waiting(biz, 4)).toEqual([
    [92, 'Bahçe B2'],
    [94, 'Masa 9'],
  ]);
  // Five are stored, so nobody else calls, though the first ones have gone with this look.
  now += 12 * 60_000;
  // About 800 seconds have passed, so call 90 has waited 944 and is over the limit of 900, while
  // 91 stands at 866.
  expect(waiting(biz).map(([id]) => id)).toEqual([91, 92, 93, 94]);
  expect(waiting(biz).map(([id]) => id)).toEqual([91, 92, 93, 94, 95]);
});

test('a call that is answered is gone, for those of its branch', () => {
  const biz = businessAt('2026-01-02 20:00');
  expect(tableCallAction(biz, 90, cashier).calls.map((call) => call.id)).toEqual([91]);
  // Call 91 still waits, but an id that is no longer stored gets an empty list.
  expect(tableCallAction(biz, 90, cashier)).toEqual({ ok: true, calls: [] });
  // Call 92 belongs to the other branch; the refusal comes before the removal, so the owner still
  // finds it below.
  expect(() => tableCallAction(biz, 92, cashier)).toThrow('Aradığınız kayıt bulunamadı.');
  expect(waiting(biz, 4)).toHaveLength(1);
  expect(() => tableCalls(biz, null, kitchen)).toThrow('Bu işlem için yetkiniz yok.');
});

test('a campaign that is switched on runs, waits or has ended', () => {
  const biz = businessAt('2028-02-29 23:59');
  const toggle = (id: number, active?: boolean) => {
    const { changed, message, campaign } = toggleCampaign(biz, id, active, owner);
    return [changed, message, campaign.status];
  };
  expect(campaigns(biz, owner).campaigns.map(({ id }) => id)).toEqual([4, 6, 7, 8, 3]);
  // Naming the state a campaign already has changes nothing; leaving the state out flips it.
  expect(toggle(4, true)).toEqual([false, '"Öğle mutlu saati" zaten açık.', 'running']);
  expect(toggle(4)).toEqual([true, '"Öğle mutlu saati" durduruldu.', 'paused']);
  expect(toggle(4, false)).toEqual([false, '"Öğle mutlu saati" zaten durdurulmuş.', 'paused']);
  expect(toggle(3)).toEqual([true, '"Yaz limonatası" açıldı.', 'ended']);
  toggle(8);
  expect(toggle(8)[2]).toBe('scheduled');
  expect(campaigns(biz, owner).campaigns.map(({ id }) => id)).toEqual([6, 7, 8, 3, 4]);
  expect(() => toggleCampaign(biz, 9, true, owner)).toThrow('Kampanya bulunamadı.');
  expect(() => campaigns(biz, cashier)).toThrow('Bu işlem için yetkiniz yok.');
});

test('a member is found by phone number', () => {
  const found = loyaltyCustomer('0532 111 22 38', cashier);
  expect(found).toMatchObject({ phone_masked: '+90 5•• ••• 22 38', customer: { masked: '+90 5•• ••• 22 38' } });
  expect(loyaltyCustomer('+90 532 111 22 38', cashier)).toEqual(found);
  expect(loyaltyCustomer('5321112237', owner)).toEqual({ phone_masked: '+90 5•• ••• 22 37', customer: null });
  // These have 8 and 14 digits, just outside the accepted 10 to 13.
  for (const phone of ['532 111 22', '00905321112238']) {
    expect(() => loyaltyCustomer(phone, owner)).toThrow('Telefon numarası geçersiz. 10 haneli cep numarası yazın.');
  }
  expect(() => loyaltyCustomer('5321112238', kitchen)).toThrow('Bu işlem için yetkiniz yok.');
});

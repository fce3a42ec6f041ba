import { cashier, istanbul, kitchen, MOMENTS, outside, owner, viewer } from '@test/demoCallers';
import type { MaterialRequestInput, RequestAction, TransitionInput } from '@/api/records';
import type { DemoContext } from '../../demoState';
import { MockBiz } from '../MockBiz';
import { stockItem } from '../stock/stockOperations';
import { comment, createMaterialRequest, materialRequest, materialRequests } from './requestOperations';
import { transition } from './transition';

const START = istanbul('2026-01-31 23:59');
let biz: MockBiz;
let now: number;
beforeEach(() => {
  now = START;
  biz = new MockBiz(() => now);
});

const step = (id: number, action: RequestAction, more: Partial<TransitionInput> = {}, caller = owner) =>
  transition(biz, id, { action, ...more }, caller);

const allowed = (id: number, caller: DemoContext) =>
  Object.entries(materialRequest(biz, id, caller).can).flatMap(([right, has]) => (has ? [right] : []));

test.each(MOMENTS)('a fresh demo has the same requests at %s', (moment) => {
  const fresh = new MockBiz(() => istanbul(moment));
  const page = materialRequests(fresh, {}, owner);
  expect(page.counts).toEqual({
    all: 13,
    open: 7,
    overdue: 1,
    pending: 3,
    approved: 1,
    preparing: 1,
    shipped: 2,
    received: 4,
    rejected: 1,
    cancelled: 1,
  });
  expect(page.requests.map((request) => request.id)).toEqual(Array.from({ length: 13 }, (_, index) => 129 - index));
  expect(page.requests.find((request) => request.overdue)?.id).toBe(126);
  expect(materialRequests(fresh, {}, cashier).counts.all).toBe(7);
});

test('a request tells what is asked for and what has happened', () => {
  const urgent = materialRequest(biz, 129, owner);
  expect(urgent).toMatchObject({
    number: '#00129',
    preview: 'Sushi pirinci, Somon (fileto) +2',
    item_count: 4,
    needed_by: '2026-02-01',
    created_at: new Date(START - 25 * 60_000).toISOString(),
    updated_at: new Date(START - 20 * 60_000).toISOString(),
  });
  expect(urgent.items.map(({ id, name, quantity, unit }) => [id, name, quantity, unit])).toEqual([
    [900, 'Sushi pirinci', 12, 'kg'],
    [901, 'Somon (fileto)', 4.5, 'kg'],
    [902, 'Zencefil turşusu', 1.5, 'kg'],
    [903, 'Süt (tam yağlı)', 30, 'lt'],
  ]);
  expect(urgent.timeline.map(({ id, type }) => [id, type])).toEqual([
    [301, 'comment'],
    [300, 'created'],
  ]);

  const received = materialRequest(biz, 121, owner);
  expect(received.items[0]).toMatchObject({ name: 'Süt (tam yağlı)', line_note: 'Taze olsun lütfen' });
  expect(received.timeline.map((event) => event.type)).toEqual([
    'received',
    'shipped',
    'preparing',
    'approved',
    'created',
  ]);
  expect(received).toMatchObject({
    has_discrepancy: true,
    stamps: { received_by: 'Onur Kılıç', received_at: received.updated_at },
  });
});

test.each([
  [{ q: '#00121' }, [121]],
  [{ q: '0124' }, [124]],
  // Half of a number leaves the list as it is.
  [{ q: '#00', branch: 3, limit: 2 }, [129, 127]],
  [{ q: 'KARAKÖY', status: 'open' as const }, [128, 126, 123]],
  [{ q: 'nane' }, []],
  [{ status: 'overdue' as const }, [126]],
  [{ priority: 'urgent' as const }, [129, 124, 117]],
  [{ branch: 4, limit: 2, cursor: '1' }, [126, 123]],
])('the list for %o', (query, ids) => {
  expect(materialRequests(biz, query, owner).requests.map((request) => request.id)).toEqual(ids);
});

test('everybody may do what their work asks for', () => {
  expect(allowed(129, cashier)).toEqual(['edit', 'cancel', 'comment', 'duplicate']);
  expect(allowed(129, viewer)).toEqual(['comment']);
  expect(allowed(124, kitchen)).toEqual(['receive', 'comment', 'duplicate']);
  expect(allowed(124, owner)).toEqual(['receive', 'comment', 'duplicate']);
  expect(allowed(126, owner)).toEqual(['reject', 'prepare', 'ship', 'comment', 'duplicate']);
  expect(() => materialRequest(biz, 128, cashier)).toThrow('Talep bulunamadı.');
});

test('a request goes its way from the branch to the shelf', () => {
  const before = stockItem(biz, 100, 3, owner);
  expect(step(129, 'approve', { items: [{ id: 900, qty: 0 }] })).toMatchObject({
    message: 'Talep onaylandı.',
    warning: null,
    request: { status: 'approved', can: { approve: false, ship: true }, stamps: { approved_by: 'Deniz Korkmaz' } },
  });
  now += 60_000;
  const shipped = step(129, 'ship');
  expect(shipped.warning).toBe('Merkez Depo’da somon stoğu yetmedi; eksik sevk edildi.');
  expect(shipped.request.items.map((line) => line.shipped_qty)).toEqual([0, 4.5, 1.5, 30]);
  expect(shipped.request.updated_at).toBe(new Date(now).toISOString());

  const received = step(129, 'receive', { items: [{ id: 901, qty: 4.25 }] }, kitchen);
  expect(received).toMatchObject({
    message: 'Teslim alındı; farklar işaretlendi.',
    request: { status: 'received', has_discrepancy: true, overdue: false },
  });
  const after = stockItem(biz, 100, 3, owner);
  expect(after.item).toMatchObject({ quantity: 6.75, status: 'ok', updated_at: before.item.updated_at });
  expect(after.movements).toEqual(before.movements);
  expect(step(123, 'receive').message).toBe('Talep teslim alındı, stoğa eklendi.');
});

test.each<[number, RequestAction, Partial<TransitionInput>, DemoContext, number, string]>([
  [129, 'approve', {}, cashier, 403, 'Bu işlem için yetkiniz yok.'],
  [126, 'approve', {}, owner, 422, 'Bu talep artık onay beklemiyor.'],
  [129, 'reject', { note: '  ' }, owner, 422, 'Ret nedeni yazın.'],
  [124, 'reject', { note: 'Geç' }, owner, 422, 'Bu talep reddedilemez.'],
  [129, 'prepare', {}, owner, 422, 'Bu talep hazırlanamaz.'],
  [129, 'ship', {}, owner, 422, 'Bu talep sevk edilemez.'],
  [124, 'receive', {}, viewer, 422, 'Bu talep teslim alınamaz.'],
  [126, 'cancel', {}, owner, 422, 'Bu talep iptal edilemez.'],
  [129, 'constructor' as 'cancel', {}, owner, 422, 'Bilinmeyen işlem.'],
  [128, 'cancel', {}, cashier, 404, 'Talep bulunamadı.'],
  [129, 'cancel', {}, outside, 422, 'Önce bir işletme seçin.'],
  [129, 'approve', { items: [{ id: 901, qty: -4 }] }, owner, 422, 'Miktar 0 ya da daha büyük olmalı.'],
  [124, 'receive', { items: [{ id: 922, qty: Number.NaN }] }, owner, 422, 'Miktar 0 ya da daha büyük olmalı.'],
])('request %i refuses "%s" %o', (id, action, input, caller, status, message) => {
  const before = JSON.stringify([biz.requests, [...biz.stockRows]]);
  expect(() => step(id, action, input, caller)).toThrow(expect.objectContaining({ status, message }));
  expect(JSON.stringify([biz.requests, [...biz.stockRows]])).toBe(before);
});

test('a new request is for the branch of whoever is bound to one', () => {
  const ask = (more: Partial<MaterialRequestInput>, caller: DemoContext) =>
    createMaterialRequest(biz, { priority: 'normal', items: [{ product_id: 100, quantity: 2.5 }], ...more }, caller);
  expect(ask({ branch_id: 4 }, cashier)).toMatchObject({ id: 130, number: '#00130', branch: { id: 3 } });
  expect(ask({ branch_id: 4, needed_by: '2026-01-31' }, owner)).toMatchObject({
    id: 131,
    branch: { id: 4 },
    status: 'pending',
    timeline: [{ type: 'created', meta: { items: 1 } }],
  });
  expect(ask({}, owner).branch.id).toBe(3);
  expect(materialRequests(biz, {}, owner).requests[0]?.id).toBe(132);

  const refused: [Partial<MaterialRequestInput>, DemoContext, string][] = [
    [{}, viewer, 'Bu işlem için yetkiniz yok.'],
    [{ items: [] }, owner, 'En az bir ürün ekleyin.'],
    [{ needed_by: '2026-01-30' }, owner, 'İhtiyaç tarihi bugün ya da sonrası olmalı.'],
    [{ branch_id: 9 }, owner, 'Aradığınız kayıt bulunamadı.'],
    [{ items: [{ product_id: 7, quantity: 1 }] }, owner, 'Ürün bulunamadı.'],
    [{ items: [{ product_id: 100, quantity: -1 }] }, owner, 'Miktar 0’dan büyük olmalı.'],
    [{ items: [{ product_id: 100, quantity: Number.NaN }] }, owner, 'Miktar 0’dan büyük olmalı.'],
  ];
  for (const [input, caller, message] of refused) expect(() => ask(input, caller)).toThrow(message);
  // Nothing was used up by what was refused.
  expect(ask({}, owner).id).toBe(133);
});

test('everybody who sees a request may comment on it', () => {
  now += 60_000;
  const event = comment(biz, 124, ' Kapıda bekliyoruz ', viewer);
  expect(event).toMatchObject({ label: 'Yorum', note: 'Kapıda bekliyoruz', at: new Date(now).toISOString() });
  expect(materialRequest(biz, 124, owner)).toMatchObject({ status: 'shipped', updated_at: event.at });
  expect(comment(biz, 124, 'a'.repeat(1000), owner).id).toBe(event.id + 1);
  for (const note of [' ', 'a'.repeat(1001)]) {
    expect(() => comment(biz, 124, note, owner)).toThrow('Yorum 1–1000 karakter olmalı.');
  }
});

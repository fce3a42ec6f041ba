/** @jest-environment node */
import { eventually, startPhone } from '@test/phone';
import { TestServer } from '@test/server/testServer';
import type { StockItemDetail, StockMoveType } from '@/api/records/operations';
import { bizKeys } from '../core/bizKeys';
import type { StockList } from './stockCache';

// Jest hoists this call above the imports, so whatever loads the router gets a `push` that leads
// nowhere.
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const BRANCH = 3;
/** Each test has a product of its own. */
const [SALMON, RICE, FLOUR, SUGAR, OIL, EGGS, NORI, TEA] = [100, 103, 127, 128, 130, 119, 104, 105];

let server: TestServer;
let ayse: Shelf;
let zeynep: Shelf;
beforeAll(async () => {
  server = new TestServer();
  await server.listen();
  ayse = openPhone('ayse');
  zeynep = openPhone('zeynep');
}, 60_000);
// The phones go first, so that none of them is still running when its server closes.
afterAll(async () => {
  ayse.switchOff();
  zeynep.switchOff();
  await server.close();
});

/**
 * These are required inside a function and not imported at the top because the modules keep state
 * of their own, such as the busy keys and the refreshes that are due. Two phones must not share
 * it, or one would see the other's quantities without fetching.
 */
const loadStock = () => ({
  ...(require('@/api/apiFactory') as typeof import('@/api/apiFactory')),
  ...(require('@/services/toastStore') as typeof import('@/services/toastStore')),
  ...(require('./stockWrites') as typeof import('./stockWrites')),
  ...(require('./stockCache') as typeof import('./stockCache')),
  ...(require('./stockBusy') as typeof import('./stockBusy')),
  ...(require('./unsaved') as typeof import('./unsaved')),
});

/**
 * With no stale time each look really asks the server, and without retries a failed look rejects
 * at once.
 */
const anew = { staleTime: 0, retry: false };

type Shelf = ReturnType<typeof openPhone>;

function openPhone(person: 'ayse' | 'zeynep') {
  const phone = startPhone(server, server.people[person], loadStock);
  const { queryClient, getApi, fetchStockPage, useToast } = phone;
  const record = (id: number) => getApi().stockItem(id, BRANCH);
  // Reads the cache as the screens do, so an item has to be looked at before it can be counted or
  // moved.
  const item = (id: number) => phone.cachedItem(BRANCH, id)!;
  const shown = (id: number) => queryClient.getQueryData<StockItemDetail>(bizKeys.stockItem(String(id), BRANCH, null))!;
  const lookAtList = () =>
    queryClient.fetchInfiniteQuery({
      queryKey: bizKeys.stock(BRANCH, '', 'all', null),
      queryFn: () => fetchStockPage({ branch: BRANCH, q: '', filter: 'all' }, null),
      initialPageParam: null,
      // The list stays at one page, well below the length from which `refreshLists` spares a list.
      getNextPageParam: () => null,
      ...anew,
    });
  return {
    ...phone,
    item,
    lookAtList,
    /** Opens the list, then the item. */
    async look(id: number) {
      // The list comes first so that the record is the later answer: `cachedItem` prefers a list
      // row if that is newer.
      await lookAtList();
      await queryClient.fetchQuery({
        queryKey: bizKeys.stockItem(String(id), BRANCH, null),
        queryFn: () => phone.readItem(id, BRANCH),
        ...anew,
      });
    },
    unsaved: (id: number) => phone.unsavedText(phone.unsavedStore.getState().writes, BRANCH, item(id)),
    totals: () => queryClient.getQueryData<StockList>(bizKeys.stock(BRANCH, '', 'all', null))?.pages[0]?.counts,
    count: (id: number, quantity: number) => phone.saveCount(BRANCH, item(id), quantity),
    shown,
    // The default sheet is read at the moment of the call. Passing an older one plays a sheet that
    // was left open, because its movements become the ones the user has seen.
    move: (id: number, op: StockMoveType, quantity: number, reason = '', sheet = shown(id)) =>
      phone.saveMovement(sheet, op, quantity, reason),
    notice: () => useToast.getState().current,
    tapUndo: () => useToast.getState().current!.action!.onPress(),
    /** The shelf as the server has it, newest first. */
    balances: async (id: number) => (await record(id)).movements.slice(0, 4).map(({ balance }) => balance),
    // Useful after a write has begun, but too early right after `tapUndo`: undo reads the record
    // before it marks the item as busy. The tests therefore wait for the notice of the undo first.
    settled: () => eventually(() => expect(phone.isAnyBusy()).toBe(false)),
  };
}

const bothLook = (id: number) => Promise.all([ayse.look(id), zeynep.look(id)]);

test('two people count at once: the last count holds, the other is told of, and undo brings that one back', async () => {
  await bothLook(SALMON);
  zeynep.count(SALMON, 8);
  // No waiting is needed, as the notice appears in the same call that shows the new quantity,
  // before the server has answered.
  expect(zeynep.notice()).toMatchObject({ title: 'Sayım kaydedildi', body: 'Somon (fileto): 2,5 → 8 kg' });
  await zeynep.settled();

  // Ayşe still sees 2,5.
  ayse.count(SALMON, 7);
  await eventually(() =>
    expect(ayse.notice()).toMatchObject({
      title: 'Bu ürün az önce de sayıldı',
      body: 'Somon (fileto): Zeynep Öztürk 8 kg saymıştı, artık 7 kg.',
    }),
  );
  ayse.tapUndo();
  // Undo goes by the history and not by the 2.5 that this phone had shown: the balance before the
  // own count was 8, so 7 + 8 − 7 gives 8.
  await eventually(() => expect(ayse.notice()?.body).toBe('Somon (fileto): 7 → 8 kg'));
  await ayse.settled();
  expect(await ayse.balances(SALMON)).toEqual([8, 7, 8, 2.5]);
});

test('undo takes back the own count and nothing of what others did since', async () => {
  await bothLook(RICE);
  const before = ayse.item(RICE).quantity;
  ayse.count(RICE, 10);
  await ayse.settled();
  // Without this look the second phone would still work from the quantity before the count of 10.
  await zeynep.look(RICE);
  zeynep.move(RICE, 'out', 3, 'İkram');
  await zeynep.settled();
  ayse.tapUndo();
  await eventually(() => expect(ayse.notice()?.title).toBe('Geri alındı'));
  await ayse.settled();
  // The undo is a count of its own: 7 now, plus the old quantity, minus the 10 that was counted.
  // The 3 that left in between stay gone.
  expect(await ayse.balances(RICE)).toEqual([before - 3, 7, 10, before]);

  // A newer count has replaced the own one already.
  ayse.count(RICE, 12);
  await ayse.settled();
  await zeynep.look(RICE);
  zeynep.count(RICE, 11);
  await zeynep.settled();
  ayse.tapUndo();
  await eventually(() => expect(ayse.notice()?.title).toBe('Geri alınamadı'));
  // Undo wrote nothing, because a newer movement without a direction, which is a count, lies above
  // the own one.
  expect(await ayse.balances(RICE)).toEqual([11, 12, before - 3, 7]);
});

test('a movement whose answer got lost is not booked again', async () => {
  await ayse.look(FLOUR);
  const before = ayse.item(FLOUR).quantity;
  const path = `/stock/${FLOUR}/movements`;
  server.script({ path, times: 1, fault: 'lose' });
  ayse.move(FLOUR, 'in', 5, 'Tedarikçi teslimatı');
  await ayse.settled();
  // The success notice was shown before the answer got lost. That it is still there means no
  // failure has replaced it.
  expect(ayse.notice()?.title).toBe('Giriş kaydedildi');

  // Without a connection the app cannot look what became of it. The next try looks first.
  server.script({ path, times: 1, fault: 'lose' });
  const reconnect = server.script({ method: 'GET', path: /./, fault: 'refuse' });
  ayse.move(FLOUR, 'out', 2, 'Numune');
  await eventually(() => expect(ayse.notice()?.title).toBe('Çıkış kaydedilemedi'));
  await ayse.settled();
  // The failed write has been rolled back on the screen, although the server has already taken the
  // 2 off.
  expect(ayse.item(FLOUR).quantity).toBe(before + 5);
  expect(ayse.unsaved(FLOUR)).toBe('Çıkış kaydedilemedi: 2 kg');
  reconnect();
  // Amount and reason must equal those of the failed try, since both are part of the key by which
  // `sendOnce` recognises an entry.
  ayse.move(FLOUR, 'out', 2, 'Numune');
  await ayse.settled();
  expect(ayse.item(FLOUR).quantity).toBe(before + 3);
  // The same again is another movement once the first one has been seen.
  ayse.move(FLOUR, 'out', 2, 'Numune');
  await ayse.settled();
  // The movement with the lost answer stands here once, as the step from +5 to +3.
  expect(await ayse.balances(FLOUR)).toEqual([before + 1, before + 3, before + 5, before]);
});

test('whoever looks at the item again is told that a movement was saved after all, and books it once', async () => {
  await ayse.look(TEA);
  const before = ayse.item(TEA).quantity;
  server.script({ path: `/stock/${TEA}/movements`, times: 1, fault: 'lose' });
  const reconnect = server.script({ method: 'GET', path: /./, fault: 'refuse' });
  ayse.move(TEA, 'in', 5, 'Tedarikçi teslimatı');
  await ayse.settled();
  expect(ayse.notice()?.title).toBe('Giriş kaydedilemedi');
  reconnect();
  // Taken before the look, so its movements lack the delivery whose answer got lost.
  const sheet = ayse.shown(TEA);
  await ayse.look(TEA);
  expect(ayse.notice()?.title).toBe('Giriş kaydedildi');
  expect(ayse.unsaved(TEA)).toBeNull();
  // The sum in the test is not rounded as `nextQuantity` rounds, so the last digits may differ.
  expect(ayse.item(TEA).quantity).toBeCloseTo(before + 5);

  // The sheet had been opened before the movement was known, and is saved after it.
  ayse.move(TEA, 'in', 5, 'Tedarikçi teslimatı', sheet);
  await ayse.settled();
  // The old sheet had not seen the delivery, so it is found as the first attempt and not booked
  // again. The server holds +5 where the screen had promised +10, and that difference brings up
  // this notice.
  expect(ayse.notice()?.body).toContain('5 lt yine de ulaşmış');
  expect(ayse.item(TEA).quantity).toBeCloseTo(before + 5);
  // This sheet does list the delivery, so the same entry now counts as a new one.
  ayse.move(TEA, 'in', 5, 'Tedarikçi teslimatı');
  await ayse.settled();
  expect(ayse.item(TEA).quantity).toBeCloseTo(before + 10);
});

const DELIVERIES = 10;

test('on a bad line two people book each of their deliveries once', async () => {
  await bothLook(EGGS);
  const before = ayse.item(EGGS).quantity;
  // The pattern covers reads as well as writes, so looking for a lost delivery can fail too.
  for (const fault of ['refuse', 'lose', 'cut'] as const) server.script({ path: /^\/stock/, oneIn: 8, fault });

  const book = async (phone: Shelf) => {
    const history = () => phone.cachedMovements(BRANCH, EGGS);
    for (let booked = 0; booked < DELIVERIES; booked += 1) {
      // Taken once for each delivery, before the first try, so that a booking found after several
      // failures still counts as new.
      const seen = history().map(({ id }) => id);
      // The user has to be compared because the other person's identical deliveries turn up in the
      // same history.
      const isThere = () => history().some(({ id, user }) => user === phone.account.name && !seen.includes(id));
      while (!isThere()) {
        phone.move(EGGS, 'in', 30, 'Tedarikçi teslimatı');
        await phone.settled();
        // Some look at the item after a failure, some just try again.
        if (!isThere() && booked % 2) await phone.look(EGGS).catch(() => {});
      }
    }
  };
  await Promise.all([book(ayse), book(zeynep)]);
  // The faults end before the last look, which has to succeed for the total to be checked.
  server.clearScripts();
  await ayse.look(EGGS);
  // Two people with 10 deliveries of 30 add 600. A lost delivery would leave less, a double one
  // more.
  expect(ayse.item(EGGS).quantity).toBe(before + 2 * DELIVERIES * 30);
  // Each lost answer has its pauses, and how many get lost is chance.
}, 120_000);

test('what the server refuses is taken back, totals too, and an item takes one write at a time', async () => {
  await ayse.look(SUGAR);
  const [item, totals] = [ayse.item(SUGAR), ayse.totals()!];
  const refusal = { status: 422, body: { message: 'Sayım kapalı.' } };
  // The delay keeps the first count under way while the second one is tried.
  server.script({ path: `/stock/${SUGAR}/count`, times: 1, delay: 100, answer: refusal });
  const asked = server.log.length;
  ayse.count(SUGAR, 0);
  expect(ayse.item(SUGAR)).toMatchObject({ quantity: 0, status: 'out' });
  // A tracked item that goes from "ok" to "out" raises two totals, since `alert` covers low and
  // empty items alike.
  expect(ayse.totals()).toEqual({ ...totals, out: totals.out + 1, alert: totals.alert + 1 });
  ayse.count(SUGAR, 4);
  expect(ayse.notice()?.title).toBe('Kayıt sürüyor');
  await ayse.settled();
  expect(ayse.notice()).toMatchObject({ title: 'Sayım kaydedilemedi', body: 'Sayım kapalı.' });
  expect([ayse.item(SUGAR), ayse.totals()]).toEqual([item, totals]);
  // One request for two counts: the second was stopped by the busy key. A 422 also leaves no doubt
  // about what was saved, so nothing is fetched again.
  expect(server.log).toHaveLength(asked + 1);
});

test('a record that was opened long ago says nothing against the list', async () => {
  await zeynep.look(NORI);
  const { queryClient, getApi } = ayse;
  // Plants a second record of the item under a key without a branch, dated ten minutes back.
  // Records are matched by the branch inside them, so `cachedItem` does find this one and has to
  // weigh its age against the list.
  queryClient.setQueryData(
    bizKeys.stockItem(String(NORI), null, null),
    { ...(await getApi().stockItem(NORI, BRANCH)) },
    { updatedAt: Date.now() - 600_000 },
  );
  zeynep.count(NORI, 40);
  await zeynep.settled();
  await ayse.lookAtList();
  expect(ayse.item(NORI).quantity).toBe(40);
});

test('a shelf that held less than was taken gets back what it held', async () => {
  await ayse.look(OIL);
  ayse.count(OIL, 3);
  await ayse.settled();
  ayse.move(OIL, 'out', 5, 'Personel yemeği');
  expect(ayse.item(OIL).quantity).toBe(0);
  // The answer is not there yet, and a second tap does nothing.
  const undo = ayse.notice()!.action!.onPress;
  undo();
  undo();
  await eventually(() => expect(ayse.notice()?.title).toBe('Geri alındı'));
  await ayse.settled();
  // The shelf ended at 0, so undo returns the smaller of 5 taken and 3 held. Returning the full 5
  // would invent 2.
  expect((await ayse.balances(OIL)).slice(0, 3)).toEqual([3, 0, 3]);
});

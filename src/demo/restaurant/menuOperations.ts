import type { MenuInsights, MenuItem, MenuRunout, RestaurantOperations, ValueReport } from '@/api/records/restaurant';
import { invalid, minutesAgo, notFound } from '../answering';
import { FIRST_BRANCH } from '../personas';
import type { Restaurant, RestaurantCaller } from './restaurantOperations';

const runout: MenuRunout = {
  branch: { id: FIRST_BRANCH.id, name: FIRST_BRANCH.name },
  has_recipes: true,
  items: [
    { id: 301, name: 'San Sebastian', portions_left: 3, per_hour: 4.5, eta_min: 40, limiting: 'Krem peynir' },
    { id: 401, name: 'Serpme kahvaltı', portions_left: 7, per_hour: 3, eta_min: 140, limiting: 'Köy yumurtası' },
    { id: 201, name: 'Ice Latte', portions_left: 9, per_hour: 0, eta_min: null, limiting: 'Yulaf sütü' },
  ],
};

const DAY = 1440;

const insights = (): MenuInsights => ({
  days: 30,
  has_sales: true,
  stars_share: 46,
  items: [
    { id: 101, qty: 412, revenue: 39140, last_sold_at: minutesAgo(8) },
    { id: 401, qty: 96, revenue: 58400, last_sold_at: minutesAgo(50) },
    { id: 402, qty: 140, revenue: 25200, last_sold_at: minutesAgo(30) },
    { id: 102, qty: 2, revenue: 170, last_sold_at: minutesAgo(9 * DAY) },
    { id: 303, qty: 1, revenue: 150, last_sold_at: minutesAgo(21 * DAY) },
  ],
  dead: [
    { id: 105, name: 'Filtre kahve' },
    { id: 202, name: 'Limonata' },
  ],
  sleepy: [
    { id: 102, name: 'Americano', qty: 2 },
    { id: 303, name: 'Tiramisu', qty: 1 },
  ],
  stars: [
    { id: 401, name: 'Serpme kahvaltı', qty: 96, revenue: 58400 },
    { id: 101, name: 'Latte', qty: 412, revenue: 39140 },
    { id: 402, name: 'Menemen', qty: 140, revenue: 25200 },
  ],
});

const priced = (name_tr: string, price: number) => ({ name_tr, price, price_half: null });

/** The only category that photographed menus share with the demo's own. */
const EXISTING_CATEGORY = 'Kahveler';

const importDraft = {
  existing: [EXISTING_CATEGORY],
  categories: [
    {
      name_tr: EXISTING_CATEGORY,
      icon: 'coffee',
      items: [
        priced('Türk kahvesi', 70),
        priced('Flat white', 115),
        { ...priced('Cortado', 0), uncertain: true, note: 'Fiyat bulanık' },
        priced('Latte', 95),
      ],
    },
    {
      name_tr: 'Tatlılar',
      icon: 'cake',
      items: [
        priced('Limonlu cheesecake', 165),
        priced('San Sebastian', 180),
        { ...priced('Brownie', 135), is_vegetarian: true },
      ],
    },
  ],
};

const valueReport = (days: number): ValueReport => ({
  days,
  branch: null,
  sales: 186400,
  brought: {
    total: 41250,
    receipts: 214,
    share: 22,
    loyalty: { amount: 33800, receipts: 171, members: 63 },
    promo: { amount: 9650, receipts: 48, discount: 1840 },
    qr: { amount: 4120, receipts: 19 },
  },
  caught: {
    cash_diffs: 3,
    cash_short: 340,
    findings: 2,
    cash_dates: ['2026-11-26', '2026-11-22', '2026-11-14'],
    finding_title: 'Aynı kasiyerde art arda iptal',
  },
  service: {
    tickets: 1290,
    avg_prep_min: 7.4,
    on_time_pct: 86,
    rating: 4.7,
    ratings: 58,
    notes: 9,
    notes_done: 7,
  },
  fee: 1490,
  plan: 'Standart',
  multiple: 27.7,
});

export const menuOperations = (mock: RestaurantCaller, { categories, items }: Restaurant) => {
  const changeItem = (id: number, changes: Partial<MenuItem>) => {
    const item = items.find((known) => known.id === id);
    if (!item) throw notFound('Ürün bulunamadı.');
    return { item: Object.assign(item, changes) };
  };
  return {
    menu: () =>
      mock.b(() => ({
        categories: categories.map((category) => ({
          ...category,
          count: items.filter((item) => item.category_id === category.id).length,
        })),
        items,
      })),
    setMenuItemActive: (id, active) => mock.b(() => changeItem(id, { active }), 350),
    setMenuItemPrice: (id, price, half) =>
      mock.b(() => {
        const rounded = Math.round(price * 100) / 100;
        return changeItem(id, half === undefined ? { price: rounded } : { price: rounded, price_half: half });
      }, 400),
    menuRunout: () => mock.b(() => runout),
    menuInsights: () => mock.b(insights),
    menuImportRead: (photos) =>
      mock.b(() => {
        if (!photos.length) throw invalid('Fotoğraf seçin.');
        return importDraft;
      }, 1600),
    menuImportSave: (categories) =>
      mock.b(() => {
        const added = categories.flatMap((category) => category.items);
        if (added.some(({ price }) => !((price ?? 0) > 0))) {
          throw invalid('Fiyatı 0 olan ürün var; kaydetmeden önce fiyatı girin ya da satırı silin.');
        }
        const fresh = categories.filter((category) => category.name_tr !== EXISTING_CATEGORY);
        return { added: { categories: fresh.length, items: added.length } };
      }, 800),
    valueReport: (days = 30) => mock.b(() => valueReport(days), 500),
  } satisfies Partial<RestaurantOperations>;
};

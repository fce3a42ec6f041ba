export interface DemoProduct {
  id: number;
  name: string;
  unit: string;
  category: string;
  /** The level from which the product counts as low. */
  min: number;
  /** What usually lies on the shelf. */
  base: number;
  cost: number;
  barcode: string | null;
}

const rows: [name: string, unit: string, category: string, min: number, base: number, cost: number][] = [
  ['Somon (fileto)', 'kg', 'Balık', 5, 9, 420],
  ['Ton balığı', 'kg', 'Balık', 3, 4.5, 610],
  ['Karides', 'kg', 'Balık', 2, 3, 520],
  ['Sushi pirinci', 'kg', 'Kuru gıda', 10, 24, 95],
  ['Nori yaprağı', 'paket', 'Kuru gıda', 6, 14, 180],
  ['Pirinç sirkesi', 'lt', 'Kuru gıda', 3, 7, 140],
  ['Soya sosu', 'lt', 'Sos', 4, 11, 165],
  ['Wasabi', 'kg', 'Sos', 0.5, 0.9, 760],
  ['Zencefil turşusu', 'kg', 'Sos', 1, 2.5, 230],
  ['Avokado', 'adet', 'Sebze & meyve', 20, 46, 28],
  ['Salatalık', 'kg', 'Sebze & meyve', 4, 9, 35],
  ['Limon', 'kg', 'Sebze & meyve', 3, 6, 40],
  ['Portakal', 'kg', 'Sebze & meyve', 10, 18, 32],
  ['Domates', 'kg', 'Sebze & meyve', 6, 12, 38],
  ['Marul', 'adet', 'Sebze & meyve', 10, 22, 22],
  ['Krem peynir', 'kg', 'Süt ürünleri', 3, 6, 310],
  ['Süt (tam yağlı)', 'lt', 'Süt ürünleri', 24, 60, 32],
  ['Yulaf sütü', 'lt', 'Süt ürünleri', 6, 14, 85],
  ['Tereyağı', 'kg', 'Süt ürünleri', 2, 5, 420],
  ['Yumurta', 'adet', 'Süt ürünleri', 60, 180, 4.5],
  ['Espresso çekirdeği', 'kg', 'Kahve & çay', 4, 11, 890],
  ['Türk kahvesi', 'kg', 'Kahve & çay', 1.5, 3.2, 640],
  ['Siyah çay', 'kg', 'Kahve & çay', 2, 5, 380],
  ['Karamel şurup', 'şişe', 'Kahve & çay', 2, 5, 210],
  ['Kıyma (dana)', 'kg', 'Et & tavuk', 5, 12, 520],
  ['Tavuk göğsü', 'kg', 'Et & tavuk', 6, 14, 230],
  ['Kırmızı mercimek', 'kg', 'Kuru gıda', 4, 10, 62],
  ['Un', 'kg', 'Kuru gıda', 10, 25, 26],
  ['Toz şeker', 'kg', 'Kuru gıda', 8, 20, 38],
  ['Bitter çikolata', 'kg', 'Kuru gıda', 2, 4.5, 560],
  ['Zeytinyağı', 'lt', 'Kuru gıda', 5, 12, 410],
  ['Peçete', 'paket', 'Sarf malzeme', 20, 48, 45],
  ['Paket servis kabı', 'adet', 'Sarf malzeme', 100, 260, 6.5],
  ['Karton bardak (8 oz)', 'adet', 'Sarf malzeme', 200, 480, 2.2],
  ['Bulaşık deterjanı', 'lt', 'Temizlik', 5, 10, 75],
  ['Yüzey dezenfektanı', 'lt', 'Temizlik', 3, 6, 95],
];

const FIRST_ID = 100;

export const DEMO_PRODUCTS: readonly DemoProduct[] = rows.map(([name, unit, category, min, base, cost], index) => ({
  id: FIRST_ID + index,
  name,
  unit,
  category,
  min,
  base,
  cost,
  barcode: index % 3 === 0 ? `86900${1_000_000 + index * 7919}` : null,
}));

import { searchKey, trCompare, trLower, trUpper } from '@/api/formatters';
import type { PlatformTenant, PlatformTenantPage } from '@/api/records/business';
import { CAFE } from '../personas';

type Sector = 'genel' | 'kahve' | 'pastane' | 'sushi' | 'burger';
type Plan = 'basic' | 'plus' | 'pro';

const rows: [name: string, sector: Sector, plan: Plan, color: string][] = [
  [CAFE.name, 'kahve', 'pro', '#7c4dff'],
  ['Çınaraltı Lokantası', 'genel', 'plus', '#0ea5e9'],
  ['Sahil Balık Evi', 'genel', 'pro', '#0891b2'],
  ['Gül Pastanesi', 'pastane', 'basic', '#f43f5e'],
  ['Kuzey Sushi Bar', 'sushi', 'plus', '#ef4444'],
  ['Tatlı Köşe Pastanesi', 'pastane', 'basic', '#fb7185'],
  ['Ocakbaşı Ramazan', 'genel', 'pro', '#b45309'],
  ['Köşe Kahvecisi', 'kahve', 'basic', '#92400e'],
  ['Duman Burger', 'burger', 'plus', '#ea580c'],
  ['Zeytin Dalı Sofrası', 'genel', 'basic', '#65a30d'],
  ['Liman Fırın', 'pastane', 'pro', '#d97706'],
  ['Mercan Balık', 'genel', 'plus', '#14b8a6'],
  ['Üç Fincan Kahve', 'kahve', 'pro', '#78350f'],
  ['İskele Meyhanesi', 'genel', 'basic', '#2563eb'],
  ['Şeker Dükkânı', 'pastane', 'plus', '#ec4899'],
  ['Bambu Sushi Evi', 'sushi', 'pro', '#16a34a'],
  ['Közde Kebap', 'genel', 'basic', '#dc2626'],
  ['Sabah Kahvesi Evi', 'kahve', 'plus', '#a16207'],
  ['Çift Kat Burger', 'burger', 'basic', '#f97316'],
  ['Ihlamur Çay Bahçesi', 'genel', 'pro', '#4d7c0f'],
  ['Badem Pastanesi', 'pastane', 'plus', '#be185d'],
  ['Ada Balıkçısı', 'genel', 'basic', '#0284c7'],
  ['Kavruk Çekirdek Kahve', 'kahve', 'pro', '#57534e'],
  ['Hanımeli Ev Yemekleri', 'genel', 'plus', '#ca8a04'],
  ['Umi Sushi Mutfağı', 'sushi', 'basic', '#e11d48'],
  ['Yayla Kahvaltı Evi', 'genel', 'pro', '#22c55e'],
  ['Vanilya Pasta Atölyesi', 'pastane', 'basic', '#eab308'],
  ['Rıhtım Kahve', 'kahve', 'plus', '#1d4ed8'],
  ['Fırıncı Nuri', 'pastane', 'pro', '#9a3412'],
  ['Dürüm Sokağı', 'genel', 'basic', '#c2410c'],
  ['Mahalle Burger Evi', 'burger', 'plus', '#facc15'],
  ['Gümüş Tabak Restoran', 'genel', 'pro', '#64748b'],
  ['Sakız Ağacı Kahve', 'kahve', 'basic', '#059669'],
  ['Eski Değirmen Sofrası', 'genel', 'plus', '#854d0e'],
  ['Pirinç Sushi Dükkânı', 'sushi', 'pro', '#f87171'],
  ['Ateş Başı Izgara', 'genel', 'basic', '#b91c1c'],
  ['Kırmızı Fırın Pizza', 'genel', 'plus', '#f43f5e'],
  ['Menekşe Pastanesi', 'pastane', 'pro', '#8b5cf6'],
  ['Bulut Kahve', 'kahve', 'basic', '#38bdf8'],
  ['Ege Otları Mutfağı', 'genel', 'plus', '#84cc16'],
  ['Pide Konağı', 'genel', 'pro', '#a855f7'],
  ['Kuyu Kebabı Salonu', 'genel', 'pro', '#7f1d1d'],
];

const PLAIN_LETTERS: Record<string, string> = { ç: 'c', ğ: 'g', ı: 'i', ö: 'o', ş: 's', ü: 'u' };

/** The text in plain small letters and digits; whatever else stands between them becomes one separator. */
export const plainWords = (text: string, separator: '-' | '.'): string =>
  trLower(text)
    .replace(/[çğıöşü]/g, (letter) => PLAIN_LETTERS[letter]!)
    .split(/[^a-z0-9]+/)
    .filter(Boolean)
    .join(separator);

function initialsOf(name: string): string {
  const [first = '', second] = name.split(' ');
  return trUpper(first.slice(0, 1) + (second ? second[0] : first.slice(1, 2)));
}

/** The businesses on the platform: open ones first, then by name. */
const demoTenants: readonly PlatformTenant[] = rows
  .map(([name, sector, plan, color], index) => ({
    id: index === 0 ? 7 : 20 + 3 * index,
    name,
    slug: plainWords(name, '-'),
    sector,
    plan,
    logo_url: null,
    initials: initialsOf(name),
    primary_color: color,
    accent_color: '#f59e0b',
    active: index % 13 !== 5,
    branch_count: 1 + ((5 * index) % 6),
    user_count: 2 + ((11 * index) % 38),
  }))
  .sort((a, b) => Number(b.active) - Number(a.active) || trCompare(a.name, b.name));

export const findTenant = (id: number): PlatformTenant | undefined => demoTenants.find((tenant) => tenant.id === id);

const PAGE_SIZE = 15;

export function tenantPage(typed: string, cursor: string | null): PlatformTenantPage {
  const query = searchKey(typed.trim());
  const matches = /^\d+$/.test(query)
    ? demoTenants.filter((tenant) => tenant.id === Number(query))
    : demoTenants.filter(({ name, slug }) => searchKey(name).includes(query) || slug.includes(query));
  const offset = Number(cursor) || 0;
  const end = offset + PAGE_SIZE;
  return {
    tenants: matches.slice(offset, end),
    total: matches.length,
    next_cursor: end < matches.length ? String(end) : null,
  };
}

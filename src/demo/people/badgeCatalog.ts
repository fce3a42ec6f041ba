import type { Badge, BadgeRarity, CatalogBadge } from '@/api/records/people';

type Row = [
  key: string,
  label: string,
  rarity: BadgeRarity,
  color: string,
  icon: string,
  kind: CatalogBadge['kind'],
  desc: string,
  how: string,
  levels?: string[],
];

const rows = [
  [
    'mirelo_team',
    'Mirelo Ekibi',
    'legendary',
    'violet',
    'badge-check',
    'manual',
    'Resmî Mirelo ekibi.',
    'Mirelo ekibine katılın.',
  ],
  [
    'developer',
    'Geliştirici',
    'legendary',
    'indigo',
    'code',
    'manual',
    "Mirelo'yu geliştiren ekipte.",
    'Mirelo geliştirici ekibine katılın.',
  ],
  [
    'moderator',
    'Moderatör',
    'epic',
    'sky',
    'shield',
    'manual',
    'Topluluğu güvende tutar.',
    'Mirelo tarafından moderatör seçilin.',
  ],
  [
    'support_team',
    'Destek Ekibi',
    'epic',
    'teal',
    'headset',
    'manual',
    'Mirelo Destek ekibinde.',
    'Mirelo Destek ekibine katılın.',
  ],
  [
    'verified',
    'Doğrulanmış',
    'rare',
    'sky',
    'shield-check',
    'manual',
    'Kimliği Mirelo tarafından doğrulandı.',
    'Mirelo Destek üzerinden doğrulama isteyin.',
  ],
  [
    'cofounder',
    'Kurucu Ortak',
    'legendary',
    'fuchsia',
    'gem',
    'manual',
    "Mirelo'nun kurucu ortağı.",
    'Yalnızca kurucu ortaklara verilir.',
  ],
  [
    'bug_hunter',
    'Hata Avcısı',
    'epic',
    'emerald',
    'bug',
    'manual',
    "Mirelo'da hata bulup bildirdi.",
    'Ekibe yeniden üretilebilir bir hata bildirin.',
    ['I', 'II', 'III'],
  ],
  [
    'beta',
    'Beta Test Ekibi',
    'rare',
    'teal',
    'flask-conical',
    'manual',
    'Yeni özellikleri ilk deneyenlerden.',
    'Beta programına katılın.',
  ],
  [
    'early_supporter',
    'Erken Destekçi',
    'rare',
    'amber',
    'heart-handshake',
    'manual',
    "Mirelo'yu ilk günlerden destekledi.",
    'İlk destekçilere verildi.',
  ],
  [
    'helper',
    'Yardımsever',
    'rare',
    'rose',
    'heart',
    'manual',
    'Topluluğa yardım eden.',
    'Topluluk sorularını yanıtlayın.',
  ],
  [
    'event_ekim_2026',
    'Ekim Buluşması',
    'epic',
    'orange',
    'calendar-star',
    'event',
    'Ekim 2026 Mirelo buluşmasına katıldı.',
    'Etkinliğe katılın (31 Ekim 2026’ya kadar).',
  ],
  ['owner', 'İşletme Sahibi', 'rare', 'amber', 'crown', 'auto', 'Bir işletmenin sahibi.', 'Mirelo’da işletme açın.'],
  ['admin', 'Yönetici', 'common', 'sky', 'shield-half', 'auto', 'İşletme yöneticisi.', 'İşletmenizde yönetici olun.'],
  [
    'seller',
    'Satış Ustası',
    'rare',
    'orange',
    'trending-up',
    'auto',
    'Ayda 1.000+ fiş kesen işletme.',
    'Ayda 1.000 / 5.000 / 20.000 fiş.',
    ['Bronz', 'Gümüş', 'Altın'],
  ],
  [
    'veteran',
    'Kıdemli',
    'rare',
    'rose',
    'award',
    'auto',
    'Uzun süredir Mirelo’da.',
    'Mirelo’da 1, 2 ve 3 yılı doldurun.',
    ['1 Yıllık', '2 Yıllık', '3 Yıllık'],
  ],
  [
    'early',
    'Erken Kullanıcı',
    'rare',
    'emerald',
    'sprout',
    'auto',
    "Mirelo'yu ilk kullananlardan.",
    'İlk kullanıcılara verildi.',
  ],
  [
    'community_founder',
    'Topluluk Kurucusu',
    'legendary',
    'violet',
    'users',
    'auto',
    'Bir Mirelo topluluğu kurdu.',
    'Topluluklar yakında.',
  ],
] as const satisfies Row[];

export type DemoBadgeKey = (typeof rows)[number][0];

/** Every badge that the demo knows of. */
export const DEMO_CATALOG: readonly CatalogBadge[] = rows.map((row: Readonly<Row>) => {
  const [key, label, rarity, color, icon, kind, desc, how, levels = null] = row;
  return {
    key,
    label,
    desc,
    how,
    rarity,
    color,
    icon,
    kind,
    levels,
    event_ends: key === 'event_ekim_2026' ? '2026-10-31' : null,
    placeholder: key === 'community_founder',
  };
});

const PRIORITY: Record<BadgeRarity, number> = { legendary: 90, epic: 70, rare: 50, common: 30 };

const DAY_MS = 86_400_000;

/** A badge as somebody holds it. */
export function demoBadge(key: DemoBadgeKey, overrides: Partial<Badge> = {}): Badge {
  const { label, desc, how, rarity, color, icon, kind, levels } = DEMO_CATALOG.find((row) => row.key === key)!;
  const level = overrides.level ?? null;
  const levelLabel = (level !== null && levels?.[level - 1]) || null;
  return {
    key,
    label,
    desc,
    how,
    rarity,
    color,
    icon,
    level,
    tier: level,
    level_label: levelLabel,
    tier_label: levelLabel,
    since: new Date(Date.now() - 120 * DAY_MS).toISOString(),
    manual: kind !== 'auto',
    public: true,
    priority: PRIORITY[rarity],
    expires_at: null,
    granted_by: kind === 'auto' ? null : 'Mirelo Ekibi',
    ...overrides,
  };
}

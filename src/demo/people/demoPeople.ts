import type { Member } from '@/api/records/conversations';
import type { Badge } from '@/api/records/people';
import { daysAgo } from '../answering';
import { OWNER } from '../personas';
import { type DemoBadgeKey, demoBadge } from './badgeCatalog';

/** The signed-in user, in every demo world. */
export const MOCK_ME_ID = 12;

const held = (key: DemoBadgeKey, label: string, desc: string, more: Partial<Badge> = {}): Badge =>
  demoBadge(key, { level: more.tier ?? null, label, desc, since: daysAgo(200), ...more });

/** The badges that people of the demo conversations carry. */
export const demoBadges = {
  owner: held('owner', 'İşletme Sahibi', 'Bu işletmenin sahibi'),
  admin: held('admin', 'Yönetici', 'İşletme yöneticisi'),
  early: held('early', 'Erken Kullanıcı', "Mirelo'yu ilk kullananlardan", { manual: true }),
  beta: held('beta', 'Beta Test Ekibi', 'Yeni özellikleri ilk deneyenlerden', { manual: true }),
  mirelo_team: held('mirelo_team', 'Mirelo Ekibi', 'Resmî Mirelo ekibi'),
  veteran: held('veteran', 'Kıdemli', '2 yıldır Mirelo’da', { tier: 2 }),
  seller: held('seller', 'Satış Ustası', 'Ayda 1.000+ fiş', { tier: 3, tier_label: 'Altın' }),
  helper: held('helper', 'Yardımsever', 'Topluluğa yardım eden', { manual: true }),
  developer: held('developer', 'Geliştirici', "Mirelo'yu geliştiren ekipte", { manual: true }),
  bug_hunter: held('bug_hunter', 'Hata Avcısı', "Mirelo'da hata bulup bildirdi", {
    manual: true,
    tier: 2,
    tier_label: 'II',
  }),
  moderator: held('moderator', 'Moderatör', 'Topluluğu güvende tutar', { manual: true }),
};

export function mockMember(
  id: number,
  name: string,
  role: string,
  branch: string,
  badges: Badge[] = [],
  more: Partial<Member> = {},
): Member {
  const handle = name
    .split(' ')[0]!
    .toLowerCase()
    .replace(/[^a-z]/g, '');
  return { id, name, role, branch, owner: false, admin: false, handle, avatar: null, badges, mirelo: false, ...more };
}

/** The business owner, as the conversations list them. */
export const MOCK_ME_MEMBER = mockMember(MOCK_ME_ID, OWNER.firstName, 'Yönetici', 'Merkez', [
  demoBadges.developer,
  demoBadges.bug_hunter,
  demoBadges.owner,
]);

import { addDays, businessDay } from '@/api/businessDays';
import type { Campaign, CampaignAnswer, CampaignList } from '@/api/records';
import { notFound } from '../../answering';
import type { DemoContext } from '../../demoState';
import { FIRST_BRANCH, SECOND_BRANCH } from '../../personas';
import { forbidden, isManager, needTenant } from '../callers';
import type { MockBiz } from '../MockBiz';

export interface StoredCampaign extends Campaign {
  /** Lower comes first. */
  priority: number;
}

const TYPE_LABELS = {
  happy_hour: 'Mutlu saat / zaman aralığı',
  bxgy: 'X al Y öde',
  birthday: 'Doğum günü',
};

type Seed = Pick<StoredCampaign, 'id' | 'name' | 'label' | 'description'> &
  Partial<StoredCampaign> & { type: keyof typeof TYPE_LABELS };

export function seedCampaigns(biz: MockBiz): void {
  const today = businessDay(biz.now());
  const inDays = (days: number) => addDays(today, days);
  const seeds: Seed[] = [
    {
      id: 4,
      name: 'Öğle mutlu saati',
      label: 'Mutlu saat',
      type: 'happy_hour',
      starts_on: inDays(-4),
      days: [1, 2, 3, 4, 5],
      time_from: '14:00',
      time_to: '17:00',
      description: 'Hafta içi 14:00–17:00 arası tüm kahvelerde %20 indirim',
    },
    {
      id: 6,
      name: '2 Latte al 1 öde',
      label: '2 al 1 öde',
      type: 'bxgy',
      starts_on: inDays(-12),
      ends_on: inDays(18),
      days: [6, 7],
      branch_ids: [FIRST_BRANCH.id],
      description: 'Hafta sonu 2 Latte alana 1’i bedava',
    },
    {
      id: 7,
      name: 'Doğum günü tatlısı',
      label: 'Doğum günü',
      type: 'birthday',
      show_on_qr: false,
      description: 'Doğum gününde üyelere ücretsiz sufle',
    },
    {
      id: 8,
      name: 'Kış çorba menüsü',
      label: 'Çorba + ekmek',
      type: 'happy_hour',
      status: 'scheduled',
      starts_on: inDays(26),
      ends_on: inDays(140),
      time_from: '11:00',
      time_to: '15:00',
      description: 'Çorba yanında ev yapımı ekmek %50 indirimli',
    },
    {
      id: 3,
      name: 'Yaz limonatası',
      label: 'Limonata',
      type: 'happy_hour',
      active: false,
      status: 'paused',
      starts_on: inDays(-120),
      ends_on: inDays(-20),
      branch_ids: [SECOND_BRANCH.id],
      show_on_qr: false,
      description: 'Limonatada %15 indirim',
    },
  ];
  biz.campaignsList = seeds.map((seed, priority) => ({
    type_label: TYPE_LABELS[seed.type],
    active: true,
    status: 'running',
    starts_on: null,
    ends_on: null,
    days: null,
    time_from: null,
    time_to: null,
    branch_ids: null,
    show_on_qr: true,
    priority,
    ...seed,
  }));
}

function needManager(context: DemoContext): void {
  needTenant(context);
  if (!isManager(context)) throw forbidden();
}

export function campaigns(biz: MockBiz, context: DemoContext): CampaignList {
  needManager(context);
  const inOrder = [...biz.campaignsList].sort((a, b) => Number(b.active) - Number(a.active) || a.priority - b.priority);
  return { program: { enabled: true }, campaigns: inOrder };
}

function statusOf({ active, starts_on, ends_on }: StoredCampaign, today: string): Campaign['status'] {
  if (!active) return 'paused';
  if (starts_on && starts_on > today) return 'scheduled';
  return ends_on && ends_on < today ? 'ended' : 'running';
}

export function toggleCampaign(
  biz: MockBiz,
  id: number,
  wanted: boolean | undefined,
  context: DemoContext,
): CampaignAnswer & { ok: true; changed: boolean } {
  needManager(context);
  const campaign = biz.campaignsList.find((known) => known.id === id);
  if (!campaign) throw notFound('Kampanya bulunamadı.');
  const active = wanted ?? !campaign.active;
  const changed = active !== campaign.active;
  if (changed) {
    campaign.active = active;
    campaign.status = statusOf(campaign, businessDay(biz.now()));
  }
  const outcome = changed ? (active ? 'açıldı' : 'durduruldu') : active ? 'zaten açık' : 'zaten durdurulmuş';
  return { ok: true, changed, message: `"${campaign.name}" ${outcome}.`, campaign: { ...campaign } };
}

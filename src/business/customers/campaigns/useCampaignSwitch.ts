import { getApi } from '@/api/apiFactory';
import { businessDay } from '@/api/businessDays';
import { ApiError } from '@/api/errors';
import type { Campaign, CampaignList } from '@/api/records/operations';
import { putAnswer } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { toast } from '@/services/toastStore';
import { useSoleChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { bizKeys } from '../../core/bizKeys';
import { invalidateBiz } from '../../core/bizRoutes';
import { switched } from './campaignRules';

/** Whether the server may hold the campaign in another state than the phone shows after this error. */
const isUncertain = (error: unknown): boolean =>
  !(error instanceof ApiError) || [0, 403, 404].includes(error.status) || error.status >= 500;

/** Starts and stops one campaign. Its card shows the new state at once. */
export function useCampaignSwitch(campaign: Campaign) {
  const queryKey = bizKeys.campaigns(useSession((session) => session.tenantOverride));

  const show = (changed: Campaign) =>
    putAnswer<CampaignList>(
      queryKey,
      (list) => list && { ...list, campaigns: list.campaigns.map((one) => (one.id === changed.id ? changed : one)) },
    );

  return useSoleChange(`campaign ${campaign.id}`, {
    send(active: boolean) {
      show(switched(campaign, active, businessDay()));
      return getApi().toggleCampaign(campaign.id, active);
    },
    async find(active) {
      const { campaigns } = await getApi().campaigns();
      const now = campaigns.find(({ id }) => id === campaign.id);
      // A second request is refused where the first one has arrived.
      if (now?.active !== active) return getApi().toggleCampaign(campaign.id, active);
      return { campaign: now, message: `"${now.name}" ${active ? 'açıldı' : 'durduruldu'}.` };
    },
    done({ campaign: after, message }) {
      show(after);
      haptic.success();
      toast.success(message);
    },
    failed(error) {
      show(campaign);
      haptic.error();
      if (isUncertain(error)) invalidateBiz('campaigns');
    },
    failure: 'Kampanya güncellenemedi',
  });
}

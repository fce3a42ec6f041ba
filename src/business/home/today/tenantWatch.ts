import { router, useFocusEffect } from 'expo-router';
import { useRef } from 'react';
import { refreshMe } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { toast } from '@/services/toastStore';
import { useBizBranch } from '../../core/bizHooks';
import { isTenantMissing, isTenantRequired } from '../../core/tenantSwitch';

export const pickTenant = () => router.push({ pathname: '/isletme-sec', params: { neden: 'ozet' } });

/** Leaves a tenant that no longer exists. */
function forgetTenant(): void {
  const { me, setMe, setTenantOverride } = useSession.getState();
  setTenantOverride(null);
  // Its name and its modules would stay on screen until the server has answered, or for good without a network.
  if (me) setMe({ ...me, tenant: null, branch: null });
  refreshMe().catch(() => {
    // The account is read again on a later return to the app.
  });
}

/**
 * Asks a platform owner for a tenant when the home's figures need one. The question comes by itself once only for
 * each tenant: every refresh would raise it again.
 */
export function useTenantWatch(error: Error | null): void {
  const askedFor = useRef<string | null>(null);
  useFocusEffect(() => {
    if (isTenantMissing(error)) {
      const { branch, setBranch } = useBizBranch.getState();
      if (branch !== null) {
        // Perhaps only the branch is gone. The next request, for all branches, will tell.
        setBranch(null);
        return;
      }
      forgetTenant();
      toast.error('İşletme bulunamadı', 'Seçili işletme artık yok; başka bir işletme seçin.');
      pickTenant();
      return;
    }
    const tenant = String(useSession.getState().tenantOverride);
    if (!isTenantRequired(error) || askedFor.current === tenant) return;
    askedFor.current = tenant;
    pickTenant();
  });
}

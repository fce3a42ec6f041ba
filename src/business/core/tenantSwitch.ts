import { getApi } from '@/api/apiFactory';
import { ApiError, errorMessage } from '@/api/errors';
import type { PlatformTenant } from '@/api/records/business';
import type { TenantCard } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { kv } from '@/api/storage';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { isTenantRequiredError } from './bizAccessRules';

/** Where the selected branch is kept on the phone. */
export const HOME_BRANCH_KEY = 'home.branch';

/** The tenant's data that the session stores. */
export function tenantCard(tenant: PlatformTenant): TenantCard {
  const { id, name, slug, logo_url, initials, primary_color } = tenant;
  return { id, name, slug, logo_url, initials, primary_color };
}

export const isTenantRequired = isTenantRequiredError;

export function isTenantMissing(error: unknown): boolean {
  return error instanceof ApiError && error.status === 404 && useSession.getState().tenantOverride !== null;
}

export interface TenantStatus {
  label: string;
  tone: 'good' | 'muted';
}

export function tenantStatus(tenant: Pick<PlatformTenant, 'active'>): TenantStatus {
  return tenant.active ? { label: 'Etkin', tone: 'good' } : { label: 'Pasif', tone: 'muted' };
}

/** Opens a tenant, or the platform view with null, and shows the result as a toast. */
export async function enterTenant(card: TenantCard | null): Promise<boolean> {
  const before = useSession.getState();
  try {
    before.setTenantOverride(card?.id ?? null, card);
    const me = await getApi().me();
    useSession.getState().setMe(me);
    kv.remove(HOME_BRANCH_KEY);
    void queryClient.invalidateQueries({ predicate: (query) => query.queryKey[0] !== 'platform-tenants' });
    if (card) toast.success(`${me.tenant?.name ?? card.name} açıldı`, 'Özet ve bildirimler bu işletmeye ait.');
    else toast.success('İşletmeden çıkıldı');
    return true;
  } catch (error) {
    const session = useSession.getState();
    session.setTenantOverride(before.tenantOverride, before.tenantCard);
    // A refresh may have loaded the account as it was inside the tenant.
    if (before.me && session.me !== before.me) session.setMe(before.me);
    toast.error('İşletme açılamadı', errorMessage(error));
    return false;
  }
}

/** `enterTenant` for screens. Of two tenants that are tapped one after the other, the second one is open in the end. */
export const useEnterTenant = (onEntered?: () => void) =>
  useChange({ order: 'tenant', send: enterTenant, onScreen: (entered) => entered && onEntered?.() });

import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { Me, TenantCard } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { withinSession } from '@/api/sessionGuard';
import { useSession } from '@/api/sessionStore';
import { getJSON } from '@/api/storage';
import { useToast } from '@/services/toastStore';
import { useBizBranch } from './bizHooks';
import { enterTenant, HOME_BRANCH_KEY, isTenantMissing } from './tenantSwitch';

jest.mock('@/api/apiFactory', () => ({ getApi: jest.fn() }));

const card = (id: number, name: string): TenantCard => ({
  id,
  name,
  slug: name,
  logo_url: null,
  initials: name[0]!,
  primary_color: null,
});
const kafe = card(5, 'Kafe');
const lokanta = card(8, 'Lokanta');
const meIn = (tenant: TenantCard | null) => ({ user: { id: 1, platform_owner: true }, tenant }) as unknown as Me;

/** Answers the request for the account, after whatever happens meanwhile. */
function answerMe(answer: () => Me | Promise<Me>) {
  jest.mocked(getApi).mockReturnValue(withinSession({ me: async () => answer() }) as never);
}

const session = () => useSession.getState();
const lastToast = () => useToast.getState().current;

beforeEach(() => {
  useSession.setState({ token: 'owner', me: meIn(kafe) });
  session().setTenantOverride(kafe.id, kafe);
  useToast.getState().hide();
  queryClient.clear();
});

test('entering asks as the new tenant, shows it, and leaves nothing of the old one fresh', async () => {
  useBizBranch.getState().setBranch(3);
  queryClient.setQueryData(['summary', null, 5], {});
  queryClient.setQueryData(['platform-tenants', ''], {});
  answerMe(() => {
    expect(session()).toMatchObject({ tenantOverride: 8, tenantCard: lokanta });
    return meIn(card(8, 'Lokanta Bahçe'));
  });

  await expect(enterTenant(lokanta)).resolves.toBe(true);

  expect(session().me?.tenant?.name).toBe('Lokanta Bahçe');
  expect(useBizBranch.getState().branch).toBeNull();
  expect(getJSON(HOME_BRANCH_KEY, null)).toBeNull();
  expect(queryClient.getQueryState(['summary', null, 5])?.isInvalidated).toBe(true);
  expect(queryClient.getQueryState(['platform-tenants', ''])?.isInvalidated).toBe(false);
  expect(lastToast()).toMatchObject({
    kind: 'success',
    title: 'Lokanta Bahçe açıldı',
    body: 'Özet ve bildirimler bu işletmeye ait.',
  });
});

test('leaving goes back to the platform', async () => {
  answerMe(() => meIn(null));
  await expect(enterTenant(null)).resolves.toBe(true);
  expect(session()).toMatchObject({ tenantOverride: null, tenantCard: null });
  expect(lastToast()).toMatchObject({ title: 'İşletmeden çıkıldı', body: undefined });
});

test('a failed entry puts tenant, card and account back, and all branches stay selected', async () => {
  const before = session().me;
  useBizBranch.getState().setBranch(3);
  answerMe(() => {
    session().setMe(meIn(lokanta));
    throw new ApiError('Sunucu bakımda.', 503);
  });
  await expect(enterTenant(lokanta)).resolves.toBe(false);
  expect(session()).toMatchObject({ tenantOverride: 5, tenantCard: kafe });
  expect(session().me).toBe(before);
  expect(useBizBranch.getState().branch).toBeNull();
  expect(lastToast()).toMatchObject({ kind: 'error', title: 'İşletme açılamadı', body: 'Sunucu bakımda.' });
});

test.each([
  ['refused', () => Promise.reject(new ApiError('Oturum kapandı.', 401))],
  ['answered', () => meIn(lokanta)],
])('a sign-out meanwhile keeps the tenant out of the next account when the request is %s', async (_, answer) => {
  answerMe(async () => {
    await session().signOut('Oturum kapandı.');
    return answer();
  });
  void enterTenant(lokanta);
  await new Promise((settled) => setTimeout(settled));
  expect(session()).toMatchObject({ token: null, me: null, tenantOverride: null, tenantCard: null });
  expect(lastToast()).toBeNull();
});

test('nothing found means a missing tenant only while one is open', () => {
  expect(isTenantMissing(new ApiError('', 404))).toBe(true);
  expect(isTenantMissing(new ApiError('', 403))).toBe(false);
  session().setTenantOverride(null);
  expect(isTenantMissing(new ApiError('', 404))).toBe(false);
});

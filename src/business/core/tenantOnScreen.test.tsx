import { QueryClientProvider } from '@tanstack/react-query';
import { act, render, renderHook, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { Me, TenantCard } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { BranchButton, ModuleGate } from './biz';
import { useBizBranch, useInbox } from './bizHooks';
import { enterTenant, useEnterTenant } from './tenantSwitch';

jest.mock('@/api/apiFactory', () => ({ getApi: jest.fn() }));
jest.mock('expo-router', () => ({ router: { push: jest.fn() }, useLocalSearchParams: () => ({}) }));

const card = (id: number, name: string) => ({ id, name }) as TenantCard;
const NAMES: Record<number, string> = { 5: 'Kafe', 8: 'Lokanta' };

/** Answers as the tenant that is open when the request is made, each time a little later. */
const server = () => {
  const tenant = useSession.getState().tenantOverride;
  const name = tenant === null ? '' : NAMES[tenant]!;
  const later = async <Answer,>(answer: Answer) => {
    await new Promise((done) => setTimeout(done, 10));
    return answer;
  };
  return {
    me: () =>
      later({
        user: { id: 1, platform_owner: true },
        tenant: tenant === null ? null : { id: tenant, name },
        permissions: { reports: true },
        modules: {},
      }),
    branches: () => later({ branches: [{ id: tenant, name: `${name} Çarşı`, code: '' }], can_switch: true }),
    inbox: () => later({ total: 1, items: [{ title: `${name} bekliyor` }] }),
  };
};

function Screen() {
  const { data } = useInbox();
  return (
    <>
      <BranchButton />
      <ModuleGate allowed={(access) => access.reports}>
        <Text>{data?.items[0]?.title}</Text>
      </ModuleGate>
    </>
  );
}

test('from one business into the next and out again, nothing of the first stays on screen', async () => {
  jest.mocked(getApi).mockImplementation(() => server() as never);
  useSession.setState({ token: 'x', me: (await server().me()) as unknown as Me });
  render(
    <QueryClientProvider client={queryClient}>
      <Screen />
    </QueryClientProvider>,
  );
  expect(screen.getByText('Önce bir işletme seçin')).toBeTruthy();

  await act(() => enterTenant(card(5, 'Kafe')));
  expect(await screen.findByText('Kafe bekliyor')).toBeTruthy();
  act(() => useBizBranch.getState().setBranch(5));
  expect(await screen.findByText('Kafe Çarşı')).toBeTruthy();

  await act(() => enterTenant(card(8, 'Lokanta')));
  expect(screen.queryByText(/Kafe/)).toBeNull();
  expect(await screen.findByText('Lokanta bekliyor')).toBeTruthy();
  expect(await screen.findByText('Tüm şubeler')).toBeTruthy();

  await act(() => enterTenant(null));
  expect(screen.getByText('Önce bir işletme seçin')).toBeTruthy();
  expect(screen.queryByText(/Kafe|Lokanta/)).toBeNull();
});

test('of two businesses chosen one after the other the last one is open, whichever answers first', async () => {
  const me = (id: number, wait: number) => async () => {
    await new Promise((done) => setTimeout(done, wait));
    return { user: { id: 1, platform_owner: true }, tenant: { id, name: NAMES[id] } };
  };
  jest.mocked(getApi).mockImplementation(() => {
    const tenant = useSession.getState().tenantOverride!;
    return { me: me(tenant, tenant === 5 ? 60 : 10) } as never;
  });
  // Each is chosen on a list of its own: the user has left the first list and opened it again.
  for (const id of [5, 8]) {
    const { result, unmount } = renderHook(() => useEnterTenant());
    act(() => result.current.run(card(id, NAMES[id]!)));
    unmount();
  }
  await act(() => new Promise((done) => setTimeout(done, 120)));
  expect(useSession.getState()).toMatchObject({ tenantOverride: 8, me: { tenant: { id: 8 } } });
});

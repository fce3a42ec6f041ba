/*
 * Renders the gate and the error view with real access rules and checks which of their screens
 * appears. The account comes from the session store and the errors are built by hand; the API
 * refresh and the router are mocks, so calls to them can be counted.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { router } from 'expo-router';
import { Text } from 'react-native';
import { ApiError } from '@/api/errors';
import type { Me } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';
import { ModuleGate, QueryError } from './biz';

const mockRefreshMe = jest.fn();
// Jest moves this call above the imports, so the factory wraps `mockRefreshMe` in a function that
// reads it only when called, after it has been set. Jest accepts the outside variable because its
// name begins with "mock".
jest.mock('@/api/apiFactory', () => ({ refreshMeSoon: () => mockRefreshMe() }));
jest.mock('expo-router', () => ({ router: { push: jest.fn() }, useLocalSearchParams: () => ({}) }));

const me = (permissions: object, platformOwner = false) =>
  ({
    user: { id: 1, platform_owner: platformOwner },
    tenant: platformOwner ? null : { id: 5 },
    permissions,
    modules: {},
  }) as unknown as Me;

// The first account fails two checks at once, as it also lacks a tenant, and so proves that the
// server's age is tested first.
test.each([
  ['an older server, before the tenant prompt', me({ stock: true }, true), 'Sunucu güncellemesi bekleniyor'],
  ['a platform owner without a tenant', me({ reports: true }, true), 'Önce bir işletme seçin'],
  ['a role without the right', me({ reports: false }), 'Bu bölüm size kapalı'],
  ['a role with the right', me({ reports: true }), 'Satışlar'],
])('the gate for %s', (_, account, text) => {
  // The rows share one mock, and the count below would otherwise include calls of earlier rows.
  mockRefreshMe.mockClear();
  useSession.setState({ me: account });
  render(
    <ModuleGate allowed={(access) => access.reports}>
      <Text>Satışlar</Text>
    </ModuleGate>,
  );
  expect(screen.getByText(text)).toBeTruthy();
  if (text !== 'Satışlar') expect(screen.queryByText('Satışlar')).toBeNull();
  // Only the screen for missing rights asks for a fresh account record, once when it mounts.
  expect(mockRefreshMe).toHaveBeenCalledTimes(text === 'Bu bölüm size kapalı' ? 1 : 0);
});

test.each([
  [
    'a tenant is needed, whatever the status',
    new ApiError('', 403, 'tenant_required'),
    false,
    'Önce bir işletme seçin',
  ],
  ['no right, in the server’s words', new ApiError('Kasa size kapalı.', 403), false, 'Kasa size kapalı.'],
  ['a record that is gone', new ApiError('', 404), true, 'Kayıt bulunamadı'],
  ['an address that the server lacks', new ApiError('', 404), false, 'Sunucu güncellemesi bekleniyor'],
  ['no connection', new ApiError('Bağlantı yok.', 0), true, 'Bağlantı yok.'],
  ['a fault of the app', new Error('x is undefined'), false, 'Yüklenemedi'],
])('a failed load: %s', (_, error, record, text) => {
  const retry = jest.fn();
  render(<QueryError error={error} record={record} onRetry={retry} />);
  expect(screen.getByText(text)).toBeTruthy();
  const again = screen.queryByText('Yeniden dene');
  // A retry is offered for a lost connection and for errors that are not the API's; the 403 and
  // 404 rows show screens without one.
  expect(again !== null).toBe(!(error instanceof ApiError) || error.status === 0);
  if (again) {
    fireEvent.click(again);
    expect(retry).toHaveBeenCalled();
  }
});

test('the tenant prompt leads to the list of tenants', () => {
  // The status is 422 here and 403 in the table above: the code alone selects the prompt.
  render(<QueryError error={new ApiError('', 422, 'tenant_required')} />);
  fireEvent.click(screen.getByText('İşletme seç'));
  expect(router.push).toHaveBeenCalledWith('/isletme-sec');
});

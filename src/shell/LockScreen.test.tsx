import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';
import { useGroupCall } from '@/calls/core/groupCallStore';
import { leaveCalls } from '@/calls/core/loadCalls';
import { openAddress } from '@/platform/links';
import { bundleUpdates } from '@/platform/updates';
import { LockScreen } from './LockScreen';

jest.mock('@/api/apiFactory', () => ({ getApi: jest.fn() }));
jest.mock('@/calls/core/loadCalls', () => ({ leaveCalls: jest.fn() }));
jest.mock('@/platform/links', () => ({ openAddress: jest.fn(async () => {}) }));

const offline = () => Promise.reject(new Error('offline'));

beforeEach(() => void jest.replaceProperty(bundleUpdates, 'isPage', false));
afterEach(() => jest.restoreAllMocks());

function show(api: object): void {
  jest.mocked(getApi).mockReturnValue(api as never);
  useSession.setState({ token: 't', server: 'https://kafe.example' });
  render(
    <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
      <LockScreen lock={{ code: 'upgrade_required', message: 'Eski sürüm' }} />
    </SafeAreaInsetsContext>,
  );
}

test.each([
  [
    'the address that the server names',
    async () => ({ app: { download_url: 'https://dl.example/a' } }),
    'https://dl.example/a',
  ],
  ['the update page without one', async () => ({}), 'https://kafe.example/uygulama'],
  ['the update page without an answer', offline, 'https://kafe.example/uygulama'],
  ['nothing but web addresses', async () => ({ app: { download_url: 'file:///a' } }), 'https://kafe.example/uygulama'],
])('the new version comes from %s', async (_, config, url) => {
  show({ config });
  fireEvent.click(screen.getByText('Yeni sürümü indir'));
  await waitFor(() => expect(openAddress).toHaveBeenLastCalledWith(url));
});

test('a browser loads the page again', () => {
  jest.replaceProperty(bundleUpdates, 'isPage', true);
  const restart = jest.spyOn(bundleUpdates, 'restart').mockResolvedValue();
  show({});
  fireEvent.click(screen.getByText('Sayfayı yenile'));
  expect(restart).toHaveBeenCalled();
});

test('a call that still runs can be ended', () => {
  show({});
  expect(screen.queryByText('Bitir')).toBeNull();
  act(() => useGroupCall.setState({ phase: 'active' }));
  fireEvent.click(screen.getByText('Bitir'));
  expect(leaveCalls).toHaveBeenCalled();
});

test('signing out needs no connection', async () => {
  show({ logout: offline });
  fireEvent.click(screen.getByText('Çıkış yap'));
  await waitFor(() => expect(useSession.getState().token).toBeNull());
});

/*
 * Renders ProfileView with the app's own query client and a mocked API, and checks what is visible
 * while loading and after a failed refetch. The client is shared, so each test clears it at the
 * end; otherwise a cached profile would reach the next one.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { act, render, screen } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { CK } from '../communityKeys';
import { ProfileView } from './ProfileView';

/**
 * The prefix `mock` matters: Jest lifts `jest.mock` calls to the top and lets their factories
 * refer only to outer variables named like this.
 */
const mockUser = jest.fn();
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: { user: mockUser } }) }));
jest.mock('expo-router', () => ({ router: { replace: jest.fn() } }));
// The body is reduced to the name, so finding the name on screen means that ProfileView chose to
// show the profile.
jest.mock('./ProfileBody', () => ({ ProfileBody: ({ profile }: { profile: { name: string } }) => profile.name }));

test('the header stays while the server is silent', () => {
  // A promise that never settles keeps the query pending.
  mockUser.mockReturnValue(new Promise(() => {}));
  render(
    <QueryClientProvider client={queryClient}>
      <ProfileView username="ece" asTab chrome="Ayarlar" />
    </QueryClientProvider>,
  );
  expect(screen.getByText('Ayarlar')).toBeTruthy();
  queryClient.clear();
});

test.each([
  ['a block', 404, 'Kullanıcı bulunamadı'],
  ['a server that is down', 500, 'Ece Şahin'],
])('after %s a profile that was open shows what is left', async (_name, status, text) => {
  jest.useFakeTimers();
  // Seeded data counts as fresh for ProfileView's 30 seconds, so the first render shows it without
  // a request and the invalidation below starts the refetch.
  queryClient.setQueryData(CK.user('ece'), { id: 2, username: 'ece', name: 'Ece Şahin' });
  mockUser.mockRejectedValue(new ApiError('', status));
  render(
    <QueryClientProvider client={queryClient}>
      <ProfileView username="ece" />
    </QueryClientProvider>,
  );
  expect(screen.getByText('Ece Şahin')).toBeTruthy();
  void queryClient.invalidateQueries({ queryKey: CK.all });
  // Fake time lets the failing request and any pauses between retries run out without real
  // waiting.
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(mockUser).toHaveBeenCalled();
  expect(screen.getByText(text)).toBeTruthy();
  queryClient.clear();
  jest.useRealTimers();
});

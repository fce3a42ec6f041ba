import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { router } from 'expo-router';
import type { SpaceRow } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { useToast } from '@/services/toastStore';
import { SpacesStrip } from './SpacesStrip';
import { shareInvite } from './shareInvite';

const mockSpaces = { list: jest.fn(), invite: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ spaces: mockSpaces }) }));
let mockFocused = true;
jest.mock('expo-router', () => ({ router: { push: jest.fn() }, useIsFocused: () => mockFocused }));

const space = (id: number, name: string, active = false) => ({ id, name, initials: name[0], active }) as SpaceRow;

const strip = () => (
  <QueryClientProvider client={queryClient}>
    <SpacesStrip />
  </QueryClientProvider>
);
const show = () => render(strip());

afterEach(() => queryClient.clear());

test('the user’s spaces lead to their front pages, and tell what is new', async () => {
  mockSpaces.list.mockResolvedValue({ spaces: [space(4, 'Moda', true), space(5, 'Yeldeğirmeni')], templates: [] });
  show();
  fireEvent.click(await screen.findByRole('button', { name: 'Moda, yeni etkinlik' }));
  expect(router.push).toHaveBeenLastCalledWith('/alan/4');
  expect(screen.getByRole('button', { name: 'Yeldeğirmeni' })).toBeTruthy();
  expect(screen.getAllByTestId('active')).toHaveLength(1);
  fireEvent.click(screen.getByRole('button', { name: 'Topluluk kur' }));
  expect(router.push).toHaveBeenLastCalledWith('/alan/kur');
});

test('whoever comes back after hours finds them where they were', async () => {
  jest.useFakeTimers();
  mockSpaces.list.mockResolvedValue({ spaces: [space(4, 'Moda', true)], templates: [] });
  const { rerender } = show();
  await act(() => jest.advanceTimersByTimeAsync(100));
  mockFocused = false;
  rerender(strip());
  await act(() => jest.advanceTimersByTimeAsync(7_200_000));
  mockFocused = true;
  rerender(strip());
  expect(screen.getByText('Moda')).toBeTruthy();
  jest.useRealTimers();
});

test('whoever has none is offered to found one', async () => {
  mockSpaces.list.mockResolvedValue({ spaces: [], templates: [] });
  show();
  expect(await screen.findByText('Kendi topluluğunu kur')).toBeTruthy();
  expect(screen.queryByText('Toplulukların')).toBeNull();
});

test('a list that fails is neither shown nor asked for again', async () => {
  mockSpaces.list.mockClear().mockRejectedValue(new Error('offline'));
  const { container } = show();
  await screen.findByText('never', {}, { timeout: 50 }).catch(() => {});
  expect(container.textContent).toBe('');
  expect(mockSpaces.list).toHaveBeenCalledTimes(1);
});

test('an invitation that cannot be made is told, and does not fail', async () => {
  mockSpaces.invite.mockRejectedValue(new Error('Yetkiniz yok.'));
  await shareInvite(4, 'Moda');
  expect(useToast.getState().current).toMatchObject({ title: 'Davet bağlantısı alınamadı', body: 'Yetkiniz yok.' });
});

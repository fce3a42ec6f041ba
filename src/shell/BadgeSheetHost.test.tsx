import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, render, screen } from '@testing-library/react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import * as apiFactory from '@/api/apiFactory';
import type { Badge } from '@/api/records/people';
import { useSession } from '@/api/sessionStore';
import { useBadgeSheet } from '@/ui/badges/badgeSheetStore';
import { BadgeSheet, MY_BADGES_KEY } from './BadgeSheetHost';

const catalog = [
  { key: 'veteran', label: 'Kıdemli', desc: 'Uzun süredir burada.', how: 'Üç yıl kalın.', rarity: 'rare' },
];
const myBadges = jest.fn(async () => ({ catalog }));
const METRICS = { frame: { x: 0, y: 0, width: 412, height: 892 }, insets: { top: 0, left: 0, right: 0, bottom: 24 } };
let client: QueryClient;

beforeEach(() => {
  client = new QueryClient();
  myBadges.mockClear();
  jest.spyOn(apiFactory, 'getApi').mockReturnValue({ myBadges } as never);
  useSession.setState({ token: 'x' });
  render(
    <QueryClientProvider client={client}>
      <SafeAreaProvider initialMetrics={METRICS}>
        <BadgeSheet />
      </SafeAreaProvider>
    </QueryClientProvider>,
  );
});
afterEach(() => act(() => useBadgeSheet.getState().close()));

const open = (badge: Partial<Badge>, locked = false) =>
  act(async () => useBadgeSheet.getState().open({ key: 'veteran', label: 'Kıdemli', ...badge }, locked));

const EARNED = {
  rarity: 'rare',
  since: '2020-05-14T12:00:00',
  granted_by: 'Ayşe',
  expires_at: '2031-01-05T12:00:00',
};

test('an earned badge tells its dates and takes its missing words from the catalogue', async () => {
  await open(EARNED);
  expect(await screen.findByText('Uzun süredir burada.')).toBeTruthy();
  for (const text of ['Nadir', 'Ulaşıldı: 14 Mayıs 2020', 'Ayşe tarafından verildi', /^Son geçerlilik: 5 Ocak 2031/]) {
    expect(screen.getByText(text)).toBeTruthy();
  }
  expect(screen.queryByText('NASIL KAZANILIR')).toBeNull();
});

test('a locked badge tells how it is earned instead', async () => {
  client.setQueryData(MY_BADGES_KEY, { catalog });
  await open({ ...EARNED, desc: 'Kendi sözü', note: 'Yakında' }, true);
  expect(screen.getByText('Üç yıl kalın.')).toBeTruthy();
  expect(screen.getByText('Not: Yakında')).toBeTruthy();
  expect(screen.queryByText(/Ulaşıldı|verildi|geçerlilik/)).toBeNull();
  expect(myBadges).not.toHaveBeenCalled();
});

test('without a session nothing is asked', async () => {
  act(() => useSession.setState({ token: null }));
  await open({ rarity: 'mythic', manual: true, since: '2020-05-14T12:00:00' });
  expect(screen.getByText('Sıradan')).toBeTruthy();
  expect(screen.getByText('Verildi: 14 Mayıs 2020')).toBeTruthy();
  expect(myBadges).not.toHaveBeenCalled();
});

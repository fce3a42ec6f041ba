/*
 * Renders the guest sheet over a mocked API and checks the words shown for each kind of message.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { render, screen } from '@testing-library/react';
import { queryClient } from '@/api/serverCache';
import { GuestSheet } from './GuestSheet';

/**
 * The extra fields are spread last, so a given body replaces the null one.
 */
const said = (id: number, kind: string, more: object = {}) => ({
  id,
  kind,
  body: null,
  user: { id, name: 'Ece' },
  ...more,
});
const mockPeek = {
  room: { name: 'Sohbet' },
  messages: [
    said(1, 'text', { body: 'Merhaba' }),
    said(2, 'poll', { body: 'Hangi gün?' }),
    said(3, 'voice'),
    said(4, 'clip', { media: {} }),
    said(5, 'clip', { video: {} }),
  ],
};
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ spaces: { invitePeek: async () => mockPeek } }) }));

test('a guest learns what kind of message has no words', async () => {
  render(
    <QueryClientProvider client={queryClient}>
      <GuestSheet code="abc123" visible onClose={() => {}} />
    </QueryClientProvider>,
  );
  for (const words of ['Merhaba', 'Anket: Hangi gün?', 'Sesli mesaj', 'Fotoğraf', 'Video']) {
    // findByText waits, since the sheet first shows a skeleton until the mocked peek resolves. The
    // poll is expected with its prefix.
    expect(await screen.findByText(words)).toBeTruthy();
  }
});

import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { router } from 'expo-router';
import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { useChatCounts } from '@/chat/engine/conversations/conversationList';
import { useToast } from '@/services/toastStore';
import { type ActionSheetSpec, actionSheet } from '@/ui/actionSheets';
import { RequestsList } from './RequestsList';

const mockApi = {
  requests: jest.fn(),
  conversations: jest.fn(),
  acceptRequest: jest.fn(),
  declineRequest: jest.fn(),
  withdrawRequest: jest.fn(),
  person: jest.fn(),
  fileSource: () => null,
};
jest.mock('@/api/apiFactory', () => ({
  getApi: () => mockApi,
  errorMessage: jest.requireActual('@/api/errors').errorMessage,
}));
let mockInFront = true;
jest.mock('expo-router', () => ({
  router: { push: jest.fn() },
  useNavigation: () => ({ isFocused: () => mockInFront }),
}));

const request = (id: number, name: string) => ({
  id,
  message: 'Merhaba!',
  created_at: '2026-05-01T10:00:00Z',
  status: 'pending',
  user: { id: 10 + id, name, handle: 'ece', avatar: null, business: null, badges: [] },
});
const settle = () => act(() => new Promise((done) => setTimeout(done, 10)));
const press = async (name: string) => {
  fireEvent.click(await screen.findByRole('button', { name }));
  await settle();
};

async function open(): Promise<void> {
  render(
    <QueryClientProvider client={queryClient}>
      <RequestsList />
    </QueryClientProvider>,
  );
  await settle();
}

beforeEach(() => {
  queryClient.clear();
  jest.clearAllMocks();
  mockInFront = true;
  mockApi.conversations.mockRejectedValue(new ApiError('Yok', 400));
  mockApi.requests.mockResolvedValue({ incoming: [request(1, 'Ece Şahin')], outgoing: [request(2, 'Ali Can')] });
  useChatCounts.setState({ requests: 1 });
});

test('an accepted request leaves with the next list, and its conversation opens', async () => {
  await open();
  mockApi.acceptRequest.mockResolvedValue(7);
  let answer = (_list: object) => {};
  mockApi.requests.mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  await press('Kabul et');
  expect(useChatCounts.getState().requests).toBe(0);
  expect(screen.getByText('Ece Şahin')).toBeTruthy();
  expect(router.push).not.toHaveBeenCalled();
  answer({ incoming: [], outgoing: [] });
  await settle();
  expect(screen.getByText('Mesaj isteği yok')).toBeTruthy();
  expect(router.push).toHaveBeenCalledWith({ pathname: '/sohbet/[id]', params: { id: '7' } });
});

test('whoever has left meanwhile is not pulled into the conversation', async () => {
  await open();
  mockApi.acceptRequest.mockResolvedValue(7);
  mockInFront = false;
  mockApi.requests.mockClear();
  await press('Kabul et');
  expect(mockApi.requests).toHaveBeenCalled();
  expect(router.push).not.toHaveBeenCalled();
});

test('a request that comes while the list is open joins it, and one taken back leaves', async () => {
  await open();
  mockApi.requests.mockResolvedValue({ incoming: [request(1, 'Ece Şahin'), request(3, 'Can Er')], outgoing: [] });
  act(() => useChatCounts.setState({ requests: 2 }));
  await settle();
  expect(await screen.findByText('Can Er')).toBeTruthy();
  // The next change comes while the list is being fetched.
  let answer = (_list: object) => {};
  mockApi.requests.mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  act(() => useChatCounts.setState({ requests: 3 }));
  mockApi.requests.mockResolvedValue({ incoming: [request(3, 'Can Er')], outgoing: [] });
  act(() => useChatCounts.setState({ requests: 1 }));
  answer({ incoming: [request(1, 'Ece Şahin'), request(3, 'Can Er')], outgoing: [] });
  await waitFor(() => expect(screen.queryByText('Ece Şahin')).toBeNull());
});

test('declining asks how, and a refusal by the server leaves the card', async () => {
  let sheet = {} as ActionSheetSpec;
  jest.spyOn(actionSheet, 'show').mockImplementation((spec) => {
    sheet = spec;
  });
  await open();
  await press('Reddet');
  expect([sheet.title, ...sheet.options.map(({ label }) => label)]).toEqual([
    'Ece Şahin isteği',
    'Reddet',
    'Reddet ve engelle',
    'Bildir',
  ]);
  mockApi.declineRequest.mockRejectedValue(new ApiError('İstek bulunamadı.', 404));
  act(() => void sheet.options[1]!.onPress());
  await settle();
  expect(mockApi.declineRequest).toHaveBeenCalledWith(1, true);
  expect(useToast.getState().current).toMatchObject({ title: 'İşlem yapılamadı', body: 'İstek bulunamadı.' });
  expect(screen.getByText('Ece Şahin')).toBeTruthy();
  expect(useChatCounts.getState().requests).toBe(1);

  // The first request gets lost.
  let relation = { state: 'incoming', blocked: null as string | null };
  mockApi.person.mockImplementation(async () => ({ relation }));
  mockApi.declineRequest
    .mockRejectedValueOnce(new ApiError('Bağlantı yok.', 0, 'network'))
    .mockImplementation(async () => {
      relation = { state: 'none', blocked: 'me' };
    });
  act(() => void sheet.options[1]!.onPress());
  await settle();
  expect(useToast.getState().current?.title).toBe('İstek reddedildi ve kişi engellendi');
});

test('a list that cannot be fetched is not called empty', async () => {
  mockApi.requests.mockRejectedValue(new ApiError('Sunucu yanıt vermedi.', 400));
  await open();
  expect(await screen.findByText('Sunucu yanıt vermedi.')).toBeTruthy();
  expect(screen.queryByText('Mesaj isteği yok')).toBeNull();
  mockApi.requests.mockResolvedValue({ incoming: [], outgoing: [request(2, 'Ali Can')] });
  fireEvent.click(screen.getByText('Yeniden dene'));
  await settle();
  expect(screen.getByText('GÖNDERDİKLERİM')).toBeTruthy();
  expect(screen.queryByText('GELEN İSTEKLER')).toBeNull();
});

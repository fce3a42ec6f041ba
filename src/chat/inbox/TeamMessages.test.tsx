import { QueryClientProvider } from '@tanstack/react-query';
import { conversation } from '@test/chatFixtures';
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import type { ConversationSummary } from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { setConversations } from '@/chat/engine/conversations/conversationList';
import { useCommunityEnabled } from '@/community/core/communityStores';
import { ConversationRow } from './ConversationRow';
import { TeamMessages } from './TeamMessages';

const mockApi = {
  conversations: jest.fn(),
  chatConfig: jest.fn(),
  folders: jest.fn(),
  profile: jest.fn(),
  requests: jest.fn(),
  fileSource: () => null,
};
jest.mock('@/api/apiFactory', () => ({
  getApi: () => mockApi,
  errorMessage: jest.requireActual('@/api/errors').errorMessage,
}));
jest.mock('expo-router', () => ({ router: { push: jest.fn() }, useNavigation: () => ({}), useIsFocused: () => true }));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

// The list draws as many rows as fit, so everything needs a size.
jest.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(400);
jest.spyOn(Element.prototype, 'clientHeight', 'get').mockReturnValue(74);
jest.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 400, 74));

const settle = () => act(() => new Promise((done) => setTimeout(done, 50)));

const signIn = (me: { user?: object; account?: object } = {}) =>
  useSession.setState({
    token: 'a',
    me: { user: { id: 1, name: 'Ayşe Yıldırım', ...me.user }, account: { type: 'business', ...me.account } } as Me,
  });

beforeEach(() => {
  queryClient.clear();
  mockApi.conversations.mockReset().mockReturnValue(new Promise(() => {}));
  mockApi.chatConfig.mockResolvedValue({ pro: {} });
  mockApi.folders.mockClear().mockResolvedValue([]);
  mockApi.profile.mockResolvedValue({ id: 1, name: 'Ayşe', avatar: null });
  mockApi.requests.mockReturnValue(new Promise(() => {}));
  signIn();
});

async function open(): Promise<void> {
  render(
    <QueryClientProvider client={queryClient}>
      <TeamMessages />
    </QueryClientProvider>,
  );
  await settle();
}

const tab = (name: string) => screen.getByRole('tab', { name });

test('a new message in one of many conversations draws one row anew', async () => {
  const drawn: number[] = [];
  const rows = ConversationRow as unknown as { type(props: { c: ConversationSummary }): unknown };
  const draw = rows.type;
  const counter = jest.spyOn(rows, 'type').mockImplementation((props) => {
    drawn.push(props.c.id);
    return draw(props);
  });
  const list = Array.from({ length: 1000 }, (_, index) => conversation(1000 - index));
  setConversations(list);
  await open();
  expect(new Set(drawn).size).toBeGreaterThan(3);

  drawn.length = 0;
  // The server sends all rows again, the one with news first.
  const [told, ...others] = JSON.parse(JSON.stringify([list[2], ...list.filter((_, index) => index !== 2)]));
  act(() => setConversations([{ ...told, unread: 1 }, ...others]));
  await settle();
  expect(drawn).toEqual([told.id]);
  counter.mockRestore();
});

test('without a connection the list of last time stays, under the reason and a way to try again', async () => {
  setConversations([conversation(1, { title: 'Moda ekibi' })]);
  queryClient.clear();
  mockApi.conversations.mockRejectedValue(new ApiError('Sunucuya ulaşılamıyor.', 400));
  await open();
  expect(screen.getByText('Sunucuya ulaşılamıyor.')).toBeTruthy();
  expect(screen.getByText('Moda ekibi')).toBeTruthy();

  mockApi.conversations.mockResolvedValue({ conversations: [conversation(2, { title: 'Kadıköy' })], fp: 'b' });
  fireEvent.click(screen.getByText('Yeniden dene'));
  await settle();
  expect(screen.queryByText('Sunucuya ulaşılamıyor.')).toBeNull();
  expect(screen.getByText('Kadıköy')).toBeTruthy();
  expect(screen.queryByText('Moda ekibi')).toBeNull();
});

test('an empty list says why it is empty', async () => {
  setConversations([conversation(1)]);
  await open();
  fireEvent.change(screen.getByLabelText('Sohbetlerde ara'), { target: { value: 'yok ki' } });
  expect(screen.getByText('"yok ki" ile eşleşen sohbet bulunamadı.')).toBeTruthy();
  expect(screen.getByText('“yok ki” için mesajlarda ara')).toBeTruthy();
  fireEvent.click(screen.getByLabelText('Aramayı temizle'));
  fireEvent.click(tab('Şubeler'));
  expect(screen.getByText('Burada henüz sohbet yok')).toBeTruthy();
  // The way out stays while the requests are fetched.
  fireEvent.click(tab('İstekler'));
  expect(screen.queryByText('Burada henüz sohbet yok')).toBeNull();
  fireEvent.click(tab('Tümü'));
  expect(screen.getByText('Sohbet 1')).toBeTruthy();
});

test("the platform's owners have a support desk, without the tools of a team", async () => {
  signIn({ user: { platform_owner: true } });
  setConversations([conversation(1, { user_archived: true }), conversation(2, { archived: true })]);
  await open();
  expect(screen.getAllByRole('tab').map((chip) => chip.textContent)).toEqual(['Açık', 'Okunmamış', 'Arşiv']);
  expect(screen.getByRole('heading').textContent).toBe('Destek');
  expect(screen.queryByText('Kaydedilenler')).toBeNull();
  expect(mockApi.folders).not.toHaveBeenCalled();
  expect(screen.getByText('Sohbet 1')).toBeTruthy();
  fireEvent.click(tab('Arşiv'));
  expect(screen.getByText('Sohbet 2')).toBeTruthy();
});

test('a private person who owns the platform is invited to the community, until they have put it away', async () => {
  signIn({ user: { platform_owner: true }, account: { type: 'personal' } });
  useCommunityEnabled.setState({ on: true });
  setConversations([conversation(1)]);
  await open();
  fireEvent.click(screen.getByLabelText('Kapat'));
  expect(screen.queryByText('Mirelo Topluluk açıldı')).toBeNull();
  cleanup();
  await open();
  expect(screen.getByText('Sohbet 1')).toBeTruthy();
  expect(screen.queryByText('Mirelo Topluluk açıldı')).toBeNull();
  // The card of those without conversations cannot be put away.
  setConversations([]);
  await settle();
  expect(screen.getByText('Mirelo Topluluk')).toBeTruthy();
});

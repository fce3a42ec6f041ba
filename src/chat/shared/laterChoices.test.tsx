/*
 * Checks that a user's later choice wins over an earlier one whose request got no answer. The
 * tests render real pages over a mocked API, leave a request hanging through lost, make the next
 * choice, and mostly then reject the first with lose, after which it may be sent again. Small
 * variables play the server's state, so the final check is on what the server would hold, not on
 * what the page shows. Timers are real, so settle must follow each step that needs time.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { conversation, message } from '@test/chatFixtures';
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { ApiError } from '@/api/errors';
import type { ConversationDetail, Member } from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { mute } from '@/chat/engine/conversations/chatListActions';
import { setConversations } from '@/chat/engine/conversations/conversationList';
import { FolderForm } from '@/chat/folders/FolderForm';
import { InfoTiles } from '@/chat/info/InfoTiles';
import { infoFacts } from '@/chat/info/infoFacts';
import { MembersSection } from '@/chat/info/MembersSection';
import YeniGrup from '@/chat/people/YeniGrup';
import Kaydedilenler from '@/chat/saved/Kaydedilenler';
import Zamanlanmis from '@/chat/scheduled/Zamanlanmis';
import { actionSheet } from '@/ui/actionSheets';

/**
 * The rejection handed to lose when a request is to end without an answer.
 */
const silence = new ApiError('Sunucu yanıt vermedi.', 0, 'timeout');
/**
 * Filled by each test with the methods it needs; nothing here empties it between tests.
 */
const mockApi: Record<string, jest.Mock> = {};
jest.mock('@/api/apiFactory', () => ({
  ...jest.requireActual('@/api/errors'),
  // A method that no test has set returns a promise that never settles, so a page's other requests
  // neither fail nor answer.
  getApi: () => new Proxy(mockApi, { get: (api, name: string) => api[name] ?? (() => new Promise(() => {})) }),
}));
jest.mock('expo-router', () => ({
  router: { push: jest.fn() },
  useNavigation: () => ({ isFocused: () => true }),
  useLocalSearchParams: () => ({ add: '5' }),
}));
jest.mock('@/services/backNavigation', () => ({
  ...jest.requireActual('@/services/backNavigation'),
  useBackFromHere: () => jest.fn(),
}));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0, bottom: 0 }) }));

// The list draws as many rows as fit, so everything needs a size.
jest.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(400);
jest.spyOn(Element.prototype, 'clientHeight', 'get').mockReturnValue(70);
jest.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 400, 70));

/** A request that gets no answer, once the test says so. */
let lose = (_error: Error) => {};
/**
 * Each call leaves its promise pending and points `lose` at its own reject, so lose ends only the
 * latest lost request.
 */
const lost = () =>
  new Promise((_, reject) => {
    lose = reject;
  });

const settle = () => act(() => new Promise((wake) => setTimeout(wake, 30)));
const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }));
/**
 * Picks from the menu shown last, by its label. A missing label throws and so fails the test.
 */
const choose = (name: string) =>
  act(() => void menu.mock.lastCall![0].options.find(({ label }) => label === name)!.onPress());
async function open(page: ReactNode) {
  // Takes the page before off the screen, while a request it left hanging stays unanswered.
  cleanup();
  render(<QueryClientProvider client={queryClient}>{page}</QueryClientProvider>);
  await settle();
}

/**
 * No menu is drawn: the options passed to `show` are kept by the mock, and choose calls them
 * directly.
 */
const menu = jest.spyOn(actionSheet, 'show').mockReturnValue(undefined);
const member = (id: number, name: string) => ({ id, name, owner: id === 1, badges: [] }) as unknown as Member;
const folder = { id: 7, name: 'Açılış', include: ['groups'], conversation_ids: [], position: 0 };
const scheduled = {
  id: 7,
  conversation_id: 5,
  body: 'Liste',
  send_at: new Date(Date.now() + 9e7).toISOString(),
  silent: false,
  status: 'pending',
  error: null,
};

// Each case gives what is changed, the API method, the page, the label of its field and the button
// that saves.
test.each([
  ['folder', 'updateFolder', <FolderForm key="f" id={7} folder={folder as never} />, 'Klasör adı', 'Kaydet'],
  ['scheduled message', 'updateScheduled', <Zamanlanmis key="z" />, 'Zamanlanacak mesaj', /^Zamanla ·/],
])(
  'the last change of a %s holds, though one before it got no answer and is sent again',
  async (_what, name, page, field, save) => {
    setConversations([conversation(5)]);
    mockApi.scheduledList = jest.fn(async () => [scheduled]);
    let kept: { name?: string; body?: string } = {};
    // The first call hangs and stores nothing; the later ones overwrite what is kept. If 'Bir'
    // were sent again and stored after 'İki', the test would fail.
    mockApi[name] = jest
      .fn(async (_id, input) => (kept = { ...scheduled, ...folder, ...input }))
      .mockImplementationOnce(lost);
    for (const text of ['Bir', 'İki']) {
      await open(page);
      // The scheduled message must first be opened for editing from its list, while the folder's
      // form is open from the start.
      if (name === 'updateScheduled') press('Düzenle');
      await settle();
      fireEvent.change(screen.getByRole('textbox', { name: field }), { target: { value: text } });
      press(save);
      await settle();
    }
    lose(silence);
    await settle();
    // A folder keeps the text as its name and a scheduled message as its body, so either may hold
    // it.
    expect([kept.name, kept.body]).toContain('İki');
  },
);

test('whoever is removed from a group stays removed, though adding them got no answer and is sent again', async () => {
  const [ayse, mert] = [member(1, 'Ayşe Yıldırım'), member(2, 'Mert Çağlar')];
  const detail = { ...conversation(5), is_owner: true, members: [ayse] } as unknown as ConversationDetail;
  queryClient.setQueryData(chatKeys.conversation(5), detail);
  let isIn = false;
  const add = async () => {
    isIn = true;
    return { members: [ayse, mert] };
  };
  mockApi.team = jest.fn(async () => [{ id: 2, name: 'Mert Çağlar' }]);
  // Here the first request does take effect, and only its answer is lost. Sending it again would
  // put the member back in.
  mockApi.addMembers = jest.fn(add).mockImplementationOnce(() => add().then(lost as never));
  mockApi.removeMember = jest.fn(async () => {
    isIn = false;
  });
  await open(<YeniGrup />);
  fireEvent.click(screen.getByRole('checkbox', { name: /Mert/ }));
  press('Ekle (1)');

  const me = { user: { id: 1 } } as Me;
  // Given both members directly, as the cached detail above still lists just the first.
  const facts = infoFacts({
    detail: { ...detail, members: [ayse, mert] },
    row: undefined,
    me,
    config: undefined,
    pro: null,
  });
  await open(<MembersSection facts={facts} />);
  fireEvent.click(screen.getByText('Mert Çağlar'));
  choose('Gruptan çıkar');
  await settle();
  // The adding fails only now, after the removal was chosen, which is when a repeat could undo it.
  lose(silence);
  await settle();
  // isIn also starts as false, so the removal must be seen to have reached the API.
  expect(mockApi.removeMember).toHaveBeenCalled();
  expect(isIn).toBe(false);
});

test('a message leaves the saved ones at once, though the one before it waits for its answer', async () => {
  const item = (id: number) => ({
    message_id: id,
    saved_at: '2026-05-01T10:00:00Z',
    conversation: null,
    message: message(id),
  });
  mockApi.saved = jest.fn(async () => ({ items: [item(1), item(2)], next_before: null }));
  // No request is ever answered here, as this test doesn't call lose.
  mockApi.unsave = jest.fn(lost);
  await open(<Kaydedilenler />);
  for (const id of [1, 2]) {
    fireEvent.contextMenu(screen.getByText(`Mesaj ${id}`));
    choose('Çıkar');
    await settle();
  }
  // Both calls are there, so the second did not queue behind the first.
  expect(mockApi.unsave.mock.calls).toEqual([[1], [2]]);
});

test('a conversation whose sound is turned on in the list is not muted by its page afterwards', async () => {
  const row = conversation(5);
  const facts = infoFacts({
    detail: { ...row, members: [] } as unknown as ConversationDetail,
    row,
    me: null,
    config: undefined,
    pro: null,
  });
  let isMuted = false;
  // The first call changes nothing and hangs until lose; the later ones set what the server holds.
  mockApi.mute = jest
    .fn(async (_id, muted) => {
      isMuted = muted;
      return { muted };
    })
    .mockImplementationOnce(lost as never);
  await open(<InfoTiles facts={facts} />);
  press('Sessize al');
  // Starts from a row that is already muted, so this call asks for the sound to be turned on while
  // the page's muting still hangs.
  const heard = mute({ ...row, muted: true }, null);
  lose(silence);
  await act(() => heard);
  await settle();
  // The last request must be the later choice: a repeated [5, true] after it would leave the
  // conversation muted.
  expect(mockApi.mute.mock.lastCall).toEqual([5, false]);
  expect(isMuted).toBe(false);
});

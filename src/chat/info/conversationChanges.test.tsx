/*
 * Tests the sections of the page as a user meets them: a tap on the page, a choice in the action
 * sheet, then a look at what the page and the stores hold. The table covers leaving, removing and
 * muting when the first request gets no answer and a second one follows. The last test covers a
 * user who has already left and is refused on the next request. The API and the router are mocked,
 * and the sheet is replaced by a spy whose options are called directly.
 */
import { conversation } from '@test/chatFixtures';
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { router } from 'expo-router';
import { ApiError } from '@/api/errors';
import type { ConversationDetail, Member } from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import { useToast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { LeavingSection } from './dangerSections';
import { InfoTiles } from './InfoTiles';
import { infoFacts } from './infoFacts';
import { MembersSection } from './MembersSection';

const ROOM = 5;
const mockApi = {
  conversation: jest.fn(),
  conversations: jest.fn(async () => ({ conversations: [] })),
  leave: jest.fn(),
  removeMember: jest.fn(),
  mute: jest.fn(),
};
// The real error exports stay available next to the fake getApi, since components import helpers
// such as errorMessage from the same module.
jest.mock('@/api/apiFactory', () => ({ ...jest.requireActual('@/api/errors'), getApi: () => mockApi }));
// Leaving ends in dismissTo, which the tests check; the navigation reports the screen as focused.
jest.mock('expo-router', () => ({
  router: { dismissTo: jest.fn() },
  useNavigation: () => ({ isFocused: () => true }),
}));

/**
 * Id 1 is the owner, the same id that the session in the facts below has, so the viewer is Ayşe
 * and Mert can be removed.
 */
const member = (id: number, name: string) => ({ id, name, owner: id === 1, badges: [] }) as unknown as Member;
const ayse = member(1, 'Ayşe Yıldırım');
const mert = member(2, 'Mert Çağlar');
const detail = (fields: Partial<ConversationDetail> = {}) =>
  ({ ...conversation(ROOM), is_owner: true, members: [ayse, mert], ...fields }) as ConversationDetail;
/**
 * With pro null, the mute tile acts at once and does not ask for a time, which is why muting needs
 * a single tap in the table.
 */
const facts = infoFacts({
  detail: detail(),
  row: undefined,
  me: { user: { id: 1 } } as Me,
  config: undefined,
  pro: null,
});

const silence = new ApiError('Sunucu yanıt vermedi.', 0, 'timeout');
/**
 * The answer to a repeated removal when the first one did work: the member is not found, and that
 * has to count as success.
 */
const isGone = () => Promise.reject(new ApiError('Yok.', 404));

// Each entry gives a name, the section, the texts to tap, the mocked request and the outcome of
// its second call. The first text is on the page, the second is the label of an option in the
// sheet.
test.each([
  ['leaving', LeavingSection, ['Gruptan ayrıl', 'Ayrıl'], mockApi.leave, async () => {}],
  ['removing a member', MembersSection, ['Mert Çağlar', 'Gruptan çıkar'], mockApi.removeMember, isGone],
  ['muting', InfoTiles, ['Sessize al'], mockApi.mute, async () => ({ muted: true })],
])('%s happens also when the first request or its answer gets lost', async (_what, Part, taps, operation, second) => {
  queryClient.setQueryData(chatKeys.conversation(ROOM), detail());
  useThreads.setState({ threads: { [ROOM]: { ...emptyThread, detail: detail() } } });
  // What the server tells when asked again: Mert is no longer a member.
  mockApi.conversation.mockResolvedValue(detail({ members: [ayse] }));
  // The first call gets no answer and the second gets the outcome from the table, so exactly two
  // calls are expected below.
  operation.mockRejectedValueOnce(silence).mockImplementationOnce(second);
  // The spy keeps the sheet from opening and records its options.
  const asked = jest.spyOn(actionSheet, 'show').mockReturnValue(undefined);
  render(<Part facts={facts} />);
  fireEvent.click(screen.getByText(taps[0]!));
  // Muting has no second text, so no option matches undefined and the optional call does nothing.
  act(() => asked.mock.lastCall?.[0].options.find(({ label }) => label === taps[1])?.onPress());
  // The repeat does not have to follow at once; 3 seconds leaves more time than the usual limit of
  // waitFor.
  await waitFor(() => expect(operation).toHaveBeenCalledTimes(2), { timeout: 3000 });
  // The second call has been made but its result may still be on its way into the stores, hence
  // the short wait.
  await act(() => new Promise((wake) => setTimeout(wake, 20)));
  cleanup();
  expect(useToast.getState().current).toBeNull();
  const page = queryClient.getQueryData<ConversationDetail>(chatKeys.conversation(ROOM))!;
  if (Part === LeavingSection) expect(router.dismissTo).toHaveBeenCalledWith('/mesajlar');
  if (Part === MembersSection) expect(page.members).toEqual([ayse]);
  if (Part === InfoTiles) expect(page.muted).toBe(true);
  // For each entry of the table, the thread store must end up with the same conversation as the
  // query cache.
  expect(useThreads.getState().threads[ROOM]?.detail).toEqual(page);
});

test('whoever has left, though the answer got lost, is not refused the way out', async () => {
  // Forgets the call from the table above, which would otherwise satisfy the final check before
  // anything happened here.
  jest.mocked(router.dismissTo).mockClear();
  // The reset drops earlier outcomes and calls. After one silence, each further attempt is refused
  // with 403, as for someone who is no longer a member.
  mockApi.leave.mockReset().mockRejectedValueOnce(silence).mockRejectedValue(new ApiError('Üye değilsiniz.', 403));
  // Looking at the conversation is refused too, which here tells that the user is out; the page
  // must then close without an error toast.
  mockApi.conversation.mockRejectedValue(new ApiError('Yetkiniz yok.', 403));
  const asked = jest.spyOn(actionSheet, 'show').mockReturnValue(undefined);
  render(<LeavingSection facts={facts} />);
  fireEvent.click(screen.getByText('Gruptan ayrıl'));
  act(() => asked.mock.lastCall?.[0].options[0]?.onPress());
  await waitFor(() => expect(router.dismissTo).toHaveBeenCalledWith('/mesajlar'));
  expect(useToast.getState().current).toBeNull();
});

import { conversation } from '@test/chatFixtures';
import type { ConversationList, ConversationSummary } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { getJSON, kv } from '@/api/storage';
import { MireloNative } from '@/platform/mireloNative';
import {
  CONV_KEY,
  contactsFrom,
  fetchConversations,
  filterConversations,
  findConversation,
  markConversationRead,
  patchConversation,
  setConversations,
  useChatCounts,
} from './conversationList';

const mockConversations = jest.fn<Promise<ConversationList>, [fp?: string | null]>();
const mockMarkRead = async () => 0;
jest.mock('@/api/apiFactory', () => ({
  ...jest.requireActual('@/api/apiFactory'),
  getApi: () =>
    jest
      .requireActual('@/api/sessionGuard')
      .withinSession({ conversations: mockConversations, markRead: mockMarkRead }),
}));

const answer = (fields: Partial<ConversationList>): ConversationList => ({
  conversations: [],
  total: 0,
  requests: 0,
  ...fields,
});
const cached = () => queryClient.getQueryData(CONV_KEY);
const copy = () => getJSON('cache.conversations', null);
const ids = (list: readonly ConversationSummary[]) => list.map(({ id }) => id);

beforeEach(() => {
  queryClient.clear();
  kv.remove('cache.conversations');
  useChatCounts.setState({ total: 0, requests: 0 });
});

describe('fetching', () => {
  const row = conversation(1);

  test('asks with the fingerprint of the cached list, and gives that list back when it still holds', async () => {
    mockConversations.mockResolvedValueOnce(answer({ conversations: [row], fp: 'a', total: 3, requests: 1 }));
    const first = await fetchConversations();
    expect(mockConversations).toHaveBeenLastCalledWith(undefined);
    expect(first).toEqual({ list: [row], fp: 'a' });
    expect(copy()).toEqual(first);

    queryClient.setQueryData(CONV_KEY, first);
    mockConversations.mockResolvedValueOnce(answer({ unchanged: true, fp: 'a', total: 4 }));
    expect(await fetchConversations()).toBe(cached());
    expect(mockConversations).toHaveBeenLastCalledWith('a');
    expect(useChatCounts.getState()).toMatchObject({ total: 4, requests: 0 });
  });

  test('"unchanged" gives the list as it is by then, with what happened meanwhile', async () => {
    setConversations([row], 'a');
    mockConversations.mockImplementationOnce(async () => {
      patchConversation(1, (held) => ({ ...held, title: 'Yeni ad' }));
      return answer({ unchanged: true, fp: 'a' });
    });
    expect((await fetchConversations()).list[0]?.title).toBe('Yeni ad');
  });

  test('a list that a newer one has overtaken does not replace it', async () => {
    const newer = { list: [conversation(1, { unread: 2 })], fp: 'c' };
    setConversations([row], 'a');
    mockConversations.mockImplementationOnce(async () => {
      setConversations(newer.list, newer.fp);
      useChatCounts.getState().set({ total: 2 });
      return answer({ conversations: [conversation(1, { unread: 1 })], fp: 'b', total: 1 });
    });
    expect(await fetchConversations()).toEqual(newer);
    expect(copy()).toEqual(newer);
    expect(useChatCounts.getState().total).toBe(2);
  });

  test('an answer that comes after sign-out leaves nothing of the old account', async () => {
    useSession.setState({ token: 'jeton' });
    let arrive!: (list: ConversationList) => void;
    mockConversations.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)));
    void fetchConversations();
    await useSession.getState().signOut();
    arrive(answer({ conversations: [row], total: 9 }));
    await new Promise((wake) => setTimeout(wake));
    expect(copy()).toBeNull();
    expect(useChatCounts.getState().total).toBe(0);
  });
});

test('what has been read stands in the phone’s notices no more', async () => {
  const clear = jest.spyOn(MireloNative, 'clearConversationNotifications');
  await markConversationRead(5);
  expect(clear.mock.calls).toEqual([[5]]);
});

test('the number of unread messages is that of the newest answer', async () => {
  const read = async (meanwhile: () => void) => {
    setConversations([conversation(5, { unread: 2 })], 'a');
    useChatCounts.setState({ total: 2 });
    const reading = markConversationRead(5);
    meanwhile();
    await reading;
    return useChatCounts.getState().total;
  };
  expect(await read(() => {})).toBe(0);
  const hear = () => {
    setConversations([conversation(6, { unread: 1 })], 'b');
    useChatCounts.setState({ total: 1 });
  };
  expect(await read(hear)).toBe(1);
});

test('a changed row brings the list into display order', () => {
  const pinned = (id: number, pinned_at: string | null) => conversation(id, { pinned: true, pinned_at });
  const list = [
    conversation(1),
    conversation(2, { last_at: undefined }),
    conversation(3, { kind: 'announce' }),
    pinned(4, null),
    pinned(5, null),
    pinned(6, '2026-05-01'),
    conversation(7),
    conversation(8, { kind: 'support' }),
  ];
  setConversations(list);
  patchConversation(1, (row) => ({ ...row, last_at: '2027-01-01' }));
  expect(ids((cached() as { list: ConversationSummary[] }).list)).toEqual([8, 6, 4, 5, 3, 1, 7, 2]);
  expect(findConversation(1)?.last_at).toBe('2027-01-01');
});

test('a change that changes nothing wakes nobody', () => {
  setConversations([conversation(2), conversation(1)]);
  const before = cached();
  const woken = jest.fn();
  const stop = queryClient.getQueryCache().subscribe(woken);
  patchConversation(1, (row) => row);
  patchConversation(77, (row) => ({ ...row, unread: 5 }));
  const { set } = useChatCounts.getState();
  const stopCounts = useChatCounts.subscribe(woken);
  set({ total: null, requests: 0 });
  expect(woken).not.toHaveBeenCalled();
  expect(cached()).toBe(before);
  stop();
  stopCounts();
});

test.each([
  ['branches', '', [1, 2]],
  ['groups', '', [3, 4]],
  ['people', '', [5, 6, 7]],
  ['requests', '   ', [1, 2, 3, 4, 5, 6, 7, 8]],
  ['all', ' ŞİŞLİ ', [1]],
  ['all', 'isil kahve', [6]],
  ['groups', 'sisli', []],
])('the filter "%s" with the search "%s"', (key, search, expected) => {
  const kinds = ['branch', 'announce', 'group', 'group_x', 'direct', 'direct_x', 'support', 'self'] as const;
  const list = kinds.map((kind, index) => conversation(index + 1, { kind }));
  list[0]!.title = 'Şişli şubesi';
  Object.assign(list[5]!, { handle: 'ışıl', business: 'Kahve Durağı' });
  expect(ids(filterConversations(list, key, search))).toEqual(expected);
});

test('contacts are the people outside, each once, in Turkish order', () => {
  const person = (id: number, title: string, peer_id: number | null) =>
    conversation(id, { kind: 'direct_x', title, peer_id });
  const list = [
    person(1, 'Zeynep', 11),
    person(2, 'Çağla', 12),
    person(3, 'Cem', 13),
    person(4, 'Zeynep Ö.', 11),
    person(5, 'Silinmiş', null),
    conversation(6, { kind: 'direct', peer_id: 14 }),
  ];
  expect(contactsFrom(list).map(({ id, conversation_id }) => [id, conversation_id])).toEqual([
    [13, 3],
    [12, 2],
    [11, 1],
  ]);
});

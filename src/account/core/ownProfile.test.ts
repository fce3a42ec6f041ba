/*
 * Checks how a saved profile spreads from its one cache record to the chat messages and the
 * community's cache, and how a username is taken over a failing network. The real query client and
 * thread store are used; only the API is mocked. The tests differ in what the profile record holds
 * beforehand, since the comparison of old and new decides whether anything beyond that record is
 * touched.
 */
import { QueryObserver } from '@tanstack/react-query';
import { message } from '@test/chatFixtures';
import { ApiError } from '@/api/errors';
import type { ChatProfile } from '@/api/records/people';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import { applyMyProfile, PROFILE_KEY, readProfileAgain, takeUsername } from './ownProfile';

const mockApi = { setUsername: jest.fn(), profile: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => mockApi }));

const ME = 1;
const profile = (avatar: string | null) => ({ id: ME, name: 'Ayşe', avatar }) as ChatProfile;
const photos = (id: number) => useThreads.getState().threads[id]!.messages.map((one) => one.user_avatar);
/**
 * Nobody observes this entry, so invalidating it only marks it and fetches nothing; the mark stays
 * readable.
 */
const isOld = () => queryClient.getQueryState(['community', 'user', 'ayse'])?.isInvalidated;

// The community entry is written anew each time, which also clears its invalidated mark. Thread 5
// mixes an own message with a foreign one, thread 6 has no own message. The profile record starts
// out empty.
beforeEach(() => {
  queryClient.clear();
  queryClient.setQueryData(['community', 'user', 'ayse'], {});
  useSession.setState({ me: { user: { id: ME } } as Me });
  useThreads.setState({
    threads: {
      5: { ...emptyThread, messages: [message(1, { user_id: ME, user_avatar: 'eski' }), message(2)] },
      6: { ...emptyThread, messages: [message(3)] },
    },
  });
});

test('a new photo reaches the own messages and the community, and leaves other threads as they are', () => {
  // Kept to compare by identity: a thread without an outdated own photo must stay the same object,
  // not become an equal copy.
  const other = useThreads.getState().threads[6];
  applyMyProfile(profile('yeni'));
  expect(photos(5)).toEqual(['yeni', null]);
  expect(useThreads.getState().threads[6]).toBe(other);
  expect(isOld()).toBe(true);
  // Null is a value like any other here: removing the photo clears it from the own messages as
  // well.
  applyMyProfile(profile(null));
  expect(photos(5)).toEqual([null, null]);
});

test('a new username reaches the community, which knows the old one no more', () => {
  // Photo and name are the same before and after, so the username alone has to make the
  // difference.
  queryClient.setQueryData(PROFILE_KEY, profile('yeni'));
  applyMyProfile({ ...profile('yeni'), username: 'ayse.y' });
  expect(isOld()).toBe(true);
});

test('a new username whose answer got lost reaches the community, too', async () => {
  queryClient.setQueryData(PROFILE_KEY, profile('yeni'));
  const saved = { ...profile('yeni'), username: 'ayse.y' };
  // Invalidating refetches only queries that somebody observes. Without this observer the cache
  // would keep the old profile, before and after would be equal, and the community would not be
  // told.
  const shown = new QueryObserver(queryClient, { queryKey: PROFILE_KEY, queryFn: async () => saved });
  const end = shown.subscribe(() => {});
  await readProfileAgain();
  end();
  expect(isOld()).toBe(true);
});

test('a look at the server that began before the change does not bring the old photo back', async () => {
  queryClient.setQueryData(PROFILE_KEY, profile('eski'));
  let arrive!: (old: ChatProfile) => void;
  const queryFn = () => new Promise<ChatProfile>((resolve) => (arrive = resolve));
  // With `staleTime: 0` a request starts although the record was written just now. Its answer is
  // held back until `arrive` is called, after the change.
  const look = queryClient.fetchQuery({ queryKey: PROFILE_KEY, queryFn, staleTime: 0 });
  applyMyProfile(profile('yeni'));
  arrive(profile('eski'));
  // The late answer has to be dealt with before the cache is read, or the test would pass without
  // proving anything.
  await look;
  expect(queryClient.getQueryData<ChatProfile>(PROFILE_KEY)?.avatar).toBe('yeni');
});

test('without a new photo or name only the profile is new', () => {
  queryClient.setQueryData(PROFILE_KEY, profile('yeni'));
  // `bio` is not among the fields that the community shows, so the thread store must not notify
  // its subscribers even once.
  const told = jest.fn();
  const end = useThreads.subscribe(told);
  applyMyProfile({ ...profile('yeni'), bio: 'Kahve' });
  end();
  expect(queryClient.getQueryData<ChatProfile>(PROFILE_KEY)?.bio).toBe('Kahve');
  expect([told.mock.calls.length, isOld()]).toEqual([0, false]);
});

// The second column is the username that the server reports after the silence, the third how often
// `setUsername` must have been called. If the request was lost, the server still says `ayse` and
// the name is sent again: 2 calls. If only the answer was lost, it says `ayse.y` already and the
// look at the profile settles it: 1 call.
test.each([
  ['request', 'ayse', 2],
  ['answer', 'ayse.y', 1],
])('a username is taken though the first %s got lost', async (_, found, requests) => {
  const taken = { ...profile(null), username: 'ayse.y' };
  mockApi.profile.mockResolvedValue({ ...taken, username: found });
  mockApi.setUsername
    .mockReset()
    .mockRejectedValueOnce(new ApiError('', 0, 'network'))
    .mockResolvedValue(taken);
  await expect(takeUsername('ayse.y')).resolves.toEqual(taken);
  expect(mockApi.setUsername).toHaveBeenCalledTimes(requests);
});

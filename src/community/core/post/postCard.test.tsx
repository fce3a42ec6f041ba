/*
 * Tests PostCard from the outside, by what it shows and by what it sends, with the API, the router
 * and expo-image replaced. Timers are faked, so double taps, ages and the seen mark move on only
 * when `wait` advances the clock. The patches, the cache and the seen marks live outside the
 * components and are emptied before each test. Buttons and links are found by role and by the
 * label a screen reader gets, so a changed label breaks these tests too.
 */
import { anyPost } from '@test/communityFixtures';
import { act, fireEvent, render, screen, within } from '@testing-library/react';
import { router } from 'expo-router';
import type { CommunityPost } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { CK } from '../communityKeys';
import { usePostPatches } from '../communityStores';
import { resetSeen } from '../seenMarks';
import { PostCard } from './postCard';

/**
 * The name has to begin with "mock": Jest lifts jest.mock above the imports and lets its factory
 * use only outer variables named so. The object is read when getApi is called, by which time it
 * exists.
 */
const mockCommunity = { like: jest.fn(), seen: jest.fn(), publish: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockCommunity }) }));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
// The real one fetches a picture before it draws it.
jest.mock('expo-image', () => ({
  Image: ({ source }: { source: { uri: string } }) => <img alt="" src={source.uri} />,
}));

/**
 * A card 360 wide leaves 336 for the photos, after an inset of 12 on both sides. The scroll
 * positions below are multiples of that.
 */
const card = (post: CommunityPost) => <PostCard post={post} width={360} />;
const show = (fields: Partial<CommunityPost>, id = 5) => render(card(anyPost(id, fields)));
const button = (name: string | RegExp) => screen.getByRole('button', { name });
/**
 * The async advance also lets promises settle between timers, and `act` applies the renders that
 * follow.
 */
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const media = (...ids: number[]) => ids.map((id) => ({ id, url: `https://mirelo.test/${id}.jpg`, thumb: '' }));
const pictures = () => [...document.querySelectorAll('img')].map(({ src }) => src);

// clearAllMocks forgets the calls but keeps set return values. The other resets matter because
// several tests use post 5, and its patches or seen mark would otherwise carry over.
beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  useSession.setState({ token: 'a', server: 'https://mirelo.test' });
  usePostPatches.getState().reset();
  queryClient.clear();
  resetSeen();
});
afterEach(() => jest.useRealTimers());

// Caption --------------------------------------------------------------------

test('uncovers one spoiler at a time, with all of its marked pieces', () => {
  // The mark around "iki" cuts the first spoiler into two spans, so two spoilers give three
  // covered buttons. One click clears the first two.
  show({ caption: '||bir *iki*|| ve ||üç||' });
  const covered = () => screen.queryAllByRole('button', { name: 'Gizli metni göster' }).map((one) => one.textContent);
  expect(covered()).toEqual(['••• ', '•••', '••']);
  fireEvent.click(screen.getAllByRole('button', { name: 'Gizli metni göster' })[0]!);
  expect(covered()).toEqual(['••']);
  expect(screen.getByText('iki')).toBeTruthy();
});

test('links only the members and tags that the server has found', () => {
  const entities = { hashtags: ['moda'], mentions: [{ username: 'Deniz' }] };
  show({ caption: '@deniz @kimse #Moda #yok', entities });
  expect(screen.getAllByRole('link').map((one) => one.textContent)).toEqual(['@deniz', '#Moda']);
  fireEvent.click(screen.getByText('@deniz'));
  fireEvent.click(screen.getByText('#Moda'));
  expect(jest.mocked(router.push).mock.calls).toEqual([['/topluluk/u/deniz'], ['/topluluk/etiket/Moda']]);
});

test('grows old while it is shown', async () => {
  show({ created_at: new Date().toISOString() });
  expect(screen.getByText(/şimdi/)).toBeTruthy();
  // Three minutes pass, yet the pattern also takes 2, as the shown age may lag behind the clock by
  // up to one refresh.
  await wait(180_000);
  expect(screen.getByText(/[23] dk/)).toBeTruthy();
});

// Photos ---------------------------------------------------------------------

test('likes by a double tap, once for three quick taps and never for slow ones', async () => {
  mockCommunity.like.mockResolvedValue({ liked: true, likes_count: 1 });
  show({ media: media(1) });
  const tap = () => fireEvent.click(screen.getByRole('img', { name: 'Fotoğraf' }));
  tap();
  // 300 ms is too slow for a double tap. The second wait keeps that tap from pairing with the
  // quick ones that follow.
  await wait(300);
  tap();
  await wait(300);
  expect(mockCommunity.like).not.toHaveBeenCalled();

  // Taps one and two make the double tap, and the third must not add another like. The last pause
  // lets everything settle before the label is read.
  for (const pause of [100, 100, 1000]) {
    tap();
    await wait(pause);
  }
  expect(button(/^Beğenildi, 1/)).toBeTruthy();
  // A double tap never takes a like back.
  tap();
  tap();
  await wait(1000);
  // One call for the whole test: neither the slow taps nor the double tap on a liked post sent
  // anything.
  expect(mockCommunity.like.mock.calls).toEqual([[5, true]]);
});

test('loads the photos next to the one in view', () => {
  show({ media: media(1, 2, 3, 4) });
  expect(screen.getByText('1/4')).toBeTruthy();
  expect(pictures()).toEqual(['https://mirelo.test/1.jpg', 'https://mirelo.test/2.jpg']);

  const pager = screen.getByLabelText('4 fotoğraf');
  // Two widths of 336 bring the third photo into view. Its neighbours 2 and 4 are then loaded, and
  // photo 1 is dropped.
  pager.scrollLeft = 2 * 336;
  fireEvent.scroll(pager);
  expect(screen.getByText('3/4')).toBeTruthy();
  expect(pictures()).toEqual([2, 3, 4].map((id) => `https://mirelo.test/${id}.jpg`));
});

// The card in its list -------------------------------------------------------

test('starts anew for another post', () => {
  // Forty times "uzun " makes 200 characters, enough to be folded. Both posts share this caption,
  // so only the new id can reset the card.
  const caption = `||sır|| ${'uzun '.repeat(40)}`;
  const { rerender } = show({ caption, media: media(1, 2, 3) });
  fireEvent.click(button('Gizli metni göster'));
  fireEvent.click(button('Açıklamanın devamını göster'));
  const pager = screen.getByLabelText('3 fotoğraf');
  pager.scrollLeft = 336;
  fireEvent.scroll(pager);
  expect(screen.getByText('2/3')).toBeTruthy();

  rerender(card(anyPost(6, { caption, media: media(4, 5, 6) })));
  expect(screen.getByText('1/3')).toBeTruthy();
  expect(button('Gizli metni göster')).toBeTruthy();
  expect(button('Açıklamanın devamını göster')).toBeTruthy();
});

// Post 1 leaves after 900 ms, too early; post 3 is the user's own and post 4 is hidden. That
// leaves post 2, sent as a list of ids in a single call, hence the three brackets.
test("marks somebody else's post as seen after a second", async () => {
  const { rerender } = show({}, 1);
  await wait(900);
  rerender(card(anyPost(2)));
  await wait(1000);
  rerender(card(anyPost(3, { is_mine: true })));
  await wait(1000);
  rerender(card(anyPost(4, { status: 'hidden' })));
  await wait(5000);
  expect(mockCommunity.seen.mock.calls).toEqual([[[2]]]);
});

test('gives the comments their post, unless a newer copy is there', async () => {
  const post = anyPost(5);
  render(card(post));
  fireEvent.click(button(/^Yorumlar/));
  // An update time of 0 makes the cached copy older than any fetched one. The copy set below with
  // time 1 is therefore newer and must survive the second press.
  expect(queryClient.getQueryState(CK.post(5))).toMatchObject({ data: post, dataUpdatedAt: 0 });

  queryClient.setQueryData(CK.post(5), anyPost(5, { comments_count: 2 }), { updatedAt: 1 });
  // Lets the guard against double presses run out, so that the next press counts.
  await wait(1000);
  fireEvent.click(button(/^Yorumlar/));
  // It stays as old as it was, so that the comments fetch it anew.
  expect(queryClient.getQueryState(CK.post(5))).toMatchObject({ data: { comments_count: 2 }, dataUpdatedAt: 1 });
  expect(router.push).toHaveBeenLastCalledWith('/topluluk/yorumlar/5');
});

test('publishes a draft once, and offers it again after a failure', async () => {
  // The draft is private and has a view count of 0, so both texts would appear if the draft status
  // did not suppress them.
  const { container } = show({ status: 'draft', is_mine: true, visibility: 'private', views_count: 0 });
  expect(container.textContent).not.toContain('Sadece sen görüyorsun');
  expect(container.textContent).not.toContain('görüntülenme');
  // Taken out of the promise so that the test decides when publishing fails. Until then the button
  // is busy, and the second click must do nothing.
  let fail = (_: Error) => {};
  mockCommunity.publish.mockReturnValue(
    new Promise((_, reject) => {
      fail = reject;
    }),
  );
  fireEvent.click(button('Taslağı yayınla'));
  fireEvent.click(button('Taslağı yayınla'));
  expect(within(button('Taslağı yayınla')).getByText('Yayınlanıyor…')).toBeTruthy();
  await act(async () => fail(new Error('Olmadı')));
  expect(within(button('Taslağı yayınla')).getByText('Yayınla')).toBeTruthy();
  expect(mockCommunity.publish).toHaveBeenCalledTimes(1);
});

test('takes no room once the post is deleted', () => {
  const { container } = show({});
  act(() => usePostPatches.getState().remove(5));
  expect(container.textContent).toBe('');
});

import { anyPost } from '@test/communityFixtures';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { router } from 'expo-router';
import { ApiError } from '@/api/errors';
import type { CommunityPost, CommunityProfile, CommunitySearchAnswer } from '@/api/records/community';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { chatKeys } from '@/chat/engine/chatKeys';
import { copyText } from '@/platform/clipboard';
import { useToast } from '@/services/toastStore';
import { type ActionSheetSpec, actionSheet } from '@/ui/actionSheets';
import {
  confirmBlock,
  confirmDeletePost,
  confirmUnfollow,
  copyPostLink,
  followUser,
  publishDraft,
  reportPost,
  setVisibility,
  unfollowUser,
} from './communityActions';
import { CK } from './communityCore';
import { RowFollow } from './communityKit';
import { openPostMenu, openProfileMenu } from './communityMenus';
import { currentPost, usePostPatches } from './communityStores';
import { messageUser } from './messageUser';
import { finishMusicPick, pickMusic } from './music/musicPicker';

const mockCommunity = {
  follow: jest.fn(),
  unfollow: jest.fn(),
  updatePost: jest.fn(),
  deletePost: jest.fn(),
  publish: jest.fn(),
  block: jest.fn(),
  post: jest.fn(),
};
const mockApi = { community: mockCommunity, person: jest.fn(), openDirect: jest.fn(), sendRequest: jest.fn() };
jest.mock('@/api/apiFactory', () => ({
  getApi: () => jest.requireActual('@/api/sessionGuard').withinSession(mockApi),
  errorMessage: jest.requireActual('@/api/errors').errorMessage,
}));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
jest.mock('@/platform/clipboard', () => ({ copyText: jest.fn() }));

let sheet: ActionSheetSpec;
const labels = () => sheet.options.map(({ label }) => label);
const choose = (label: string) => act(async () => sheet.options.find((one) => one.label === label)!.onPress());
const told = () => useToast.getState().current;

const profile = { id: 2, username: 'ece', name: 'Ece', relation: { following: 'none' } } as CommunityProfile;
const post = (fields = {}) => anyPost(5, { visibility: 'public', comments_enabled: true, ...fields });

beforeEach(() => {
  jest.clearAllMocks();
  jest.spyOn(actionSheet, 'show').mockImplementation((spec) => {
    sheet = spec;
  });
  useToast.setState({ current: null });
  useSession.setState({ token: 'a', server: 'https://mirelo.test/' });
  usePostPatches.getState().reset();
  queryClient.clear();
});

// Menus ----------------------------------------------------------------------

const page = { name: 'Moda Kahve', slug: 'moda-kahve' };
const song = { provider: 'spotify', id: 's', title: 'Gülpembe', artist: '', url: '', embed: '' };

test.each([
  [
    'an own post',
    { is_mine: true },
    'Ece Şahin',
    'Açıklamayı düzenle, Şarkı ekle, Kimler görebilir: Herkes, Yorumları kapat, Bağlantıyı kopyala, Mesajlar’a gönder, Gönderiyi sil',
  ],
  [
    'an own private post with a song',
    { is_mine: true, music: song, visibility: 'private', comments_enabled: false },
    'Ece Şahin',
    'Açıklamayı düzenle, Şarkıyı değiştir, Şarkıyı kaldır, Kimler görebilir: Sadece ben, Yorumları aç, Bağlantıyı kopyala, Mesajlar’a gönder, Gönderiyi sil',
  ],
  [
    'an own post of a page',
    { is_mine: true, page },
    'Moda Kahve',
    'Açıklamayı düzenle, Yorumları kapat, Bağlantıyı kopyala, Mesajlar’a gönder, Gönderiyi sil',
  ],
  [
    "somebody's post",
    {},
    'Ece Şahin',
    'Bağlantıyı kopyala, Mesajlar’a gönder, Ece Şahin sessize al, Ece Şahin engelle, Gönderiyi bildir',
  ],
  ['the post of a page', { page }, 'Moda Kahve', 'Bağlantıyı kopyala, Mesajlar’a gönder, Gönderiyi bildir'],
])('the menu of %s', (_name, fields, title, options) => {
  openPostMenu(post(fields), { onEditCaption: () => {} });
  expect([sheet.title, labels().join(', ')]).toEqual([title, options]);
});

test('the menu of a profile offers what the relation allows', () => {
  openProfileMenu({ ...profile, relation: null });
  expect(labels()).toEqual(['Profil bağlantısını kopyala']);
  openProfileMenu({ ...profile, relation: { muted: true, followed_by: true } });
  expect(labels().slice(1)).toEqual(['Sessizden çıkar', 'Takipçilerimden çıkar', 'Engelle', 'Profili bildir']);
});

// Actions --------------------------------------------------------------------

test('of two quick choices of the audience the second holds, here and on the server', async () => {
  const server: string[] = [];
  const answers: (() => void)[] = [];
  mockCommunity.updatePost.mockImplementation(async (_id, { visibility }) => {
    await new Promise<void>((answer) => answers.push(answer));
    server.push(visibility);
    return post({ visibility });
  });
  setVisibility(post(), 'private');
  setVisibility(currentPost(post()), 'followers');
  expect(answers).toHaveLength(1);
  await act(async () => answers[0]!());
  await act(async () => answers[1]!());
  expect(server).toEqual(['private', 'followers']);
  expect(currentPost(post()).visibility).toBe('followers');
  expect(told()).toMatchObject({ title: 'Kaydedildi', body: 'Kimler görebilir: Takipçiler' });
});

test('a failed choice of the audience is taken back', async () => {
  mockCommunity.updatePost.mockRejectedValue(new ApiError('Olmaz.', 422));
  await act(async () => setVisibility(post(), 'private'));
  expect(currentPost(post()).visibility).toBe('public');
  expect(told()).toMatchObject({ title: 'Yapılamadı', body: 'Olmaz.' });
});

test('a post counts as deleted when an earlier attempt has done it', async () => {
  const lost = new ApiError('', 0, 'network');
  mockCommunity.deletePost.mockRejectedValueOnce(lost).mockRejectedValue(new ApiError('', 404));
  const after = jest.fn();
  confirmDeletePost(post(), after);
  await choose('Sil');
  expect(usePostPatches.getState().gone.has(5)).toBe(true);
  expect(after).toHaveBeenCalled();
  expect(told()?.title).toBe('Gönderi silindi');
});

test('a published draft joins the profile, also when only the answer got lost', async () => {
  const posts = CK.userPosts('ece');
  queryClient.setQueryData(posts, {});
  mockCommunity.publish.mockRejectedValue(new ApiError('Sunucu yanıt vermedi.', 0, 'timeout'));
  mockCommunity.post.mockResolvedValue(post({ status: 'draft' }));
  expect(await publishDraft(post({ status: 'draft' }))).toBe(false);
  expect(told()?.title).toBe('Yayınlanamadı');
  mockCommunity.post.mockResolvedValue(post());
  expect(await publishDraft(post({ status: 'draft' }))).toBe(true);
  expect(told()?.title).toBe('Yayınlandı');
  expect(queryClient.getQueryState(posts)?.isInvalidated).toBe(true);

  // The first request never came.
  mockCommunity.post.mockResolvedValue(post({ status: 'draft' }));
  mockCommunity.publish.mockRejectedValueOnce(new ApiError('', 0, 'network')).mockResolvedValue(post());
  expect(await publishDraft(post({ status: 'draft' }))).toBe(true);
});

test('a draft goes out only once the server knows that nobody else may see it', async () => {
  const draft = post({ id: 6, status: 'draft' });
  let audience = draft.visibility;
  // The menu's own request hangs.
  mockCommunity.updatePost.mockReturnValueOnce(new Promise(() => {}));
  mockCommunity.updatePost.mockImplementation(async (_id, { visibility }) => {
    audience = visibility;
    return draft;
  });
  mockCommunity.publish.mockImplementation(async () => post({ id: 6, status: 'visible', visibility: audience }));
  setVisibility(draft, 'private');
  expect(await publishDraft(draft)).toBe(true);
  expect(queryClient.getQueryData(CK.post(6))).toMatchObject({ status: 'visible', visibility: 'private' });
});

test.each([
  ['a moment', 1500, true],
  ['so long that the choice is given up', 4200, true],
  ['so long that its first "Yayınla" fails, too', 7000, false],
])('a draft for nobody else goes out to nobody else when the line is gone for %s', async (_, gone, isInTime) => {
  jest.useFakeTimers();
  const began = Date.now();
  const held = post({ id: 8, status: 'draft' });
  const published: string[] = [];
  const answer = async (fields = {}) => {
    if (Date.now() - began < gone) throw new ApiError('', 0, 'network');
    return { ...Object.assign(held, fields) };
  };
  mockCommunity.updatePost.mockImplementation((_id, fields) => answer(fields));
  mockCommunity.post.mockImplementation(() => answer());
  mockCommunity.publish.mockImplementation(async () => {
    const now = await answer({ status: 'visible' });
    published.push(now.visibility);
    return now;
  });
  const draft = { ...held };
  setVisibility(draft, 'private');
  await jest.advanceTimersByTimeAsync(500);
  const publishing = publishDraft(draft);
  await jest.advanceTimersByTimeAsync(10_000);
  expect(await publishing).toBe(isInTime);
  if (!isInTime) expect(await publishDraft(draft)).toBe(true);
  expect([published, currentPost(draft).visibility]).toEqual([['private'], 'private']);
  jest.useRealTimers();
});

test('an audience chosen while a draft is being published stays, though that answer comes later', async () => {
  const draft = post({ id: 10, status: 'draft', visibility: 'private' });
  const answer = Promise.withResolvers<CommunityPost>();
  mockCommunity.publish.mockReturnValue(answer.promise);
  const publishing = publishDraft(draft);
  mockCommunity.updatePost.mockResolvedValue({ ...draft, visibility: 'public' });
  await act(async () => setVisibility(draft, 'public'));
  answer.resolve({ ...draft, status: 'visible' });
  await publishing;
  expect(currentPost(draft)).toMatchObject({ status: 'visible', visibility: 'public' });
});

test('an author who then wants a draft for everybody after all gets that, though it already looks so', async () => {
  const draft = post({ id: 9, status: 'draft' });
  mockCommunity.updatePost.mockRejectedValue(new ApiError('Olmaz.', 422));
  await act(async () => setVisibility(draft, 'private'));
  setVisibility(currentPost(draft), 'public');
  mockCommunity.updatePost.mockClear().mockResolvedValue(draft);
  mockCommunity.publish.mockResolvedValue(post({ id: 9, status: 'visible' }));
  await publishDraft(draft);
  expect(mockCommunity.updatePost.mock.calls).toEqual([[9, { visibility: 'public' }]]);
});

test('somebody whose block got no answer is blocked all the same', async () => {
  mockCommunity.block
    .mockRejectedValueOnce(new ApiError('Sunucu yanıt vermedi.', 0, 'timeout'))
    .mockResolvedValue(null);
  confirmBlock(profile);
  await choose('Engelle');
  expect(told()?.title).toBe('Ece engellendi');
});

test('the posts of somebody who is blocked leave the lists at once, and can come back into them', async () => {
  const byPage = anyPost(6, { page: page as CommunityPost['page'] });
  const feed = { pages: [{ posts: [post(), byPage] }, { posts: [anyPost(7)] }], pageParams: [] };
  queryClient.setQueryData(CK.feed, feed);
  mockCommunity.block.mockResolvedValue(null);
  openPostMenu(post());
  await choose('Ece Şahin engelle');
  await choose('Engelle');
  expect(queryClient.getQueryData(CK.feed)).toMatchObject({ pages: [{ posts: [byPage] }, { posts: [] }] });
  expect(usePostPatches.getState().gone.size).toBe(0);
});

test('a follow that is slow or gets lost does not undo what was chosen since', async () => {
  let lose = (_: Error) => {};
  mockCommunity.follow.mockReturnValue(new Promise((_, reject) => (lose = reject)));
  mockCommunity.unfollow.mockResolvedValue({ profile });
  const following = followUser(profile);
  const ending = unfollowUser(profile);
  expect(mockCommunity.unfollow).not.toHaveBeenCalled();
  lose(new ApiError('', 0, 'network'));
  await following;
  expect(await ending).toBe('none');
  expect(mockCommunity.follow).toHaveBeenCalledTimes(1);
});

test('a profile that arrives after the account has changed is not taken in', async () => {
  let arrive = (_answer: unknown) => {};
  mockCommunity.follow.mockReturnValue(
    new Promise((resolve) => {
      arrive = resolve;
    }),
  );
  void followUser(profile);
  await useSession.getState().signOut();
  await act(async () => arrive({ state: 'pending', profile }));
  expect(queryClient.getQueryData(CK.user('ece'))).toBeUndefined();
  expect(told()).toBeNull();
});

test('a look at the profile that began before the follow does not take it back on screen', async () => {
  const followed = { ...profile, relation: { following: 'active' } } as CommunityProfile;
  mockCommunity.follow.mockResolvedValue({ state: 'active', profile: followed });
  queryClient.setQueryData(CK.user('ece'), profile);
  let arrive!: (old: CommunityProfile) => void;
  const queryFn = () => new Promise<CommunityProfile>((resolve) => (arrive = resolve));
  const look = queryClient.fetchQuery({ queryKey: CK.user('ece'), queryFn, staleTime: 0 });
  await followUser(profile);
  arrive(profile);
  await look;
  expect(queryClient.getQueryData(CK.user('ece'))).toEqual(followed);
});

test('unfollowing asks first, in words for a request and for a private account', () => {
  confirmUnfollow({ ...profile, name: '' }, 'pending', () => {});
  expect([sheet.message, labels()]).toEqual(['Bu kişi henüz isteğini onaylamadı.', ['İsteği geri çek']]);
  confirmUnfollow({ ...profile, is_private: true }, 'active', () => {});
  expect([sheet.title, labels()]).toEqual(['Ece takipten çıkarılsın mı?', ['Takibi bırak']]);
  expect(sheet.message).toContain('Hesap gizli');
});

/** Presses a button, so long after the last press. */
async function press(button: HTMLElement, after = 1000): Promise<void> {
  const at = performance.now() + after;
  jest.spyOn(performance, 'now').mockReturnValue(at);
  await act(async () => void fireEvent.click(button));
}

test('a row follows, takes it back, and starts anew for the next person', async () => {
  const user = { id: 2, username: 'ece', name: 'Ece', following: 'none' as const };
  mockCommunity.follow.mockResolvedValue({ state: 'active', profile });
  mockCommunity.unfollow.mockResolvedValue({ profile });
  const { rerender, container } = render(<RowFollow u={user} />);
  const named = (name: string) => screen.getByRole('button', { name });
  await press(named('Takip et'));
  await press(named('Takiptesin'), 200);
  expect(actionSheet.show).not.toHaveBeenCalled();
  await press(named('Takiptesin'));
  await choose('Takibi bırak');
  expect(mockCommunity.unfollow).toHaveBeenCalledWith(2);
  await press(named('Takip et'));
  rerender(<RowFollow u={{ ...user, id: 3 }} />);
  expect(screen.getByRole('button', { name: 'Takip et' })).toBeTruthy();
  rerender(<RowFollow u={{ ...user, following: undefined }} />);
  expect(container.textContent).toBe('');
});

test('an unfollow holds, and its button stays, though an older list comes while it is under way', async () => {
  const user = { id: 2, username: 'ece', name: 'Ece', following: 'none' as const };
  mockCommunity.follow.mockResolvedValue({ state: 'active', profile });
  let answer!: (answer: object) => void;
  mockCommunity.unfollow.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  const { rerender } = render(<RowFollow u={user} />);
  const button = screen.getByRole('button');
  await press(button);
  await press(button);
  await choose('Takibi bırak');
  rerender(<RowFollow u={{ ...user, following: 'active' }} />);
  await act(async () => answer({ profile }));
  expect(screen.getByRole('button', { name: 'Takip et' })).toBe(button);
});

test('whoever is followed on their own page counts as followed where they were found', async () => {
  const found = { id: 2, username: 'ece', name: 'Ece', following: 'none' as const };
  const search = CK.search('ece', 'all');
  const row = () => queryClient.getQueryData<CommunitySearchAnswer>(search)!.people[0]!;
  queryClient.setQueryData(search, { people: [found] });
  const { rerender } = render(<RowFollow u={row()} />);
  mockCommunity.follow.mockResolvedValue({ state: 'active', profile });
  await act(async () => void (await followUser(profile)));
  rerender(<RowFollow u={row()} />);
  expect(screen.getByRole('button', { name: 'Takiptesin' })).toBeTruthy();
});

test('a link names the server once, and a refused clipboard is told', async () => {
  jest.mocked(copyText).mockResolvedValueOnce(true).mockResolvedValueOnce(false);
  await copyPostLink(post({ share_path: '/topluluk/p/5' }));
  expect(copyText).toHaveBeenCalledWith('https://mirelo.test/topluluk/p/5');
  expect(told()?.title).toBe('Bağlantı kopyalandı');
  await copyPostLink(post());
  expect(told()?.title).toBe('Kopyalanamadı');
});

test('the report of a page post names the page and nobody', () => {
  reportPost(post({ page }));
  expect(router.push).toHaveBeenCalledWith({ pathname: '/bildir', params: { t: 'post', id: '5', ad: 'Moda Kahve' } });
});

test('a second song pick ends the first', async () => {
  const first = pickMusic();
  const second = pickMusic();
  finishMusicPick(song as never);
  finishMusicPick(null);
  expect([await first, await second]).toEqual([null, song]);
});

// Messages -------------------------------------------------------------------

const inFront = () => true;
const CHAT = { pathname: '/sohbet/[id]', params: { id: '9' } };

test.each([
  [{ state: 'connected', conversation_id: 9 }, CHAT],
  [{ state: 'colleague' }, CHAT],
  [{ state: 'incoming' }, '/istekler'],
  [{ state: 'requested' }, 'İstek bekleniyor'],
  [{ state: 'none', blocked: 'me', can_request: false }, 'Mesajlaşılamıyor'],
  [{ state: 'none', can_request: false }, 'Mesaj isteği kapalı'],
])('writing to somebody with the relation %j', async (relation, expected) => {
  mockApi.person.mockResolvedValue({ id: 2, relation });
  mockApi.openDirect.mockResolvedValue(9);
  await messageUser(2, 'Ece', inFront);
  if (told()) expect(told()?.title).toBe(expected);
  else expect(router.push).toHaveBeenCalledWith(expected);
});

test('a chat does not open over where somebody has gone meanwhile', async () => {
  mockApi.person.mockResolvedValue({ id: 2, relation: { state: 'colleague' } });
  mockApi.openDirect.mockResolvedValue(9);
  await messageUser(2, 'Ece', jest.fn().mockReturnValueOnce(true).mockReturnValue(false));
  expect(mockApi.openDirect).toHaveBeenCalled();
  expect(router.push).not.toHaveBeenCalled();
});

test('a message request is offered, and opens the chat when both have asked', async () => {
  mockApi.person.mockResolvedValue({ id: 2, relation: { state: 'none', can_request: true } });
  mockApi.sendRequest
    .mockResolvedValueOnce({ state: 'requested' })
    .mockResolvedValueOnce({ state: 'connected', conversation_id: 9 });
  await messageUser(2, 'Ece', inFront);
  await choose('Mesaj isteği gönder');
  expect(told()?.title).toBe('İstek gönderildi');
  expect(router.push).not.toHaveBeenCalled();
  await choose('Mesaj isteği gönder');
  expect(router.push).toHaveBeenCalledWith(CHAT);
});

test('a message request whose answer got lost is told as sent, and the requests list it', async () => {
  const asked = { id: 2, relation: { state: 'requested' } };
  mockApi.person.mockResolvedValueOnce({ id: 2, relation: { state: 'none', can_request: true } });
  mockApi.sendRequest.mockRejectedValue(new ApiError('Sunucu yanıt vermedi.', 0, 'timeout'));
  queryClient.setQueryData(chatKeys.requests, []);
  await messageUser(2, 'Ece', inFront);
  mockApi.person.mockResolvedValue(asked);
  await choose('Mesaj isteği gönder');
  expect(told()?.title).toBe('İstek gönderildi');
  expect(queryClient.getQueryState(chatKeys.requests)?.isInvalidated).toBe(true);
});

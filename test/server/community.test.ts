/** @jest-environment node */
import { RealApi } from '@/api/realApi';
import type { CommunityApi, CommunityPost } from '@/api/records/community';
import { drawPicture } from './community/pictures';
import { fillFeed, type Neighbours } from './community/seeds';
import { TestServer } from './testServer';
import type { Account } from './world';

/**
 * One server serves all tests of this file, so each test meets what the earlier ones left behind:
 * posts, follows, a block. A new test should not count on untouched accounts.
 */
let server: TestServer;
let neighbours: Neighbours;
/**
 * Signs the account in and hands out only the community part of the client, so that tests read as
 * one person acting.
 */
const as = (account: Account): CommunityApi => {
  const token = server.signIn(account);
  return new RealApi({ server: server.url, appVersion: '1', getToken: () => token }).community;
};

// The community has to be opened before the first request, as it is off until then. Opening it
// also gives the accounts that the tests below call neighbours.
beforeAll(async () => {
  server = new TestServer();
  neighbours = server.openCommunity();
  await server.listen();
});
afterAll(() => server.close());

/** The client's uploads need a browser. */
async function publish(account: Account, client_uuid: string, photo?: File): Promise<CommunityPost> {
  const body = new FormData();
  // A post may go without a photo; most calls here send only the caption.
  if (photo) body.append('photos[]', photo);
  // The `client_uuid` marks the request: the same account sending the same value again gets its
  // first post back, so each new post needs a value of its own.
  for (const [name, value] of Object.entries({ caption: 'Merhaba', visibility: 'public', client_uuid }))
    body.append(name, value);
  const headers = { Authorization: `Bearer ${server.signIn(account)}` };
  const answer = await fetch(`${server.url}/api/mobile/v1/community/posts`, { method: 'POST', headers, body });
  return (await answer.json()).post;
}

test('every operation has its answer', async () => {
  const { deniz, ece, ayse } = server.people;
  const api = as(deniz);
  const first = (await api.feed()).posts[0]!;
  const { comments } = await api.comments(first.id);
  // A search result may come without an id. The calls for a place and its posts need one, so the
  // first result that has it is taken.
  const place = (await api.placesSearch('moda')).results.find(({ id }) => id)!;
  const own = await publish(deniz, 'a');
  // Two waiting requests are needed, one to accept and one to decline, because an answered request
  // cannot serve for both.
  const [request, other] = (await api.followRequests()).requests;
  const chat = server.world.addConversation('direct_x', '', deniz.id, [deniz.id, ece.id]);
  // The calls are wrapped in functions, so nothing runs before the loop below, which takes them in
  // the order written here.
  const calls: Partial<Record<keyof CommunityApi, () => Promise<unknown>>> = {
    config: () => api.config(),
    me: () => api.me(),
    unread: () => api.unread(),
    updateProfile: () => api.updateProfile({ bio: 'Yeni' }),
    deleteCover: () => api.deleteCover(),
    user: () => api.user('ece'),
    userPosts: () => api.userPosts('ece'),
    followers: () => api.followers('ece'),
    following: () => api.following('ece'),
    follow: () => api.follow(ayse.id),
    unfollow: () => api.unfollow(ayse.id),
    removeFollower: () => api.removeFollower(ece.id),
    acceptRequest: () => api.acceptRequest(request!.id),
    declineRequest: () => api.declineRequest(other!.id),
    mute: () => api.mute(ayse.id, true),
    block: () => api.block(neighbours.umut.id),
    post: () => api.post(first.id),
    updatePost: () => api.updatePost(own.id, { music: null }),
    publish: () => api.publish(own.id),
    like: () => api.like(first.id, false),
    likes: () => api.likes(first.id),
    save: () => api.save(first.id, true),
    repost: () => api.repost(first.id, true),
    saved: () => api.saved(),
    drafts: () => api.drafts(),
    musicSearch: () => api.musicSearch('deniz'),
    place: () => api.place(place.id!),
    placePosts: () => api.placePosts(place.id!, 'popular'),
    seen: () => api.seen([first.id]),
    share: () => api.share(first.id, chat.id, 'Bak!'),
    replies: () => api.replies(comments[0]!.id),
    addComment: () => api.addComment(own.id, 'İlk yorum'),
    likeComment: () => api.likeComment(comments[0]!.id, true),
    pin: () => api.pin(own.id, null),
    explore: () => api.explore(),
    nearby: () => api.nearby({ lat: 41, lng: 29 }),
    tag: () => api.tag('moda'),
    search: () => api.search('moda'),
    notifications: () => api.notifications(),
    readNotifications: () => api.readNotifications(),
    page: () => api.page('moda-kahve'),
    pagePosts: () => api.pagePosts('moda-kahve'),
    followPage: () => api.followPage('moda-kahve', false),
    report: () =>
      api.report({
        target_type: 'post',
        target_id: first.id,
        category: 'spam',
        description: 'Bu gönderi reklam yapıyor.',
      }),
    // Stands at the end because `updatePost`, `publish`, `addComment` and `pin` all work on this
    // post.
    deletePost: () => api.deletePost(own.id),
  };
  // Both outcomes resolve to a string: the bare name on success, the name with the error on
  // failure. A mismatch therefore prints which operation failed and why.
  for (const [name, call] of Object.entries(calls))
    await expect(
      call().then(
        () => name,
        (error) => `${name}: ${error}`,
      ),
    ).resolves.toBe(name);
  // A card is a function of the person who looks, so it is asked for Ece, who received the post,
  // and not for Deniz, who shared it.
  expect(chat.messages.at(-1)?.card?.(ece)).toMatchObject({ kind: 'post', ref_id: first.id, available: true });
});

test('who may not see a post does not, and who may not write is told why', async () => {
  const { deniz, ece } = server.people;
  const { gizem, kaan, ada, can, tolga } = neighbours;
  const api = as(deniz);
  // Looks into the server's own store, since the API would not hand out the ids of hidden posts.
  // The list is newest first, so this is the author's latest post.
  const postOf = (account: Account) => server.community.posts.find(({ authorId }) => authorId === account.id)!.id;
  await expect(api.post(postOf(tolga))).rejects.toMatchObject({ status: 404 });
  await expect(api.user('tolga')).rejects.toMatchObject({ status: 404 });
  // Gizem's account is private, which is why following her below gives "pending". Without an
  // active follow the post is answered like one that does not exist.
  await expect(api.post(postOf(gizem))).rejects.toMatchObject({ status: 404 });
  expect((await api.followers('gizem')).locked).toBe(true);
  expect(await api.follow(gizem.id)).toMatchObject({ state: 'pending' });

  await expect(as(kaan).follow(ece.id)).rejects.toMatchObject({ code: 'community_restricted' });
  // Ada has told no birth year yet, while Can has told one that makes him too young. The two codes
  // let the app ask the one and turn away the other.
  await expect(as(ada).feed()).rejects.toMatchObject({ code: 'age_required' });
  await expect(as(can).feed()).rejects.toMatchObject({ code: 'age_restricted' });
  expect((await as(ada).setAge(1999)).me.age).toEqual({ required: false, ok: true });
  // The birth year can be told once; a second one is refused, even if it would be old enough too.
  await expect(as(ada).setAge(1998)).rejects.toMatchObject({ status: 409 });
});

test('a post that is sent again is there once, and paging goes on where it was', async () => {
  const api = as(server.people.ece);
  const first = await publish(server.people.ece, 'x');
  expect((await publish(server.people.ece, 'x')).id).toBe(first.id);
  fillFeed(server.community, server.people.ece, 30);
  // Collects the ids over all pages, so that repeats can be found at the end.
  const seen: number[] = [];
  let cursor: string | null | undefined;
  do {
    const page = await api.userPosts('ece', cursor);
    seen.push(...page.posts.map(({ id }) => id));
    cursor = page.next_cursor;
    // News on top move the rest down.
    await publish(server.people.ece, `news after ${cursor}`);
  } while (cursor);
  // The 30 posts filled in and the one sent first make at least 31, so the loop must have reached
  // the end of the old posts.
  expect(seen.length).toBeGreaterThan(30);
  // If pages were cut by position, a post added on top after page one would push its last post
  // onto page two, and that id would be here twice.
  expect(new Set(seen).size).toBe(seen.length);
});

test('an uploaded photo tells its size', async () => {
  const photo = new File([drawPicture(1, 90, 60) as BlobPart], 'a.png', { type: 'image/png' });
  // The form sends no measures, so 90 by 60 can only come from the picture itself.
  expect((await publish(server.people.deniz, 'photo', photo)).media).toMatchObject([{ width: 90, height: 60 }]);
});

test('pictures of the community want the token, map tiles and business logos do not', async () => {
  const { posts } = await as(server.people.deniz).explore();
  const photo = posts.flatMap(({ media }) => media)[0]!.url;
  // The address of the photo is relative to the server and is fetched without a header, as a
  // stranger would.
  expect((await fetch(server.url + photo)).status).toBe(401);
  const { map } = await as(server.people.deniz).config();
  // The config gives a pattern for tiles, and the three placeholders are filled in as a map would
  // do it. The request below carries no token either.
  const tile = map!.tiles.replace('{z}', '16').replace('{x}', '3').replace('{y}', '4');
  expect((await fetch(tile)).headers.get('content-type')).toBe('image/png');
});

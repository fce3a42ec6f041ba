/*
 * Checks that sending a post again after a lost answer leaves exactly one post, in the state the
 * user last asked for. A small in-memory server stores posts by `client_uuid` and can lose one
 * answer after it has done the work. The tests share its state, so each clears the map and sets
 * `isLost` before it sends.
 */
import { ApiError } from '@/api/errors';
import type { NewPostInput } from '@/api/records/community';
import { newPostSender } from './createPost';

type Held = NewPostInput & { id: number; status: string };

/** What a server holds that knows a post by its key, and whose first answer gets lost. */
const posts = new Map<string, Held>();
/**
 * True makes the next `createPost` store its post and then fail; it resets itself, so one answer
 * is lost each time it is set.
 */
let isLost = true;
/** Who could see each post when it went out. */
const audiences: string[] = [];
/**
 * Notes the audience just for a draft going out, so publishing a post twice adds one entry.
 */
const publish = (held: Held) => {
  if (held.status === 'draft') audiences.push(held.visibility);
  return Object.assign(held, { status: 'visible', draft: false });
};
const mockApi = {
  async createPost(input: NewPostInput) {
    // A known key brings back the post as it was and ignores the new input, which is why the
    // sender has to make up for changes.
    const held = posts.get(input.client_uuid) ?? { ...input, id: posts.size + 1, status: 'draft' };
    posts.set(input.client_uuid, held);
    if (!input.draft) publish(held);
    if (!isLost) return held;
    isLost = false;
    throw new ApiError('', 0, 'network');
  },
  updatePost: async (id: number, changes: object) =>
    Object.assign([...posts.values()].find((held) => held.id === id)!, changes),
  publish: async (id: number) => publish([...posts.values()].find((held) => held.id === id)!),
  async deletePost(id: number) {
    for (const [key, held] of posts) if (held.id === id) posts.delete(key);
  },
};
// Jest lifts this call above the imports and lets the factory use outer variables whose names
// begin with `mock`. `mockApi` is read when `getApi` is called, by which time it exists.
jest.mock('@/api/apiFactory', () => ({ getApi: () => ({ community: mockApi }) }));

const post = (caption: string, ...photos: string[]) => ({
  caption,
  photos: photos.map((uri) => ({ uri, name: uri, type: 'image/jpeg' })),
  visibility: 'public' as const,
  comments_enabled: true,
  draft: false,
});

// A new caption can be updated in place; fewer photos or the wish for a draft make the sender
// withdraw the first post and use a new key.
test.each([
  ['another caption', post('Yeni', 'a', 'b')],
  ['a photo less', post('Eski', 'a')],
  ['the wish to keep a draft', { ...post('Eski', 'a', 'b'), draft: true }],
])('after a lost answer and %s there is one post, as the user wants it', async (_what, wanted) => {
  posts.clear();
  isLost = true;
  const send = newPostSender();
  await expect(send(post('Eski', 'a', 'b'), {})).rejects.toThrow();
  await send(wanted, {});
  // The arrays must be of equal length, so a leftover second post fails here.
  expect([...posts.values()]).toMatchObject([wanted]);
});

// The second attempt fails while the audience is being changed, so nothing may have gone out yet;
// the third changes it and then publishes.
test('a draft whose answer got lost is not published before it has the audience of the post', async () => {
  posts.clear();
  audiences.length = 0;
  isLost = true;
  const send = newPostSender();
  await expect(send({ ...post('Bize'), draft: true }, {})).rejects.toThrow();
  const wanted = { ...post('Bize'), visibility: 'private' as const };
  // Fails once, then the spy calls the real method again.
  const update = jest.spyOn(mockApi, 'updatePost').mockRejectedValueOnce(new ApiError('', 0, 'network'));
  await expect(send(wanted, {})).rejects.toThrow();
  expect(audiences).toEqual([]);
  await send(wanted, {});
  expect(audiences).toEqual(['private']);
  expect([...posts.values()]).toMatchObject([wanted]);
  // Without this the spy in the next test would start with these calls already counted.
  update.mockRestore();
});

test('a browser’s own line breaks are no change of the caption', async () => {
  posts.clear();
  isLost = true;
  const update = jest.spyOn(mockApi, 'updatePost');
  const send = newPostSender();
  await expect(send(post('Bir\nİki'), {})).rejects.toThrow();
  for (const held of posts.values()) held.caption = 'Bir\r\nİki';
  await send(post('Bir\nİki'), {});
  expect(update).not.toHaveBeenCalled();
});

// Here the withdrawal itself loses its answer and leaves an empty draft under the old key. Going
// back to the first version must not reuse that draft, though its photos match the first attempt.
test('a post that could not be taken back is not used again', async () => {
  posts.clear();
  isLost = true;
  const send = newPostSender();
  await expect(send(post('Eski', 'a', 'b'), {})).rejects.toThrow();
  posts.clear();
  isLost = true;
  await expect(send(post('Eski', 'a'), {})).rejects.toThrow();
  await send(post('Eski', 'a', 'b'), {});
  expect([...posts.values()]).toMatchObject([post('Eski', 'a', 'b')]);
});

/*
 * Checks what the community readers make of absent, null and unknown follow states and
 * visibilities.
 */
import { communityPost, communityProfile } from './community';

const author = { id: 2, username: 'ece', name: 'Ece' };

test.each([
  [{}, undefined],
  [{ following: null }, 'none'],
  [{ following: 'active' }, 'active'],
])('who can be followed has a state: %j', (relation, state) => {
  expect(communityProfile({ id: 2, relation })!.relation!.following).toBe(state);
});

test.each([
  [undefined, 'public'],
  ['private', 'private'],
  ['close_friends', 'followers'],
])('a post is not told to be open to all when it is not: %s', (visibility, shown) => {
  // Without `id` and `author` the whole post would read as undefined, whatever its visibility.
  expect(communityPost({ id: 5, author, visibility })!.visibility).toBe(shown);
});

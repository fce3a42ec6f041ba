/*
 * Checks how `placesOf` counts and orders places, with posts built from nothing but a list of
 * place ids.
 */
import { anyPost } from '@test/communityFixtures';
import { placesOf } from './profilePlaces';

/**
 * The position in the list becomes the argument for `anyPost`, and null makes a post without a
 * place: `postsAt(2, null)` gives two posts, the first at place 2.
 */
const postsAt = (...ids: (number | null)[]) =>
  ids.map((id, index) => anyPost(index, { place: id === null ? null : { id, name: `Yer ${id}`, label: '' } }));

test.each<[string, (number | null)[], [number, number][]]>([
  [
    'the most frequent comes first',
    [1, 2, null, 1, 3, 2, 1],
    [
      [1, 3],
      [2, 2],
      [3, 1],
    ],
  ],
  [
    'equal ones keep their order',
    [2, 1],
    [
      [2, 1],
      [1, 1],
    ],
  ],
  ['posts without a place do not count', [null], []],
])('places of a profile: %s', (_name, ids, groups) => {
  expect(placesOf(postsAt(...ids)).map(({ place, n }) => [place.id, n])).toEqual(groups);
});

import type { CommunityPost, PostPlace } from '@/api/records/community';

export interface PlaceGroup {
  place: PostPlace;
  /** Posts from there. */
  n: number;
}

/** The places of these posts, the one with most posts first. */
export function placesOf(posts: readonly CommunityPost[]): PlaceGroup[] {
  const groups = new Map<number, PlaceGroup>();
  for (const { place } of posts) {
    if (!place) continue;
    const group = groups.get(place.id);
    if (group) group.n++;
    else groups.set(place.id, { place, n: 1 });
  }
  return [...groups.values()].sort((a, b) => b.n - a.n);
}

/*
 * Builds the keys under which the community's answers are cached, from the broad to the specific,
 * so that one short key reaches a whole group.
 */
import type { CommunitySearchKind } from '@/api/records/community';

export type PeopleKind = 'takip' | 'takipciler' | 'begenenler';

/** Cache keys of the community's queries. Refreshing a key refreshes all keys that begin with it. */
export const CK = {
  all: ['community'],
  config: ['community', 'config'],
  me: ['community', 'me'],
  unread: ['community', 'unread'],
  feed: ['community', 'feed'],
  explore: ['community', 'explore'],
  // Matching goes by whole elements: refreshing a post leaves its comments alone, as 'post' and
  // 'comments' are different second elements.
  post: (id: number) => ['community', 'post', id],
  comments: (id: number) => ['community', 'comments', id],
  // Lower case makes "Ayse" and "ayse" share one entry.
  user: (name: string) => ['community', 'user', name.toLowerCase()],
  userPosts: (name: string) => ['community', 'user-posts', name.toLowerCase()],
  allPeople: ['community', 'people'],
  /** The id is a username, or for "begenenler" a post's id. */
  people: (kind: PeopleKind, id: string | number) => ['community', 'people', kind, String(id)],
  requests: ['community', 'requests'],
  tags: ['community', 'tag'],
  // Begins with `tags`, which therefore refreshes every tag.
  tag: (tag: string) => ['community', 'tag', tag.toLowerCase()],
  searches: ['community', 'search'],
  search: (text: string, kind: CommunitySearchKind) => ['community', 'search', kind, text],
  notifications: ['community', 'notifications'],
  saved: ['community', 'saved'],
  drafts: ['community', 'drafts'],
  page: (slug: string) => ['community', 'page', slug],
  pagePosts: (slug: string) => ['community', 'page-posts', slug],
  place: (id: number) => ['community', 'place', id],
  // Extends the key of the place, so refreshing the place refreshes both tabs, too.
  placePosts: (id: number, tab: 'popular' | 'recent') => ['community', 'place', id, tab],
} as const;

/*
 * Holds the addresses of the community's screens and turns two outside sources into them: links
 * and notifications. A link is cut down to its path, matched against the known shapes and then
 * built again through CommunityRoutes, so text from the link goes on only in a checked or encoded
 * form. Paths that match nothing give null.
 */
import type { CommunityNotification } from '@/api/records/community';

/**
 * Encodes names and tags, so that a character such as "/", "#" or "&" in them does not change the
 * route.
 */
const part = encodeURIComponent;

/** The routes of the community's screens. */
export const CommunityRoutes = {
  feed: '/topluluk',
  post: (id: number | string) => `/topluluk/p/${id}`,
  comments: (postId: number) => `/topluluk/yorumlar/${postId}`,
  editCaption: (postId: number) => `/topluluk/duzenle?post=${postId}`,
  user: (name: string) => `/topluluk/u/${part(name)}`,
  page: (slug: string) => `/topluluk/isletme/${part(slug)}`,
  place: (id: number) => `/topluluk/yer/${id}`,
  tag: (tag: string) => `/topluluk/etiket/${part(tag)}`,
  search: '/topluluk/ara',
  notifications: '/topluluk/bildirimler',
  saved: '/topluluk/kaydedilenler',
  drafts: '/topluluk/taslaklar',
  music: '/topluluk/sarki',
  placePicker: '/topluluk/konum',
  settings: '/topluluk/ayarlar',
  requests: '/topluluk/istekler',
  compose: '/topluluk/yeni',
  share: (postId: number | string) => `/topluluk/gonder?post=${postId}`,
  // Likes belong to a post and pass its id as "gonderi"; the two follow lists belong to a user and
  // pass the name as "u".
  people: (kind: 'takip' | 'takipciler' | 'begenenler', value: number | string) =>
    kind === 'begenenler'
      ? `/topluluk/kisiler?tur=begenenler&gonderi=${value}`
      : `/topluluk/kisiler?tur=${kind}&u=${part(value)}`,
} as const;

/**
 * Pages a link may open by their exact path. The music and place pickers are not among them, so
 * links to those give null.
 */
const FIXED_PAGES: ReadonlySet<string> = new Set([
  CommunityRoutes.search,
  CommunityRoutes.notifications,
  CommunityRoutes.saved,
  CommunityRoutes.drafts,
  CommunityRoutes.settings,
  CommunityRoutes.requests,
  CommunityRoutes.compose,
]);

/**
 * decodeURIComponent throws on a broken escape such as a lone "%"; the text is then used as it
 * stands.
 */
function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** The community screen that a link from outside means, or null. */
export function communityPathFromUrl(link: string | null | undefined): string | null {
  if (!link) return null;
  const local = link
    .trim()
    .replace(/^mirelo:\/\/\/?/i, '/')
    .replace(/^https?:\/\/[^/]*/i, '');
  const [address = '', query = ''] = (local.startsWith('/') ? local : `/${local}`).split('?');
  const path = address.replace(/\/+$/, '') || '/';

  const handle = /^\/(?:@|topluluk\/u\/)([A-Za-z0-9._]{3,24})$/.exec(path)?.[1];
  if (handle) return CommunityRoutes.user(handle.toLowerCase());

  const post = /^\/topluluk\/p\/([0-9]+)$/.exec(path)?.[1];
  // Only the presence of "yorum=" counts, not its value. Other parameters are dropped.
  if (post) return CommunityRoutes.post(post) + (/(^|&)yorum=/.test(query) ? '?yorum=1' : '');

  const slug = /^\/topluluk\/isletme\/([a-z0-9-]{3,40})$/.exec(path)?.[1];
  if (slug) return CommunityRoutes.page(slug);

  const tag = /^\/topluluk\/etiket\/([^/]{1,60})$/.exec(path)?.[1];
  // Decoded before the route encodes it again, or "%23" would turn into "%2523". "%23kahve" ends
  // as the tag "kahve".
  if (tag) return CommunityRoutes.tag(decoded(tag).replace(/^#/, ''));

  if (path === '/topluluk' || path === '/topluluk/akis') return CommunityRoutes.feed;
  if (path === '/topluluk/kesfet') return `${CommunityRoutes.feed}?sekme=kesfet`;
  return FIXED_PAGES.has(path) ? path : null;
}

/** Notifications that are about a comment, which opens on top of its post. */
const ABOUT_COMMENTS: ReadonlySet<string> = new Set(['comment', 'reply', 'comment_like']);

/** What a notification's row opens. */
export function notificationHref({ type, actor, page, post, comment_id }: CommunityNotification): string {
  // Comes first, since a request has an actor as well and would otherwise open that profile
  // instead of the list of requests.
  if (type === 'follow_request') return CommunityRoutes.requests;
  if (actor && (type === 'follow' || type === 'follow_accept')) return CommunityRoutes.user(actor.username);
  if (post) {
    // A mention can be in a post or in a comment; only a comment_id makes it open the comments.
    const showsComments = ABOUT_COMMENTS.has(type) || (type === 'mention' && comment_id);
    return CommunityRoutes.post(post.id) + (showsComments ? '?yorum=1' : '');
  }
  if (page) return CommunityRoutes.page(page.slug);
  return actor ? CommunityRoutes.user(actor.username) : CommunityRoutes.notifications;
}

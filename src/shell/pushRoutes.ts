import { isBusinessPath } from '@/api/accountRules';
import { pushHref } from '@/business/core/bizRoutes';
import { CommunityRoutes, communityPathFromUrl } from '@/community/core/communityUtils';
import { linkTarget } from './linkRules';

/** The data map of one push notice. Every value is a text, also ids and flags. */
export interface PushPayload {
  type?: string;
  /** Conversation id. */
  conv?: string;
  /** Message ids, separated by commas. */
  ids?: string;
  /** A message's or a notification's id. */
  id?: string;
  /** Call id. */
  call?: string;
  kind?: string;
  name?: string;
  title?: string;
  body?: string;
  /** "true" when the app was in front as the push arrived. */
  foreground?: string;
  category?: string;
  screen?: string;
  target?: string;
  z?: string;
  status?: string;
  badge?: string;
  link?: string;
  url?: string;
  post_id?: string;
  conversation_id?: string;
  event_id?: string;
}

// A push comes from outside: only a plain record number becomes part of a route.
const ID = /^\d{1,12}$/;
const idIn = (text: string | undefined): string | null => (text && ID.test(text) ? text : null);

function communityRoute({ link, url, post_id }: PushPayload): string {
  const linked = communityPathFromUrl(link) ?? communityPathFromUrl(url);
  if (linked) return linked;
  const post = idIn(post_id);
  return post ? CommunityRoutes.post(post) : CommunityRoutes.notifications;
}

function watchRoute({ conversation_id, url }: PushPayload): string {
  const id = idIn(conversation_id) ?? /^mirelo:\/\/\/?izle\/(\d{1,12})(?:[/?#]|$)/i.exec(url ?? '')?.[1];
  return id ? `/izle/${id}` : '/mesajlar';
}

/** The in-app route of an app link, as wherever it comes from outside. */
const linkedRoute = (link: string | undefined, personal: boolean): string | null =>
  link?.startsWith('mirelo://') ? linkTarget(link, { signedIn: true, personal }).route : null;

function routeOf(payload: PushPayload, personal: boolean): string | null {
  switch (payload.type) {
    case 'call_end':
      return pushHref({ type: 'message', conv: payload.conv });
    case 'message_deleted':
    case 'table_call_ack':
    case 'test':
      return null;
    case 'report_update':
      return '/bildirimlerim';
    case 'community':
      return communityRoute(payload);
    case 'badge_earned':
      return '/rozetlerim';
    case 'watch_invite':
      return watchRoute(payload);
    case 'space_event': {
      const event = idIn(payload.event_id);
      return event && `/alan/bulusma/${event}`;
    }
    default:
      return pushHref(payload) ?? linkedRoute(payload.link, personal);
  }
}

/** The route that a notice opens, or null. */
export function notificationTapHref(payload: PushPayload, personal: boolean): string | null {
  const route = routeOf(payload, personal);
  return route && personal && isBusinessPath(route) ? '/mesajlar' : route;
}

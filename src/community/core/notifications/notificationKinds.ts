/*
 * Gives each type of notification the icon and colour of its mark. Related types share one entry,
 * and a type that is not listed gets the follow mark.
 */
import type { CommunityNotification, CommunityNotificationType } from '@/api/records/community';
import { AtSign, Heart, type LucideIcon, Megaphone, MessageCircle, Repeat2, UserPlus } from '@/ui/icons';

interface Kind {
  Icon: LucideIcon;
  color: string;
}

const LIKE: Kind = { Icon: Heart, color: '#f43f5e' };
const COMMENT: Kind = { Icon: MessageCircle, color: '#0ea5e9' };
const FOLLOW: Kind = { Icon: UserPlus, color: '#10b981' };

/**
 * `Record` makes TypeScript demand an entry for each known type. `kindOf` loosens the map again,
 * so that a lookup may come back undefined.
 */
const KINDS: Record<CommunityNotificationType, Kind> = {
  like: LIKE,
  comment_like: LIKE,
  comment: COMMENT,
  reply: COMMENT,
  mention: { Icon: AtSign, color: '#8b5cf6' },
  page_post: { Icon: Megaphone, color: '#f59e0b' },
  repost: { Icon: Repeat2, color: '#10b981' },
  follow: FOLLOW,
  follow_accept: FOLLOW,
  follow_request: FOLLOW,
};

/** The mark on a notification's picture. A newer server may send kinds that are not known here. */
export const kindOf = ({ type }: Pick<CommunityNotification, 'type'>): Kind =>
  (KINDS as Partial<Record<string, Kind>>)[type] ?? FOLLOW;

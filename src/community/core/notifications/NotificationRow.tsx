/*
 * Draws one notification as a single button: a picture with a small mark for its kind, the text
 * with its age, and at the end a hint of what it is about. A tap anywhere on the row goes to the
 * address that `notificationHref` gives. Unread rows are tinted with the accent colour.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import type { CommunityNotification } from '@/api/records/community';
import { useNow } from '@/services/useNow';
import { Avatar } from '@/ui/avatars';
import { alpha, colors, layout, radius, space, textOn, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { longAgo, shortAgo } from '../communityFigures';
import { notificationHref } from '../communityRoutes';
import { imageSource } from '../imageSource';
import { Photo } from '../Photo';
import { PageLogo } from '../pageLogo';
import { kindOf } from './notificationKinds';

const PICTURE = 46;

/**
 * `accent` is handed down by the list, which reads it once for its rows.
 */
interface NotificationRowProps {
  notification: CommunityNotification;
  accent: string;
}

/** What has happened, who did it, and the way there. */
export function NotificationRow({ notification, accent }: NotificationRowProps) {
  const { text, read, created_at } = notification;
  // The short age is drawn behind the text; the long one is only for the spoken label.
  const age = useNow(() => shortAgo(created_at));
  const spokenAge = useNow(() => longAgo(created_at));
  // The tint says nothing to a screen reader, so the label of an unread row starts with "Yeni. ".
  return (
    <PlainButton
      onPress={() => router.push(notificationHref(notification) as Href)}
      aria-label={`${read ? '' : 'Yeni. '}${text}, ${spokenAge}`}
      style={[styles.row, !read && { backgroundColor: alpha(accent, 0.08) }]}
      lit={'rgba(255,255,255,0.05)'}
    >
      <Picture notification={notification} />
      <Text numberOfLines={3} style={styles.text}>
        {text} <Text style={type.caption}>{age}</Text>
      </Text>
      <Target notification={notification} accent={accent} />
    </PlainButton>
  );
}

function Picture({ notification }: { notification: CommunityNotification }) {
  // The page's logo appears only when no person is named; with both, the person's avatar wins.
  // `||` also passes over an empty name, so the avatar falls back to the page's name and then to
  // "Mirelo".
  const { actor, page } = notification;
  const { Icon, color } = kindOf(notification);
  return (
    <View>
      {page && !actor ? (
        <PageLogo logo={page.logo} name={page.name} size={PICTURE} />
      ) : (
        <Avatar uri={actor?.avatar} name={actor?.name || page?.name || 'Mirelo'} seed={actor?.id} size={PICTURE} />
      )}
      <View style={[styles.kind, { backgroundColor: color }]}>
        <Icon size={12} color={colors.white} />
      </View>
    </View>
  );
}

/** At the end of the row: what it is about. */
function Target({ notification: { type: kind, post }, accent }: NotificationRowProps) {
  // Decided before the post is looked at, so a request shows "Gör" even if it carries a thumbnail.
  // The pill is a plain view, and the tap on it belongs to the row.
  if (kind === 'follow_request') {
    return (
      <View style={[styles.look, { backgroundColor: accent }]}>
        <Text style={[styles.lookText, { color: textOn(accent) }]}>Gör</Text>
      </View>
    );
  }
  const thumb = imageSource(post?.thumb);
  // With no post, or a post without a picture, nothing is drawn and the text takes the free width.
  if (!thumb) return null;
  return <Photo source={thumb} recyclingKey={thumb.uri} style={styles.thumb} />;
}

/**
 * `kind` reaches 3 beyond the picture's corner, and its border in the background colour sets it
 * apart from the picture. A radius of 10 on a side of 20 makes it a circle.
 */
const styles = StyleSheet.create({
  row: { ...layout.row, gap: 14, minHeight: 66, paddingHorizontal: space.lg, paddingVertical: 10 },
  text: { ...type.body, flex: 1, fontSize: 14.5, lineHeight: 20 },
  kind: {
    ...layout.centred,
    position: 'absolute',
    right: -3,
    bottom: -3,
    width: 20,
    height: 20,
    borderRadius: 10,
    borderWidth: 2,
    borderColor: colors.bg,
  },
  look: { paddingHorizontal: 14, paddingVertical: 6, borderRadius: radius.pill },
  lookText: { fontSize: 13.5, fontWeight: '700' },
  thumb: { width: PICTURE, height: PICTURE, borderRadius: 6, backgroundColor: colors.surface2 },
});

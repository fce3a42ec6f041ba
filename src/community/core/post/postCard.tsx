/*
 * Puts a whole post together, from the reposter's line down to the footnotes. The list's copy
 * comes in as `held`; useLivePost makes `post` from it, which decides what is drawn, while the
 * like, the menu and publishing are given `held`. The heart button and a double tap on a photo
 * meet in one `like` function, which also makes the heart bounce. Beside the drawing, a timer
 * marks other people's visible posts as seen.
 */
import { type Href, router } from 'expo-router';
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, Text, View } from 'react-native';
import type { CommunityPost } from '@/api/records/community';
import { useNow } from '@/services/useNow';
import { useAccent } from '@/ui/accent';
import { Lock, type LucideIcon, Pencil, ShieldAlert } from '@/ui/icons';
import { offScriptThread } from '@/ui/kit/animatedDriver';
import { reduceMotionNow } from '@/ui/reduceMotion';
import { alpha, colors, layout, radius, space, textOn, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { publishDraft } from '../communityActions';
import { compactCount, longAgo } from '../communityFigures';
import { openPostMenu } from '../communityMenus';
import { CommunityRoutes } from '../communityRoutes';
import { useLivePost } from '../communityStores';
import { toggleLike } from '../communityToggles';
import { MusicCard } from '../music/musicPicker';
import { markSeen } from '../seenMarks';
import { PhotoCarousel } from './photoCarousel';
import { PostButtons } from './postButtons';
import { Caption } from './postCaption';
import { PostHead, ReposterLine } from './postHead';

const SEEN_AFTER_MS = 1000;
/**
 * Used as padding and taken off the carousel's width twice, so the two must change together: a
 * card of 360 gives photos of 336.
 */
const PHOTO_INSET = 12;

interface PostCardProps {
  /** As the list holds it; the card lays this phone's changes over it. */
  post: CommunityPost;
  width: number;
  /** The caption is shown whole. */
  full?: boolean;
  /**
   * Only handed on to the post's menu; the card hides itself without it.
   */
  onDeleted?: () => void;
}

/** A post with all that can be done with it. */
export function PostCard({ post: held, width, full = false, onDeleted }: PostCardProps) {
  const post = useLivePost(held);
  const { id, author, page, media, caption, music, is_mine } = post;
  // The initialiser runs once per mounted card, so renders in the middle of a bounce keep the same
  // value.
  const [heartScale] = useState(() => new Animated.Value(1));
  useSeenMark(held);
  // Worked out anew by useNow, so the age moves on while the card stays on screen.
  const age = useNow(() => longAgo(post.created_at));
  // Must come after all hooks: a post can be deleted while its card is mounted, and an earlier
  // return would change the number of hooks, which React answers with an error.
  if (post.deleted) return null;

  // `on` is the wanted state. A double tap passes true and so can never take a like back. Only
  // giving a like bounces, and not when motion is reduced.
  const like = (on: boolean) => {
    if (on && !reduceMotionNow()) bounce(heartScale);
    toggleLike(held, on);
  };
  const editCaption = () => router.push(CommunityRoutes.editCaption(id) as Href);
  // MusicCard is keyed by the post's id, so a card reused for another post gets a fresh one
  // instead of the old one's state.
  return (
    <View role="article" aria-label={`${page?.name ?? author.name} gönderisi, ${age}`} style={[styles.card, { width }]}>
      {post.repost?.by && <ReposterLine by={post.repost.by} />}
      <PostHead
        post={post}
        onMenu={() => openPostMenu(held, { onEditCaption: is_mine ? editCaption : undefined, onDeleted })}
      />
      <Notices held={held} post={post} />
      {media.length > 0 ? (
        <View style={styles.photos}>
          <PhotoCarousel
            postId={id}
            media={media}
            width={width - 2 * PHOTO_INSET}
            liked={post.liked}
            onDoubleTap={() => like(true)}
          />
        </View>
      ) : (
        caption !== '' && <View style={styles.noPhotos} />
      )}
      {music && <MusicCard key={id} music={music} />}
      <PostButtons held={held} post={post} heartScale={heartScale} onLike={like} />
      <Caption post={post} full={full} />
      <Footnotes post={post} />
    </View>
  );
}

/**
 * setValue stops a bounce still running, so a quick second like starts again from 0.7. The low
 * friction lets the spring shoot past 1 before it settles.
 */
function bounce(scale: Animated.Value): void {
  scale.setValue(0.7);
  Animated.spring(scale, { toValue: 1, friction: 3, tension: 200, useNativeDriver: offScriptThread }).start();
}

/** Notes that the user has seen somebody else's post, once it has been shown for a moment. */
function useSeenMark({ id, is_mine, status }: CommunityPost): void {
  // The cleanup cancels the timer when the card goes away or gets another post, so one shown for
  // 900 ms is not marked. The effect depends on three plain values, not on the post object; a new
  // copy with another like count does not restart the second.
  useEffect(() => {
    if (is_mine || status !== 'visible') return;
    const timer = setTimeout(() => markSeen(id), SEEN_AFTER_MS);
    return () => clearTimeout(timer);
  }, [id, is_mine, status]);
}

/** Why others do not see a post. */
function Notices({ held, post: { status, visibility } }: { held: CommunityPost; post: CommunityPost }) {
  // Draft wins over private, so a private draft shows one notice. Hidden is checked apart and can
  // stand beside the private one. The key gives each draft its own publishing state.
  return (
    <>
      {status === 'draft' && <DraftNotice key={held.id} held={held} />}
      {visibility === 'private' && status !== 'draft' && (
        <Notice Icon={Lock} text="Sadece sen görüyorsun. Menüden herkese açabilirsin." />
      )}
      {status === 'hidden' && (
        <View role="alert" accessibilityLiveRegion="polite">
          <Notice
            Icon={ShieldAlert}
            color={colors.warning}
            text="Gizlendi · inceleniyor. Bu gönderiyi şu an yalnızca sen görüyorsun."
          />
        </View>
      )}
    </>
  );
}

/**
 * One colour serves the icon and, at a tenth of its strength, the ground; the text keeps its own.
 */
function Notice({ Icon, text, color = colors.textMuted }: { Icon: LucideIcon; text: string; color?: string }) {
  return (
    <View style={[styles.notice, { backgroundColor: alpha(color, 0.1) }]}>
      <Icon size={16} color={color} />
      <Text style={styles.noticeText}>{text}</Text>
    </View>
  );
}

function DraftNotice({ held }: { held: CommunityPost }) {
  const accent = useAccent();
  const [isPublishing, setPublishing] = useState(false);
  const publish = async () => {
    setPublishing(true);
    // Has to settle without throwing, even when publishing fails, or the next line would not run
    // and the button would stay disabled.
    await publishDraft(held);
    setPublishing(false);
  };
  return (
    <View style={[styles.notice, { backgroundColor: alpha(accent, 0.14) }]}>
      <Pencil size={16} color={accent} />
      <Text style={styles.noticeText}>Taslak · yalnızca sen görüyorsun.</Text>
      <PlainButton
        disabled={isPublishing}
        onPress={() => void publish()}
        hitSlop={8}
        aria-label="Taslağı yayınla"
        aria-busy={isPublishing}
        style={[styles.publish, { backgroundColor: accent, opacity: isPublishing ? 0.55 : 1 }]}
      >
        <Text style={[styles.publishText, { color: textOn(accent) }]}>
          {isPublishing ? 'Yayınlanıyor…' : 'Yayınla'}
        </Text>
      </PlainButton>
    </View>
  );
}

/** What stands under the caption. */
function Footnotes({ post }: { post: CommunityPost }) {
  // A missing save count is read as 0, but a missing view count hides the whole line; the check by
  // type lets a view count of 0 through. The label speaks exact numbers, the text shows them
  // shortened.
  const { comments_enabled, edited_at, is_mine, status, views_count: views, saves_count } = post;
  const saves = saves_count ?? 0;
  return (
    <>
      {!comments_enabled && <Text style={styles.footnote}>Yorumlar kapalı</Text>}
      {edited_at ? <Text style={styles.footnote}>düzenlendi</Text> : null}
      {is_mine && status !== 'draft' && typeof views === 'number' && (
        <Text
          aria-label={`${views} görüntülenme, ${saves} kaydetme. Yalnızca sen görürsün`}
          style={styles.footnote}
        >{`${compactCount(views)} görüntülenme · ${compactCount(saves)} kaydetme · yalnızca sen görürsün`}</Text>
      )}
    </>
  );
}

/**
 * With `flexWrap`, the basis of 150 sends the publish button to a line of its own once the text
 * would get less room than that.
 */
const styles = StyleSheet.create({
  card: { paddingBottom: 22 },
  photos: { paddingHorizontal: PHOTO_INSET },
  noPhotos: { height: 2 },
  notice: {
    ...layout.row,
    flexWrap: 'wrap',
    gap: space.sm,
    marginHorizontal: PHOTO_INSET,
    marginBottom: 10,
    paddingHorizontal: 12,
    paddingVertical: 9,
    borderRadius: radius.md,
  },
  noticeText: { ...type.small, flexGrow: 1, flexBasis: 150, color: colors.text },
  publish: { marginLeft: 'auto', paddingHorizontal: 14, paddingVertical: 6, borderRadius: radius.pill },
  publishText: { fontSize: 13.5, fontWeight: '700' },
  footnote: { ...type.caption, paddingHorizontal: space.lg, paddingTop: 4 },
});

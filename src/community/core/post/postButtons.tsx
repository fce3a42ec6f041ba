/*
 * Draws the row of actions under a post: like, comments, repost, share and save. Two copies of the
 * post come in: `post` decides what the row shows, while `held`, the copy from the list, goes to
 * the cache and to the repost and save toggles. The like is handed up through `onLike` instead,
 * because the parent also drives the animated value that scales the heart. Every action is a Pill,
 * which guards its press with useSingleTap and passes the remaining press props on to PlainButton.
 */
import { type Href, router } from 'expo-router';
import type { ReactNode } from 'react';
import { Animated, type PressableProps, StyleSheet, Text, View } from 'react-native';
import type { CommunityPost } from '@/api/records/community';
import { menuWithoutTouch } from '@/platform/browserTouch';
import { useSingleTap } from '@/ui/doubleTap';
import { Bookmark, Heart, type LucideIcon, MessageCircle, Repeat2, SendHorizontal } from '@/ui/icons';
import { alpha, colors, layout, radius } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { compactCount } from '../communityFigures';
import { CommunityRoutes } from '../communityRoutes';
import { toggleRepost, toggleSave } from '../communityToggles';
import { cacheListedPost } from '../communityWrites';
import { likeSummary } from './postRules';

const LIKED = '#f43f5e';
const REPOSTED = '#34d399';
/**
 * The face in the post's head uses this too, so both long presses wait equally long.
 */
export const LONG_PRESS_MS = 350;

const open = (route: string) => router.push(route as Href);

/**
 * Zero is left out just like a missing count: 3 gives ", 3", while 0 and undefined add nothing.
 * The label speaks the exact number, whereas the Pill draws it through compactCount.
 */
const spokenCount = (count: number | undefined) => (count ? `, ${count}` : '');

interface PostButtonsProps {
  /** As the list holds it. */
  held: CommunityPost;
  /** As it is shown. */
  post: CommunityPost;
  /** The heart's size, which bounces with a like. */
  heartScale: Animated.Value;
  /**
   * Gets the wanted state rather than a request to flip it; the heart passes `!liked`.
   */
  onLike: (on: boolean) => void;
}

/** What one can do with a post by one tap. */
export function PostButtons({ held, post, heartScale, onLike }: PostButtonsProps) {
  const { id, liked, likes_count, comments_enabled, comments_count, reposted, reposts_count, saved } = post;
  // Without likes this is undefined, which takes away the hint, the long press and the menu props
  // together.
  const showLikers = likes_count > 0 ? () => open(CommunityRoutes.people('begenenler', id)) : undefined;
  // Has to be a string: an empty one adds nothing to the label, but undefined would be spoken as a
  // word there.
  const summary = likeSummary(held, post);

  // Caches before it navigates, so that the comments find their post as they open. The list's copy
  // goes in, not the one with this phone's changes laid over it.
  const openComments = () => {
    cacheListedPost(held);
    open(CommunityRoutes.comments(id));
  };
  // A post already reposted keeps its button even when `can_repost` is false; otherwise the repost
  // could not be taken back from here.
  return (
    <View style={styles.row}>
      <Pill
        label={`${liked ? 'Beğenildi' : 'Beğen'}${spokenCount(likes_count)}${summary && `. ${summary}`}`}
        accessibilityHint={showLikers && 'Basılı tutunca beğenenler açılır'}
        onPress={() => onLike(!liked)}
        onLongPress={showLikers}
        {...(showLikers && menuWithoutTouch(showLikers))}
        count={likes_count}
        color={liked ? LIKED : undefined}
        ground={liked ? alpha(LIKED, 0.12) : undefined}
      >
        <Animated.View style={{ transform: [{ scale: heartScale }] }}>
          <Glyph Icon={Heart} color={liked ? LIKED : undefined} filled={liked} />
        </Animated.View>
      </Pill>
      <Pill
        label={comments_enabled ? `Yorumlar${spokenCount(comments_count)}` : 'Yorumlar (kapalı)'}
        onPress={openComments}
        count={comments_count}
      >
        <Glyph Icon={MessageCircle} />
      </Pill>
      {(post.can_repost || reposted) && (
        <Pill
          label={reposted ? 'Yeniden paylaşımı geri al' : 'Yeniden paylaş'}
          accessibilityState={{ selected: reposted }}
          onPress={() => toggleRepost(held)}
          count={reposts_count}
          color={reposted ? REPOSTED : undefined}
        >
          <Glyph Icon={Repeat2} color={reposted ? REPOSTED : undefined} />
        </Pill>
      )}
      <Pill label="Paylaş" onPress={() => open(CommunityRoutes.share(id))}>
        <Glyph Icon={SendHorizontal} />
      </Pill>
      <View style={styles.gap} />
      <Pill label={saved ? 'Kayıtlardan çıkar' : 'Kaydet'} onPress={() => toggleSave(held)}>
        <Glyph Icon={Bookmark} filled={saved} />
      </Pill>
    </View>
  );
}

interface GlyphProps {
  Icon: LucideIcon;
  color?: string;
  filled?: boolean;
}

const Glyph = ({ Icon, color = colors.text, filled = false }: GlyphProps) => (
  <Icon size={23} strokeWidth={1.9} color={color} fill={filled ? color : 'none'} />
);

interface PillProps extends Omit<PressableProps, 'children' | 'style' | 'onPress'> {
  label: string;
  onPress: () => void;
  /**
   * Zero and undefined both draw no number.
   */
  count?: number;
  /** Of the count. */
  color?: string;
  ground?: string;
  children: ReactNode;
}

/**
 * `press` is spread after the delay and the label, so a caller can replace those, but before
 * `style` and `fade`, which stay fixed. `onPress` is taken out of the rest so that it goes through
 * useSingleTap.
 */
function Pill({ label, onPress, count, color = colors.textMuted, ground, children, ...press }: PillProps) {
  const tap = useSingleTap(onPress);
  return (
    <PlainButton
      onPress={tap}
      delayLongPress={LONG_PRESS_MS}
      aria-label={label}
      {...press}
      style={[styles.pill, { backgroundColor: ground }]}
      fade={0.6}
    >
      {children}
      {count ? <Text style={[styles.count, { color }]}>{compactCount(count)}</Text> : null}
    </PlainButton>
  );
}

/**
 * The empty `gap` view grows into the free width and so pushes the save button to the far end.
 */
const styles = StyleSheet.create({
  // The row breaks where large letters leave no room.
  row: { ...layout.row, flexWrap: 'wrap', paddingHorizontal: 6, paddingVertical: 4 },
  pill: {
    ...layout.row,
    justifyContent: 'center',
    gap: 6,
    minWidth: 44,
    minHeight: 44,
    paddingHorizontal: 10,
    borderRadius: radius.pill,
    userSelect: 'none',
  },
  count: { fontSize: 13.5, fontWeight: '600', fontVariant: ['tabular-nums'] },
  gap: { flexGrow: 1 },
});

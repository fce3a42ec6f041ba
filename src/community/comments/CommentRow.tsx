/*
 * Draws one comment or reply with its author, age, text, likes and actions. The comment handed in
 * is first passed through useLiveComment, and what is displayed comes from that live copy. Likes
 * are toggled here directly, while replying and the menu are passed up to the caller. The text is
 * split into spans, so that mentions can open profiles through the same route as the avatar and
 * the username.
 */
import { type Href, router } from 'expo-router';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { CommunityComment } from '@/api/records/community';
import { menuWithoutTouch } from '@/platform/browserTouch';
import { useNow } from '@/services/useNow';
import { useAccent } from '@/ui/accent';
import { Avatar } from '@/ui/avatars';
import { useSingleTap } from '@/ui/doubleTap';
import { Ellipsis, Heart, Pin, ShieldAlert } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { toggleCommentLike } from '../core/communityCore';
import { compactCount, shortAgo } from '../core/communityFigures';
import { VerifiedTick } from '../core/communityKit';
import { CommunityRoutes } from '../core/communityRoutes';
import { useLiveComment } from '../core/communityStores';
import { captionSpans } from '../core/post/captionRules';

/**
 * Shorter than React Native's default of 500 ms, so the menu opens sooner.
 */
const LONG_PRESS_MS = 300;
const LIKED = '#f43f5e';

/**
 * The cast is needed because typed routes do not accept a path put together at run time.
 */
const openProfile = (username: string) => router.push(CommunityRoutes.user(username) as Href);

interface CommentRowProps {
  comment: CommunityComment;
  /**
   * Shrinks the avatar from 34 to 28 and indents the row. It does not change what can be done with
   * the comment.
   */
  isReply: boolean;
  /**
   * Either this or the comment's own pinned flag is enough to show the mark.
   */
  isPinned: boolean;
  /** Left out where comments are closed. */
  onReply?: (comment: CommunityComment) => void;
  /**
   * Called with the live comment, whether by a long press or by the button with the dots, which
   * needs no gesture.
   */
  onMenu: (comment: CommunityComment) => void;
}

export function CommentRow({ comment: held, isReply, isPinned, onReply, onMenu }: CommentRowProps) {
  // The prop is renamed to held to keep the two apart: held is what the list has, comment is what
  // is shown and passed to onReply and onMenu.
  const comment = useLiveComment(held);
  const { author, created_at, status, likes_count, liked } = comment;
  // Handed over as a function, so that useNow decides when the age is worked out.
  const age = useNow(() => shortAgo(created_at));
  const openMenu = () => onMenu(comment);
  // The toggle takes held, not the live copy that the heart and the count are drawn from.
  const like = useSingleTap(() => toggleCommentLike(held));
  // The row has no onPress: a plain tap beside the buttons and links does nothing, and only
  // holding opens the menu. A count of zero likes is left out, so the line below the text then
  // starts with the reply button or the dots.
  return (
    <Pressable
      {...menuWithoutTouch(openMenu)}
      onLongPress={openMenu}
      delayLongPress={LONG_PRESS_MS}
      accessibilityHint="Seçenekler için basılı tut"
      style={[styles.row, isReply && styles.reply]}
    >
      <PlainButton onPress={() => openProfile(author.username)} aria-label={`${author.name} profilini aç`} hitSlop={4}>
        <Avatar uri={author.avatar} name={author.name} seed={author.id} size={isReply ? 28 : 34} />
      </PlainButton>
      <View style={styles.column}>
        {(isPinned || comment.pinned) && (
          <Mark>
            <Pin size={11} color={colors.textSubtle} />
            <Text style={type.caption}>Sabitlendi</Text>
          </Mark>
        )}
        <View style={layout.row}>
          <Text numberOfLines={1} onPress={() => openProfile(author.username)} style={styles.name}>
            {author.username}
          </Text>
          {author.verified && <VerifiedTick size={12} />}
          <Text style={[type.caption, styles.time]}>{age}</Text>
        </View>
        <Body text={comment.body} />
        {status === 'hidden' && (
          <Mark>
            <ShieldAlert size={13} color={colors.warning} />
            <Text style={styles.hidden}>Gizlendi · inceleniyor</Text>
          </Mark>
        )}
        <View style={styles.meta}>
          {likes_count > 0 && <Text style={styles.metaText}>{compactCount(likes_count)} beğenme</Text>}
          {onReply && (
            <PlainButton
              onPress={() => onReply(comment)}
              aria-label={`${author.username} kişisine yanıt ver`}
              hitSlop={10}
            >
              <Text style={styles.metaText}>Yanıtla</Text>
            </PlainButton>
          )}
          <PlainButton onPress={openMenu} aria-label="Yorum seçenekleri" hitSlop={10}>
            <Ellipsis size={16} color={colors.textSubtle} />
          </PlainButton>
        </View>
      </View>
      <PlainButton
        onPress={like}
        aria-label={liked ? 'Yorum beğenisini geri al' : 'Yorumu beğen'}
        hitSlop={8}
        style={styles.heart}
      >
        <Heart size={17} color={liked ? LIKED : colors.textSubtle} fill={liked ? LIKED : 'none'} />
      </PlainButton>
    </Pressable>
  );
}

const Mark = ({ children }: { children: ReactNode }) => <View style={styles.mark}>{children}</View>;

/** Mentions lead to their profiles. Everything else is plain text here. */
function Body({ text }: { text: string }) {
  // A span with a mention becomes a link that shows the span's words but opens the profile named
  // by mention; its formatting flags are then ignored. The index is good enough as a key, because
  // the spans are derived from the text and keep no state of their own.
  const accent = useAccent();
  return (
    <Text style={styles.body}>
      {captionSpans(text, []).map(({ text: words, mention, b, i, s }, index) =>
        mention ? (
          <Text
            key={index}
            role="link"
            onPress={() => openProfile(mention)}
            style={[styles.mention, { color: accent }]}
          >
            {words}
          </Text>
        ) : (
          <Text key={index} style={[b && styles.bold, i && styles.slanted, s && styles.struck]}>
            {words}
          </Text>
        ),
      )}
    </Text>
  );
}

/**
 * Replies start at 62, close to where the parent's text begins: 14 padding, 34 avatar and 12 gap
 * make 60. In the name line only the username may shrink, so a long one is cut off while the age
 * stays whole. Selecting is turned off because holding the row opens the menu.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingLeft: 14, paddingRight: 8, paddingVertical: 9, userSelect: 'none' },
  reply: { paddingLeft: 62, gap: 10 },
  column: { flex: 1, gap: 2 },
  mark: { ...layout.row, gap: 4 },
  name: { ...type.small, flexShrink: 1, color: colors.text, fontWeight: '700' },
  time: { marginLeft: 8, flexShrink: 0 },
  body: { ...type.body, fontSize: 14.5, lineHeight: 20 },
  mention: { fontWeight: '600' },
  bold: { fontWeight: '700' },
  slanted: { fontStyle: 'italic' },
  struck: { textDecorationLine: 'line-through' },
  hidden: { ...type.caption, flexShrink: 1, color: colors.warningText },
  meta: { ...layout.row, flexWrap: 'wrap', columnGap: 16, rowGap: 6, paddingTop: 4 },
  metaText: { ...type.caption, fontWeight: '600' },
  heart: { width: 36, alignItems: 'center', paddingTop: 14 },
});

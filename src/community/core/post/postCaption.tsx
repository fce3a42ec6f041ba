/*
 * Draws a post's text as nested Text elements, so that marks, links, mentions, tags and spoilers
 * flow in one paragraph. captionSpans cuts the caption into spans, and Span gives each of them one
 * form: covered, link, mention, tag or plain. Caption keeps which spoilers are uncovered and
 * whether the text is unfolded, both bound to the post's id. openAuthor also serves the post's
 * head, so the name leads to the same profile in both places.
 */
import { type Href, router } from 'expo-router';
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from 'react-native';
import type { CommunityPost } from '@/api/records/community';
import { openWebPage } from '@/services/openWebPage';
import { useAccent } from '@/ui/accent';
import { colors, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { CommunityRoutes } from '../communityRoutes';
import { useStateOf } from '../useStateOf';
import { type CaptionSpan, captionSpans } from './captionRules';
import { isLongCaption } from './postRules';

const FOLDED_LINES = 2;
/**
 * One shared starting value, so it must not be changed in place; uncovering builds a new Set.
 */
const NOTHING: ReadonlySet<number> = new Set();

const open = (route: string) => router.push(route as Href);

/** The page or the profile that a post belongs to. */
export const openAuthor = ({ page, author }: CommunityPost) =>
  open(page ? CommunityRoutes.page(page.slug) : CommunityRoutes.user(author.username));

interface CaptionProps {
  post: CommunityPost;
  /** A long caption is shown whole from the beginning. */
  full?: boolean;
  /** The text begins with the name of who posted it. */
  withAuthor?: boolean;
}

/** A post's text. What has been unfolded or uncovered stays so while the post is shown. */
export function Caption({ post, full = false, withAuthor = true }: CaptionProps) {
  const { caption, entities, page, author } = post;
  // Both states belong to the post's id. When a list reuses this component for another post, they
  // go back to `full` and to nothing uncovered.
  const [isUnfolded, setUnfolded] = useStateOf(post.id, full);
  const [uncovered, setUncovered] = useStateOf<ReadonlySet<number>>(post.id, NOTHING);
  // Stays below the hooks, which React needs in the same order on every render, with or without a
  // caption.
  if (!caption) return null;

  // The server's names are lowered here, while `span.mention` is looked up as it comes: "Deniz"
  // from the server matches a span's "deniz". Without entities the set is empty and no mention
  // becomes a link.
  const known = new Set(entities?.mentions.map(({ username }) => username.toLowerCase()));
  // Only a text with the button "devamı" is cut.
  const isFolded = !isUnfolded && isLongCaption(caption);
  // Pieces of one spoiler share its number, so a tap on one uncovers them all. The Set is copied
  // because React would ignore the same object. The `!` holds since only a covered span, which has
  // a number, calls `onUncover`.
  return (
    <View style={styles.caption}>
      <Text numberOfLines={isFolded ? FOLDED_LINES : undefined} style={type.body}>
        {withAuthor && (
          <Text suppressHighlighting onPress={() => openAuthor(post)} style={styles.strong}>
            {`${page?.name ?? author.name} `}
          </Text>
        )}
        {captionSpans(caption, entities?.hashtags).map((span, index) => (
          <Span
            key={index}
            span={span}
            isMember={known.has(span.mention ?? '')}
            isCovered={span.spoiler !== undefined && !uncovered.has(span.spoiler)}
            onUncover={() => setUncovered(new Set(uncovered).add(span.spoiler!))}
          />
        ))}
      </Text>
      {isFolded && (
        <PlainButton
          onPress={() => setUnfolded(true)}
          hitSlop={10}
          aria-label="Açıklamanın devamını göster"
          style={styles.more}
        >
          <Text style={styles.moreText}>devamı</Text>
        </PlainButton>
      )}
    </View>
  );
}

interface SpanProps {
  span: CaptionSpan;
  /** The mentioned name belongs to a member. */
  isMember: boolean;
  isCovered: boolean;
  onUncover: () => void;
}

/**
 * The first case that fits wins. Covered comes first, so a link inside a spoiler cannot be
 * followed before it is uncovered.
 */
function Span({ span, isMember, isCovered, onUncover }: SpanProps) {
  const accent = useAccent();
  const { text, link, mention, tag } = span;
  if (isCovered) {
    // Each character but white space becomes a dot, so "bir " turns into "••• " and the words keep
    // their gaps. The label keeps the hidden text from being read aloud.
    return (
      <Text role="button" aria-label="Gizli metni göster" suppressHighlighting onPress={onUncover} style={styles.code}>
        {text.replace(/\S/g, '•')}
      </Text>
    );
  }

  const marks: StyleProp<TextStyle> = [
    span.b && styles.strong,
    span.i && styles.slanted,
    span.s && styles.struck,
    span.code && styles.code,
    span.code && styles.monospaced,
  ];
  // The link's own style comes after the marks and wins over them: a bold mention gets weight 600
  // from `named`, not 700 from `strong`.
  const linked = (onPress: () => void, style: StyleProp<TextStyle>) => (
    <Text role="link" onPress={onPress} style={[marks, style]}>
      {text}
    </Text>
  );
  if (link) return linked(() => void openWebPage(link), styles.link);
  // A mention that is no member's falls through and ends as plain text.
  if (mention && isMember) return linked(() => open(CommunityRoutes.user(mention)), [styles.named, { color: accent }]);
  if (tag) return linked(() => open(CommunityRoutes.tag(tag)), [styles.named, { color: accent }]);
  return <Text style={marks}>{text}</Text>;
}

const styles = StyleSheet.create({
  caption: { paddingHorizontal: space.lg, paddingTop: 2 },
  strong: { fontWeight: '700' },
  named: { fontWeight: '600' },
  slanted: { fontStyle: 'italic' },
  struck: { textDecorationLine: 'line-through' },
  code: { backgroundColor: colors.surface3 },
  monospaced: { fontFamily: 'monospace', fontSize: 14 },
  link: { color: colors.link },
  more: { alignSelf: 'flex-start', paddingVertical: 3 },
  moreText: { ...type.body, color: colors.textSubtle },
});

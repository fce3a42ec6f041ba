import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { cut } from '@/api/cut';
import type { CommunityPost } from '@/api/records/community';
import { plainText } from '@/chat/engine/messages/richText';
import { noBrowserMenu } from '@/platform/browserTouch';
import { Images } from '@/ui/icons';
import { usePhotoRetry } from '@/ui/remoteImage';
import { alpha, colors, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { CommunityRoutes } from '../communityRoutes';
import { useLivePost } from '../communityStores';
import { cacheListedPost } from '../communityWrites';
import { imageSource } from '../imageSource';
import { Photo } from '../Photo';

/** The side of a cell when three of them, with gaps of 2, fill the width. */
export const cellSize = (width: number): number => Math.floor((width - 4) / 3);

const SPOKEN_LENGTH = 80;
/** A third of a narrow phone has no room for larger ones. */
const TILE_LETTERS = 1.3;

function labelOf({ media, caption }: CommunityPost): string {
  const told = media[0]?.alt?.trim() || cut(plainText(caption), SPOKEN_LENGTH);
  return `Gönderi: ${told || 'Gönderi'}`;
}

function openPost(post: CommunityPost): void {
  cacheListedPost(post);
  router.push(CommunityRoutes.post(post.id) as Href);
}

/** A post in a grid: its first photo, or the beginning of its text. */
export function GridCell({ post, size }: { post: CommunityPost; size: number }) {
  const live = useLivePost(post);
  const { key, onError } = usePhotoRetry();
  const { media, caption, status, deleted } = live;
  const square = { width: size, height: size };
  // The empty square keeps the others in their places.
  if (deleted) return <View style={square} />;

  const thumb = imageSource(media[0]?.thumb);
  return (
    <PlainButton
      {...noBrowserMenu}
      onPress={() => openPost(post)}
      aria-label={labelOf(live)}
      style={[styles.cell, square, { backgroundColor: media[0]?.color || colors.surface2 }]}
      fade={0.8}
    >
      {thumb && (
        <Photo
          key={key}
          source={thumb}
          onError={onError}
          recyclingKey={thumb.uri}
          transition={100}
          style={StyleSheet.absoluteFill}
        />
      )}
      {!media.length && (
        <View style={styles.caption}>
          <Text numberOfLines={5} maxFontSizeMultiplier={TILE_LETTERS} style={type.small}>
            {plainText(caption)}
          </Text>
        </View>
      )}
      {media.length > 1 && (
        <View style={styles.many}>
          <Images size={16} color={colors.white} />
        </View>
      )}
      {status === 'hidden' && (
        <Text numberOfLines={1} maxFontSizeMultiplier={TILE_LETTERS} style={styles.review}>
          İnceleniyor
        </Text>
      )}
    </PlainButton>
  );
}

const SIDES = ['flex-start', 'center', 'flex-end'] as const;

interface GridSlotProps {
  post: CommunityPost;
  /** The cell's place in a list of three columns. */
  index: number;
  size: number;
}

/** A cell in its column, with the gaps around it. */
export const GridSlot = ({ post, index, size }: GridSlotProps) => (
  <View style={{ alignItems: SIDES[index % 3], paddingBottom: 2 }}>
    <GridCell post={post} size={size} />
  </View>
);

const styles = StyleSheet.create({
  cell: { justifyContent: 'center', overflow: 'hidden', userSelect: 'none' },
  // On the text itself, the space would show the beginning of a sixth line.
  caption: { padding: 10 },
  many: { position: 'absolute', top: 6, right: 6 },
  review: {
    position: 'absolute',
    left: 4,
    right: 4,
    bottom: 4,
    alignSelf: 'flex-start',
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 6,
    overflow: 'hidden',
    backgroundColor: alpha(colors.warning, 0.85),
    color: '#18181b',
    fontSize: 11,
    fontWeight: '700',
  },
});

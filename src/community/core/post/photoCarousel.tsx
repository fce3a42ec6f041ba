import { Image } from 'expo-image';
import { useRef } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import type { PostMedia } from '@/api/records/community';
import { whenAtRest } from '@/platform/scrollRest';
import { haptic } from '@/ui/kit/haptic';
import { useReduceMotion } from '@/ui/reduceMotion';
import { usePhotoRetry } from '@/ui/remoteImage';
import { colors, radius } from '@/ui/theme';
import { imageSource } from '../imageSource';
import { useStateOf } from '../useStateOf';
import { HeartBurst } from './heartBurst';
import { frameRatio } from './postRules';

/** The longest pause within a double tap. */
const PAIR_MS = 280;
const FADE_MS = 140;

interface PhotoCarouselProps {
  postId: number;
  media: readonly PostMedia[];
  width: number;
  liked: boolean;
  onDoubleTap: () => void;
}

/** A post's photos, one beside the other. All of them have the first one's frame. */
export function PhotoCarousel({ postId, media, width, liked, onDoubleTap }: PhotoCarouselProps) {
  const [index, setIndex] = useStateOf(postId, 0);
  const [burst, setBurst] = useStateOf(postId, 0);
  const lastTap = useRef(0);
  const size = { width, height: Math.round(width / frameRatio(media)) };

  const tap = () => {
    const now = Date.now();
    if (now - lastTap.current >= PAIR_MS) {
      lastTap.current = now;
      return;
    }
    lastTap.current = 0;
    haptic.light();
    setBurst(burst + 1);
    onDoubleTap();
  };

  const photos = media.map((photo, at) => (
    <Photo
      key={photo.id}
      photo={photo}
      name={photo.alt?.trim() || (media.length > 1 ? `Fotoğraf ${at + 1}/${media.length}` : 'Fotoğraf')}
      size={size}
      isNear={Math.abs(at - index) <= 1}
      isFirst={at === 0}
      liked={liked}
      onTap={tap}
    />
  ));
  return (
    <View style={[size, styles.frame]}>
      {media.length === 1 ? (
        photos
      ) : (
        <>
          <ScrollView
            // Another post's photos begin with the first.
            key={postId}
            horizontal
            pagingEnabled
            nestedScrollEnabled
            decelerationRate="fast"
            showsHorizontalScrollIndicator={false}
            aria-label={`${media.length} fotoğraf`}
            {...whenAtRest(({ nativeEvent }) => {
              const page = Math.round(nativeEvent.contentOffset.x / Math.max(1, width));
              setIndex(Math.min(media.length - 1, Math.max(0, page)));
            })}
          >
            {photos}
          </ScrollView>
          <View style={styles.counter}>
            <Text maxFontSizeMultiplier={1.3} style={styles.count}>{`${index + 1}/${media.length}`}</Text>
          </View>
        </>
      )}
      {burst > 0 && <HeartBurst key={burst} onEnd={() => setBurst(0)} />}
    </View>
  );
}

interface PhotoProps {
  photo: PostMedia;
  /** For screen readers. */
  name: string;
  size: { width: number; height: number };
  /** In view or next to it. The others are not loaded. */
  isNear: boolean;
  isFirst: boolean;
  liked: boolean;
  onTap: () => void;
}

function Photo({ photo, name, size, isNear, isFirst, liked, onTap }: PhotoProps) {
  const reduced = useReduceMotion();
  const { key, onError } = usePhotoRetry();
  const source = isNear ? imageSource(photo.url) : null;
  return (
    <Pressable
      onPress={onTap}
      // The heart below does the same for keys.
      tabIndex={-1}
      role="img"
      aria-label={name}
      accessibilityHint={liked ? undefined : 'Beğenmek için iki kez hızlıca dokun'}
      style={[size, { backgroundColor: photo.color || colors.surface2 }]}
    >
      {source && (
        <Image
          key={key}
          source={source}
          onError={onError}
          aria-hidden
          recyclingKey={source.uri}
          cachePolicy="memory-disk"
          priority={isFirst ? 'high' : 'normal'}
          contentFit="cover"
          transition={reduced ? 0 : FADE_MS}
          style={size}
        />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // An outline takes no room: each photo is exactly as wide as a page of the pager.
  frame: {
    overflow: 'hidden',
    borderRadius: radius.lg,
    outlineWidth: StyleSheet.hairlineWidth,
    outlineStyle: 'solid',
    outlineColor: colors.borderStrong,
  },
  counter: {
    position: 'absolute',
    top: 10,
    right: 10,
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: radius.pill,
    backgroundColor: colors.overlay,
    pointerEvents: 'none',
  },
  count: { color: colors.white, fontSize: 12, fontWeight: '600', fontVariant: ['tabular-nums'] },
});

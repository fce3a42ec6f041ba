import { Image } from 'expo-image';
import { type Href, router } from 'expo-router';
import { Pressable } from 'react-native';
import type { CommunityPost } from '@/api/records/community';
import { colors } from '@/ui/theme';
import { CommunityRoutes } from './communityRoutes';
import { useLivePost } from './communityStores';
import { imageSource } from './imageSource';

/** The side of a cell when three of them, with gaps of 2, fill the width. */
export const cellSize = (width: number): number => Math.floor((width - 4) / 3);

/** A post in a grid. So far it shows the first photo only. */
export function GridCell({ post, size }: { post: CommunityPost; size: number }) {
  const { id, media } = useLivePost(post);
  const source = imageSource(media[0]?.thumb);
  return (
    <Pressable
      onPress={() => router.push(CommunityRoutes.post(id) as Href)}
      role="button"
      aria-label="Gönderi"
      style={{ width: size, height: size, backgroundColor: colors.surface2 }}
    >
      {source && <Image source={source} contentFit="cover" style={{ width: size, height: size }} />}
    </Pressable>
  );
}

import { Image } from 'expo-image';
import { StyleSheet, Text, View } from 'react-native';
import type { CommunityPost } from '@/api/records/community';
import { Store } from '@/ui/icons';
import { colors, space, type } from '@/ui/theme';
import { useLivePost } from './communityStores';
import { imageSource } from './imageSource';
import { frameRatio } from './postRules';

export interface PostCardProps {
  /** As the list holds it; the card lays this phone's changes over it. */
  post: CommunityPost;
  width: number;
  /** The caption is shown whole. */
  full?: boolean;
  onDeleted?: () => void;
}

/** A post in a list. It shows who posted what, and takes no taps yet. */
export function PostCard({ post, width, full = false }: PostCardProps) {
  const { author, page, media, caption, deleted } = useLivePost(post);
  if (deleted) return null;
  const photo = imageSource(media[0]?.url);
  return (
    <View style={{ width }}>
      <Text style={[type.bodyStrong, styles.text]}>{page?.name ?? author.name}</Text>
      {photo && <Image source={photo} contentFit="cover" style={{ width, aspectRatio: frameRatio(media) }} />}
      <Text numberOfLines={full ? undefined : 3} style={[type.body, styles.text]}>
        {caption}
      </Text>
    </View>
  );
}

export interface PageLogoProps {
  logo?: string | null;
  name: string;
  size: number;
}

/** A business page's round logo. */
export function PageLogo({ logo, size }: PageLogoProps) {
  const source = imageSource(logo);
  const circle = [styles.logo, { width: size, height: size, borderRadius: size / 2 }];
  if (source) return <Image source={source} contentFit="cover" style={circle} />;
  return (
    <View style={circle}>
      <Store size={size * 0.46} color={colors.textMuted} />
    </View>
  );
}

const styles = StyleSheet.create({
  text: { padding: space.md },
  logo: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.surface3 },
});

import { Image } from 'expo-image';
import { Avatar } from '@/ui/avatars';
import { colors } from '@/ui/theme';
import { imageSource } from './imageSource';

interface PageLogoProps {
  logo?: string | null;
  name: string;
  size: number;
}

/** A business page's round logo. */
export function PageLogo({ logo, name, size }: PageLogoProps) {
  const source = imageSource(logo);
  if (!source) return <Avatar kind="branch" name={name} size={size} />;
  return (
    <Image
      source={source}
      recyclingKey={source.uri}
      cachePolicy="memory-disk"
      contentFit="cover"
      accessible
      accessibilityLabel={`${name} logosu`}
      style={{ width: size, height: size, borderRadius: size / 2, backgroundColor: colors.surface3 }}
    />
  );
}

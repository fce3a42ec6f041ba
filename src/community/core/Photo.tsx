import { Image, type ImageProps } from 'expo-image';

interface PhotoProps extends ImageProps {
  /** Read aloud. Screen readers pass over a photo without it. */
  label?: string;
}

/** A photo that fills its frame. */
export const Photo = ({ label = '', ...image }: PhotoProps) => (
  <Image
    cachePolicy="memory-disk"
    contentFit="cover"
    draggable={false}
    accessible={label !== ''}
    accessibilityLabel={label}
    {...image}
  />
);

import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import { useRemoteImage } from '@/ui/remoteImage';
import { layout } from '@/ui/theme';
import { Art } from './Art';
import { type ArtKind, artKind } from './artKind';

const TINTS: Record<ArtKind, string> = {
  turk: 'rgba(180,83,9,0.28)',
  latte: 'rgba(217,119,6,0.25)',
  flat: 'rgba(217,119,6,0.22)',
  americano: 'rgba(120,53,15,0.35)',
  filtre: 'rgba(180,83,9,0.25)',
  cortado: 'rgba(146,64,14,0.25)',
  tatli: 'rgba(250,204,21,0.18)',
  kahvalti: 'rgba(251,146,60,0.2)',
  soguk: 'rgba(56,189,248,0.2)',
  tabak: 'rgba(255,255,255,0.06)',
};
const PHOTO_GROUND = '#18181b';

interface ProductArtProps {
  name: string;
  category: string;
  imageUrl?: string | null;
}

/** The picture on a product's tile: its photo, or a drawing of what its name promises. */
export function ProductArt({ name, category, imageUrl }: ProductArtProps) {
  const { source, onError } = useRemoteImage(imageUrl);
  const kind = artKind(name, category);
  return (
    <View
      aria-hidden
      accessibilityElementsHidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.box, { backgroundColor: source ? PHOTO_GROUND : TINTS[kind] }]}
    >
      {source ? (
        <Image source={source} onError={onError} contentFit="cover" style={StyleSheet.absoluteFill} />
      ) : (
        <Art kind={kind} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { ...layout.centred, height: 62, alignSelf: 'stretch', borderRadius: 12, overflow: 'hidden' },
});

/*
 * Shows a tenant's logo in a rounded box, or up to two initials on a coloured one while the hook
 * gives no image source. Both boxes share the same size and corners, so swapping them does not
 * shift the layout.
 */
import { Image } from 'expo-image';
import { StyleSheet, Text, View } from 'react-native';
import { useRemoteImage } from './remoteImage';
import { colors, layout, safeColor, textOn } from './theme';

export interface TenantLogoProps {
  logoUrl?: string | null;
  initials?: string | null;
  color?: string | null;
  size?: number;
}

export function TenantLogo({ logoUrl, initials, color, size = 44 }: TenantLogoProps) {
  const { source, onError } = useRemoteImage(logoUrl);
  // The default 44 gives a corner radius of 12.
  const box = { width: size, height: size, borderRadius: Math.round(0.28 * size) };
  if (source) {
    return (
      <View accessibilityIgnoresInvertColors style={[styles.logo, box, { padding: Math.round(0.08 * size) }]}>
        <Image
          source={source}
          recyclingKey={source.uri}
          cachePolicy="disk"
          contentFit="contain"
          transition={120}
          onError={onError}
          style={layout.fill}
        />
      </View>
    );
  }
  // textOn reads six digits after a '#', and the check or its fallback provides them.
  const fill = safeColor(color);
  // Spreading the initials keeps an emoji's surrogate pair whole; empty initials become '?'.
  return (
    <View style={[styles.letters, box, { backgroundColor: fill }]}>
      <Text
        allowFontScaling={false}
        numberOfLines={1}
        style={[styles.text, { fontSize: 0.36 * size, color: textOn(fill) }]}
      >
        {[...(initials ?? '')].slice(0, 2).join('') || '?'}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  logo: { backgroundColor: colors.white, overflow: 'hidden' },
  letters: { ...layout.centred, overflow: 'hidden' },
  text: { fontWeight: '800', letterSpacing: 0.3 },
});

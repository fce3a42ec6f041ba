import { type Href, router } from 'expo-router';
import { View } from 'react-native';
import { MireloLogo } from '@/ui/logo';

/** The look of the signed-out pages. */
export { BackChevron, GhostButton, GlowButton, TextLink } from './buttons';
export { OnbField } from './OnbField';
export { Backdrop, Blob, Float, LiveDot, Pop, Rise, Star, TypingDots } from './ornaments';
export { ON } from './palette';
export { ShineText } from './ShineText';

/** Goes back, or to `fallback` when a link has opened the page and there is nothing to go back to. */
export function onbBack(fallback: Href = '/karsilama'): void {
  if (router.canGoBack()) router.back();
  else router.replace(fallback);
}

export function MMark({ size = 34 }: { size?: number }) {
  return (
    <View accessible accessibilityRole="image" accessibilityLabel="Mirelo" style={{ width: size, height: size }}>
      <MireloLogo size={size} />
    </View>
  );
}

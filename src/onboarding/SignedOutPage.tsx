import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { layout } from '@/ui/theme';
import { Backdrop, ON, ShineText } from './Onboard';

/** Greatest width of the content, for tablets and browsers. */
const CONTENT_MAX = 480;
const SIDE = 24;

interface SignedOutPageProps {
  background?: string;
  /** The glows and stars behind the content. */
  lights: ReactNode;
  children: ReactNode;
  /** The buttons that lead on: they stay at the lower edge, however long the page is. */
  actions?: ReactNode;
  /** What lies over the page, such as its sheet. */
  over?: ReactNode;
}

export function SignedOutPage({ background = ON.bg, lights, children, actions, over }: SignedOutPageProps) {
  const insets = useSafeAreaInsets();
  return (
    <View style={[layout.fill, { backgroundColor: background }]}>
      <Backdrop>{lights}</Backdrop>
      <ScrollView
        bounces={false}
        overScrollMode="never"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.content, { paddingTop: insets.top, paddingBottom: insets.bottom }]}
      >
        {children}
      </ScrollView>
      {actions && <View style={[styles.actions, { paddingBottom: insets.bottom + 12 }]}>{actions}</View>}
      {over}
    </View>
  );
}

interface HeadlineProps {
  first: string;
  /** The second line, which shines. */
  second: string;
  colors: readonly string[];
  size?: number;
}

/** Average width of a letter, as a part of the font size. */
const LETTER = 0.5;

/** Two lines that shrink rather than wrap, on narrow phones and with large letters. */
export function Headline({ first, second, colors, size = 32 }: HeadlineProps) {
  const { width, fontScale } = useWindowDimensions();
  const room = Math.min(width, CONTENT_MAX) - 2 * SIDE;
  const letters = Math.max(first.length, second.length);
  const fontSize = Math.min(size, room / (LETTER * letters) / fontScale);
  const line = { fontSize, lineHeight: Math.round(1.18 * fontSize) };
  return (
    <View accessible accessibilityRole="header">
      <Text style={[styles.headline, line]}>{first}</Text>
      <ShineText text={second} colors={colors} style={[styles.headline, line]} />
    </View>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, width: '100%', maxWidth: CONTENT_MAX, alignSelf: 'center' },
  actions: { width: '100%', maxWidth: CONTENT_MAX, alignSelf: 'center', paddingTop: 12, paddingHorizontal: SIDE },
  headline: { color: ON.text, fontWeight: '800', letterSpacing: -0.8 },
});

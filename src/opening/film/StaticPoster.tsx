/*
 * Shows the film's message without motion and ends by itself or at a press. The hold begins once
 * the store says that the splash is done, so the poster isn't used up while still covered. The
 * timer and the button share one `finish`, which lets `onDone` run a single time whichever comes
 * first.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MireloLogo } from '@/ui/logo';
import { colors, type } from '@/ui/theme';
import { Aurora } from '../Aurora';
import { FILM, useOpening } from '../opening';
import { SkipButton } from '../SkipButton';
import { useEnding } from '../sequence';
import { ACCENT, FILM_SUMMARY } from './filmWords';

/** The largest letters with which the poster fits on a small phone. */
const LARGEST = 1.5;

/** What the film says, as a still picture, for people who asked the system for less motion. */
export function StaticPoster({ onDone }: { onDone: () => void }) {
  // The inset is added to a fixed 40, so an inset of 47 puts the column 87 from the top.
  const { top } = useSafeAreaInsets();
  const finish = useEnding(onDone);
  const isSeen = useOpening((opening) => opening.splashDone);
  useEffect(() => {
    // Until the splash is done no timer exists. The effect runs again when `isSeen` changes.
    if (!isSeen) return;
    const timer = setTimeout(finish, FILM.reducedHold);
    // Unmounting stops the hold. `finish` is new at each render and therefore not a dependency:
    // with it in the list, each render would start the 2600 ms again.
    return () => clearTimeout(timer);
  }, [isSeen]);
  return (
    <View style={styles.screen}>
      <Aurora active={false} intensity={0.85} />
      <View accessible role="img" aria-label={FILM_SUMMARY} style={[styles.column, { marginTop: top + 40 }]}>
        <MireloLogo size={72} />
        <Text maxFontSizeMultiplier={LARGEST} style={styles.name}>
          Mirelo
        </Text>
        <Text maxFontSizeMultiplier={LARGEST} style={styles.line}>
          Kasan artık <Text style={styles.accent}>düşünüyor.</Text>
        </Text>
        <Text maxFontSizeMultiplier={LARGEST} style={styles.words}>
          Mesajlar · Arama · İşlemler
        </Text>
        <Text maxFontSizeMultiplier={LARGEST} style={styles.line}>
          Tek uygulama.
        </Text>
      </View>
      <SkipButton label="Devam" onPress={finish} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { ...StyleSheet.absoluteFill, overflow: 'hidden', backgroundColor: '#07070a' },
  column: { paddingHorizontal: 28, gap: 14, alignItems: 'center' },
  name: { ...type.display, fontSize: 34, lineHeight: 41, marginBottom: 14 },
  line: { ...type.display, fontSize: 26, lineHeight: 32, textAlign: 'center' },
  accent: { color: ACCENT },
  words: { ...type.heading, fontWeight: '600', textAlign: 'center', color: colors.textMuted },
});

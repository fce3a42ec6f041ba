import { StyleSheet, Text, type TextProps } from 'react-native';
import { colors, type } from '@/ui/theme';

/** What screen readers say in place of the film's words. */
export const FILM_SUMMARY = 'Mirelo tanıtımı. Kasan artık düşünüyor. Mesajlar, arama, işlemler. Tek uygulama.';

/** The colour of the words that matter. */
export const ACCENT = '#d8b4fe';

/** The narrowest window in which the longest line has its full size. */
const LINE_W = 360;

/** Room for a line across the screen. On a narrower window it keeps its width and is drawn at `scale`. */
export function lineRoom(W: number) {
  const width = Math.max(W, LINE_W);
  return { place: { left: (W - width) / 2, width }, scale: W / width };
}

/** Words of the film. They are part of its picture, so they don't follow the system's letter size. */
export function FilmText({ style, ...rest }: TextProps) {
  return <Text allowFontScaling={false} {...rest} style={[styles.word, style]} />;
}

const styles = StyleSheet.create({
  word: { fontFamily: type.display.fontFamily, fontWeight: '800', color: colors.text },
});

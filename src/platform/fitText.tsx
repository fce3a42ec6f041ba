import { Text, type TextProps } from 'react-native';

export interface FitTextProps extends TextProps {
  /** The smallest size, as a part of the style's own. */
  minimumFontScale?: number;
}

/** One line that shrinks until it fits its width. */
export function FitText({ minimumFontScale = 0.5, ...text }: FitTextProps) {
  return <Text numberOfLines={1} adjustsFontSizeToFit minimumFontScale={minimumFontScale} {...text} />;
}

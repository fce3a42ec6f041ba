/*
 * Draws a text twice: a transparent `Text` gives the width and the words for screen readers, and
 * an SVG on top shows the letters filled with a moving gradient. The layout of the first has to
 * arrive before the second can be drawn, so the width is the link between them. Both take font,
 * size and spacing from the same style and must stay in step, or the drawing would not fit its
 * measured box.
 */
import { useId, useState } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, useWindowDimensions, View } from 'react-native';
import Animated, { useAnimatedProps } from 'react-native-reanimated';
import Svg, { Defs, LinearGradient, Stop, Text as SvgText } from 'react-native-svg';
import { type } from '@/ui/theme';
import { useCycle } from './core/useCycle';

/**
 * Made once at module level; a new component type on each render would remount the gradient.
 */
const MovingGradient = Animated.createAnimatedComponent(LinearGradient);
const { fontFamily } = type.body;

interface ShineTextProps {
  text: string;
  /** At least two. */
  colors: readonly string[];
  style?: StyleProp<TextStyle>;
  duration?: number;
}

/** One line of text with a gradient that slides through it. */
export function ShineText({ text, colors, style, duration = 6000 }: ShineTextProps) {
  // Several of these lines can stand on one page, and the fill finds its gradient by id, so each
  // needs its own.
  const id = useId();
  // Stays 0 until the first layout, and nothing visible is drawn until then.
  const [width, setWidth] = useState(0);
  const { fontScale } = useWindowDimensions();
  const cycle = useCycle(duration);
  // The gradient is three times as wide as the text and slides through it.
  const slide = useAnimatedProps(() => {
    // For a width of 100 the gradient spans -200 to 100 at the start of a cycle and 0 to 300 at
    // its end. The text thus shows the last third of the gradient first and the first third last,
    // and is covered throughout.
    const x1 = -2 * width * (1 - cycle.get());
    return { x1, x2: x1 + 3 * width };
  });

  // The default of `lineHeight` uses the `fontSize` before it, so their order matters: with no
  // style they are 16 and 19.2.
  const { fontSize = 16, lineHeight = 1.2 * fontSize, fontWeight, letterSpacing = 0 } = StyleSheet.flatten(style) ?? {};
  // `Text` follows the system's font scale by itself, while the drawing gets its sizes multiplied
  // here. At a scale of 1.5, 16 becomes 24 and the height 28.8, and the baseline lies at 14.4 +
  // 8.4 = 22.8.
  const size = fontSize * fontScale;
  const height = lineHeight * fontScale;
  return (
    <View style={styles.line}>
      {/* Measured, and read out by screen readers, which pass over a view of no opacity. */}
      <Text
        numberOfLines={1}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        style={[{ fontFamily, lineHeight }, style, styles.unseen]}
      >
        {text}
      </Text>
      {width > 0 && (
        <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.drawing}>
          <Svg width={width} height={height}>
            <Defs>
              <MovingGradient id={id} gradientUnits="userSpaceOnUse" y1={0} y2={0} animatedProps={slide}>
                {colors.map((color, index) => (
                  <Stop key={index} offset={index / (colors.length - 1)} stopColor={color} />
                ))}
              </MovingGradient>
            </Defs>
            <SvgText
              x={0}
              y={height / 2 + 0.35 * size}
              fill={`url(#${id})`}
              fontFamily={fontFamily}
              fontSize={size}
              fontWeight={fontWeight}
              letterSpacing={letterSpacing * fontScale}
            >
              {text}
            </SvgText>
          </Svg>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { alignSelf: 'flex-start' },
  unseen: { color: 'transparent' },
  drawing: { position: 'absolute', left: 0, top: 0, pointerEvents: 'none' },
});

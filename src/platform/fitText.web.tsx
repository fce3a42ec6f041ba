import { type ComponentRef, useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { FitTextProps } from './fitText';

export type { FitTextProps } from './fitText';

const DEFAULT_SIZE = 14;

/** A browser does not shrink text by itself: the line is measured at its full size and set smaller. */
export function FitText({ minimumFontScale = 0.5, style, onLayout, ...text }: FitTextProps) {
  const line = useRef<ComponentRef<typeof Text>>(null);
  const { fontSize = DEFAULT_SIZE } = StyleSheet.flatten(style) ?? {};

  const shrink = () => {
    const element = line.current as unknown as HTMLElement | null;
    if (!element) return;
    element.style.fontSize = `${fontSize}px`;
    // Both widths are rounded: a letter too much would end in dots.
    const scale = element.clientWidth / (element.scrollWidth + 1);
    if (element.clientWidth < element.scrollWidth)
      element.style.fontSize = `${Math.floor(fontSize * Math.max(scale, minimumFontScale) * 10) / 10}px`;
  };
  useLayoutEffect(shrink);

  return (
    <Text
      ref={line}
      numberOfLines={1}
      style={style}
      onLayout={(event) => {
        shrink();
        onLayout?.(event);
      }}
      {...text}
    />
  );
}

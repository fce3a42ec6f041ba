import { type ComponentRef, useLayoutEffect, useRef } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { FitTextProps } from './fitText';

export type { FitTextProps } from './fitText';

const DEFAULT_SIZE = 14;
const TURNS = 6;

/** A browser does not shrink text by itself: the line is measured at its full size and set smaller. */
export function FitText({ minimumFontScale = 0.5, style, onLayout, ...text }: FitTextProps) {
  const line = useRef<ComponentRef<typeof Text>>(null);
  const { fontSize = DEFAULT_SIZE } = StyleSheet.flatten(style) ?? {};

  const shrink = () => {
    const element = line.current as unknown as HTMLElement | null;
    if (!element) return;
    let scale = 1;
    element.style.fontSize = `${fontSize}px`;
    // A part with a size of its own does not shrink along, and leaves less to the rest.
    for (let turn = 0; turn < TURNS && element.clientWidth < element.scrollWidth; turn += 1) {
      // Both widths are rounded: a letter too much would end in dots.
      scale = Math.max((scale * element.clientWidth) / (element.scrollWidth + 1), minimumFontScale);
      element.style.fontSize = `${Math.floor(fontSize * scale * 10) / 10}px`;
    }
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

import { Fragment } from 'react';
import { StyleSheet, Text } from 'react-native';
import { highlightRanges } from '@/chat/engine/messages/messageSearch';
import { alpha, colors, type } from '@/ui/theme';

interface HighlightedProps {
  text: string;
  /** The words to look for, as they were typed. */
  q: string;
  accent: string;
}

/** A text in which the searched words stand out. */
export function Highlighted({ text, q, accent }: HighlightedProps) {
  const ranges = highlightRanges(text, q);
  const mark = { backgroundColor: alpha(accent, 0.28) };
  return (
    <Text numberOfLines={2} style={styles.text}>
      {ranges.map(([start, end], at) => (
        <Fragment key={start}>
          {text.slice(ranges[at - 1]?.[1] ?? 0, start)}
          <Text style={[styles.hit, mark]}>{text.slice(start, end)}</Text>
        </Fragment>
      ))}
      {text.slice(ranges.at(-1)?.[1] ?? 0)}
    </Text>
  );
}

const styles = StyleSheet.create({
  text: { ...type.small, fontSize: 14, lineHeight: 19 },
  hit: { color: colors.text, fontWeight: '700' },
});

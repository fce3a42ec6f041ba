import { Fragment } from 'react';
import { StyleSheet, Text } from 'react-native';
import { highlightRanges, snippetStart } from '@/chat/engine/messages/messageSearch';
import { alpha, colors, type } from '@/ui/theme';

interface HighlightedProps {
  text: string;
  /** The words to look for, as they were typed. */
  q: string;
  accent: string;
}

/** Two lines of a text in which the searched words stand out. */
export function Highlighted({ text, q, accent }: HighlightedProps) {
  // Each line break would take a line.
  const shown = text.replace(/\s/g, ' ');
  const hits = highlightRanges(shown, q);
  const from = snippetStart(shown, hits);
  const ranges = hits.filter(([start]) => start >= from);
  const mark = { backgroundColor: alpha(accent, 0.28) };
  return (
    <Text numberOfLines={2} style={styles.text}>
      {from > 0 && '…'}
      {ranges.map(([start, end], at) => (
        <Fragment key={start}>
          {shown.slice(ranges[at - 1]?.[1] ?? from, start)}
          <Text style={[styles.hit, mark]}>{shown.slice(start, end)}</Text>
        </Fragment>
      ))}
      {shown.slice(ranges.at(-1)?.[1] ?? 0)}
    </Text>
  );
}

const styles = StyleSheet.create({
  text: { ...type.small, fontSize: 14, lineHeight: 19 },
  hit: { color: colors.text, fontWeight: '700' },
});

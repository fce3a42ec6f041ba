import { useState } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from 'react-native';
import { selectsBesideMenu } from '@/platform/browserTouch';
import { openWebPage } from '@/services/openWebPage';
import { colors, radius } from '@/ui/theme';
import { MENTION_ALL } from './mentionRules';
import { hasRichSyntax, parseRichText, type RichSpan } from './richText';

export interface MentionedPerson {
  id: number;
  /** Without "@". */
  username: string;
}

interface RichTextProps {
  text: string | null | undefined;
  style?: StyleProp<TextStyle>;
  /** The text stands on one of the user's own messages. */
  mine?: boolean;
  /** #rrggbb */
  accent: string;
  mentions?: readonly MentionedPerson[];
  onMention?: (person: MentionedPerson) => void;
  /** Parts that can be tapped keep a touch to themselves: a long press on them is handed on. */
  onLongPress?: () => void;
  /** Holds for texts without a code block. */
  numberOfLines?: number;
}

/** A message's text with its markup drawn. */
export function RichText({ text, style, numberOfLines, ...look }: RichTextProps) {
  const [revealed, setRevealed] = useState<ReadonlySet<number>>(new Set());
  if (!text) return null;
  if (!hasRichSyntax(text)) {
    return (
      <Text style={style} numberOfLines={numberOfLines}>
        {text}
      </Text>
    );
  }

  const reveal = (spoiler: number) => setRevealed((shown) => new Set(shown).add(spoiler));
  const paragraph = (spans: readonly RichSpan[], lines?: number, key?: number) => (
    <Text key={key} style={style} numberOfLines={lines}>
      {spans.map((span, index) => (
        <Span key={index} span={span} revealed={revealed} onReveal={reveal} {...look} />
      ))}
    </Text>
  );

  const groups = groupByParagraph(parseRichText(text));
  if (groups.length === 1 && !groups[0]![0]!.block) return paragraph(groups[0]!, numberOfLines);
  return (
    <View style={styles.paragraphs}>
      {groups.map((spans, index) =>
        spans[0]!.block ? (
          <View key={index} style={[styles.block, look.mine && styles.blockMine]}>
            <Text selectable={!look.onLongPress || selectsBesideMenu} style={[style, styles.blockText]}>
              {spans[0]!.text}
            </Text>
          </View>
        ) : (
          paragraph(spans, undefined, index)
        ),
      )}
    </View>
  );
}

/** Every code block is a group of its own, and so is the text between two of them. */
function groupByParagraph(spans: readonly RichSpan[]): RichSpan[][] {
  const groups: RichSpan[][] = [];
  spans.forEach((span, index) => {
    // Next to a block, which begins a line anyway, a line break would draw an empty one.
    let { text } = span;
    if (spans[index - 1]?.block) text = text.replace(/^\n/, '');
    if (spans[index + 1]?.block) text = text.replace(/\n$/, '');
    const last = groups.at(-1);
    if (span.block) groups.push([span]);
    else if (!text) return;
    else if (last && !last[0]!.block) last.push({ ...span, text });
    else groups.push([{ ...span, text }]);
  });
  return groups;
}

interface SpanProps extends Pick<RichTextProps, 'mine' | 'accent' | 'mentions' | 'onMention' | 'onLongPress'> {
  span: RichSpan;
  revealed: ReadonlySet<number>;
  onReveal: (spoiler: number) => void;
}

function Span({ span, mine = false, accent, mentions, onMention, onLongPress, revealed, onReveal }: SpanProps) {
  const { text, spoiler, link, mention } = span;
  const marks: StyleProp<TextStyle> = [
    span.b && styles.bold,
    span.i && styles.italic,
    span.s && styles.struck,
    span.code && styles.code,
    span.code && mine && styles.codeMine,
  ];

  if (spoiler && !revealed.has(spoiler)) {
    return (
      <Text
        accessibilityRole="button"
        accessibilityLabel="Gizli metin, göstermek için dokunun"
        suppressHighlighting
        onPress={() => onReveal(spoiler)}
        onLongPress={onLongPress}
        style={[marks, styles.hidden, mine && styles.hiddenMine]}
      >
        {text.replace(/\S/g, '▒')}
      </Text>
    );
  }

  if (link) {
    return (
      <Text
        accessibilityRole="link"
        onPress={() => void openWebPage(link)}
        onLongPress={onLongPress}
        style={[marks, styles.link, mine && styles.linkMine]}
      >
        {text}
      </Text>
    );
  }

  if (mention) {
    const person = mentions?.find(({ username }) => username.toLowerCase() === mention);
    const isKnown = person !== undefined || MENTION_ALL.some((name) => name === mention);
    const tint = mine ? 'rgba(255,255,255,0.14)' : `${accent}26`;
    return (
      <Text
        suppressHighlighting={!person}
        onPress={person && onMention ? () => onMention({ id: person.id, username: mention }) : undefined}
        onLongPress={person && onLongPress}
        style={[marks, styles.mention, { color: mine ? colors.white : accent }, isKnown && { backgroundColor: tint }]}
      >
        {text}
      </Text>
    );
  }

  return <Text style={marks}>{text}</Text>;
}

const styles = StyleSheet.create({
  paragraphs: { gap: 4 },
  block: {
    borderRadius: radius.sm,
    paddingHorizontal: 10,
    paddingVertical: 8,
    backgroundColor: colors.surface3,
  },
  blockMine: { backgroundColor: 'rgba(0,0,0,0.28)' },
  blockText: { fontFamily: 'monospace', fontSize: 13.5, lineHeight: 19 },
  bold: { fontWeight: '700' },
  italic: { fontStyle: 'italic' },
  struck: { textDecorationLine: 'line-through' },
  code: { fontFamily: 'monospace', fontSize: 14, backgroundColor: colors.surface3 },
  codeMine: { backgroundColor: 'rgba(0,0,0,0.25)' },
  hidden: { color: 'transparent', backgroundColor: colors.textFaint, borderRadius: 4 },
  hiddenMine: { backgroundColor: 'rgba(255,255,255,0.35)' },
  link: { textDecorationLine: 'underline', color: '#a5b4fc' },
  linkMine: { color: '#e9d5ff' },
  mention: { fontWeight: '700', borderRadius: 4 },
});

/*
 * Draws the quoted message as a button with a coloured edge: the sender's name on one line, then
 * at most two lines of whatever quoteText makes of the preview.
 */
import { StyleSheet, Text } from 'react-native';
import type { ReplyPreview } from '@/api/records/chat';
import { PlainButton } from '@/ui/uiKit';
import { barColor, insetColor, LONG_PRESS_MS, softText } from './messageLook';
import { quoteText } from './messageRules';

interface ReplyQuoteProps {
  reply: ReplyPreview;
  mine: boolean;
  onPress: () => void;
  onLongPress?: () => void;
}

/** The quoted message inside a reply. */
export function ReplyQuote({ reply, mine, onPress, onLongPress }: ReplyQuoteProps) {
  // The button takes the touches that land on the quote, so the long press has to be handed in.
  // Colours depend on mine, the side of the reply itself, not on who wrote the quoted message.
  return (
    <PlainButton
      onPress={onPress}
      onLongPress={onLongPress}
      delayLongPress={LONG_PRESS_MS}
      style={[styles.quote, { borderLeftColor: barColor(mine), backgroundColor: insetColor(mine) }]}
    >
      <Text numberOfLines={1} style={[styles.name, { color: barColor(mine) }]}>
        {reply.user_name}
      </Text>
      <Text numberOfLines={2} style={[styles.text, { color: softText(mine) }]}>
        {quoteText(reply)}
      </Text>
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  quote: { borderLeftWidth: 3, borderRadius: 8, paddingLeft: 9, paddingRight: 10, paddingVertical: 6, marginBottom: 6 },
  name: { fontSize: 13, lineHeight: 17, fontWeight: '700' },
  text: { fontSize: 13, lineHeight: 17 },
});

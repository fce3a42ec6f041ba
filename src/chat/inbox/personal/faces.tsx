import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import type { ConversationSummary } from '@/api/records/chat';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { Avatar } from '@/ui/avatars';
import { colors, layout } from '@/ui/theme';
import { faceLetters, INBOX_BG, isGroup, type Tone, toneOf } from './inboxRules';

const ROW_FACE = 52;
const diagonal = { start: { x: 0.1, y: 0 }, end: { x: 0.9, y: 1 } };

interface FaceProps {
  c: ConversationSummary;
  size: number;
}

/** A conversation's photo, or its initial on a coloured circle. */
export function Face({ c, size }: FaceProps) {
  const seed = c.peer_id ?? c.id;
  const title = conversationTitle(c);
  if (c.avatar) return <Avatar uri={c.avatar} name={title} seed={seed} size={size} />;
  const { from, to, fg } = toneOf(seed);
  return (
    <LinearGradient
      {...diagonal}
      colors={[from, to]}
      style={[layout.centred, { width: size, height: size, borderRadius: size / 2 }]}
    >
      <Text allowFontScaling={false} style={[styles.letter, { color: fg, fontSize: size / 3 }]}>
        {faceLetters(title)}
      </Text>
    </LinearGradient>
  );
}

export function RowAvatar({ c }: { c: ConversationSummary }) {
  if (c.avatar) return <Face c={c} size={ROW_FACE} />;
  if (isGroup(c)) {
    return (
      <View style={styles.pair}>
        <Circle tone={toneOf(c.id)} />
        <Circle tone={toneOf(c.id + 1)} lower />
      </View>
    );
  }
  if (c.verified) {
    return (
      <LinearGradient {...diagonal} colors={['#7c3aed', '#c026d3']} style={[layout.centred, styles.business]}>
        <Text allowFontScaling={false} style={styles.businessLetters}>
          {faceLetters(c.title, 2)}
        </Text>
      </LinearGradient>
    );
  }
  return <Face c={c} size={ROW_FACE} />;
}

const Circle = ({ tone: { from, to }, lower = false }: { tone: Tone; lower?: boolean }) => (
  <LinearGradient {...diagonal} colors={[from, to]} style={[styles.circle, lower && styles.lower]} />
);

const styles = StyleSheet.create({
  letter: { fontWeight: '800' },
  pair: { width: ROW_FACE, height: ROW_FACE },
  circle: {
    position: 'absolute',
    left: 0,
    top: 0,
    width: 36,
    height: 36,
    borderRadius: 18,
    borderWidth: 2.5,
    borderColor: INBOX_BG,
  },
  lower: { left: ROW_FACE - 36, top: ROW_FACE - 36 },
  business: { width: ROW_FACE, height: ROW_FACE, borderRadius: 16 },
  businessLetters: { color: colors.white, fontSize: 18, fontWeight: '800' },
});

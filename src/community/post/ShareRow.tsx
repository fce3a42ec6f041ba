/*
 * Draws one conversation as a row with its avatar, its name and a send button. The row holds no
 * state of its own: the caller passes the state in and hears of a press through onSend. The button
 * goes from "Gönder" to a wheel to a tick with "Gönderildi", and can be pressed only while no
 * state is set.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ConversationSummary } from '@/api/records/chat';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { Avatar, avatarKindFor } from '@/ui/avatars';
import { Check } from '@/ui/icons';
import { colors, layout, radius, space, textOn, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';

export type ShareState = 'sending' | 'sent';

interface ShareRowProps {
  c: ConversationSummary;
  /** Nothing while it has not been sent there. */
  state: ShareState | undefined;
  onSend: () => void;
  accent: string;
}

/** A conversation that the post can be sent to, by one press. */
export function ShareRow({ c, state, onSend, accent }: ShareRowProps) {
  const { id, kind, title, avatar, peer_id } = c;
  // The avatar gets the raw title, while the text and the spoken labels use the name worked out
  // here.
  const name = conversationTitle(c);
  const isSent = state === 'sent';
  // While sending, the button still has the accent behind it, so the wheel needs the same colour
  // as the label; only a sent row turns grey.
  const color = isSent ? colors.textMuted : textOn(accent);
  return (
    <View style={styles.row}>
      <Avatar uri={avatar} name={title} kind={avatarKindFor(kind)} size={44} seed={peer_id ?? id} />
      <Text numberOfLines={1} style={[type.bodyStrong, styles.name]}>
        {name}
      </Text>
      <PlainButton
        onPress={onSend}
        disabled={state !== undefined}
        aria-label={isSent ? `${name}: gönderildi` : `${name} sohbetine gönder`}
        aria-busy={state === 'sending'}
        hitSlop={4}
        style={[styles.button, { backgroundColor: isSent ? colors.surface3 : accent }]}
        fade={0.85}
      >
        {state === 'sending' ? (
          <Wheel size="small" color={color} />
        ) : (
          <>
            {isSent && <Check size={15} color={color} />}
            <Text style={[styles.label, { color }]}>{isSent ? 'Gönderildi' : 'Gönder'}</Text>
          </>
        )}
      </PlainButton>
    </View>
  );
}

/**
 * The name can shrink to 110 before the button wraps, and the automatic left margin keeps the
 * button at the right edge.
 */
const styles = StyleSheet.create({
  row: {
    ...layout.row,
    // The button goes below large letters.
    flexWrap: 'wrap',
    gap: 12,
    minHeight: 64,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
  },
  name: { flex: 1, minWidth: 110 },
  button: {
    ...layout.row,
    minWidth: 96,
    minHeight: 38,
    marginLeft: 'auto',
    justifyContent: 'center',
    gap: 5,
    paddingHorizontal: 12,
    borderRadius: radius.pill,
  },
  label: { fontSize: 14, fontWeight: '700' },
});

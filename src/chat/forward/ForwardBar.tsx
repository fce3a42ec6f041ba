/*
 * Draws the foot of the forwarding screen: a notice when messages will be cut, the names of the
 * chosen conversations, the silent switch and the send button. It keeps no state of its own. The
 * screen passes the values in, and taps go back to it through `onSilent` and `onSend`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { ConversationSummary } from '@/api/records/chat';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { BellOff, Info, SendHorizontal } from '@/ui/icons';
import { motion } from '@/ui/motionTokens';
import { colors, layout, radius, textOn, type } from '@/ui/theme';
import { FootBar, PlainButton, SwitchMark } from '@/ui/uiKit';

interface ForwardBarProps {
  /**
   * In the order of ticking, because a new choice is appended at the end. The screen mounts the
   * bar only while this is not empty, so the button does not show a count of 0.
   */
  chosen: readonly ConversationSummary[];
  /** Set when more messages were chosen than can be sent: how many will be. */
  cutTo: number | null;
  /**
   * Held by the screen, so the setting survives when the last conversation is unticked and the bar
   * goes away.
   */
  silent: boolean;
  onSilent(silent: boolean): void;
  /**
   * Disables and dims the send button and changes its text. The silent switch stays usable
   * meanwhile.
   */
  sending: boolean;
  onSend: () => void;
  accent: string;
}

/** The chosen conversations, the silent switch and the send button. */
export function ForwardBar({ chosen, cutTo, silent, onSilent, sending, onSend, accent }: ForwardBarProps) {
  // The accent varies, so the colour of the text and icon on it is worked out from it. A fixed
  // colour could be unreadable on some accents.
  const onAccent = textOn(accent);
  // `cutTo` is compared with null because a bare `cutTo &&` would yield the number 0 for a limit
  // of 0, which React Native cannot draw outside a Text. The button's label keeps the count, such
  // as "2 sohbete gönder", even while the visible text says that sending is under way.
  return (
    <FootBar room={12} entering={motion.sheetIn} exiting={motion.sheetOut} style={styles.bar}>
      {cutTo !== null && (
        <View style={styles.notice}>
          <Info size={16} color={colors.warning} />
          <Text style={styles.noticeText}>Yalnızca ilk {cutTo} mesaj iletilecek.</Text>
        </View>
      )}
      <Text numberOfLines={2} style={type.small}>
        {chosen.map(conversationTitle).join(', ')}
      </Text>
      <View style={styles.controls}>
        <Pressable
          onPress={() => onSilent(!silent)}
          role="switch"
          aria-checked={silent}
          aria-label="Sessiz"
          style={styles.silent}
        >
          <BellOff size={18} color={silent ? accent : colors.textSubtle} />
          <Text style={[styles.silentText, silent && styles.isSilent]}>Sessiz</Text>
          <SwitchMark on={silent} />
        </Pressable>
        <PlainButton
          onPress={onSend}
          disabled={sending}
          aria-label={`${chosen.length} sohbete gönder`}
          aria-busy={sending}
          style={[styles.send, { backgroundColor: accent }, sending && styles.dimmed]}
          fade={0.85}
        >
          <SendHorizontal size={18} color={onAccent} />
          <Text numberOfLines={1} style={[styles.sendText, { color: onAccent }]}>
            {sending ? 'Gönderiliyor…' : `Gönder (${chosen.length})`}
          </Text>
        </PlainButton>
      </View>
    </FootBar>
  );
}

/**
 * The controls may wrap, so on a narrow screen the send button moves to a second row, where its
 * automatic left margin still keeps it on the right.
 */
const styles = StyleSheet.create({
  bar: {
    gap: 10,
    paddingHorizontal: 16,
    paddingTop: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.borderStrong,
    backgroundColor: colors.bgElevated,
  },
  notice: {
    ...layout.row,
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 9,
    borderRadius: radius.sm,
    backgroundColor: colors.warningSoft,
  },
  noticeText: { ...type.small, flex: 1, color: colors.warningText },
  controls: { ...layout.row, flexWrap: 'wrap', gap: 12 },
  silent: { ...layout.row, gap: 8, minHeight: 48, userSelect: 'none' },
  silentText: { ...type.small, fontWeight: '600' },
  isSilent: { color: colors.text },
  send: {
    ...layout.row,
    flexShrink: 1,
    marginLeft: 'auto',
    gap: 8,
    minHeight: 48,
    paddingHorizontal: 20,
    borderRadius: radius.pill,
  },
  sendText: { fontSize: 15.5, fontWeight: '700', flexShrink: 1 },
  dimmed: { opacity: 0.55 },
});

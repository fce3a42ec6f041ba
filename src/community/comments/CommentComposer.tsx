/*
 * Draws the field for comments and replies, along with the bar shown where comments are closed.
 * The composer holds no text itself: what is typed is cut to a ceiling above the limit, handed to
 * onChange and comes back as text. A target turns the same field into a reply field and adds a
 * line that can cancel the reply. Sending is left entirely to onSend.
 */
import type { Ref } from 'react';
import { StyleSheet, Text, type TextInputInstance, View } from 'react-native';
import { cut } from '@/api/cut';
import type { CommunityComment } from '@/api/records/community';
import { keepFocus } from '@/platform/keepFocus';
import { useAccent } from '@/ui/accent';
import { MessageCircleOff, SendHorizontal, X } from '@/ui/icons';
import { colors, layout, radius, space, textOn, type } from '@/ui/theme';
import { IconButton, PlainInput } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';

/** The field takes a little more than may be sent, so that one sees what is too much. */
const OVERLENGTH = 50;
/** From this part of the limit on, the letters are counted. */
const COUNTED_FROM = 0.9;

interface CommentComposerProps {
  /**
   * Gives the caller a hold on the input, so that it can act on the field from outside.
   */
  fieldRef: Ref<TextInputInstance>;
  text: string;
  onChange: (text: string) => void;
  /**
   * The limit for sending, in UTF-16 units as counted by text.length; many emoji therefore count
   * as two or more.
   */
  max: number;
  /** The comment that is being answered. */
  target: CommunityComment | null;
  onCancelReply: () => void;
  onSend: () => void;
  /**
   * Blocks the send button and swaps its icon for a wheel; the field itself stays editable.
   */
  busy: boolean;
}

/** Where comments and replies are written. */
export function CommentComposer({
  fieldRef,
  text,
  onChange,
  max,
  target,
  onCancelReply,
  onSend,
  busy,
}: CommentComposerProps) {
  const accent = useAccent();
  // Blank text keeps the button disabled, but the trimming is for this test only: text is passed
  // on as typed.
  const hasText = text.trim() !== '';
  const label = target ? 'Yanıt yaz' : 'Yorum yaz';
  // With a max of 500, the field takes up to 550, the counter appears at 451 and turns to the
  // danger colour at 501. Length does not disable the button, so onSend is also called for a text
  // that is too long.
  return (
    <View style={styles.bottom}>
      {target && (
        <View style={styles.target}>
          <Text numberOfLines={1} style={[type.small, layout.fill]}>
            {target.author.name} kişisine yanıt
          </Text>
          <IconButton label="Yanıtı iptal et" size={32} onPress={onCancelReply}>
            <X size={16} color={colors.textMuted} />
          </IconButton>
        </View>
      )}
      <View style={styles.line}>
        <PlainInput
          ref={fieldRef}
          multiline
          value={text}
          onChangeText={(typed) => onChange(cut(typed, max + OVERLENGTH))}
          placeholder={`${label}…`}
          aria-label={label}
          style={styles.field}
        />
        <View {...keepFocus}>
          <IconButton
            label="Gönder"
            size={42}
            disabled={!hasText || busy}
            tint={hasText ? accent : undefined}
            onPress={onSend}
          >
            {busy ? (
              <Wheel size="small" color={textOn(accent)} />
            ) : (
              <SendHorizontal size={19} color={hasText ? textOn(accent) : colors.textSubtle} />
            )}
          </IconButton>
        </View>
      </View>
      {text.length > COUNTED_FROM * max && (
        <Text style={[type.caption, styles.count, text.length > max && styles.tooLong]}>
          {text.length}/{max}
        </Text>
      )}
    </View>
  );
}

/** Takes the composer's place. */
export const CommentsClosed = () => (
  <View style={[styles.bottom, styles.closed]}>
    <MessageCircleOff size={18} color={colors.textSubtle} />
    <Text style={[type.small, styles.shrink]}>Bu gönderide yorumlar kapalı.</Text>
  </View>
);

/**
 * The field grows from 42 to 120 and then scrolls. As the line aligns its children to the end, the
 * send button stays beside the last line of text.
 */
const styles = StyleSheet.create({
  bottom: {
    paddingHorizontal: space.md,
    paddingTop: space.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  closed: { ...layout.row, justifyContent: 'center', gap: 8, paddingVertical: 14 },
  shrink: { flexShrink: 1 },
  target: { ...layout.row, gap: 8, paddingLeft: 6, paddingBottom: 4 },
  line: { flexDirection: 'row', alignItems: 'flex-end', gap: 8 },
  field: {
    minHeight: 42,
    maxHeight: 120,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderRadius: radius.lg,
    backgroundColor: colors.surface2,
    fontSize: 15.5,
  },
  count: { paddingTop: 4, textAlign: 'right' },
  tooLong: { color: colors.danger },
});

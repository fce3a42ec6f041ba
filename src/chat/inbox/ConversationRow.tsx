/*
 * Draws a conversation's row in the inbox: picture, title with signs, time, preview of the last
 * message and marks for its state. The exported component is a memo around `Row` that compares the
 * handlers and the accent by identity and the conversation through `looksTheSame`. `Row` works out
 * once whether the conversation looks unread and hands that to the preview and the marks, so that
 * they agree with the title.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { formatListTime } from '@/api/formatters';
import type { ConversationSummary, PreviewType } from '@/api/records/chat';
import { isMutedNow } from '@/chat/engine/conversations/chatOptions';
import { conversationTitle, looksUnread } from '@/chat/engine/conversations/conversationRules';
import { menuWithoutTouch } from '@/platform/browserTouch';
import { useNow } from '@/services/useNow';
import { Avatar, avatarKindFor } from '@/ui/avatars';
import { BadgeIcon, VerifiedSeal } from '@/ui/badges/badgeGlyphs';
import {
  BellOff,
  Camera,
  ChartColumn,
  FileText,
  type LucideIcon,
  Mic,
  NotebookPen,
  Phone,
  Pin,
  Sticker,
  Timer,
} from '@/ui/icons';
import { alpha, colors, layout, textOn, type } from '@/ui/theme';
import { CountBadge, PlainButton } from '@/ui/uiKit';
import { looksTheSame, previewLine, rowBadge, rowLabel } from './conversationRowRules';

/**
 * Also the size of the notebook circle, so titles line up in rows of either sort.
 */
const AVATAR = 52;
export const ROW_LONG_PRESS_MS = 350;
/** Points beyond the screen that a list renders. Kept small, because a search renders all rows at every letter. */
export const DRAW_DISTANCE = 150;

interface ConversationRowProps {
  /**
   * Gets the conversation as an argument, so a list can give one stable function to its rows. A
   * new function at each render would make the memo useless.
   */
  c: ConversationSummary;
  onPress(c: ConversationSummary): void;
  /**
   * When it is missing, the row has neither a long press nor a menu.
   */
  onLongPress?(c: ConversationSummary): void;
  accent: string;
}

/** One conversation of the team's list. */
export const ConversationRow = memo(
  Row,
  (a, b) =>
    a.onPress === b.onPress && a.onLongPress === b.onLongPress && a.accent === b.accent && looksTheSame(a.c, b.c),
);

/**
 * The memo may skip a new `c` that looks the same, so the handlers pass on the object of the last
 * draw. Anything newly drawn from `c` must also be compared in `looksTheSame`, or the row will
 * show old values.
 */
function Row({ c, onPress, onLongPress, accent }: ConversationRowProps) {
  const unread = looksUnread(c);
  const badge = rowBadge(c);
  // The text depends on the clock, which no prop reports, so the memo alone would let it grow old.
  const time = useNow(() => formatListTime(c.last_at));
  const hasSigns = Boolean(c.disappear_seconds || c.verified || badge);
  // Without signs the title itself fills the line. With signs it may only shrink, so that they
  // stand right behind a short title and the wrapper takes up the rest.
  const title = (
    <Text numberOfLines={1} style={[styles.title, !hasSigns && layout.fill, unread && styles.unreadTitle]}>
      {conversationTitle(c)}
    </Text>
  );
  // The spread comes first, so the props written after it win where names coincide. A verified
  // conversation shows its seal in place of a badge, not both.
  return (
    <PlainButton
      {...menuWithoutTouch(onLongPress && (() => onLongPress(c)))}
      onPress={() => onPress(c)}
      onLongPress={onLongPress && (() => onLongPress(c))}
      delayLongPress={ROW_LONG_PRESS_MS}
      aria-label={rowLabel(c)}
      android_ripple={{ color: alpha(colors.white, 0.06) }}
      style={styles.row}
    >
      <RowAvatar c={c} accent={accent} />
      <View style={styles.lines}>
        <View style={styles.line}>
          {hasSigns ? (
            <View style={styles.titleLine}>
              {title}
              {c.disappear_seconds ? <Timer size={13} color={colors.textSubtle} /> : null}
              {c.verified ? (
                <VerifiedSeal size={15} />
              ) : (
                badge && <BadgeIcon badge={badge} size={14} interactive={false} />
              )}
            </View>
          ) : (
            title
          )}
          <Text style={[styles.time, unread && { color: accent, fontWeight: '700' }]}>{time}</Text>
        </View>
        <View style={styles.line}>
          <Preview c={c} unread={unread} />
          <Marks c={c} unread={unread} accent={accent} />
        </View>
        {c.business ? (
          <Text numberOfLines={1} style={styles.business}>
            {c.business}
          </Text>
        ) : null}
      </View>
    </PlainButton>
  );
}

function RowAvatar({ c, accent }: Pick<ConversationRowProps, 'c' | 'accent'>) {
  // The user's own notes get a notebook in the accent colour and not a picture.
  if (c.kind === 'self') {
    return (
      <View style={[styles.notebook, { backgroundColor: alpha(accent, 0.22) }]}>
        <NotebookPen size={23} color={accent} />
      </View>
    );
  }
  return <Avatar uri={c.avatar} name={c.title} kind={avatarKindFor(c.kind)} size={AVATAR} seed={c.peer_id ?? c.id} />;
}

/**
 * Types that are missing here get no icon. Polls and calls are told apart by flags in `Preview`,
 * not by this table.
 */
const PREVIEW_ICONS: Partial<Record<PreviewType, LucideIcon>> = {
  image: Camera,
  voice: Mic,
  file: FileText,
  sticker: Sticker,
};

/** The icon for the last message's type. */
function PreviewIcon({ t }: { t: PreviewType | null }) {
  const Icon = t && PREVIEW_ICONS[t];
  return Icon ? <Icon size={14} color={colors.textSubtle} /> : null;
}

function Preview({ c, unread }: { c: ConversationSummary; unread: boolean }) {
  // `type` gets another name because the module already uses it for the text styles.
  const { type: kind, isPoll, isCall, sender, text, isDeleted } = previewLine(c);
  // The text is nested so that only the notice of a deleted message is slanted, while the sender
  // stays upright and both are shortened as one line.
  const line = (
    <Text numberOfLines={1} style={[styles.previewText, unread && styles.unreadPreview]}>
      {sender}
      {isDeleted ? <Text style={styles.deleted}>{text}</Text> : text}
    </Text>
  );
  // This has to cover every icon drawn below. A kind that is left out would return the bare line
  // and lose its icon.
  if (!isPoll && !isCall && !(kind && PREVIEW_ICONS[kind])) return line;
  return (
    <View style={styles.preview}>
      <PreviewIcon t={kind} />
      {isPoll && <ChartColumn size={14} color={colors.textSubtle} />}
      {isCall && <Phone size={13} color={colors.textSubtle} />}
      {line}
    </View>
  );
}

function Marks({ c, unread, accent }: { c: ConversationSummary; unread: boolean; accent: string }) {
  const muted = isMutedNow(c);
  // With nothing to show, the preview gets the whole width. A new mark needs its condition here as
  // well, or it stays hidden when it is the only one.
  if (!muted && !unread && !c.unread_mentions && !c.pinned) return null;
  // A count wins over the dot, which is for conversations that look unread without a number. The
  // pin gives way as long as the row looks unread: a pinned conversation with 3 unread messages
  // shows the 3 and no pin. Muting turns the dot from the accent colour to a faint one.
  return (
    <View style={styles.marks}>
      {muted && <BellOff size={14} color={colors.textFaint} />}
      {c.unread_mentions ? (
        <View
          role="img"
          aria-label={`${c.unread_mentions} bahsetme`}
          style={[styles.mention, { backgroundColor: accent }]}
        >
          <Text allowFontScaling={false} style={[styles.at, { color: textOn(accent) }]}>
            @
          </Text>
        </View>
      ) : null}
      {c.unread > 0 ? (
        <CountBadge n={c.unread} muted={muted} />
      ) : (
        unread && <View style={[styles.dot, { backgroundColor: muted ? colors.textFaint : accent }]} />
      )}
      {c.pinned && !unread && (
        <View style={styles.pin}>
          <Pin size={14} color={colors.textFaint} />
        </View>
      )}
    </View>
  );
}

/**
 * The time uses digits of equal width, so it does not shift as it changes. `flexShrink` on the
 * title makes a long name give way before it pushes the signs out.
 */
const styles = StyleSheet.create({
  row: {
    ...layout.row,
    gap: 13,
    minHeight: 74,
    paddingHorizontal: 16,
    paddingVertical: 9,
    // In a browser a long press would select the text under the finger.
    userSelect: 'none',
  },
  notebook: {
    ...layout.centred,
    width: AVATAR,
    height: AVATAR,
    borderRadius: AVATAR / 2,
  },
  lines: { flex: 1, gap: 3 },
  line: { ...layout.row, gap: 8, minHeight: 21 },
  titleLine: { ...layout.row, flex: 1, gap: 5 },
  title: { ...type.body, flexShrink: 1, fontWeight: '600' },
  unreadTitle: { fontWeight: '800' },
  time: { ...type.caption, fontVariant: ['tabular-nums'] },
  preview: { ...layout.row, flex: 1, gap: 4 },
  previewText: { ...type.small, flex: 1, fontSize: 14, color: colors.textSubtle },
  unreadPreview: { color: colors.text },
  deleted: { fontStyle: 'italic' },
  business: { ...type.caption, color: colors.textFaint },
  marks: { ...layout.row, gap: 6 },
  mention: { ...layout.centred, width: 21, height: 21, borderRadius: 11 },
  at: { fontSize: 12, lineHeight: 16, fontWeight: '800' },
  dot: { width: 12, height: 12, borderRadius: 6 },
  pin: { transform: [{ rotate: '45deg' }] },
});

/*
 * Draws one message of a room as a row: a face, a name line, then whichever of board time, text,
 * voice, poll, thread link and reactions the message carries. It keeps no state of its own; the
 * look follows from `m` and `theme`, and taps go back to the parent through the callbacks. The one
 * `openMenu` made at the top is passed on to the nested controls as well, because a press that
 * begins on one of them is taken by that control and not by the row. A pending message is dimmed,
 * has no menu and shows a sending note in place of its time.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { SpaceMessage, SpaceReaction } from '@/api/records/spaces';
import { menuWithoutTouch, selectsBesideMenu } from '@/platform/browserTouch';
import { Avatar } from '@/ui/avatars';
import { useSingleTap } from '@/ui/doubleTap';
import { layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { VoicePlayer } from '@/voice/VoicePlayer';
import type { RoomTheme } from '../core/roomTheme';
import { rgba } from '../core/spaceColors';
import { MONO } from '../core/spaceKit';
import { hm } from '../core/spaceRules';
import { authorOf, boardTime } from './messageTexts';
import { Poll } from './Poll';

/**
 * What a row shows depends on the data as well as on the kind: a `poll` message without its `poll`
 * still shows its name line and text, but no poll. The thread link needs three things at once:
 * `showThread`, an `onThread` handler and at least one reply.
 */
export interface RoomMessageProps {
  m: SpaceMessage;
  theme: RoomTheme;
  /** Opens the menu. */
  onLongPress: (message: SpaceMessage) => void;
  /** Opens the thread; absent inside one. */
  onThread?: (message: SpaceMessage) => void;
  /**
   * Called in the same way whether or not the reaction is already the user's own, so telling
   * adding from taking back is left to the receiver.
   */
  onReact: (message: SpaceMessage, emoji: string) => void;
  onVote: (message: SpaceMessage, option: number) => void;
  /** False for the message above its own thread. */
  showThread?: boolean;
}

/**
 * Shared by the picture and by the coloured face that replaces it, so the text column starts at
 * the same place for both.
 */
const AVATAR = 34;
/**
 * Shorter than React Native's default of 500 ms. It is set on the row; the nested controls get the
 * handler without it.
 */
const LONG_PRESS_MS = 300;

/** One message of a room. */
export function RoomMessage({ m, theme, onLongPress, onThread, onReact, onVote, showThread = true }: RoomMessageProps) {
  // Undefined rather than an empty function, so that while a message is pending no part of the row
  // has a long press. A new control inside the row needs this same value, or long presses on it
  // will not open the menu.
  const openMenu = m.pending ? undefined : () => onLongPress(m);
  return (
    <Pressable
      onLongPress={openMenu}
      delayLongPress={LONG_PRESS_MS}
      {...menuWithoutTouch(openMenu)}
      accessibilityHint="Basılı tut: tepki, alt konu, sil, bildir"
      style={[styles.row, m.pending && styles.pending]}
    >
      <Picture m={m} theme={theme} />
      <View style={styles.column}>
        <NameLine m={m} theme={theme} />
        {m.kind === 'board' && m.at ? (
          <View style={[styles.chip, { backgroundColor: rgba(theme.main, 0.14) }]}>
            <Text style={[styles.boardTime, { color: theme.pale }]}>{boardTime(m.at)}</Text>
          </View>
        ) : null}
        {m.body ? (
          <Text selectable={selectsBesideMenu} style={[styles.body, { color: theme.text }]}>
            {m.body}
          </Text>
        ) : null}
        {m.kind === 'voice' && m.voice ? <Voice m={m} accent={theme.main} onLongPress={openMenu} /> : null}
        {m.kind === 'poll' && m.poll ? <Poll m={m} theme={theme} onVote={onVote} onLongPress={openMenu} /> : null}
        {showThread && onThread && m.replies_count > 0 ? (
          <PlainButton
            onPress={() => onThread(m)}
            onLongPress={openMenu}
            hitSlop={6}
            style={[styles.chip, { backgroundColor: rgba(theme.main, 0.1) }]}
          >
            <Text style={[styles.thread, { color: theme.light }]}>
              <Text style={styles.replies}>{m.replies_count}</Text> cevap · alt konu
            </Text>
          </PlainButton>
        ) : null}
        {m.reactions.length > 0 ? (
          <View style={styles.reactions}>
            {m.reactions.map((reaction) => (
              <Reaction
                key={reaction.e}
                reaction={reaction}
                theme={theme}
                onPress={() => onReact(m, reaction.e)}
                onLongPress={openMenu}
              />
            ))}
          </View>
        ) : null}
      </View>
    </Pressable>
  );
}

/**
 * Prefers the author's uploaded picture and otherwise draws the initial from `authorOf`. `user`
 * can be missing, hence the optional chain; such a message still gets a face. The drawn face is
 * hidden from screen readers because the name stands beside it, and its letter ignores the system
 * font size because the square stays at 34.
 */
function Picture({ m, theme }: Pick<RoomMessageProps, 'm' | 'theme'>) {
  const { user } = m;
  if (user?.avatar) {
    return <Avatar uri={user.avatar} name={user.name} seed={user.id} size={AVATAR} rounded={11} />;
  }
  const { initial, fill, letter } = authorOf(m, theme);
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={[styles.face, { backgroundColor: fill }]}>
      <Text allowFontScaling={false} style={[styles.initial, { color: letter }]}>
        {initial}
      </Text>
    </View>
  );
}

/**
 * Takes its name and colours from `authorOf`, as the drawn face does, so the two agree. The bot
 * badge and `tag` are tested separately and can stand side by side. A long name may shrink and the
 * line may wrap, which keeps badges and time inside the column.
 */
function NameLine({ m, theme }: Pick<RoomMessageProps, 'm' | 'theme'>) {
  const { name, nameColor, tag } = authorOf(m, theme);
  return (
    <View style={styles.nameLine}>
      <Text style={[styles.name, { color: nameColor }]}>{name}</Text>
      {m.bot ? (
        <Text style={[styles.tag, styles.botTag, { color: theme.pale, backgroundColor: rgba(theme.main, 0.22) }]}>
          BOT
        </Text>
      ) : null}
      {tag ? (
        <Text style={[styles.tag, { color: theme.light, backgroundColor: rgba(theme.main, 0.16) }]}>{tag}</Text>
      ) : null}
      <Text style={[styles.time, { color: theme.faint }]}>{m.pending ? 'gönderiliyor' : hm(m.created_at)}</Text>
    </View>
  );
}

interface VoiceProps {
  m: SpaceMessage;
  accent: string;
  /**
   * Undefined while the message is pending.
   */
  onLongPress?: () => void;
}

/**
 * Dresses the message's recording as an attachment, the shape VoicePlayer takes. Fields that have
 * no value here are filled with null, and `size` with 0. The room goes in as a negative
 * conversation id, so room 42 becomes -42, the same form the voice card and the watch route use.
 * While the message is pending, its `url` is also given as `localUri`.
 */
function Voice({ m, accent, onLongPress }: VoiceProps) {
  // The assertion rests on the caller, which draws this only when `m.voice` is set; without that
  // check this line would throw.
  const { url, duration_ms, waveform } = m.voice!;
  return (
    <View style={styles.voice}>
      <VoicePlayer
        conversationId={-m.room_id}
        attachment={{
          id: m.id,
          kind: 'voice',
          url,
          thumb: null,
          mime: 'audio/mp4',
          size: 0,
          name: null,
          width: null,
          height: null,
          duration_ms,
          waveform,
        }}
        localUri={m.pending ? url : undefined}
        accent={accent}
        onLongPress={onLongPress}
      />
    </View>
  );
}

interface ReactionProps {
  /**
   * The list uses `e` as the React key, so one message must not carry the same `e` twice.
   */
  reaction: SpaceReaction;
  theme: RoomTheme;
  onPress: () => void;
  onLongPress?: () => void;
}

/**
 * Shows the count as it was given: a tap reports to the parent, and the number moves once a new
 * `reaction` comes in. Both looks have a border of 1, transparent when the reaction is not the
 * user's own, so the chip keeps its size when that changes. With a height of 28 and 7 more above
 * and below, it can be touched over 42.
 */
function Reaction({ reaction: { e, n, me }, theme, onPress, onLongPress }: ReactionProps) {
  // Only the tap goes through `useSingleTap`; the long press is passed on as it is.
  const react = useSingleTap(onPress);
  return (
    <PlainButton
      onPress={react}
      onLongPress={onLongPress}
      aria-label={`${e} ${n}${me ? ', senin tepkin' : ''}`}
      hitSlop={{ top: 7, bottom: 7 }}
      style={[
        styles.reaction,
        me
          ? { backgroundColor: rgba(theme.main, 0.16), borderColor: rgba(theme.main, 0.4) }
          : { backgroundColor: theme.card, borderColor: 'transparent' },
      ]}
    >
      <Text style={styles.emoji}>{e}</Text>
      <Text style={[styles.count, { color: theme.text }]}>{n}</Text>
    </PlainButton>
  );
}

/**
 * `minWidth: 0` lets the column become narrower than its content in a browser, so long text wraps
 * instead of pushing the row wide. The radius of `face` has to match the `rounded` given to
 * Avatar. `overflow: 'hidden'` is what clips a Text background to its rounded corners on iOS.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 10, paddingHorizontal: 14, paddingVertical: 7 },
  pending: { opacity: 0.6 },
  column: { flex: 1, minWidth: 0, gap: 5 },
  face: { ...layout.centred, width: AVATAR, height: AVATAR, borderRadius: 11 },
  initial: { fontSize: 14, fontWeight: '600' },
  nameLine: { ...layout.row, flexWrap: 'wrap', columnGap: 7, rowGap: 2 },
  name: { flexShrink: 1, fontSize: 13.5, lineHeight: 18, fontWeight: '600' },
  tag: {
    fontSize: 9.5,
    lineHeight: 14,
    fontWeight: '600',
    paddingHorizontal: 5,
    borderRadius: 4,
    overflow: 'hidden',
  },
  botTag: { fontFamily: MONO, fontWeight: '700' },
  time: { fontFamily: MONO, fontSize: 11, lineHeight: 16 },
  chip: { alignSelf: 'flex-start', paddingHorizontal: 9, paddingVertical: 5, borderRadius: 8 },
  boardTime: { fontFamily: MONO, fontSize: 12, lineHeight: 16 },
  body: { fontSize: 14.5, lineHeight: 20.5 },
  voice: { maxWidth: 290 },
  thread: { fontSize: 12.5, lineHeight: 17 },
  replies: { fontFamily: MONO, fontWeight: '700' },
  reactions: { flexDirection: 'row', flexWrap: 'wrap', gap: 5 },
  reaction: { ...layout.row, gap: 5, minHeight: 28, paddingHorizontal: 9, borderWidth: 1, borderRadius: 14 },
  emoji: { fontSize: 13 },
  count: { fontFamily: MONO, fontSize: 12 },
});

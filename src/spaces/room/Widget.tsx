/*
 * Draws one card pinned in a room, choosing its content by `w.type`. `Card` is the common frame
 * and acts as a button only when it is given an `onPress`. Rules and links ask the parent to open
 * a sheet, a poll offers its options in an action sheet, and countdown and leaderboard are for
 * reading only. An unknown type, or a poll whose message is not among `polls`, draws nothing.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { RoomWidget, SpaceMessage } from '@/api/records/spaces';
import { useNow } from '@/services/useNow';
import { actionSheet } from '@/ui/actionSheets';
import { layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import type { RoomTheme } from '../core/roomTheme';
import { rgba } from '../core/spaceColors';
import { MONO } from '../core/spaceKit';
import { countdown, eventWhen } from '../core/spaceRules';

export interface WidgetProps {
  w: RoomWidget;
  t: RoomTheme;
  /** The polls that cards point to. */
  polls: readonly SpaceMessage[];
  /**
   * Shown on the rules card as it is; the widget itself is not asked for a number.
   */
  rulesCount: number;
  onOpen: (sheet: 'rules' | 'links') => void;
  /**
   * `option` is a position in the poll's `options`, counted from 0.
   */
  onVote: (message: SpaceMessage, option: number) => void;
}

/**
 * One colour for each row of the leaderboard, which is cut to three rows; showing more rows needs
 * more colours here.
 */
const PLACES = ['#fbbf24', '#d6d3d1', '#d6d3d1'] as const;

/** A card pinned at the top of a room. */
export function Widget({ w, t, polls, rulesCount, onOpen, onVote }: WidgetProps) {
  // The switch also narrows `w`, so each case can read the fields of its own type. Titles use
  // `||`, so an empty one gets the default too.
  switch (w.type) {
    case 'countdown':
      return (
        <Card
          width={128}
          title={w.title || 'Geri sayım'}
          t={t}
          look={{ backgroundColor: rgba(t.main, 0.12), borderColor: rgba(t.main, 0.3) }}
        >
          <TimeLeft at={w.at} t={t} />
        </Card>
      );
    // Rows are taken in the order they arrive: the place is the position plus one, and equal
    // scores still get different places.
    case 'leaderboard':
      return (
        <Card width={150} title={w.title || 'Sıralama'} t={t}>
          {w.rows.slice(0, 3).map(({ name, score }, i) => (
            <View key={i} style={styles.line}>
              <Text style={[styles.number, { color: PLACES[i] }]}>{i + 1}</Text>
              <Text numberOfLines={1} style={[styles.small, layout.fill, { color: t.text }]}>
                {name}
              </Text>
              <Text style={[styles.number, { color: t.muted }]}>{score}</Text>
            </View>
          ))}
        </Card>
      );
    case 'poll': {
      // Asking for `poll` as well as the id is what allows PollCard to assert that it is there.
      const message = polls.find(({ id, poll }) => id === w.message_id && poll);
      return message ? <PollCard message={message} t={t} onVote={onVote} /> : null;
    }
    case 'rules':
      return (
        <Card width={120} title={w.title || 'Kurallar'} t={t} onPress={() => onOpen('rules')}>
          <Text style={[styles.small, { color: t.muted }]}>
            <Text style={styles.number}>{rulesCount}</Text> madde
          </Text>
        </Card>
      );
    case 'links': {
      // With no links `first` is undefined and the card keeps only its title. Three links read as
      // the first label followed by "+2".
      const [first, ...others] = w.links;
      return (
        <Card width={130} title={w.title || 'Bağlantılar'} t={t} onPress={() => onOpen('links')}>
          <Text numberOfLines={2} style={[styles.small, { color: t.muted }]}>
            {first?.label}
            {others.length > 0 ? ` +${others.length}` : ''}
          </Text>
        </Card>
      );
    }
    default:
      // A newer version has more of them.
      return null;
  }
}

/**
 * A component of its own, so the passing time redraws these two lines and not the whole card. When
 * `countdown` returns null or undefined, the text says that the event has started.
 */
function TimeLeft({ at, t }: { at: string; t: RoomTheme }) {
  const left = useNow((now) => countdown(at, now) ?? 'Başladı');
  const when = useNow((now) => eventWhen(at, null, new Date(now)));
  return (
    <>
      <Text style={[styles.time, { color: t.light }]}>{left}</Text>
      <Text style={[styles.small, { color: t.muted }]}>{when}</Text>
    </>
  );
}

function PollCard({ message, t, onVote }: Pick<WidgetProps, 't' | 'onVote'> & { message: SpaceMessage }) {
  const { options, my_vote, total } = message.poll!;
  // The list is built at the moment of the tap, with the votes known then. The tick compares
  // positions rather than testing `my_vote` for truth, because 0 is a valid choice: the first
  // option.
  const choose = () =>
    actionSheet.show({
      title: message.body || 'Anket',
      options: options.map(({ label, votes }, option) => ({
        label: `${option === my_vote ? '✓ ' : ''}${label} · ${votes}`,
        onPress: () => onVote(message, option),
      })),
    });
  return (
    <Card width={140} title={`Anket · ${total} oy`} t={t} onPress={choose}>
      <Text numberOfLines={2} style={[styles.small, { color: t.text }]}>
        {message.body}
      </Text>
    </Card>
  );
}

interface CardProps {
  width: number;
  title: string;
  t: RoomTheme;
  /**
   * Comes last in the style list, so its colours win over the plain card's.
   */
  look?: { backgroundColor: string; borderColor: string };
  onPress?: () => void;
  children: ReactNode;
}

/**
 * The width grows with the system font but never falls below the given one: 150 becomes 195 at a
 * scale of 1.3 and stays 150 at 0.85. Without `onPress` the button is disabled and has no role, so
 * it is not announced as one.
 */
function Card({ width, title, t, look, onPress, children }: CardProps) {
  const { fontScale } = useWindowDimensions();
  return (
    <PlainButton
      onPress={onPress}
      disabled={!onPress}
      role={onPress && 'button'}
      style={[styles.card, { width: width * Math.max(1, fontScale), backgroundColor: t.card }, look]}
      fade={0.8}
    >
      <Text numberOfLines={1} style={[styles.title, { color: t.muted }]}>
        {title}
      </Text>
      {children}
    </PlainButton>
  );
}

/**
 * The transparent border takes up the same space as the coloured one of the countdown, so the
 * content sits alike in both.
 */
const styles = StyleSheet.create({
  card: { gap: 3, padding: 10, borderRadius: 13, borderWidth: 1, borderColor: 'transparent' },
  title: { fontSize: 11.5, lineHeight: 16, fontWeight: '600' },
  time: { fontFamily: MONO, fontSize: 16, lineHeight: 21, fontWeight: '600' },
  small: { fontSize: 12, lineHeight: 16 },
  line: { ...layout.row, gap: 6 },
  number: { fontFamily: MONO, fontSize: 11.5 },
});

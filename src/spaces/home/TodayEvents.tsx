import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import type { SpaceEventRow } from '@/api/records/spaces';
import { colors, layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { CARD, H2, MONO, WhiteButton } from '../core/spaceKit';
import { SpaceRoutes } from '../core/spaceRoutes';
import { hm, num } from '../core/spaceRules';
import { useAnswer } from '../event/useAnswer';
import { afterPlace } from './homeRules';

const open = ({ id }: SpaceEventRow) => router.push(SpaceRoutes.event(id) as Href);

export function NowEvents({ events }: { events: readonly SpaceEventRow[] }) {
  if (!events.length) return null;
  return (
    <View style={styles.group}>
      <H2>Şu an</H2>
      {events.map((event) => (
        <PlainButton key={event.id} onPress={() => open(event)} style={[styles.row, styles.live]} fade={0.75}>
          <View style={styles.dot} />
          <Words event={event} below={afterPlace(event.place_name, `${num(event.going_count)} kişi`)} />
          <Text style={styles.open}>Aç</Text>
        </PlainButton>
      ))}
    </View>
  );
}

/** Today's events still to come, with the user's answer. */
export function TodayEvents({ spaceId, events }: { spaceId: number; events: readonly SpaceEventRow[] }) {
  const answer = useAnswer(spaceId);
  if (!events.length) return null;
  return (
    <View style={styles.group}>
      <H2>Bugün</H2>
      {events.map((event) => (
        <View key={event.id} style={[styles.row, styles.today]}>
          <PlainButton
            onPress={() => open(event)}
            aria-label={`${event.title}, ${hm(event.starts_at)}`}
            style={styles.event}
            fade={0.75}
          >
            <Text style={styles.time}>{hm(event.starts_at)}</Text>
            <Words event={event} lines={2} below={afterPlace(event.place_name, `${event.going_count} kişi geliyor`)} />
          </PlainButton>
          <View style={styles.answer}>
            {event.my_rsvp === 'going' ? (
              <Text style={styles.going}>Geliyorsun</Text>
            ) : (
              <WhiteButton
                title="Geliyorum"
                disabled={answer.busy}
                onPress={() => answer.run({ id: event.id, status: 'going' })}
              />
            )}
          </View>
        </View>
      ))}
    </View>
  );
}

interface WordsProps {
  event: SpaceEventRow;
  below: string;
  /** Of the title. */
  lines?: number;
}

function Words({ event, below, lines = 1 }: WordsProps) {
  return (
    <View style={layout.fill}>
      <Text numberOfLines={lines} style={styles.title}>
        {event.title}
      </Text>
      <Text numberOfLines={2} style={styles.below}>
        {below}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: 9 },
  row: { ...layout.row, gap: 11, padding: 12, borderRadius: 14, backgroundColor: CARD },
  live: { minHeight: 60 },
  dot: { width: 9, height: 9, borderRadius: 5, backgroundColor: colors.danger },
  open: { fontSize: 13, fontWeight: '600', color: colors.textMuted },
  // With large letters the answer moves to its own line.
  today: { flexWrap: 'wrap' },
  event: {
    ...layout.row,
    flexGrow: 1,
    flexBasis: 180,
    minWidth: 0,
    gap: 11,
  },
  time: {
    paddingHorizontal: 8,
    paddingVertical: 9,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: '#1c1c21',
    fontFamily: MONO,
    fontSize: 13,
    lineHeight: 18,
    color: colors.text,
  },
  title: { fontSize: 14.5, lineHeight: 20, fontWeight: '600', color: colors.text },
  below: { fontSize: 12.5, lineHeight: 17, color: colors.textMuted },
  answer: { marginLeft: 'auto' },
  going: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: '#86efac' },
});

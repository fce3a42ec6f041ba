import { StyleSheet, Text, View } from 'react-native';
import type { SpaceEvent } from '@/api/records/spaces';
import { openAddress } from '@/platform/links';
import { toast } from '@/services/toastStore';
import { useNow } from '@/services/useNow';
import { MapPin } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { DotField } from '../core/DotField';
import { BG, CARD, MONO, Tint, WhiteButton } from '../core/spaceKit';
import { eventWhen, firstName } from '../core/spaceRules';
import { dateTile, directionsUrl, fillOf, goingLine } from './eventRules';

export function EventDetails({ event }: { event: SpaceEvent }) {
  const { title, starts_at, ends_at, host, place_name, going, note } = event;
  const { month, day } = dateTile(starts_at);
  const when = useNow((now) => eventWhen(starts_at, ends_at, new Date(now)));
  return (
    <>
      <View style={styles.head}>
        <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.date}>
          <Text allowFontScaling={false} style={styles.month}>
            {month}
          </Text>
          <Text allowFontScaling={false} style={styles.day}>
            {day}
          </Text>
        </View>
        <View style={layout.fill}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <Text style={type.small}>
            {when}
            {host ? ` · ${firstName(host.name)} düzenliyor` : ''}
          </Text>
        </View>
      </View>
      {place_name ? <Place event={event} /> : null}
      <Attendance event={event} />
      {going.length > 0 && (
        <View style={styles.going}>
          <View style={styles.faces}>
            {going.map((person, i) => (
              <View key={person.id} style={i > 0 && styles.over}>
                <Tint p={person} size={30} ring={BG} />
              </View>
            ))}
          </View>
          <Text style={styles.names}>{goingLine(event)}</Text>
        </View>
      )}
      {note ? (
        <View style={styles.note}>
          {host ? <Tint p={host} size={28} /> : null}
          <Text style={styles.noteText}>
            {host ? <Text style={styles.strong}>{firstName(host.name)}: </Text> : null}
            {note}
          </Text>
        </View>
      ) : null}
    </>
  );
}

function Place({ event }: { event: SpaceEvent }) {
  const directions = () => openAddress(directionsUrl(event)).catch(() => toast.error('Harita açılamadı'));
  return (
    <View style={styles.place}>
      <PlaceArt />
      <View style={styles.placeRow}>
        <View style={styles.placeWords}>
          <Text numberOfLines={1} style={type.bodyStrong}>
            {event.place_name}
          </Text>
          {event.place_detail ? (
            <Text numberOfLines={2} style={type.small}>
              {event.place_detail}
            </Text>
          ) : null}
        </View>
        <WhiteButton title="Yol tarifi" onPress={directions} />
      </View>
    </View>
  );
}

function PlaceArt() {
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.art}>
      <DotField color="#ffffff" opacity={0.14} step={18} />
      <MapPin size={34} color="#f87171" />
    </View>
  );
}

function Attendance({ event }: { event: SpaceEvent }) {
  const { going_count, maybe_count, capacity } = event;
  return (
    <View style={styles.attendance}>
      <View style={styles.counts}>
        <Text style={styles.count}>
          <Text style={styles.number}>{going_count}</Text> geliyor · <Text style={styles.number}>{maybe_count}</Text>{' '}
          belki
        </Text>
        {capacity ? <Text style={styles.capacity}>{capacity} kişilik yer</Text> : null}
      </View>
      {capacity ? (
        <View accessible role="img" aria-label={`${going_count} / ${capacity} dolu`} style={styles.track}>
          <View style={[styles.filled, { width: `${100 * fillOf(event)}%` }]} />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { ...layout.row, gap: 14 },
  date: { width: 56, alignItems: 'center', paddingVertical: 8, borderRadius: 14, backgroundColor: CARD },
  month: { fontFamily: MONO, fontSize: 11, fontWeight: '700', color: '#f87171' },
  day: { fontFamily: MONO, fontSize: 23, lineHeight: 29, fontWeight: '700', color: colors.text },
  title: { fontSize: 20, lineHeight: 26, fontWeight: '700', color: colors.text },
  place: { borderRadius: 16, overflow: 'hidden', backgroundColor: CARD },
  art: { ...layout.centred, height: 120, backgroundColor: '#0f1218' },
  // With large letters the button moves to its own line.
  placeRow: { ...layout.row, flexWrap: 'wrap', gap: 10, padding: 13 },
  placeWords: { flexGrow: 1, flexBasis: 160, minWidth: 0 },
  attendance: { gap: 9 },
  counts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12 },
  count: { flexGrow: 1, fontSize: 14.5, lineHeight: 20, color: colors.text },
  number: { fontFamily: MONO, fontWeight: '600' },
  capacity: { fontSize: 13, lineHeight: 20, color: colors.textMuted },
  track: { height: 5, borderRadius: 3, overflow: 'hidden', backgroundColor: '#27272a' },
  filled: { height: 5, borderRadius: 3, backgroundColor: '#4ade80' },
  going: { ...layout.row, flexWrap: 'wrap', gap: 11 },
  faces: { flexDirection: 'row' },
  over: { marginLeft: -8 },
  names: { flexGrow: 1, flexBasis: 140, fontSize: 13.5, lineHeight: 19, color: '#d4d4d8' },
  note: { flexDirection: 'row', gap: 10, padding: 13, borderRadius: 14, borderWidth: 1, borderColor: '#27272a' },
  noteText: { flex: 1, minWidth: 0, fontSize: 14, lineHeight: 20, color: '#d4d4d8' },
  strong: { fontWeight: '700', color: colors.text },
});

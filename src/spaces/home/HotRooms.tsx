/*
 * Lists the busiest rooms of a space, each with its last words and its number of new messages.
 * HotRooms draws the heading and either the rows or an invitation to look around; a press on a
 * HotRow opens that room, while the heading's link and the empty state both call onAll.
 */
import { type Href, router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import type { HotRoom } from '@/api/records/spaces';
import { useNow } from '@/services/useNow';
import { ChevronRight, Users } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { CARD, H2, LINE, MONO } from '../core/spaceKit';
import { SpaceRoutes } from '../core/spaceRoutes';
import { newLabel } from '../core/spaceRules';
import { lastWords } from './homeRules';

/** From here on the number of new messages stands out. */
const MANY = 10;

interface HotRoomsProps {
  /**
   * Shown in the order given; nothing is sorted or cut here.
   */
  rooms: readonly HotRoom[];
  /** Of all rooms of the space. */
  count: number;
  /**
   * Called from two places: the link beside the heading and the whole card that stands in for an
   * empty list.
   */
  onAll: () => void;
}

/** Where people talk most. */
export function HotRooms({ rooms, count, onAll }: HotRoomsProps) {
  // Built ahead because the heading takes it as its right-hand part. It shows the count of all
  // rooms, which can be larger than the number of rows below.
  const all = (
    <PlainButton onPress={onAll} hitSlop={12}>
      <Text style={styles.all}>Tüm odalar · {count}</Text>
    </PlainButton>
  );
  // The line between rows belongs to the lower one, so the first row has none and the last leaves
  // no line under the list.
  return (
    <View style={styles.group}>
      <H2 right={all}>Hareketli konular</H2>
      {rooms.length ? (
        <View>
          {rooms.map((room, i) => (
            <HotRow key={room.room_id} room={room} divided={i > 0} />
          ))}
        </View>
      ) : (
        <PlainButton onPress={onAll} style={styles.empty} fade={0.75}>
          <Users size={22} color={colors.brandText} />
          <Text style={styles.emptyText}>
            Henüz konuşma yok. Odaları gez, ilk mesajı sen yaz ya da arkadaşlarını davet et.
          </Text>
          <ChevronRight size={18} color={colors.textSubtle} />
        </PlainButton>
      )}
    </View>
  );
}

function HotRow({ room: { room_id, name, last, last_at, new_count }, divided }: { room: HotRoom; divided: boolean }) {
  // The text depends on the current time as well as on the message, so it is worked out inside
  // useNow. When it comes out empty, the row shows the name alone.
  const below = useNow((now) => lastWords(last, last_at, now));
  // A count of 0 shows no label. With 9 new messages the label keeps its subtle colour; from 10 on
  // it takes the brighter one.
  return (
    <PlainButton
      onPress={() => router.push(SpaceRoutes.room(room_id) as Href)}
      style={[styles.row, divided && styles.divided]}
      fade={0.75}
    >
      <View style={layout.fill}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {below ? (
          <Text numberOfLines={1} style={styles.last}>
            {below}
          </Text>
        ) : null}
      </View>
      {new_count ? (
        <Text style={[styles.news, new_count >= MANY && styles.many]}>{newLabel(new_count)} yeni</Text>
      ) : null}
    </PlainButton>
  );
}

const styles = StyleSheet.create({
  group: { gap: 6 },
  all: { fontSize: 13, lineHeight: 18, color: colors.brandText },
  row: { ...layout.row, minHeight: 58, gap: 12, paddingVertical: 9 },
  divided: { borderTopWidth: 1, borderTopColor: LINE },
  name: { fontSize: 15, lineHeight: 21, fontWeight: '600', color: colors.text },
  last: { fontSize: 13, lineHeight: 18, color: colors.textMuted },
  news: { fontFamily: MONO, fontSize: 12, lineHeight: 17, color: colors.textSubtle },
  many: { color: '#c4b5fd' },
  empty: { ...layout.row, gap: 12, padding: 15, marginTop: 3, borderRadius: 14, backgroundColor: CARD },
  emptyText: { flex: 1, minWidth: 0, fontSize: 14, lineHeight: 20, color: '#d4d4d8' },
});

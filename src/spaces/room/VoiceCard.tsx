/*
 * Shows who is in a room's voice channel and offers the way in or back. Two sources meet here:
 * `voice`, from the server's answer about the room, and the group call store on this device,
 * matched through the negated room id. Together they give the head count, the line under the title
 * and the wording of the button. Pressing it opens the running call if the user is in it and joins
 * with audio otherwise.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { RoomView } from '@/api/records/spaces';
import { groupBusy, useGroupCall } from '@/calls/core/groupCallStore';
import { withGroupCalls } from '@/calls/core/loadCalls';
import { openGroupCall } from '@/calls/core/openCall';
import { Avatar } from '@/ui/avatars';
import { ScreenShare } from '@/ui/icons';
import { layout } from '@/ui/theme';
import { haptic, PlainButton } from '@/ui/uiKit';
import type { RoomTheme } from '../core/roomTheme';
import { rgba } from '../core/spaceColors';
import { MONO } from '../core/spaceKit';

/**
 * With 8 people listed and counted, five faces are followed by "+3".
 */
const FACES = 5;
/**
 * A fixed drawing, not a measure of sound. The tallest bar, 15, fits the box of 18; in an empty
 * channel they all drop to 4.
 */
const BARS = [7, 15, 10, 13] as const;

interface VoiceCardProps {
  rid: number;
  name: string;
  /**
   * May be missing, which reads as nobody listed and a count of 0.
   */
  voice: RoomView['voice'];
  t: RoomTheme;
}

/** Who talks in a voice room, and the way in. */
export function VoiceCard({ rid, name, voice, t }: VoiceCardProps) {
  const key = -rid;
  // Both halves are needed: the store may hold another room's call, or this room's call in a phase
  // that is not busy.
  const isIn = useGroupCall((call) => call.conversationId === key && groupBusy(call.phase));
  // Counts the peers of whichever call the store holds, so the number means something for this
  // room only together with `isIn`.
  const peers = useGroupCall((call) => call.peers.length);
  const people = voice?.people ?? [];
  // The peers leave out the user, hence the `+ 1` below. If the server still says 1 while the call
  // has 2 peers, `Math.max(1, 3)` shows 3; a higher number from the server stands while peers are
  // still connecting.
  const listed = voice?.count ?? 0;
  // The room's answer may be older than the call.
  const count = isIn ? Math.max(listed, peers + 1) : listed;
  // `cam` is read as sharing the screen. The first match is the one named, and a sharer takes
  // precedence over both of the invitations below.
  const sharer = people.find(({ cam }) => cam);
  const below = sharer
    ? `${sharer.name} ekranını paylaşıyor`
    : count > 0
      ? 'Konuşmaya katıl, ekranını paylaş'
      : 'İlk giren sen ol, diğerleri katılsın';

  // Someone already in the call is only taken to its screen, without a second join.
  const enter = () => {
    haptic.light();
    if (isIn) openGroupCall(key);
    else withGroupCalls((groupCalls) => groupCalls.join(key, 'audio', name));
  };

  return (
    <View style={[styles.card, { backgroundColor: t.card, borderColor: rgba(t.main, 0.25) }]}>
      <View style={styles.head}>
        <View aria-hidden style={styles.bars}>
          {BARS.map((height, i) => (
            <View
              key={i}
              style={[
                styles.bar,
                count > 0
                  ? { height, backgroundColor: t.light }
                  : { height: 4, backgroundColor: rgba('#ffffff', 0.25) },
              ]}
            />
          ))}
        </View>
        <View style={layout.fill}>
          <Text style={[styles.title, { color: t.text }]}>
            {count > 0 ? (
              <>
                Ses kanalında <Text style={styles.number}>{count}</Text> kişi
              </>
            ) : (
              'Ses kanalı boş'
            )}
          </Text>
          <Text numberOfLines={2} style={[styles.below, { color: t.muted }]}>
            {below}
          </Text>
        </View>
        {sharer ? <ScreenShare size={18} color={t.light} /> : null}
      </View>
      <View style={styles.foot}>
        <View style={styles.faces}>
          {people.slice(0, FACES).map(({ id, name: person, avatar }) => (
            <View key={id} style={[styles.face, { borderColor: t.card }]}>
              <Avatar uri={avatar} name={person} seed={id} size={28} />
            </View>
          ))}
          {people.length > 0 && count > FACES ? (
            <Text style={[styles.more, { color: t.muted }]}>+{count - FACES}</Text>
          ) : null}
        </View>
        <PlainButton
          onPress={enter}
          aria-label={isIn ? 'Ses kanalına dön' : 'Sese katıl'}
          style={[styles.button, { backgroundColor: isIn ? rgba(t.main, 0.2) : t.main }]}
          fade={0.85}
        >
          <Text style={[styles.buttonText, { color: isIn ? t.light : t.onMain }]}>
            {isIn ? 'Kanala dön' : 'Sese katıl'}
          </Text>
        </PlainButton>
      </View>
    </View>
  );
}

/**
 * Each face moves 8 to the left to overlap the one before it, and the padding of `faces` makes up
 * for the first. An avatar of 28 with a border of 2 on both sides is 32 wide, so a radius of 16
 * makes it a circle.
 */
const styles = StyleSheet.create({
  card: { marginHorizontal: 12, marginTop: 8, padding: 12, gap: 10, borderRadius: 16, borderWidth: 1 },
  head: { ...layout.row, gap: 11 },
  bars: { height: 18, flexDirection: 'row', alignItems: 'flex-end', gap: 3 },
  bar: { width: 3, borderRadius: 2 },
  title: { fontSize: 14.5, lineHeight: 20, fontWeight: '600' },
  number: { fontFamily: MONO },
  below: { fontSize: 12.5, lineHeight: 17 },
  foot: { ...layout.row, flexWrap: 'wrap', justifyContent: 'space-between', gap: 10 },
  faces: { ...layout.row, paddingLeft: 8 },
  face: { marginLeft: -8, borderWidth: 2, borderRadius: 16 },
  more: { marginLeft: 6, fontFamily: MONO, fontSize: 12 },
  button: { minHeight: 40, justifyContent: 'center', paddingHorizontal: 18, borderRadius: 12 },
  buttonText: { fontSize: 13.5, fontWeight: '600' },
});

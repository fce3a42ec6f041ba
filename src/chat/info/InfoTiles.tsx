/*
 * Draws the row of quick actions below the head of a conversation's page. Which tiles appear
 * depends on the facts: the two call tiles need canCall, the profile tile needs a peer that is not
 * support, and the mute tile is there in each case. Calls go through withCalls, muting through the
 * mute action of the chat list, and the profile through the router.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import type { CallKind, MuteDuration } from '@/api/records/chat';
import { withCalls } from '@/calls/core/loadCalls';
import { askMuteTime, mute } from '@/chat/engine/conversations/chatListActions';
import { FitText } from '@/platform/fitText';
import { useAccent } from '@/ui/accent';
import { useSingleTap } from '@/ui/doubleTap';
import { Bell, BellOff, type LucideIcon, Phone, User, Video } from '@/ui/icons';
import { colors, layout, radius } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import type { InfoPartProps } from './InfoHead';

/** The most frequent actions: call, mute, profile. */
export function InfoTiles({ facts }: InfoPartProps) {
  const { id, detail, canCall, muted, support, pro } = facts;
  const { peer_id, title, avatar } = detail;

  // The calls object arrives through the callback of withCalls, so starting a call belongs inside
  // it. A conversation without a peer_id passes 0 as the id.
  const call = (kind: CallKind) =>
    withCalls((calls) => calls.start(id, kind, { id: peer_id ?? 0, name: title, avatar, mirelo: support }));

  // A null value ends the muting; a duration starts it.
  const setMute = (value: MuteDuration | null) => void mute(detail, value, { isTold: false });
  // Three outcomes: a muted conversation is unmuted at once, with or without pro; an unmuted one
  // without pro is muted 'forever'; with pro, askMuteTime gets setMute as the callback for the
  // chosen time.
  const chooseMute = useSingleTap(() => (muted || !pro ? setMute(muted ? null : 'forever') : askMuteTime(setMute)));

  return (
    <View style={styles.tiles}>
      {canCall && (
        <>
          <Tile icon={Phone} label="Ara" onPress={() => call('audio')} />
          <Tile icon={Video} label="Görüntülü" onPress={() => call('video')} />
        </>
      )}
      <Tile icon={muted ? Bell : BellOff} label={muted ? 'Sesi aç' : 'Sessize al'} onPress={chooseMute} />
      {peer_id && !support ? (
        <Tile
          icon={User}
          label="Profil"
          onPress={() => router.push({ pathname: '/kisi/[id]', params: { id: String(peer_id) } })}
        />
      ) : null}
    </View>
  );
}

interface TileProps {
  icon: LucideIcon;
  label: string;
  onPress(): void;
}

/**
 * The icon prop is renamed with a capital letter because JSX takes a lower-case tag for a built-in
 * element rather than a component.
 */
function Tile({ icon: Icon, label, onPress }: TileProps) {
  const accent = useAccent();
  return (
    <PlainButton onPress={onPress} style={styles.tile} lit={colors.surface3}>
      <View style={styles.icon}>
        <Icon size={22} color={accent} />
      </View>
      <FitText style={styles.label}>{label}</FitText>
    </PlainButton>
  );
}

/**
 * Tiles share the width evenly up to 110 each, and the rest is centred. On a screen 360 wide, four
 * tiles get (360 - 32 - 30) / 4 = 74.5 each; two could take 159 and stop at 110.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', justifyContent: 'center', gap: 10, paddingHorizontal: 16, marginTop: 18 },
  tile: {
    ...layout.card,
    flexGrow: 1,
    flexBasis: 0,
    maxWidth: 110,
    alignItems: 'center',
    gap: 6,
    paddingTop: 13,
    paddingBottom: 11,
    paddingHorizontal: 4,
    borderRadius: radius.lg,
  },
  icon: { height: 24, justifyContent: 'center' },
  label: { alignSelf: 'stretch', color: colors.text, fontSize: 13, fontWeight: '600', textAlign: 'center' },
});

/*
 * Draws the usual call screen from one useCall snapshot: a background, a scrolling head with name,
 * status and notes, the own picture, and the buttons pinned below. Two flags steer it, one for the
 * other side's video and one for the own camera. The first swaps the avatar for the full-size
 * stream and shrinks the name; when both hold, the head is also indented beside the own picture.
 * Background stands first in the tree, so everything after it is painted on top.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { hasRTC, RTCView } from '@/platform/webrtc';
import { Avatar } from '@/ui/avatars';
import { TapShield } from '@/ui/TapShield';
import { colors, layout } from '@/ui/theme';
import { type CallPhase, isLive, useCall } from '../core/callStore';
import { CallControls } from './CallControls';
import { CallStatus } from './CallStatus';
import { Pulse } from './callButtons';
import { callNotes, hasPeerVideo } from './callScreenRules';
import { OwnShareBanner } from './OwnShareBanner';

/**
 * In these phases Pulse runs around the avatar. Any other phase turns it off, and Pulse then draws
 * nothing.
 */
const RINGS: readonly CallPhase[] = ['incoming', 'ringing', 'calling'];

/**
 * The width and height of "me" also shape the head beside it. 110 + 28 = 138 points stay free at
 * the right: 16 to the window's edge, 110 for the picture and a gap of 12. A new size here
 * therefore needs no second change there.
 */
const USUAL = { face: 128, me: { width: 110, height: 160 } };
/** In a small window the pictures make room for names and buttons. */
const SMALL = { face: 96, me: { width: 84, height: 122 } };

/** The call as one usually sees it: the other side, how it stands, and the buttons. */
export function CallLayout({ name }: { name: string }) {
  const call = useCall();
  const { top, bottom } = useSafeAreaInsets();
  const { width, height } = useWindowDimensions();
  // Either measure alone is enough for the small set: 383 x 800 gives SMALL, while exactly 384 x
  // 640 still gives USUAL.
  const size = width < 384 || height < 640 ? SMALL : USUAL;
  // hasPeerVideo also demands a connected phase, so a stream that arrives while the call still
  // rings leaves the avatar in place.
  const showsPeer = hasRTC && hasPeerVideo(call);
  // Unlike the other side's picture, this one needs no connection: it appears as soon as a local
  // stream exists, for instance while still calling, and goes when the call has ended.
  const showsMe = hasRTC && call.kind === 'video' && call.localUrl !== null && !call.camOff && call.phase !== 'ended';
  // The own picture stands at the right, and nothing may lie over it.
  const besideMe = { paddingLeft: 16, paddingRight: size.me.width + 28, minHeight: size.me.height + 16 };

  // The key of TapShield is 'answer' for an incoming call and otherwise 'true' or 'false'. A
  // changed key makes React mount a new shield, so each of these switches of the buttons gets a
  // fresh one.
  return (
    <View style={styles.screen}>
      <Background peerUrl={showsPeer ? call.remoteUrl : null} />
      {/* With very large letters this part moves, so that the buttons stay where they are. */}
      <ScrollView showsVerticalScrollIndicator={false} style={layout.fill}>
        <View style={[styles.head, { marginTop: top + (showsPeer ? 12 : 64) }, showsPeer && showsMe && besideMe]}>
          {!showsPeer && (
            <View style={styles.face}>
              <Pulse on={RINGS.includes(call.phase)} size={size.face} />
              <Avatar
                uri={call.peer?.avatar}
                name={name}
                seed={call.peer?.id}
                kind={call.peer?.mirelo ? 'support' : 'person'}
                size={size.face}
              />
            </View>
          )}
          <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={[styles.name, showsPeer && styles.smallName]}>
            {name}
          </Text>
          <CallStatus style={[styles.status, call.phase === 'ended' && styles.ended]} />
          {callNotes(call).map((note) => (
            <Text key={note} style={styles.note}>
              {note}
            </Text>
          ))}
        </View>
        <OwnShareBanner />
      </ScrollView>
      {showsMe && (
        <View accessible role="img" aria-label="Kendi kameranız" style={[styles.me, size.me, { top: top + 16 }]}>
          <RTCView
            streamURL={call.localUrl}
            zOrder={1}
            mirror={call.facing === 'user'}
            style={StyleSheet.absoluteFill}
          />
        </View>
      )}
      <View style={[styles.controls, { paddingBottom: bottom + 32 }]}>
        <CallControls />
        {/* "Bitir" comes to lie where "Kamerasız" was. */}
        <TapShield key={call.phase === 'incoming' ? 'answer' : String(isLive(call.phase))} />
      </View>
    </View>
  );
}

/** The call's background. It stays for a moment by itself when the call is over and its screen leaves. */
export const CallGround = () => (
  <LinearGradient colors={['#2a1a52', '#150d2b', '#0b0816']} style={StyleSheet.absoluteFill} />
);

/**
 * Over a stream, a second gradient darkens the top quarter and everything from 60% of the height
 * down, where white text and buttons lie; the middle stays clear. The stream takes zOrder 0
 * because the own picture uses 1 and has to lie above it.
 */
function Background({ peerUrl }: { peerUrl: string | null }) {
  if (peerUrl === null) return <CallGround />;
  return (
    <>
      <RTCView streamURL={peerUrl} zOrder={0} style={StyleSheet.absoluteFill} />
      <LinearGradient
        colors={['rgba(0,0,0,0.55)', 'transparent', 'transparent', 'rgba(0,0,0,0.65)']}
        locations={[0, 0.25, 0.6, 1]}
        style={StyleSheet.absoluteFill}
      />
    </>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#0b0816' },
  head: { alignItems: 'center', gap: 6, paddingHorizontal: 24 },
  face: { ...layout.centred, marginBottom: 14 },
  name: { color: colors.white, fontSize: 28, fontWeight: '700', textAlign: 'center' },
  smallName: { fontSize: 22 },
  status: { color: 'rgba(255,255,255,0.8)', fontSize: 16, textAlign: 'center', fontVariant: ['tabular-nums'] },
  ended: { color: colors.dangerText },
  note: { color: '#fcd34d', fontSize: 14, textAlign: 'center' },
  me: { position: 'absolute', right: 16, borderRadius: 16, overflow: 'hidden', backgroundColor: colors.black },
  controls: { paddingHorizontal: 12 },
});

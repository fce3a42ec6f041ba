/*
 * Puts the other side's shared screen in the middle of the call view, with their camera tile, a
 * title bar and one of two button bars around it. The call's state comes from useCall, while full
 * carries the full-screen state and its actions. A tap on the picture calls full.toggleControls,
 * and showsControls decides whether the bars are drawn. Presses in the normal bar go to the calls
 * manager or, for full screen, to full.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MireloNative } from '@/platform/mireloNative';
import { actionSheet } from '@/ui/actionSheets';
import { Maximize, Mic, MicOff, Minimize, PhoneOff, RotateCwSquare, Tv, Volume2, VolumeX } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { useCall } from '../core/callStore';
import { calls } from '../direct/callManager';
import { CallStatus } from './CallStatus';
import { SmallBtn } from './callButtons';
import { hasPeerVideo } from './callScreenRules';
import { FloatingCamera, QualityChip, ZoomableScreen } from './ScreenShareView';
import type { FullScreen } from './useFullScreen';

/** In percent. */
const VOLUMES = [0, 25, 50, 75, 100];

/** The other side's screen, with the call around it. */
export function ViewerLayout({ name, full }: { name: string; full: FullScreen }) {
  const call = useCall();
  const window = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const { peerShare, screenUrl, remoteUrl } = call;
  // A phone that cannot be told to turn shows a wide screen lying on its side.
  const isTurned = full.on && full.landscape && !MireloNative.orientationAvailable && window.height > window.width;
  // Width and height are swapped and the box is centred before it turns about its middle. In a
  // window of 400 x 800 it is 800 x 400 at left -200 and top 200; its centre lies at 200, 400, so
  // after 90 degrees it covers the window exactly.
  const turned = {
    position: 'absolute' as const,
    width: window.height,
    height: window.width,
    left: (window.width - window.height) / 2,
    top: (window.height - window.width) / 2,
    transform: [{ rotate: '90deg' }],
  };

  // screenUrl! holds only if the caller shows this layout while a screen stream exists, which is
  // what isViewing tests. The resetKey changes with the stream and with full screen, so either one
  // undoes the zoom. The camera tile's 150 below clears CallBar: one row takes 14 + 52 + 16 = 82
  // points, two rows 14 + 38 + 10 + 52 + 16 = 130. In full screen 12 is enough. The camera tile is
  // left out while the picture is turned.
  return (
    <View style={styles.screen}>
      <View style={isTurned ? turned : StyleSheet.absoluteFill}>
        <ZoomableScreen url={screenUrl!} onTap={full.toggleControls} resetKey={`${peerShare?.stream}-${full.on}`} />
      </View>
      {hasPeerVideo(call) && !isTurned && (
        <FloatingCamera
          url={remoteUrl!}
          top={top + 64}
          bottom={bottom + (full.on ? 12 : 150)}
          label={`${name} kamerası`}
        />
      )}
      {full.showsControls && (
        <>
          <LinearGradient colors={['rgba(0,0,0,0.6)', 'transparent']} style={[styles.shade, { height: top + 90 }]} />
          <View style={[styles.topBar, { top: top + 10 }]}>
            <View style={layout.fill}>
              <Text numberOfLines={2} maxFontSizeMultiplier={1.3} style={styles.title}>
                {name} ekranını paylaşıyor
              </Text>
              <CallStatus
                before={`${peerShare?.mode === 'text' ? 'Metin' : 'Film'} modu · `}
                maxScale={1.3}
                style={styles.status}
              />
            </View>
            <QualityChip q={call.quality} text={call.qualityText} />
          </View>
          {full.on ? <FullScreenBar full={full} /> : <CallBar full={full} />}
        </>
      )}
      <TapShield key={String(full.on)} />
    </View>
  );
}

/**
 * Each label names what a press leads to, not the present state: in landscape it offers "Dikey".
 * The bar lies outside the turned box, so it stays upright in the window even when the picture is
 * rotated.
 */
function FullScreenBar({ full }: { full: FullScreen }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.fullBar, { bottom: bottom + 16 }]}>
      <SmallBtn label={full.landscape ? 'Dikey' : 'Yatay'} icon={RotateCwSquare} onPress={full.turn} />
      <SmallBtn label="Küçült" icon={Minimize} onPress={full.leave} />
    </View>
  );
}

/**
 * Reads the call's state itself instead of taking it as props. Mute and volume light up when sound
 * is off, the speaker button when it is on.
 */
function CallBar({ full }: { full: FullScreen }) {
  const { muted, speaker, shareVolume } = useCall();
  const { bottom } = useSafeAreaInsets();
  // Only exactly 0 counts as silent; 25 still shows the usual label.
  const isSilent = shareVolume === 0;
  return (
    <View style={[styles.callBar, { paddingBottom: bottom + 16 }]}>
      <SmallBtn
        label={muted ? 'Sesi aç' : 'Sessiz'}
        icon={muted ? MicOff : Mic}
        active={muted}
        onPress={() => calls.toggleMute()}
      />
      <SmallBtn
        label="Hoparlör"
        icon={speaker ? Volume2 : VolumeX}
        active={speaker}
        onPress={() => calls.toggleSpeaker()}
      />
      <SmallBtn
        label={isSilent ? 'Yayın kapalı' : 'Yayın sesi'}
        icon={Tv}
        active={isSilent}
        onPress={() => chooseVolume(shareVolume)}
      />
      <SmallBtn label="Tam ekran" icon={Maximize} onPress={full.enter} />
      <PlainButton aria-label="Aramayı bitir" onPress={() => calls.hangup()} style={styles.hangUp} fade={0.8}>
        <PhoneOff size={22} color={colors.white} />
      </PlainButton>
    </View>
  );
}

/**
 * Offers the fixed steps and ticks the one equal to the present volume. A value between the steps,
 * such as 60, gets no tick. The sheet keeps the volume it was opened with, so a later change does
 * not move the tick.
 */
function chooseVolume(now: number): void {
  actionSheet.show({
    title: 'Yayının sesi',
    message: 'Yalnızca paylaşılan ekranın sesi; arkadaşının konuşması etkilenmez.',
    options: VOLUMES.map((volume) => ({
      label: (volume ? `%${volume}` : 'Kapalı') + (volume === now ? '  ✓' : ''),
      // Passes the percentage as it stands, 0 to 100, with 0 for "Kapalı".
      onPress: () => calls.setShareVolume(volume),
    })),
  });
}

/**
 * shade and topBar let touches through, so a tap on the title still reaches the picture below and
 * toggles the controls. The two button bars do not, since they must be pressed.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.black, overflow: 'hidden' },
  shade: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'none' },
  topBar: { ...layout.row, position: 'absolute', left: 16, right: 16, gap: 10, pointerEvents: 'none' },
  title: { color: colors.white, fontSize: 15, fontWeight: '700' },
  status: { color: 'rgba(255,255,255,0.75)', fontSize: 13, fontVariant: ['tabular-nums'] },
  fullBar: { position: 'absolute', right: 16, flexDirection: 'row', gap: 10 },
  callBar: {
    ...layout.row,
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 10,
    paddingTop: 14,
    paddingHorizontal: 12,
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  hangUp: { ...layout.centred, width: 52, height: 52, borderRadius: 26, backgroundColor: colors.danger },
});

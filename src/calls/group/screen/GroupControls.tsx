/*
 * Draws the row of buttons with which a participant steers a group call. All state comes from
 * `useGroupCall` and each press goes to `groupCalls`; nothing is kept here, so labels, icons and
 * highlights change only when the store does. `GroupLayout` places the row and blocks its touches
 * once the call is no longer busy.
 */
import { StyleSheet, View } from 'react-native';
import {
  Headphones,
  Mic,
  MicOff,
  PhoneOff,
  ScreenShare,
  ScreenShareOff,
  Speaker,
  SwitchCamera,
  Video,
  VideoOff,
  Volume2,
  VolumeX,
} from '@/ui/icons';
import { colors } from '@/ui/theme';
import { useGroupCall } from '../../core/groupCallStore';
import { Ctrl } from '../../screen/callButtons';
import { groupCalls } from '../groupCallEngine';

export function GroupControls() {
  const { muted, camOff, speaker, deaf, kind, space, sharing, shareBusy } = useGroupCall();
  // The kind of call and the camera decide the row together. While a video call has its camera on,
  // the button that turns the camera takes the place of the speaker button, so the two are never
  // seen at once. A video call outside a voice room has five buttons, an audio call there has
  // four, and `space` adds the one for the screen.
  const isVideo = kind === 'video';
  return (
    <View style={styles.row}>
      <Ctrl
        narrow
        label={muted ? 'Mikrofon kapalı' : 'Mikrofon'}
        icon={muted ? MicOff : Mic}
        active={muted}
        onPress={() => groupCalls.toggleMute()}
      />
      {isVideo && (
        <Ctrl
          narrow
          label={camOff ? 'Kamera kapalı' : 'Kamera'}
          icon={camOff ? VideoOff : Video}
          active={camOff}
          onPress={() => groupCalls.toggleCam()}
        />
      )}
      {space && (
        <Ctrl
          narrow
          label={sharing ? 'Paylaşımı durdur' : shareBusy ? 'Açılıyor…' : 'Ekran'}
          icon={sharing ? ScreenShareOff : ScreenShare}
          active={sharing}
          onPress={() => (sharing ? groupCalls.stopShare() : groupCalls.startShare())}
        />
      )}
      {isVideo && !camOff ? (
        <Ctrl narrow label="Çevir" icon={SwitchCamera} onPress={() => groupCalls.flipCam()} />
      ) : (
        <Ctrl
          narrow
          label={speaker ? 'Hoparlör' : 'Kulaklık'}
          icon={speaker ? Speaker : Headphones}
          active={!speaker}
          onPress={() => groupCalls.toggleSpeaker()}
        />
      )}
      <Ctrl
        narrow
        label={deaf ? 'Ses kapalı' : 'Ses'}
        icon={deaf ? VolumeX : Volume2}
        active={deaf}
        onPress={() => groupCalls.toggleDeaf()}
      />
      <Ctrl narrow tint={colors.danger} label="Ayrıl" icon={PhoneOff} onPress={() => groupCalls.leave()} />
    </View>
  );
}

/**
 * The row does not wrap, so up to six controls have to fit beside each other.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', alignItems: 'flex-start', gap: 4 },
});

/*
 * Draws the buttons of a call between two people and chooses them by phase: answering while it
 * comes in, closing when it has ended or not begun, and otherwise two rows for the own media and
 * for everything else. `CallControls` reads the store and hands the view down, so both rows show
 * the same state, and what concerns the call itself goes to `calls`. Screen sharing takes the way
 * through `shareSupport`, which decides whether the button appears, and `shareOrStop`, which
 * decides what a press does.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import type { ChatConfig } from '@/api/records/chat';
import { useChatConfig } from '@/chat/engine/config/chatConfigQuery';
import { MireloNative } from '@/platform/mireloNative';
import { checkApk } from '@/services/appUpdates';
import { safeBack } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import {
  Clapperboard,
  Download,
  FileText,
  Mic,
  MicOff,
  Phone,
  PhoneOff,
  Popcorn,
  ScreenShare,
  ScreenShareOff,
  SwitchCamera,
  Video,
  VideoOff,
  Volume2,
  Zap,
} from '@/ui/icons';
import { colors } from '@/ui/theme';
import { type CallView, useCall } from '../core/callStore';
import { isSharing, type ShareMode } from '../core/screenShareModel';
import { calls } from '../direct/callManager';
import { Ctrl } from './callButtons';
import { isInCall } from './callScreenRules';

/** Whether this phone may show its screen in a call. "update": the installed app is too old for it. */
function shareSupport(config: ChatConfig | undefined): 'off' | 'ok' | 'update' {
  // A config that has not loaded yet counts as 'off', so the button appears only once sharing is
  // expressly enabled.
  if (config?.calls?.share?.enabled !== true) return 'off';
  return MireloNative.screenShareAvailable ? 'ok' : 'update';
}

/** What one can do about the call, by its phase. */
export function CallControls() {
  const call = useCall();
  if (call.phase === 'incoming') return <AnswerControls isVideo={call.kind === 'video'} />;
  // After the end nothing but leaving makes sense, and a call that is still being looked up has not begun.
  if (call.phase === 'ended' || call.phase === 'idle')
    return (
      <View style={styles.row}>
        <Ctrl big label="Kapat" icon={PhoneOff} onPress={call.phase === 'idle' ? safeBack : () => calls.clear()} />
      </View>
    );
  // Also reached before the two are connected. `MoreControls` then shows nothing but the button
  // that hangs up, until `isInCall` holds.
  return (
    <View style={styles.rows}>
      <OwnMediaControls call={call} />
      <MoreControls call={call} />
    </View>
  );
}

function AnswerControls({ isVideo }: { isVideo: boolean }) {
  // A video call can also be taken without the camera, through `accept(false)`. The other button
  // passes true in an audio call as well, so the argument alone does not tell the kind of call.
  return (
    <View style={[styles.row, styles.apart]}>
      <Ctrl big tint={colors.danger} label="Reddet" icon={PhoneOff} onPress={() => calls.decline()} />
      {isVideo && <Ctrl big label="Kamerasız" icon={Phone} onPress={() => calls.accept(false)} />}
      <Ctrl
        big
        silent
        tint={colors.success}
        label="Cevapla"
        icon={isVideo ? Video : Phone}
        onPress={() => calls.accept(true)}
      />
    </View>
  );
}

function OwnMediaControls({ call }: { call: CallView }) {
  const { muted, speaker, camOff, kind } = call;
  const isVideo = kind === 'video';
  // Turning the camera needs one that is on, so that button goes as soon as `camOff` is set. The
  // speaker button stays whatever the camera does.
  return (
    <View style={styles.row}>
      <Ctrl
        label={muted ? 'Sesi aç' : 'Sessiz'}
        icon={muted ? MicOff : Mic}
        active={muted}
        onPress={() => calls.toggleMute()}
      />
      <Ctrl label="Hoparlör" icon={Volume2} active={speaker} onPress={() => calls.toggleSpeaker()} />
      {isVideo && (
        <Ctrl
          label={camOff ? 'Kamera aç' : 'Kamera'}
          icon={camOff ? VideoOff : Video}
          active={camOff}
          onPress={() => calls.toggleCamera()}
        />
      )}
      {isVideo && !camOff && <Ctrl label="Çevir" icon={SwitchCamera} onPress={() => calls.switchCamera()} />}
    </View>
  );
}

function MoreControls({ call }: { call: CallView }) {
  const { data: config } = useChatConfig();
  const support = shareSupport(config);
  const { phase, conversationId, share } = call;
  // The conversation's number becomes part of the route, so without one there is nothing to open.
  const canWatch = config?.watch?.enabled === true && conversationId !== null;
  const sharing = isSharing(share);
  // 'update' counts as well: the button is then dimmed but can be pressed, and the press explains
  // what is needed.
  const canShare = support !== 'off';
  // "Bitir" stays in the middle, whatever comes to stand beside it.
  const spacer = isInCall(phase) && canShare !== canWatch && <View style={styles.spacer} />;
  // A spacer is needed only when exactly one neighbour is there. With sharing alone it stands on
  // the right, with watching alone on the left. With both or neither, `spacer` is false and
  // "Bitir" is in the middle anyway.
  return (
    <View style={styles.row}>
      {!canShare && spacer}
      {isInCall(phase) && canShare && (
        <Ctrl
          label={sharing ? 'Durdur' : 'Ekranı paylaş'}
          icon={sharing ? ScreenShareOff : ScreenShare}
          active={sharing}
          dim={support !== 'ok'}
          onPress={() => shareOrStop(call, support === 'update')}
        />
      )}
      <Ctrl big tint={colors.danger} label="Bitir" icon={PhoneOff} onPress={() => calls.hangup()} />
      {isInCall(phase) && canWatch && (
        <Ctrl
          label="Birlikte izle"
          icon={Popcorn}
          onPress={() => router.push({ pathname: '/izle/[id]', params: { id: String(conversationId), yeni: '1' } })}
        />
      )}
      {!canWatch && spacer}
    </View>
  );
}

/**
 * The sheet lists the modes in this order. Only `mode` reaches `calls.startShare`; the label is
 * just for reading.
 */
const SHARE_MODES: { mode: ShareMode; label: string; icon: typeof Zap }[] = [
  { mode: 'film', label: 'Film modu — sabit 1080p · 30 fps (en kararlı)', icon: Clapperboard },
  { mode: 'smooth', label: 'Akıcı mod — 1080p · 60 fps (güçlü Wi-Fi ister)', icon: Zap },
  { mode: 'text', label: 'Metin modu — belge ve kod için keskin', icon: FileText },
];

function shareOrStop({ share, peerShare }: CallView, needsUpdate: boolean): void {
  // Stopping comes first, so an own share can be ended whatever the other conditions say.
  // 'consent' is tested too: a press while permission is still being asked for calls it off
  // instead of opening the sheet again.
  if (isSharing(share) || share.phase === 'consent') {
    calls.stopShare();
  } else if (needsUpdate) {
    actionSheet.show({
      title: 'Yeni sürüm gerekli',
      message: 'Ekran paylaşımı Mirelo 2.3.0 ile geldi. Uygulamayı güncelleyip yeniden deneyin.',
      options: [{ label: 'Güncelle', icon: Download, onPress: () => checkApk(true) }],
    });
  } else if (peerShare?.on) {
    // Refused before a mode is chosen, so the user does not go through the sheet in vain. A
    // `peerShare` of null counts as not sharing.
    toast.info('Karşı taraf ekran paylaşıyor', 'Aynı anda yalnızca bir kişi paylaşabilir.');
  } else {
    actionSheet.show({
      title: 'Ekranını paylaş',
      message:
        'Telefonunuz bir izin penceresi açacak. Paylaşım sırasında bildirimlerinizi de görebilirler; ses arama mikrofonundan gider.',
      options: SHARE_MODES.map(({ mode, label, icon: Icon }) => ({
        label,
        icon: Icon,
        // Sharing starts from here alone, so a sheet closed without a choice changes nothing.
        onPress: () => calls.startShare(mode),
      })),
    });
  }
}

/**
 * `flex-end` puts the large and the small controls on one lower edge. If the width of `Ctrl`
 * changes, the 84 of `spacer` has to follow, or "Bitir" leaves the middle.
 */
const styles = StyleSheet.create({
  rows: { gap: 20 },
  row: { flexDirection: 'row', justifyContent: 'center', alignItems: 'flex-end', gap: 8 },
  apart: { justifyContent: 'space-evenly' },
  // As wide as a control.
  spacer: { flex: 1, maxWidth: 84 },
});

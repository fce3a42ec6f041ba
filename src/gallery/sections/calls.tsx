/*
 * Shows the call screen in each of its states without a real call. Every button stands for an
 * entry in `states`; pressing it writes that entry into the call store and opens a modal, whose
 * content reads the store just as it would during a call. Pictures of cameras and screens are
 * drawn on canvases.
 */
import { useState } from 'react';
import { Modal, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { queryClient } from '@/api/serverCache';
import { type CallView, idleCall, useCall } from '@/calls/core/callStore';
import type { ShareInfo } from '@/calls/core/screenShareModel';
import { CallLayout } from '@/calls/screen/CallLayout';
import { isViewing } from '@/calls/screen/callScreenRules';
import { useFullScreen } from '@/calls/screen/useFullScreen';
import { ViewerLayout } from '@/calls/screen/ViewerLayout';
import { layout } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { painted } from '../painted';
import { Specimen } from '../parts';

export const title = 'Aramalar';

const mert = { id: 4, name: 'Mert Çağlar' };
/**
 * One long word without a space, to show what a name does that cannot wrap between words.
 */
const longName = { id: 5, name: 'Muvaffakiyetsizleştiricileştiriveremeyebileceklerimizdenmişsinizcesine' };
/**
 * A screen held upright; the state for the wide screen swaps width and height.
 */
const share: ShareInfo = { on: true, stream: 's', mode: 'film', width: 1080, height: 1920, fps: 30, audio: false };

const audio = { peer: mert, conversationId: 3, id: 7 };
/**
 * A function, because painted starts a canvas, a timer and a stream each time. They come into
 * being when a state is chosen, not when the gallery loads this module for its title.
 */
const withPictures = () => ({
  ...audio,
  kind: 'video' as const,
  speaker: true,
  localUrl: painted(480, 640, '#166534', 'Ben'),
  remoteUrl: painted(640, 960, '#1e3a8a', 'Mert'),
});
/**
 * Counted back from the moment of the press, so the call's age is right however long the page has
 * been open: 65 gives a call of 1:05, 3725 one of 1:02:05.
 */
const since = (seconds: number) => ({ phase: 'active' as const, connectedAt: Date.now() - 1000 * seconds });

/**
 * In each entry later spreads and fields win over earlier ones, so exceptions have to stand last.
 */
const states: Record<string, () => Partial<CallView>> = {
  Hazırlanıyor: () => ({ ...audio, phase: 'media' }),
  Çalıyor: () => ({ ...withPictures(), phase: 'ringing', remoteUrl: null }),
  'Gelen sesli': () => ({ ...audio, phase: 'incoming' }),
  'Gelen görüntülü': () => ({ ...audio, kind: 'video', phase: 'incoming', peer: longName }),
  Bağlanıyor: () => ({ ...audio, phase: 'connecting' }),
  'Sesli sürüyor': () => ({ ...audio, ...since(65), muted: true, peerMic: false, netWarn: true }),
  'Görüntülü sürüyor': () => ({ ...withPictures(), ...since(3725) }),
  'Görüntülü, uzun ad': () => ({ ...withPictures(), ...since(5), peer: longName }),
  'Kameralar kapalı': () => ({ ...withPictures(), ...since(5), camOff: true, peerCam: false }),
  // `phase` has to follow since(5), which would otherwise set it back to 'active'.
  Kopuk: () => ({ ...withPictures(), ...since(5), phase: 'reconnecting', netWarn: true }),
  'Ekranım paylaşılıyor': () => ({
    ...withPictures(),
    ...since(5),
    share: { phase: 'live', mode: 'film', error: null },
    quality: 'zayıf',
    qualityText: 'Bağlantı zayıf: 1080p30 · 12 fps',
  }),
  'Ekran izni': () => ({ ...audio, ...since(5), share: { phase: 'consent', mode: 'film', error: null } }),
  'Ekranı dik': () => ({
    ...withPictures(),
    ...since(5),
    peerShare: share,
    screenUrl: painted(1080, 1920, '#7c2d12', 'Dik ekran'),
    quality: 'iyi',
    qualityText: '1080p · 30 fps',
  }),
  'Ekranı yatık': () => ({
    ...withPictures(),
    ...since(5),
    peer: longName,
    peerShare: { ...share, width: 1920, height: 1080 },
    screenUrl: painted(1920, 1080, '#7c2d12', 'Yatık ekran'),
    quality: 'zayıf',
  }),
  Bitti: () => ({
    ...audio,
    phase: 'ended',
    endText: 'Bağlantı kurulamadı. Ağınız doğrudan bağlantıya izin vermiyor olabilir.',
  }),
};

export default function CallsSection() {
  const [open, setOpen] = useState(false);
  const show = (state: () => Partial<CallView>) => {
    // Puts the settings into the query cache, with screen sharing and watching together switched
    // on, under the key 'chat-config'.
    queryClient.setQueryData(['chat-config'], { calls: { share: { enabled: true } }, watch: { enabled: true } });
    // setState merges into what is there, so idleCall comes first to put back what the previously
    // chosen state had set. The store is filled before the modal opens, so the first picture is
    // already the right one.
    useCall.setState({ ...idleCall, ...state() });
    setOpen(true);
  };
  return (
    <Specimen name="CallScreen (Escape kapatır)">
      {Object.entries(states).map(([name, state]) => (
        <Button key={name} title={name} size="md" variant="secondary" onPress={() => show(state)} />
      ))}
      <Modal visible={open} onRequestClose={() => setOpen(false)}>
        <GestureHandlerRootView style={layout.fill}>
          <CallFace />
        </GestureHandlerRootView>
      </Modal>
    </Specimen>
  );
}

/**
 * A component of its own, so that its hooks run inside the modal and not for the list of buttons.
 */
function CallFace() {
  const full = useFullScreen(true);
  const name = useCall((call) => call.peer?.name ?? 'Mirelo');
  // The hook stands in the condition itself and not in a branch, so it runs on every render and
  // the order of hooks holds.
  return (
    <View style={layout.fill}>
      {useCall(isViewing) ? <ViewerLayout name={name} full={full} /> : <CallLayout name={name} />}
    </View>
  );
}

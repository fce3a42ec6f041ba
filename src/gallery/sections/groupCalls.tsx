/*
 * Offers one button per sample call state and opens the group call screen on it. A press first
 * writes the sample into the call store or the live-call store, then sets face, which opens the
 * Modal and picks GroupLayout or JoinOffer. The screens get little more than a title through
 * props, so the stores must be written before they show. Closing the Modal clears only face; the
 * stores keep the last sample until the next press.
 */
import { useState } from 'react';
import { Modal, StyleSheet, View } from 'react-native';
import type { LiveGroupCall } from '@/api/records/calls';
import {
  type GroupCallPeer,
  type GroupCallView,
  idleGroupCall,
  useGroupCall,
  useGroupLive,
} from '@/calls/core/groupCallStore';
import { GroupLayout } from '@/calls/group/screen/GroupLayout';
import { JoinOffer } from '@/calls/group/screen/JoinOffer';
import { Button } from '@/ui/uiKit';
import { painted } from '../painted';
import { Specimen } from '../parts';

export const title = 'Grup aramaları';

/**
 * One unbroken word, so a name or title that holds it has no space to wrap at.
 */
const LONG = 'Muvaffakiyetsizleştiricileştiriveremeyebileceklerimizdenmişsinizcesine';
const NAMES = ['Ayşe Yıldırım', 'Mert Çağlar', LONG, 'Zeynep Öztürk', 'Deniz Aksoy', 'Ece Şahin', 'Can'];

/**
 * Ids start at 2. By default index 1 has its microphone off and index 2 is not connected, so three
 * peers are enough to see both. more is spread last and wins over these defaults. A count above
 * seven still gives seven, the length of NAMES.
 */
const peers = (count: number, more: (index: number) => Partial<GroupCallPeer> = () => ({})): GroupCallPeer[] =>
  NAMES.slice(0, count).map((name, index) => ({
    id: index + 2,
    name,
    avatar: null,
    mirelo: false,
    mic: index !== 1,
    cam: false,
    connected: index !== 2,
    videoUrl: null,
    ...more(index),
  }));

/**
 * A function, so the start is taken at the press: 660,000 ms puts it 11 minutes back each time.
 */
const running = () => ({ phase: 'active' as const, startedAt: Date.now() - 660_000 });
/**
 * Even indexes get a camera picture, odd ones keep cam false. The colour goes by index % 3, so 0,
 * 2 and 4 take the first, third and second.
 */
const seen = (index: number) =>
  index % 2
    ? {}
    : { cam: true, videoUrl: painted(640, 480, ['#1e3a8a', '#166534', '#7c2d12'][index % 3]!, NAMES[index]!) };
const room = { space: true, title: 'Yayın sonrası' };

/**
 * Each key is both button label and React key. The values are functions, so pictures and start
 * times are made only when a button is pressed.
 */
const states: Record<string, () => Partial<GroupCallView>> = {
  Bağlanıyor: () => ({ phase: 'joining' }),
  Yalnız: running,
  'İki kişi': () => ({ ...running(), peers: peers(1) }),
  'Sekiz kişi': () => ({
    ...running(),
    title: LONG,
    peers: peers(7),
    muted: true,
    deaf: true,
    speaker: false,
    netWarn: true,
  }),
  Görüntülü: () => ({
    ...running(),
    kind: 'video',
    camOff: false,
    localUrl: painted(480, 640, '#4c1d95', 'Ben'),
    peers: peers(5, seen),
  }),
  Kamerasız: () => ({ ...running(), kind: 'video', muted: true, peers: peers(3, seen) }),
  'Ses kanalı': () => ({ ...running(), ...room, peers: peers(3) }),
  'Ekran izleniyor': () => ({
    ...running(),
    ...room,
    peers: peers(7, (index) => (index === 2 ? { cam: true, videoUrl: painted(720, 1560, '#7c2d12', 'Ekran') } : {})),
  }),
  'Ekranım paylaşılıyor': () => ({
    ...running(),
    ...room,
    sharing: true,
    shareUrl: painted(720, 1560, '#1e3a8a', 'Ekranım'),
    peers: peers(2),
  }),
  Bitti: () => ({ phase: 'ended', endText: 'Mikrofon izni gerekli. Ayarlar → Uygulamalar → Mirelo → İzinler.' }),
};

/**
 * The key 3 must match the conversation passed to JoinOffer below.
 */
const live = { 3: { kind: 'audio', count: 4 } as LiveGroupCall };

export default function GroupCallsSection() {
  const [face, setFace] = useState<'call' | 'offer' | null>(null);
  // The idle state is spread first so that nothing from the sample before, such as sharing or
  // netWarn, stays behind. state() comes last, so its title can replace the default one.
  const show = (state: () => Partial<GroupCallView>) => {
    useGroupCall.setState({ ...idleGroupCall, conversationId: 3, title: 'Moda ekibi', ...state() });
    setFace('call');
  };
  // byConv is replaced whole: passing an empty object takes away the call that an earlier press
  // put under 3.
  const offer = (byConv: Record<string, LiveGroupCall>) => {
    useGroupLive.setState({ byConv });
    setFace('offer');
  };
  const name = useGroupCall((call) => call.title);
  return (
    <Specimen name="GroupCallScreen (Escape kapatır)">
      {Object.entries(states).map(([title, state]) => (
        <Button key={title} title={title} size="md" variant="secondary" onPress={() => show(state)} />
      ))}
      <Button title="Katıl?" size="md" variant="secondary" onPress={() => offer(live)} />
      <Button title="Başlat?" size="md" variant="secondary" onPress={() => offer({})} />
      <Modal visible={face !== null} onRequestClose={() => setFace(null)}>
        <View style={styles.screen}>
          {face === 'offer' ? <JoinOffer conversation={3} title={LONG} /> : <GroupLayout title={name} />}
        </View>
      </Modal>
    </Specimen>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: '#0b0816' } });

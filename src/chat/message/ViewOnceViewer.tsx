/*
 * Shows a one-time photo full screen and closes it when the user does or when 60 seconds are over.
 * ViewOnceHost mounts the viewer while the shared state holds an address. Inside, two things run
 * side by side: a countdown that calls onClose at zero, and a photo that loads again after a
 * failure. The countdown starts with the viewer, not with the loaded photo, so slow loading uses
 * up time.
 */
import { Image, type ImageProps } from 'expo-image';
import { useEffect, useEffectEvent, useState } from 'react';
import { Modal, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { usePrivatePicture } from '@/platform/privatePicture';
import { useIsInFront } from '@/services/screenInFront';
import { SECOND_MS, useTime } from '@/services/useNow';
import { Timer, X } from '@/ui/icons';
import { colors, layout, radius } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { closeViewOnce, useViewOnce } from './viewOnce';

const SHOWN_SECONDS = 60;
const RETRY_MS = 1500;

/** Shows the opened photo above all screens. */
export function ViewOnceHost() {
  const url = useViewOnce((state) => state.url);
  // The key makes a new viewer for another address, so neither the elapsed time nor the loading
  // state carries over.
  return url ? <ViewOnceViewer key={url} url={url} onClose={closeViewOnce} /> : null;
}

interface ViewOnceViewerProps {
  url: string;
  onClose: () => void;
}

/** A one-time photo, full screen, until it is closed or its time is over. */
export function ViewOnceViewer({ url, onClose }: ViewOnceViewerProps) {
  const { top, bottom } = useSafeAreaInsets();
  // Runs outside the modal's visibility, so hiding the modal does not stop the clock.
  const secondsLeft = useCountdown(SHOWN_SECONDS, onClose);
  return (
    <Modal
      aria-label="Tek seferlik fotoğraf"
      visible={useIsInFront()}
      animationType="fade"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onClose}
    >
      <View style={styles.screen}>
        <Photo url={url} />
        <View style={[styles.head, { top: top + 10 }]}>
          <View style={styles.pill}>
            <Timer size={15} color={colors.white} />
            <Text style={styles.time}>Tek seferlik · {secondsLeft} sn</Text>
          </View>
          <PlainButton onPress={onClose} aria-label="Kapat" hitSlop={8} style={styles.close}>
            <X size={22} color={colors.white} />
          </PlainButton>
        </View>
        <Text style={[styles.note, { bottom: bottom + 18 }]}>Kapatınca bu fotoğraf bir daha açılamaz.</Text>
      </View>
    </Modal>
  );
}

/** Tries on a broken line for as long as the viewer is open: the photo cannot be asked for again. */
function Photo({ url }: { url: string }) {
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading');
  useEffect(() => {
    // While the state is failed, no Attempt is mounted. Going back to loading after 1.5 seconds
    // mounts a fresh one, which starts a new request. The cleanup drops the waiting try when the
    // viewer closes.
    if (state !== 'failed') return;
    const timer = setTimeout(() => setState('loading'), RETRY_MS);
    return () => clearTimeout(timer);
  }, [state]);
  return (
    <>
      {state !== 'failed' && <Attempt url={url} onLoad={() => setState('shown')} onError={() => setState('failed')} />}
      {state !== 'shown' && <Wheel size="large" color={colors.white} style={StyleSheet.absoluteFill} />}
    </>
  );
}

function Attempt({ url, ...events }: Pick<ImageProps, 'onLoad' | 'onError'> & { url: string }) {
  // Called here and not in Photo, so that it starts over with each try. The image below keeps the
  // photo out of expo-image's own memory and disk caches.
  const picture = usePrivatePicture(getApi().fileSource(url));
  return (
    <Image
      accessibilityLabel="Fotoğraf"
      source={picture}
      cachePolicy="none"
      contentFit="contain"
      style={StyleSheet.absoluteFill}
      {...events}
    />
  );
}

function useCountdown(seconds: number, onOver: () => void): number {
  const now = useTime(true);
  // The first reading stays fixed as the start.
  const [opened] = useState(now);
  // Measured from the clock instead of counting ticks, so ticks lost during sleep do not lengthen
  // the time. After 10 seconds 50 are left; after 71 the result would be -11, and the clamp makes
  // it 0, which the check below relies on.
  const left = Math.max(0, seconds - (now - opened) / SECOND_MS);
  // Lets the effect call the latest callback without depending on it. As a dependency, a new
  // callback at zero would report the end a second time.
  const over = useEffectEvent(onOver);
  useEffect(() => {
    if (!left) over();
  }, [left]);
  return left;
}

const dark = 'rgba(20,20,24,0.72)';

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.black },
  head: { ...layout.row, position: 'absolute', left: 14, right: 14, justifyContent: 'space-between' },
  pill: {
    ...layout.row,
    gap: 7,
    paddingHorizontal: 13,
    paddingVertical: 8,
    borderRadius: radius.pill,
    backgroundColor: dark,
  },
  time: { color: colors.white, fontSize: 13.5, fontWeight: '700', fontVariant: ['tabular-nums'] },
  close: { ...layout.centred, width: 42, height: 42, borderRadius: 21, backgroundColor: dark },
  note: {
    position: 'absolute',
    left: 24,
    right: 24,
    textAlign: 'center',
    color: 'rgba(255,255,255,0.75)',
    fontSize: 13,
    lineHeight: 18,
  },
});

/*
 * Shows profile photos over the whole screen, as round pictures that can be swiped sideways. A
 * small store holds the request and the index of the photo in view, so any code can open the
 * viewer while one host draws it. The pager writes the index when scrolling comes to rest, and the
 * dots read it. Host and pager do not subscribe to the index, so a swipe redraws neither of them.
 */
import { useRef } from 'react';
import {
  Pressable,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native';
import Animated from 'react-native-reanimated';
import { create } from 'zustand';
import type { FileSource } from '@/api/api';
import { whenAtRest } from '@/platform/scrollRest';
import { X } from '@/ui/icons';
import { haptic } from '@/ui/kit/haptic';
import { motion } from '@/ui/motionTokens';
import { Backdrop, PanelWindow } from '@/ui/PanelWindow';
import { alpha, colors, layout, type } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { imageSource } from './imageSource';
import { Photo } from './Photo';

/**
 * What a caller hands over. It stays in the store as it came, and the host sorts out the empty
 * entries while rendering.
 */
interface AvatarRequest {
  /** May hold empty entries. */
  photos: readonly (string | null | undefined)[];
  /**
   * Shown below the photo and read aloud as part of the label. Without it the label falls back to
   * "Profil" and no text is drawn.
   */
  name?: string;
  /** Which of the photos that are there is shown first. */
  start?: number;
}

/**
 * A request of null means that the viewer is closed.
 */
interface AvatarViewer {
  v: AvatarRequest | null;
  /** The photo in view. */
  i: number;
  open(request: AvatarRequest): void;
  setI(index: number): void;
  close(): void;
}

const useAvatarViewer = create<AvatarViewer>()((set) => ({
  v: null,
  i: 0,
  // Request and index are set in one step, so the pager does not start at the index of the last
  // visit. The index counts after empty entries are dropped: with [null, a, b], a start of 1 shows
  // b.
  open: (v) => set({ v, i: v.start ?? 0 }),
  setI: (i) => set({ i }),
  // The index may stay behind, since open sets it anew.
  close: () => set({ v: null }),
}));
/**
 * The actions are not replaced after the store is created, so they can be taken out once and used
 * without a hook.
 */
const { open, setI, close } = useAvatarViewer.getState();
export const closeAvatar = close;
/**
 * Reads the index at the moment of the call, without subscribing to it.
 */
const shownIndex = () => useAvatarViewer.getState().i;

/** Shows a member's profile photos over the whole screen. Without a photo it does nothing. */
export function openAvatar(request: AvatarRequest): void {
  // Stops before the haptic, so a tap on an avatar without a photo gives no sign at all.
  if (!request.photos.some(Boolean)) return;
  haptic.select();
  open(request);
}

export function AvatarViewerHost() {
  const v = useAvatarViewer((viewer) => viewer.v);
  // An entry without a source becomes an empty list, which flatMap drops. The rest moves up, and
  // positions match `start` and the dots.
  const photos = (v?.photos ?? []).flatMap((photo) => imageSource(photo) ?? []);
  // Looks at the sources, not at the request: entries may be there and still give nothing to show.
  if (!v || !photos.length) return null;
  const label = `${v.name || 'Profil'} profil fotoğrafı`;
  return (
    <PanelWindow label={label} onClose={close}>
      <Animated.View entering={motion.fadeIn} style={styles.screen}>
        <Backdrop onPress={close} style={styles.backdrop} />
        <Photos photos={photos} label={label} />
        {v.name ? (
          <Text numberOfLines={2} style={styles.name}>
            {v.name}
          </Text>
        ) : null}
        {photos.length > 1 && <Dots count={photos.length} />}
        <IconButton label="Kapat" size={44} tint="rgba(255,255,255,0.12)" onPress={close} style={styles.close}>
          <X size={22} color={colors.white} />
        </IconButton>
      </Animated.View>
    </PanelWindow>
  );
}

/** The photos side by side, each as wide as the window. */
function Photos({ photos, label }: { photos: FileSource[]; label: string }) {
  // One page is as wide as the window, so this width turns an index into an offset and back. At
  // 390, index 2 lies at 780, and a rest at 779.6 rounds to 2 again.
  const { width, height } = useWindowDimensions();
  const pager = useRef<ScrollViewInstance>(null);
  // The smallest of three bounds keeps the circle inside the window both ways. A window of 390 by
  // 844 gives 319.8 from the width, and turned to 844 by 390 it gives 234 from the height.
  const size = Math.min(0.82 * width, 420, 0.6 * height);
  const circle = { width: size, height: size, borderRadius: size / 2 };
  // Jumps without animation, as this sets a position that should already hold. It runs once the
  // content has its size, for before that there is nothing to scroll to, and it brings the same
  // photo back when the width changes.
  const showCurrent = () => pager.current?.scrollTo({ x: shownIndex() * width, animated: false });

  // The pager takes the taps in its own area, so each page has a closing surface behind the
  // circle. It is hidden from screen readers and the tab order, as the close button does the same.
  return (
    <ScrollView
      ref={pager}
      horizontal
      pagingEnabled
      showsHorizontalScrollIndicator={false}
      // Also after the phone has been turned.
      onContentSizeChange={showCurrent}
      {...whenAtRest(({ nativeEvent }) => setI(Math.round(nativeEvent.contentOffset.x / width)))}
      style={styles.pager}
    >
      {photos.map((photo, index) => (
        <View key={index} style={[styles.page, { width }]}>
          <Pressable onPress={close} aria-hidden tabIndex={-1} style={StyleSheet.absoluteFill} />
          <View accessible role="img" aria-label={label} style={[styles.circle, circle]}>
            <Photo source={photo} style={StyleSheet.absoluteFill} />
          </View>
        </View>
      ))}
    </ScrollView>
  );
}

/**
 * Subscribes to the index on its own, so a swipe redraws just this row.
 */
function Dots({ count }: { count: number }) {
  const shown = useAvatarViewer(({ i }) => i);
  return (
    <View style={styles.dots}>
      {Array.from({ length: count }, (_, index) => (
        <View key={index} style={[styles.dot, index === shown && styles.shown]} />
      ))}
    </View>
  );
}

/**
 * Serves as both the blur of the shadow and the padding above and below the circle. The scroll
 * view would cut the glow off if the padding were smaller.
 */
const GLOW = 24;

/**
 * Name and dots let touches through to what lies behind them, so a tap there is not swallowed.
 */
const styles = StyleSheet.create({
  screen: { ...StyleSheet.absoluteFill, ...layout.centred, gap: 18 },
  backdrop: { backgroundColor: 'rgba(6,5,12,0.92)' },
  // No wider than the window, or there would be nothing to swipe.
  pager: { flexGrow: 0, flexShrink: 0, alignSelf: 'stretch' },
  page: { alignItems: 'center', paddingVertical: GLOW },
  circle: {
    overflow: 'hidden',
    borderWidth: 3,
    borderColor: colors.white,
    backgroundColor: colors.surface3,
    boxShadow: `0 0 ${GLOW}px ${alpha('#8b5cf6', 0.55)}`,
  },
  name: { ...type.title, paddingHorizontal: 24, textAlign: 'center', pointerEvents: 'none' },
  dots: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 7,
    paddingHorizontal: 24,
    pointerEvents: 'none',
  },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: 'rgba(255,255,255,0.32)' },
  shown: { backgroundColor: colors.white },
  close: { position: 'absolute', top: 48, right: 16 },
});

/*
 * Draws a full-screen scanner whose state comes almost wholly from its owner: the photo, the page
 * number, the categories read so far and whether another photo may be taken. Presses go back
 * through callbacks; no camera is opened here. The layers are stacked in the order they are
 * written: the photo or a drawn table at the back, the frame over it, then the top bar and the
 * bottom panel. One ref joins the back layer to the blurred summary card, and the measured size
 * places the frame.
 */
import { BlurTargetView, BlurView } from 'expo-blur';
import { Image } from 'expo-image';
import { LinearGradient } from 'expo-linear-gradient';
import { type RefObject, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View, type ViewInstance } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import Svg, { Defs, RadialGradient, Rect, Stop } from 'react-native-svg';
import type { ImportCategory } from '@/api/records/restaurant';
import { useDrawingId } from '@/ui/atmosphereGlows';
import { ChevronRight, X } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { MOST_PAGES, scanSummary } from './importRules';
import { ScanSummary } from './ScanSummary';
import { Viewfinder } from './Viewfinder';

/**
 * Fills the button that leads on to checking the items.
 */
const VIOLET = '#7c3aed';
/**
 * Outer size of the ring. A border of 4 and padding of 5 on each side leave 76 - 18 = 58 for the
 * white disc; its radius of 38 is more than half of that, so it stays round.
 */
const SHUTTER = 76;
/**
 * Also the size of the gallery button, which shows the last photo or, before there is one, a plain
 * gradient.
 */
const THUMBNAIL = 54;
/**
 * Compared with the width divided by the font scale. A screen of 390 shows the arrow at scale 1,
 * but not at 1.2, where only 325 remain and the words need the room.
 */
const WIDTH_FOR_CHEVRON = 350;

interface ScannerProps {
  /** Address of the last photo. */
  photo: string | undefined;
  /**
   * May be 0 before the first page; the label then still says page 1.
   */
  page: number;
  /**
   * Adds a word to the page label, starts the sweep in the frame and blocks checking. It does not
   * block the shutter, which obeys canShoot alone.
   */
  reading: boolean;
  /**
   * Everything read so far, from which the summary card and the check button are worked out.
   */
  cats: readonly ImportCategory[];
  /**
   * Governs the shutter and the gallery button alike, as both bring in a page.
   */
  canShoot: boolean;
  onClose(): void;
  onShoot(): void;
  onGallery(): void;
  /**
   * Called only when something has been read and no page is being read at that moment.
   */
  onCheck(): void;
}

/** Looks like a camera while the pages of a menu are photographed and read. */
export function Scanner({ photo, page, reading, cats, canShoot, onClose, onShoot, onGallery, onCheck }: ScannerProps) {
  // Added to the padding of the bar and of the panel, so that the controls keep clear of the notch
  // and the home indicator while the photo runs to the edges.
  const { top, bottom } = useSafeAreaInsets();
  // Stands in until onLayout reports the real size, so the first render has a frame to draw. These
  // are the measures on which the frame's proportions are based.
  const [size, setSize] = useState({ width: 390, height: 844 });
  // Has to reach both the target view and the BlurView: the card blurs what this ref points to.
  // The card lies outside that view and so does not blur itself.
  const behind = useRef<ViewInstance>(null);
  // Only the arrow's room is computed from this; the texts here limit their own growth.
  const { fontScale } = useWindowDimensions();
  // Computed once per render and shared, so the card and the check button agree on whether
  // anything was found.
  const summary = scanSummary(cats);
  // Waits for the page being read, so that its items are not left out of the check. With nothing
  // found the button stays faded and the card is not drawn at all.
  const canCheck = summary.total > 0 && !reading;
  return (
    <View style={styles.screen} onLayout={({ nativeEvent: { layout } }) => setSize(layout)}>
      <Behind photo={photo} target={behind} />
      <Viewfinder width={size.width} height={size.height} reading={reading} />

      <View style={[styles.bar, { paddingTop: top + space.sm }]}>
        <IconButton label="Kapat" size={44} tint="rgba(0,0,0,0.45)" onPress={onClose}>
          <X size={22} color={colors.white} />
        </IconButton>
        <View style={styles.middle}>
          <View accessibilityLiveRegion="polite" style={styles.pill}>
            <View style={styles.dot} />
            <Text maxFontSizeMultiplier={1.5} style={styles.page}>
              {`Sayfa ${Math.max(1, page)} / ${MOST_PAGES}${reading ? ' · okunuyor' : ''}`}
            </Text>
          </View>
        </View>
      </View>

      <LinearGradient
        colors={['rgba(0,0,0,0)', 'rgba(0,0,0,0.85)']}
        style={[styles.panel, { paddingBottom: bottom + space.lg }]}
      >
        {summary.total > 0 && (
          <BlurView
            tint="dark"
            intensity={60}
            blurTarget={behind}
            blurMethod="dimezisBlurViewSdk31Plus"
            style={styles.card}
          >
            <ScanSummary summary={summary} />
          </BlurView>
        )}
        <View style={styles.controls}>
          <View style={styles.side}>
            <Pressable
              role="button"
              aria-label="Galeriden seç"
              disabled={!canShoot}
              onPress={onGallery}
              style={({ pressed }) => [styles.thumbnail, (pressed || !canShoot) && styles.faded]}
            >
              {photo ? (
                <Image source={photo} style={StyleSheet.absoluteFill} />
              ) : (
                <LinearGradient colors={['#f5e6d3', '#b08968']} style={StyleSheet.absoluteFill} />
              )}
            </Pressable>
          </View>
          <Pressable
            role="button"
            aria-label="Fotoğraf çek"
            disabled={!canShoot}
            onPress={onShoot}
            style={({ pressed }) => [styles.shutter, (pressed || !canShoot) && styles.faded]}
          >
            <View style={styles.release} />
          </Pressable>
          <View style={[styles.side, styles.end]}>
            <Pressable
              role="button"
              aria-label="Kontrol et"
              disabled={!canCheck}
              onPress={onCheck}
              style={({ pressed }) => [styles.check, (pressed || !canCheck) && styles.faded]}
            >
              <Text maxFontSizeMultiplier={1.3} style={styles.checkText}>
                Kontrol et
              </Text>
              {size.width / fontScale >= WIDTH_FOR_CHEVRON && <ChevronRight size={18} color={colors.white} />}
            </Pressable>
          </View>
        </View>
      </LinearGradient>
    </View>
  );
}

/** The last page, or the table that it will lie on. */
function Behind({ photo, target }: { photo: string | undefined; target: RefObject<ViewInstance | null> }) {
  // The gradient is found by this id, so the definition and the fill must use the same one. On the
  // web ids count for the whole page, and a fixed one could clash with another drawing.
  const id = useDrawingId();
  return (
    <BlurTargetView ref={target} style={StyleSheet.absoluteFill}>
      {photo ? (
        <Image
          source={photo}
          contentFit="cover"
          accessibilityLabel="Çekilen menü sayfası"
          style={StyleSheet.absoluteFill}
        />
      ) : (
        <Svg width="100%" height="100%">
          <Defs>
            <RadialGradient id={id} cx="0.5" cy="0.42" r="0.7">
              <Stop offset="0" stopColor="#5b3a21" />
              <Stop offset="0.6" stopColor="#2a1a10" />
              <Stop offset="1" stopColor="#0f0905" />
            </RadialGradient>
          </Defs>
          <Rect width="100%" height="100%" fill={`url(#${id})`} />
        </Svg>
      )}
      <LinearGradient
        colors={['rgba(0,0,0,0.75)', 'rgba(0,0,0,0)', 'rgba(0,0,0,0)', 'rgba(0,0,0,0.9)']}
        locations={[0, 0.18, 0.72, 1]}
        style={styles.shade}
      />
    </BlurTargetView>
  );
}

/**
 * The shade is part of the blurred layer and darkens only the ends: on a height of 844 it fades
 * out by about 152 and sets in again at about 608, behind the bar and the controls. It lets
 * touches through. The panel is pushed to the bottom by its automatic top margin, however tall the
 * summary gets.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.black },
  shade: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  bar: { ...layout.row, paddingHorizontal: space.lg },
  // As much room at the right as the button takes at the left.
  middle: { flex: 1, alignItems: 'center', paddingRight: 44 },
  pill: {
    ...layout.row,
    gap: space.sm,
    minHeight: 34,
    marginHorizontal: space.sm,
    paddingHorizontal: space.md,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: '#a78bfa' },
  page: { ...type.small, flexShrink: 1, fontFamily: 'monospace', color: colors.white },
  panel: { gap: space.lg, marginTop: 'auto', paddingHorizontal: space.lg, paddingTop: space.xl },
  card: {
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: 'rgba(255,255,255,0.14)',
    overflow: 'hidden',
    // Phones that cannot blur still have to keep the text readable.
    backgroundColor: 'rgba(14,14,18,0.72)',
  },
  controls: { ...layout.row, gap: space.sm },
  // Equal sides keep the shutter in the middle, beneath the thumb.
  side: { flex: 1, alignItems: 'flex-start' },
  end: { alignItems: 'flex-end' },
  thumbnail: {
    width: THUMBNAIL,
    height: THUMBNAIL,
    borderRadius: radius.md,
    borderWidth: 2,
    borderColor: 'rgba(255,255,255,0.7)',
    overflow: 'hidden',
  },
  shutter: {
    width: SHUTTER,
    height: SHUTTER,
    padding: 5,
    borderRadius: SHUTTER / 2,
    borderWidth: 4,
    borderColor: colors.white,
  },
  release: { flex: 1, borderRadius: SHUTTER / 2, backgroundColor: colors.white },
  check: {
    ...layout.row,
    gap: 2,
    minHeight: 48,
    paddingHorizontal: 10,
    borderRadius: radius.md,
    backgroundColor: VIOLET,
  },
  checkText: { ...type.bodyStrong, color: colors.white },
  faded: { opacity: 0.5 },
});

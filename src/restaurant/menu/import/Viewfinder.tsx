/*
 * Draws a frame with four rounded corners, scaled to the given size, and runs a glowing band up
 * and down inside it while a page is read. The frame's measures are worked out once and passed
 * down, so corners and band fit each other. The band exists only while reading is true; mounting
 * starts its animation and unmounting stops it. Touches pass through to what lies beneath.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Path } from 'react-native-svg';

/** Where the frame lies on a screen of 390 × 844. */
const FRAME = { left: 40 / 390, top: 112 / 844, bottom: 638 / 844 };
/**
 * Straight part of each arm, without the bend.
 */
const ARM = 26;
const BEND = 12;
const LINE = 3;
/**
 * Whole height of the band: 58 of glow and 2 of bright edge below it.
 */
const BAND = 60;
const BAND_EDGE = 2;
/**
 * One more than the corner lines are thick, so the band runs between them without touching.
 */
const BAND_INSET = 4;
/**
 * Time for one way; down and back up takes twice as long.
 */
const SWEEP_MS = 1600;

interface ViewfinderProps {
  width: number;
  height: number;
  reading: boolean;
}

/** Marks where the page belongs, and sweeps over it while it is read. */
export function Viewfinder({ width, height, reading }: ViewfinderProps) {
  // On 390 × 844 this gives left 40, top 112, width 310 and height 526. The left share is taken
  // off twice, which centres the frame.
  const frame = {
    left: FRAME.left * width,
    top: FRAME.top * height,
    width: (1 - 2 * FRAME.left) * width,
    height: (FRAME.bottom - FRAME.top) * height,
  };
  return (
    <View style={[styles.frame, frame]}>
      <Corners width={frame.width} height={frame.height} />
      {reading && <Band key={frame.height} way={frame.height - BAND} />}
    </View>
  );
}

function Corners({ width, height }: { width: number; height: number }) {
  // Where an arm ends, measured from the corner: 26 + 12 = 38.
  const far = ARM + BEND;
  // One corner, mirrored into the others.
  const corner = `M0 ${far}V${BEND}A${BEND} ${BEND} 0 0 1 ${BEND} 0H${far}`;
  // A phone draws nothing outside the drawing, not even half a line.
  const [near, right, bottom] = [LINE / 2, width - LINE / 2, height - LINE / 2];
  // A negative scale turns the arms inwards. At a width of 310 the right corners start at 308.5
  // and reach back to 270.5, and their line covers 307 to 310, just inside the drawing.
  const places = [
    `translate(${near} ${near})`,
    `translate(${right} ${near}) scale(-1 1)`,
    `translate(${near} ${bottom}) scale(1 -1)`,
    `translate(${right} ${bottom}) scale(-1 -1)`,
  ];
  return (
    <Svg width={width} height={height}>
      {places.map((place) => (
        <Path
          key={place}
          d={corner}
          transform={place}
          fill="none"
          stroke="#f5f5f7"
          strokeWidth={LINE}
          strokeLinecap="round"
        />
      ))}
    </Svg>
  );
}

/**
 * Moves by way, the frame's height less its own: 526 - 60 = 466, so its lower edge stops at the
 * frame's. A new height gives it a new key, so it starts again from the top and not from somewhere
 * midway.
 */
function Band({ way }: { way: number }) {
  const y = useSharedValue(0);
  useEffect(() => {
    // -1 repeats without end, and true makes every second run go backwards, so the band never
    // jumps to the top. Without the cleanup it would go on after the band is gone.
    y.set(withRepeat(withTiming(way, { duration: SWEEP_MS, easing: Easing.inOut(Easing.quad) }), -1, true));
    return () => cancelAnimation(y);
  }, [way, y]);
  const motion = useAnimatedStyle(() => ({ transform: [{ translateY: y.get() }] }));
  return (
    <Animated.View style={[styles.band, motion]}>
      <LinearGradient colors={['rgba(124,58,237,0)', 'rgba(124,58,237,0.35)']} style={styles.glow} />
      <View style={styles.edge} />
    </Animated.View>
  );
}

/**
 * The glow's height is what the edge leaves over, so the two always fill the band exactly.
 */
const styles = StyleSheet.create({
  frame: { position: 'absolute', pointerEvents: 'none' },
  band: { position: 'absolute', top: 0, left: BAND_INSET, right: BAND_INSET, height: BAND },
  glow: { height: BAND - BAND_EDGE },
  edge: { height: BAND_EDGE, backgroundColor: '#c4b5fd' },
});

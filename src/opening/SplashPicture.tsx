/*
 * Composes the whole start-up scene from the pieces of its neighbours and gives them one clock and
 * one set of measures. The full version draws the sky, sparks and bulbs, then the logo with its
 * impact, the loading panel and the closing ring. The reduced version keeps the same layout but
 * shows the logo already in its raised place and limits itself to fades. In both, the outermost
 * view applies `leave`, so the scene goes out as one.
 */
import { StyleSheet, View } from 'react-native';
import { mix, outCubic, seg } from '@/ui/easing';
import { PixelText } from '@/ui/pixel/pixelFont';
import { Aurora } from './Aurora';
import { BootPanel } from './BootPanel';
import { ExitRing, Garland, PixelSparks } from './GameBoot';
import { BOX, FlyingBars, flashAmount, ImpactBurst, implodeStyle, StaticBars, Wordmark } from './LogoReveal';
import { BOOT, SPLASH } from './opening';
import { type Clock, Timed } from './Timed';

export const SPLASH_GROUND = '#07070a';

interface SplashPictureProps {
  clock: Clock;
  /** The still version, for people who asked the system for less motion. */
  reduced: boolean;
  tip: string;
  /** The window's size. */
  W: number;
  H: number;
}

/** The start-up animation as it is at the clock's instant. */
export function SplashPicture({ clock, reduced, tip, W, H }: SplashPictureProps) {
  // How far the logo moves up, as a negative offset: 800 high gives -136, and from about 883 the
  // limit of 150 holds. The reduced version uses it as a fixed place.
  const lift = -Math.round(Math.min(150, 0.17 * H));
  // Leaves 28 on each side until the bar reaches 340: a window 390 wide gives 334.
  const barW = Math.min(W - 56, 340);
  const panel = { barW, left: (W - barW) / 2, top: H / 2 + 54 };
  const place = [styles.logo, { left: (W - BOX) / 2, top: (H - BOX) / 2 }];
  const leave = (t: number) => {
    'worklet';
    const [start, duration] = reduced ? BOOT.reduced.exit : BOOT.exit;
    const p = seg(t, start, duration);
    // Squaring p holds the scene back at first and drops it late: halfway through, the opacity is
    // still 0.75.
    return { opacity: 1 - p * p, transform: [{ scale: reduced ? 1 : 1 + 0.06 * p }] };
  };
  const sky = (t: number) => {
    'worklet';
    return { opacity: reduced ? 0.8 : outCubic(seg(t, 0, 520)) };
  };
  // Moves the flying bars, burst and name together, so the landing stays aligned while the logo
  // makes room for the panel.
  const rise = (t: number) => {
    'worklet';
    return { transform: [{ translateY: mix(0, lift, outCubic(seg(t, BOOT.lift[0], BOOT.lift[1]))) }] };
  };
  const backdrop = (
    <Timed clock={clock} look={sky} style={StyleSheet.absoluteFill}>
      <Aurora clock={clock} periodMs={5200} intensity={0.95} />
    </Timed>
  );

  // This component calls no hooks, so returning early is allowed. A hook added below this point
  // would break when `reduced` changes.
  if (reduced) {
    return (
      <Timed clock={clock} look={leave} style={styles.screen}>
        {backdrop}
        <View style={[place, { transform: [{ translateY: lift }] }]}>
          <StaticBars />
          <View style={styles.name}>
            <Wordmark clock={clock} start={60} each={220} stagger={0} reduced />
          </View>
        </View>
        <View style={[styles.ready, { top: panel.top }]}>
          <PixelText text="HAZIR!" px={5} color="#f5f3ff" />
        </View>
      </Timed>
    );
  }
  // The order of the children is the order of painting. The ring comes last so that it sweeps over
  // the panel and the logo too.
  return (
    <Timed clock={clock} look={leave} style={styles.screen}>
      {backdrop}
      <PixelSparks clock={clock} W={W} H={H} />
      <Garland clock={clock} W={W} />
      <Timed clock={clock} look={lightUp} style={styles.flash} />
      <Timed clock={clock} look={rise} style={place}>
        <Timed clock={clock} look={implode} style={StyleSheet.absoluteFill}>
          <StaticBars />
        </Timed>
        <ImpactBurst clock={clock} hit={SPLASH.hit} charge={CHARGE} />
        <FlyingBars clock={clock} hit={SPLASH.hit} flight={SPLASH.flight} W={W} H={H} />
        <View style={styles.name}>
          <Wordmark clock={clock} {...BOOT.letters} sweep={SWEEP} />
        </View>
      </Timed>
      <BootPanel clock={clock} {...panel} tip={tip} />
      <ExitRing clock={clock} cx={W / 2} cy={panel.top + 60} R={Math.hypot(W, H)} />
    </Timed>
  );
}

/**
 * A start and a duration. The glow begins 20 ms into the implosion and, lasting as long, ends 20
 * ms after it.
 */
const CHARGE = [SPLASH.implode[0] + 20, SPLASH.implode[1]] as const;
/**
 * The glow starts crossing the name 220 ms after the first letter begins to enter; the spread adds
 * the pace per letter.
 */
const SWEEP = { start: BOOT.letters.start + 220, ...SPLASH.sweep };

function lightUp(t: number) {
  'worklet';
  return { opacity: 0.08 * flashAmount(t, SPLASH.hit) };
}

function implode(t: number) {
  'worklet';
  return implodeStyle(seg(t, SPLASH.implode[0], SPLASH.implode[1]));
}

const styles = StyleSheet.create({
  screen: { ...StyleSheet.absoluteFill, backgroundColor: SPLASH_GROUND },
  flash: { ...StyleSheet.absoluteFill, backgroundColor: '#f5f3ff' },
  logo: { position: 'absolute', width: BOX, height: BOX },
  name: { position: 'absolute', top: BOX + 14, left: (BOX - 300) / 2, width: 300 },
  ready: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
});

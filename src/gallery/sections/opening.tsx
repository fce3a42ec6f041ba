/*
 * Shows the opening sequences as rows of stills, each a full-size screen scaled down. Still makes
 * a clock that stands at one instant and hands it to a draw function, which passes it on to the
 * picture. The poster and the usage scenes take no clock and are placed directly.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { FilmPicture } from '@/opening/film/FilmPicture';
import { StaticPoster } from '@/opening/film/StaticPoster';
import { BOOT_TIPS } from '@/opening/opening';
import { SplashPicture } from '@/opening/SplashPicture';
import type { Clock } from '@/opening/Timed';
import { BusinessScene, PersonalScene } from '@/opening/usage/WorldScenes';
import { Specimen } from '../parts';

export const title = 'Açılış';

/**
 * The pictures are laid out at this full size and shrunk afterwards, so their proportions stay
 * those of a whole screen.
 */
const W = 412;
const H = 892;
const SCALE = 0.42;

/**
 * Milliseconds into the sequence. Each doubles as a React key, so a list must not repeat one.
 */
const SPLASH_INSTANTS = [100, 350, 560, 630, 760, 1000, 1400, 2100, 2640, 2980];
const FILM_INSTANTS = [440, 790, 1200, 1650, 2150, 3000, 3420, 3800, 4600, 5180];

/** A whole screen, made small. */
const Small = ({ children }: { children: ReactNode }) => (
  <View style={styles.frame}>
    <View style={styles.screen}>{children}</View>
  </View>
);

/** One instant of a sequence. */
function Still({ at, draw }: { at: number; draw: (clock: Clock) => ReactNode }) {
  // Nothing here advances this value, which is what holds the picture still. at is only its
  // starting value; a different instant needs a new Still, which the key provides.
  const clock = useSharedValue(at);
  return (
    <Specimen name={`${at} ms`}>
      <Small>{draw(clock)}</Small>
    </Specimen>
  );
}

export default function OpeningSection() {
  // The scenes are drawn at their real size in two widths, 374 and 282, to show how they adapt to
  // a narrower column.
  return (
    <>
      <Specimen name="SplashPicture" row>
        {SPLASH_INSTANTS.map((at) => (
          <Still
            key={at}
            at={at}
            draw={(clock) => <SplashPicture clock={clock} reduced={false} tip={BOOT_TIPS[4]!} W={W} H={H} />}
          />
        ))}
      </Specimen>
      <Specimen name="SplashPicture, reduced" row>
        {[150, 500].map((at) => (
          <Still key={at} at={at} draw={(clock) => <SplashPicture clock={clock} reduced tip="" W={W} H={H} />} />
        ))}
      </Specimen>
      <Specimen name="FilmPicture" row>
        {FILM_INSTANTS.map((at) => (
          <Still key={at} at={at} draw={(clock) => <FilmPicture clock={clock} W={W} H={H} />} />
        ))}
      </Specimen>
      <Specimen name="StaticPoster">
        <Small>
          <StaticPoster onDone={() => {}} />
        </Small>
      </Specimen>
      <Specimen name="BusinessScene, PersonalScene" row>
        {[374, 282].map((width) => (
          <View key={width} style={{ width, gap: 10 }}>
            <BusinessScene />
            <PersonalScene />
          </View>
        ))}
      </Specimen>
    </>
  );
}

/**
 * A transform does not change the space a view takes up, so frame sets the reduced size itself,
 * about 173 by 375. Scaling from the top left keeps the picture in the frame's corner; from the
 * centre it would be shifted and cut off.
 */
const styles = StyleSheet.create({
  frame: { width: W * SCALE, height: H * SCALE, overflow: 'hidden' },
  screen: { width: W, height: H, transform: [{ scale: SCALE }], transformOrigin: 'top left' },
});

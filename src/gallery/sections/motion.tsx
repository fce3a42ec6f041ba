/*
 * Makes the app's motion visible: entering and leaving presets on cards, and easing functions as
 * small graphs. One button mounts and unmounts all the cards together, which is what sets their
 * animations off. Each graph runs its own frame loop and redraws through React state. A line of
 * text reports whether the app is in front and whether motion is reduced.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Animated from 'react-native-reanimated';
import * as easing from '@/ui/easing';
import { useAppActive } from '@/ui/motion';
import { motion } from '@/ui/motionTokens';
import { useReduceMotion } from '@/ui/reduceMotion';
import { colors, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { Specimen } from '../parts';

export const title = 'Hareket';

const CURVES = {
  outCubic: easing.outCubic,
  outQuart: easing.outQuart,
  inCubic: easing.inCubic,
  inOutCubic: easing.inOutCubic,
  outBack: (p: number) => easing.outBack(p),
  bell: easing.bell,
  wobble: (p: number) => easing.wobble(p),
};
/**
 * 41 points from 0 to 1 in steps of 0.025, both ends included.
 */
const STEPS = Array.from({ length: 41 }, (_, i) => i / 40);

/**
 * Name, entering, exiting. as const keeps each entry a tuple, so the three parts hold their own
 * types when taken apart.
 */
const PRESETS = [
  ['fadeIn, fadeOut', motion.fadeIn, motion.fadeOut],
  ['sheetIn, sheetOut', motion.sheetIn, motion.sheetOut],
  ['toastIn, toastOut', motion.toastIn, motion.toastOut],
  ['riseIn(190)', motion.riseIn(190), motion.fadeOut],
] as const;

export default function MotionSection() {
  const [shown, setShown] = useState(true);
  const active = useAppActive();
  const reduced = useReduceMotion();
  return (
    <>
      <Specimen name="motion">
        <Button title={shown ? 'Gizle' : 'Göster'} variant="secondary" onPress={() => setShown(!shown)} />
        <View style={styles.stage}>
          {shown &&
            PRESETS.map(([name, entering, exiting]) => (
              <Animated.View key={name} entering={entering} exiting={exiting} style={styles.card}>
                <Text style={type.body}>{name}</Text>
              </Animated.View>
            ))}
        </View>
        <Text style={type.small}>
          Uygulama {active ? 'önde' : 'arkada'}, hareket {reduced ? 'azaltılmış' : 'açık'}
        </Text>
      </Specimen>
      <Specimen name="Eğriler" row>
        {Object.entries(CURVES).map(([name, curve]) => (
          <Curve key={name} name={name} curve={curve} />
        ))}
      </Specimen>
    </>
  );
}

/** The curve as dots, and a ball that follows it once a second. */
function Curve({ name, curve }: { name: string; curve: (p: number) => number }) {
  // The timestamp of the latest frame. Callbacks of one frame share it, so the balls of all graphs
  // move in step.
  const [time, setTime] = useState(0);
  useEffect(() => {
    // frame is overwritten at each tick, so the cleanup cancels the request that is still waiting
    // and not just the first. Without that the loop would go on after unmount.
    let frame = requestAnimationFrame(function tick(now) {
      setTime(now);
      frame = requestAnimationFrame(tick);
    });
    return () => cancelAnimationFrame(frame);
  }, []);
  // A cycle lasts 1500 ms, of which seg is given the span from 0 to 1000. At a time of 2000 the
  // value passed in is 500.
  const ball = curve(easing.seg(time % 1500, 0, 1000));
  // A value of 0 sits 20 from the bottom and 1 at 70, which leaves room in the 100 high graph for
  // curves that leave that range. The ball starts from 16 because it is 10 high and a dot 2: both
  // centres then fall on 21.
  return (
    <View>
      <View style={styles.graph}>
        {STEPS.map((p) => (
          <View key={p} style={[styles.dot, { left: p * 90, bottom: 20 + curve(p) * 50 }]} />
        ))}
        <View style={[styles.ball, { bottom: 16 + ball * 50 }]} />
      </View>
      <Text style={type.caption}>{name}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  stage: { height: 250, gap: 10 },
  card: { backgroundColor: colors.surface2, borderRadius: 14, padding: 16 },
  graph: { width: 112, height: 100, backgroundColor: colors.surface, borderRadius: 8 },
  dot: { position: 'absolute', width: 2, height: 2, backgroundColor: colors.textMuted },
  ball: { position: 'absolute', right: 4, width: 10, height: 10, borderRadius: 5, backgroundColor: colors.brand },
});

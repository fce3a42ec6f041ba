/*
 * Draws the loading stage of the boot sequence: the bar, a mascot riding on its front, the
 * readout, a tip and the final ready word. The look functions are worklets that turn the clock's
 * time into a style, so movement needs no render. The percentage is the exception: usePercent
 * copies it into React state, and that state drives the digits, the status text and the mascot's
 * pose. The readout and the status sit in two nested Timed views, because each takes one look and
 * their opacities have to multiply: one brings them in, the other takes them out.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useAnimatedReaction } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { clamp01, outBack, outCubic, seg } from '@/ui/easing';
import { PemmoMascot } from '@/ui/pixel/PemmoMascot';
import { PixelText } from '@/ui/pixel/pixelFont';
import { layout, type } from '@/ui/theme';
import { LoadingBar } from './GameBoot';
import { BOOT, bootProgress, bootStatus } from './opening';
import { type Clock, Timed } from './Timed';

/** The mascot's size. */
const RUNNER = 46;
/**
 * BOOT.panel holds a start and a duration. The text begins 80 ms after the bar starts to pop in
 * and, with the same duration, also ends 80 ms after it.
 */
const ENTERS = BOOT.panel[0] + 80;

function enter(t: number) {
  'worklet';
  const p = seg(t, ENTERS, BOOT.panel[1]);
  return { opacity: p, transform: [{ translateY: 10 * (1 - outCubic(p)) }] };
}

function leaveWhenReady(t: number) {
  'worklet';
  return { opacity: 1 - clamp01(seg(t, BOOT.ready, 160)) };
}

/**
 * The word lies at top 44, over the readout, which begins at 48 (bar frame 38 plus margin 10).
 * Both looks therefore start at BOOT.ready, and the readout goes in 160 ms while this grows for
 * 380.
 */
function ready(t: number) {
  'worklet';
  const p = seg(t, BOOT.ready, 380);
  // Tripling p makes the word opaque after a third of the progress, so the overshoot of outBack is
  // seen at full strength.
  return { opacity: clamp01(3 * p), transform: [{ scale: 0.3 + 0.7 * outBack(p, 2.2) }] };
}

interface BootPanelProps {
  clock: Clock;
  barW: number;
  top: number;
  left: number;
  tip: string;
}

/** The loading bar with its running mascot, what is being loaded, and a tip. */
export function BootPanel({ clock, barW, top, left, tip }: BootPanelProps) {
  const percent = usePercent(clock);
  // The floor in usePercent keeps 99 on show until bootProgress reaches 1, so the happy pose
  // cannot come early.
  const isReady = percent === 100;
  const run = (t: number) => {
    'worklet';
    const p = bootProgress(t);
    // Hop and tilt stop at both ends, leaving the mascot level. The absolute sine gives one hop
    // about every 298 ms, and the plain sine leans it the other way on the next. Sideways, its
    // centre follows the fill: with barW 340 and p 0.5, 6 + 328 * 0.5 - 23 = 147, which puts the
    // centre at 170.
    const isRunning = p > 0 && p < 1;
    return {
      opacity: seg(t, BOOT.panel[0] + 60, 200),
      transform: [
        { translateX: 6 + (barW - 12) * p - RUNNER / 2 },
        { translateY: isRunning ? -7 * Math.abs(Math.sin(t / 95)) : 0 },
        { rotate: `${isRunning ? 6 * Math.sin(t / 95) : 0}deg` },
      ],
    };
  };
  return (
    <View style={[styles.panel, { top, left, width: barW }]}>
      <LoadingBar clock={clock} width={barW} />
      <Timed clock={clock} look={run} style={styles.runner}>
        <PemmoMascot size={RUNNER} active reduced={false} pose={isReady ? 'happy' : 'idle'} beat={isReady ? 1 : 0} />
      </Timed>
      <Timed clock={clock} look={enter}>
        <Timed clock={clock} look={leaveWhenReady} style={styles.readout}>
          <PixelText text="YÜKLENİYOR" px={2} color="#c4b5fd" />
          <PixelText text={`%${percent}`} px={3} color="#f5f3ff" />
        </Timed>
      </Timed>
      <Timed clock={clock} look={enter}>
        <Timed clock={clock} look={leaveWhenReady}>
          <Text style={styles.status}>{bootStatus(percent / 100)}</Text>
        </Timed>
      </Timed>
      <Timed clock={clock} look={enter} style={styles.tip}>
        <PixelText text="İPUCU" px={2} color="#fde68a" shadow="rgba(120,53,15,0.9)" />
        <Text style={styles.tipText}>{tip}</Text>
      </Timed>
      <Timed clock={clock} look={ready} style={styles.ready}>
        <PixelText text="HAZIR!" px={6} color="#fdf4ff" shadow="rgba(192,38,211,0.85)" />
      </Timed>
    </View>
  );
}

/** The whole percentage. Only a new one reaches the script thread. */
function usePercent(clock: Clock): number {
  // Reading the clock here gives the right number on the first render, even if the panel mounts
  // midway.
  const [percent, setPercent] = useState(() => Math.floor(100 * bootProgress(clock.get())));
  useAnimatedReaction(
    () => Math.floor(100 * bootProgress(clock.get())),
    (now, before) => {
      // This runs on the UI thread, where a React setter cannot be called directly. Many frames
      // share one floored value, and without the test each of them would schedule a call.
      if (now !== before) scheduleOnRN(setPercent, now);
    },
  );
  return percent;
}

const styles = StyleSheet.create({
  panel: { position: 'absolute' },
  runner: { position: 'absolute', top: -40, left: 0 },
  readout: { ...layout.row, marginTop: 10, justifyContent: 'space-between' },
  status: { ...type.label, fontSize: 14, marginTop: 14, textAlign: 'center', color: '#ddd6fe' },
  tip: {
    marginTop: 26,
    paddingVertical: 12,
    paddingHorizontal: 14,
    gap: 6,
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: 10,
    borderColor: 'rgba(221,214,254,0.25)',
    backgroundColor: 'rgba(20,13,44,0.6)',
  },
  tipText: { ...type.label, fontSize: 13, textAlign: 'center', color: '#f5f3ff' },
  ready: { position: 'absolute', top: 44, left: 0, right: 0, alignItems: 'center' },
});

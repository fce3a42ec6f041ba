import { LinearGradient } from 'expo-linear-gradient';
import { useState } from 'react';
import { type GestureResponderEvent, StyleSheet, Text, View } from 'react-native';
import { clamp01 } from '@/ui/easing';
import { alpha, colors, type } from '@/ui/theme';
import { haptic } from '@/ui/uiKit';
import { formatTime } from '../core/serverClock';

const STEP_S = 10;
const KNOB = 14;

export interface SeekBarProps {
  /** Seconds, as `duration`, which is 0 while unknown. */
  value: number;
  duration: number;
  disabled?: boolean;
  onSeek: (seconds: number) => void;
  /** Told when a drag begins and ends. */
  onHold?: (isHeld: boolean) => void;
  accent: string;
  /** Less room between the bar and its times. */
  compact?: boolean;
  gradient?: readonly [string, string];
  /** It lies in a view that is turned by 90 degrees. */
  isTurned?: boolean;
}

/** The phone measures touches along a turned view, a browser along the window. */
const turnsTouches = process.env.EXPO_OS === 'web';

/** Shows how far the film is. A drag chooses another place, and letting go jumps there. */
export function SeekBar({
  value,
  duration,
  disabled = false,
  onSeek,
  onHold,
  accent,
  compact,
  gradient,
  isTurned = false,
}: SeekBarProps) {
  const [width, setWidth] = useState(0);
  const [drag, setDrag] = useState<number | null>(null);
  const canSeek = !disabled && duration > 0;
  const shown = drag ?? value;
  const part = duration > 0 ? clamp01(shown / duration) : 0;

  const placeOf = ({ nativeEvent: { locationX, locationY } }: GestureResponderEvent) =>
    width > 0 ? clamp01((isTurned && turnsTouches ? locationY : locationX) / width) * duration : 0;
  const endDrag = () => {
    setDrag(null);
    onHold?.(false);
  };
  const stepBy = (seconds: number) => {
    if (canSeek) onSeek(Math.min(duration, Math.max(0, value + seconds)));
  };

  return (
    <View style={{ gap: compact ? 2 : 4 }}>
      <View
        role="slider"
        aria-label="Video konumu"
        aria-disabled={!canSeek}
        aria-valuemin={0}
        aria-valuemax={Math.round(Math.max(0, duration))}
        aria-valuenow={Math.round(shown)}
        aria-valuetext={`${formatTime(shown)} / ${duration > 0 ? formatTime(duration) : 'bilinmiyor'}`}
        accessible
        focusable={canSeek}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={({ nativeEvent }) => stepBy(nativeEvent.actionName === 'increment' ? STEP_S : -STEP_S)}
        onKeyDown={({ nativeEvent: { key } }) => {
          if (key === 'ArrowRight') stepBy(STEP_S);
          if (key === 'ArrowLeft') stepBy(-STEP_S);
        }}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        onStartShouldSetResponder={() => canSeek}
        onMoveShouldSetResponder={() => canSeek}
        // A list or a swipe of the page may not take a drag that has begun.
        onResponderTerminationRequest={() => false}
        onResponderGrant={(event) => {
          haptic.select();
          onHold?.(true);
          setDrag(placeOf(event));
          // On a phone this keeps the scroll view around it from taking the finger.
          return true;
        }}
        onResponderMove={(event) => setDrag(placeOf(event))}
        onResponderRelease={(event) => {
          endDrag();
          onSeek(placeOf(event));
        }}
        onResponderTerminate={endDrag}
        style={styles.touch}
      >
        <View style={styles.track}>
          <View
            style={[styles.fill, { width: `${part * 100}%`, backgroundColor: disabled ? colors.textSubtle : accent }]}
          >
            {gradient && !disabled && (
              <LinearGradient
                colors={gradient}
                start={{ x: 0, y: 0 }}
                end={{ x: 1, y: 0 }}
                style={StyleSheet.absoluteFill}
              />
            )}
          </View>
        </View>
        {canSeek && (
          <View
            style={[
              styles.knob,
              { left: part * width - KNOB / 2, backgroundColor: gradient ? colors.white : accent },
              drag !== null && styles.held,
            ]}
          />
        )}
      </View>
      <View style={styles.times}>
        <Text style={styles.time}>{formatTime(shown)}</Text>
        <Text style={styles.time}>{duration > 0 ? formatTime(duration) : '--:--'}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  touch: { height: 28, justifyContent: 'center', userSelect: 'none', cursor: 'pointer' },
  // Touches go to the area around them, so that their place is measured from its edge.
  track: {
    height: 4,
    borderRadius: 2,
    overflow: 'hidden',
    backgroundColor: alpha(colors.white, 0.18),
    pointerEvents: 'none',
  },
  fill: { height: '100%' },
  knob: { position: 'absolute', width: KNOB, height: KNOB, borderRadius: KNOB / 2, pointerEvents: 'none' },
  held: { transform: [{ scale: 1.3 }] },
  times: { flexDirection: 'row', justifyContent: 'space-between' },
  time: { ...type.caption, color: colors.textMuted, fontVariant: ['tabular-nums'] },
});

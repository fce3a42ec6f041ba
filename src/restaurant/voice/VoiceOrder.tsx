/*
 * Draws a round or square button that records a spoken order and hands the answer to the caller.
 * The first tap starts the recorder and the second stops it; while the phase is "thinking" the
 * button is disabled. The recorder hook owns the phase, and icon, colours, label and hint are
 * derived from it at render. The order button supplies the upload call and the texts, and options
 * that the button does not draw with go on to the hook.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { VoiceOrderAnswer } from '@/api/records/restaurant';
import { Mic } from '@/ui/icons';
import { offScriptThread } from '@/ui/kit/animatedDriver';
import { useReduceMotion } from '@/ui/reduceMotion';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { type SpeechRecorderOptions, useSpeechRecorder } from '@/voice/speechRecorder';

/**
 * One way, out or back, so a full beat takes 1800 ms.
 */
const PULSE_MS = 900;

interface Look {
  /**
   * Tints the idle circle and colours its icon. A solid button has its own fill and white ink
   * instead.
   */
  accent: string;
  /** Width and height. */
  size?: number;
  /** A filled square in place of a tinted circle. */
  solid?: boolean;
}

interface VoiceButtonProps<Answer> extends Look, SpeechRecorderOptions<Answer> {
  label: string;
  stopLabel: string;
  a11yHint: string;
}

/** Records at the first tap, and sends at the second. */
function VoiceButton<Answer>({
  label,
  stopLabel,
  a11yHint,
  accent,
  size = 52,
  solid = false,
  ...options
}: VoiceButtonProps<Answer>) {
  const { phase, isHeld, start, stop } = useSpeechRecorder(options);
  const listening = phase === 'listening';
  const ink = solid ? colors.white : accent;
  // Half the size makes a circle, 26 for the default 52; the solid shape keeps a corner of 20 at
  // any size.
  const shape = { width: size, height: size, borderRadius: solid ? 20 : size / 2 };
  const idle = solid ? styles.solid : { backgroundColor: alpha(accent, 0.18), borderColor: alpha(accent, 0.6) };
  return (
    <View>
      <PlainButton
        aria-label={listening ? stopLabel : label}
        accessibilityHint={a11yHint}
        aria-busy={phase === 'thinking'}
        disabled={phase === 'thinking'}
        onPress={() => void (listening ? stop() : start())}
        style={[styles.button, shape, listening ? styles.listening : idle]}
      >
        {phase === 'idle' && <Mic size={(solid ? 0.38 : 0.42) * size} color={ink} />}
        {listening && <View style={[styles.stop, { width: 0.35 * size, height: 0.35 * size }]} />}
        {phase === 'thinking' && <Wheel color={ink} />}
      </PlainButton>
      {listening && (
        <>
          {!isHeld && <Pulse shape={shape} />}
          <View style={[styles.hint, { bottom: size + space.sm }]}>
            <Text accessibilityLiveRegion="polite" style={styles.hintText}>
              {isHeld ? 'Kayıt yarıda kesildi. Söylediklerinizi eklemek için dokunun' : 'Dinliyorum… bitince dokunun'}
            </Text>
          </View>
        </>
      )}
    </View>
  );
}

/** A ring that grows and fades over the button. */
function Pulse({ shape }: { shape: object }) {
  const reduced = useReduceMotion();
  // The state initialiser keeps one value across renders. The effect depends on it, so a new value
  // at each render would restart the loop.
  const [beat] = useState(() => new Animated.Value(0));
  useEffect(() => {
    // With reduced motion from the start the beat stays at 0, which leaves a still ring at opacity
    // 0.55 and scale 1.
    if (reduced) return;
    const move = (toValue: number) =>
      Animated.timing(beat, {
        toValue,
        duration: PULSE_MS,
        easing: Easing.inOut(Easing.quad),
        useNativeDriver: offScriptThread,
      });
    // Going back to 0 lets the loop repeat without a jump.
    const loop = Animated.loop(Animated.sequence([move(1), move(0)]));
    loop.start();
    return () => loop.stop();
  }, [beat, reduced]);
  const motion = {
    opacity: beat.interpolate({ inputRange: [0, 1], outputRange: [0.55, 0.1] }),
    transform: [{ scale: beat.interpolate({ inputRange: [0, 1], outputRange: [1, 1.35] }) }],
  };
  return <Animated.View style={[styles.ring, shape, motion]} />;
}

interface VoiceOrderButtonProps extends Look {
  branch: number | null;
  onResult(answer: VoiceOrderAnswer): void;
}

/** Takes an order by ear. */
export const VoiceOrderButton = ({ branch, ...button }: VoiceOrderButtonProps) => (
  <VoiceButton
    {...button}
    upload={(audio) => getApi().waiterVoice(audio, branch)}
    maxS={25}
    errorTitle="Sesli sipariş"
    label="Sesli sipariş"
    stopLabel="Kaydı bitir ve sepete ekle"
    a11yHint="Siparişi söyleyin; ürünler sepete eklenir, mutfağa siz gönderirsiniz"
    shortHint="Mikrofona dokunun, siparişi söyleyin, bitince tekrar dokunun."
  />
);

/**
 * The ring and the hint are drawn after the button and may lie over it or its neighbours. Their
 * pointerEvents of "none" let the tap that ends the recording through.
 */
const styles = StyleSheet.create({
  button: { ...layout.centred, borderWidth: 1 },
  solid: { backgroundColor: '#7c3aed', borderColor: 'rgba(255,255,255,0.25)' },
  listening: { backgroundColor: colors.danger, borderColor: colors.danger },
  stop: { borderRadius: 4, backgroundColor: colors.white },
  ring: { position: 'absolute', borderWidth: 3, borderColor: colors.danger, pointerEvents: 'none' },
  hint: {
    position: 'absolute',
    left: 0,
    width: 220,
    padding: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.borderStrong,
    backgroundColor: colors.surface3,
    pointerEvents: 'none',
  },
  hintText: { ...type.small, color: colors.text },
});

import { StyleSheet, Text, View } from 'react-native';
import Animated, { type CSSAnimationKeyframes } from 'react-native-reanimated';
import type { KioAction, KioMessage } from '@/api/records/assistant';
import { panelAddress } from '@/api/serverNames';
import { useSession } from '@/api/sessionStore';
import { openAddress } from '@/platform/links';
import { toast } from '@/services/toastStore';
import { Download, Sparkles } from '@/ui/icons';
import { useReduceMotion } from '@/ui/reduceMotion';
import { alpha, colors, layout, radius, textOn, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { KIO_COLOR } from './kioChat';

interface KioBubbleProps {
  message: KioMessage;
  accent: string;
}

export function KioBubble({ message: { sender, text, actions }, accent }: KioBubbleProps) {
  const mine = sender === 'user';
  return (
    <View style={[styles.line, mine && styles.ownLine]}>
      {!mine && <KioFace />}
      <View style={[styles.bubble, mine ? [styles.own, { backgroundColor: accent }] : styles.answer]}>
        <Text selectable style={[type.body, mine && { color: textOn(accent) }]}>
          {text}
        </Text>
        {actions.map((action, index) => (
          <ActionButton key={index} {...action} />
        ))}
      </View>
    </View>
  );
}

function ActionButton({ url, label }: KioAction) {
  const open = async () => {
    const { demo, server } = useSession.getState();
    const address = panelAddress(demo ? '' : server, url);
    try {
      if (!address) throw new Error('No address that may be opened');
      await openAddress(address);
    } catch {
      toast.error('Bağlantı açılamadı');
    }
  };
  return (
    <PlainButton onPress={open} style={styles.action} fade={0.8}>
      <Download size={17} color={colors.white} />
      <Text style={styles.actionLabel}>{label}</Text>
    </PlainButton>
  );
}

const KioFace = () => (
  <View style={styles.face}>
    <Sparkles size={15} color={colors.white} />
  </View>
);

const BEAT_MS = 380;
const DOT_DELAY_MS = 180;
const glow: CSSAnimationKeyframes = { from: { opacity: 0.25 }, to: { opacity: 1 } };

/** Shown while the assistant is writing. */
export function Thinking() {
  const reduced = useReduceMotion();
  return (
    <View role="status" accessibilityLiveRegion="polite" aria-label="Kio düşünüyor" style={styles.line}>
      <KioFace />
      <View style={[styles.bubble, styles.answer, styles.dots]}>
        {[0, 1, 2].map((place) => (
          <Animated.View
            key={place}
            style={[
              styles.dot,
              !reduced && {
                opacity: 0.25,
                animationName: glow,
                animationDuration: BEAT_MS,
                animationDelay: place * DOT_DELAY_MS,
                animationDirection: 'alternate',
                animationIterationCount: 'infinite',
              },
            ]}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'flex-end', gap: 8 },
  ownLine: { justifyContent: 'flex-end' },
  face: { ...layout.centred, width: 28, height: 28, borderRadius: 14, backgroundColor: KIO_COLOR },
  bubble: { maxWidth: '82%', gap: 10, paddingHorizontal: 14, paddingVertical: 10, borderRadius: radius.lg },
  own: { borderBottomRightRadius: radius.xs },
  answer: { borderBottomLeftRadius: radius.xs, backgroundColor: colors.surface2 },
  action: {
    ...layout.row,
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 14,
    paddingVertical: 9,
    borderRadius: radius.md,
    backgroundColor: alpha(KIO_COLOR, 0.85),
  },
  actionLabel: { ...type.bodyStrong, flexShrink: 1, color: colors.white },
  dots: { flexDirection: 'row', gap: 5, paddingVertical: 15 },
  dot: { width: 7, height: 7, borderRadius: 3.5, backgroundColor: colors.textMuted },
});

import { LinearGradient } from 'expo-linear-gradient';
import { useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { keyPress } from '@/platform/keyPress';
import { ChevronLeft } from '@/ui/icons';
import { layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { Sweep } from './ornaments';
import { ON } from './palette';

const VIOLET = ['#a78bfa', '#7c3aed', '#a21caf'] as const;
const VIOLET_STOPS = [0, 0.55, 1] as const;

interface GlowButtonProps {
  title: string;
  onPress: () => void;
  colors?: readonly [string, string, ...string[]];
  loading?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  /** Read out in place of the title. */
  label?: string;
}

/** The main button of a signed-out page. */
export function GlowButton({ title, onPress, colors, loading, disabled, style, label = title }: GlowButtonProps) {
  const [width, setWidth] = useState(0);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={Boolean(loading)}
      disabled={Boolean(disabled || loading)}
      onPress={onPress}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={({ pressed }) => [styles.glow, disabled && styles.disabled, pressed && styles.pressed, style]}
    >
      <LinearGradient
        colors={colors ?? VIOLET}
        locations={colors ? undefined : VIOLET_STOPS}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={StyleSheet.absoluteFill}
      />
      <View style={styles.edge} />
      {width > 0 && !loading && <Sweep width={width} />}
      {loading ? <Wheel color="#ffffff" /> : <Text style={styles.glowTitle}>{title}</Text>}
    </Pressable>
  );
}

/** The second choice below a `GlowButton`. */
export function GhostButton({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <PlainButton onPress={onPress} style={styles.ghost}>
      <Text style={styles.ghostTitle}>{title}</Text>
    </PlainButton>
  );
}

export function BackChevron({ onPress }: { onPress: () => void }) {
  return (
    <PlainButton accessibilityLabel="Geri" hitSlop={6} onPress={onPress} style={styles.back} fade={0.6}>
      <ChevronLeft size={24} color={ON.text} />
    </PlainButton>
  );
}

interface TextLinkProps {
  title: string;
  onPress: () => void;
  style: StyleProp<TextStyle>;
  hitSlop?: number;
}

/** A text link. */
export function TextLink({ title, onPress, style, hitSlop = 12 }: TextLinkProps) {
  return (
    <Pressable accessibilityRole="link" hitSlop={hitSlop} onPress={onPress} {...keyPress('Enter', onPress)}>
      <Text style={style}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  glow: {
    ...layout.centred,
    minHeight: 54,
    borderRadius: 16,
    overflow: 'hidden',
    boxShadow: '0 10px 28px rgba(124,58,237,0.42)',
  },
  disabled: { opacity: 0.55 },
  pressed: { transform: [{ scale: 0.98 }] },
  edge: { position: 'absolute', left: 0, right: 0, top: 0, height: 1, backgroundColor: 'rgba(255,255,255,0.3)' },
  glowTitle: { color: '#ffffff', fontSize: 16, fontWeight: '600', textAlign: 'center' },
  back: { ...layout.centred, width: 44, height: 44, marginLeft: -12 },
  ghost: { ...layout.centred, minHeight: 44, borderRadius: 14 },
  ghostTitle: { color: ON.soft, fontSize: 14, fontWeight: '500', textAlign: 'center' },
});

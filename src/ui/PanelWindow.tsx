import type { ReactNode } from 'react';
import { Modal, Pressable, StyleSheet, type ViewProps } from 'react-native';
import Animated, { type AnimatedProps } from 'react-native-reanimated';
import { tabLeaves } from '@/platform/dialog';
import { TapShield } from './TapShield';
import { colors, radius } from './theme';

/** The look of every panel at the bottom edge. */
export const panelFrame = {
  backgroundColor: colors.surface,
  borderTopLeftRadius: radius.xl,
  borderTopRightRadius: radius.xl,
  borderTopWidth: 1,
  borderTopColor: colors.border,
} as const;

/** The same, at its place in the window. */
export const bottomPanel = { ...panelFrame, position: 'absolute', left: 0, right: 0, bottom: 0 } as const;

interface PanelWindowProps {
  /** Read aloud when the window opens. */
  label: string;
  /** Runs with the back button; null while there is no way out. */
  onClose: (() => void) | null;
  /** Changes when another panel takes the place of the first. */
  panel?: string | number;
  children: ReactNode;
}

const stay = () => {};

/** The window over the app in which a panel rises. */
export function PanelWindow({ label, onClose, panel, children }: PanelWindowProps) {
  return (
    <Modal
      {...tabLeaves}
      aria-label={label}
      transparent
      animationType="none"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onClose ?? stay}
    >
      {children}
      <TapShield key={panel} />
    </Modal>
  );
}

interface BackdropProps extends AnimatedProps<ViewProps> {
  /** Null while there is no way out. */
  onPress: (() => void) | null;
}

/** Dims what lies beneath a panel. */
export function Backdrop({ onPress, style, ...motion }: BackdropProps) {
  return (
    <Animated.View {...motion} style={[styles.backdrop, style]}>
      {onPress && <Pressable onPress={onPress} role="button" aria-label="Kapat" style={StyleSheet.absoluteFill} />}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: colors.overlay },
});

import type { ReactNode } from 'react';
import { Modal, StyleSheet, type ViewProps } from 'react-native';
import Animated, { type AnimatedProps } from 'react-native-reanimated';
import { tabLeaves } from '@/platform/dialog';
import { useIsInFront } from '@/services/screenInFront';
import { PlainButton } from './kit/PlainButton';
import { TapShield } from './TapShield';
import { PanelToast } from './ToastLayer';
import { colors, radius } from './theme';

/** The frame of all bottom panels. */
export const panelFrame = {
  backgroundColor: colors.surface,
  borderTopLeftRadius: radius.xl,
  borderTopRightRadius: radius.xl,
  borderTopWidth: 1,
  borderTopColor: colors.border,
} as const;

/** The frame, positioned at the bottom of the window. */
export const bottomPanel = { ...panelFrame, position: 'absolute', left: 0, right: 0, bottom: 0 } as const;

interface PanelWindowProps {
  /** Name for screen readers. */
  label: string;
  /** Called by the back button. Null if the panel cannot be closed. */
  onClose: (() => void) | null;
  /** Change it when another panel replaces the first. */
  panel?: string | number;
  children: ReactNode;
}

const stay = () => {};

/** The modal window of a bottom panel. What opens over the panel's screen, like a call, is not covered by it. */
export function PanelWindow({ label, onClose, panel, children }: PanelWindowProps) {
  return (
    <Modal
      {...tabLeaves}
      aria-label={label}
      visible={useIsInFront(panel)}
      transparent
      animationType="none"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onClose ?? stay}
    >
      {children}
      <PanelToast />
      <TapShield key={panel} />
    </Modal>
  );
}

interface BackdropProps extends AnimatedProps<ViewProps> {
  /** Null if the panel cannot be closed. */
  onPress: (() => void) | null;
  /** For screen readers. */
  label?: string;
}

/** The dimmed area behind a panel. */
export function Backdrop({ onPress, label = 'Kapat', style, ...motion }: BackdropProps) {
  return (
    <Animated.View {...motion} style={[styles.backdrop, style]}>
      {onPress && <PlainButton onPress={onPress} aria-label={label} style={StyleSheet.absoluteFill} />}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: colors.overlay },
});

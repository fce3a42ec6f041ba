import { type ReactNode, useEffect, useRef, useState } from 'react';
import { AccessibilityInfo, StyleSheet, Text, useWindowDimensions, View, type ViewInstance } from 'react-native';
import Animated, { interpolate, useAnimatedStyle } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCoversSiblings } from '@/platform/dialog';
import { dragClosesKeyboard, useKeyboardMotion } from '@/platform/keyboard';
import { PanelScroll } from '@/platform/keyboardScroll';
import { useBackOverlay } from '@/services/backNavigation';
import { GrabHandle } from '@/ui/GrabHandle';
import { X } from '@/ui/icons';
import { motion } from '@/ui/motionTokens';
import { Backdrop, panelFrame } from '@/ui/PanelWindow';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';

/** Least distance to the status bar. */
const TOP_SPACE = 24;
const CONTENT_MAX = 560;
const CLOSED_SPACE = 12;
const OPEN_SPACE = 10;

interface SheetContent {
  onClose: () => void;
  title?: string;
  subtitle?: string;
  /** Fixed content between header and scroll area. */
  sticky?: ReactNode;
  /** Fixed content below the scroll area. */
  footer?: ReactNode;
  /** The content is a list that scrolls by itself. */
  list?: boolean;
  children?: ReactNode;
}

interface SheetProps extends SheetContent {
  visible: boolean;
  /** Names the content. When other content takes its place, the second tap of a double tap presses nothing there. */
  panel?: string;
}

/**
 * A bottom sheet inside its screen; draw it last. Backdrop, close button and back button call `onClose`, and the
 * screen then sets `visible` to false.
 */
export function Sheet({ visible, panel, ...content }: SheetProps) {
  const layer = useRef<ViewInstance>(null);
  const [hasOpened, setHasOpened] = useState(visible);
  if (visible && !hasOpened) setHasOpened(true);
  useBackOverlay(visible, content.onClose);
  useCoversSiblings(layer, visible);
  return (
    <View ref={layer} style={styles.layer}>
      {visible && <SheetBody {...content} />}
      {/* Catches the second tap of a double tap that has opened or closed the panel. */}
      {hasOpened && <TapShield key={visible ? `open ${panel}` : 'closed'} />}
    </View>
  );
}

function SheetBody({ onClose, title, subtitle, sticky, footer, list, children }: SheetContent) {
  // A phone's screen reader announces new windows by itself, but this panel is none.
  useEffect(() => {
    if (title) AccessibilityInfo.announceForAccessibility(title);
  }, [title]);
  const keyboard = useKeyboardMotion();
  const insets = useSafeAreaInsets();
  const room = useWindowDimensions().height - insets.top - TOP_SPACE;
  const closedSpace = insets.bottom + CLOSED_SPACE;

  const lift = useAnimatedStyle(() => ({ paddingBottom: keyboard.height.value }));
  const size = useAnimatedStyle(() => ({
    maxHeight: room - keyboard.height.value,
    paddingBottom: interpolate(keyboard.progress.value, [0, 1], [closedSpace, OPEN_SPACE]),
  }));

  return (
    <>
      <Backdrop onPress={onClose} entering={motion.fadeIn} exiting={motion.fadeOut} />
      <Animated.View entering={motion.sheetIn} exiting={motion.sheetOut} style={[styles.lift, lift]}>
        <Animated.View role="dialog" aria-label={title ?? 'Panel'} style={[styles.panel, size]}>
          <GrabHandle />
          {title ? (
            <View style={styles.head}>
              <View style={layout.fill}>
                <Text role="heading" numberOfLines={2} style={type.heading}>
                  {title}
                </Text>
                {subtitle ? <Text style={type.small}>{subtitle}</Text> : null}
              </View>
              <PlainButton accessibilityLabel="Kapat" hitSlop={11} onPress={onClose}>
                <X size={22} color={colors.textMuted} />
              </PlainButton>
            </View>
          ) : null}
          {sticky}
          {list ? (
            <View style={styles.list}>{children}</View>
          ) : (
            <PanelScroll
              style={styles.scroll}
              contentContainerStyle={styles.content}
              keyboardDismissMode={dragClosesKeyboard}
              nestedScrollEnabled
            >
              {children}
            </PanelScroll>
          )}
          {footer}
        </Animated.View>
      </Animated.View>
    </>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, zIndex: 20, pointerEvents: 'box-none' },
  lift: { ...StyleSheet.absoluteFill, justifyContent: 'flex-end', pointerEvents: 'box-none' },
  panel: { ...panelFrame, paddingTop: space.sm },
  head: { ...layout.row, gap: space.md, paddingHorizontal: space.lg, paddingBottom: space.md },
  scroll: { flexGrow: 0, flexShrink: 1, maxHeight: CONTENT_MAX },
  list: { height: CONTENT_MAX, flexShrink: 1 },
  content: { paddingHorizontal: space.lg, paddingBottom: space.sm },
});

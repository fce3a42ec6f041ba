import { type ReactNode, useEffect, useState } from 'react';
import { type DimensionValue, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useReducedMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { KeyboardRoom } from '@/platform/keyboard';
import { GrabHandle } from './GrabHandle';
import { FootBar } from './kit/FootBar';
import { duration, timing } from './motionTokens';
import { Backdrop, PanelWindow, panelFrame } from './PanelWindow';
import { TapShield } from './TapShield';
import { layout, type } from './theme';
import { useDragAway } from './useDragAway';

/** Distance in points of the opening and closing movement. */
const RISE = 28;
const CLOSING_DISTANCE = 110;

export interface SheetProps {
  open: boolean;
  /** The user asks to close; the owner then sets `open` to false. */
  onClose: () => void;
  title?: string;
  subtitle?: string | null;
  right?: ReactNode;
  children?: ReactNode;
  maxHeight?: DimensionValue;
  contentStyle?: StyleProp<ViewStyle>;
}

/** A panel at the bottom edge that can be dragged away by its handle and head. */
export function Sheet({
  open,
  onClose,
  title,
  subtitle,
  right,
  children,
  maxHeight = '88%',
  contentStyle,
}: SheetProps) {
  const reduced = useReducedMotion();
  const [mounted, setMounted] = useState(open);
  const y = useSharedValue(RISE);
  const fade = useSharedValue(0);
  const [hasOpened, setHasOpened] = useState(open);
  if (open && !mounted) setMounted(true);
  if (open && !hasOpened) setHasOpened(true);

  useEffect(() => {
    if (!mounted) return;
    if (open) {
      fade.set(withTiming(1, timing.enter));
      y.set(withTiming(0, { ...timing.enter, duration: duration.sheet }));
      return;
    }
    y.set(withTiming(y.get() + RISE, timing.exit));
    fade.set(
      withTiming(0, timing.exit, (ended) => {
        'worklet';
        if (ended) scheduleOnRN(setMounted, false);
      }),
    );
  }, [open, mounted, reduced]);

  const drag = useDragAway({ y, closingDistance: CLOSING_DISTANCE, onClose });
  const dim = useAnimatedStyle(() => ({ opacity: fade.get() }));
  const place = useAnimatedStyle(() => ({ opacity: fade.get(), transform: [{ translateY: y.get() }] }));

  // The second tap on a button that closes the panel must not press what lies beneath it.
  if (!mounted) return hasOpened ? <TapShield /> : null;
  return (
    <PanelWindow label={title ?? 'Panel'} panel={String(open)} onClose={onClose}>
      <GestureHandlerRootView style={layout.fill}>
        <Backdrop onPress={onClose} style={dim} />
        <KeyboardRoom pointerEvents="box-none" style={styles.room}>
          <Animated.View style={[styles.panel, { maxHeight }, place]}>
            <GestureDetector gesture={drag}>
              <View style={styles.grabArea}>
                <GrabHandle />
                {title ? (
                  <View style={styles.head}>
                    <View style={layout.fill}>
                      <Text role="heading" style={type.heading}>
                        {title}
                      </Text>
                      {subtitle ? <Text style={styles.subtitle}>{subtitle}</Text> : null}
                    </View>
                    {right}
                  </View>
                ) : null}
              </View>
            </GestureDetector>
            <View style={[styles.content, contentStyle]}>{children}</View>
            <FootBar room={10} />
          </Animated.View>
        </KeyboardRoom>
      </GestureHandlerRootView>
    </PanelWindow>
  );
}

const styles = StyleSheet.create({
  room: { justifyContent: 'flex-end' },
  panel: { ...panelFrame, overflow: 'hidden' },
  grabArea: { paddingTop: 8, paddingBottom: 4 },
  head: { ...layout.row, gap: 8, paddingHorizontal: 20, paddingBottom: 8 },
  subtitle: { ...type.small, marginTop: 2 },
  content: { flexShrink: 1 },
});

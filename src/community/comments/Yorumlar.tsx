/*
 * Draws a bottom sheet with the comments of the post named in the route. One shared value, `y`,
 * holds the vertical offset: the drag gesture is handed it and the panel's animated style reads
 * it. The backdrop, the close button and a finished drag all end in `closeOnce`, which ignores a
 * second call within 600 ms, while the body gets its own way back through `onGone`. Only the body
 * waits behind the community gate, so the header stays usable while the wheel turns.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardRoom, useKeyboardMotion } from '@/platform/keyboard';
import { useBackFromHere } from '@/services/backNavigation';
import { GrabHandle } from '@/ui/GrabHandle';
import { X } from '@/ui/icons';
import { motion, timing } from '@/ui/motionTokens';
import { Backdrop, panelFrame } from '@/ui/PanelWindow';
import { colors, layout, type } from '@/ui/theme';
import { IconButton, LoadingWheel } from '@/ui/uiKit';
import { useDragAway } from '@/ui/useDragAway';
import { CommunityGate } from '../core/communityGate';
import { CommentsBody } from './CommentsBody';
import { closeOnce } from './closeOnce';

/** Part of the window's height. */
const HEIGHT = 0.78;
const CLOSING_DISTANCE = 120;
/**
 * Stays below the content even when the inset is zero or the keyboard is fully open.
 */
const BOTTOM_SPACE = 6;

/** The comments of a post, in a sheet over the screen that opened it. */
export default function Yorumlar() {
  // Route parameters are text, while drafts and requests take the post's id as a number.
  const id = Number(useLocalSearchParams<{ id: string }>().id);
  const { height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const goBack = useBackFromHere();
  const y = useSharedValue(0);
  const drag = useDragAway({
    y,
    closingDistance: CLOSING_DISTANCE,
    onClose() {
      // `closeOnce` does not tell whether it led away, so the panel is sent back to 0 in either
      // case and does not stay where the finger left it.
      closeOnce();
      // Whoever has written something is asked first.
      y.set(withTiming(0, timing.settle));
    },
  });
  const keyboard = useKeyboardMotion();
  // With a bottom inset of 34 the padding is 40 at progress 0, 23 at 0.5 and 6 at 1.
  const place = useAnimatedStyle(() => ({
    transform: [{ translateY: y.get() }],
    // The open keyboard covers the phone's own bar.
    paddingBottom: BOTTOM_SPACE + (1 - keyboard.progress.get()) * bottom,
  }));

  // The outer animated view has the entrance and the height, the inner one the drag offset, so the
  // two never compete for one view's style. In a window 800 high the sheet is 624.
  return (
    <View style={layout.fill}>
      <Backdrop label="Yorumları kapat" onPress={closeOnce} entering={motion.fadeIn} />
      <KeyboardRoom pointerEvents="box-none" style={[styles.room, { paddingTop: top }]}>
        <Animated.View entering={motion.sheetIn} style={[styles.sheet, { height: Math.round(height * HEIGHT) }]}>
          <Animated.View role="dialog" aria-modal aria-label="Yorumlar" style={[styles.panel, place]}>
            <GestureDetector gesture={drag}>
              <View style={styles.grabArea}>
                <GrabHandle />
                <Text role="heading" style={styles.title}>
                  Yorumlar
                </Text>
                <IconButton label="Kapat" onPress={closeOnce} style={styles.close}>
                  <X size={20} color={colors.textMuted} />
                </IconButton>
              </View>
            </GestureDetector>
            <CommunityGate loading={<LoadingWheel />}>
              <CommentsBody postId={id} onGone={goBack} />
            </CommunityGate>
          </Animated.View>
        </Animated.View>
      </KeyboardRoom>
    </View>
  );
}

/**
 * The close button is positioned absolutely and takes no width from the title. The title's padding
 * of 56 on both sides keeps it centred and clear of the button.
 */
const styles = StyleSheet.create({
  room: { justifyContent: 'flex-end' },
  // With an open keyboard there is less room.
  sheet: { flexShrink: 1, width: '100%', maxWidth: 680, alignSelf: 'center' },
  panel: { ...panelFrame, flex: 1, overflow: 'hidden' },
  grabArea: {
    paddingTop: 8,
    paddingBottom: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  title: { ...type.heading, textAlign: 'center', paddingHorizontal: 56 },
  close: { position: 'absolute', right: 8, top: 8 },
});

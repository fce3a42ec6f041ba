/*
 * Shows the report form as a sheet that can be dragged away, one step at a time. The state lives
 * in useReport; head, body and foot receive the same report object, and the message picker takes
 * the body's place while it is open. Every way out goes through safeBack: the backdrop, the drag,
 * the back button on the first step, and the closed flag of the state. Leaving is blocked during
 * sending and questioned while there is unsaved input.
 */
import { useLocalSearchParams, usePreventRemove } from 'expo-router';
import { use, useEffect, useEffectEvent } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { interpolate, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardRoom, useKeyboardMotion } from '@/platform/keyboard';
import { PanelScroll } from '@/platform/keyboardScroll';
import { safeBack } from '@/services/backNavigation';
import { pushOverlay } from '@/services/overlayStack';
import { ScreenInFront } from '@/services/screenInFront';
import { motion, timing } from '@/ui/motionTokens';
import { Backdrop, panelFrame } from '@/ui/PanelWindow';
import { TapShield } from '@/ui/TapShield';
import { layout, space } from '@/ui/theme';
import { useDragAway } from '@/ui/useDragAway';
import { useLeaveGuard } from '@/ui/useLeaveGuard';
import { targetFromParams } from '../core/reportTarget';
import { MessagePicker } from './MessagePicker';
import { TargetLine } from './parts';
import { ReportBody } from './ReportBody';
import { ReportFoot } from './ReportFoot';
import { ReportHead } from './ReportHead';
import { isDirty } from './reportState';
import { useReport } from './useReport';

/**
 * The share of the window that the sheet may fill: 736 of 800 points. The message picker asks for
 * this full height, other steps only for what they need.
 */
const MOST_OF_WINDOW = 0.92;
const CLOSING_DISTANCE = 120;
const BOTTOM_SPACE = 12;

/** Reports somebody or something to the product's team, in a sheet over the screen that asked for it. */
export default function Bildir() {
  const target = targetFromParams(useLocalSearchParams());
  const report = useReport(target);
  const { state, dispatch, problem } = report;
  const { height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const keyboard = useKeyboardMotion();

  // Closing from the state takes effect after the render in which closed is set. That render also
  // turns the leave guard off, so nobody is asked about a report that is finished.
  useEffect(() => {
    if (state.closed) safeBack();
  }, [state.closed]);

  const isSending = state.step === 'sending';
  // What is on its way can no longer be thrown away.
  usePreventRemove(isSending, () => {});
  useLeaveGuard(isDirty(state) && !isSending && !state.closed, DISCARD);
  const close = () => {
    if (!isSending) safeBack();
  };
  useEveryBack(() => {
    if (state.step === 'category') close();
    else dispatch({ type: 'back' });
  });

  const y = useSharedValue(0);
  // The sheet slides back to 0 after each attempt to close, because the screen may remain: close
  // does nothing during sending, and the leave guard may hold it back. Without this it would stay
  // where the finger left it.
  const drag = useDragAway({
    y,
    closingDistance: CLOSING_DISTANCE,
    onClose() {
      close();
      y.set(withTiming(0, timing.settle));
    },
  });
  // With a bottom inset of 34, the padding is 46 while the keyboard is closed, 29 halfway and 12
  // when it is open.
  const place = useAnimatedStyle(() => ({
    transform: [{ translateY: y.get() }],
    // The open keyboard covers the phone's own bar.
    paddingBottom: BOTTOM_SPACE + interpolate(keyboard.progress.get(), [0, 1], [bottom, 0]),
  }));

  // Without a target there are no messages to pick from, so the picker flag alone is not enough.
  const picks = state.picker && target !== null;
  return (
    <View style={layout.fill}>
      <Backdrop onPress={close} entering={motion.fadeIn} />
      <KeyboardRoom pointerEvents="box-none" style={[styles.room, { paddingTop: top }]}>
        <Animated.View entering={motion.sheetIn} style={[styles.sheet, { maxHeight: height * MOST_OF_WINDOW }]}>
          <Animated.View role="dialog" aria-modal aria-label="Bildir" style={[styles.panel, place]}>
            <GestureDetector gesture={drag}>
              <ReportHead report={report} onClose={close} />
            </GestureDetector>
            {target && !problem && state.step !== 'done' && !picks && <TargetLine target={target} />}
            {picks ? (
              <View style={[styles.list, { height: height * MOST_OF_WINDOW }]}>
                <MessagePicker state={state} dispatch={dispatch} target={target} />
              </View>
            ) : (
              // Each step begins at its top.
              <PanelScroll key={state.step} style={styles.scroll} contentContainerStyle={styles.content}>
                <ReportBody report={report} target={target} />
              </PanelScroll>
            )}
            <ReportFoot report={report} />
          </Animated.View>
        </Animated.View>
      </KeyboardRoom>
      {/* The second tap on "Devam" must not press "Gönder". */}
      <TapShield key={`${state.step} ${state.picker}`} />
    </View>
  );
}

const DISCARD = {
  title: 'Bildirim gönderilmedi',
  message: 'Yazdıklarınız ve eklediğiniz kanıtlar silinir. Vazgeçmek istiyor musunuz?',
  leave: 'Vazgeç ve kapat',
};

/** Every press of the back button comes here while the screen is open, not only the first. */
function useEveryBack(onBack: () => void): void {
  const screen = use(ScreenInFront);
  // The effect below runs once per mount. The effect event lets its old listener call the newest
  // onBack, which knows the current step; a plain closure would remain at the first one.
  const back = useEffectEvent(onBack);
  const add = useEffectEvent((close: () => void) => pushOverlay(close, screen));
  useEffect(() => {
    let remove = () => {};
    const listen = () => {
      // A press uses up the entry, so a new one is added before back runs. If back closes the
      // screen, the cleanup then finds the new entry and removes it; in the reverse order one
      // could be left behind.
      remove = add(() => {
        listen();
        back();
      });
    };
    listen();
    // The arrow function reads remove at the time of the cleanup. Returning remove itself would
    // hand over the first entry's function, which is outdated after one press.
    return () => remove();
  }, []);
}

const styles = StyleSheet.create({
  room: { justifyContent: 'flex-end' },
  sheet: { flexShrink: 1, width: '100%', maxWidth: 680, alignSelf: 'center' },
  panel: { ...panelFrame, flexShrink: 1, overflow: 'hidden' },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { padding: space.lg },
  list: { flexShrink: 1 },
});

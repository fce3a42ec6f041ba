import {
  Easing,
  FadeIn,
  FadeInDown,
  FadeInUp,
  FadeOut,
  FadeOutDown,
  FadeOutUp,
  ReduceMotion,
  type WithTimingConfig,
} from 'react-native-reanimated';

/** Milliseconds. */
export const duration = { press: 120, exit: 160, base: 200, enter: 220, sheet: 240, settle: 200 } as const;

/** Control points x1, y1, x2, y2 of cubic Bézier curves. */
const curves = {
  decelerate: [0.2, 0, 0, 1],
  accelerate: [0.3, 0, 1, 1],
  standard: [0.2, 0, 0, 1],
} as const;

export const easeOut = Easing.bezier(...curves.decelerate);
const easeIn = Easing.bezier(...curves.accelerate);

const reduceMotion = ReduceMotion.System;

export const timing = {
  settle: { duration: duration.settle, easing: easeOut, reduceMotion },
  press: { duration: duration.press, easing: easeOut, reduceMotion },
  enter: { duration: duration.enter, easing: easeOut, reduceMotion },
  exit: { duration: duration.exit, easing: easeIn, reduceMotion },
} satisfies Record<string, WithTimingConfig>;

/** Animations for views that appear or disappear. */
export const motion = {
  fadeIn: FadeIn.duration(duration.base).easing(easeOut).reduceMotion(reduceMotion),
  fadeOut: FadeOut.duration(duration.exit).easing(easeIn).reduceMotion(reduceMotion),
  sheetIn: FadeInDown.duration(duration.sheet).easing(easeOut).reduceMotion(reduceMotion),
  sheetOut: FadeOutDown.duration(duration.exit).easing(easeIn).reduceMotion(reduceMotion),
  toastIn: FadeInUp.duration(duration.enter).easing(easeOut).reduceMotion(reduceMotion),
  toastOut: FadeOutUp.duration(duration.exit).easing(easeIn).reduceMotion(reduceMotion),
  /** For parts of a screen that appear one after another. */
  riseIn: (delay = 0) => FadeInDown.delay(delay).duration(260).easing(easeOut).reduceMotion(reduceMotion),
};

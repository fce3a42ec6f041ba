// The native sides of the packages for animations and gestures.
import type { Device } from './device.ts';
import type { Any, Props } from './views.ts';

const silent = () => {};
/** What changes the look of a view and leaves its place. */
const ONLY_LOOK = /opacity|transform|color|zIndex|shadow|elevation/i;
const IGNORED = [
  'setDynamicFeatureFlag configureLayoutAnimationBatch setShouldAnimateExitingForTag setViewStyle setCSSEventHandler',
  'markNodeAsRemovable unmarkNodeAsRemovable unregisterSensor unsubscribeFromKeyboardEvents registerCSSKeyframes',
  'unregisterCSSKeyframes applyCSSAnimations unregisterCSSAnimations runCSSTransition unregisterCSSTransition',
  'registerPseudoStyles unregisterPseudoStyles',
].flatMap((names) => names.split(' '));
const IGNORED_ON_UI = [
  '_notifyAboutProgress _notifyAboutEnd _setGestureState _maybeFlushUIUpdatesQueue _setGestureStateSync',
  '_setGestureStateAsync',
].flatMap((names) => names.split(' '));
const nothings = (names: string[]) => Object.fromEntries(names.map((name) => [name, silent]));

export const motionAnswers = (device: Device): Record<string, Props> => ({
  WorkletsModule: {
    installTurboModule: () => {
      device.worklets.install();
      return true;
    },
    start: () => {
      device.worklets.start();
      return true;
    },
    toggleSlowAnimationsOnUIRuntime: () => false,
  },
  ReanimatedModule: { installTurboModule: () => installAnimations(device) },
  RNGestureHandlerModule: gestureModule(device),
});

function gestureModule({ gestures }: Device): Props {
  return {
    createGestureHandler: (name: string, tag: number, config: Props) =>
      gestures.set(tag, { name, config: { ...config } }),
    attachGestureHandler: (tag: number, view: number) => Object.assign(gestures.get(tag) ?? {}, { view }),
    setGestureHandlerConfig: (tag: number, config: Props) =>
      Object.assign(gestures.get(tag) ?? {}, { config: { ...config } }),
    updateGestureHandlerConfig: (tag: number, config: Props) => Object.assign(gestures.get(tag)?.config ?? {}, config),
    dropGestureHandler: (tag: number) => gestures.delete(tag),
    configureRelations: silent,
    flushOperations: silent,
    installUIRuntimeBindings: () => true,
  };
}

function installAnimations(device: Device): boolean {
  const { app, worklets, tree, listeners } = device;
  const { ui } = worklets;
  Object.assign(ui.global, nothings(IGNORED_ON_UI), {
    _updateProps: (operations: { shadowNodeWrapper: Any; updates: Props }[]) => {
      let isMoved = false;
      for (const { shadowNodeWrapper, updates } of operations) {
        const view = device.viewOf(shadowNodeWrapper);
        if (!view) device.fail('UI thread: no view for', JSON.stringify(updates));
        else Object.assign(view.animated, updates);
        isMoved ||= Object.keys(updates).some((key) => !ONLY_LOOK.test(key));
      }
      if (isMoved) device.layOutSoon();
    },
    _dispatchCommand: (node: Any, name: string, given: Any[]) => device.command(device.viewOf(node), name, given),
    _measure: (node: Any) => {
      const view = typeof node === 'number' ? tree.viewOf(node) : device.viewOf(node);
      if (!view) return null;
      const { x: pageX, y: pageY, width, height } = tree.placeOf(view);
      return ui.own({ x: view.layout?.x, y: view.layout?.y, width, height, pageX, pageY });
    },
    _obtainProp: () => '',
  });

  let lastId = 0;
  const offered: Record<string, (...given: Any[]) => Any> = {
    ...nothings(IGNORED),
    registerEventHandler: (handler, name, tag) => {
      lastId += 1;
      listeners.set(lastId, { worklet: worklets.take(app, handler, 'worklet'), name, tag });
      return lastId;
    },
    unregisterEventHandler: (id) => listeners.delete(id),
    getViewProp: () => app.promise(''),
    getStaticFeatureFlag: () => false,
    subscribeForKeyboardEvents: () => 1,
    getSettledUpdates: () => app.own([]),
    registerSensor: () => -1,
  };
  app.global.__reanimatedModuleProxy = app.make.object!();
  for (const key in offered) app.global.__reanimatedModuleProxy[key] = app.make.call!(offered[key]);
  return true;
}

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
/**
 * Turns a list of names into an object in which each name leads to the same empty function.
 */
const nothings = (names: string[]) => Object.fromEntries(names.map((name) => [name, silent]));

export const motionAnswers = (device: Device): Record<string, Props> => ({
  WorkletsModule: {
    // Only reports success after the worklets are installed; start is a separate step that the app
    // asks for later.
    installTurboModule: () => {
      device.worklets.install();
      return true;
    },
    start: () => {
      device.worklets.start();
      return true;
    },
  },
  ReanimatedModule: { installTurboModule: () => installAnimations(device) },
  RNGestureHandlerModule: gestureModule(device),
});

function gestureModule({ gestures }: Device): Props {
  return {
    // Keeps a copy of the config, so that later updates change the phone's record and not the
    // object that the app passed.
    createGestureHandler: (name: string, tag: number, config: Props) =>
      gestures.set(tag, { name, config: { ...config } }),
    // Replaces the whole config and keeps the name. For an unknown tag the assignment lands on a
    // throwaway object and nothing happens.
    setGestureHandlerConfig: (tag: number, config: Props) =>
      Object.assign(gestures.get(tag) ?? {}, { config: { ...config } }),
    // Merges where the method above replaces: a config of enabled and minDist, updated with
    // enabled alone, keeps its minDist.
    updateGestureHandlerConfig: (tag: number, config: Props) => Object.assign(gestures.get(tag)?.config ?? {}, config),
    dropGestureHandler: (tag: number) => gestures.delete(tag),
    configureRelations: silent,
    flushOperations: silent,
    installUIRuntimeBindings: () => true,
  };
}

/**
 * Connects both sides: the UI runtime gets the functions with which worklets change views, and the
 * app's global gets the proxy through which it registers handlers.
 */
function installAnimations(device: Device): boolean {
  const { app, worklets, listeners } = device;
  const { ui } = worklets;
  Object.assign(ui.global, nothings(IGNORED_ON_UI), {
    // Puts animated values beside the view's own props, in view.animated. A node without a view is
    // reported through device.fail, and the remaining operations still go on.
    _updateProps: (operations: { shadowNodeWrapper: Any; updates: Props }[]) => {
      let isMoved = false;
      for (const { shadowNodeWrapper, updates } of operations) {
        const view = device.viewOf(shadowNodeWrapper);
        if (!view) device.fail('UI thread: no view for', JSON.stringify(updates));
        else Object.assign(view.animated, updates);
        // One key outside ONLY_LOOK is enough. An update of opacity and backgroundColor leaves the
        // layout alone, while one with width asks for a new one.
        isMoved ||= Object.keys(updates).some((key) => !ONLY_LOOK.test(key));
      }
      // Asked once after the loop, however many views the batch has moved.
      if (isMoved) device.layOutSoon();
    },
    _dispatchCommand: (node: Any, name: string, given: Any[]) => device.command(device.viewOf(node), name, given),
  });

  let lastId = 0;
  const offered: Record<string, (...given: Any[]) => Any> = {
    ...nothings(IGNORED),
    registerEventHandler: (handler, name, tag) => {
      lastId += 1;
      // The handler comes from the app's runtime and goes through worklets.take before it is
      // stored. The id returned here is the key by which it is unregistered.
      listeners.set(lastId, { worklet: worklets.take(app, handler, 'worklet'), name, tag });
      return lastId;
    },
    unregisterEventHandler: (id) => listeners.delete(id),
    getStaticFeatureFlag: () => false,
  };
  app.global.__reanimatedModuleProxy = app.make.object!();
  // Each function is wrapped by the app's own maker before it is handed over, and so is the object
  // that holds them.
  for (const key in offered) app.global.__reanimatedModuleProxy[key] = app.make.call!(offered[key]);
  return true;
}

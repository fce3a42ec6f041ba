import { createContext, runInContext } from 'node:vm';

type Answers = Record<string, unknown>;

/** What the phone tells the app at its start. Everything else that is asked of it is taken and answered with nothing. */
const TOLD: Record<string, Answers> = {
  PlatformConstants: { reactNativeVersion: { major: 0, minor: 88, patch: 2 }, Version: 35, uiMode: 'normal' },
  SourceCode: { scriptURL: 'file:///assets/index.android.bundle' },
  I18nManager: { isRTL: false, doLeftAndRightSwapInRTL: true },
  AppState: { initialAppState: 'active' },
};
const PIXELS = { width: 1080, height: 2400, scale: 3, fontScale: 1, densityDpi: 480 };
TOLD.DeviceInfo = { Dimensions: { windowPhysicalPixels: PIXELS, screenPhysicalPixels: PIXELS }, isEdgeToEdge: true };

const INSETS = { insets: { top: 24, left: 0, right: 0, bottom: 24 }, frame: { x: 0, y: 0, width: 360, height: 800 } };

/** Not in the generated project. */
const ABSENT = /MireloNative|EXDevLauncher|ExpoGo|ExpoObserve|ExpoAppMetrics|NativeUnimoduleProxy|NativeModulesProxy/;

/** The base classes that the phone gives to its modules. They belong to the engine that runs the app. */
const CLASSES = `
class EventEmitter { addListener() { return { remove() {} }; } removeListener() {} emit() {} }
class SharedObject extends EventEmitter { validatePath() {} list() { return []; } }
({ EventEmitter, SharedObject, SharedRef: class extends SharedObject {}, NativeModule: class extends EventEmitter {} })`;

interface Drawn {
  texts: string[];
  errors: string[];
  /** Whether the start asks for the token before it runs the bundle's other modules. */
  asksEarly: boolean;
}

interface Start {
  /** What the last start has left in the store of small settings. */
  stored?: Record<string, string>;
  /** The link with which the phone starts the app. */
  link?: string;
  /** The text that ends the run. */
  until: string;
}

const LIMIT_MS = 20_000;

/** Runs a phone's bundle in an engine that has nothing of a browser, and gives what it draws. */
export async function startOnBarePhone(bundle: string, { stored = {}, link, until }: Start): Promise<Drawn> {
  const drawn: Drawn = { texts: [], errors: [], asksEarly: false };
  let hasRun = false;
  const fail = (...told: unknown[]) => {
    const text = told.map((one) => (one as Error | undefined)?.stack ?? String(one)).join(' ');
    // The app says so where the phone has no settings of its own for the framework.
    if (!text.includes('feature flag')) drawn.errors.push(text.slice(0, 1500));
  };
  let isOver = false;
  const later = (act: (...given: unknown[]) => void, ms = 0, ...given: unknown[]) =>
    setTimeout(() => {
      if (isOver) return;
      try {
        act(...given);
      } catch (error) {
        fail(error);
      }
    }, ms);

  const answers: Record<string, Answers> = {
    NativePerformanceCxx: { now: () => performance.now(), timeOrigin: () => 0 },
    NativeMicrotasksCxx: { queueMicrotask },
    NativeIdleCallbacksCxx: { requestIdleCallback: (act: () => void) => later(act), cancelIdleCallback: clearTimeout },
    IntentAndroid: { getInitialURL: async () => link ?? null },
    ExpoSecureStore: {
      getValueWithKeyAsync: async () => {
        drawn.asksEarly ||= !hasRun;
        return null;
      },
    },
    ExpoUpdates: { isEnabled: false, manifest: {}, manifestString: undefined, commitTime: null },
    ExponentConstants: { manifest: '{"name":"Mirelo","slug":"mirelo","scheme":"mirelo","extra":{}}' },
  };
  const native = (name: string): unknown =>
    new Proxy(() => {}, {
      get(_, key) {
        if (typeof key === 'symbol' || key === 'then' || key === 'toJSON') return undefined;
        if (answers[name] && key in answers[name]) return answers[name][key];
        return key === 'getConstants' ? () => TOLD[name] ?? {} : native(`${name}.${key}`);
      },
      apply: () => (/^(Worklets|Reanimated|Fabric)\./.test(name) ? {} : undefined),
    });
  const findNative = (name: string) =>
    ABSENT.test(name) || /FeatureFlagsCxx|RNEdgeToEdge/.test(name) ? null : native(name);

  let tell: (view: unknown, event: string, facts: unknown) => void = () => {};
  answers.Fabric = {
    registerEventHandler: (handler: typeof tell) => {
      tell = handler;
    },
    createNode: (_tag: number, name: string, _root: number, props: { text?: string }, view: unknown) => {
      if (name === 'RCTRawText' && props.text) drawn.texts.push(props.text);
      if (name === 'RNCSafeAreaProvider') later(() => tell(view, 'topInsetsChange', INSETS));
      return {};
    },
    createChildSet: () => [],
  };

  const settings = new Map(Object.entries(stored));
  const store = {
    getString: (key: string) => settings.get(key),
    set: (key: string, text: string) => settings.set(key, text),
    remove: (key: string) => settings.delete(key),
  };
  const callable: Record<string, () => { runApplication(name: string, facts: unknown): void }> = {};
  const silent = () => {};
  const engine = createContext({
    console: { log: silent, info: silent, debug: silent, warn: silent, error: fail },
    setTimeout: later,
    clearTimeout,
    setInterval: silent,
    clearInterval: silent,
    setImmediate: later,
    clearImmediate: clearTimeout,
    requestAnimationFrame: (act: (at: number) => void) => later(() => act(performance.now()), 16),
    cancelAnimationFrame: clearTimeout,
    atob,
    btoa,
    nativePerformanceNow: () => performance.now(),
    __turboModuleProxy: findNative,
    nativeModuleProxy: new Proxy({}, { get: (_, name) => findNative(String(name)) }),
    nativeFabricUIManager: native('Fabric'),
    __nativeComponentRegistry__hasComponent: () => true,
    __workletsModuleProxy: native('Worklets'),
    __reanimatedModuleProxy: native('Reanimated'),
    NitroModulesProxy: {
      version: require('react-native-nitro-modules/package.json').version,
      createHybridObject: () => ({ getBaseDirectory: () => '/', initializeMMKV: silent, createMMKV: () => store }),
    },
    RN$Bridgeless: true,
    RN$registerCallableModule: (name: string, load: (typeof callable)[string]) => {
      callable[name] = load;
    },
    nativeRuntimeScheduler: {
      unstable_scheduleCallback: (_priority: number, act: () => unknown) => {
        const go = (step: () => unknown) =>
          later(() => {
            const rest = step();
            if (typeof rest === 'function') go(rest as () => unknown);
          });
        go(act);
        return {};
      },
      unstable_cancelCallback: silent,
      unstable_shouldYield: () => false,
      unstable_requestPaint: silent,
      unstable_now: () => performance.now(),
      unstable_getCurrentPriorityLevel: () => 3,
      unstable_ImmediatePriority: 1,
      unstable_UserBlockingPriority: 2,
      unstable_NormalPriority: 3,
      unstable_LowPriority: 4,
      unstable_IdlePriority: 5,
    },
  });
  // The phone's engine knows no `toSorted`.
  runInContext('globalThis.global = globalThis; delete Array.prototype.toSorted', engine);
  const classes = runInContext(CLASSES, engine);
  const modules = new Proxy(
    {},
    {
      get: (_, name: string) =>
        ABSENT.test(name)
          ? undefined
          : new Proxy(new classes.NativeModule(), {
              get: (own, key) => {
                if (typeof key === 'symbol' || key in own) return own[key];
                // Modules bring classes of their own, which the app extends.
                if (/^[A-Z]/.test(key)) return classes.SharedObject;
                return (native(name) as Answers)[key];
              },
            }),
    },
  );
  engine.expo = { ...classes, modules, getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }) };

  try {
    runInContext(bundle, engine, 'bundle');
    hasRun = true;
    callable.AppRegistry!().runApplication('main', { rootTag: 1, initialProps: {}, fabric: true });
    const end = Date.now() + LIMIT_MS;
    while (!drawn.texts.includes(until) && Date.now() < end) await new Promise((wake) => setTimeout(wake, 50));
  } catch (error) {
    fail(error);
  }
  isOver = true;
  return drawn;
}

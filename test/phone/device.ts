// A phone without a phone: runs the app's own Android bundle, and stands for everything that Android tells it.
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Script } from 'node:vm';
import { Animations } from './animations.ts';
import { VIDEO_VIEW } from './callModules.ts';
import { Engine } from './engine.ts';
import { Keyboard } from './keyboard.ts';
import { offerModules } from './modules.ts';
import { Requests } from './requests.ts';
import { Storage } from './storage.ts';
import { type Seen, Tree } from './tree.ts';
import {
  type Any,
  childrenInSight,
  type Drawn,
  INSETS,
  isField,
  isModal,
  isText,
  type Props,
  type Screen,
  scrolls,
  type View,
} from './views.ts';
import { Worklets } from './worklets.ts';

export interface PhoneOptions {
  /** What the last start has left in the store of small settings, and in the secure one. */
  stored?: Record<string, string>;
  secrets?: Record<string, string>;
  /** The files of the last start. */
  storage?: Storage;
  /** The link with which the phone starts the app. */
  link?: string;
  screen?: Partial<Screen>;
  /** How many times as fast as usual animations run, as the phone's own setting has it. */
  pace?: number;
}

/** What this engine has and the phone's lacks. */
const LACKS: string[] = JSON.parse(readFileSync('test/phone/engineLacks.json', 'utf8'));
const SCREEN: Screen = { width: 360, height: 800, density: 3, letters: 1 };
const FRAME_MS = 16;
const { version: NITRO } = createRequire(`${process.cwd()}/`)('react-native-nitro-modules/package.json');

/** Only the time of day goes on while a phone sleeps. */
const PUT_FORWARD = `(ms) => {
  const { now: before } = Date;
  const now = () => before() + ms;
  globalThis.Date = new Proxy(Date, {
    get: (real, key) => (key === 'now' ? now : real[key]),
    construct: (real, given, made) => Reflect.construct(real, given.length ? given : [now()], made),
  });
}`;

const silent = () => {};
export const wait = (ms: number): Promise<void> => new Promise((done) => setTimeout(done, ms));

export class Device {
  options: PhoneOptions;
  screen: Screen;
  errors: string[] = [];
  warnings: string[] = [];
  /** What the app has asked of the phone, in its order. */
  asked: Any[][] = [];
  storage: Storage;
  settings: Map<string, string>;
  secrets: Map<string, string>;
  clipboard = '';
  appState: 'background' | 'active' = 'active';
  /** The engine that runs the bundle. */
  app = new Engine('RN');
  /** What the native side knows of the engines' objects. */
  known = new WeakMap<object, Any>();
  tree: Tree;
  worklets: Worklets;
  animations: Animations;
  requests = new Requests(this);
  keyboard = new Keyboard(this);
  gestures = new Map<number, { name: string; config: Props }>();
  /** Worklets that hear of a view's events before the app does. */
  listeners = new Map<number, { worklet: Any; name: string; tag: number }>();
  /** The field that is written into. */
  focused: View | null = null;
  tell: (handle: unknown, event: string, facts: Any) => void = silent;
  hasRun = false;
  /** Whether the start asks for the token before it runs the bundle's other modules. */
  asksEarly = false;
  /** Whether the event that is being told is a touch, which React answers at once. */
  isDiscrete = false;
  /** Grows with all that is drawn and told. */
  activity = 0;
  private isOver = false;
  private callable: Record<string, () => Any> = {};
  private timers = new Set<NodeJS.Timeout>();
  /** What would have gone off while the app was not in front. */
  private standing = new Map<NodeJS.Timeout, () => void>();
  private tasks = new WeakMap<object, NodeJS.Timeout>();
  private layingOut: NodeJS.Timeout | undefined;
  private inFront = new Set<View>();

  constructor(options: PhoneOptions = {}) {
    this.options = options;
    this.screen = { ...SCREEN, ...options.screen };
    this.storage = options.storage ?? new Storage();
    this.settings = new Map(Object.entries(options.stored ?? {}));
    this.secrets = new Map(Object.entries(options.secrets ?? {}));
    this.tree = new Tree(this.screen, {
      onLayout: (drawn) => this.placed(drawn),
      onMount: (fresh) => this.mounted(fresh),
      onScroll: (list, x, y) => this.scroll(list, x, y),
    });
    const pace = options.pace ?? 1;
    this.worklets = new Worklets({
      app: this.app,
      known: this.known,
      later: (act) => void this.later(act),
      fail: (...told) => this.fail(...told),
      now: () => performance.now() * pace,
    });
    this.animations = new Animations({
      later: (act, ms) => this.later(act, ms / pace),
      emit: (name, facts) => this.emit(name, facts),
      viewOf: (tag) => this.tree.viewOf(tag),
    });
  }

  /** Runs the bundle and draws the app. */
  run(bundle: Script): void {
    const { global } = this.app;
    Object.assign(global, this.globals());
    this.app.run(`globalThis.global = globalThis; ${LACKS.map((name) => `delete ${name};`).join(' ')}`);
    offerModules(this);
    this.repeat(() => this.worklets.frame(), FRAME_MS);
    try {
      bundle.runInContext(global);
      this.hasRun = true;
      this.callable.AppRegistry!().runApplication('main', { rootTag: 1, initialProps: {}, fabric: true });
    } catch (error) {
      this.fail('START', error);
    }
  }

  end(): void {
    this.isOver = true;
    this.requests.end();
    for (const timer of this.timers) clearTimeout(timer);
  }

  putClockForward(minutes: number): void {
    this.app.run(PUT_FORWARD)(minutes * 60_000);
  }

  // What the engine offers besides its language

  private globals(): Props {
    const store = {
      getString: (key: string) => this.settings.get(key),
      set: (key: string, text: string) => void this.settings.set(key, text),
      remove: (key: string) => this.settings.delete(key),
      getAllKeys: () => this.app.own([...this.settings.keys()]),
      checkContentChanged: silent,
    };
    return {
      console: {
        ...{ log: silent, info: silent, debug: silent, trace: silent, group: silent, groupEnd: silent },
        warn: (...told: unknown[]) => this.warnings.push(asText(told)),
        error: (...told: unknown[]) => this.fail(...told),
      },
      setTimeout: (act: (...given: Any[]) => void, ms?: number, ...given: Any[]) => {
        const timer = this.later(() => this.whenInFront(timer, () => act(...given)), ms);
        return timer;
      },
      setInterval: (act: () => void, ms?: number) => {
        const timer = this.repeat(() => this.whenInFront(timer, act), ms);
        return timer;
      },
      setImmediate: (act: () => void, ...given: Any[]) => this.later(act, 0, ...given),
      requestAnimationFrame: (act: (at: number) => void) => this.later(() => act(performance.now()), FRAME_MS),
      clearTimeout: this.forget,
      clearInterval: this.forget,
      clearImmediate: this.forget,
      cancelAnimationFrame: this.forget,
      atob,
      btoa,
      TextEncoder,
      TextDecoder,
      nativePerformanceNow: () => performance.now(),
      __nativeComponentRegistry__hasComponent: () => true,
      NitroModulesProxy: {
        version: NITRO,
        createHybridObject: () => ({ getBaseDirectory: () => '/', initializeMMKV: silent, createMMKV: () => store }),
      },
      HermesInternal: {
        hasPromise: () => true,
        useEngineQueue: () => true,
        getRuntimeProperties: () => ({ 'OSS Release Version': 'for RN 0.88' }),
        enablePromiseRejectionTracker: silent,
      },
      RN$Bridgeless: true,
      RN$registerCallableModule: (name: string, load: () => Any) => {
        this.callable[name] = load;
      },
      // For packages whose views know the framework's old way only.
      RN$LegacyInterop_UIManager_getConstants: () => this.app.own({}),
      RN$LegacyInterop_UIManager_getDefaultEventTypes: () =>
        this.app.own({ bubblingEventTypes: {}, directEventTypes: {} }),
      RN$LegacyInterop_UIManager_getConstantsForViewManager: (name: string) =>
        name === 'RTCVideoView' ? this.app.own(VIDEO_VIEW) : null,
      nativeRuntimeScheduler: {
        unstable_scheduleCallback: (_priority: number, act: (isLate: boolean) => unknown) =>
          this.schedule(() => act(false)),
        unstable_cancelCallback: this.unschedule,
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
    };
  }

  note = (...told: Any[]): void => {
    this.asked.push(told);
  };

  fail(...told: unknown[]): void {
    const text = asText(told);
    // The app says so where the phone has no settings of its own for the framework.
    if (!text.includes('feature flag') && !this.errors.includes(text)) this.errors.push(text);
  }

  guard(act: () => void): void {
    if (this.isOver) return;
    try {
      act();
    } catch (error) {
      this.fail('UNCAUGHT', error);
    }
  }

  later(act: (...given: Any[]) => void, ms = 0, ...given: Any[]): NodeJS.Timeout {
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      this.guard(() => act(...given));
    }, Number(ms) || 0);
    this.timers.add(timer);
    return timer;
  }

  private repeat(act: () => void, ms = 0): NodeJS.Timeout {
    const timer = setInterval(() => this.guard(act), Math.max(Number(ms) || 0, 4));
    this.timers.add(timer);
    return timer;
  }

  private forget = (timer: NodeJS.Timeout): void => {
    clearTimeout(timer);
    this.timers.delete(timer);
    this.standing.delete(timer);
  };

  /** Behind another app, the phone lets no timer of the scripts go off. */
  private whenInFront(timer: NodeJS.Timeout, act: () => void): void {
    if (this.appState === 'active') act();
    else this.standing.set(timer, act);
  }

  /** Puts the app behind another one, or brings it back. */
  turn(appState: 'background' | 'active'): void {
    this.appState = appState;
    this.emit('appStateDidChange', { app_state: appState });
    if (appState === 'background') return;
    for (const [timer, act] of this.standing) this.later(() => this.standing.delete(timer) && act());
  }

  /** Work that may go on in steps: each gives the next. */
  schedule(act: () => unknown): object {
    const task = this.app.make.object!();
    const go = (step: () => unknown) => {
      const timer = this.later(() => {
        const rest = step();
        if (typeof rest === 'function') go(rest as () => unknown);
      });
      this.tasks.set(task, timer);
    };
    go(act);
    return task;
  }

  unschedule = (task: object): void => clearTimeout(this.tasks.get(task));

  // Views

  /** What React holds of a view. */
  wrap(drawn: Drawn): Any {
    const node = this.app.make.object!();
    this.known.set(node, { drawn });
    return node;
  }

  viewOf(node: Any): View | undefined {
    return this.known.get(node)?.drawn?.view;
  }

  mountedViewOf(node: Any): View | undefined {
    const view = this.viewOf(node);
    return view && this.tree.mounted.has(view) ? view : undefined;
  }

  layOutSoon(): void {
    clearTimeout(this.layingOut);
    this.layingOut = this.later(() => this.tree.layOut(), FRAME_MS / 2);
  }

  /** Tells of a view, first the second engine and then the app. */
  event(view: View, name: string, facts: Props, { isDiscrete = false } = {}): void {
    this.activity += 1;
    const eventName = name.replace(/^top/, 'on');
    for (const { worklet, name: wanted, tag } of this.listeners.values()) {
      const isHeard =
        (wanted === eventName && (tag === -1 || tag === view.tag)) || wanted === `${view.tag}${eventName}`;
      if (isHeard) this.worklets.run(worklet, { ...facts, eventName });
    }
    this.later(() => {
      this.isDiscrete = isDiscrete;
      try {
        this.tell(view.handle, name, this.app.own(facts));
      } finally {
        this.isDiscrete = false;
      }
    });
  }

  /** Tells what no view has to do with. */
  emit(name: string, facts: Any): void {
    this.later(() => this.emitNow(name, facts));
  }

  emitNow(name: string, facts: Any): void {
    this.callable.RCTDeviceEventEmitter!().emit(name, this.app.own(facts));
  }

  private mounted(fresh: View[]): void {
    const { width, height } = this.screen;
    for (const view of fresh) {
      const { name } = view;
      const props = view.now?.props;
      if (name === 'RNCSafeAreaProvider') {
        this.event(view, 'topInsetsChange', { insets: INSETS, frame: { x: 0, y: 0, width, height } });
      }
      if (isModal(view)) this.event(view, 'topShow', {});
      if (isField(view) && props?.autoFocus) this.later(() => this.focus(view), 60);
      if (name.includes('ExpoImage') && props?.source) {
        this.event(view, 'topLoad', {
          cacheType: 'none',
          source: { url: '', width: 100, height: 100, mediaType: null },
        });
      }
    }
    this.tellScreens();
  }

  /** Screens hear when they come to the front and when they leave it. */
  private tellScreens(): void {
    const now = new Set(
      [...this.tree.seen()].map(({ drawn }) => drawn.view).filter(({ name }) => name === 'RNSScreen'),
    );
    const tell = (view: View, will: string, did: string) => {
      if (!this.tree.mounted.has(view)) return;
      this.event(view, will, {});
      this.later(() => this.tree.mounted.has(view) && this.event(view, did, {}), 40);
    };
    for (const view of this.inFront) if (!now.has(view)) tell(view, 'topWillDisappear', 'topDisappear');
    for (const view of now) if (!this.inFront.has(view)) tell(view, 'topWillAppear', 'topAppear');
    this.inFront = now;
  }

  private placed({ view, props }: Drawn): void {
    if (props.onLayout) this.event(view, 'topLayout', { layout: { ...view.layout }, target: view.tag });
    if (scrolls(view)) this.keepFieldInSight(view);
  }

  /** A list that becomes lower scrolls up to the field that is written into. */
  private keepFieldInSight(list: View): void {
    const { focused: field, tree } = this;
    const { height } = list.layout!;
    const before = list.height;
    list.height = height;
    if (!field || !before || height >= before || !isWithin(field, list)) return;
    const [from, at] = [tree.placeOf(list).y, tree.placeOf(field)];
    const hidden = at.y + at.height - (from + height);
    if (at.y < from + before && hidden > 0) this.scroll(list, list.scroll.x, list.scroll.y + hidden);
  }

  /** What the app tells a view to do. */
  command(view: View | undefined, name: string, given: Any[] = []): void {
    if (!view) return;
    const [first, second] = Array.from(given);
    if (name === 'focus' || name === 'requestFocus') this.focus(view);
    else if (name === 'blur') this.blur();
    else if (name === 'scrollTo') this.scroll(view, first, second);
    else if (name === 'scrollToEnd') this.scroll(view, view.scroll.x, Number.POSITIVE_INFINITY);
    else if (name === 'setTextAndSelection' && typeof second === 'string') {
      view.typed = second;
      this.layOutSoon();
    }
  }

  // Lists

  listAround(view: View): View | undefined {
    let at: View | undefined = view;
    while (at && !scrolls(at)) at = at.parent;
    return at;
  }

  /** Scrolls as far as there is something, and gives what the phone tells of it. */
  scroll(list: View, x: number, y: number): Props {
    if (!list.layout) return {};
    const { width, height } = list.layout;
    const inner = list.now.children[0]?.view.layout ?? list.layout;
    const frame = list.parent;
    const room = frame?.name === 'ClippingScrollViewDecoratorView' ? Number(frame.now.look.contentInsetBottom) || 0 : 0;
    const within = (to: number, most: number) => Math.max(0, Math.min(to, most));
    const contentOffset = { x: within(x, inner.width - width), y: within(y, inner.height + room - height) };
    const isMoved = contentOffset.x !== list.scroll.x || contentOffset.y !== list.scroll.y;
    list.scroll = contentOffset;
    const facts = {
      contentOffset,
      contentSize: { width: inner.width, height: inner.height },
      layoutMeasurement: { width, height },
      contentInset: { top: 0, left: 0, right: 0, bottom: 0 },
      zoomScale: 1,
      velocity: { x: 0, y: 0 },
      responderIgnoreScroll: true,
    };
    if (isMoved) this.event(list, 'topScroll', facts);
    return facts;
  }

  // Writing

  focus(field: View): void {
    if (this.focused !== field) {
      if (this.focused) this.event(this.focused, 'topBlur', { target: this.focused.tag }, { isDiscrete: true });
      this.focused = field;
      this.event(field, 'topFocus', { target: field.tag }, { isDiscrete: true });
    }
    this.keyboard.show();
  }

  blur(): void {
    const { focused } = this;
    if (!focused) return;
    this.focused = null;
    this.event(focused, 'topBlur', { target: focused.tag }, { isDiscrete: true });
    this.keyboard.hide();
  }

  // Touches

  /** What a finger would touch there, as Android looks for it. */
  hit(x: number, y: number): Seen | null {
    const modal = [...this.tree.mounted].findLast((view) => isModal(view) && view.now.props.visible !== false);
    for (const root of modal ? [modal.now] : this.tree.roots.values()) {
      const found = this.hitIn(root, [], x, y);
      if (found) return found;
    }
    return null;
  }

  private hitIn(drawn: Drawn, around: Drawn[], x: number, y: number): Seen | null {
    const { display, pointerEvents = 'auto', overflow } = drawn.look;
    if (display === 'none' || pointerEvents === 'none') return null;
    const at = this.tree.placeOf(drawn.view);
    const isInside = x >= at.x && x < at.x + at.width && y >= at.y && y < at.y + at.height;
    if (!isInside && (overflow === 'hidden' || scrolls(drawn))) return null;

    if (pointerEvents !== 'box-only' && !isText(drawn)) {
      const height = (child: Drawn) => Number(child.look.zIndex ?? 0);
      // What is drawn last lies on top.
      const children = childrenInSight(drawn).filter(({ name }) => name !== 'RCTRawText');
      for (const child of children.reverse().sort((a, b) => height(b) - height(a))) {
        const found = this.hitIn(child, [...around, drawn], x, y);
        if (found) return found;
      }
    }
    return isInside && pointerEvents !== 'box-none' ? { drawn, around } : null;
  }
}

const isWithin = (view: View, outer: View): boolean =>
  view === outer || (view.parent !== undefined && isWithin(view.parent, outer));

function asText(told: unknown[]): string {
  const word = (one: unknown) => {
    const { stack, message } = (typeof one === 'object' && one ? one : {}) as Partial<Error>;
    return stack || message || (typeof one === 'object' ? JSON.stringify(one) : String(one));
  };
  return told.map(word).join(' ').slice(0, 1500);
}

// How the app finds the phone's native modules. A package offers what its Kotlin source names, and nothing else.
import { answersOf, constantsOf } from './answers.ts';
import { callModules } from './callModules.ts';
import type { Device } from './device.ts';
import { motionAnswers } from './motion.ts';
import { OFFERED } from './offered.ts';
import { fileClasses } from './storage.ts';
import { pageOfViews, uiManager } from './uiManager.ts';
import type { Any, Props } from './views.ts';

/**
 * Also serves as the target of the proxies in native(): a proxy can only be called when its target
 * is a function, so a plain object here would break the apply trap.
 */
const silent = () => {};
/** What only developers have, and the app's own module, which the project does not build. */
const ABSENT = /MireloNative|EXDevLauncher|ExpoGo|ExpoObserve|ExpoAppMetrics|NativeUnimoduleProxy|NativeModulesProxy/;
/**
 * Anchored at both ends, so AlertManager is refused while a longer name that merely contains it is
 * not.
 */
const OF_OTHER_PHONES =
  /^((Accessibility|ActionSheet|Alert|Linking|PushNotification|Settings)Manager|KeyboardObserver|FrameRateLogger)$/;
/** The app says so where the phone has no settings of its own for the framework. */
const WITHOUT_SETTINGS = /FeatureFlags|RNEdgeToEdge/;

/** The base classes that the phone gives to its modules. They belong to the engine that runs the app. */
const CLASSES = `
const ON = Symbol('on');
class EventEmitter {
  addListener(name, act) {
    (this[ON] ??= {})[name] = [...(this[ON][name] ?? []), act];
    return { remove: () => this.removeListener(name, act) };
  }
  removeListener(name, act) {
    if (this[ON]?.[name]) this[ON][name] = this[ON][name].filter((one) => one !== act);
  }
  removeAllListeners(name) {
    if (this[ON]) delete this[ON][name];
  }
  listenerCount(name) {
    return this[ON]?.[name]?.length ?? 0;
  }
  emit(name, ...facts) {
    for (const act of this[ON]?.[name] ?? []) act.call(this, ...facts);
  }
}
class SharedObject extends EventEmitter {
  release() {}
}
class SharedRef extends SharedObject {}
class NativeModule extends EventEmitter {}
({ EventEmitter, SharedObject, SharedRef, NativeModule })`;

/**
 * Refusing then keeps an await or a promise from taking a module for another promise and waiting
 * on it. Refusing toJSON keeps JSON.stringify from calling a made-up function. Symbols are refused
 * as well.
 */
const isOwnKey = (key: string | symbol): key is string => typeof key === 'string' && key !== 'then' && key !== 'toJSON';

/** Puts the phone's modules where the framework looks for them. */
export function offerModules(device: Device): void {
  const { app } = device;
  // The spread works on whole modules: if two sources answer for the same module name, the later
  // one replaces the earlier one's answers and does not add to them.
  const answers: Record<string, Props> = {
    ...answersOf(device),
    ...motionAnswers(device),
    ...callModules(device),
    NativeDOMCxx: pageOfViews(device),
    Fabric: uiManager(device),
  };
  const constants = constantsOf(device);

  /** A module that takes whatever is asked of it. */
  const native = (name: string): Any =>
    new Proxy(silent, {
      // Looks for a prepared answer first, then for the constants, and otherwise makes up a deeper
      // proxy. Reading Sound.play on a module without such an answer gives native('Sound.play'),
      // and calling that notes 'Sound.play' with its arguments.
      get(_, key) {
        if (!isOwnKey(key)) return undefined;
        if (answers[name] && key in answers[name]) return answers[name][key];
        return key === 'getConstants' ? () => app.own(constants[name] ?? {}) : native(`${name}.${key}`);
      },
      apply: (_, _this, given) => device.note(name, ...given),
    });
  // Null tells the framework that the module is missing, where a proxy would claim that it exists.
  // Names that begin with Expo are refused here because those modules are reached through the expo
  // global below.
  const find = (name: string) =>
    [ABSENT, OF_OTHER_PHONES, WITHOUT_SETTINGS, /^Expo/].some((one) => one.test(name)) ? null : native(name);
  Object.assign(app.global, {
    __turboModuleProxy: find,
    nativeModuleProxy: new Proxy({}, { get: (_, name) => find(String(name)) }),
    nativeFabricUIManager: native('Fabric'),
  });

  // The source runs inside the app's engine, so that the prototypes of these classes and what the
  // app derives from them belong to the same world.
  const classes = app.run(CLASSES);
  const modules = new Map<string, Any>();
  const module = (name: string) => {
    const offer = OFFERED.get(name);
    if (!offer || ABSENT.test(name)) return undefined;
    // A real object behind the proxy. It keeps the listeners and whatever the get trap has already
    // made, so later reads find the same thing.
    const own = new classes.NativeModule();
    const has = (key: string) => offer.answers.has(key) || offer.waits.has(key);
    return new Proxy(own, {
      has: () => true,
      get(_, key) {
        // What exists already comes first, inherited methods such as addListener included. Symbols
        // must get through to the object here, since the emitter keeps its listeners under one.
        if (key in own || !isOwnKey(key)) return own[key];
        if (answers[name] && key in answers[name]) return answers[name][key];
        // Modules bring classes of their own, which the app extends.
        if (/^[A-Z]/.test(key)) own[key] = classOf(device, classes.SharedObject, name, key);
        else if (has(key)) {
          // Stored on the object so that each read gives the same function. A call is noted and
          // yields a promise if the Kotlin source declares it as asynchronous, otherwise null.
          own[key] = (...given: Any[]) => {
            device.note(`${name}.${key}`, ...given);
            return offer.waits.has(key) ? app.promise() : null;
          };
        }
        // Null stands for a property that the package declares but has no prepared value here.
        // Undefined means that it offers no such name, which the app can test for.
        return own[key] ?? (offer.values.has(key) ? null : undefined);
      },
    });
  };
  app.global.expo = {
    ...classes,
    modules: new Proxy(
      {},
      {
        get(_, name) {
          if (typeof name !== 'string') return undefined;
          // Asks has and not the value, so that a module found to be undefined is remembered too
          // and not looked up again.
          if (!modules.has(name)) modules.set(name, module(name));
          return modules.get(name);
        },
      },
    ),
    getViewConfig: (name: string) => {
      const offer = OFFERED.get(name);
      if (!offer) return null;
      // The framework wants events under their native names: onLoad becomes the key topLoad, with
      // onLoad kept as its registrationName.
      const events = [...offer.events].map((event) => [event.replace(/^on/, 'top'), { registrationName: event }]);
      const props = [...offer.props].map((prop) => [prop, true]);
      return app.own({ validAttributes: Object.fromEntries(props), directEventTypes: Object.fromEntries(events) });
    },
    uuidv4: () => crypto.randomUUID(),
    installOnUIRuntime: silent,
    expoModulesCoreVersion: app.make.object!(),
  };
}

function classOf(device: Device, Base: new () => Any, module: string, name: string): Any {
  const { app, storage } = device;
  if (module === 'ExpoFetchModule') return (device.requests.classes(Base) as Props)[name];
  if (module === 'FileSystem') {
    const fail = (text: string) => app.error(text);
    return (fileClasses({ storage, Base, fail, own: (value) => app.own(value), note: device.note }) as Props)[name];
  }

  // The offer surely exists, because module() returns before making its proxy when the name has
  // none.
  const { answers, waits } = OFFERED.get(module)!;
  const Made = class extends Base {
    id = Math.random();
    uri = '';
    volume = 1;
    since = 0;
    /**
     * Gives the plain result of a method by its name; names without a case here give undefined.
     * The loop below wraps it for the app.
     */
    told(key: string): Any {
      const status = { isRecording: true, canRecord: true, metering: -20, url: null };
      if (key === 'getStatus') return { ...status, durationMillis: Date.now() - this.since };
      if (key === 'getAvailableInputs') return [];
      if (key === 'record') this.since = Date.now();
      // Writes a file of 4000 zero bytes, so that the address the app gets back leads to something
      // in the phone's storage.
      if (key === 'stop') this.uri = storage.write('file:///cache/Audio/recording.m4a', new Uint8Array(4000));
      return key === 'stop' ? { url: this.uri } : undefined;
    }
  };
  // The Kotlin names are collected per module and not per class, so each class made here gets them
  // all. They sit on the prototype, where a class that extends this one can override them.
  for (const key of [...answers, ...waits]) {
    Made.prototype[key] = function (...given: Any[]) {
      device.note(`${module}.${name}.${key}`, ...given);
      return waits.has(key) ? app.promise(this.told(key)) : app.own(this.told(key));
    };
  }
  return Made;
}

// The phone's second engine, on which animations and gestures run. It gets functions as text and values as copies, and
// whatever is no copy fails there as it does on a phone.
import { Engine } from './engine.ts';
import type { Any } from './views.ts';

/** A value on its way between the engines. */
interface Parcel {
  kind?: string;
  items?: Parcel[];
  read: (to: Engine) => Any;
}

interface Options {
  /** The engine in which the app itself runs. */
  app: Engine;
  /** What the phone's native side knows of the app's objects. Copies keep it. */
  known: WeakMap<object, Any>;
  later: (act: () => void) => void;
  fail: (...told: unknown[]) => void;
  /** The time on the second engine's clock. */
  now: () => number;
}

const UI = 2;
const silent = () => {};

export class Worklets {
  ui = new Engine('UI');
  private engines: Map<number, Engine>;
  private options: Options;
  private unpackers: string[] = [];
  private frames: ((at: number) => void)[] = [];

  constructor(options: Options) {
    this.options = options;
    this.engines = new Map([
      [1, options.app],
      [UI, this.ui],
    ]);
  }

  install(): void {
    const app = this.options.app;
    const own = { __RUNTIME_KIND: 1, __RUNTIME_NAME: 'RN', _WORKLET: false, _WORKLETS_VERSION_CPP: '' };
    Object.assign(app.global, own, { __workletsModuleProxy: this.offer(app) });
  }

  start(): void {
    const { global } = this.ui;
    const { now, fail } = this.options;
    const native = this.offer(this.ui);
    Object.assign(global, {
      global,
      __RUNTIME_KIND: UI,
      __RUNTIME_NAME: 'UI',
      _WORKLET: true,
      __DEV__: false,
      __workletsModuleProxy: native,
      _log: silent,
      _toString: String,
      _beginSection: silent,
      _endSection: silent,
      performance: { now },
      __drainMicrotasks: silent,
      __nativeRequestAnimationFrame: (act: () => void) => this.frames.push(act),
      _getAnimationTimestamp: now,
      HermesInternal: { enqueueJob: (act: () => void) => queueMicrotask(() => this.guard(act)) },
    });
    for (const key in native) if (key.startsWith('createSerializable')) global[`_${key}`] = native[key];
    global._createSerializableSynchronizable = (one: Any) => this.refer(this.ui, this.take(this.ui, one));
    try {
      for (let at = 0; at < this.unpackers.length; at += 3) this.ui.run(this.unpackers[at]!)();
    } catch (error) {
      fail('UI thread:', error);
    }
  }

  /** Draws one frame. */
  frame(): void {
    const at = this.options.now();
    for (const act of this.frames.splice(0)) this.guard(() => act(at));
  }

  /** What the app has handed over by this reference. */
  take(from: Engine, value: Any, kind?: string): Parcel {
    if (value === undefined) return { read: () => undefined };
    const parcel = this.options.known.get(value);
    if (parcel?.read && (!kind || parcel.kind === kind)) return parcel;
    throw from.make.error!('Error', `[Worklets] Value must be a Serializable${kind ? ` ${kind}` : ''}.`);
  }

  run(worklet: Parcel, payload: Any): void {
    this.guard(() => worklet.read(this.ui)(this.options.now(), this.ui.own(payload)));
  }

  private guard(act: () => void): void {
    try {
      act();
    } catch (error) {
      this.options.fail('UI thread:', error);
    }
  }

  private refer(engine: Engine, parcel: Parcel): Any {
    const reference = engine.make.object!();
    this.options.known.set(reference, parcel);
    reference.__serializableRef = true;
    return reference;
  }

  /** Reads an object's fields, and remembers what the native side knows of it. */
  private fieldsOf(from: Engine, object: Any, source?: Any): Parcel['read'] {
    const { known } = this.options;
    const parts = Object.keys(object).map((key) => [key, this.take(from, object[key])] as const);
    const native = source && typeof source === 'object' ? known.get(source) : undefined;
    return (to) => {
      const copy = to.make.object!();
      for (const [key, parcel] of parts) copy[key] = parcel.read(to);
      if (native && !native.read) known.set(copy, native);
      return copy;
    };
  }

  private runNow(from: Engine, worklet: Any): Any {
    const parcel = this.take(from, worklet, 'worklet');
    let result: Any;
    try {
      result = parcel.read(this.ui)();
    } catch (error) {
      const { message, stack } = error as Error;
      throw from.make.error!('Error', message ?? String(error), stack);
    }
    return result === undefined ? undefined : this.take(this.ui, result).read(from);
  }

  /** A function that stays where it is; the other engine gets its name only. */
  private stayingFunction(home: Engine, act: Any, name: string): Parcel {
    const parcel: Parcel = {
      read: (to) => {
        if (to === home) return act;
        const holder = to.global.__remoteFunctionUnpacker(name);
        this.options.known.set(holder, parcel);
        return holder;
      },
    };
    return parcel;
  }

  /** A value that lives in one engine and is asked for by the others. */
  private shareable(host: number, [initial, forHost, forGuest]: Parcel[]): Parcel {
    const home = this.engines.get(host)!;
    let made: { value: Any } | undefined;
    const parcel: Parcel = {
      read: (to) => {
        if (to !== home) return to.global.__shareableGuestUnpacker(host, this.refer(to, parcel), forGuest!.read(to));
        made ??= { value: home.global.__shareableHostUnpacker(initial!.read(home), forHost!.read(home)) };
        return made.value;
      },
    };
    return parcel;
  }

  /** What the package's native side offers to one of the engines. */
  private offer(engine: Engine): Any {
    const { app, known, later, fail } = this.options;
    const make = (parcel: Parcel) => this.refer(engine, parcel);
    const take = (value: Any, kind?: string) => this.take(engine, value, kind);
    const plain = (value: Any) => make({ read: () => value });
    const kept = (parcel: Parcel, keep: boolean) => make(keep ? retained(parcel) : parcel);
    const all: Record<string, (...given: Any[]) => Any> = {
      loadUnpackersWithCode: (...texts) => {
        this.unpackers = texts;
      },
      createSerializableString: plain,
      createSerializableNumber: plain,
      createSerializableBoolean: plain,
      createSerializableBigInt: plain,
      createSerializableUndefined: () => plain(undefined),
      createSerializableNull: () => plain(null),
      createSerializableHostObject: plain,
      createSerializableArrayBuffer: plain,
      createSerializableObject: (object, keep, source) =>
        kept({ kind: 'object', read: this.fieldsOf(engine, object, source) }, keep),
      createSerializableArray: (array, keep) => {
        const items = Array.from(array, (one) => take(one));
        return kept({ kind: 'array', items, read: (to) => to.make.array!(...items.map((one) => one.read(to))) }, keep);
      },
      createSerializableMap: (keys: Any[], values: Any[]) => {
        const pairs = keys.map((key, index) => [take(key), take(values[index])]);
        return make({ read: (to) => to.make.map!(pairs.map((pair) => pair.map((one) => one.read(to)))) });
      },
      createSerializableSet: (values: Any[]) => {
        const items = values.map((one) => take(one));
        return make({ read: (to) => to.make.set!(items.map((one) => one.read(to))) });
      },
      createSerializableRegExp: (source, flags) => make({ read: (to) => to.make.regExp!(source, flags) }),
      createSerializableError: (...told) => make({ read: (to) => to.make.error!(...told) }),
      createSerializableNonWorkletFunction: (act, name) => make(this.stayingFunction(engine, act, name)),
      createSerializableWorklet: (fields, keep) => {
        const read = this.fieldsOf(engine, fields);
        return kept({ kind: 'worklet', read: (to) => to.global.__valueUnpacker(read(to), 'Worklet') }, keep);
      },
      scheduleOnRN: (act, given) => {
        if (act.__remoteFunction === undefined) {
          throw engine.make.error!(
            'Error',
            `[Worklets] Locally defined function passed to scheduleOnRN (${act.name}).`,
          );
        }
        const values = given === undefined ? [] : take(given, 'array').items!;
        later(() => known.get(act).read(app)(...values.map((one) => one.read(app))));
      },
      scheduleOnUI: (worklets, given) => {
        const acts = take(worklets, 'array').items!;
        const values = take(given, 'array').items!;
        later(() => {
          for (const [index, act] of acts.entries()) {
            this.guard(() => act.read(this.ui)(...values[index]!.items!.map((one) => one.read(this.ui))));
          }
        });
      },
      runOnUISync: (worklet) => this.runNow(engine, worklet),
      handlePromise: (act, value) => {
        const parcel = take(value);
        if (act.__remoteFunction === undefined) act(parcel.read(engine));
        else later(() => known.get(act).read(app)(parcel.read(app)));
      },
      reportFatalErrorOnJS: (message, stack) => fail(`UI thread: ${message}\n${stack}`),
      getStaticFeatureFlag: () => false,
      setDynamicFeatureFlag: silent,
      createSynchronizable: (value, isPlain) => {
        const box: Any = { held: isPlain ? { read: () => value } : take(value), isPlain };
        box.read = (to: Engine) => {
          const reference = this.refer(to, box);
          return to.global.__synchronizableUnpacker?.(reference, isPlain) ?? reference;
        };
        return make(box);
      },
      synchronizableGetDirty: (one) => known.get(one).held.read(engine),
      synchronizableGetBlocking: (one) => known.get(one).held.read(engine),
      synchronizableSetBlocking: (one, value) => {
        const box = known.get(one);
        box.held = box.isPlain ? { read: () => value } : take(value);
      },
      synchronizableSetDirty: (one, value) => {
        known.get(one).held = { read: () => value };
      },
      synchronizableLock: silent,
      synchronizableUnlock: silent,
      createShareable: (host, initial, atOnce, forHost, forGuest) => {
        const parcel = this.shareable(host, [take(initial), take(forHost), take(forGuest)]);
        if (atOnce) parcel.read(this.engines.get(host)!);
        return make(parcel);
      },
      getUIRuntimeHolder: () => engine.make.object!(),
      getUISchedulerHolder: () => engine.make.object!(),
    };
    const offered = engine.make.object!();
    for (const key in all) offered[key] = engine.make.call!(all[key]);
    return offered;
  }
}

/** Each engine gets its copy once. */
function retained(parcel: Parcel): Parcel {
  const copies = new Map<Engine, Any>();
  return {
    ...parcel,
    read: (to) => {
      if (!copies.has(to)) copies.set(to, parcel.read(to));
      return copies.get(to);
    },
  };
}

// The engines in which the app runs: a value that the phone hands over has to be made of the engine's own objects.
import { type Context, createContext, runInContext } from 'node:vm';
import type { Any } from './views.ts';

const TOOLS = `({
  object: () => ({}),
  array: (...all) => all,
  map: (pairs) => new Map(pairs),
  set: (all) => new Set(all),
  regExp: (source, flags) => new RegExp(source, flags),
  promise: (value) => new Promise((done) => done(value)),
  error: (name, message, stack) => Object.assign(new Error(message), { name }, stack && { stack }),
  call: (act) => function (...all) { return act(...all); },
  method: (act) => function (...all) { return act(this, all); },
})`;

export class Engine {
  global: Any;
  name: string;
  make: Record<string, (...all: Any[]) => Any>;
  private context: Context;

  constructor(name: string) {
    this.name = name;
    this.context = createContext({});
    this.global = this.context;
    this.make = this.run(TOOLS);
  }

  run(script: string): Any {
    return runInContext(script, this.context);
  }

  /** A copy of plain values that belongs to this engine. */
  own(value: Any): Any {
    if (Array.isArray(value)) return this.make.array!(...value.map((one) => this.own(one)));
    if (!value || typeof value !== 'object' || ArrayBuffer.isView(value) || value instanceof ArrayBuffer) return value;
    const copy = this.make.object!();
    for (const key of Object.keys(value)) copy[key] = this.own(value[key]);
    return copy;
  }

  error(text: string): Error {
    return this.make.error!('Error', text);
  }

  /** A promise that is kept with a copy of the value. */
  promise(value?: Any): Any {
    return this.make.promise!(this.own(value ?? null));
  }
}

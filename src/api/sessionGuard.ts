import { ApiError, isRecord } from './errors';
import { whenSignedOut } from './sessionStore';

let session = 0;

/** Marks all requests sent so far as outdated. */
export function endSession(): void {
  session += 1;
}

whenSignedOut(endSession);

/**
 * Whether the session in which it was called is still running. For what comes late and is no answer of `getApi()`, such
 * as a notice, a place in a queue, or a photo that somebody chooses outside the app.
 */
export function sessionGuard(): () => boolean {
  const mine = session;
  return () => mine === session;
}

const isGivenUp = (error: unknown) => error instanceof ApiError && error.status === -1;

/**
 * The answer, as long as its session runs. It can be minutes late, when somebody else may be signed in: then it never
 * comes, and nothing happens that was to follow it. Who gives up a request is always told.
 */
function forSession<Answer>(isCurrent: () => boolean, answering: Promise<Answer>): Promise<Answer> {
  return new Promise((resolve, reject) => {
    answering.then(
      (answer) => isCurrent() && resolve(answer),
      (error) => (isCurrent() || isGivenUp(error)) && reject(error),
    );
  });
}

type Operation = (...input: unknown[]) => unknown;

const isOperation = (value: unknown): value is Operation => typeof value === 'function';

export const isPromise = (value: unknown): value is Promise<unknown> =>
  typeof (value as Promise<unknown> | null | undefined)?.then === 'function';

/** A client whose answers, and those of its parts, end with the session in which they were asked for. */
export function withinSession<Client extends object>(client: Client): Client {
  const known = new WeakMap<object, unknown>();
  const operation =
    (original: Operation): Operation =>
    (...input) => {
      const isCurrent = sessionGuard();
      const result = original.apply(client, input);
      return isPromise(result) ? forSession(isCurrent, result) : result;
    };

  return new Proxy(client, {
    get(_, name) {
      const value: unknown = Reflect.get(client, name);
      if (!isOperation(value) && !isRecord(value)) return value;
      const own = known.get(value) ?? (isOperation(value) ? operation(value) : withinSession(value));
      known.set(value, own);
      return own;
    },
  });
}

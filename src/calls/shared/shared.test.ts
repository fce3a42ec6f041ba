/*
 * Checks the rules that calls lean on: a lifetime drops late results and closes what it owns, a
 * queue keeps its steps in order, and `keepAlive` waits while a registered kind of call is busy.
 * The tests settle promises by hand or wait on short real timers, so the order of lines inside a
 * test is part of what it proves.
 */
import { keepAlive, registerCallHold } from './keepAlive';
import { Lifetime } from './lifetime';
import { StepQueue } from './stepQueue';

describe('what somebody waits for', () => {
  test('is dropped when it comes after the end, and the step that waited ends there', async () => {
    const life = new Lifetime();
    const coming = Promise.withResolvers<string>();
    const reached = jest.fn();
    const drop = jest.fn();
    void life.ifWanted(coming.promise, drop).then(reached, reached);
    // Already rejected, but promise callbacks run after this synchronous code, so the lifetime is
    // over before the error could get through.
    void life.ifWanted(Promise.reject(new Error('late'))).then(reached, reached);
    life.end();
    coming.resolve('stream');
    await new Promise((wake) => setTimeout(wake));
    expect(drop).toHaveBeenCalledWith('stream');
    expect(reached).not.toHaveBeenCalled();
  });

  test('closes with its lifetime, the newest first, and at once when that is over', () => {
    const closed: string[] = [];
    const life = new Lifetime();
    const part = life.part();
    life.own(() => closed.push('microphone'));
    life.own(() => {
      throw new Error('stuck');
    });
    // The part was made before the microphone was owned, so it closes after it, although this
    // entry was added later.
    part.own(() => closed.push('ringing'));
    const closeEarly = life.own(() => closed.push('notice'));
    closeEarly();
    life.end();
    // A second end must not close anything again.
    life.end();
    expect(closed).toEqual(['notice', 'microphone', 'ringing']);
    life.part().own(() => closed.push('late'));
    expect(closed.at(-1)).toBe('late');
  });
});

test('steps run in their order, and one that fails does not stop the next', async () => {
  const done: number[] = [];
  const queue = new StepQueue(new Lifetime());
  const slow = queue.add(async () => {
    await new Promise((wake) => setTimeout(wake, 5));
    done.push(1);
    throw new Error('refused');
  });
  const next = queue.add(async () => done.push(2));
  await expect(slow).rejects.toThrow('refused');
  await next;
  expect(done).toEqual([1, 2]);
});

test('the app is kept running until the last kind of call is over', async () => {
  await keepAlive();
  const listeners = new Set<() => void>();
  let busy = true;
  const subscribe = (listener: () => void) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  };
  registerCallHold({ busy: () => busy, subscribe });
  const finished = jest.fn();
  const running = keepAlive().then(finished);
  // A notice while `busy` is still true must not finish the wait.
  for (const listener of listeners) listener();
  await Promise.resolve();
  expect(finished).not.toHaveBeenCalled();
  busy = false;
  for (const listener of listeners) listener();
  await running;
  expect(listeners.size).toBe(0);
});

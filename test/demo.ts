import { demoState } from '@/demo/demoState';

/** Puts the demo as it is when the app starts, on a clock that the test moves. */
export function startDemo(): void {
  jest.useFakeTimers();
  Object.assign(demoState, { role: 'admin', personal: null, platform: false });
}

/** The answer of a demo operation, without the wait for it. */
export async function inDemo<Answer>(call: Promise<Answer>): Promise<Answer> {
  // A refusal comes while the clock is being moved, before the caller can look at it.
  call.catch(() => {});
  await jest.advanceTimersByTimeAsync(2500);
  return call;
}

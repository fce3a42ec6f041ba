import { ApiError } from '@/api/errors';
import type { Lifetime } from './lifetime';

const STEP_MS = 350;

/** A second try may succeed. */
const isTemporary = (error: unknown) => !(error instanceof ApiError) || error.status === 0 || error.status >= 500;

/** Repeats a request of a call, `attempts` times in all, waiting a little longer each time. */
export async function retry<T>(request: () => Promise<T>, attempts: number, life?: Lifetime): Promise<T> {
  for (let attempt = 1; ; attempt += 1) {
    try {
      return await request();
    } catch (error) {
      if (attempt >= attempts || !isTemporary(error)) throw error;
      await new Promise<void>((wake) => {
        if (life) life.after(STEP_MS * attempt, wake);
        else setTimeout(wake, STEP_MS * attempt);
      });
    }
  }
}

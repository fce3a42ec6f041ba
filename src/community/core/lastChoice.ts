import { isUnanswered } from '@/api/errors';
import { whenAccountChanges } from './communityStores';

/** Pauses before a request that got no answer is repeated. */
const RETRY_PAUSES_MS = [1000, 3000];

interface Choice<Value, Shown, Answer extends Shown> {
  value: Value;
  /** What the screen showed before. */
  before: Shown;
  /** What the screen shows until the server has answered. */
  meanwhile: Shown;
  show(fields: Shown): void;
  /** Sets the value. Setting it twice is the same as once. */
  send(value: Value): Promise<Answer>;
  done?(answer: Answer): void;
  failed(error: unknown, value: Value): void;
}

interface Wish {
  value: unknown;
}

/** Choices that the server has not confirmed yet, each under its name. */
const wishes = new Map<string, Wish>();
whenAccountChanges(() => wishes.clear());

const pause = (ms: number) => new Promise<void>((wake) => setTimeout(wake, ms));

/**
 * Shows a choice at once and sends it. The last choice wins on the screen and on the server: one request is under way
 * at a time, and what was chosen meanwhile follows it. Nothing happens any more once another account is signed in.
 */
export async function choose<Value, Shown, Answer extends Shown>(
  name: string,
  choice: Choice<Value, Shown, Answer>,
): Promise<void> {
  const { value, before, meanwhile, show, send, done, failed } = choice;
  show(meanwhile);
  const underWay = wishes.get(name);
  if (underWay) {
    underWay.value = value;
    return;
  }

  const wish = { value };
  let confirmed = before;
  wishes.set(name, wish);
  const isCurrent = () => wishes.get(name) === wish;
  const pauses = [...RETRY_PAUSES_MS];
  while (isCurrent()) {
    const sent = wish.value;
    try {
      const answer = await send(sent);
      confirmed = answer;
      if (!isCurrent() || wish.value !== sent) continue;
      wishes.delete(name);
      show(answer);
      done?.(answer);
    } catch (error) {
      if (!isCurrent() || wish.value !== sent) continue;
      const wait = isUnanswered(error) ? pauses.shift() : undefined;
      if (wait !== undefined) {
        await pause(wait);
        continue;
      }
      wishes.delete(name);
      show(confirmed);
      failed(error, sent);
    }
  }
}

import { isUnanswered } from '@/api/errors';
import { doubtCache } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { repeated } from './repeated';
import { sendInOrder } from './sendInOrder';

interface Choice<Value, Shown, Answer extends Shown> {
  value: Value;
  /** What the screen showed before. */
  before: Shown;
  /** What the screen shows until the server has answered. */
  meanwhile: Shown;
  show(fields: Shown): void;
  /** Sets the value. Without an answer it is sent again: setting it twice is the same as once. */
  send(value: Value): Promise<Answer>;
  done?(answer: Answer): void;
  failed(error: unknown, value: Value): void;
  /** Choices that share a line go out one after the other: the answer to each tells of the others, too. */
  line?: string;
}

// biome-ignore lint/suspicious/noExplicitAny: under one name, all choices have the same types.
type AnyChoice = Choice<any, any, any>;

/** The newest choice under each name, until the server has confirmed it. */
const open = new Map<string, { newest: AnyChoice }>();

useSession.subscribe((now, before) => {
  if (now.token !== before.token || now.tenantOverride !== before.tenantOverride) open.clear();
});

/**
 * Shows a choice at once and sends it. The last choice wins on the screen and on the server: one request is under way
 * at a time, and what was chosen meanwhile follows it. What fails is taken back. Nothing happens any more once another
 * account or business is open.
 */
export async function choose<Value, Shown, Answer extends Shown>(
  name: string,
  choice: Choice<Value, Shown, Answer>,
): Promise<void> {
  choice.show(choice.meanwhile);
  const underWay = open.get(name);
  if (underWay) {
    underWay.newest = choice;
    return;
  }

  const wish: { newest: Choice<Value, Shown, Answer> } = { newest: choice };
  open.set(name, wish);
  const isOver = () => open.get(name) !== wish;
  let confirmed = choice.before;
  let sent = choice;
  const attempt = async () => {
    if (isOver()) return null;
    sent = wish.newest;
    return sent.send(sent.value);
  };
  const send = () => repeated(attempt, () => wish.newest.value === sent.value);

  while (!isOver()) {
    try {
      const answer = await (choice.line === undefined ? send() : sendInOrder(choice.line, send));
      if (answer === null || isOver()) return;
      confirmed = answer;
      if (wish.newest.value !== sent.value) continue;
      open.delete(name);
      wish.newest.show(answer);
      wish.newest.done?.(answer);
    } catch (error) {
      if (isOver()) return;
      if (wish.newest.value !== sent.value) continue;
      open.delete(name);
      wish.newest.show(confirmed);
      // After it has been shown, which passes for an answer of the server.
      if (isUnanswered(error)) doubtCache();
      wish.newest.failed(error, sent.value);
    }
  }
}

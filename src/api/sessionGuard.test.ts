/*
 * Checks that answers reach their caller only while the session lasts in which they were asked
 * for. `slowClient` holds its promises open, so a test can end the session between question and
 * answer; `settled` then tells what arrived.
 */
import { ApiError } from './errors';
import { endSession, withinSession } from './sessionGuard';

/** Answers when the test says so. */
function slowClient() {
  const waiting: { answer(value: string): void; refuse(error: Error): void }[] = [];
  const ask = () => new Promise<string>((answer, refuse) => void waiting.push({ answer, refuse }));
  return { waiting, client: withinSession({ ask, address: () => 'here', part: { ask } }) };
}

/**
 * Gives null for a promise still open after 5 ms. The symbol cannot be mistaken for a real answer.
 */
const settled = async (promise: Promise<unknown>) => {
  const nothing = Symbol('nothing');
  const wait = new Promise((wake) => setTimeout(() => wake(nothing), 5));
  const result = await Promise.race([promise.catch((error: Error) => error.message), wait]);
  return result === nothing ? null : result;
};

test.each([
  ['an answer', false, 'news', 'news'],
  ['a late answer', true, 'news', null],
  ['a refusal', false, new ApiError('No.', 403), 'No.'],
  ['a late refusal', true, new ApiError('No.', 403), null],
  ['what the caller gave up', true, new ApiError('Given up.', -1), 'Given up.'],
])('%s reaches only the session that asked', async (_, isOver, result, expected) => {
  for (const part of ['whole', 'part'] as const) {
    const { waiting, client } = slowClient();
    const asking = part === 'part' ? client.part.ask() : client.ask();
    // Must follow the call, since the guard notes the session's number when the operation is
    // called.
    if (isOver) endSession();
    if (typeof result === 'string') waiting[0]!.answer(result);
    else waiting[0]!.refuse(result);
    expect(await settled(asking)).toBe(expected);
  }
});

test('what needs no server is given at once', () => {
  expect(slowClient().client.address()).toBe('here');
});

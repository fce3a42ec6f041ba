import { badAnswerError, isRecord } from './errors';

function recordOf(answer: unknown): Record<string, unknown> {
  if (!isRecord(answer)) throw badAnswerError();
  return answer;
}

/** A field of an answer, which has to be there; its value may be null. */
export function fieldOf<T>(answer: unknown, name: string): T {
  const value = recordOf(answer)[name];
  if (value === undefined) throw badAnswerError();
  return value as T;
}

/** The whole answer, which has to be a record: an empty one or a list must not reach a screen that reads fields. */
export async function record<T>(request: Promise<unknown>): Promise<T> {
  return recordOf(await request) as T;
}

/** One field of the answer. */
export async function field<T>(request: Promise<unknown>, name: string): Promise<T> {
  return fieldOf(await request, name);
}

/** For requests whose success is all there is to know. */
export async function done(request: Promise<unknown>): Promise<void> {
  await request;
}

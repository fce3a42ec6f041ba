import { list } from '@/api/readers/core';
import { message } from '@/api/readers/messages';
import type { Message, SendInput, UploadInput } from '@/api/records/chat';
import { getJSON, setJSON } from '@/api/storage';
import { isLocal } from './mergeMessages';
import type { ThreadsStore } from './threadState';

/** Removed at sign-out with the rest of the account. */
const KEY = 'chat.unsent';

type UnsentText = Message & { client_id: string; retry: SendInput };

export const isUpload = (payload: SendInput | UploadInput): payload is UploadInput => 'kind' in payload;

const isUnsentText = (one: Message): one is UnsentText => Boolean(one.client_id && one.retry && !isUpload(one.retry));

/** Texts that the server has not confirmed, in the order in which they were written. They outlive the app's end. */
export const unsentTexts = (): UnsentText[] => (list(message)(getJSON(KEY, null)) as Message[]).filter(isUnsentText);

/** Those of this run. */
let known: readonly UnsentText[] = [];

/** Keeps on the phone what the threads hold of such texts, except where nobody can come back to them. */
export function keepUnsentTexts({ threads }: ThreadsStore): void {
  const now = Object.values(threads).flatMap(({ gone, messages }) =>
    gone ? [] : messages.slice(messages.findLastIndex((one) => !isLocal(one)) + 1).filter(isUnsentText),
  );
  if (now.length === known.length && now.every((one, place) => one === known[place])) return;
  const own = new Set([...known, ...now].map(({ client_id }) => client_id));
  known = now;
  // In a browser, another tab may have some, too.
  setJSON(KEY, [...unsentTexts().filter(({ client_id }) => !own.has(client_id)), ...now]);
}

import type { Message, SendInput, UploadInput } from '@/api/records/chat';
import { message } from '@/api/records/chatMessages';
import { list } from '@/api/records/core';
import { getJSON, setJSON } from '@/api/storage';
import { isLocal } from './mergeMessages';
import type { ThreadsStore } from './threadState';

/** Removed at sign-out with the rest of the account. */
const KEY = 'chat.unsent';

type Unsent = Message & { client_id: string; retry: SendInput | UploadInput };

export const isUpload = (payload: SendInput | UploadInput): payload is UploadInput => 'kind' in payload;

/** What a browser's user has chosen is gone with the page; a phone keeps the file until the account signs out. */
const outlivesApp = (payload: SendInput | UploadInput) => !isUpload(payload) || payload.uri.startsWith('file:');

const isUnsent = (one: Message): one is Unsent => Boolean(one.client_id && one.retry && outlivesApp(one.retry));

/** Messages that the server has not confirmed, in the order in which they were written. They outlive the app's end. */
export const unsentMessages = (): Unsent[] => (list(message)(getJSON(KEY, null)) as Message[]).filter(isUnsent);

/** Those of this run. */
let known: readonly Unsent[] = [];

/** Keeps on the phone what the threads hold of such messages, except where nobody can come back to them. */
export function keepUnsentMessages({ threads }: ThreadsStore): void {
  const now = Object.values(threads).flatMap(({ gone, messages }) =>
    gone ? [] : messages.slice(messages.findLastIndex((one) => !isLocal(one)) + 1).filter(isUnsent),
  );
  // A file on its way tells of its progress many times.
  const isKept = ({ client_id, pending }: Unsent, place: number) =>
    client_id === known[place]?.client_id && pending === known[place].pending;
  if (now.length === known.length && now.every(isKept)) return;
  const own = new Set([...known, ...now].map(({ client_id }) => client_id));
  known = now;
  // In a browser, another tab may have some, too.
  setJSON(KEY, [...unsentMessages().filter(({ client_id }) => !own.has(client_id)), ...now]);
}

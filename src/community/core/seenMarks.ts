import { getApi } from '@/api/apiFactory';
import { whenAccountChanges } from './communityStores';

const GATHER_MS = 3000;
const BATCH = 50;

/** Posts marked since the last reset. */
let marked = new Set<number>();
/** Those of them that have not been sent. */
let queue: number[] = [];
let timer: ReturnType<typeof setTimeout> | undefined;

/** Notes that the user has seen a post. Posts beyond a full batch wait for the next one that is marked. */
export function markSeen(postId: number): void {
  if (marked.has(postId)) return;
  marked.add(postId);
  queue.push(postId);
  timer ??= setTimeout(send, GATHER_MS);
}

async function send(): Promise<void> {
  timer = undefined;
  const batch = queue.splice(0, BATCH);
  if (!batch.length) return;
  const mine = marked;
  try {
    await getApi().community.seen(batch);
  } catch {
    // They count once they are seen again.
    for (const id of batch) mine.delete(id);
  }
}

export function resetSeen(): void {
  marked = new Set();
  queue = [];
  clearTimeout(timer);
  timer = undefined;
}

whenAccountChanges(resetSeen);

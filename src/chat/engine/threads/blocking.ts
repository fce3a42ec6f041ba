import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { useThreads } from './threads';

/** What tells who has blocked whom, beside the conversations. The community hides blocked people. */
const TELLING = [chatKeys.profile, chatKeys.allPersons, chatKeys.allPeople, chatKeys.requests, ['community']];

/** After somebody has been blocked or let in again. Their conversation is for the caller to renew. */
export function refreshBlocked(): void {
  for (const queryKey of TELLING) void queryClient.invalidateQueries({ queryKey });
}

/** The same where their conversation may lie beneath the screen. */
export function showBlocked(userId: number): void {
  refreshBlocked();
  const { threads, refreshDetail } = useThreads.getState();
  for (const [id, { detail }] of Object.entries(threads)) {
    if (detail?.peer_id === userId) void refreshDetail(Number(id));
  }
}

import { kv } from '@/api/storage';

const INVITE_KEY = 'invite.pending.v1';

/** The code in a pasted or typed invitation, which may be a whole link. */
export function parseInvite(text: string | null | undefined): string | null {
  const typed = text?.trim() ?? '';
  const code = /(?:^|\/)t\/([a-z0-9]{6,16})(?=[/?#]|$)/i.exec(typed)?.[1] ?? /^[a-z0-9]{6,16}$/i.exec(typed)?.[0];
  return code?.toLowerCase() ?? null;
}

/** Keeps an invitation that arrived while nobody was signed in, until the server has told what it leads to. */
export function setPendingInvite(code: string): void {
  kv.set(INVITE_KEY, code);
}

/** The invitation that is about to open. */
export const pendingInvite = (): string | null => kv.getString(INVITE_KEY) || null;

export function dropPendingInvite(code: string): void {
  if (pendingInvite() === parseInvite(code)) kv.remove(INVITE_KEY);
}

import type { ConversationKind } from '@/api/records/conversations';

const WATCH_KINDS: ReadonlySet<string> = new Set<ConversationKind>(['direct', 'direct_x', 'group', 'group_x']);

/** Whether people of such a conversation can watch something together. */
export const watchAllowedKind = (kind: string | null | undefined): boolean => WATCH_KINDS.has(kind ?? '');

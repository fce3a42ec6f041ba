/*
 * Collects what a watch screen needs to know about its place and its user: title, rights, user id
 * and quick reactions. A negative `conv` is a room, which has no thread and takes its title from
 * the caller. A conversation is described by its thread's detail, or by its entry in the
 * conversation list while that detail is not loaded.
 */
import { useSession } from '@/api/sessionStore';
import { useChatConfig } from '@/chat/engine/config/chatConfigQuery';
import { findConversation } from '@/chat/engine/conversations/conversationList';
import { canCallGroup } from '@/chat/engine/conversations/conversationRules';
import { useThreads } from '@/chat/engine/threads/threads';
import { watchAllowedKind } from '../core/watchRules';

const EMOJIS = ['❤️', '😂', '😮', '👏', '🔥', '😢'];
const EMOJIS_MAX = 6;
const FOR_TWO: ReadonlySet<string> = new Set(['direct', 'direct_x', 'support', 'self']);

/** What the screen knows of the conversation, or of a room, whose name comes with the address. */
export function useWatchFacts(conv: number, roomName: string) {
  const isRoom = conv < 0;
  const detail = useThreads(({ threads }) => (isRoom ? null : (threads[conv]?.detail ?? null)));
  const me = useSession((session) => session.me);
  const config = useChatConfig().data;
  const row = detail ?? (isRoom ? undefined : findConversation(conv));
  // Without an entry, as in a room, the kind counts as 'direct', which makes `isGroup` false.
  const kind = row?.kind ?? 'direct';
  // An empty list from the config ends in EMOJIS too, because the result below tests the length.
  const emojis = config?.quick_reactions?.slice(0, EMOJIS_MAX);
  return {
    conv,
    isRoom,
    title: isRoom ? roomName : (row?.title ?? ''),
    isGroup: !FOR_TWO.has(kind),
    isAdmin: detail?.is_admin === true,
    mayStart: isRoom || (watchAllowedKind(kind) && detail?.can_post !== false && !detail?.blocked),
    mayTalk: !isRoom && canCallGroup({ me, config, kind, detail }),
    userId: me?.user.id ?? null,
    emojis: emojis?.length ? emojis : EMOJIS,
  };
}

export type WatchFacts = ReturnType<typeof useWatchFacts>;

/*
 * Decides which actions a message offers, without side effects. menuActions works out a yes or no
 * for each action from the message, the user, the pro block and the thread's facts, and returns
 * the names that hold. The other exported checks answer the same kind of question for selections
 * and for the pin label.
 */
import type { Message, MessagePin, ProChatConfig } from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { canEditNow } from '@/chat/engine/conversations/chatOptions';
import { hasFailed } from '@/chat/engine/messages/messageDelivery';
import { isSelectable } from '@/chat/engine/threads/threadRules';
import type { ThreadFacts } from '@/chat/thread/threadFacts';

/** The heart includes the character that selects its coloured form. */
export const DEFAULT_QUICK_REACTIONS = ['\u2764\uFE0F', '👍', '😂', '😮', '😢', '🙏'] as const;

/** Stored by the server, not deleted, and not being sent. */
const isLive = ({ id, deleted, pending }: Message): boolean => id > 0 && !deleted && !pending;

/**
 * Does not look at pending: an unsent message is ruled out by its negative id. Any view_once
 * object blocks forwarding, whether the photo has been opened or not.
 */
export const canForward = ({ id, deleted, type, view_once }: Message): boolean =>
  id > 0 && !deleted && type !== 'system' && type !== 'poll' && !view_once;

/** Only texts can be copied. */
export const canCopyAll = (messages: readonly Message[]): boolean =>
  messages.length > 0 && messages.every(({ type, deleted, body }) => type === 'text' && !deleted && Boolean(body));

/**
 * The order here has no effect. A new name also needs an entry in menuActions and a case in the
 * menu's switch.
 */
export type MenuAction =
  | 'retry'
  | 'reply'
  | 'forward'
  | 'copy'
  | 'edit'
  | 'pin'
  | 'save'
  | 'receipts'
  | 'translate'
  | 'transcribe'
  | 'dropLink'
  | 'saveFile'
  | 'shareFile'
  | 'select'
  | 'delete'
  | 'discard'
  | 'report';

export interface MenuPlace {
  me: Me | null;
  pro: ProChatConfig | null;
  facts: ThreadFacts;
  readReceipts: boolean;
  /**
   * Needed for the label of the pin row; menuActions leaves it out.
   */
  pins: readonly MessagePin[];
}

/**
 * Either source is enough, so a message without the flag still counts as pinned when the thread's
 * list names it.
 */
export const isPinned = (m: Message, pins: readonly MessagePin[]): boolean =>
  m.pinned === true || pins.some(({ message_id }) => message_id === m.id);

/** What can be done with a message, in the order in which the menu offers it. */
export function menuActions(m: Message, { me, pro, facts, readReceipts }: MenuPlace): MenuAction[] {
  const live = isLive(m);
  // Without a session no message counts as the user's own.
  const mine = me !== null && m.user_id === me.user.id;
  const isPro = pro !== null;
  const isKept = isPro && live && m.type !== 'system' && !m.view_once;
  // A photo to see once cannot be saved or shared.
  const hasFile = !m.deleted && !m.view_once && m.attachment !== null && ['file', 'image', 'voice'].includes(m.type);
  // A message can be pending and failed at once. While it is merely on its way it can be answered
  // but not retried or discarded; once failed, it is the other way round.
  const failed = hasFailed(m);
  // Needs a sender and a stored message, which leaves out system lines and unsent messages.
  const isSomebodyElses = !mine && Boolean(m.user_id) && m.id > 0 && !m.user_mirelo;

  // Record demands an entry for each action, so none can be forgotten.
  const offered: Record<MenuAction, boolean> = {
    retry: failed,
    reply: !m.deleted && !failed && facts.canPost,
    forward: isPro && live && canForward(m),
    copy: !m.deleted && (m.type === 'text' || m.type === 'card') && Boolean(m.body),
    edit: mine && canEditNow(m),
    pin: isKept && facts.canPin,
    save: isKept,
    receipts: isPro && live && mine && facts.groupLike && readReceipts,
    translate: facts.kioUsable && live && m.type === 'text' && Boolean(m.body),
    transcribe: facts.kioUsable && live && m.type === 'voice',
    dropLink: isPro && live && mine && Boolean(m.link),
    saveFile: hasFile,
    shareFile: hasFile,
    select: isSelectable(m),
    delete: isSelectable(m),
    discard: failed,
    report: isSomebodyElses && facts.kind !== 'support' && !facts.self && !me?.user.platform_owner,
  };
  // Object.keys returns such names in the order they were written, so the order of the entries
  // above is the order of the menu.
  return (Object.keys(offered) as MenuAction[]).filter((action) => offered[action]);
}

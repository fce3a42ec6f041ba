import type { ReportTarget } from '@/account/core/reportTarget';
import type { CardKind, ChatConfig, ConversationDetail, ConversationSummary, ProChatConfig } from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { canShareCards } from '@/chat/composer/cardRules';
import { canCallGroup, canCallPerson, conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { watchAllowedKind } from '@/watch/core/watchRules';

interface Known {
  id: number;
  detail: ConversationDetail | null;
  /** The row in the conversation list, used until the detail is loaded. */
  row: ConversationSummary | undefined;
  me: Me | null;
  config: ChatConfig | undefined;
  pro: ProChatConfig | null;
  personal: boolean;
}

/** Everything the thread's screen derives from its conversation. */
export function threadFacts({ id, detail, row, me, config, pro, personal }: Known) {
  const kind = detail?.kind ?? row?.kind ?? 'direct';
  const name = conversationTitle({ kind, title: detail?.title ?? row?.title ?? '' });
  const avatar = detail?.avatar ?? row?.avatar ?? null;
  const peerId = detail?.peer_id ?? row?.peer_id ?? null;
  const canPost = detail?.can_post !== false;
  const sharesCards = canShareCards({ cards: pro?.cards, personal, cardsAllowed: detail?.cards_allowed, kind });
  const callPlace = { me, config, kind, detail };

  const reportTarget = (): ReportTarget | null => {
    if (me?.user.platform_owner) return null;
    if ((kind === 'direct' || kind === 'direct_x') && peerId) {
      return { type: 'user', userId: peerId, conversationId: id, name, avatar };
    }
    if (kind === 'group' || kind === 'group_x') return { type: 'group', conversationId: id, name };
    return null;
  };

  return {
    kind,
    name,
    avatar,
    peerId,
    directLike: ['direct', 'direct_x', 'support'].includes(kind),
    groupLike: ['group', 'group_x', 'branch', 'announce'].includes(kind),
    self: kind === 'self',
    disappearSeconds: detail?.disappear_seconds ?? row?.disappear_seconds ?? 0,
    kioUsable: pro?.kio.available === true && detail?.kio?.allowed === true,
    canPin: pro !== null && detail?.can_pin !== false,
    /** Unknown counts as allowed. */
    canPost,
    canWatch: Boolean(config?.watch) && config?.watch?.enabled !== false && watchAllowedKind(kind) && canPost,
    canCallPerson: canCallPerson(callPlace),
    canCallGroup: canCallGroup(callPlace),
    cardKinds: sharesCards ? ((pro?.cards ?? []) as CardKind[]) : [],
    reportTarget: reportTarget(),
  };
}

export type ThreadFacts = ReturnType<typeof threadFacts>;

type Closed = Pick<ConversationDetail, 'blocked' | 'suspended' | 'kind' | 'can_post' | 'peer_id'>;

/** Why the user cannot write here, or null where they can. */
export function closedNotice(detail: Closed | null): { text: string; unblock: number | null } | null {
  if (!detail || detail.can_post === true) return null;
  const because = (text: string, unblock: number | null = null) => ({ text, unblock });
  if (detail.blocked === 'me') {
    return because('Bu kişiyi engellediniz. Yazmak için engeli kaldırın.', detail.peer_id || null);
  }
  if (detail.blocked === 'them') return because('Bu kişiye mesaj gönderemezsiniz.');
  if (detail.suspended) return because('İşletmeler arası mesajlaşmanız askıya alındı.');
  if (detail.kind === 'announce') return because('Duyurulara yalnızca yöneticiler yazabilir.');
  return because('Bu sohbete yazamazsınız.');
}

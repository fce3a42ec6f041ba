import type {
  ChatConfig,
  ConversationDetail,
  ConversationKind,
  ConversationSummary,
  Member,
  ProChatConfig,
} from '@/api/records/chat';
import type { Me } from '@/api/records/session';
import { isMutedNow } from '@/chat/engine/conversations/chatOptions';
import { canCallPerson } from '@/chat/engine/conversations/conversationRules';

export const CONVERSATION_KIND_LABELS: Record<ConversationKind, string> = {
  direct: 'Birebir sohbet',
  direct_x: 'İşletmeler arası sohbet',
  group: 'Grup',
  group_x: 'Kişisel grup',
  branch: 'Şube kanalı',
  announce: 'Duyuru kanalı',
  support: 'Mirelo Destek',
  self: 'Kendime not',
};

interface Known {
  detail: ConversationDetail;
  /** The conversation's row of the list, when the list has it. */
  row: ConversationSummary | undefined;
  me: Me | null;
  config: ChatConfig | undefined;
  pro: ProChatConfig | null;
}

/** What the page of a conversation offers to this user. */
export interface InfoFacts extends Known {
  id: number;
  group: boolean;
  /** With one other person; support does not count. */
  direct: boolean;
  support: boolean;
  platform: boolean;
  canCall: boolean;
  muted: boolean;
  /** Who can be blocked and reported. */
  peer: Member | undefined;
  /** The user may pin it in the list. */
  canPinInList: boolean;
}

export function infoFacts(known: Known): InfoFacts {
  const { detail, row, me, config, pro } = known;
  const { kind } = detail;
  const platform = me?.user.platform_owner === true;
  const support = kind === 'support';
  return {
    ...known,
    id: detail.id,
    group: kind === 'group' || kind === 'group_x',
    direct: kind === 'direct' || kind === 'direct_x',
    support,
    platform,
    canCall: canCallPerson({ me, config, kind, detail }),
    muted: isMutedNow({ muted: detail.muted, muted_until: row?.muted_until }),
    peer: detail.members.find(({ id }) => id === detail.peer_id),
    canPinInList: pro !== null && row !== undefined && !support && !platform,
  };
}

/** What stands beside a member's name. */
export function memberTag({ owner, admin }: Pick<Member, 'owner' | 'admin'>, group: boolean): string | null {
  if (owner) return group ? 'Sahip' : 'Yönetici';
  return admin ? 'Yönetici' : null;
}

export interface MemberMenu {
  /** The role that the menu can give. */
  role: 'admin' | 'member' | null;
  remove: boolean;
  report: boolean;
}

/** What the user may do with another member, besides looking at their page. */
export function memberMenu({ detail, group, pro, platform, support }: InfoFacts, member: Member): MemberMenu {
  const rules = detail.is_owner && group;
  return {
    role: rules && pro !== null ? (member.admin ? 'member' : 'admin') : null,
    remove: rules,
    report: !member.mirelo && !platform && !support,
  };
}

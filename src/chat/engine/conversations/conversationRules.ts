import type { ChatConfig, ConversationDetail, ConversationKind, ConversationSummary } from '@/api/records/chat';
import type { Me } from '@/api/records/session';

/** The name of a conversation wherever a screen lists it. */
export const conversationTitle = ({ kind, title }: { kind: ConversationKind; title: string }): string =>
  kind === 'self' ? 'Kendime not' : title;

/** Whether a row looks unread: by messages, or because the user marked it so. */
export const looksUnread = ({ unread, marked_unread }: Pick<ConversationSummary, 'unread' | 'marked_unread'>) =>
  unread > 0 || marked_unread === true;

interface CallPlace {
  me: Me | null;
  config: ChatConfig | undefined;
  kind: ConversationKind;
  detail: Pick<ConversationDetail, 'can_post' | 'blocked'> | null;
}

// An absent permission allows; only an express "no" forbids.
const mayCall = ({ me, detail }: CallPlace) =>
  me?.features.calls === true && me.permissions.calls !== false && detail?.can_post !== false;

export const canCallPerson = (place: CallPlace): boolean =>
  place.config?.calls?.enabled === true &&
  ['direct', 'direct_x', 'support'].includes(place.kind) &&
  !place.detail?.blocked &&
  mayCall(place);

export const canCallGroup = (place: CallPlace): boolean =>
  place.config?.group_calls?.enabled === true && ['group', 'group_x'].includes(place.kind) && mayCall(place);

/** Conversations that the business and the personal world both know. */

import type { ConversationSummary, Member } from '@/api/records/chat';
import { demoBadges, mockMember } from '../../people/demoPeople';
import { OTHER_OWNER, SUPPORT_AGENT } from '../../personas';
import { conv } from '../chatBuilders';

/**
 * `mirelo: true` matters beyond display: the automatic answer in `sendOperations.ts` copies it to
 * `user_mirelo` of its message.
 */
export const supportAgent = mockMember(
  SUPPORT_AGENT.id,
  SUPPORT_AGENT.name,
  'Mirelo Ekibi',
  'Mirelo',
  [demoBadges.mirelo_team],
  { mirelo: true },
);

export const otherOwner = mockMember(
  OTHER_OWNER.id,
  OTHER_OWNER.name,
  `@${OTHER_OWNER.handle}`,
  OTHER_OWNER.business,
  [demoBadges.beta],
  { handle: OTHER_OWNER.handle },
);

/**
 * `more` is spread after the defaults, so a caller can add or replace fields of the row, as the
 * business world does with `unread: 1`. It does not reach the detail in the last argument.
 */
export const supportChat = (members: readonly Member[], more: Partial<ConversationSummary> = {}) =>
  conv(
    {
      id: 1,
      kind: 'support',
      title: SUPPORT_AGENT.name,
      subtitle: 'Resmî destek · Mirelo ekibi',
      verified: true,
      handle: SUPPORT_AGENT.handle,
      ...more,
    },
    members,
    { verified: true, badges: [demoBadges.mirelo_team] },
  );

/**
 * `peer_read: 0` lies below every message id, so no own message here counts as read by the other
 * side at the start.
 */
export const otherOwnerChat = (members: readonly Member[], more: Partial<ConversationSummary> = {}) =>
  conv(
    {
      id: 6,
      kind: 'direct_x',
      title: OTHER_OWNER.name,
      subtitle: `@${OTHER_OWNER.handle} · ${OTHER_OWNER.business}`,
      peer_id: OTHER_OWNER.id,
      handle: OTHER_OWNER.handle,
      ...more,
    },
    members,
    { peer_read: 0, badges: [demoBadges.beta] },
  );

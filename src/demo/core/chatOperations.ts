/*
 * Builds the demo's chat, people and realtime operations from a list of names handed to
 * `comingOperations`. The names are spelled out because types do not exist at run time, so an
 * operation added to one of the joined types needs its name in the list too.
 */
import type { ChatCoreOperations, RealtimeOperations } from '@/api/records/chat';
import type { PeopleOperations, SupportOperations } from '@/api/records/people';
import { comingOperations } from './answering';
import type { MockApi } from './MockApi';

/**
 * Takes only `openSupport` from the support operations.
 */
export type ChatGroup = ChatCoreOperations &
  RealtimeOperations &
  PeopleOperations &
  Pick<SupportOperations, 'openSupport'>;

/** Read `mock.s` and `mock.pro` at each call: another account gets another world. */
export const chatOperations = (_mock: MockApi): ChatGroup =>
  comingOperations<ChatGroup>([
    'chatConfig',
    'conversations',
    'conversation',
    'messages',
    'send',
    'upload',
    'edit',
    'remove',
    'deleteMessages',
    'clearConversation',
    'react',
    'markRead',
    'typing',
    'mute',
    'leave',
    'rename',
    'addMembers',
    'removeMember',
    'presence',
    'search',
    'wait',
    'team',
    'searchPeople',
    'person',
    'openDirect',
    'createGroup',
    'requests',
    'sendRequest',
    'acceptRequest',
    'declineRequest',
    'withdrawRequest',
    'block',
    'unblock',
    'openSupport',
  ]);

import { getApi } from '@/api/apiFactory';
import type { ConversationSummary } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { CONV_KEY, type ConversationCache } from '@/chat/engine/conversations/conversationList';
import { sendOnce } from '@/services/sendOnce';

const isGroup = ({ kind }: ConversationSummary): boolean => kind === 'group' || kind === 'group_x';

/** Makes a group and gives its id, also when the answer to the first attempt got lost. */
export const createGroupOnce = (name: string, userIds: readonly number[]): Promise<number> =>
  sendOnce<ReadonlySet<number>, number>({
    key: JSON.stringify(['group', name, userIds]),
    before: () => new Set(queryClient.getQueryData<ConversationCache>(CONV_KEY)?.list.map(({ id }) => id)),
    send: () => getApi().createGroup(name, userIds),
    async find(known) {
      const { conversations } = await getApi().conversations();
      const made = conversations.find((one) => isGroup(one) && one.title === name && !known.has(one.id));
      return made?.id ?? null;
    },
  });

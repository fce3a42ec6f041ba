import { getApi } from '@/api/apiFactory';
import type { BotFlow, BotFlowInput, BotStoreView } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { repeated } from '@/services/repeated';
import { sendOnce } from '@/services/sendOnce';
import { SK } from '../core/spaceRules';

/** Saves a bot of the space. A new one is made once only: when no answer came, it may be there already. */
export function saveBot(spaceId: number, botId: number | null, flow: BotFlowInput): Promise<{ bot: BotFlow }> {
  const { spaces } = getApi();
  if (botId !== null) return repeated(() => spaces.updateBot(botId, flow));
  return sendOnce({
    key: `bot:${spaceId}:${flow.name}`,
    before: () => queryClient.getQueryData<BotStoreView>(SK.bots(spaceId))?.custom.map(({ id }) => id),
    send: () => spaces.saveBot(spaceId, flow),
    async find(known) {
      const { custom } = await spaces.bots(spaceId);
      const made = known && custom.find(({ id, name }) => name === flow.name && !known.includes(id));
      // The flow may have been changed since the first attempt.
      return made ? spaces.updateBot(made.id, flow) : null;
    },
  });
}

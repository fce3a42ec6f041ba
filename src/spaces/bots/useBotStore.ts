import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import type { BotListing, BotStoreView } from '@/api/records/spaces';
import { putAnswer, queryClient } from '@/api/serverCache';
import { removal } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { actionSheet } from '@/ui/actionSheets';
import { Trash2 } from '@/ui/icons';
import { haptic } from '@/ui/kit/haptic';
import { SK } from '../core/spaceRules';
import { firstSteps, MANAGERS_ONLY, whatItDoes } from './storeRules';

export const useBotStore = (spaceId: number) =>
  useQuery({
    queryKey: SK.bots(spaceId),
    queryFn: () => getApi().spaces.bots(spaceId),
    enabled: spaceId > 0,
  });

interface BotButton {
  adding: boolean;
  /** Adds the bot, or tells what an added one does. */
  press: () => void;
}

/** The button of one bot in the store of a space. */
export function useBotButton({ space, can_manage }: BotStoreView, bot: BotListing): BotButton {
  const key = SK.bots(space.id);
  // Each answer holds the whole store, so the changes of all bots take their turns.
  const order = `bots:${space.id}`;
  /** The server may have done it, though the answer got lost. */
  const lookAgain = () => {
    haptic.error();
    void queryClient.invalidateQueries({ queryKey: key });
  };
  const add = useChange({
    order,
    send: () => getApi().spaces.installBot(space.id, bot.type),
    async find() {
      const store = await getApi().spaces.bots(space.id);
      return store.bots.some(({ type, installed }) => type === bot.type && installed) && store;
    },
    done: (store) => putAnswer(key, () => store),
    onScreen() {
      haptic.success();
      toast.success(`${bot.name} eklendi`, firstSteps(bot));
    },
    failed: lookAgain,
    failure: 'Eklenemedi',
  });
  const remove = useChange({
    order,
    ...removal((id: number) => getApi().spaces.removeBot(id)),
    done() {
      void queryClient.invalidateQueries({ queryKey: key });
    },
    onScreen: () => toast.success(`${bot.name} kaldırıldı`),
    failed: lookAgain,
    failure: 'Kaldırılamadı',
  });

  const { bot_id } = bot;
  const tell = () =>
    actionSheet.show({
      title: bot.name,
      message: whatItDoes(bot),
      options:
        can_manage && bot_id !== null
          ? [{ label: 'Kaldır', icon: Trash2, destructive: true, onPress: () => remove.run(bot_id) }]
          : [],
    });
  return {
    adding: add.busy,
    press() {
      if (bot.installed) tell();
      else if (!can_manage) toast.info(MANAGERS_ONLY, 'Botları topluluğun yöneticileri ekler.');
      else if (!add.busy) add.run();
    },
  };
}

import type { BotFlow, BotFlowInput, SpacesApi } from '@/api/records/spaces';
import { notFound } from '../answering';
import { botRooms, draftedFlow, dryRun, FEATURED_BOT } from './botCatalog';
import type { SpaceWorld } from './SpaceWorld';
import { demoSpace } from './spaceSeeds';

const WELCOME_ROOM = 11;

const storedBot = (id: number, { name, status, prompt, trigger, steps }: BotFlowInput): BotFlow => ({
  id,
  name: name || 'Yeni bot',
  status: status || 'draft',
  prompt: prompt || '',
  trigger,
  steps,
});

export function botOperations(world: SpaceWorld) {
  const store = () => ({
    space: { id: 1, name: demoSpace().name },
    can_manage: true,
    developer: false,
    featured: FEATURED_BOT,
    bots: world.bots,
    custom: world.custom,
  });

  return {
    bots: () => world.answer(200, store),
    installBot: (_space, type) =>
      world.answer(0, () => {
        const bot = world.bots.find((one) => one.type === type);
        if (bot) {
          Object.assign(bot, { installed: true, bot_id: 900 + bot.spaces_count, spaces_count: bot.spaces_count + 1 });
        }
        return store();
      }),
    removeBot: async (id) => {
      world.custom = world.custom.filter((bot) => bot.id !== id);
    },
    draftBot: () => world.answer(600, () => ({ flow: draftedFlow(WELCOME_ROOM), rooms: botRooms(world.rooms) })),
    saveBot: (_space, flow) =>
      world.answer(0, () => {
        const bot = storedBot(world.now(), flow);
        world.custom.unshift(bot);
        return { bot };
      }),
    updateBot: (id, flow) =>
      world.answer(0, () => {
        const bot = storedBot(id, flow);
        world.custom = world.custom.map((one) => (one.id === id ? bot : one));
        return { bot };
      }),
    testBot: (_space, flow) => world.answer(0, () => ({ lines: dryRun(flow) })),
    bot: (id) =>
      world.answer(0, () => {
        const bot = world.custom.find((one) => one.id === id);
        if (!bot) throw notFound('Bot bulunamadı.');
        return { bot, rooms: botRooms(world.rooms), logs: [] };
      }),
  } satisfies Partial<SpacesApi>;
}

import { searchKey } from '@/api/formatters';
import type { BotListing, BotStoreView } from '@/api/records/spaces';

export const MANAGERS_ONLY = 'Yalnızca yöneticiler';
export const MANAGERS_BUILD = 'Botları topluluğun yöneticileri kurar.';

/** The bots that match what was typed, the featured one apart from the others. */
export function foundBots({ bots, featured }: Pick<BotStoreView, 'bots' | 'featured'>, typed: string) {
  const wanted = searchKey(typed.trim());
  const found = bots.filter(({ name, about }) => searchKey(`${name} ${about}`).includes(wanted));
  return {
    first: found.find(({ type }) => type === featured),
    others: found.filter(({ type }) => type !== featured),
  };
}

/** What to do with a bot that has just been added. */
export const firstSteps = ({ commands }: BotListing): string =>
  commands[0] ? `Odada dene: ${commands[0]}` : 'Arka planda çalışıyor.';

export const whatItDoes = ({ commands, about }: BotListing): string =>
  commands.length ? `Komutlar: ${commands.join(' · ')}` : about;

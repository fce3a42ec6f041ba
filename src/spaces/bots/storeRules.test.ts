import type { BotListing } from '@/api/records/spaces';
import { firstSteps, foundBots, whatItDoes } from './storeRules';

const bot = (name: string, about: string, commands: string[] = []): BotListing => ({
  ...{ type: name, name, about, commands, icon: 'chart', official: false },
  ...{ installed: false, bot_id: null, spaces_count: 0 },
});
const score = bot('SkorBot', 'Turnuva, kura', ['/skor Kartal 3-2 Mavi Tim', '/tablo']);
const guard = bot('Bekçi', 'Spam ve kavga takibi');
const store = { bots: [score, guard, bot('Oyun İstatistik', 'Maç geçmişi')], featured: 'SkorBot' };
const found = (typed: string) => {
  const { first, others } = foundBots(store, typed);
  return [first?.name, others.map(({ name }) => name)];
};

test('the search finds names and what bots do, whatever the case', () => {
  expect(found(' SKOR ')).toEqual(['SkorBot', []]);
  expect(found('İSTATİSTİK')).toEqual([undefined, ['Oyun İstatistik']]);
  expect(found('bekci')).toEqual([undefined, ['Bekçi']]);
  expect(found('yok böyle')).toEqual([undefined, []]);
  expect(found('')[1]).toHaveLength(2);
});

test('a bot is explained by its commands, or by what it is for', () => {
  expect(firstSteps(score)).toBe('Odada dene: /skor Kartal 3-2 Mavi Tim');
  expect(whatItDoes(score)).toBe('Komutlar: /skor Kartal 3-2 Mavi Tim · /tablo');
  expect(firstSteps(guard)).toBe('Arka planda çalışıyor.');
  expect(whatItDoes(guard)).toBe(guard.about);
});

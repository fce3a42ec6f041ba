import type { ConversationKind } from '@/api/records/chat';
import { canShareCards, cardHref, toneColor } from './cardRules';

test.each<[string | null, string | null]>([
  ['material_request', '/talepler/12'],
  ['z_report', '/z/12'],
  ['stock', '/stok'],
  ['table_calls', '/garson-cagrilari'],
  ['loyalty', '/musteri'],
  ['receipt', null],
  [null, null],
])('a card of the screen %s leads to %s', (screen, route) => {
  const card = { available: true, ref_id: 12, screen };
  expect(cardHref(card, { personal: false })).toBe(route);
  expect(cardHref(card, { personal: true })).toBeNull();
  expect(cardHref({ ...card, available: false }, { personal: false })).toBeNull();
});

test('cards are shared inside the business, unless the conversation itself says otherwise', () => {
  const place = (kind: ConversationKind, cardsAllowed?: boolean) =>
    canShareCards({ cards: ['stock'], personal: false, cardsAllowed, kind });
  const kinds: ConversationKind[] = ['announce', 'branch', 'group', 'direct', 'self', 'direct_x', 'group_x', 'support'];
  expect(kinds.filter((kind) => place(kind))).toEqual(['announce', 'branch', 'group', 'direct', 'self']);
  expect([place('support', true), place('group', false)]).toEqual([true, false]);
  expect(canShareCards({ cards: ['stock'], personal: true, cardsAllowed: true, kind: 'group' })).toBe(false);
  expect(canShareCards({ cards: [], cardsAllowed: true, kind: 'group' })).toBe(false);
});

test('an unknown tone is drawn like none', () => {
  expect(toneColor('purple')).toBe(toneColor());
  expect(toneColor('warn')).not.toBe(toneColor());
});

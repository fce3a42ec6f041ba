/*
 * Renders each rarity moving, still and locked, and puts what surrounds the glyph into words, so
 * that the table reads as the expected result.
 */
import { render } from '@testing-library/react';
import type { BadgeRarity } from '@/api/records/people';
import { RARITY_TINT } from '@/ui/badges/badgePalette';
import { RarityFrame } from './RarityFrame';

// The `hr` makes a gradient easy to find in the DOM.
jest.mock('expo-linear-gradient', () => ({ LinearGradient: () => <hr /> }));
// With reduced motion off, `animated` and `locked` alone decide.
jest.mock('@/ui/reduceMotion', () => ({ useReduceMotion: () => false }));

/** What is drawn around a badge: a glow, and gradients for a ring or a sheen. */
function around(rarity: BadgeRarity, props: { locked?: boolean; animated?: boolean }) {
  const { container } = render(<RarityFrame rarity={rarity} size={52} {...props} />);
  const glow = RARITY_TINT[rarity].glow.replaceAll(' ', '');
  const lit = [...container.querySelectorAll('*')].some(
    (element) => getComputedStyle(element).backgroundColor.replaceAll(' ', '') === glow,
  );
  return [lit && 'glow', container.querySelector('hr') && 'gradient'].filter(Boolean).join(' and ') || 'nothing';
}

test.each<[BadgeRarity, string, string]>([
  ['common', 'nothing', 'nothing'],
  ['rare', 'glow', 'glow'],
  ['epic', 'glow and gradient', 'glow'],
  ['legendary', 'glow and gradient', 'glow and gradient'],
])('a %s badge has %s around it, still %s, and nothing while it is locked', (rarity, moving, still) => {
  expect(around(rarity, {})).toBe(moving);
  // An epic badge loses its gradient here because the sheen exists only while moving; a legendary
  // one keeps its ring, which merely stops.
  expect(around(rarity, { animated: false })).toBe(still);
  expect(around(rarity, { locked: true })).toBe('nothing');
});

import { fireEvent, render, screen } from '@testing-library/react';
import type { Badge } from '@/api/records/people';
import { BadgeGlyph, BadgeIcon, BadgeRow, BadgeSvg, SEAL, useBadgeSheet } from './badgeGlyphs';

const badge = (key: string, more: Partial<Badge> = {}): Badge => ({ key, label: key, ...more });

test('the seal has 24 points', () => {
  expect(SEAL).toMatch(/^M10\.00 0\.40 L12\.10 2\.18 L14\.80 1\.69 /);
  expect(SEAL.split('L')).toHaveLength(24);
});

test('no two drawings share a gradient', () => {
  const { container } = render(
    <>
      <BadgeGlyph badge={badge('owner')} size={20} />
      <BadgeGlyph badge={badge('owner')} size={20} />
      <BadgeGlyph badge={badge('event_x', { rarity: 'epic' })} size={20} />
    </>,
  );
  const ids = [...container.querySelectorAll('linearGradient')].map(({ id }) => id);
  expect(new Set(ids).size).toBe(3);
  for (const id of ids) expect(container.querySelector(`[fill="url(#${id})"]`)).toBeTruthy();
});

test.each([
  [{ level: 3, tier: 5 }, '3'],
  [{ tier: 5 }, '5'],
  [{}, '1'],
  [{ level: 12 }, '9'],
])('the years of a veteran with %j read %s', (levels, text) => {
  render(<BadgeGlyph badge={badge('veteran', levels)} size={20} />);
  expect(screen.getByText(text)).toBeTruthy();
});

test.each([
  [0, '#fed7aa', '#fff'],
  [2, '#f8fafc', '#334155'],
  [4, '#fef9c3', '#fff'],
])('a seller of tier %s is %s with a %s sign', (tier, lightest, sign) => {
  const { container } = render(<BadgeSvg badge={{ key: 'seller', tier }} size={20} />);
  expect(container.querySelector('stop')?.getAttribute('stop-color')).toBe(lightest);
  expect(container.querySelector('path')?.getAttribute('stroke')).toBe(sign);
});

test('a colour that is none of ours is violet, and the level needs room', () => {
  const record = badge('event_x', { color: 'constructor', level_label: 'II' });
  const { container, rerender } = render(<BadgeGlyph badge={record} size={28} />);
  expect(container.querySelector('stop')?.getAttribute('stop-color')).toBe('#ddd6fe');
  expect(screen.getByText('II')).toBeTruthy();
  rerender(<BadgeGlyph badge={record} size={27} />);
  expect(screen.queryByText('II')).toBeNull();
});

test.each([
  [['a', 'b', 'c', 'd', 'e'], [], 3, '+2'],
  [['a', 'b', 'c'], ['b'], 2, ''],
  [['a'], ['a'], 0, ''],
])('a row of %j without the hidden %j shows %s and "%s"', (keys, hidden: string[], icons, more) => {
  const { container } = render(<BadgeRow badges={keys.map((key) => badge(key, { hidden: hidden.includes(key) }))} />);
  expect(container.querySelectorAll('linearGradient')).toHaveLength(icons);
  expect(container.textContent).toBe(more);
});

test('a tap on a badge opens its sheet', () => {
  const veteran = badge('veteran', { label: 'Kıdemli', level_label: '3. yıl' });
  render(<BadgeIcon badge={veteran} />);
  fireEvent.click(screen.getByRole('button', { name: 'Rozet: Kıdemli · 3. yıl' }));
  expect(useBadgeSheet.getState()).toMatchObject({ badge: veteran, locked: false });
});

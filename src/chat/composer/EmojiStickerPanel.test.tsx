import { fireEvent, render, screen } from '@testing-library/react';
import { kv } from '@/api/storage';
import { EmojiStickerPanel } from './EmojiStickerPanel';
import { EMOJI_CATEGORIES } from './emojiCategories';
import { recentEmoji, rememberEmoji } from './recentEmoji';

const open = (stickers?: string[]) =>
  render(<EmojiStickerPanel onEmoji={() => {}} onSticker={() => {}} stickers={stickers} accent="#7c4dff" />);
const tab = (name: string) => fireEvent.click(screen.getByRole('tab', { name }));
const current = () => screen.getByRole('button', { pressed: true }).getAttribute('aria-label');

beforeEach(() => kv.set('emoji.recent', 'bozuk'));

test('emoji used last come first, once each, and only at the next look', () => {
  open();
  expect(current()).toBe('Yüzler');
  fireEvent.click(screen.getByRole('button', { name: '😃' }));
  expect(current()).toBe('Yüzler');
  tab('Pemmo-san');
  tab('Emoji');
  expect(current()).toBe('Son kullanılanlar');

  for (let i = 0; i < 24; i += 1) rememberEmoji(String(i));
  rememberEmoji('5');
  expect(recentEmoji()).toHaveLength(24);
  expect(recentEmoji().slice(0, 3)).toEqual(['5', '23', '22']);
});

test.each([
  [['merhaba', 'bilinmeyen'], 1],
  [[], 16],
  [undefined, 16],
])('of the stickers that the server names %p the app draws %i', (named, count) => {
  open(named);
  tab('Pemmo-san');
  expect(screen.queryAllByLabelText(/^Çıkartma: /)).toHaveLength(count);
});

test('no emoji stands in the table twice, and each group shows one of its own', () => {
  const emoji = EMOJI_CATEGORIES.flatMap(({ list }) => list.map((entry) => entry.split(' ')[0]));
  expect(new Set(emoji).size).toBe(emoji.length);
  expect(emoji).toHaveLength(480);
  for (const { icon, list } of EMOJI_CATEGORIES) expect(list.some((entry) => entry.startsWith(`${icon} `))).toBe(true);
});

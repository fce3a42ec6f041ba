import type { RoomWidget } from '@/api/records/spaces';
import { typedMoment } from '../core/spaceRules';
import {
  leaderboardRows,
  mergedDesign,
  movedWidget,
  type RoomDesign,
  typedColor,
  typedLinks,
  withReaction,
  withWidget,
} from './designRules';

const rules: RoomWidget = { type: 'rules', title: 'Kurallar kartı' };
const timer = (title: string): RoomWidget => ({ type: 'countdown', title, at: '2026-12-24T18:00:00.000Z' });

test('a widget made anew keeps its place, and the ends do not move further', () => {
  const pinned = withWidget(withWidget([timer('Eski')], rules), timer('Yeni'));
  expect(pinned).toEqual([timer('Yeni'), rules]);
  expect(movedWidget(pinned, 'countdown', -1)).toEqual(pinned);
  expect(movedWidget(pinned, 'rules', 1)).toEqual(pinned);
  expect(movedWidget(pinned, 'rules', -1)).toEqual([rules, timer('Yeni')]);
});

test('saving leaves what others have changed meanwhile', () => {
  const links: RoomWidget = { type: 'links', title: 'Bağlantılar', links: [] };
  const opened: RoomDesign = {
    format: 'chat',
    color: 'violet',
    pattern: 'plain',
    widgets: [rules, timer('Maça')],
    reactions: ['🔥', '🎮'],
  };
  const wanted: RoomDesign = { ...opened, pattern: 'hex', widgets: [rules, timer('Finale')], reactions: ['🎮', '🍕'] };
  const now: RoomDesign = { ...opened, color: 'pink', widgets: [links, timer('Maça')], reactions: ['🔥', '🎮', '🏆'] };
  expect(mergedDesign(opened, wanted, now)).toEqual({
    format: 'chat',
    color: 'pink',
    pattern: 'hex',
    widgets: [links, timer('Finale')],
    reactions: ['🎮', '🏆', '🍕'],
  });
  const turned = { ...opened, widgets: [timer('Maça'), rules] };
  expect(mergedDesign(opened, turned, { ...opened, widgets: [...opened.widgets, links] }).widgets).toEqual([
    ...turned.widgets,
    links,
  ]);
});

test.each([
  ['21:00', true],
  ['9.30', true],
  ['09:30', true],
  ['24:00', false],
  ['21:60', false],
  ['21:5', false],
  ['2100', false],
])('the time "%s"', (time, isTime) => {
  const at = typedMoment(1, time, new Date(2026, 11, 31, 8));
  expect(at !== null).toBe(isTime);
  if (at) expect(at.getDate()).toBe(1);
});

test('rows without a name are dropped, and equal scores keep their order', () => {
  const rows = [
    { name: 'A', score: '5' },
    { name: 'B', score: '' },
    { name: ' ', score: '9' },
    { name: 'C', score: '-' },
    { name: 'D', score: '-3' },
  ];
  expect(leaderboardRows(rows).map(({ name, score }) => `${name} ${score}`)).toEqual(['A 5', 'B 0', 'C 0', 'D -3']);
});

test('only https addresses are pinned', () => {
  const links = ['HTTPS://abc', 'https://ab', 'http://abc.example', 'https://a b c'].map((url) => ({ label: '', url }));
  expect(typedLinks(links)).toEqual([{ label: 'HTTPS://abc', url: 'HTTPS://abc' }]);
});

test('colours are typed with or without their sign, reactions once', () => {
  expect(['3B82F6', '#3b82f6', '#3b82f', 'mavi'].map(typedColor)).toEqual(['#3b82f6', '#3b82f6', null, null]);
  expect(withReaction(['🔥'], ' 🔥 ')).toEqual(['🔥']);
  expect(withReaction([...'abcdefgh'], 'i')).toHaveLength(8);
});

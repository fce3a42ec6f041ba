import { roomTheme } from './roomTheme';
import { colorOf } from './spaceColors';

test.each(['teal', '', null, '#3b82f', 'constructor'])('%j is drawn in violet', (color) => {
  expect(roomTheme(color)).toEqual(roomTheme('violet'));
  expect(roomTheme(color)).toMatchObject({ main: '#8b5cf6', soft: 'rgba(139,92,246,0.16)', onMain: '#1e1b4b' });
});

test('a custom colour gets a palette of its own, even that of a named set', () => {
  expect(colorOf('#3B82F6')).toMatchObject({ label: 'Özel renk', soft: 'rgba(59,130,246,0.16)' });
  expect(roomTheme('#3B82F6')).toMatchObject({
    main: '#3b82f6',
    light: '#93bafa',
    pale: '#c4dafc',
    bg: '#040911',
    card: '#161f2e',
    deep: '#1b3a6f',
    onMain: '#ffffff',
  });
});

test('text turns dark on light colours only', () => {
  expect(['#facc15', '#0ea5e9'].map((color) => roomTheme(color).onMain)).toEqual(['#2d2504', '#ffffff']);
});

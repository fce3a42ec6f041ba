import type { BotStep } from '@/api/records/spaces';
import {
  daysTyped,
  finishedBot,
  finishedStep,
  formOf,
  isMissing,
  promptMissing,
  shownForm,
  textParts,
} from './flowRules';

const rooms = [
  { id: 7, name: 'Sohbet' },
  { id: 8, name: 'Duyurular' },
];
const form = (step: BotStep | null, typed = {}) =>
  shownForm({ ...formOf(step, { type: 'join' }), ...typed }, 'Selamcı', rooms);

test.each([
  ['0', 1],
  ['', 1],
  ['45', 30],
  ['7', 7],
])('a wait of "%s" becomes %d days', (days, kept) => {
  const step = { type: 'wait', days: 3 } as const;
  expect(finishedStep(step, form(step, { days }))).toEqual({ type: 'wait', days: kept });
});

test('only two digits can be typed', () => {
  expect(['1a2', '123', 'x'].map(daysTyped)).toEqual(['12', '12', '']);
});

test('a text is needed, and goes to the chosen room', () => {
  const step = { type: 'message', room_id: 0, text: '' } as const;
  expect(finishedStep(step, form(step, { text: '  ' }))).toMatchObject({ title: 'Metin gerekli' });
  expect(finishedStep(step, form(step, { text: ' Selam ' }))).toEqual({ type: 'message', room_id: 7, text: 'Selam' });
  const other = { type: 'dm', text: 'Selam' } as const;
  expect(finishedStep(other, form(other))).toEqual(other);
});

test('a block that this version does not know stays as it came', () => {
  const step = { type: 'kick', after: 4 } as unknown as BotStep;
  const kept = finishedStep(step, form(step));
  expect(kept).toBe(step);
  expect(isMissing(kept)).toBe(false);
});

test('a keyword needs two letters, and a bot some name', () => {
  expect(finishedBot(form(null, { isKeyword: true, word: ' a ' }))).toMatchObject({ title: 'Kelime gerekli' });
  expect(finishedBot(form(null, { isKeyword: true, word: ' yardım ', name: ' ' }))).toEqual({
    name: 'Yeni bot',
    trigger: { type: 'keyword', word: 'yardım' },
  });
  expect(finishedBot(form(null))).toMatchObject({ name: 'Selamcı' });
});

test('five letters tell the assistant too little', () => {
  expect(promptMissing(' selam ')).not.toBeNull();
  expect(promptMissing(' selamla')).toBeNull();
});

test('the name takes its place in a text', () => {
  expect(textParts('Selam {isim}, hoş geldin')).toEqual(['Selam ', ', hoş geldin']);
});

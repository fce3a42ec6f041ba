import { expectation } from './forecastText';

const forecast = { ready: true, level: 'rush', weeks: 4, expected: 9, normal: 5.5, prep: [] };

test.each([
  ['2026-05-03', {}, 'Geçen 4 pazara göre ~9 sipariş bekleniyor (normal 6)'],
  ['2026-05-06', { normal: 0 }, 'Geçen 4 çarşambaya göre ~9 sipariş bekleniyor'],
  ['2026-05-09', { normal: undefined }, 'Geçen 4 cumartesiye göre ~9 sipariş bekleniyor'],
])('on %s: %s', (day, fields, text) => {
  expect(expectation({ ...forecast, ...fields }, new Date(`${day}T12:00:00`))).toBe(text);
});

import { serviceName } from './serviceName';

test.each([
  ['00:30', 'SABAH SERVİSİ'],
  ['10:59', 'SABAH SERVİSİ'],
  ['11:00', 'ÖĞLEN SERVİSİ'],
  ['16:00', 'AKŞAM SERVİSİ'],
  ['23:30', 'GECE SERVİSİ'],
])('%s: %s', (time, name) => {
  // Without a zone: the phone's own clock counts.
  expect(serviceName(new Date(`2026-05-04T${time}:00`))).toBe(name);
});

/*
 * Checks that the line drops empty parts, shortens names and uses Turkish capitals.
 */
import { contextLine } from './contextLine';

test.each([
  ['AKŞAM SERVİSİ', 'İncirli', 'Işıl Çiğdem Ak', 'AKŞAM · İNCİRLİ · IŞIL'],
  ['SABAH SERVİSİ', undefined, '', 'SABAH'],
])('%s, %s, %s', (service, branch, person, line) => {
  expect(contextLine(service, branch, person)).toBe(line);
});

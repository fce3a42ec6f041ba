/*
 * Checks how the text readers strip direction signs and shorten overlong values.
 */
import { asBody, asFileName, asLine } from './core';

// The chef emoji must keep its zero-width joiner, U+200D.
test.each([
  ['belge\u202Efdp.exe', 'belgefdp.exe'],
  ['\u2066Ayşe\u2069\u200F', 'Ayşe'],
  ['👩‍🍳 Zeynep', '👩‍🍳 Zeynep'],
])('%j turns no other text around', (sent, shown) => {
  expect(asLine(sent)).toBe(shown);
  expect(asFileName(sent)).toBe(shown);
});

test('texts longer than any screen can take are cut, a file’s name before its ending', () => {
  expect(asLine('a'.repeat(5000))).toBe(`${'a'.repeat(300)}…`);
  // 250 letters, the ellipsis and the last 49 characters make 300.
  expect(asFileName(`${'a'.repeat(5000)}.pdf`)).toMatch(/^a{250}…a{45}\.pdf$/);
  expect(asBody('a'.repeat(400_000))).toHaveLength(20_001);
});

/*
 * Pins down the origin line, the limits of a long caption and the choice between the server's
 * sentence and the counted likes. Each case calls the rule directly on plain values or a fixture
 * post, so nothing is rendered.
 */
import { anyPost } from '@test/communityFixtures';
import { isLongCaption, likeSummary, postOrigin } from './postRules';

const page = { name: 'Moda Kahve', slug: 'moda-kahve' };
const place = { id: 3, label: 'Moda Sahili', name: 'Moda Sahili' };

test.each([
  [{}, ''],
  [{ location: 'Kadıköy çarşı', visibility: 'followers' }, 'Kadıköy çarşı · Takipçiler'],
  [{ location: 'Kadıköy çarşı', place, visibility: 'private' }, 'Sadece sen'],
  [{ page, location: 'Moda' }, 'İşletme duyurusu · Moda'],
] as const)('says under the name where a post comes from and who sees it: %j', (fields, line) => {
  expect(postOrigin(anyPost(1, fields))).toBe(line);
});

test('a caption is long with 131 characters or a third line', () => {
  // The first caption is 64 + 1 line break + 65 = 130 characters, the most that still counts as
  // short; one letter more makes 131.
  const text = 'a'.repeat(64);
  expect(isLongCaption(`${text}\n${text}b`)).toBe(false);
  expect(isLongCaption(`${text}\n${text}bc`)).toBe(true);
  expect(isLongCaption('bir\niki\nüç')).toBe(true);
});

test("the server's sentence on likes holds until they change on this phone", () => {
  // The live copies spread this post and so still carry its sentence; only the differing count or
  // liked flag sets it aside.
  const held = anyPost(1, { liked: false, likes_count: 12_344, like_summary: { text: 'Mert ve başkaları beğendi' } });
  expect(likeSummary(held, held)).toBe('Mert ve başkaları beğendi');
  expect(likeSummary(held, { ...held, liked: true, likes_count: 12_345 })).toBe('12,3 B beğenme');
  expect(likeSummary(held, { ...held, likes_count: 0 })).toBe('');
});

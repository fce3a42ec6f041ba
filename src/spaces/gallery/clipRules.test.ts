/*
 * Checks the limits for videos, the ranks of clips and the escaping in the film page, each right
 * at its edge.
 */
import { filmPage, rankOf, videoProblem } from './clipRules';

// 39,845,888 is 38 × 1024 × 1024, so the first row meets both limits exactly and passes. The last
// two go over by one, and an unknown size passes.
test.each([
  [{ durationMs: 61_000, size: 39_845_888 }, null],
  [{ durationMs: 0, size: null }, null],
  [{ durationMs: 61_001, size: 1 }, 'Video çok uzun'],
  [{ durationMs: 0, size: 39_845_889 }, 'Video çok büyük'],
])('a video of %o', (video, problem) => {
  expect(videoProblem(video)?.[0] ?? null).toBe(problem);
});

test('only the first two clips have a place, and only with votes', () => {
  const ranks = [3, 0, 5].map((votes_count, index) => rankOf(index, { votes_count }));
  expect(ranks).toEqual([1, null, null]);
  expect(rankOf(1, { votes_count: 1 })).toBe(2);
});

test('an address cannot leave its place in the film page', () => {
  const page = new DOMParser().parseFromString(filmPage('file:///a&b"><script>1</script>.mp4'), 'text/html');
  expect(page.querySelector('video')?.getAttribute('src')).toBe('file:///a&b"><script>1</script>.mp4');
  expect(page.querySelector('script')).toBeNull();
});

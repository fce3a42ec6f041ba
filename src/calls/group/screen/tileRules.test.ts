/*
 * Checks the arithmetic of the tiles and the choice of the stage with plain values, without
 * drawing anything.
 */
import { type GroupCallPeer, type GroupCallView, idleGroupCall } from '../../core/groupCallStore';
import { stageOf, tileSizes, tilesOf } from './tileRules';

const phone = { width: 412, height: 892, insets: 30 };

// The seven tiles, traced: 892 - 30 - 230 leaves 632, less two gaps of 8 makes 616, and a third of
// that is about 205. The tolerance at zero digits is below 0.5, so 205.33 passes.
test.each([
  ['two, one over the other', 2, false, 0, 388, 312],
  ['three, no higher than they look good', 3, false, 0, 190, 237.5],
  ['seven, of which three rows are in sight', 7, false, 0, 190, 205],
  ['four beneath a shared screen', 4, true, 446, 124, 112],
])('tiles for %s', (_name, count, hasStage, stage, width, height) => {
  const sizes = tileSizes(phone, count, hasStage);
  expect(sizes.stage).toBe(stage);
  expect(Math.floor(sizes.tile.width)).toBe(width);
  expect(sizes.tile.height).toBeCloseTo(height, 0);
});

test('a small window keeps tiles in which a face can be seen', () => {
  // Three rows would get only 78 each, (250 - 16) / 3, so the lower bound of 150 holds.
  expect(tileSizes({ width: 320, height: 480, insets: 0 }, 8, false).tile.height).toBe(150);
});

test('a voice room looks at somebody else’s screen before the own one', () => {
  const sharer = { id: 2, cam: true, videoUrl: 'theirs' } as GroupCallPeer;
  // `localUrl` is set so that a camera picture taken for the stage would show up as 'face'.
  const room: GroupCallView = { ...idleGroupCall, space: true, sharing: true, shareUrl: 'mine', localUrl: 'face' };
  const stage = (peers: GroupCallPeer[]) => stageOf(tilesOf({ ...room, peers }, null))?.videoUrl;
  // The first peer has no picture yet and is passed over.
  expect(stage([{ ...sharer, videoUrl: null }, sharer])).toBe('theirs');
  expect(stage([{ ...sharer, cam: false }])).toBe('mine');
  expect(stageOf(tilesOf({ ...room, sharing: false }, null))).toBeUndefined();
});

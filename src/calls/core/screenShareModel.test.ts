import { type ShareEvent, type ShareState, shareInitial, shareReducer } from './screenShareModel';

const after = (events: ShareEvent[], from: ShareState = shareInitial) => events.reduce(shareReducer, from);
const plain = (...types: Exclude<ShareEvent['type'], 'request' | 'mode' | 'fail'>[]): ShareEvent[] =>
  types.map((type) => ({ type }));

test('a share goes its way, and an event of another phase changes nothing', () => {
  const request: ShareEvent = { type: 'request', mode: 'smooth' };
  const live = after([request, ...plain('consent_ok', 'track_ready', 'negotiated')]);
  expect(live).toEqual({ phase: 'live', mode: 'smooth', error: null });
  expect(shareReducer(live, { type: 'request', mode: 'text' })).toBe(live);
  expect(after(plain('stop', 'stopped'), live).phase).toBe('idle');
  expect(after(plain('call_ended'), live)).toEqual({ phase: 'idle', mode: 'smooth', error: null });

  const asked = after([request]);
  expect(shareReducer(asked, { type: 'stopped' })).toBe(asked);
  expect(after(plain('stop', 'consent_ok'), asked).phase).toBe('stopping');
});

test('a failure shows until it is dismissed or another try begins, and none shows without a share', () => {
  const fail: ShareEvent = { type: 'fail', error: 'Olmadı' };
  expect(after([fail])).toBe(shareInitial);
  const failed = after([{ type: 'request' }, fail]);
  expect(failed).toEqual({ phase: 'error', mode: 'film', error: 'Olmadı' });
  expect(after(plain('dismiss'), failed)).toEqual(shareInitial);
  expect(after([{ type: 'request' }], failed)).toEqual({ phase: 'consent', mode: 'film', error: null });
});

import { candidatesOf, endTextFor, peerStateOf } from './callRules';

test.each([
  ['missed', null, 'caller', 'Cevap yok'],
  ['missed', null, 'callee', 'Cevapsız arama'],
  ['cancelled', null, 'callee', 'Cevapsız arama'],
  ['accepted', 'stale', 'caller', 'Bağlantı koptu'],
  ['declined', 'blocked', 'caller', 'Arama sona erdi'],
  ['anything', 'hangup', 'callee', 'Arama sona erdi'],
] as const)('a call that ended as "%s" (%s) is for the %s: %s', (status, reason, role, text) => {
  expect(endTextFor(status, reason, role)).toBe(text);
});

test('older apps name the camera and the microphone otherwise', () => {
  expect(peerStateOf({ camera: false })).toEqual({ cam: false, mic: true });
  expect(peerStateOf({ muted: true })).toEqual({ cam: true, mic: false });
  expect(peerStateOf({ cam: false, camera: true })).toEqual({ cam: false, mic: true });
  expect(peerStateOf(null)).toEqual({ cam: true, mic: true });
});

test('older apps send one candidate at a time', () => {
  expect(candidatesOf({ candidate: 'c', sdpMid: '0' })).toEqual([{ candidate: 'c', sdpMid: '0' }]);
  expect(candidatesOf({ c: [{ candidate: 'a' }], candidate: 'b' })).toEqual([{ candidate: 'a' }]);
  expect(candidatesOf({})).toEqual([]);
});

import { commandScript, readMessage, scriptJson } from './playerMessages';

test('no value can end the script that it stands in', () => {
  const hostile = '</script><script>alert("&\u2028")</script>';
  const written = scriptJson({ url: hostile });
  expect(written).not.toMatch(/[<>&\u2028]/);
  expect(JSON.parse(written)).toEqual({ url: hostile });
  expect(commandScript({ c: 'seek', at: 1.5 })).toContain('{"c":"seek","at":1.5}');
});

test.each([
  [{ type: 'ready', rates: 'fast' }, 'onReady', [[1]]],
  [{ type: 'state', s: 3 }, 'onState', [3]],
  [{ type: 'time', t: 'x', r: 0, s: 1, m: 1 }, 'onTime', [{ t: 0, d: 0, r: 1, rates: [1], s: 1, muted: true }]],
  [{ type: 'user', action: 'seek', t: 4 }, 'onUser', ['seek', 4]],
  [{ type: 'meta', title: 'a'.repeat(300) }, 'onMeta', ['a'.repeat(200), 0]],
])('%j', (message, event, values) => {
  const events = { [event]: jest.fn() };
  readMessage(JSON.stringify(message), events);
  expect(events[event]).toHaveBeenCalledWith(...values);
});

test('what is no message is dropped', () => {
  const events = { onUser: jest.fn(), onReady: jest.fn() };
  for (const text of ['', 'null', '{"type":"user","action":"end"}', '{"type":"other"}']) readMessage(text, events);
  expect(events.onUser).not.toHaveBeenCalled();
});

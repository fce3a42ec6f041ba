/*
 * A whole web address passes unchanged, even on another host; a path is joined to the server
 * without doubling the slash, and anything else, or a missing server, gives null.
 */
import { panelAddress } from './serverNames';

test.each([
  ['/reports/suspicious', 'https://kafe.example/', 'https://kafe.example/reports/suspicious'],
  ['/stocks?filter=alert', 'http://192.168.1.5:8000', 'http://192.168.1.5:8000/stocks?filter=alert'],
  ['HTTPS://panel.example/a', 'https://kafe.example', 'HTTPS://panel.example/a'],
  ['/reports/suspicious', '', null],
  ['//kotu.example', 'https://kafe.example', null],
  ['javascript:alert(1)', 'https://kafe.example', null],
  ['@kotu.example', 'https://kafe.example', null],
])('%j on %s opens %j', (page, server, address) => {
  expect(panelAddress(server, page)).toBe(address);
});

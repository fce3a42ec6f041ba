/*
 * Checks which pairs of server and address lead to a panel page: a path on an http or https server
 * does, the other cases give null.
 */
import { panelLink } from './panelLink';

test.each([
  ['https://kafe.example', '/stok', 'https://kafe.example/stok'],
  ['http://10.0.0.2:8000/', '/stok?filtre=kritik', 'http://10.0.0.2:8000/stok?filtre=kritik'],
  ['https://kafe.example', 'https://baska.example/stok', null],
  ['https://kafe.example', 'javascript:alert(1)', null],
  ['https://kafe.example', '', null],
  ['https://kafe.example', null, null],
  ['demo', '/stok', null],
])('on %s, "%s" opens %s', (server, url, address) => {
  expect(panelLink(server, url)).toBe(address);
});

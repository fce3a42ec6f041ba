import { DEFAULT_SERVER } from './appConfig';
import { legalAddress } from './legalAddress';

const terms = '/yasal/kullanim-kosullari';

test.each([
  ['what the server names', 'https://a.example', ['https://b.example/x'], 'https://b.example/x'],
  ['nothing named', 'http://10.0.0.2:8000', [undefined], `http://10.0.0.2:8000${terms}`],
  ['an empty address', 'https://a.example', ['', 'https://a.example/k'], 'https://a.example/k'],
  ['a script', 'https://a.example', ['javascript:alert(1)'], `https://a.example${terms}`],
  ['a file', 'https://a.example', ['file:///etc/hosts'], `https://a.example${terms}`],
  ['an app', 'https://a.example', ['intent://x#Intent;end'], `https://a.example${terms}`],
  ['the demo', 'demo', [], DEFAULT_SERVER + terms],
  ['a scheme in capitals', 'HTTPS://a.example', [], DEFAULT_SERVER + terms],
])('%s', (_, server, named, expected) => {
  expect(legalAddress('terms', server, ...named)).toBe(expected);
});

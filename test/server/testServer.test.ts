/** @jest-environment node */
import { TestServer } from './testServer';

test('a folder whose new name is as long as the old one counts as changed', async () => {
  const server = new TestServer();
  const token = server.signIn(server.people.ayse);
  await server.listen();
  const ask = async (method: string, path: string, body?: unknown) => {
    const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' };
    const answer = await fetch(`${server.url}/api/mobile/v1${path}`, { method, headers, body: JSON.stringify(body) });
    return answer.json();
  };

  // This name and the later one both have four letters, so a version built from lengths would stay
  // the same.
  const { folder } = await ask('POST', '/chat/folders', { name: 'Moda' });
  const before = await ask('GET', '/realtime/wait');
  // Not awaited on purpose: the request has to be waiting at the server while the folder is
  // renamed, and its answer must then carry the new version.
  const waiting = ask('GET', `/realtime/wait?v=${before.v}`);
  await ask('PATCH', `/chat/folders/${folder.id}`, { name: 'Depo' });
  expect((await waiting).folders_v).not.toBe(before.folders_v);
  await server.close();
});

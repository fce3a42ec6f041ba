import { type HttpFixture, startHttpFixture } from '@test/httpFixture';
import { Http } from './httpClient';

jest.mock('@/platform/fileParts', () => ({
  FileForm: FormData,
  filePart: async ({ name, type }: { name: string; type: string }) => new File(['içerik'], name, { type }),
}));

let server: HttpFixture;
let http: Http;
const onAuthError = jest.fn();

beforeAll(async () => {
  server = await startHttpFixture();
  http = new Http({ baseUrl: `${server.url}/api`, getToken: () => 'jeton', onAuthError });
});
afterAll(() => server.close());

const photo = { uri: 'file:///a.jpg', name: 'a.jpg', type: 'image/jpeg' };

/** The parts of a form in their order, as name and text. */
const partsOf = (body: string) =>
  [...body.matchAll(/name="([^"]+)"(?:; filename="([^"]+)")?\r\n(?:Content-Type: .*\r\n)?\r\n([^\r]*)/g)].map(
    ([, name, file, text]) => [name, file ?? text],
  );

test('sends files first, then the fields in their order; tells no progress of an unknown total', async () => {
  server.answerJson(200, { id: 5 });
  const progress: number[] = [];
  const answer = await http.multipart(
    '/x',
    [
      { field: 'images[]', file: photo },
      { field: 'images[]', file: { ...photo, name: 'b.jpg' } },
    ],
    { note: 'çay', 'ids[]': [3, 4], none: null, absent: undefined, yes: true, no: false, zero: 0 },
    (fraction) => progress.push(fraction),
  );
  expect(answer).toEqual({ id: 5 });
  const { headers, body } = server.last();
  expect(headers).toMatchObject({ authorization: 'Bearer jeton', accept: 'application/json' });
  expect(headers['content-type']).toMatch(/^multipart\/form-data; boundary=/);
  expect(partsOf(body)).toEqual([
    ['images[]', 'a.jpg'],
    ['images[]', 'b.jpg'],
    ['note', 'çay'],
    ['ids[]', '3'],
    ['ids[]', '4'],
    ['yes', '1'],
    ['no', '0'],
    ['zero', '0'],
  ]);
  // This page does not know how long its form is.
  expect(progress).toEqual([]);
});

test('answers and failures', async () => {
  // The page reports the broken connection on its console too.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  server.answerJson(200, '<html>');
  await expect(http.upload('/x', photo)).resolves.toBeNull();

  server.answerJson(401, { error: { code: 'token_revoked' } });
  await expect(http.upload('/x', photo)).rejects.toMatchObject({ status: 401, code: 'token_revoked' });
  expect(onAuthError).toHaveBeenCalledTimes(1);

  server.answerWith((response) => response.destroy());
  // The test page keeps the timer of a broken request running, and with it the test's process: it gets none.
  await expect(http.multipart('/x', [], {}, undefined, { timeoutMs: 0 })).rejects.toMatchObject({
    message: 'Yükleme başarısız: bağlantı koptu.',
    status: 0,
    code: 'network',
  });

  server.answerWith(() => {});
  await expect(http.multipart('/x', [], {}, undefined, { timeoutMs: 60 })).rejects.toMatchObject({
    message: 'Yükleme zaman aşımına uğradı.',
    status: 0,
  });

  const caller = new AbortController();
  setTimeout(() => caller.abort(), 60);
  await expect(http.multipart('/x', [], {}, undefined, { signal: caller.signal })).rejects.toMatchObject({
    status: -1,
    code: 'aborted',
  });
});

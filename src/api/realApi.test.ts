/** @jest-environment node */
import { startHttpFixture } from '@test/httpFixture';
import { ApiError, WatchConflictError } from './httpClient';
import { apiBase, RealApi, type RealApiOptions } from './realApi';
import type { WatchSession } from './records/watch';

const server = 'https://sunucu.example';

/**
 * The options spread last, so a test can replace any default, including the token getter with one
 * that gives null.
 */
const clientFor = (options: Partial<RealApiOptions> = {}) =>
  new RealApi({ server, appVersion: '2.0.0', getToken: () => 'jeton', ...options });

/** Each request takes the next answer; an error among them is thrown. */
function answering(...answers: unknown[]) {
  const api = clientFor();
  // The spy sits on the client's own Http object, the same one the constructor hands to the
  // operations, so whatever they send through it takes its answer from the queue and nothing
  // reaches the network.
  const request = jest.spyOn(api.http, 'request').mockImplementation(async () => {
    const answer = answers.shift();
    // Thrown inside an async function, the error reaches the operation as a rejected request. Once
    // the queue is empty, a request resolves to undefined.
    if (answer instanceof Error) throw answer;
    return answer;
  });
  // Uploads draw on the same queue, but an error queued for one would be returned as a plain
  // value, not thrown.
  jest.spyOn(api.http, 'multipart').mockImplementation(async () => answers.shift());
  return { api, request };
}

test('requests say which version and which tenant they come from, as of now', async () => {
  const fixture = await startHttpFixture();
  fixture.answerJson(200, {});
  // The getter closes over this variable, so changing it between two requests shows that the
  // tenant is read for each request and not fixed when the client is built.
  let tenant: number | null = 42;
  const api = clientFor({ server: `${fixture.url}//`, getTenantOverride: () => tenant });
  try {
    await api.branches();
    tenant = null;
    await api.branches();
  } finally {
    // Runs even when a request fails, so the fixture's server does not outlive the test.
    await fixture.close();
  }

  // The two slashes after the fixture's address must be gone from the path. Node gives header
  // names in lower case, hence the spelling below, and the number 42 travels as text.
  const [opened, left] = fixture.seen;
  expect(opened?.url).toBe('/api/mobile/v1/branches');
  expect(opened?.headers).toMatchObject({ 'x-mirelo-app-version': '2.0.0', 'x-mirelo-tenant': '42' });
  // Without a tenant the header is left out altogether; it is not sent with the text "null".
  expect(left?.headers).not.toHaveProperty('x-mirelo-tenant');
});

describe('signing in', () => {
  const device = { name: 'Telefon', platform: 'android', app_version: '2.0.0' } as const;

  test('a second factor is asked for with its challenge', async () => {
    const { api } = answering({ two_factor_required: true, challenge: 'c1', expires_in: 300 });
    await expect(api.login('a@b.c', 'p', device)).resolves.toMatchObject({
      kind: '2fa',
      challenge: 'c1',
      expires_in: 300,
    });
  });

  test('an answer without a token signs nobody in', async () => {
    const { api } = answering({ me: { user: { id: 1 } }, session: { id: 1 } });
    await expect(api.login('a@b.c', 'p', device)).rejects.toMatchObject({ code: 'bad_json' });
  });
});

describe('registering', () => {
  const device = { name: 'Telefon', platform: 'android', app_version: '2.0.0' } as const;
  const account = { email: 'a@b.c', password: 'p', password_confirmation: 'p', accept_terms: true } as const;
  // Builds field errors as the server lists them: refusal(422, ['name']) carries { name:
  // ['Gerekli'] }.
  const refusal = (status: number, fields: string[]) =>
    new ApiError('Olmadı', status, null, Object.fromEntries(fields.map((field) => [field, ['Gerekli']])));
  const signedIn = { token: 't', me: { user: { id: 1 } }, session: { id: 1 } };

  test('a server that wants a name gets the username', async () => {
    const { api, request } = answering(refusal(422, ['name']), signedIn);
    await expect(api.register({ ...account, username: '@ali' }, device)).resolves.toMatchObject({ token: 't' });
    expect(request.mock.calls.map(([, , options]) => options?.body)).toEqual([
      expect.objectContaining({ name: undefined, username: 'ali' }),
      expect.objectContaining({ name: 'ali', username: 'ali' }),
    ]);
  });

  // Each row breaks one condition for the second attempt: no name was typed, there is a username,
  // the name is the only field refused, and the status is 422.
  test.each([
    ['a typed name', { name: 'Ali', username: 'ali' }, refusal(422, ['name'])],
    ['no username', {}, refusal(422, ['name'])],
    ['a second field error', { username: 'ali' }, refusal(422, ['name', 'email'])],
    ['another status', { username: 'ali' }, refusal(400, ['name'])],
  ])('%s leaves it at the first refusal', async (_, names, error) => {
    // A successful answer waits behind the refusal, so an unwanted second attempt would sign in
    // and fail the test.
    const { api, request } = answering(error, signedIn);
    await expect(api.register({ ...account, ...names }, device)).rejects.toBe(error);
    expect(request).toHaveBeenCalledTimes(1);
  });
});

describe('starting to watch while others watch', () => {
  const refused = new ApiError('Zaten bir oturum var.', 409, 'conflict');
  const running = { id: 8 } as unknown as WatchSession;

  test('gives the running session to join', async () => {
    const { api, request } = answering(refused, { watch: running });
    // The caught error becomes the value, so several checks can look at it. Had the call
    // succeeded, its result would fail the class check.
    const error = await api.startWatch(-3, 'https://v').catch((caught) => caught);
    expect(error).toBeInstanceOf(WatchConflictError);
    expect(error).toMatchObject({ message: refused.message, watch: running });
    // The key -3 stands for room 3 of a space: the sign picks the path and is dropped from the id.
    expect(request).toHaveBeenLastCalledWith('GET', '/community/spaces/rooms/3/watch', expect.anything());
  });

  // The second answer is what the lookup of the running session would get. A failed lookup must
  // not hide the first refusal, and a 403 stays a 403 even with a session ready to be found.
  test.each([
    ['no session runs', refused, { watch: null }],
    ['the session cannot be asked for', refused, new ApiError('Bağlantı yok', 0, 'network')],
    ['it was refused for another reason', new ApiError('Yetkiniz yok', 403), { watch: running }],
  ])('passes the refusal on when %s', async (_, error, then) => {
    const { api } = answering(error, then);
    await expect(api.startWatch(3, 'https://v')).rejects.toBe(error);
  });
});

describe('an answer that is not what was asked for', () => {
  const photo = { uri: 'file:///a.jpg', name: 'a.jpg', type: 'image/jpeg' };
  const upload = { kind: 'image', uri: photo.uri, name: photo.name, mime: photo.type, client_id: 'u' } as const;
  // The constant makes the image list read-only, so the report row below passes a fresh array.
  const report = { target_type: 'user', category: 'spam', description: 'a', images: [photo] } as const;

  // A foreign network's sign-in page reads as null after an upload.
  test.each<[string, unknown, (api: RealApi) => Promise<unknown>]>([
    ['a photo', null, (api) => api.upload(7, upload)],
    ['a report', null, (api) => api.createReport({ ...report, images: [photo] })],
    ['a voice order', null, (api) => api.waiterVoice(photo, null)],
    ['a list in place of a record', [], (api) => api.branches()],
    ['a record without its field', {}, (api) => api.conversation(7)],
  ])('%s does not count as success', async (_, answer, call) => {
    // The queued answers are values, not errors, so the rejection can only come from reading them.
    await expect(call(answering(answer).api)).rejects.toMatchObject({ name: 'ApiError', code: 'bad_json' });
  });

  test('a field may hold null', async () => {
    // A field present with null is a valid answer, unlike the missing field in the table above.
    await expect(answering({ watch: null }).api.watchPresence(3)).resolves.toBeNull();
  });

  test('an address that answers with nothing is no failure: the screen that tries it says what it is', async () => {
    await expect(answering(null).api.config()).resolves.toBeNull();
  });

  test('deletion and muting report what was asked for where the answer is silent', async () => {
    // With no answer at all, the ids and the mode come from the call. In the next case the
    // server's [1] wins over the requested [1, 2], and only the mode is filled in.
    await expect(answering(null).api.deleteMessages(7, [1, 2], 'me')).resolves.toEqual({ removed: [1, 2], mode: 'me' });
    await expect(answering({ removed: [1] }).api.deleteMessages(7, [1, 2], 'me')).resolves.toEqual({
      removed: [1],
      mode: 'me',
    });
    await expect(answering({ muted: true, total: 4 }).api.mute(7, true, '1h')).resolves.toEqual({
      muted: true,
      muted_until: null,
      total: 4,
    });
  });
});

describe('files', () => {
  const token = { Authorization: 'Bearer jeton' };

  // The token goes along only when scheme and host both match, whatever their letter case. A
  // longer host name, the own name placed before an "@", and plain http all go without it. A path
  // that already has the API prefix does not get it twice.
  test.each([
    ['/chat/avatars/1', `${server}/api/mobile/v1/chat/avatars/1`, token],
    ['/api/mobile/v1/a.jpg', `${server}/api/mobile/v1/a.jpg`, token],
    ['HTTPS://Sunucu.example/mesajlar/3/ekler/4?thumb=1', undefined, token],
    ['https://sunucu.example.kotu.example/a.jpg', 'https://sunucu.example.kotu.example/a.jpg', {}],
    ['https://sunucu.example@kotu.example/a.jpg', 'https://sunucu.example@kotu.example/a.jpg', {}],
    ['http://sunucu.example/a.jpg', 'http://sunucu.example/a.jpg', {}],
  ])('%s carries the token to the own server only', (path, uri, headers) => {
    const source = clientFor().fileSource(path);
    expect(source?.headers).toEqual(headers);
    // The row in mixed case gives no expected address, so only its headers are checked.
    if (uri) expect(source?.uri).toBe(uri);
  });

  test('nothing to show, and nobody signed in', () => {
    expect(clientFor().fileSource(null)).toBeNull();
    expect(clientFor().fileSource('')).toBeNull();
    // Without a token the file still has a source, just with no headers.
    expect(clientFor({ getToken: () => null }).fileSource('/a.jpg')?.headers).toEqual({});
  });

  test('the native side gets the address that declines a call', () => {
    // "{id}" stays in the address as a placeholder, and the slash after the server is not doubled.
    expect(clientFor({ server: `${server}/` }).declineUrlTemplate()).toBe(`${apiBase(server)}/calls/{id}/decline`);
  });
});

test('a search text is not cut through the middle of an emoji', async () => {
  const { api, request } = answering({});
  await api.searchProducts(`${'a'.repeat(59)}😀`, null);
  // The emoji takes two UTF-16 units, so the text is 61 long. A cut at 60 would keep half of the
  // emoji; it is dropped whole and 59 letters remain.
  expect(request.mock.calls[0]?.[2]?.query?.q).toBe('a'.repeat(59));
});

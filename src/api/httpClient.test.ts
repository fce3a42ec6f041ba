/** @jest-environment node */
import { type HttpFixture, startHttpFixture } from '@test/httpFixture';
import { ApiError, Http, mobileFilePath } from './httpClient';

let server: HttpFixture;
let token: string | null;
const onAuthError = jest.fn();
let http: Http;

beforeAll(async () => {
  server = await startHttpFixture();
});
afterAll(() => server.close());

beforeEach(() => {
  token = 'jeton';
  onAuthError.mockReset();
  server.seen.length = 0;
  server.answerJson(200, { ok: true });
  http = new Http({
    baseUrl: `${server.url}/api/mobile/v1`,
    getToken: () => token,
    onAuthError,
    extraHeaders: () => ({ 'X-Mirelo-Tenant': '7' }),
  });
});

test('the first answer after silence is told, but not without end while one address stays silent', async () => {
  const onLineBack = jest.fn();
  const one = new Http({ baseUrl: server.url, getToken: () => null, onLineBack });
  const clock = jest.spyOn(performance, 'now');
  const silence = () => one.get('http://127.0.0.1:1/').catch(() => {});
  await one.get('me');
  expect(onLineBack).not.toHaveBeenCalled();
  await silence();
  server.answerJson(404, {});
  for (const [seconds, told] of [
    [100, 1],
    [101, 2],
    [102, 3],
    [103, 4],
    [104, 5],
    [105, 6],
    [159, 6],
    [160, 7],
  ] as const) {
    clock.mockReturnValue(seconds * 1000);
    await one.get('me').catch(() => {});
    expect(onLineBack).toHaveBeenCalledTimes(told);
    await silence();
  }
});

const failure = async (call: Promise<unknown>): Promise<ApiError> => {
  const error = await call.then(
    () => null,
    (caught) => caught,
  );
  expect(error).toBeInstanceOf(ApiError);
  return error;
};

test('sends address, query, headers and body as the API wants them', async () => {
  await expect(http.get('me', { page: 0, all: false, none: null, empty: '', q: 'çay & su' })).resolves.toEqual({
    ok: true,
  });
  const { url, headers } = server.last();
  expect(url).toBe('/api/mobile/v1/me?page=0&all=false&q=%C3%A7ay%20%26%20su');
  expect(headers).toMatchObject({ accept: 'application/json', authorization: 'Bearer jeton', 'x-mirelo-tenant': '7' });
  expect(headers['content-type']).toBeUndefined();

  token = '';
  await http.post('/a?b=1');
  expect(server.last()).toMatchObject({ method: 'POST', body: '{}', headers: { 'content-type': 'application/json' } });
  expect(server.last().headers.authorization).toBeUndefined();
  await http.delete('/a');
  expect(server.last()).toMatchObject({ method: 'DELETE', body: '' });
  await http.delete('/a', { token: 'x' });
  expect(server.last().body).toBe('{"token":"x"}');
});

test('a call carries the token it was made with, though the session ends in the same turn', async () => {
  const call = http.post('/auth/logout');
  token = null;
  await call;
  expect(server.last().headers.authorization).toBe('Bearer jeton');
});

test('keeps token and tenant from other servers', async () => {
  const other = await startHttpFixture();
  await http.get(`${other.url}/dosya`);
  expect(other.last().headers.authorization).toBeUndefined();
  expect(other.last().headers['x-mirelo-tenant']).toBeUndefined();
  await http.get(`${server.url}/dosya`);
  expect(server.last().headers.authorization).toBe('Bearer jeton');
  await other.close();
});

test('finds addresses, and the API’s copy of chat files', () => {
  const code = 'a1'.repeat(20);
  const name = 'B2'.repeat(16);
  expect(http.absolute('/api/x')).toBe(`${server.url}/api/x`);
  expect(http.absolute('HTTPS://a.example/x')).toBe('HTTPS://a.example/x');
  expect(http.fileUrl('/mesajlar/4/ekler/9?thumb=1')).toBe(
    `${server.url}/api/mobile/v1/chat/conversations/4/attachments/9?thumb=1`,
  );
  expect(mobileFilePath(`https://a.example/mesajlar/4/ekler/9?once=${code}`)).toBe(
    `https://a.example/api/mobile/v1/chat/conversations/4/attachments/9?once=${code}`,
  );
  expect(mobileFilePath(`/mesajlar/foto/${name}`)).toBe(`/api/mobile/v1/chat/avatars/${name}`);
  expect(mobileFilePath(`/mesajlar/baglanti-gorsel/${name}`)).toBe(`/api/mobile/v1/chat/link-images/${name}`);
  for (const other of ['/mesajlar/4/ekler/9?indir=1', `/mesajlar/foto/${name}0`, '/mesajlar/4']) {
    expect(mobileFilePath(other)).toBe(other);
  }
});

test('tells an empty answer from one that is not JSON', async () => {
  server.answerJson(204, '');
  await expect(http.get('/x')).resolves.toBeNull();
  server.answerJson(200, '<html>Giriş</html>');
  expect(await failure(http.get('/x'))).toMatchObject({ status: 200, code: 'bad_json' });
});

describe('a connection that fails', () => {
  const stalls = {
    'before the answer': () => server.answerWith(() => {}),
    'inside the body': () =>
      server.answerWith((response) => {
        response.setHeader('Content-Length', '100');
        response.write('{"a":');
      }),
  };

  test.each(Object.entries(stalls))('%s: time-out and cancellation', async (_, stall) => {
    stall();
    expect(await failure(http.get('/x', {}, { timeoutMs: 60 }))).toMatchObject({ status: 0, code: 'timeout' });

    const caller = new AbortController();
    setTimeout(() => caller.abort(), 60);
    const error = await failure(http.get('/x', {}, { signal: caller.signal }));
    expect(error).toMatchObject({ message: 'İptal edildi', status: -1, code: 'aborted' });
  });

  test('that breaks inside the body is a network error', async () => {
    server.answerWith((response) => {
      response.setHeader('Content-Length', '100');
      response.write('{"a":', () => response.destroy());
    });
    expect(await failure(http.get('/x'))).toMatchObject({ status: 0, code: 'network', isNetwork: true });
  });

  test('a call cancelled before it began asks nothing', async () => {
    expect(await failure(http.get('/x', {}, { signal: AbortSignal.abort() }))).toMatchObject({ status: -1 });
    expect(server.seen).toHaveLength(0);
  });
});

describe('errors that concern the whole session', () => {
  test('reach the hook before the caller', async () => {
    const order: string[] = [];
    onAuthError.mockImplementation(() => order.push('hook'));
    server.answerJson(401, { message: 'Unauthenticated.' });
    await http.get('/x').catch(() => order.push('caller'));
    server.answerJson(401, { error: { code: 'invalid_credentials', message: 'Şifre yanlış.' } });
    await http.get('/x').catch(() => order.push('caller'));
    expect(order).toEqual(['hook', 'caller', 'caller']);
  });

  test('say nothing about a session that began meanwhile', async () => {
    server.answerWith((response) => {
      token = 'yeni';
      response.statusCode = 401;
      response.end();
    });
    expect(await failure(http.get('/x'))).toMatchObject({ isAuth: true });
    expect(onAuthError).not.toHaveBeenCalled();
  });
});

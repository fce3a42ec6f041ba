/*
 * Turns sign-in, session and push actions into HTTP requests and passes their answers through
 * readers. Login, two-factor verification and registration share loginResult, so they fail the
 * same way when the answer cannot be read. Registration has one extra step: it may send a second
 * request with the username in place of a name.
 */
import { cut } from '../cut';
import { ApiError, badAnswerError, type Http } from '../httpClient';
import { done, field, list, whole } from '../records/core';
import {
  deviceSession,
  type LoginResult,
  loginAnswer,
  me,
  type PushOperations,
  pushRegistration,
  pushTestResult,
  type RegistrationDevice,
  type RegistrationInput,
  type SignInOperations,
  serverConfig,
} from '../records/session';

/**
 * Takes the pending request, not its body, so a rejected request passes through unchanged, while
 * an answer that loginAnswer cannot read becomes a badAnswerError.
 */
async function loginResult(request: Promise<unknown>): Promise<LoginResult> {
  const result = loginAnswer(await request);
  if (!result) throw badAnswerError();
  return result;
}

/** Some servers want a name, which the form does not ask for. The username is sent instead. */
const onlyNameIsMissing = (error: unknown): boolean =>
  error instanceof ApiError &&
  error.status === 422 &&
  error.fields !== null &&
  Object.keys(error.fields).join() === 'name';

async function register(http: Http, input: RegistrationInput, device: RegistrationDevice): Promise<LoginResult> {
  const username = input.username?.trim().replace(/^@+/, '') || undefined;
  const name = input.name?.trim() || undefined;
  const body = {
    name,
    email: input.email.trim(),
    password: input.password,
    password_confirmation: input.password_confirmation,
    accept_terms: input.accept_terms,
    device_name: cut(device.name, 60),
    platform: device.platform,
    app_version: device.app_version,
    username,
    device_id: device.device_id?.slice(0, 64),
  };
  try {
    // The await matters: without it a rejected request would leave the function without reaching
    // the catch block.
    return await loginResult(http.post('/auth/register', body));
  } catch (error) {
    // The retry needs a blank name, a usable username and an error about the name field alone.
    // Errors on both name and email give the key string 'name,email', which fails the test and is
    // rethrown.
    if (name || !username || !onlyNameIsMissing(error)) throw error;
    // This second attempt is outside the try block, so its failure goes to the caller and there is
    // no third request.
    return loginResult(http.post('/auth/register', { ...body, name: username }));
  }
}

export const signInOperations = (http: Http): SignInOperations => ({
  // Null for other kinds of servers: the server screen has its own text for them.
  config: async () => serverConfig(await http.get('/config', undefined, { timeoutMs: 10_000 })) ?? null,
  login: (email, password, device) =>
    loginResult(
      http.post('/auth/login', {
        email: email.trim(),
        password,
        device_name: cut(device.name, 60),
        platform: device.platform,
        app_version: device.app_version,
      }),
    ),
  // Whitespace is removed everywhere in the code, so '123 456' is sent as '123456'.
  verifyTwoFactor: (challenge, code) =>
    loginResult(http.post('/auth/two-factor', { challenge, code: code.replace(/\s/g, '') })),
  register: (input, device) => register(http, input, device),
  deleteAccount: (password) => done(http.delete('/auth/account', { password })),
  logout: () => done(http.post('/auth/logout')),
  me: () => whole(me, http.get('/auth/me')),
  sessions: () => field(list(deviceSession), http.get('/auth/sessions'), 'sessions'),
  revokeSession: (sessionId) => done(http.delete(`/auth/sessions/${sessionId}`)),
});

export const pushOperations = (http: Http): PushOperations => ({
  registerPush: (token, appVersion) =>
    whole(pushRegistration, http.post('/push/devices', { token, platform: 'android', app_version: appVersion })),
  // Without a token the request still goes out, with an empty object as its body.
  unregisterPush: (token) => done(http.delete('/push/devices', token ? { token } : {})),
  testPush: () => whole(pushTestResult, http.post('/push/test')),
});

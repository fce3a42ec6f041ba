/*
 * Registers the addresses for configuration, sign-in, sessions, push devices and the profile on
 * the given core. All state lives in the shared `world`: signing in or registering pushes a
 * session there, and `signedBy` later finds it by the bearer token and hands account and session
 * to the handler. Accounts with a second factor get a challenge first and a session only after the
 * code. Handlers refuse by throwing `Refusal`, which the core turns into an error answer; one that
 * returns nothing is answered with an empty object.
 */
import { validateDisplayName } from '@/api/displayNames';
import type { ProfileChanges } from '@/api/records/people';
import type { ServerConfig } from '@/api/records/session';
import { type Call, FileAnswer, type Handler, type HttpCore, Refusal } from '../core.ts';
import { iso, meView, openedTenant, profileView, sessionView } from '../views.ts';
import type { Account, Session, World } from '../world.ts';

/**
 * Turns a handler that needs an account into a plain one the core can route.
 */
export type Signed = (handler: (call: Call, account: Account, session: Session) => unknown) => Handler;

/**
 * Ten minutes, or 600000 ms; the login answer reports it in seconds, as 600.
 */
const CHALLENGE_MS = 10 * 60_000;
/**
 * A letter followed by 2 to 23 more characters, so 3 to 24 in all, lower case only.
 */
const USERNAME = /^[a-z][a-z0-9_.]{2,23}$/;

/** What the profile page changes one by one. */
const CHOICES = [
  'display_name',
  'nick_only',
  'about_visibility',
  'allow_requests',
  'show_business',
  'show_last_seen',
  'kio_opt_in',
] as const satisfies (keyof ProfileChanges)[];

/**
 * Body fields are unchecked input: whatever isn't a string counts as an empty one.
 */
const text = (value: unknown): string => (typeof value === 'string' ? value : '');

/** Who speaks: the handler runs only for a valid token. */
export function signedBy(world: World): Signed {
  return (handler) => (call) => {
    // Without a matching header the token is undefined, which equals no session's token, so the
    // call ends in the first 401.
    const token = /^Bearer (.+)$/.exec(call.headers.authorization ?? '')?.[1];
    const session = world.sessions.find((one) => one.token === token);
    if (!session) throw new Refusal(401, 'Unauthenticated.');
    // Revoked sessions stay in the list so that their clients get `token_revoked` rather than the
    // answer for an unknown token.
    if (session.revoked) throw new Refusal(401, 'Oturum kapatıldı.', 'token_revoked');
    session.usedAt = world.tick();
    return handler(call, world.account(session.userId), session);
  };
}

export function addAccountRoutes(core: HttpCore, world: World, signed: Signed, config: ServerConfig): void {
  // Shared by login, the second factor and registration, so all three answer in the same shape.
  // The session is passed to `sessionView` twice because it is both the one shown and the one in
  // use.
  const openSession = (account: Account, device: unknown) => {
    const at = world.tick();
    const session: Session = {
      id: world.nextId(),
      token: crypto.randomUUID().replaceAll('-', ''),
      userId: account.id,
      device: text(device) || 'Android telefon',
      createdAt: at,
      usedAt: at,
      revoked: false,
    };
    world.sessions.push(session);
    return { token: session.token, me: meView(world, account), session: sessionView(session, session) };
  };

  // Builds a new object for each request, so the time is current and the shared `config` stays
  // unchanged.
  core.route('GET', '/config', () => ({ ...config, api: { ...config.api, server_time: iso(world.tick()) } }));

  core.route('POST', '/auth/login', ({ body }) => {
    const account = world.byEmail(text(body.email));
    // An unknown address and a wrong password get the same answer.
    if (!account || account.password !== body.password)
      throw new Refusal(401, 'E-posta adresi ya da şifre hatalı.', 'invalid_credentials');
    // Null means no second factor, and the session opens at once; otherwise no token leaves the
    // server before the code is checked.
    if (account.twoFactor === null) return openSession(account, body.device_name);
    const challenge = crypto.randomUUID();
    world.challenges.set(challenge, { userId: account.id, expiresAt: Date.now() + CHALLENGE_MS });
    return { two_factor_required: true, challenge, expires_in: CHALLENGE_MS / 1000 };
  });

  core.route('POST', '/auth/two-factor', ({ body }) => {
    const challenge = world.challenges.get(text(body.challenge));
    if (!challenge || challenge.expiresAt < Date.now())
      throw new Refusal(401, 'Giriş isteğinin süresi doldu. Yeniden giriş yapın.', 'challenge_invalid');
    const account = world.account(challenge.userId);
    // A wrong code leaves the challenge in place, so the client can try again until it expires.
    if (account.twoFactor !== body.code)
      throw new Refusal(422, 'Kod hatalı.', 'invalid_code', { code: ['Kod hatalı.'] });
    // Removed only after success, which makes a challenge good for one session.
    world.challenges.delete(text(body.challenge));
    return openSession(account, body.device_name);
  });

  // Returns null when the name can be used. With `own` given, the name that account already holds
  // counts as free.
  const usernameProblem = (username: string, own?: Account): string | null => {
    if (!USERNAME.test(username)) return 'Kullanıcı adı en az 3 karakter olmalı.';
    const holder = world.byUsername(username);
    return holder && holder !== own ? 'Bu kullanıcı adı alınmış.' : null;
  };
  const checkAnswer = (username: string, own?: Account) => {
    const message = usernameProblem(username, own);
    return { username, ok: message === null, ...(message && { message }) };
  };

  core.route('GET', '/auth/username-check', ({ query }) => checkAnswer(query.get('u') ?? ''));

  core.route('POST', '/auth/register', ({ body }) => {
    // Problems are gathered first, so one refusal can name several fields at once.
    const fields: Record<string, string[]> = {};
    const email = text(body.email).trim();
    if (world.byEmail(email)) fields.email = ['Bu e-posta adresiyle bir hesap var.'];
    if (text(body.password).length < 8) fields.password = ['Şifre en az 8 karakter olmalı.'];
    const username = text(body.username);
    // A username is optional here: an empty one skips the check, and the account with id 57, say,
    // becomes `kisi57` and stays unconfirmed until a name is chosen.
    const problem = username ? usernameProblem(username) : null;
    if (problem) fields.username = [problem];
    if (Object.keys(fields).length) throw new Refusal(422, 'The given data was invalid.', 'validation_failed', fields);
    const id = world.nextId();
    const account = world.addAccount({
      id,
      name: text(body.name) || username || email.split('@')[0] || 'Yeni kişi',
      email,
      password: text(body.password),
      username: username || `kisi${id}`,
      confirmed: Boolean(username),
    });
    return openSession(account, body.device_name);
  });

  core.route(
    'DELETE',
    '/auth/account',
    signed(({ body }, account) => {
      if (body.password !== account.password)
        throw new Refusal(422, 'Şifre hatalı.', 'invalid_password', { password: ['Şifre hatalı.'] });
      // This includes the session making the call, so its token is refused from the next request
      // on.
      for (const session of world.sessions) if (session.userId === account.id) session.revoked = true;
      // Only conversations the account is a member of are left; the account itself stays in the
      // world under a placeholder name.
      for (const conversation of world.conversations.values())
        if (conversation.members.has(account.id)) world.leave(conversation, account.id);
      account.email = `silindi-${account.id}`;
      account.name = 'Silinmiş hesap';
    }),
  );

  core.route(
    'POST',
    '/auth/logout',
    signed((_call, _account, session) => {
      session.revoked = true;
    }),
  );
  core.route(
    'GET',
    '/auth/me',
    signed((call, account) => meView(world, account, openedTenant(call))),
  );
  core.route(
    'GET',
    '/auth/sessions',
    signed((_call, account, session) => ({
      sessions: world.sessions
        .filter((one) => one.userId === account.id && !one.revoked)
        .map((one) => sessionView(one, session)),
    })),
  );
  core.route(
    'DELETE',
    '/auth/sessions/{}',
    signed(({ params }, account) => {
      // The owner is part of the search, so another account's session id gives the same 404 as one
      // that doesn't exist.
      const session = world.sessions.find((one) => one.id === Number(params[0]) && one.userId === account.id);
      if (!session) throw new Refusal(404, 'Oturum bulunamadı.');
      session.revoked = true;
    }),
  );

  // Nothing is recorded about the device; a valid session is enough for this fixed answer.
  core.route(
    'POST',
    '/push/devices',
    signed(() => ({ active: true })),
  );
  core.route(
    'DELETE',
    '/push/devices',
    signed(() => ({})),
  );

  core.route(
    'POST',
    '/push/test',
    signed(() => ({ ok: true, sent: 1, message: '1 cihaza gönderildi.' })),
  );

  // Profile ------------------------------------------------------------------

  const profile = (account: Account) => ({ profile: profileView(world, account) });
  core.route(
    'GET',
    '/chat/profile',
    signed((_call, account) => profile(account)),
  );
  core.route(
    'PATCH',
    '/chat/profile',
    signed(({ body }, account) => {
      // An absent field leaves the bio as it is, while an empty one clears it to null.
      if ('bio' in body) account.bio = text(body.bio) || null;
      if ('read_receipts' in body) account.readReceipts = body.read_receipts === true;
      const problem = validateDisplayName(text(body.display_name));
      if (problem) throw new Refusal(422, problem, 'validation_failed', { display_name: [problem] });
      // Only names listed in `CHOICES` are copied, and only those the client sent, so a partial
      // change keeps the rest.
      for (const field of CHOICES) if (field in body) Object.assign(account.choices, { [field]: body[field] });
      return profile(account);
    }),
  );
  core.route(
    'GET',
    '/chat/profile/username-check',
    signed(({ query }, account) => checkAnswer(query.get('u') ?? '', account)),
  );
  core.route(
    'POST',
    '/chat/profile/username',
    signed(({ body }, account) => {
      // Lowered before the check because the pattern takes no capitals: `Deniz_1` is stored as
      // `deniz_1`.
      const username = text(body.username).toLowerCase();
      const problem = usernameProblem(username, account);
      if (problem) throw new Refusal(422, problem, 'validation_failed', { username: [problem] });
      account.username = username;
      account.confirmed = true;
      return profile(account);
    }),
  );
  core.route(
    'POST',
    '/chat/profile/avatar',
    signed(async ({ files }, account) => {
      const photo = files.find(({ field }) => field === 'photo')?.file;
      if (!photo) throw new Refusal(422, 'Fotoğraf gerekli.', null, { photo: ['Fotoğraf gerekli.'] });
      const id = world.nextId();
      // Each upload gets a new id, so a new photo also has a new address and the earlier bytes
      // stay stored.
      world.files.set(id, { id, bytes: await photo.bytes(), mime: photo.type, name: photo.name });
      // The id is padded to 32 digits: 42 becomes thirty zeros and `42`.
      account.avatar = `/mesajlar/foto/${String(id).padStart(32, '0')}`;
      return profile(account);
    }),
  );
  core.route(
    'DELETE',
    '/chat/profile/avatar',
    signed((_call, account) => {
      // Only the link goes; the stored file remains in `world.files`.
      account.avatar = null;
      return profile(account);
    }),
  );
  core.route(
    'GET',
    '/chat/avatars/{}',
    signed(({ params }) => {
      // `Number` drops leading zeros, and text that is no number becomes NaN, which finds no file
      // and ends in the 404.
      const file = world.files.get(Number(params[0]));
      if (!file) throw new Refusal(404, 'Fotoğraf bulunamadı.');
      return new FileAnswer(file.bytes, file.mime);
    }),
  );
}

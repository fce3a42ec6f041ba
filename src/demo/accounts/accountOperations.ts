import { BUSINESS_DEMO_EMAIL, DEMO_TOKEN } from '@/api/demoMode';
import { ApiError } from '@/api/errors';
import type {
  DeviceSession,
  LoginResult,
  PushOperations,
  RegistrationInput,
  ServerConfig,
  SignInOperations,
} from '@/api/records/session';
import { copied, daysAgo, invalid, isoTime, minutesAgo, pause } from '../answering';
import { demoState, type PersonalAccount } from '../demoState';
import type { MockApi } from '../MockApi';
import { PERSONAL, PRODUCT_DOMAIN, SUPPORT_EMAIL } from '../personas';
import { currentMe, newSession, personalMe, platformMe, roleFromEmail, roleMe } from './demoAccounts';
import { registrationErrors } from './registrationRules';

const TWO_FACTOR_CODE = '580907';
const TWO_FACTOR_CHALLENGE = 'k_vuna';
const WRONG_PASSWORD = 'tovrek';

const serverConfig = (): ServerConfig => ({
  api: { version: 'v1', server_time: isoTime() },
  server: { name: 'Mirelo (tanıtım)', url: 'demo' },
  app: { min_version: '1.0.0', latest_version: '2.0.1', latest_code: 11, download_url: null },
  features: { calls: true, push: false, realtime: true, two_factor: true, signup: true },
  support: { email: SUPPORT_EMAIL, handle: 'mirelo' },
  legal: {
    kvkk: `https://${PRODUCT_DOMAIN}/yasal/kvkk`,
    privacy: `https://${PRODUCT_DOMAIN}/yasal/gizlilik`,
    cookies: '',
    terms: `https://${PRODUCT_DOMAIN}/yasal/kullanim-kosullari`,
  },
});

const deviceSessions = (): DeviceSession[] => [
  {
    id: 1,
    name: 'Bu telefon',
    platform: 'android-native',
    app_version: '2.0.0',
    created_at: minutesAgo(5),
    last_used_at: isoTime(),
    last_ip: '203.0.113.24',
    current: true,
  },
  {
    id: 2,
    name: 'Kasa tableti',
    platform: 'android',
    app_version: '1.0.1',
    created_at: daysAgo(30),
    last_used_at: minutesAgo(180),
    last_ip: '203.0.113.25',
    current: false,
  },
];

export const defaultPersonalAccount = (email: string): PersonalAccount => ({ ...PERSONAL, email, fresh: false });

function signInPersonal(account: PersonalAccount): LoginResult {
  Object.assign(demoState, { personal: account, platform: false, role: 'admin' });
  return { kind: 'ok', token: DEMO_TOKEN, me: personalMe(account), session: newSession('2.2.0') };
}

/** The beginning of the login name chooses the account; any password opens it. */
async function login(loginName: string, password: string): Promise<LoginResult> {
  await pause(500);
  if (!password) throw invalid('Şifre gerekli.', 'password');
  if (loginName.startsWith('2fa')) return { kind: '2fa', challenge: TWO_FACTOR_CHALLENGE, expires_in: 300 };
  if (loginName.startsWith('kisisel')) return signInPersonal(defaultPersonalAccount(loginName));

  const platform = loginName.startsWith('platform');
  const role = platform ? 'super-admin' : roleFromEmail(loginName);
  Object.assign(demoState, { personal: null, platform, role });
  const me = platform ? platformMe(null) : roleMe(role);
  return { kind: 'ok', token: DEMO_TOKEN, me, session: newSession('2.0.0') };
}

async function register(input: RegistrationInput): Promise<LoginResult> {
  await pause(700);
  const email = input.email.trim().toLowerCase();
  if (email.startsWith('kapali')) {
    throw new ApiError('Bu sunucuda şu anda yeni hesap açılamıyor.', 403, 'registration_closed');
  }
  const name = input.name?.trim() ?? '';
  const username = (input.username ?? '').replace(/^@+/, '');
  const errors = registrationErrors({ ...input, email, name, username });
  const [first] = Object.values(errors);
  if (first) {
    const fields = Object.fromEntries(Object.entries(errors).map(([field, message]) => [field, [message]]));
    throw new ApiError(first, 422, 'validation_failed', fields);
  }
  return signInPersonal({ name: name || username, email, username: username || null, fresh: true });
}

export const signInOperations = (mock: MockApi): SignInOperations => {
  const copiedResult = async (result: Promise<LoginResult>) => copied(await result);
  return {
    config: () => mock.d(serverConfig()),
    login: (name, password) => copiedResult(login(name, password)),
    verifyTwoFactor: async (_challenge, code) => {
      await pause(400);
      if (code.replace(/\s/g, '') !== TWO_FACTOR_CODE) {
        throw invalid('Kod hatalı.', 'code', 'invalid_two_factor_code');
      }
      return copiedResult(login(BUSINESS_DEMO_EMAIL, 'demo'));
    },
    register: (input) => copiedResult(register(input)),
    deleteAccount: async (password) => {
      await pause(600);
      if (!demoState.personal) {
        const message = 'İşletme hesapları uygulamadan silinemez; işletme yöneticinizle görüşün.';
        throw new ApiError(message, 403, 'forbidden');
      }
      if (!password || password === WRONG_PASSWORD) throw invalid('Parola hatalı.', 'password');
      demoState.personal = null;
    },
    logout: async () => {},
    me: async () => mock.d(currentMe(mock.tenantOverride())),
    sessions: () => mock.d(deviceSessions()),
    revokeSession: () => pause(200),
  };
};

export const pushOperations = (mock: MockApi): PushOperations => ({
  registerPush: () => mock.d({ ok: true, active: false }),
  unregisterPush: async () => {},
  testPush: () => mock.d({ ok: true, sent: 0, message: 'Tanıtım modunda bildirim gönderilmez.' }),
});

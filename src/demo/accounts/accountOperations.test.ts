import { inDemo, startDemo } from '@test/demo';
import { DEMO_TOKEN } from '@/api/demoMode';
import type { RegistrationInput } from '@/api/records/session';
import { demoState } from '../demoState';
import { MockApi } from '../MockApi';
import { OWNER, PERSONAL } from '../personas';

const device = { name: 'Telefon', platform: 'android', app_version: '2.0.0' } as const;

beforeEach(startDemo);

test.each([
  ['kasa@a.example', 'cashier', 'Kasiyer'],
  [' KASA@a.example', 'cashier', 'Kasiyer'],
  ['mutfak', 'kitchen', 'Mutfak'],
  ['personel', 'staff', 'Personel'],
  ['izleyici', 'viewer', 'İzleyici'],
  // "İ" is the Turkish capital of "i"; "I" is another letter.
  ['İZLEYİCİ', 'viewer', 'İzleyici'],
  ['IZLEYICI', 'admin', 'Yönetici'],
  ['demo@a.example', 'admin', 'Yönetici'],
  ['2FA@a.example', 'admin', 'Yönetici'],
  [' 2fa@a.example', 'admin', 'Yönetici'],
  [' platform@a.example', 'admin', 'Yönetici'],
  [' kisisel@a.example', 'admin', 'Yönetici'],
  ['platform@a.example', 'super-admin', 'Platform sahibi'],
  ['kisisel@a.example', 'personal', 'Kişisel hesap'],
])('the login name "%s" opens the account of the role %s', async (name, role, label) => {
  const demo = new MockApi();
  const answer = await inDemo(demo.login(name, 'x', device));
  expect(answer).toMatchObject({ kind: 'ok', token: DEMO_TOKEN, me: { user: { role, role_label: label } } });
  expect((await inDemo(demo.me())).user.role).toBe(role);
});

test('the second factor opens the owner, whoever began, and only with its code', async () => {
  const demo = new MockApi({ role: 'cashier' });
  await expect(inDemo(demo.login('2fa', '', device))).rejects.toMatchObject({
    fields: { password: ['Şifre gerekli.'] },
  });
  expect(await inDemo(demo.login('2fa-kasa', 'x', device))).toMatchObject({ kind: '2fa', expires_in: 300 });
  await expect(inDemo(demo.verifyTwoFactor('', '580 908'))).rejects.toMatchObject({ code: 'invalid_two_factor_code' });
  expect(demoState.role).toBe('cashier');
  expect(await inDemo(demo.verifyTwoFactor('', '580 907 '))).toMatchObject({ me: { user: { name: OWNER.name } } });
});

const form = (changes: Partial<Record<keyof RegistrationInput, unknown>>) =>
  ({
    email: ' IRIS@Posta.example ',
    password: 'gizli-soz',
    password_confirmation: 'gizli-soz',
    accept_terms: true,
    ...changes,
  }) as RegistrationInput;

test.each([
  [{ username: '@@ada.k' }, { name: 'ada.k', username: 'ada.k', confirmed: false, nick_only: true }],
  [{ name: ' Ada Işık ' }, { name: 'Ada Işık', username: 'ada.isik', confirmed: false, nick_only: false }],
  [{ name: 'Жанна' }, { name: 'Жанна', username: 'yeni.kullanici' }],
])('registration with %j makes the account', async (changes, profile) => {
  const demo = new MockApi({ platform: true });
  const answer = await inDemo(demo.register(form(changes), device));
  expect(answer).toMatchObject({ me: { account: { type: 'personal' }, user: { email: 'iris@posta.example' } } });
  expect(await inDemo(demo.profile())).toMatchObject(profile);
  expect(demoState.platform).toBe(false);
});

test.each([
  [{ email: 'kapali', name: '' }, 'Bu sunucuda şu anda yeni hesap açılamıyor.', []],
  [{}, 'Ad yazmazsanız bir kullanıcı adı seçin.', ['username']],
  [{ name: 'A' }, 'Ad 2–60 karakter olmalı.', ['name']],
  [{ name: 'Ada', email: 'a@b', password: 'x' }, 'Geçerli bir e-posta adresi yazın.', ['email', 'password']],
  [{ name: 'Ada', email: 'kayitli@a.example' }, 'Bu e-posta adresi zaten kullanılıyor.', ['email']],
  [{ name: 'Ada', password_confirmation: 'x' }, 'Şifre tekrarı eşleşmiyor.', ['password']],
  [{ username: 'root' }, 'Bu kullanıcı adı alınmış.', ['username']],
  [{ username: 'Root' }, 'Kullanıcı adı 3–24 karakter olmalı; yalnızca a-z, 0-9, nokta ve alt çizgi.', ['username']],
  [{ name: 'Ada', accept_terms: false }, 'Kullanım koşullarını kabul etmelisiniz.', ['accept_terms']],
])('registration with %j is refused: %s', async (changes, message, fields) => {
  const refusal = await inDemo(new MockApi().register(form(changes), device)).catch((error) => error);
  expect(refusal.message).toBe(message);
  expect(Object.keys(refusal.fields ?? {})).toEqual(fields);
  expect(demoState.personal).toBeNull();
});

test('only a personal account can be deleted, and only with its password', async () => {
  await expect(inDemo(new MockApi().deleteAccount('x'))).rejects.toMatchObject({ status: 403 });
  const demo = new MockApi({ personal: true });
  expect((await inDemo(demo.me())).user.name).toBe(PERSONAL.name);
  await expect(inDemo(demo.deleteAccount('tovrek'))).rejects.toMatchObject({ message: 'Parola hatalı.' });
  await inDemo(demo.deleteAccount('x'));
  expect(demoState.personal).toBeNull();
});

test.each([
  ['', null, 15, 42, '15'],
  ['', '30', 12, 42, null],
  ['', 'x', 15, 42, '15'],
  ['7', null, 1, 1, null],
  [' SUSHI ', null, 4, 4, null],
  [' SUSHİ ', null, 4, 4, null],
])('the platform owner finds "%s" from %s on', async (q, cursor, rows, total, next_cursor) => {
  await expect(inDemo(new MockApi().platformTenants(q, cursor))).rejects.toMatchObject({ status: 404 });
  const page = await inDemo(new MockApi({ platform: true }).platformTenants(q, cursor));
  expect(page).toMatchObject({ total, next_cursor });
  expect(page.tenants).toHaveLength(rows);
});

test('the platform owner works in the business that they have opened', async () => {
  let tenant: number | null = null;
  const demo = new MockApi({ platform: true, getTenantOverride: () => tenant });
  expect(await inDemo(demo.me())).toMatchObject({ tenant: null, modules: {} });
  await expect(inDemo(demo.summary(null))).rejects.toMatchObject({ code: 'tenant_required' });
  tenant = 7;
  expect(await inDemo(demo.me())).toMatchObject({ tenant: { id: 7, sector: 'kahve' }, modules: { pos: true } });
  expect(await inDemo(demo.summary(4))).toMatchObject({ branch: { id: 4 }, sales: { currency: 'TRY' } });
});

/*
 * Checks the account rules through tables of inputs and expected results. Session records are cut
 * down to the fields that accountType reads, and each registration case changes one valid base
 * form.
 */
import {
  accountType,
  isBusinessPath,
  mapRegisterFieldErrors,
  normalizeUsernameInput,
  passwordStrength,
  validateRegister,
  validateUsername,
} from './accountRules';
import type { Me } from './records/session';

/**
 * Without a type the whole `account` is undefined, which covers records that lack it.
 */
const me = (type: string | undefined, platform_owner = false) =>
  ({ user: { platform_owner }, account: type && { type } }) as Me;

// A known type wins over the owner flag, as in the last two rows; a missing one, or an unknown one
// such as "guest", leaves the decision to the flag.
test.each([
  [null, 'business'],
  [me(undefined), 'business'],
  [me(undefined, true), 'platform'],
  [me('guest', true), 'platform'],
  [me('personal', true), 'personal'],
  [me('business', true), 'business'],
])('the account of %j is %s', (record, type) => {
  expect(accountType(record)).toBe(type);
});

// "/zz" and "/stoklar" show that the first segment must match whole, not as a prefix, and
// "/mesajlar/stok" that later segments do not count.
test.each([
  ['/', true],
  ['?x=1', true],
  ['/index', true],
  ['/islemler/', true],
  ['/bildirimler', true],
  ['/stok/12?x=1', true],
  ['/z', true],
  ['/zz', false],
  ['/stoklar', false],
  ['/mesajlar', false],
  ['/mesajlar/stok', false],
])('%s belongs to the business: %s', (path, business) => {
  expect(isBusinessPath(path)).toBe(business);
});

// The trailing underscore survives, because more may be typed after it; validateUsername is what
// rejects it at the end.
test.each([
  ['@@Güneş Işığı_', 'gunesisigi_'],
  ['İREM.Çö-9', 'irem.co9'],
  ['a'.repeat(30), 'a'.repeat(24)],
])('typing %s gives %s', (typed, username) => {
  expect(normalizeUsernameInput(typed)).toBe(username);
});

// Each name passes the checks that come before the one it fails, so the table also fixes their
// order.
test.each([
  ['ab', 'Kullanıcı adı en az 3 karakter olmalı.'],
  ['a'.repeat(25), 'Kullanıcı adı en fazla 24 karakter olabilir.'],
  ['Ali', 'Yalnızca küçük harf, rakam, nokta ve alt çizgi kullanılabilir.'],
  ['_ali', 'Kullanıcı adı harf ya da rakamla başlamalı.'],
  ['ali.', 'Kullanıcı adı harf ya da rakamla bitmeli.'],
  ['a._9', null],
])('the username %s: %s', (username, problem) => {
  expect(validateUsername(username)).toBe(problem);
});

// "Aa1!xyz" has four character classes but only 7 characters. "abcdefgh123" has two classes and 11
// characters, and one more digit lifts it from 3 to 4 by length alone.
test.each([
  ['', 0],
  ['Aa1!xyz', 1],
  ['aaaaaaaa', 2],
  ['!!!!!!!!!!!!!', 2],
  ['ŞİFRE123', 2],
  ['sifre123', 2],
  ['Parola123', 2],
  ['güneşışığı', 2],
  ['abcdefgh123', 3],
  ['abcdefgh1234', 4],
  ['Abcdefg1', 4],
])('the password %s scores %i', (password, score) => {
  expect(passwordStrength(password).score).toBe(score);
});

/**
 * Valid as it stands: the name may be empty because there is a username, and the spaces around the
 * address are trimmed.
 */
const form = {
  name: '',
  email: ' ali@kafe.com ',
  password: 'Abcdefg1',
  passwordConfirmation: 'Abcdefg1',
  username: 'ali',
  acceptTerms: true,
};

// "Abcdef1" also differs from its confirmation, yet just the length is reported.
test.each([
  [{}, {}],
  [{ name: ' A ' }, { name: 'Ad en az 2 karakter olmalı.' }],
  [{ name: 'A'.repeat(61) }, { name: 'Ad en fazla 60 karakter olabilir.' }],
  [{ email: 'ali@kafe.c' }, { email: 'Geçerli bir e-posta adresi yazın.' }],
  [{ email: 'a li@kafe.com' }, { email: 'Geçerli bir e-posta adresi yazın.' }],
  [{ password: 'Abcdef1' }, { password: 'Şifre en az 8 karakter olmalı.' }],
  [{ passwordConfirmation: 'abcdefg1' }, { password_confirmation: 'Şifreler aynı değil.' }],
  [{ username: 'al' }, { username: 'Kullanıcı adı en az 3 karakter olmalı.' }],
  [{ username: '' }, { username: 'Bir kullanıcı adı seçin — başkaları seni @kullanıcı adınla bulur.' }],
  [{ username: '', name: 'Ali' }, {}],
  [{ acceptTerms: false }, { accept_terms: 'Devam etmek için koşulları kabul edin.' }],
])('a registration with %j reports %j', (changes, errors) => {
  expect(validateRegister({ ...form, ...changes })).toEqual(errors);
});

// "terms" and "accept_terms" share a field, so the earlier "Bir" stays and "Dört" is dropped.
// "phone" has no field, and an empty list adds nothing.
test('the server’s messages find their fields', () => {
  expect(mapRegisterFieldErrors(null)).toEqual({ errors: {}, other: [] });
  expect(mapRegisterFieldErrors({ terms: ['Bir', 'İki'], phone: ['Üç'], email: [], accept_terms: ['Dört'] })).toEqual({
    errors: { accept_terms: 'Bir' },
    other: ['Üç'],
  });
});

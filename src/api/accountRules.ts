/*
 * Decides what kind of account a session has, which paths belong to the business side, and whether
 * a username, a password and a registration form are acceptable. The functions keep no state and
 * change none of their arguments. isPersonal rests on accountType, and homePath takes its answer.
 * validateRegister builds on validateUsername, and mapRegisterFieldErrors files the server's
 * messages under the same field names, so local and remote errors have one shape.
 */
import { searchKey } from './formatters';
import type { AccountType, Me } from './records/session';

export const USERNAME_MIN = 3;
export const USERNAME_MAX = 24;
/**
 * Covers the characters and both ends but not the length: "a" matches, although it is shorter than
 * USERNAME_MIN.
 */
export const USERNAME_RE = /^[a-z0-9](?:[a-z0-9._]*[a-z0-9])?$/;
export const PASSWORD_MIN = 8;
export const NAME_MAX = 60;

/** Route names of the screens that only the business side has. */
export const BUSINESS_SCREENS = [
  'isletme-sec',
  'gelen-kutusu',
  'raporlar',
  'z-raporlari',
  'z/[id]',
  'stok/index',
  'stok/[id]',
  'talepler/index',
  'talepler/[id]',
  'yeni-talep',
  'garson-cagrilari',
  'vardiya',
  'kampanyalar',
  'musteri',
] as const;

/**
 * Holds paths as isBusinessPath leaves them, without trailing slashes, which is why the root is an
 * empty string.
 */
const BUSINESS_TABS = new Set(['', '/index', '/islemler', '/bildirimler']);
/**
 * Reduced to first segments: "stok/index" and "stok/[id]" both become "stok", so one entry covers
 * the list and its detail pages.
 */
const BUSINESS_SEGMENTS = new Set<string>(BUSINESS_SCREENS.map((screen) => screen.split('/')[0]!));

// The account's world --------------------------------------------------------

export function accountType(me: Me | null | undefined): AccountType {
  // A type outside these three counts as missing, and the owner flag decides. Without a session
  // the result is "business".
  const type = me?.account?.type;
  if (type === 'personal' || type === 'business' || type === 'platform') return type;
  return me?.user.platform_owner ? 'platform' : 'business';
}

export function isPersonal(me: Me | null | undefined): boolean {
  return accountType(me) === 'personal';
}

export function homePath(personal: boolean): '/mesajlar' | '/' {
  return personal ? '/mesajlar' : '/';
}

export function isBusinessPath(path: string): boolean {
  // The query goes first, so that a slash before it is then at the end and can be removed:
  // "/islemler/?x=1" becomes "/islemler".
  const bare = path.split('?')[0]!.replace(/\/+$/, '');
  return BUSINESS_TABS.has(bare) || (bare.startsWith('/') && BUSINESS_SEGMENTS.has(bare.split('/')[1]!));
}

// Usernames and passwords ----------------------------------------------------

const PLAIN_LETTERS: Record<string, string> = { ç: 'c', ğ: 'g', ı: 'i', ö: 'o', ş: 's', ü: 'u' };

/** Converts typed text to an allowed username. */
export function normalizeUsernameInput(text: string): string {
  // Lowercasing must precede the letter table, which has small letters only: "Ş" becomes "ş", then
  // "s", where the filter would otherwise drop it. Cutting comes last, so removed characters do
  // not use up the 24. The result can still fail validateUsername by being too short or by
  // starting or ending with a dot or underscore.
  return text
    .replace(/^@+/, '')
    .replace(/[İI]/g, 'i')
    .toLowerCase()
    .replace(/[çğıöşü]/g, (letter) => PLAIN_LETTERS[letter]!)
    .replace(/[^a-z0-9._]/g, '')
    .slice(0, USERNAME_MAX);
}

/**
 * Returns the first problem alone, or null for a valid name. The two ends are tested after the
 * characters, so that each fault gets its own message.
 */
export function validateUsername(username: string): string | null {
  if (username.length < USERNAME_MIN) return 'Kullanıcı adı en az 3 karakter olmalı.';
  if (username.length > USERNAME_MAX) return 'Kullanıcı adı en fazla 24 karakter olabilir.';
  if (!/^[a-z0-9._]+$/.test(username)) return 'Yalnızca küçük harf, rakam, nokta ve alt çizgi kullanılabilir.';
  if (!/^[a-z0-9]/.test(username)) return 'Kullanıcı adı harf ya da rakamla başlamalı.';
  if (!/[a-z0-9]$/.test(username)) return 'Kullanıcı adı harf ya da rakamla bitmeli.';
  return null;
}

/** In `searchKey` form, to match every spelling of the Turkish words. */
const COMMON_PASSWORDS = new Set([
  '12345678',
  '123456789',
  '1234567890',
  'password',
  'sifre123',
  'parola123',
  'qwertyui',
  '00000000',
]);

/**
 * The last class takes whatever the others leave, so a space or a letter such as "é" counts as a
 * sign.
 */
const CHARACTER_CLASSES = [/[a-zçğıöşü]/, /[A-ZÇĞİÖŞÜ]/, /[0-9]/, /[^a-zçğıöşüA-ZÇĞİÖŞÜ0-9]/];

export interface PasswordStrength {
  score: 0 | 1 | 2 | 3 | 4;
  label: string;
}

/**
 * Only advises: validateRegister checks the length and not the score, so "aaaaaaaa" scores 2 and
 * still passes there.
 */
export function passwordStrength(password: string): PasswordStrength {
  if (!password) return { score: 0, label: '' };
  if (password.length < PASSWORD_MIN) return { score: 1, label: 'Çok kısa — en az 8 karakter' };
  const classes = CHARACTER_CLASSES.filter((pattern) => pattern.test(password)).length;
  const repeated = new Set(password).size === 1;
  // Has to run before the test for a strong password: "Parola123" has three classes and would
  // otherwise score 4.
  if (repeated || classes <= 1 || COMMON_PASSWORDS.has(searchKey(password))) {
    return { score: 2, label: 'Zayıf — harf, rakam ve işaret karıştırın' };
  }
  if (classes >= 3 || password.length >= 12) return { score: 4, label: 'Güçlü' };
  return { score: 3, label: 'Orta' };
}

// The registration form ------------------------------------------------------

export interface RegisterForm {
  name: string;
  email: string;
  password: string;
  passwordConfirmation: string;
  username: string;
  acceptTerms: boolean;
}

/**
 * These are the server's names, in snake case where RegisterForm uses camel case. RegisterField is
 * derived from the list, so a name added here extends the type too.
 */
const REGISTER_FIELDS = ['name', 'email', 'password', 'password_confirmation', 'username', 'accept_terms'] as const;

export type RegisterField = (typeof REGISTER_FIELDS)[number];
export type RegisterErrors = Partial<Record<RegisterField, string>>;

export function validateRegister(form: RegisterForm): RegisterErrors {
  const errors: RegisterErrors = {};
  const name = form.name.trim();

  // The name is optional, so an empty one gets no error here; " A " counts as one character.
  if (name && name.length < 2) errors.name = 'Ad en az 2 karakter olmalı.';
  else if (name.length > NAME_MAX) errors.name = 'Ad en fazla 60 karakter olabilir.';

  if (!/^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(form.email.trim())) errors.email = 'Geçerli bir e-posta adresi yazın.';

  // The confirmation is compared only once the password is long enough, so a short one does not
  // raise two errors.
  if (form.password.length < PASSWORD_MIN) errors.password = 'Şifre en az 8 karakter olmalı.';
  else if (form.passwordConfirmation !== form.password) errors.password_confirmation = 'Şifreler aynı değil.';

  // A username may be left empty as long as there is a name; with neither, the error goes to the
  // username.
  if (form.username) {
    const problem = validateUsername(form.username);
    if (problem) errors.username = problem;
  } else if (!name) {
    errors.username = 'Bir kullanıcı adı seçin — başkaları seni @kullanıcı adınla bulur.';
  }

  if (!form.acceptTerms) errors.accept_terms = 'Devam etmek için koşulları kabul edin.';
  return errors;
}

/** Maps the server's messages to form fields; `other` holds messages without a field. */
export function mapRegisterFieldErrors(fields: Record<string, string[]> | null | undefined): {
  errors: RegisterErrors;
  other: string[];
} {
  const errors: RegisterErrors = {};
  const other: string[] = [];
  for (const [name, messages] of Object.entries(fields ?? {})) {
    // Only the first message of a field is used, and a field with an empty list is skipped.
    const message = messages[0];
    if (!message) continue;
    const field = REGISTER_FIELDS.find((known) => known === (name === 'terms' ? 'accept_terms' : name));
    // Keeps the message that came first when two server names lead to the same field, as "terms"
    // and "accept_terms" do.
    if (field) errors[field] ??= message;
    else other.push(message);
  }
  return { errors, other };
}

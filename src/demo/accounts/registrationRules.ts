import { PASSWORD_MIN, USERNAME_MAX, USERNAME_MIN, USERNAME_RE } from '@/api/accountRules';
import type { RegistrationInput } from '@/api/records/session';

const RESERVED_USERNAMES = ['mirelo', 'admin', 'destek', 'support', 'root', 'yonetim'];

export const isReservedUsername = (username: string): boolean => RESERVED_USERNAMES.includes(username);

const isUsername = (text: string) =>
  text.length >= USERNAME_MIN && text.length <= USERNAME_MAX && USERNAME_RE.test(text);

type Form = Omit<RegistrationInput, 'accept_terms'> & { name: string; username: string; accept_terms: boolean };

/** One message for each field that is wrong, in the order in which they are looked at. */
export function registrationErrors(form: Form): Record<string, string> {
  const { name, username, email, password } = form;
  const errors: Record<string, string> = {};

  if (name && (name.length < 2 || name.length > 60)) errors.name = 'Ad 2–60 karakter olmalı.';
  if (!name && !username) errors.username = 'Ad yazmazsanız bir kullanıcı adı seçin.';

  if (!/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) errors.email = 'Geçerli bir e-posta adresi yazın.';
  else if (email.startsWith('kayitli')) errors.email = 'Bu e-posta adresi zaten kullanılıyor.';

  if (password.length < PASSWORD_MIN) errors.password = 'Şifre en az 8 karakter olmalı.';
  else if (password !== form.password_confirmation) errors.password = 'Şifre tekrarı eşleşmiyor.';

  if (username && !isUsername(username)) {
    errors.username = 'Kullanıcı adı 3–24 karakter olmalı; yalnızca a-z, 0-9, nokta ve alt çizgi.';
  } else if (isReservedUsername(username)) {
    errors.username = 'Bu kullanıcı adı alınmış.';
  }

  if (!form.accept_terms) errors.accept_terms = 'Kullanım koşullarını kabul etmelisiniz.';
  return errors;
}

/*
 * Checks a sign-in form before it is sent, and turns a failed request into texts: one for each
 * field the server complains about, or a single line for the whole form.
 */
import { ApiError, errorMessage } from '@/api/errors';
import { serverLabel, unreachableText } from '@/api/serverNames';

export interface SignInFieldErrors {
  email?: string;
  password?: string;
}

const EMAIL = /^\S+@\S+\.\S+$/;

/**
 * The address is trimmed for the test alone, so the caller still holds the spaces. The password is
 * taken as typed: a blank one made of spaces passes.
 */
export function checkSignIn(email: string, password: string): SignInFieldErrors {
  const errors: SignInFieldErrors = {};
  if (!EMAIL.test(email.trim())) errors.email = 'Geçerli bir e-posta adresi yazın.';
  if (password === '') errors.password = 'Şifrenizi yazın.';
  return errors;
}

/** The server's errors for single fields, or null. */
export function signInFieldErrors(error: unknown): SignInFieldErrors | null {
  if (!(error instanceof ApiError) || !error.fields) return null;
  return { email: error.fields.email?.[0], password: error.fields.password?.[0] };
}

export function signInErrorText(error: unknown, server: string): string {
  if (error instanceof ApiError) {
    // Rounded up to whole minutes: 61 seconds read as 2. Without a wait, or with 0, the error goes
    // on to the cases below.
    if (error.code === 'too_many_attempts' && error.retryAfter) {
      return `${error.message} (${Math.ceil(error.retryAfter / 60)} dk sonra yeniden deneyin)`;
    }
    if (error.status === 0) return unreachableText(serverLabel(server));
  }
  return errorMessage(error);
}

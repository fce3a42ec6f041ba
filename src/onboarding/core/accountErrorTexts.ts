import { ApiError, errorMessage, isUnanswered, UNREACHABLE } from '@/api/errors';
import { unreachableText } from '@/api/serverNames';

const minutes = (seconds: number) => Math.ceil(seconds / 60);

const hasToWait = (error: ApiError): error is ApiError & { retryAfter: number } =>
  (error.code === 'rate_limited' || error.code === 'too_many_attempts') && Boolean(error.retryAfter);

function waitingTime(seconds: number): string {
  const wait = minutes(seconds);
  return wait < 60 ? `${wait} dk` : `${Math.ceil(wait / 60)} saat`;
}

/** Why an account could not be opened; null when the errors below the fields are enough. */
export function registerErrorText(error: unknown, serverLabel: string): string | null {
  if (!(error instanceof ApiError)) return errorMessage(error);
  if (error.code === 'validation_failed' && Object.keys(error.fields ?? {}).length > 0) return null;
  if (error.code === 'registration_closed') {
    return 'Bu sunucuda şu anda yeni hesap açılamıyor. Daha sonra yeniden deneyin.';
  }
  if (error.code === 'invalid_request') return 'Kayıt tamamlanamadı. Uygulamayı güncelleyip yeniden deneyin.';
  if (hasToWait(error)) return `${error.message} (${waitingTime(error.retryAfter)} sonra yeniden deneyin)`;
  if (error.status === 0) return unreachableText(serverLabel);
  if (error.status === 404 || error.status === 405) return 'Bu sunucu henüz kişisel hesapları desteklemiyor.';
  return error.message;
}

/** What goes under the password field, or what goes into the banner. */
export type DeleteAccountError = { password: string } | { banner: string };

export function deleteAccountErrorText(error: unknown): DeleteAccountError {
  if (!(error instanceof ApiError)) return { banner: errorMessage(error) };
  const password = error.fields?.password?.[0];
  if (password) return { password };
  if (error.status === 403 && error.code === 'forbidden') {
    return { banner: error.message || 'İşletme hesapları uygulamadan silinemez.' };
  }
  if (hasToWait(error)) return { banner: `${error.message} (${minutes(error.retryAfter)} dk sonra yeniden deneyin)` };
  const reason = error.status === 0 ? UNREACHABLE : error.message;
  return { banner: isUnanswered(error) ? `${reason} Hesabın yine de silinmiş olabilir.` : reason };
}

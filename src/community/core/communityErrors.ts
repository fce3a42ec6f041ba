/*
 * Sorts whatever a failed call threw into one kind, then words that kind for the user in Turkish.
 * The server's code is looked at before the status, because several reasons can share one status.
 * Some kinds have a fixed sentence, others prefer the message that came with the error. An error
 * that is not an ApiError has neither status nor code and ends as 'other', which shows its own
 * message or the caller's fallback.
 */
import { ApiError } from '@/api/errors';
import type { CommunityErrorKind } from '@/api/records/community';

const CODES: Record<string, CommunityErrorKind> = {
  age_required: 'age_required',
  age_restricted: 'age_restricted',
  community_restricted: 'restricted',
};

/** The server's code says more than the status, which several reasons share. */
export function communityErrorKind(error: unknown): CommunityErrorKind {
  const { status, code } = error instanceof ApiError ? error : { status: null, code: null };
  // Object.hasOwn keeps a code such as 'constructor' from finding what every object inherits.
  const told = code && Object.hasOwn(CODES, code) ? CODES[code] : undefined;
  if (told) return told;
  if (code === 'aborted' || status === -1) return 'aborted';
  if (status === 0) return 'network';
  if (status === 429 || code === 'rate_limited') return 'rate';
  if (status === 413 || code === 'payload_too_large') return 'too_large';
  if (status === 404) return 'gone';
  return status === 422 ? 'validation' : 'other';
}

/** When to try again, or an empty text. */
export function retryText(seconds: number | null | undefined): string {
  // Missing, zero, negative and NaN all give an empty text. The units change at one and a half, so
  // 89 gives "89 saniye sonra", 90 gives "2 dakika sonra" and 5400 gives "2 saat sonra".
  if (!seconds || seconds < 0) return '';
  if (seconds < 90) return `${Math.max(1, Math.round(seconds))} saniye sonra`;
  if (seconds < 5400) return `${Math.round(seconds / 60)} dakika sonra`;
  return `${Math.round(seconds / 3600)} saat sonra`;
}

// Texts for a status alone, which the community words better.
const PLAIN_404 = 'Aradığınız kayıt bulunamadı.';
const PLAIN_429 = 'Çok fazla deneme yapıldı';

function rateText(message: string, retryAfter: number | null): string {
  const text =
    !message || message.startsWith(PLAIN_429) ? 'Çok hızlı işlem yaptın. Biraz bekleyip tekrar dene.' : message;
  const wait = retryText(retryAfter);
  // A text that already says "sonra" is left alone, so that the wait is not told twice.
  return !wait || text.includes('sonra') ? text : `${text} (${wait} yeniden deneyebilirsin)`;
}

/** What the user reads about a failed call of the community. */
export function communityErrorText(error: unknown, fallback = 'Bir sorun oluştu. Lütfen tekrar dene.'): string {
  const message = error instanceof Error ? error.message.trim() : '';
  switch (communityErrorKind(error)) {
    case 'age_required':
      return 'Topluluğu kullanmak için önce doğum yılını gir.';
    case 'age_restricted':
      return message || 'Topluluk 16 yaş ve üzeri içindir. Mesajlar’ı kullanmaya devam edebilirsin.';
    case 'restricted':
      return message || 'Topluluk hesabın geçici olarak kısıtlandı; paylaşım, yorum ve takip yapılamaz.';
    case 'rate':
      return rateText(message, error instanceof ApiError ? error.retryAfter : null);
    case 'too_large':
      return 'Fotoğraflar toplamda çok büyük. Daha az ya da daha küçük fotoğraf seç.';
    case 'gone':
      return message && message !== PLAIN_404 ? message : 'Bu içerik artık görünmüyor.';
    case 'network':
      return 'Bağlantı kurulamadı. İnternetini kontrol edip tekrar dene.';
    case 'aborted':
      return 'İptal edildi.';
    default:
      return message || fallback;
  }
}

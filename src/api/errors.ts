import type { WatchSession } from './records/watch';

const UNEXPECTED = 'Beklenmeyen bir hata oluştu.';
export const UNREACHABLE = 'İnternet bağlantısı yok ya da sunucuya ulaşılamıyor.';

const STATUS_TEXTS: Record<number, string> = {
  400: 'İstek geçersiz.',
  401: 'Oturumunuzun süresi doldu. Lütfen yeniden giriş yapın.',
  403: 'Bu işlem için yetkiniz yok.',
  404: 'Aradığınız kayıt bulunamadı.',
  409: 'Bu işlem şu anda yapılamıyor.',
  413: 'Dosya çok büyük.',
  419: 'Oturumunuzun süresi doldu. Lütfen yeniden giriş yapın.',
  422: 'Bilgileri kontrol edin.',
  429: 'Çok fazla deneme yapıldı. Biraz bekleyip yeniden deneyin.',
  500: 'Sunucuda bir sorun oluştu. Biraz sonra yeniden deneyin.',
  502: 'Sunucuya şu anda ulaşılamıyor.',
  503: 'Sunucu bakımda. Biraz sonra yeniden deneyin.',
  504: 'Sunucu yanıt vermedi.',
};

/** English texts of the server's framework. They are not shown. */
const GENERIC_MESSAGES = new Set([
  'server error',
  'unauthenticated',
  'unauthenticated.',
  'not found',
  'forbidden',
  'this action is unauthorized',
  'this action is unauthorized.',
  'too many attempts',
  'too many attempts.',
  'too many requests',
  'too many requests.',
]);

export type FieldMessages = Record<string, string[]>;

/** A failed server call, with a message for the user. */
export class ApiError extends Error {
  override name = 'ApiError';

  constructor(
    message: string,
    /** The HTTP status; 0 when no answer came, -1 when the caller cancelled. */
    readonly status: number,
    readonly code: string | null = null,
    /** The server's messages by input field. */
    readonly fields: FieldMessages | null = null,
    /** Seconds to wait before the next try. */
    readonly retryAfter: number | null = null,
  ) {
    super(message);
  }

  get isAuth(): boolean {
    return this.status === 401;
  }

  get isNetwork(): boolean {
    return this.status === 0;
  }
}

/** The server may have done what was asked: no answer came, or none that could be read. */
export const isUnanswered = (error: unknown): boolean =>
  error instanceof ApiError && (error.status < 400 || error.status >= 502);

/** The server refused a second session; `watch` is the running one. */
export class WatchConflictError extends ApiError {
  override name = 'WatchConflictError';

  constructor(
    message: string,
    readonly watch: WatchSession,
  ) {
    super(message, 409, 'conflict');
  }
}

/** Parts of the phone put what they were doing in front of the reason. */
const PHONE_TASK = /^Call to function [\s\S]*→ Caused by: /;

/** What people can do something about, among the reasons that the phone gives in English. */
const PHONE_REASONS: readonly (readonly [RegExp, string])[] = [
  [/ENOSPC/, 'Telefonda yer kalmadı.'],
  [/\bjavax?\.net\.|timeout|unexpected end of stream/, UNREACHABLE],
];

/** The text to show for whatever was caught. */
export function errorMessage(error: unknown): string {
  if (!(error instanceof Error)) return UNEXPECTED;
  const reason = error.message.replace(PHONE_TASK, '');
  const isPhones = 'code' in error && String(error.code).startsWith('ERR_');
  const text = isPhones ? PHONE_REASONS.find(([sign]) => sign.test(reason))?.[1] : reason;
  return text || UNEXPECTED;
}

/** For a successful answer with wrong content, such as the login page of a public network. */
export function badAnswerError(status = 200): ApiError {
  return new ApiError('Sunucudan beklenmeyen yanıt geldi. Sunucu adresini kontrol edin.', status, 'bad_json');
}

type Fields = Record<string, unknown>;

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const textOf = (value: unknown): string | null => (typeof value === 'string' ? value : null);

function fieldMessages(errors: unknown): FieldMessages | null {
  if (!isRecord(errors)) return null;
  return Object.fromEntries(
    Object.entries(errors).map(([field, texts]) => [field, Array.isArray(texts) ? texts.map(String) : [String(texts)]]),
  );
}

interface ErrorParts {
  message: string;
  code: string | null;
  fields: FieldMessages | null;
  retryAfter: number | null;
}

/** Reads an error answer: the parsed body, or null when it has none. */
export function messageFor(status: number, body: unknown): ErrorParts {
  const outer = isRecord(body) ? body : {};
  const nested = isRecord(outer.error) ? outer.error : {};
  const fields = fieldMessages(outer.errors ?? nested.fields);

  let message = textOf(nested.message) ?? textOf(outer.message);
  const firstOfFields = fields && Object.values(fields)[0]?.[0];
  if (firstOfFields && (!message || message === 'The given data was invalid.' || /^validation/i.test(message))) {
    message = firstOfFields;
  }
  if (!message || GENERIC_MESSAGES.has(message.toLowerCase())) {
    message = STATUS_TEXTS[status] ?? STATUS_TEXTS[status >= 500 ? 500 : 0] ?? UNEXPECTED;
  }

  return {
    message,
    code: textOf(nested.code) ?? textOf(outer.code),
    fields,
    retryAfter: typeof nested.retry_after === 'number' ? nested.retry_after : null,
  };
}

const FORM_CODES = ['invalid_credentials', 'challenge_invalid'];
const CLOSED_ACCOUNT_CODES = ['tenant_inactive', 'account_unavailable', 'account_disabled'];

/** The server has closed the account or its business. */
export const isAccountClosed = ({ code }: ApiError): boolean => code !== null && CLOSED_ACCOUNT_CODES.includes(code);

/** Errors that concern the whole session, not only one request. */
export function isGlobalAuthError(error: ApiError): boolean {
  switch (error.status) {
    case 401:
      // The sign-in forms show these two.
      return error.code === null || !FORM_CODES.includes(error.code);
    case 403:
      return isAccountClosed(error);
    default:
      return error.status === 426;
  }
}

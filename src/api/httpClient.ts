import { FileForm, type FilePart, filePart } from '@/platform/fileParts';
import { ApiError, badAnswerError, isGlobalAuthError, messageFor, UNREACHABLE } from './errors';
import { parseAnswer } from './parseAnswer';
import { readServerTime } from './serverClock';

export {
  ApiError,
  badAnswerError,
  WatchConflictError,
} from './errors';

const REQUEST_TIMEOUT_MS = 20_000;
const UPLOAD_TIMEOUT_MS = 120_000;
/** From this status on, something on the way answers in the server's place. */
const NO_SERVER = 502;
/** One address may go on failing while all others answer: its screen must not ask for it without end. */
const BACKS_A_MINUTE = 6;
const MINUTE_MS = 60_000;

type Headers = Record<string, string>;

export interface HttpConfig {
  baseUrl: string;
  /** Asked at every request. */
  getToken: () => string | null;
  /** Told of errors that concern the whole session, before the caller is. */
  onAuthError?: (error: ApiError) => void;
  /** Told when a request is answered after one that was not; a few times a minute at most. */
  onLineBack?: () => void;
  /** Asked at every request. */
  extraHeaders?: () => Headers;
}

/** Null, absent and empty entries are not sent. */
export type Query = Record<string, string | number | boolean | null | undefined>;

export interface CallOptions {
  timeoutMs?: number;
  signal?: AbortSignal;
  /** For a small request that also goes out when the page is being closed. */
  keepalive?: boolean;
}

export interface RequestOptions extends CallOptions {
  query?: Query;
  body?: unknown;
}

export interface FormFile {
  field: string;
  file: FilePart;
}

type FormValue = string | number | boolean | null | undefined;

/** A list becomes one entry for each element, all under the same name. */
export type FormFields = Record<string, FormValue | readonly (string | number)[]>;

interface Answer {
  status: number;
  text: string;
}

const cancelled = () => new ApiError('İptal edildi', -1, 'aborted');

const ORIGIN = /^https?:\/\/[^/?#]*/i;

/** Scheme, host and port of an address in lower case; empty for anything that is not on the web. */
export function originOf(address: string): string {
  return ORIGIN.exec(address)?.[0].toLowerCase() ?? '';
}

function withQuery(address: string, query: Query = {}): string {
  const entries = Object.entries(query)
    .filter(([, value]) => value !== null && value !== undefined && value !== '')
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`);
  if (entries.length === 0) return address;
  return `${address}${address.includes('?') ? '&' : '?'}${entries.join('&')}`;
}

function parse(text: string): unknown {
  try {
    return parseAnswer(text);
  } catch {
    return null;
  }
}

const FILE_PATHS: readonly [web: RegExp, api: string][] = [
  [
    /^(.*)\/mesajlar\/(\d+)\/ekler\/(\d+)((?:\?thumb=1|\?once=[A-Za-z0-9]{40})?)$/,
    '$1/api/mobile/v1/chat/conversations/$2/attachments/$3$4',
  ],
  [/^(.*)\/mesajlar\/baglanti-gorsel\/([A-Za-z0-9]{32})$/, '$1/api/mobile/v1/chat/link-images/$2'],
  [/^(.*)\/mesajlar\/foto\/([A-Za-z0-9]{32})$/, '$1/api/mobile/v1/chat/avatars/$2'],
];

/** Chat records contain web addresses of files, which need a web session. The API serves the same files. */
export function mobileFilePath(path: string): string {
  return FILE_PATHS.reduce((text, [web, api]) => text.replace(web, api), path);
}

/** Sends requests to the server's mobile API. Every failure is an `ApiError`. */
export class Http {
  private isCutOff = false;
  /** When `onLineBack` was told in the last minute. */
  private backs: number[] = [];

  constructor(private readonly config: HttpConfig) {}

  get baseUrl(): string {
    return this.config.baseUrl;
  }

  /** Token, tenant and version go to the API's own server only. */
  headers(own: Headers = {}, address: string = this.baseUrl): Headers {
    if (originOf(address) !== originOf(this.baseUrl)) return { Accept: 'application/json', ...own };
    const token = this.config.getToken();
    return {
      Accept: 'application/json',
      ...this.config.extraHeaders?.(),
      ...own,
      ...(token ? { Authorization: `Bearer ${token}` } : {}),
    };
  }

  absolute(path: string): string {
    if (ORIGIN.test(path)) return path;
    if (path.startsWith('/api/')) return (ORIGIN.exec(this.baseUrl)?.[0] ?? '') + path;
    return `${this.baseUrl}${path.startsWith('/') ? '' : '/'}${path}`;
  }

  fileUrl(path: string): string {
    return this.absolute(mobileFilePath(path));
  }

  /** The parsed answer; null for an empty one. */
  async request(method: string, path: string, options: RequestOptions = {}): Promise<unknown> {
    const { query, body, timeoutMs = REQUEST_TIMEOUT_MS, signal, keepalive } = options;
    const address = withQuery(this.absolute(path), query);
    const hasBody = body !== undefined;
    // Read before the first await, because a sign-out may follow at once.
    const token = this.config.getToken();
    const init: RequestInit = {
      method,
      headers: this.headers(hasBody ? { 'Content-Type': 'application/json' } : {}, address),
      credentials: 'omit',
      keepalive,
      body: hasBody ? JSON.stringify(body) : undefined,
    };

    const { status, text } = await this.exchange(address, init, timeoutMs, signal);
    if (status >= NO_SERVER) this.isCutOff = true;
    else if (this.isCutOff) this.tellBack();
    const parsed = parse(text);
    if (status < 200 || status > 299) throw this.refusal(status, parsed, token);
    if (text === '') return null;
    if (parsed === null) throw badAnswerError(status);
    return parsed;
  }

  get(path: string, query?: Query, options?: CallOptions): Promise<unknown> {
    return this.request('GET', path, { ...options, query });
  }

  post(path: string, body: unknown = {}, options?: CallOptions): Promise<unknown> {
    return this.request('POST', path, { ...options, body });
  }

  patch(path: string, body: unknown = {}): Promise<unknown> {
    return this.request('PATCH', path, { body });
  }

  put(path: string, body: unknown = {}): Promise<unknown> {
    return this.request('PUT', path, { body });
  }

  delete(path: string, body?: unknown): Promise<unknown> {
    return this.request('DELETE', path, { body });
  }

  /** The parsed answer; null for an empty one and for one that is not JSON. */
  async multipart(
    path: string,
    files: readonly FormFile[],
    fields: FormFields = {},
    onProgress?: (fraction: number) => void,
    { timeoutMs = UPLOAD_TIMEOUT_MS, signal }: CallOptions = {},
  ): Promise<unknown> {
    const address = this.absolute(path);
    const token = this.config.getToken();
    const headers = this.headers({}, address);
    const form = await buildForm(files, fields);
    const isOver = () => this.config.getToken() !== token;
    const { status, text } = await sendForm(address, headers, form, timeoutMs, isOver, onProgress, signal);
    const parsed = parse(text);
    if (status < 200 || status > 299) throw this.refusal(status, parsed, token);
    return parsed;
  }

  upload(
    path: string,
    file: FilePart,
    fields?: FormFields,
    onProgress?: (fraction: number) => void,
    field = 'file',
  ): Promise<unknown> {
    return this.multipart(path, [{ field, file }], fields, onProgress);
  }

  reportAuthError(error: ApiError): void {
    this.config.onAuthError?.(error);
  }

  private tellBack(): void {
    const now = performance.now();
    this.backs = this.backs.filter((at) => now - at < MINUTE_MS);
    if (this.backs.length === BACKS_A_MINUTE) return;
    this.backs.push(now);
    this.isCutOff = false;
    this.config.onLineBack?.();
  }

  private refusal(status: number, body: unknown, sentToken: string | null): ApiError {
    const { message, code, fields, retryAfter } = messageFor(status, body);
    const error = new ApiError(message, status, code, fields, retryAfter);
    // Ignore late refusals of an earlier session.
    if (isGlobalAuthError(error) && this.config.getToken() === sentToken) this.reportAuthError(error);
    return error;
  }

  /** Sends a request and reads the whole answer. The time-out includes reading. */
  private async exchange(
    address: string,
    init: RequestInit,
    timeoutMs: number,
    signal: AbortSignal | undefined,
  ): Promise<Answer> {
    const cut = new AbortController();
    const stop = () => cut.abort();
    let timedOut = false;
    const timer = setTimeout(() => {
      timedOut = true;
      stop();
    }, timeoutMs);

    // Some runtimes go on reading the body after an abort.
    const stopped = new Promise<never>((_, reject) => {
      cut.signal.addEventListener('abort', () => reject(new Error('stopped')));
    });
    signal?.addEventListener('abort', stop);
    if (signal?.aborted) stop();
    const answered = async () => {
      const asked = Date.now();
      const response = await fetch(address, { ...init, signal: cut.signal });
      readServerTime(response.headers.get('Date'), asked);
      return { status: response.status, text: await response.text() };
    };

    try {
      return await Promise.race([answered(), stopped]);
    } catch {
      if (signal?.aborted) throw cancelled();
      this.isCutOff = true;
      if (timedOut) throw new ApiError('Sunucu yanıt vermedi. Bağlantınızı kontrol edin.', 0, 'timeout');
      throw new ApiError(UNREACHABLE, 0, 'network');
    } finally {
      clearTimeout(timer);
      signal?.removeEventListener('abort', stop);
    }
  }
}

const uploadLost = () => new ApiError('Yükleme başarısız: bağlantı koptu.', 0, 'network');

function formText(value: string | number | boolean): string {
  if (typeof value === 'boolean') return value ? '1' : '0';
  return String(value);
}

async function buildForm(files: readonly FormFile[], fields: FormFields): Promise<FormData> {
  const form = new FileForm();
  try {
    const parts = await Promise.all(files.map(({ file }) => filePart(file)));
    files.forEach(({ field }, index) => {
      // On the phone, a form takes a record with the file's address. The types don't know that.
      form.append(field, parts[index] as Blob);
    });
  } catch {
    throw uploadLost();
  }
  for (const [name, value] of Object.entries(fields)) {
    if (value === null || value === undefined) continue;
    const values = typeof value === 'object' ? value : [value];
    for (const one of values) form.append(name, formText(one));
  }
  return form;
}

/** Uses XMLHttpRequest because `fetch` reports no upload progress. */
function sendForm(
  address: string,
  headers: Headers,
  form: FormData,
  timeoutMs: number,
  isOver: () => boolean,
  onProgress: ((fraction: number) => void) | undefined,
  signal: AbortSignal | undefined,
): Promise<Answer> {
  return new Promise((resolve, reject) => {
    if (signal?.aborted) {
      reject(cancelled());
      return;
    }
    const xhr = new XMLHttpRequest();
    const stop = () => xhr.abort();
    xhr.open('POST', address);
    // The phone sends cookies unless told not to.
    xhr.withCredentials = false;
    xhr.timeout = timeoutMs;
    for (const [name, value] of Object.entries(headers)) xhr.setRequestHeader(name, value);
    xhr.upload.onprogress = ({ lengthComputable, loaded, total }) => {
      // Uploads take minutes: stop when the session has ended.
      if (isOver()) stop();
      else if (lengthComputable && total > 0) onProgress?.(loaded / total);
    };
    xhr.onload = () => resolve({ status: xhr.status, text: xhr.responseText });
    xhr.onerror = () => reject(uploadLost());
    xhr.ontimeout = () => reject(new ApiError('Yükleme zaman aşımına uğradı.', 0, 'timeout'));
    xhr.onabort = () => reject(cancelled());
    xhr.onloadend = () => signal?.removeEventListener('abort', stop);
    signal?.addEventListener('abort', stop);
    xhr.send(form);
  });
}

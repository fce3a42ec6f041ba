import { getJSON, setJSON } from '@/api/storage';
import { replaceGlobalErrorHandler } from '@/platform/globalErrors';

export type ErrorKind = 'render' | 'js' | 'fatal' | 'native' | 'update';

export interface ErrorLogEntry {
  /** ISO 8601 in UTC. */
  at: string;
  kind: ErrorKind;
  message: string;
  stack?: string;
  /** The route on screen. */
  route?: string;
}

const LOG_KEY = 'errors.log';
const ENTRIES_MAX = 50;
const MESSAGE_MAX = 600;
const STACK_MAX = 4000;
const SHARED_STACK_LINES = 12;
/** The same error again within this time is one error. */
const REPEAT_MS = 2000;

let errorRoute = '';
let handlerInstalled = false;

export function setErrorRoute(path: string): void {
  errorRoute = path;
}

function field(error: unknown, name: 'message' | 'stack'): unknown {
  return error === null || error === undefined ? undefined : (error as Record<string, unknown>)[name];
}

function messageOf(error: unknown): string {
  if (error === null || error === undefined) return 'Bilinmeyen hata';
  return String(typeof error === 'string' ? error : (field(error, 'message') ?? error));
}

export function readErrors(): ErrorLogEntry[] {
  const stored = getJSON<unknown>(LOG_KEY, []);
  return Array.isArray(stored) ? stored : [];
}

export function clearErrors(): void {
  setJSON(LOG_KEY, []);
}

/** Stores an error for the error-log screen. Never throws. */
export function logError(kind: ErrorKind, error: unknown, extra: { stack?: string; route?: string } = {}): void {
  try {
    const ownStack = field(error, 'stack');
    const stack = extra.stack ?? (typeof ownStack === 'string' ? ownStack : '');
    const route = extra.route ?? errorRoute;
    const now = new Date();
    const entry: ErrorLogEntry = {
      at: now.toISOString(),
      kind,
      message: messageOf(error).slice(0, MESSAGE_MAX),
      ...(stack && { stack: stack.slice(0, STACK_MAX) }),
      ...(route && { route }),
    };
    const entries = readErrors();
    const last = entries[0];
    const repeated =
      last?.message === entry.message && last.kind === kind && now.getTime() - Date.parse(last.at) < REPEAT_MS;
    if (!repeated) setJSON(LOG_KEY, [entry, ...entries].slice(0, ENTRIES_MAX));
  } catch {
    // Logging must not cause another error.
  }
}

/** The log as a text that a user can send to support. */
export function errorsAsText(entries: readonly ErrorLogEntry[], header: string): string {
  const lines = [header, ''];
  for (const { at, kind, message, stack, route } of entries) {
    lines.push(`[${at}] ${kind.toUpperCase()}${route ? ` @ ${route}` : ''}`, message);
    if (stack) lines.push(...stack.split('\n').slice(0, SHARED_STACK_LINES));
    lines.push('');
  }
  return lines.join('\n');
}

/**
 * Logs every uncaught error and keeps the app alive: the handler it replaces,
 * which would end the app after a fatal one, is not called.
 */
export function installGlobalErrorHandler(onFatal: (message: string) => void): void {
  if (handlerInstalled) return;
  handlerInstalled = true;
  replaceGlobalErrorHandler((error, fatal) => {
    logError(fatal ? 'fatal' : 'js', error);
    if (!fatal) return;
    try {
      onFatal(messageOf(error));
    } catch {
      // The error is in the log already.
    }
  });
}

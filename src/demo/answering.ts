import { ApiError } from '@/api/errors';

export const pause = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));

/** Answers are copies, so that a screen may change what it got without touching the demo's own records. */
export const copied = <T>(value: T): T => (value === undefined ? value : JSON.parse(JSON.stringify(value)));

export const isoTime = (ms = Date.now()): string => new Date(ms).toISOString();
export const minutesAgo = (minutes: number): string => isoTime(Date.now() - minutes * 60_000);
export const daysAgo = (days: number): string => minutesAgo(days * 1440);

export const notFound = (message: string): ApiError => new ApiError(message, 404, 'not_found');

/** A refused input; without a field the message stands alone. */
export const invalid = (message: string, field?: string, code = 'validation_failed'): ApiError =>
  new ApiError(message, 422, code, field ? { [field]: [message] } : null);

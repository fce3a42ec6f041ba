/*
 * Puts a device session into words for the list of devices: whether it is a phone, and a one-line
 * summary.
 */
import { inOneLine } from '@/api/formatters';
import type { DeviceSession } from '@/api/records/session';

/**
 * `ios` must match exactly, while anything may follow `android`.
 */
export const isPhone = (platform: string): boolean => platform === 'ios' || platform.startsWith('android');

/** What is known about a signed-in device, in one line. */
export function sessionSummary(
  { app_version, last_used_at, last_ip }: Pick<DeviceSession, 'app_version' | 'last_used_at' | 'last_ip'>,
  relative: (time: string) => string,
): string {
  // A missing field yields its own empty value instead of a prefix with nothing after it, and
  // `relative` is not called without a time.
  return inOneLine(
    app_version && `Mirelo ${app_version}`,
    last_used_at && `son kullanım ${relative(last_used_at)}`,
    last_ip,
  );
}

/*
 * Answers at once without asking the browser: notifications are denied, storage writing is
 * granted, and the Android level is 0.
 */
import type { PermissionAnswer } from './permissions';

export type { PermissionAnswer } from './permissions';

export const androidLevel = (): number => 0;

export async function askNotifications(): Promise<PermissionAnswer> {
  return 'denied';
}

export async function askStorageWrite(): Promise<PermissionAnswer> {
  return 'granted';
}

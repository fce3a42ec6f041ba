// Stands in for push: nothing is registered, and no notice arrives.

export type PushPayload = Record<string, string>;

export function wirePush(): void {}
export function syncNativeSession(): void {}
export async function registerPush(): Promise<{ ok: boolean; active?: boolean; error?: string }> {
  return { ok: false };
}
export async function unregisterPush(): Promise<void> {}
export function forgetPushLocally(): void {}
export async function requestNotificationPermission(): Promise<boolean> {
  return false;
}
export const shouldAskNotifications = (): boolean => false;

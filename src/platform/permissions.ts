import { PermissionsAndroid, Platform } from 'react-native';

export type PermissionAnswer = 'granted' | 'denied' | 'never_ask_again';

export const androidLevel = (): number => (Platform.OS === 'android' ? Number(Platform.Version) : 0);

/** Below Android 13 notifications need no permission. */
export async function askNotifications(): Promise<PermissionAnswer> {
  if (androidLevel() < 33) return 'granted';
  return PermissionsAndroid.request('android.permission.POST_NOTIFICATIONS');
}

/** Only below Android 10 does saving a file into shared folders need a permission. */
export async function askStorageWrite(): Promise<PermissionAnswer> {
  if (androidLevel() >= 29) return 'granted';
  return PermissionsAndroid.request('android.permission.WRITE_EXTERNAL_STORAGE');
}

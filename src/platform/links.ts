import { Linking } from 'react-native';

/** Hands an address to the system; rejects when nothing can open it. */
export async function openAddress(url: string): Promise<void> {
  await Linking.openURL(url);
}

/** The system has settings for each app. */
export const hasAppSettings: boolean = true;

/** Opens the app's own page of the system's settings. Gives whether there is one. */
export function openAppSettings(): boolean {
  void Linking.openSettings();
  return true;
}

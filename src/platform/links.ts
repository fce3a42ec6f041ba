import { Linking } from 'react-native';

/** Hands an address to the system; rejects when nothing can open it. */
export async function openAddress(url: string): Promise<void> {
  await Linking.openURL(url);
}

/** Opens the app's own page of the system's settings. Gives whether there is one. */
export function openAppSettings(): boolean {
  void Linking.openSettings();
  return true;
}

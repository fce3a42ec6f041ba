import { Linking } from 'react-native';

/** Hands an address to the system; rejects when nothing can open it. */
export async function openAddress(url: string): Promise<void> {
  await Linking.openURL(url);
}

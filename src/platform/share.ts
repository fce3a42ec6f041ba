import * as Sharing from 'expo-sharing';
import { Share } from 'react-native';

export interface ShareOptions {
  mimeType?: string;
  title?: string;
}

export function canShareFiles(): Promise<boolean> {
  return Sharing.isAvailableAsync();
}

export async function shareFile(uri: string, { mimeType, title }: ShareOptions = {}): Promise<void> {
  await Sharing.shareAsync(uri, { mimeType, dialogTitle: title });
}

/** Opens the system's share sheet with a text; closing it is no failure. */
export async function shareText(message: string, title?: string): Promise<'shared' | 'copied'> {
  await Share.share({ message, title });
  return 'shared';
}

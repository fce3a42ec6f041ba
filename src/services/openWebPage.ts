import { openAddress } from '@/platform/links';

const WEB_ADDRESS = /^https?:\/\//i;

export const isWebAddress = (address: string | null | undefined): address is string =>
  WEB_ADDRESS.test(address?.trim() ?? '');

/**
 * Opens an address that somebody else has written beside the app. Other kinds than web pages would start other apps.
 * False when nothing has opened.
 */
export async function openWebPage(address: string | null | undefined): Promise<boolean> {
  if (!isWebAddress(address)) return false;
  return openAddress(address.trim()).then(
    () => true,
    () => false,
  );
}

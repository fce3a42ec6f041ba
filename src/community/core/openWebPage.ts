import { openAddress } from '@/platform/links';

const WEB_ADDRESS = /^https?:\/\//i;

export const isWebAddress = (address: string | null | undefined): address is string =>
  WEB_ADDRESS.test(address?.trim() ?? '');

/** Opens an address from a community record outside the app. Other kinds than web pages would start other apps. */
export async function openWebPage(address: string | null | undefined): Promise<boolean> {
  if (!isWebAddress(address)) return false;
  return openAddress(address).then(
    () => true,
    () => false,
  );
}

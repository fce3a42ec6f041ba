import { openAddress } from '@/platform/links';

/** Opens a web page in the browser. */
export function openPage(address: string): void {
  openAddress(address).catch(() => {
    // No browser, or a blocked tab: the user sees that nothing has opened.
  });
}

import { openAddress } from '@/platform/links';

/** Opens a web page beside the app, for a link that has nothing else to offer. */
export function openPage(address: string): void {
  openAddress(address).catch(() => {
    // A phone without a browser, or a blocked tab: its owner sees that nothing opened.
  });
}

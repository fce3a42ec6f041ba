import { kv } from '@/api/storage';

export type FeedTab = 'takip' | 'kesfet' | 'yakin';

/** In the order of the tab row. */
export const FEED_TABS: Record<FeedTab, string> = {
  takip: 'Takip ettiklerin',
  kesfet: 'Keşfet',
  yakin: 'Yakınında',
};

const CHOSEN_KEY = 'community.feedTab';

export const isFeedTab = (value: unknown): value is FeedTab =>
  typeof value === 'string' && Object.hasOwn(FEED_TABS, value);

function storedTab(): unknown {
  try {
    return kv.getString(CHOSEN_KEY);
  } catch {
    return null;
  }
}

/** The tab to begin with: the link's, else the one that the user chose last. */
export function initialTab(param: unknown): FeedTab {
  if (isFeedTab(param)) return param;
  const stored = storedTab();
  return isFeedTab(stored) ? stored : 'takip';
}

export function keepTab(tab: FeedTab): void {
  try {
    kv.set(CHOSEN_KEY, tab);
  } catch {
    // The next start begins with another tab.
  }
}

import { isoTime } from '../answering';
import { type StoredCampaign, seedCampaigns } from './customers/campaigns';
import { type StoredCall, seedCalls } from './customers/tableCalls';
import { type StoredTopic, seedSettings } from './home/notificationTopics';
import { type StoredRequest, seedRequests } from './requests/requestSeeds';
import { DEMO_PRODUCTS, type DemoProduct } from './stock/products';
import { type StockRow, seedStock } from './stock/stockSeeds';

/**
 * What the demo's business keeps for the run of the app. The operations on it lie in the folders beside; figures of
 * sales are kept nowhere, they are worked out anew (`figures.ts`).
 */
export class MockBiz {
  // The next id of each kind of record.
  moveSeq = 5000;
  reqSeq = 130;
  itemSeq = 900;
  eventSeq = 300;
  callSeq = 90;

  /** When the notification topics were last changed. */
  settingsUpdated: string | null = null;
  readonly products: DemoProduct[] = [...DEMO_PRODUCTS];
  /** By branch and product, see `stockKey`. */
  readonly stockRows = new Map<string, StockRow>();
  /** Newest first. */
  requests: StoredRequest[] = [];
  /** Opened from the cards in the conversations only. */
  sharedRequests: StoredRequest[] = [];
  calls: StoredCall[] = [];
  lastCallSpawn: number;
  campaignsList: StoredCampaign[] = [];
  settings: StoredTopic[] = seedSettings();
  /** The clock, in milliseconds. */
  readonly now: () => number;

  constructor(now = () => Date.now()) {
    this.now = now;
    this.lastCallSpawn = now();
    // The order decides about the ids.
    seedStock(this);
    seedRequests(this);
    seedCalls(this);
    seedCampaigns(this);
  }

  timestamp(minutesAgo = 0): string {
    return isoTime(this.now() - minutesAgo * 60_000);
  }
}

import { provideDemoApi } from '@/api/apiFactory';

/** Fetches the demo back end. It is no part of the start, so whoever enters demo mode waits for this first. */
export async function loadDemo(): Promise<void> {
  const { MockApi } = await import('./core/MockApi');
  provideDemoApi((options) => new MockApi(options));
}

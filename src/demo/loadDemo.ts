import { provideDemoApi } from '@/api/apiFactory';

/** Fetches the demo back end. It is no part of the start, so whoever enters demo mode waits for this first. */
export async function loadDemo(): Promise<void> {
  const { MockApi } = await import('./MockApi').catch(() => {
    throw new Error('Tanıtım modu yüklenemedi. Bağlantınızı denetleyip yeniden deneyin.');
  });
  provideDemoApi((options) => new MockApi(options));
}

import { provideDemoApi } from '@/api/apiFactory';

/** Fetches the code of the demo back end, which is no part of the app's start. */
export async function loadDemoBackEnd(): Promise<void> {
  const { MockApi } = await import('./MockApi').catch(() => {
    throw new Error('Tanıtım modu yüklenemedi. Bağlantınızı kontrol edip yeniden deneyin.');
  });
  provideDemoApi((options) => new MockApi(options));
}

import type { Api } from '@/api/api';
import type { DemoOptions } from '@/api/apiFactory';

/** Stands in for the in-memory back end of demo mode. */
class ComingMockApi {
  constructor(_options: DemoOptions) {
    throw new Error('Demo hazırlanıyor.');
  }
}

export const MockApi = ComingMockApi as unknown as new (options: DemoOptions) => Api;

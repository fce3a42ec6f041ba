import type { ReportOperations } from '@/api/records/people';
import { comingLater, notFound, pause } from './answering';
import type { MockApi } from './MockApi';

/** Reports on people cannot be made in the demo yet, so there are none. */
export const reportOperations = (mock: MockApi): ReportOperations => ({
  report: () => pause(300),
  reportMeta: () => mock.d({}),
  createReport: async () => {
    await pause(400);
    throw comingLater();
  },
  myReports: () => mock.d({ reports: [], next_before: null, unseen: 0 }),
  myReport: async () => {
    throw notFound('Bildirim bulunamadı.');
  },
});

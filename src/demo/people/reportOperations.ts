import type { UploadProgress } from '@/api/records/chat';
import type { ReportOperations } from '@/api/records/people';
import { pause } from '../answering';
import type { MockApi } from '../MockApi';

async function sendEvidence(images: number, onProgress?: UploadProgress): Promise<void> {
  const steps = images ? [0.2, 0.5, 0.8, 1] : [1];
  for (const step of steps) {
    await pause(images ? 250 : 400);
    onProgress?.(step);
  }
}

export const reportOperations = (mock: MockApi): ReportOperations => ({
  report: () => pause(300),
  reportMeta: async () => mock.d(mock.identity.reports.reportMeta()),
  createReport: async (input, onProgress) => {
    await sendEvidence(input.images?.length ?? 0, onProgress);
    const members = mock.s.convs.flatMap((conversation) => conversation.detail.members ?? []);
    const personOf = (id: number) => members.find((member) => member.id === id) ?? null;
    const created = mock.identity.reports.createReport(input, personOf);
    if (input.block && input.user_id) await mock.block(input.user_id);
    return mock.d(created);
  },
  myReports: async () => mock.d(mock.identity.reports.myReports()),
  myReport: async (id) => mock.d(mock.identity.reports.myReport(id)),
});

import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { UploadProgress } from '@/api/records/chat';
import type { MyReport, ReportCreated } from '@/api/records/people';
import { sendOnce } from '@/services/sendOnce';
import type { ReportTarget } from '../core/reportTarget';
import { buildCommunityReportInput, buildLegacyInput, buildReportInput } from './reportBodies';
import { isCommunityTarget } from './reportRules';
import type { ReportState } from './reportState';

type Sent = NonNullable<ReportState['result']>;

/** Sends the report in the form that fits target and server. */
export async function sendReport(state: ReportState, target: ReportTarget, onProgress: UploadProgress): Promise<Sent> {
  const api = getApi();
  if (isCommunityTarget(target)) {
    const body = buildCommunityReportInput(state, target);
    return makeOnce(body, target, () => api.community.report(body, { onProgress }));
  }
  if (state.limits.legacy) {
    const body = buildLegacyInput(state, target);
    if (!body) throw new ApiError('Bu sunucu yalnızca kişi bildirmeyi destekliyor.', 422, 'validation_failed');
    await api.report(body);
    return { id: 0, merged: false };
  }
  const body = buildReportInput(state, target);
  return makeOnce(body, target, () => api.createReport(body, onProgress));
}

/** The server knows no key for a report: without an answer, the user's own reports are looked through for it. */
const makeOnce = async (body: object, target: ReportTarget, send: () => Promise<ReportCreated>): Promise<Sent> => {
  const { report, merged } = await sendOnce<unknown, ReportCreated>({
    key: `report ${JSON.stringify(body)}`,
    send,
    async find(_, sent) {
      const { reports } = await getApi().myReports(null);
      const made = reports.find((one) => isAbout(one, target) && sent.made({ at: one.updated_at }));
      return made ? { report: made, merged: !sent.made({ at: made.created_at }) } : null;
    },
  });
  return { id: report.id, merged };
};

function isAbout({ target_type, target }: MyReport, { type, userId, conversationId, targetId }: ReportTarget): boolean {
  const ids = type === 'group' ? [conversationId] : [userId, targetId];
  // The server no longer names a target that has been removed since.
  return target_type === type && (target === null || ids.includes(target.id));
}

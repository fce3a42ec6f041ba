import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import type { UploadProgress } from '@/api/records/chat';
import type { MyReport, ReportCreated } from '@/api/records/people';
import { whenSignedOut } from '@/api/sessionStore';
import { sendOnce } from '@/services/sendOnce';
import type { ReportTarget } from '../core/reportTarget';
import { buildCommunityReportInput, buildLegacyInput, buildReportInput } from './reportBodies';
import { isCommunityTarget } from './reportRules';
import type { ReportState } from './reportState';

type Sent = NonNullable<ReportState['result']>;

/** How far the clocks of phone and server may be apart. */
const CLOCK_SLACK_MS = 5 * 60_000;

/** When the server last changed the reports that this phone knows to have arrived. */
const arrived = new Map<number, string>();
whenSignedOut(() => arrived.clear());

const sentOf = ({ report, merged }: ReportCreated): Sent => {
  arrived.set(report.id, report.updated_at);
  return { id: report.id, merged };
};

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
const makeOnce = (body: object, target: ReportTarget, send: () => Promise<ReportCreated>): Promise<Sent> =>
  sendOnce({
    key: `report ${JSON.stringify(body)}`,
    before: Date.now,
    send,
    async find(since) {
      const { reports } = await getApi().myReports(null);
      const from = since - CLOCK_SLACK_MS;
      const report = reports.find((one) => isAbout(one, target) && Date.parse(one.updated_at) > from && isNews(one));
      return report ? { report, merged: Date.parse(report.created_at) <= from } : null;
    },
  }).then(sentOf);

const isNews = ({ id, status, updated_at }: MyReport) => status !== 'resolved' && arrived.get(id) !== updated_at;

function isAbout(report: MyReport, { type, userId, conversationId, targetId }: ReportTarget): boolean {
  const ids = type === 'group' ? [conversationId] : [userId, targetId];
  return report.target_type === type && report.target !== null && ids.includes(report.target.id);
}

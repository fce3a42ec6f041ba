/*
 * Runs one report for the sheet: it owns the reducer's state, loads categories and limits, and
 * does the sending that the reducer cannot do. Limits start from defaults and are replaced once
 * the server has answered or has proved to be a legacy one. submit checks the draft, moves the
 * state to 'sending', awaits sendReport and turns the outcome into 'success' or 'failure'.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useReducer } from 'react';
import { errorMessage, getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { showBlocked } from '@/chat/engine/threads/blocking';
import { useMountedRef } from '@/services/useMountedRef';
import { haptic } from '@/ui/uiKit';
import { MY_REPORTS_KEY, type ReportTarget } from '../core/reportTarget';
import { classifySubmitError } from './reportBodies';
import { canBlock, isCommunityTarget, isValidTarget, limitsFrom, sortCategories } from './reportRules';
import { initialReportState, reportReducer, validateDraft } from './reportState';
import { sendReport } from './sendReport';

const META_FRESH_MS = 3_600_000;
const TAKEDOWN_FRESH_MS = 600_000;

const statusOf = (error: unknown) => (error instanceof ApiError ? error.status : null);

const NOBODY = 'Bildirilecek kişi ya da sohbet bulunamadı.';

/** Why the target cannot be reported; null when it can. */
function targetProblem(target: ReportTarget | null, ownId: number | undefined, legacy: boolean): string | null {
  if (!target) return NOBODY;
  // The test for undefined matters: a group target may have no userId, and before the session is
  // known ownId is undefined as well, so the two would count as equal.
  if (target.userId !== undefined && target.userId === ownId) return 'Kendinizi bildiremezsiniz.';
  if (isValidTarget(target, legacy)) return null;
  return legacy && target.type === 'group'
    ? 'Bağlı olduğunuz sunucu grup bildirmeyi henüz desteklemiyor. Gruptaki kişiyi üye listesinden bildirebilirsiniz.'
    : NOBODY;
}

/** One report from the first step to the answer. */
export function useReport(target: ReportTarget | null) {
  const community = target !== null && isCommunityTarget(target);
  const ownId = useSession(({ me }) => me?.user.id);
  const mounted = useMountedRef();
  const [state, dispatch] = useReducer(reportReducer, undefined, () =>
    initialReportState(limitsFrom(undefined, false, community)),
  );

  const meta = useQuery({
    queryKey: ['report-meta'],
    queryFn: () => getApi().reportMeta(),
    staleTime: META_FRESH_MS,
    // One retry at most, and none for a 404, which is an answer in itself: it marks a legacy
    // server. An error without a status counts as 500 and is retried.
    retry: (failures, error) => failures < 1 && ![404, 0].includes(statusOf(error) ?? 500),
  });
  const legacy = statusOf(meta.error) === 404;
  const takedown = useQuery({
    queryKey: ['community', 'config'],
    queryFn: ({ signal }) => getApi().community.config({ signal }),
    staleTime: TAKEDOWN_FRESH_MS,
    enabled: community,
  }).data?.takedown_url;

  // As an effect event it reads the current community flag without making it a reason for the
  // effect to run again.
  const takeLimits = useEffectEvent(() =>
    dispatch({ type: 'limits', limits: limitsFrom(meta.data, legacy, community) }),
  );
  useEffect(() => {
    if (meta.data || legacy) takeLimits();
  }, [meta.data, legacy]);

  const submit = async () => {
    if (!target || state.step !== 'summary') return;
    const fields = validateDraft(state, target);
    // Undefined when the draft has no faults. Otherwise the failure is dispatched without a
    // request, and the reducer moves to the faulty step.
    const [fault] = Object.values(fields);
    if (fault) {
      haptic.error();
      dispatch({ type: 'failure', error: { kind: 'validation', message: fault, fields } });
      return;
    }
    dispatch({ type: 'submit' });
    try {
      // state is still the one of this render, at 'summary', so what is sent is exactly the draft
      // that was checked, whatever has been dispatched since.
      const sent = await sendReport(state, target, (value) => dispatch({ type: 'progress', value }));
      // This and the blocking come before the test for mounted: the report has been made even if
      // the sheet is gone, and other pages have to show it.
      void queryClient.invalidateQueries({ queryKey: MY_REPORTS_KEY });
      if (state.block && canBlock(target)) showBlocked(target.userId);
      if (!mounted.current) return;
      haptic.success();
      dispatch({ type: 'success', ...sent });
    } catch (error) {
      if (!mounted.current) return;
      haptic.error();
      dispatch({ type: 'failure', error: classifySubmitError(error, community) });
    }
  };

  return {
    state,
    dispatch,
    submit,
    legacy,
    takedown,
    problem: targetProblem(target, ownId, legacy),
    categories: sortCategories(meta.data?.categories),
    isLoading: meta.isPending && !legacy,
    metaProblem: meta.error && !legacy && !meta.data ? errorMessage(meta.error) : null,
    retryMeta: () => void meta.refetch(),
  };
}

import { Flag } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { EmptyState, ErrorBanner } from '@/ui/uiKit';
import type { ReportTarget } from '../core/reportTarget';
import { CategoryStep } from './CategoryStep';
import { DescriptionStep } from './DescriptionStep';
import { EvidenceStep } from './EvidenceStep';
import { DoneView, SendingView } from './endViews';
import type { Report } from './ReportHead';
import { SummaryStep } from './SummaryStep';

/** What the current step asks or tells. */
export function ReportBody({ report, target }: { report: Report; target: ReportTarget | null }) {
  const { state, dispatch, problem, metaProblem, retryMeta, categories, takedown } = report;
  if (!target || problem) {
    return <EmptyState icon={<Flag size={28} color={colors.textSubtle} />} title="Bildirilemiyor" text={problem} />;
  }
  if (state.step === 'sending') return <SendingView state={state} />;
  if (state.step === 'done') return <DoneView state={state} target={target} />;
  const step = { state, dispatch };
  return (
    <>
      {metaProblem && <ErrorBanner text={`Bildirim ayarları alınamadı: ${metaProblem}`} onRetry={retryMeta} />}
      {state.step === 'category' && <CategoryStep {...step} categories={categories} />}
      {state.step === 'description' && <DescriptionStep {...step} />}
      {state.step === 'evidence' && <EvidenceStep {...step} target={target} />}
      {state.step === 'summary' && (
        <SummaryStep {...step} target={target} categories={categories} takedown={takedown} />
      )}
    </>
  );
}

/*
 * Keeps reports with the demo's own class, but leaves each outcome to `decide`, which rewrites the
 * first entry in place.
 */
import { OwnReports } from '@/demo/people/OwnReports';

/** What somebody has reported. Tests decide it. */
export class DecidedReports extends OwnReports {
  constructor() {
    super(
      () => {},
      () => Date.now(),
    );
  }

  protected override letReview(): void {}

  /** Ends the latest report. */
  decide(outcome: string): void {
    const at = new Date().toISOString();
    const decided = { status: 'resolved', status_label: 'Sonuçlandı', outcome, resolved_at: at, seen: false };
    // At least one report has to exist, since `Object.assign` throws on undefined.
    Object.assign(this.reports[0]!, decided);
  }

  get count(): number {
    return this.reports.length;
  }
}

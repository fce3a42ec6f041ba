/*
 * Turns a material request into the steps that a timeline can draw, plus a separate end if it was
 * rejected or cancelled. The stamps are lined up by position with `REQUEST_STEPS`, the current
 * place is found, and each step's state follows from its distance to that place. For an ended
 * request, the steps after the last one reached are cut off.
 */
import type { MaterialRequest } from '@/api/records/operations';
import { REQUEST_STEPS } from './requestModel';

interface Reached {
  at: string | null;
  by: string | null;
}

export interface RequestStep extends Reached {
  label: string;
  state: 'passed' | 'current' | 'skipped' | 'ahead';
}

export interface RequestEnd extends Reached {
  label: string;
  status: (typeof ENDS)[number];
}

const ENDS = ['rejected', 'cancelled'] as const;

/** The steps of a request with who took them and when, and its end when it was rejected or cancelled. */
export function requestSteps(request: MaterialRequest): { steps: RequestStep[]; end: RequestEnd | null } {
  // `reached` must keep the order and length of `REQUEST_STEPS`, because both are read with the
  // same index.
  const { status, status_label, stamps, timeline, updated_at } = request;
  const reached: Reached[] = [
    { at: request.created_at, by: request.requested_by },
    { at: stamps.approved_at, by: stamps.approved_by },
    { at: stamps.prepared_at, by: stamps.prepared_by },
    { at: stamps.shipped_at, by: stamps.shipped_by },
    { at: stamps.received_at, by: stamps.received_by },
  ];
  const ended = ENDS.find((end) => end === status);
  // An ended status is no step itself, so the last stamped place counts: a request rejected after
  // approval gives 1, and the first two steps remain. `Math.max` keeps the first step even if no
  // stamp is found.
  const current = ended
    ? Math.max(
        0,
        reached.findLastIndex(({ at }) => at),
      )
    : REQUEST_STEPS.findIndex((step) => step.status === status);

  const stateOf = (place: number): RequestStep['state'] => {
    if (place > current) return 'ahead';
    if (place === current) return ended ? 'passed' : 'current';
    // A request shipped without a preparation stamp shows place 2 as `skipped`, place 3 as
    // `current` and place 4 as `ahead`. The first step is never `skipped`.
    return place > 0 && !reached[place]!.at ? 'skipped' : 'passed';
  };
  const steps = REQUEST_STEPS.map(({ label }, place) => ({ label, state: stateOf(place), ...reached[place]! }));
  if (!ended) return { steps, end: null };

  // Without a matching timeline entry, the end falls back to `updated_at` and names nobody.
  const entry = timeline.find(({ type }) => type === status);
  return {
    steps: steps.slice(0, current + 1),
    end: { label: status_label, status: ended, at: entry?.at ?? updated_at, by: entry?.user ?? null },
  };
}

import type { Audience } from '@/api/records/people';

const AUDIENCE_LABELS: readonly (readonly [Audience, string])[] = [
  ['everyone', 'Herkes'],
  ['business', 'Yalnızca işletmem'],
  ['nobody', 'Hiç kimse'],
];

/** A private person has no business to choose. */
export const audiencesFor = (personal: boolean) =>
  AUDIENCE_LABELS.filter(([value]) => !personal || value !== 'business');

export function audienceLabel(value: Audience, personal: boolean): string | undefined {
  const meant = personal && value === 'business' ? 'nobody' : value;
  return AUDIENCE_LABELS.find(([audience]) => audience === meant)?.[1];
}

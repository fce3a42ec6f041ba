import type { Audience } from '@/api/records/people';

const AUDIENCE_LABELS: readonly (readonly [Audience, string])[] = [
  ['everyone', 'Herkes'],
  ['business', 'Yalnızca işletmem'],
  ['nobody', 'Hiç kimse'],
];

/** Private persons belong to no business whose people could be meant. */
export const audiencesFor = (personal: boolean) =>
  AUDIENCE_LABELS.filter(([value]) => !personal || value !== 'business');

/** What a stored value means for the account. */
export const audienceOf = (value: Audience, personal: boolean): Audience =>
  personal && value === 'business' ? 'nobody' : value;

export const audienceLabel = (value: Audience, personal: boolean): string | undefined =>
  AUDIENCE_LABELS.find(([audience]) => audience === audienceOf(value, personal))?.[1];

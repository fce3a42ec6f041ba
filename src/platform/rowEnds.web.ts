import type { sideways as onPhone } from './rowEnds';

/** The page's own styles know what fades by this mark. */
export const fadingFolds = { dataSet: { fadingEnds: 'column' } } as typeof onPhone;
export const sideways = {
  dataSet: { fadingEnds: 'row' },
  horizontal: true,
  showsHorizontalScrollIndicator: false,
} as typeof onPhone;

import type { fadingEnds as onPhone } from './rowEnds';

/** The page's own styles know such rows by this mark. */
export const fadingEnds = { dataSet: { fadingEnds: 'row' } } as typeof onPhone;
export const fadingFolds = { dataSet: { fadingEnds: 'column' } } as typeof onPhone;

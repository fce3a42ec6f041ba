import type { fadingEnds as onPhone } from './rowEnds';

/** The page's own styles know such rows by this mark. */
export const fadingEnds = { dataSet: { fadingEnds: '' } } as typeof onPhone;

import { createElement } from 'react';
import type { PemmoMascotProps } from '../pixel/PemmoMascot';

/** Loads the mascot's large artwork only when it is first shown. */
export function Mascot(props: PemmoMascotProps) {
  const { PemmoMascot } = require('../pixel/PemmoMascot') as typeof import('../pixel/PemmoMascot');
  return createElement(PemmoMascot, props);
}

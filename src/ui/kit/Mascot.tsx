import { createElement } from 'react';
import type { PemmoMascotProps } from '../PemmoMascot';

/** Loads the mascot's large artwork only when it is first shown. */
export function Mascot(props: PemmoMascotProps) {
  const { PemmoMascot } = require('../PemmoMascot') as typeof import('../PemmoMascot');
  return createElement(PemmoMascot, props);
}

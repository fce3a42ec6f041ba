import { createElement } from 'react';
import type { PemmoMascotProps } from '../PemmoMascot';

/** The mascot's art is large, so it is loaded with the first empty state or error, not with the kit. */
export function Mascot(props: PemmoMascotProps) {
  const { PemmoMascot } = require('../PemmoMascot') as typeof import('../PemmoMascot');
  return createElement(PemmoMascot, props);
}

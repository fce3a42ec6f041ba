/** The mascot's art is large, so it is loaded with the first empty state or error, not with the kit. */
export const mascot = () => (require('../PemmoMascot') as typeof import('../PemmoMascot')).PemmoMascot;

/**
 * Exposes the phone bundle build to TypeScript, true meaning it succeeded.
 */
export function buildPhone(): boolean;

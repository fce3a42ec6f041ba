/** Where the phone is, roughly. This version of the app does not ask it. */
export const getApproxPosition = async () => ({ ok: false, reason: 'unsupported' }) as const;

/** Stands in for a token in demo mode, which has no server. */
export const DEMO_TOKEN = 'qxr_pilo';

/** Login names with which the sign-in screen enters the demo's two worlds; any password opens them. */
export const BUSINESS_DEMO_EMAIL = 'demo@yakamozkahve.example';
export const PERSONAL_DEMO_EMAIL = 'kisisel@mirelo.example';

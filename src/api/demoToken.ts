/** What a demo session holds in place of a token. It opens nothing: demo mode has no server. */
export const DEMO_TOKEN = 'qxr_pilo';

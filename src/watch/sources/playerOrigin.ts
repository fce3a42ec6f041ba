import { PRODUCT_SITE } from '@/api/appConfig';

/** What the providers' players see as the site that shows them. */
export const PLAYER_ORIGIN = /^https?:\/\/[^/]+/i.exec(PRODUCT_SITE)?.[0].toLowerCase() ?? '';

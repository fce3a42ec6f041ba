/** In a browser the cookies of other sites are none of the app's business. */
export function clearPageCookies(): void {}

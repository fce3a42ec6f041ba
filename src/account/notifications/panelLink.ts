/** Where a notification leads in the server's web panel; null when it names no page there, and in the demo. */
export const panelLink = (server: string, url: string | null): string | null =>
  url?.startsWith('/') && /^https?:\/\//i.test(server) ? server.replace(/\/+$/, '') + url : null;

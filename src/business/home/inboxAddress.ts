/**
 * The address of an inbox item on the server's web panel, or null when there is none to open. The item names a path
 * on the server or a whole address; in demo mode there is no server to complete a path with.
 */
export function panelAddress(webUrl: string | null | undefined, server: string): string | null {
  if (!webUrl) return null;
  if (/^https?:\/\//i.test(webUrl)) return webUrl;
  if (!/^https?:\/\//i.test(server)) return null;
  return `${server.replace(/\/+$/, '')}/${webUrl.replace(/^\//, '')}`;
}

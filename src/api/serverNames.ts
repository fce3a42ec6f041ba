import { DEFAULT_SERVER } from './appConfig';

const SCHEME = /^https?:\/\//;

/** How the signed-out pages name the chosen server: "demo", or its address without the scheme. */
export const serverLabel = (server: string): string => server.replace(SCHEME, '');

/** Where the chosen server's own web pages are; the demo has none and takes the product's. */
export const webBase = (server: string): string => (SCHEME.test(server) ? server : DEFAULT_SERVER);

export const passwordResetAddress = (server: string): string =>
  `${webBase(server).replace(/\/+$/, '')}/forgot-password`;

/** The address of a path on the server; null for a path that would lead elsewhere, and without a server. */
export const pageOnServer = (server: string, path: string): string | null =>
  SCHEME.test(server) && /^\/(?![/\\])/.test(path) ? server.replace(/\/+$/, '') + path : null;

/** The address of a page that the server names by a path of its own, or by a whole web address. */
export const panelAddress = (server: string, page: string): string | null =>
  /^https?:\/\/[^/\s]/i.test(page) ? page : pageOnServer(server, page);

export const unreachableText = (label: string): string =>
  `${label} sunucusuna ulaşılamıyor. İnternet bağlantınızı kontrol edin.`;

import { DEFAULT_SERVER } from './appConfig';

const SCHEME = /^https?:\/\//;

/** How the signed-out pages name the chosen server: "demo", or its address without the scheme. */
export const serverLabel = (server: string): string => server.replace(SCHEME, '');

/** Where the chosen server's own web pages are; the demo has none and takes the product's. */
export const webBase = (server: string): string => (SCHEME.test(server) ? server : DEFAULT_SERVER);

export const passwordResetAddress = (server: string): string =>
  `${webBase(server).replace(/\/+$/, '')}/forgot-password`;

export const unreachableText = (label: string): string =>
  `${label} sunucusuna ulaşılamıyor. İnternet bağlantınızı kontrol edin.`;

import type { WebPageProps } from './webPage';

/** A page of the server that exchanges messages with the app, for `WebPage`; null until it can be shown. */
export const usePageSource = (uri: string, _onError: () => void): WebPageProps['source'] | null => ({ uri });

import { useEffect, useEffectEvent, useState } from 'react';
import type { WebPageProps } from './webPage';

/**
 * A browser lets the app speak with its own pages only, so the server's page is fetched and shown as one of them. Its
 * frame has no origin: it reaches neither the app nor its session.
 */
export function usePageSource(uri: string, onError: () => void): WebPageProps['source'] | null {
  const [html, setHtml] = useState<string | null>(null);
  const failed = useEffectEvent(onError);
  useEffect(() => {
    const leaving = new AbortController();
    fetch(uri, { credentials: 'omit', signal: leaving.signal })
      .then((answer) => (answer.ok ? answer.text() : Promise.reject(new Error(answer.statusText))))
      .then((text) => setHtml(`<base href="${encodeURI(uri)}">${text}`))
      .catch(() => {
        if (!leaving.signal.aborted) failed();
      });
    return () => leaving.abort();
  }, [uri]);
  return html === null ? null : { html };
}

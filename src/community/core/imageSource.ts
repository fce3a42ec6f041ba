import type { FileSource } from '@/api/api';
import { getApi } from '@/api/apiFactory';
import { useSession } from '@/api/sessionStore';

/** Where a picture named in a community record is loaded from. */
export function imageSource(uri: string | null | undefined): FileSource | null {
  if (!uri) return null;
  if (/^https?:\/\//i.test(uri)) return { uri, headers: {} };
  if (uri.startsWith('/api/')) return getApi().fileSource(uri);
  const server = useSession.getState().server.replace(/\/+$/, '');
  return { uri: `${server}${uri.startsWith('/') ? '' : '/'}${uri}`, headers: {} };
}

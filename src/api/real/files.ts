/*
 * Builds file sources from paths, with an authorization header just for the server's own origin.
 */
import type { FileOperations } from '../api';
import { type Http, originOf } from '../httpClient';

export function fileOperations(http: Http, getToken: () => string | null): FileOperations {
  const ownOrigin = originOf(http.baseUrl);
  return {
    fileSource(path) {
      if (!path) return null;
      const uri = http.fileUrl(path);
      // Read on each call, so a changed token is picked up.
      const token = getToken();
      // Pictures can be on other servers, which must not get the token.
      const headers: Record<string, string> =
        token && ownOrigin && originOf(uri) === ownOrigin ? { Authorization: `Bearer ${token}` } : {};
      return { uri, headers };
    },
    // The braces stay literal for the caller to fill.
    declineUrlTemplate: () => `${http.baseUrl}/calls/{id}/decline`,
  };
}

import type { FileOperations } from '../api';
import { type Http, originOf } from '../httpClient';

export function fileOperations(http: Http, getToken: () => string | null): FileOperations {
  const ownOrigin = originOf(http.baseUrl);
  return {
    fileSource(path) {
      if (!path) return null;
      const uri = http.fileUrl(path);
      const token = getToken();
      // The token is for the server alone: a picture may lie anywhere.
      const headers: Record<string, string> =
        token && ownOrigin && originOf(uri) === ownOrigin ? { Authorization: `Bearer ${token}` } : {};
      return { uri, headers };
    },
    declineUrlTemplate: () => `${http.baseUrl}/calls/{id}/decline`,
  };
}

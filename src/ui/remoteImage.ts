import { useState } from 'react';
import type { FileSource } from '@/api/api';
import { getApi } from '@/api/apiFactory';

/**
 * The image source for a server address, or null when there is none. After a failed load it stays null until the
 * address changes.
 */
export function useRemoteImage(address: string | null | undefined): { source: FileSource | null; onError: () => void } {
  const [failed, setFailed] = useState<string | null>(null);
  const source = address ? getApi().fileSource(address) : null;
  return {
    source: source && source.uri !== failed ? source : null,
    onError: () => setFailed(source?.uri ?? null),
  };
}

import { useState } from 'react';
import type { FileSource } from '@/api/api';
import { getApi } from '@/api/apiFactory';

/**
 * The source of a picture that the server names, or null when there is none to show. An address that
 * failed to load is not asked for again until another one takes its place.
 */
export function useRemoteImage(address: string | null | undefined): { source: FileSource | null; onError: () => void } {
  const [failed, setFailed] = useState<string | null>(null);
  const source = address ? getApi().fileSource(address) : null;
  return {
    source: source && source.uri !== failed ? source : null,
    onError: () => setFailed(source?.uri ?? null),
  };
}

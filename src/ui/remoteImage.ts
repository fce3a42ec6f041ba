import { useEffect, useState } from 'react';
import type { FileSource } from '@/api/api';
import { getApi } from '@/api/apiFactory';
import { whenServerIsBack } from '@/api/serverCache';

/**
 * The image source for a server address, or null when there is none. After a failed load it stays null until the
 * address changes or a broken line is whole again.
 */
export function useRemoteImage(address: string | null | undefined): { source: FileSource | null; onError: () => void } {
  const [failed, setFailed] = useState<string | null>(null);
  useEffect(() => (failed === null ? undefined : whenServerIsBack(() => setFailed(null))), [failed]);
  const source = address ? getApi().fileSource(address) : null;
  return {
    source: source && source.uri !== failed ? source : null,
    onError: () => setFailed(source?.uri ?? null),
  };
}

/** Loads a photo that a broken line has left empty once more: `key` and `onError` go to its image. */
export function usePhotoRetry(): { key: number; onError: () => void } {
  const [key, setKey] = useState(0);
  const [isEmpty, setEmpty] = useState(false);
  useEffect(() => {
    if (!isEmpty) return;
    return whenServerIsBack(() => {
      setEmpty(false);
      setKey((last) => last + 1);
    });
  }, [isEmpty]);
  return { key, onError: () => setEmpty(true) };
}

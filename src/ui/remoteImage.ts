import { useEffect, useState } from 'react';
import type { FileSource } from '@/api/api';
import { getApi } from '@/api/apiFactory';
import { whenServerIsBack } from '@/api/serverCache';
import { whenSignedOut } from '@/api/sessionStore';

/** Milliseconds for which nobody asks again for an image that has failed. */
const LEFT_ALONE_MS = 60_000;

/** When images failed, by address. A conversation shows the same photo in many rows, and each would ask for it anew. */
const failures = new Map<string, number>();
whenServerIsBack(() => failures.clear());
whenSignedOut(() => failures.clear());

const hasFailed = (uri: string | undefined): boolean =>
  uri !== undefined && Date.now() - (failures.get(uri) ?? Number.NEGATIVE_INFINITY) < LEFT_ALONE_MS;

/**
 * The image source for a server address, or null when there is none. After a failed load it stays null until the
 * address changes or a broken line is whole again.
 */
export function useRemoteImage(address: string | null | undefined): { source: FileSource | null; onError: () => void } {
  const source = address ? getApi().fileSource(address) : null;
  const uri = source?.uri;
  const [last, setLast] = useState(() => ({ uri, failed: hasFailed(uri) }));
  const { failed } = last.uri === uri ? last : { failed: hasFailed(uri) };
  if (last.uri !== uri) setLast({ uri, failed });
  useEffect(() => (failed ? whenServerIsBack(() => setLast({ uri, failed: false })) : undefined), [failed, uri]);
  return {
    source: failed ? null : source,
    onError() {
      if (uri !== undefined) failures.set(uri, Date.now());
      setLast({ uri, failed: true });
    },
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

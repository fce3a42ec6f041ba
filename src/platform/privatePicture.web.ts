import { useEffect, useState } from 'react';
import type { PictureSource } from './privatePicture';

export type { PictureSource } from './privatePicture';

/** An img element cannot forbid caching, so the picture is fetched without it. */
export function usePrivatePicture(source: PictureSource | null): PictureSource | null {
  const [shown, setShown] = useState<PictureSource | null>(null);
  const uri = source?.uri;
  useEffect(() => {
    if (!uri) return;
    const leaving = new AbortController();
    let address: string | undefined;
    fetch(uri, { headers: source.headers, cache: 'no-store', signal: leaving.signal })
      .then((answer) => (answer.ok ? answer.blob() : Promise.reject(new Error(answer.statusText))))
      .then((picture) => {
        if (leaving.signal.aborted) return;
        address = URL.createObjectURL(picture);
        setShown({ uri: address });
      })
      // An empty picture: the image view tells of the failure, as it does on the phone.
      .catch(() => leaving.signal.aborted || setShown({ uri: 'data:,' }));
    return () => {
      leaving.abort();
      if (address) URL.revokeObjectURL(address);
    };
  }, [uri]);
  return shown;
}

import { useEffect, useState } from 'react';
import { useMySpaces } from '@/spaces/core/spaceQueries';

const LONGEST_WAIT_MS = 1000;

/**
 * Whether posts can be shown without the user's spaces pushing them down a moment later, away from a finger that is
 * about to press. Posts don't wait for spaces that are slow.
 */
export function useSpacesSettled(): boolean {
  const { isPending } = useMySpaces();
  const [hasWaited, setHasWaited] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setHasWaited(true), LONGEST_WAIT_MS);
    return () => clearTimeout(timer);
  }, []);
  return !isPending || hasWaited;
}

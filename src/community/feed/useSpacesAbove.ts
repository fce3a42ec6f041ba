import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { useMySpaces } from '@/spaces/core/spaceQueries';

const LONGEST_WAIT_MS = 1000;

/**
 * Whether the user's spaces stand above the posts; undefined while the posts wait for them, which is not for long. Once
 * posts are shown, spaces that come later would push them away from a finger that is about to press: they wait until
 * nobody looks.
 */
export function useSpacesAbove(isAtTop: boolean): boolean | undefined {
  const { data, isPending } = useMySpaces();
  const isInFront = useIsFocused();
  const [hasWaited, setHasWaited] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setHasWaited(true), LONGEST_WAIT_MS);
    return () => clearTimeout(timer);
  }, []);

  const [isAbove, setAbove] = useState<boolean>();
  const mayMove = isAbove === undefined ? !isPending || hasWaited : isAtTop && !isInFront;
  if (mayMove && isAbove !== Boolean(data)) setAbove(Boolean(data));
  return isAbove;
}

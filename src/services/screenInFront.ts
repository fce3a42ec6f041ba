import { createContext, use, useState } from 'react';

/** The path of the screen in front, which the root layout tells. */
export const PathInFront = createContext('');

/**
 * Whether the screen on which a panel was opened is still in front: a call or a link may open another one over it.
 * Another `panel` counts as opened anew.
 */
export function useIsInFront(panel?: string | number): boolean {
  const path = use(PathInFront);
  const [opened, setOpened] = useState({ panel, path });
  if (opened.panel === panel) return opened.path === path;
  setOpened({ panel, path });
  return true;
}

import { createContext, use, useState } from 'react';

/** The path of the screen in front, which the root layout tells. */
export const PathInFront = createContext('');

/** Which screen is in front: its path with the query. A thread has the path of the room that lies beneath it. */
export const ScreenInFront = createContext('');

/**
 * Whether the screen on which a panel was opened is still in front: a call or a link may open another one over it.
 * Another `panel` counts as opened anew.
 */
export function useIsInFront(panel?: string | number): boolean {
  const screen = use(ScreenInFront);
  const [opened, setOpened] = useState({ panel, screen });
  if (opened.panel === panel) return opened.screen === screen;
  setOpened({ panel, screen });
  return true;
}

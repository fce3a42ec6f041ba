import { useEffect } from 'react';
import type { PlayMode } from './opening';

interface CinematicIntroProps {
  mode: Exclude<PlayMode, 'skip'>;
  /** Called once, when the film has ended or was skipped. */
  onDone: () => void;
}

/** The film that tells a new user what the app is. */
export function CinematicIntro({ onDone }: CinematicIntroProps) {
  useEffect(onDone, []);
  return null;
}

/*
 * Ties the seek bar to the stage's view: position and length come in from it, and a seek goes back
 * out through its actions.
 */
import { useAccent } from '@/ui/accent';
import { SeekBar } from '../player/SeekBar';
import type { StageView } from './stageView';

const GRADIENT = ['#818cf8', '#e879f9'] as const;

interface FilmBarProps {
  view: StageView;
  compact?: boolean;
  isColourful?: boolean;
}

/** Where the film is. Whoever may control moves it for everybody. */
export function FilmBar({ view, compact, isColourful }: FilmBarProps) {
  // Without `can_control` the bar is disabled, yet it still gets the position and length to show.
  const { session, position, duration, actions, layout, full } = view;
  const accent = useAccent();
  return (
    <SeekBar
      value={position}
      duration={duration}
      disabled={!session.can_control}
      onSeek={actions.seek}
      onHold={full.hold}
      accent={accent}
      compact={compact}
      gradient={isColourful ? GRADIENT : undefined}
      isTurned={layout.isTurned}
    />
  );
}

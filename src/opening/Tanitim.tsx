/*
 * Chooses between the film and the cards, and replaces the one with the other when the film
 * reports its end.
 */
import { useState } from 'react';
import { useReducedMotion } from 'react-native-reanimated';
import { IntroCards } from './cards/IntroCards';
import { CinematicIntro } from './film/CinematicIntro';
import { filmMode, filmSeen, markFilmSeen } from './opening';

/** What the app is: a film on the first visit, then three cards. */
export default function Tanitim() {
  const reduced = useReducedMotion();
  // Held in state because markFilmSeen changes what filmSeen is asked about; the choice must not
  // change midway.
  const [film] = useState(() => filmMode({ seen: filmSeen(), reduced }));
  const [isOver, setOver] = useState(false);

  if (film === 'skip' || isOver) return <IntroCards fadeIn={film === 'full'} />;
  return (
    <CinematicIntro
      mode={film}
      onDone={() => {
        markFilmSeen();
        setOver(true);
      }}
    />
  );
}

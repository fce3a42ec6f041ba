import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { MireloNative } from '@/platform/mireloNative';
import { useBackOverlay } from '@/services/backNavigation';

const CONTROLS_STAY_MS = 3500;

/** The film over the whole phone, with controls that hide by themselves. */
export function useFullScreen(isPlaying: boolean) {
  const [isFull, setFull] = useState(false);
  const [hasControls, setControls] = useState(true);
  const [isHeld, setHeld] = useState(false);
  const leave = () => setFull(false);
  useBackOverlay(isFull, leave);

  // A call that comes over the film is held upright.
  const turnsPhone = useIsFocused() && isFull && MireloNative.orientationAvailable;
  useEffect(() => {
    if (!turnsPhone) return;
    MireloNative.setOrientation('landscape');
    MireloNative.setImmersive(true);
    return () => {
      MireloNative.setOrientation('portrait');
      MireloNative.setImmersive(false);
    };
  }, [turnsPhone]);

  // The wait begins again when the film starts or stops, and when the finger leaves the seek bar.
  useEffect(() => {
    if (!isFull || !hasControls || isHeld) return;
    const timer = setTimeout(() => setControls(false), CONTROLS_STAY_MS);
    return () => clearTimeout(timer);
  }, [isFull, hasControls, isHeld, isPlaying]);

  return {
    isFull,
    hasControls,
    enter() {
      setControls(true);
      setHeld(false);
      setFull(true);
    },
    leave,
    /** The controls stay while one holds them. */
    hold: setHeld,
    toggleControls: () => setControls((shown) => !shown),
  };
}

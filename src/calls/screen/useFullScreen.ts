/*
 * The stream picked for full screen is kept in local state, and whether the view is on is derived
 * from it at every render, so a share that ends or changes its stream switches it off without a
 * reset. An effect then makes the phone immersive and turns it, and its cleanup brings back the
 * bars and portrait.
 */
import { useEffect, useState } from 'react';
import { MireloNative } from '@/platform/mireloNative';
import { useBackOverlay } from '@/services/backNavigation';
import { useCall } from '../core/callStore';
import { isLandscapeShare } from '../share/peerShare';
import { isViewing } from './callScreenRules';

/** The other side's screen over the whole phone. It ends by itself with the share for which it was chosen. */
export function useFullScreen(isFocused: boolean) {
  const [stream, setStream] = useState<string | null>(null);
  const [chosenLandscape, setChosenLandscape] = useState<boolean | null>(null);
  const [showsControls, setShowsControls] = useState(true);
  const viewing = useCall(isViewing);
  const share = useCall((call) => call.peerShare);

  const on = viewing && stream !== null && stream === share?.stream;
  // Until turn sets a choice, the share's shape decides: 1920 x 1080 gives landscape, as 1920 >
  // 1134. The choice outlives leave.
  const landscape = on && (chosenLandscape ?? isLandscapeShare(share!));
  const leave = () => setStream(null);

  useBackOverlay(on, leave);
  // Other screens are held upright.
  const turnsPhone = isFocused && on;
  useEffect(() => {
    if (!turnsPhone) return;
    MireloNative.setImmersive(true);
    if (MireloNative.orientationAvailable) MireloNative.setOrientation(landscape ? 'landscape' : 'portrait');
    return () => {
      MireloNative.setImmersive(false);
      if (MireloNative.orientationAvailable) MireloNative.setOrientation('portrait');
    };
  }, [turnsPhone, landscape]);

  return {
    on,
    landscape,
    showsControls,
    leave,
    enter() {
      setShowsControls(true);
      setStream(share?.stream ?? null);
    },
    turn: () => setChosenLandscape(!landscape),
    toggleControls: () => setShowsControls((shown) => !shown),
  };
}

export type FullScreen = ReturnType<typeof useFullScreen>;

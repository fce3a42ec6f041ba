import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

const whenReturning = (look: () => void) => {
  const changes = AppState.addEventListener('change', look);
  return () => changes.remove();
};

/** A setting of the phone as it is now. It is read again with every drawing, and when the user comes back to the app. */
export const usePhoneSetting = (read: () => boolean): boolean => useSyncExternalStore(whenReturning, read);

import { AppState } from 'react-native';

/**
 * Runs whenever the user comes back to the app. A phone's timers stand still while it sleeps: one of a minute may ring
 * a minute after the night. Gives the function that ends it.
 */
export function whenBack(act: () => void): () => void {
  const changes = AppState.addEventListener('change', (state) => {
    if (state === 'active') act();
  });
  return () => changes.remove();
}

import { BackHandler } from 'react-native';

/** Listens to the hardware back button. The listener returns whether it handled the press. */
export function onBackPress(listener: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener);
  return () => subscription.remove();
}

export const closeApp = (): void => BackHandler.exitApp();

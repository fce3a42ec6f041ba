import { BackHandler } from 'react-native';

/** Listens to the hardware back button. The listener returns whether it handled the press. */
export function onBackPress(listener: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener);
  return () => subscription.remove();
}

export const closeApp = (): void => BackHandler.exitApp();

/** Takes the focus from the text field in use. On a phone the first press closes the keyboard and is not told of. */
export const leaveField = (): boolean => false;

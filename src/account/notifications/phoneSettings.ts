import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { openAppSettings } from '@/platform/links';
import { toast } from '@/services/toastStore';

const whenReturning = (look: () => void) => {
  const changes = AppState.addEventListener('change', look);
  return () => changes.remove();
};

/** A setting of the phone as it is now. It is read again with every drawing, and when the user comes back to the app. */
export const usePhoneSetting = (read: () => boolean): boolean => useSyncExternalStore(whenReturning, read);

/** Opens a page of the phone's settings, or the one that leads there; a browser has neither. */
export function openPhoneSettings(open: () => boolean): void {
  if (!open() && !openAppSettings()) toast.info('Bu ayar yalnızca telefon uygulamasında kullanılabilir.');
}

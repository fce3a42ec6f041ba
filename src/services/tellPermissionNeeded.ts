import { hasAppSettings, openAppSettings } from '@/platform/links';
import { type ToastSpec, toast } from './toastStore';

/** Time to read it and to tap. */
const STAY_MS = 8000;

/**
 * Says that the app may not use something, and leads to where that is changed: once refused, the phone asks at most one
 * more time.
 */
export function tellPermissionNeeded(title: string, body: string, kind: ToastSpec['kind'] = 'error'): void {
  const lead = { onPress: openAppSettings, action: { label: 'Ayarlar', onPress: openAppSettings } };
  toast.show({ kind, title, body, duration: STAY_MS, ...(hasAppSettings && lead) });
}

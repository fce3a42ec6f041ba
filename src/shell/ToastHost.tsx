import { useEffect } from 'react';
import { toastDuration, useToast } from '@/services/toastStore';
import { ToastLayer } from '@/ui/ToastLayer';

/** Shows the toast for its time. Open panels draw it themselves. */
export function ToastHost() {
  const toast = useToast((slot) => slot.current);
  useEffect(() => {
    if (!toast) return;
    const timer = setTimeout(() => useToast.getState().hide(toast.id), toastDuration(toast));
    return () => clearTimeout(timer);
  }, [toast]);
  return <ToastLayer />;
}

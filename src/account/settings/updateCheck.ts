import { create } from 'zustand';
import { appVersion } from '@/api/appConfig';
import { useSession } from '@/api/sessionStore';
import { checkApk, checkOta, useApk } from '@/services/appUpdates';
import { toast } from '@/services/toastStore';

/** The user has asked for updates, and the answer is not there yet. */
export const useUpdateCheck = create<{ checking: boolean }>()(() => ({ checking: false }));

/** Looks for a newer app at the user's wish, and tells how it went. */
export async function checkUpdates(): Promise<void> {
  if (useUpdateCheck.getState().checking) return;
  useUpdateCheck.setState({ checking: true });
  try {
    // Both checks open a prompt of their own when they find something.
    if (!(await checkApk(true))) tell(await checkOta(true));
  } finally {
    useUpdateCheck.setState({ checking: false });
  }
}

function tell(result: Awaited<ReturnType<typeof checkOta>>): void {
  if (result === 'ready') return;
  if (result === 'busy') {
    toast.info('Güncelleme indiriliyor…');
    return;
  }
  // Without updates over the air only the server could know of a newer app.
  const askedNobody = result === 'disabled' && !useSession.getState().demo && useApk.getState().unanswered;
  if (result === 'error' || askedNobody) {
    toast.error('Denetlenemedi', 'İnternet bağlantınızı kontrol edip yeniden deneyin.');
  } else {
    toast.success('Uygulamanız güncel', `Mirelo ${appVersion}`);
  }
}

import { usePreventRemove } from 'expo-router';
import { useState } from 'react';
import { actionSheet } from './actionSheets';
import { Trash2 } from './icons';

interface Question {
  title: string;
  message?: string;
  /** Of the button that leaves. */
  leave: string;
  /** Ends what is under way, before the screen goes. Gives `false` when that is over and the screen stays. */
  onLeave?: () => unknown;
}

const UNSAVED: Question = { title: 'Değişiklikler kaydedilmedi', leave: 'Kaydetmeden çık' };
export const UNSENT: Question = {
  title: 'Yazdıkların gönderilmedi',
  message: 'Çıkarsan yazdıkların silinir.',
  leave: 'Sil ve çık',
};
export const UNSENT_VOICE: Question = { ...UNSENT, title: 'Kaydın gönderilmedi', message: 'Çıkarsan kaydın silinir.' };

/** Several forms may stand in the way of one leaving. The last question is the one that shows, and answers for all. */
const leaving = new WeakMap<object, () => void>();

/**
 * While `isOn`, whoever leaves the screen is asked first, whichever way they go: by its arrow, the phone's back button
 * or the browser's. Gives what to call before leaving when all is saved.
 */
export function useLeaveGuard(isOn: boolean, { title, message, leave, onLeave }: Question = UNSAVED): () => void {
  const [isFree, setFree] = useState(false);
  const release = usePreventRemove(isOn && !isFree, ({ data: { action }, repeat }) => {
    const leaveOthers = leaving.get(action);
    const go = () => {
      if (onLeave?.() === false) return;
      setFree(true);
      release();
      (leaveOthers ?? repeat)();
    };
    leaving.set(action, go);
    actionSheet.show({ title, message, options: [{ label: leave, icon: Trash2, destructive: true, onPress: go }] });
  });
  return () => {
    setFree(true);
    release();
  };
}

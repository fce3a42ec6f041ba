import { useRef, useState } from 'react';
import { errorMessage } from '@/api/apiFactory';
import { sessionGuard } from '@/api/sessionGuard';
import { toast } from '@/services/toastStore';

interface Change<Answer> {
  /** The control that asks for it, which rests until the change is done. */
  control: string;
  /** Title of the notice when it fails. */
  failure?: string;
  send(): Promise<Answer>;
  /** Runs only while the session that asked still does. */
  show?(answer: Answer): void | Promise<void>;
}

export interface Changes {
  isBusy(control: string): boolean;
  make<Answer>(change: Change<Answer>): void;
}

/**
 * The changes that a page asks the server for, one after the other: each answer tells of the whole conversation, and
 * an older one that came last would show settings that no longer hold.
 */
export function useChanges(): Changes {
  const [busy, setBusy] = useState<readonly string[]>([]);
  const last = useRef(Promise.resolve());
  const isBusy = (control: string) => busy.includes(control);

  return {
    isBusy,
    make({ control, failure = 'Yapılamadı', send, show }) {
      if (isBusy(control)) return;
      const isCurrent = sessionGuard();
      setBusy((now) => [...now, control]);
      last.current = last.current.then(async () => {
        try {
          if (isCurrent()) {
            const answer = await send();
            if (isCurrent()) await show?.(answer);
          }
        } catch (error) {
          if (isCurrent()) toast.error(failure, errorMessage(error));
        }
        setBusy((now) => now.filter((one) => one !== control));
      });
    },
  };
}

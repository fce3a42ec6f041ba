import { create } from 'zustand';
import { errorMessage, getApi } from '@/api/apiFactory';
import type { Message } from '@/api/records/chat';
import { whenSignedOut } from '@/api/sessionStore';
import { useThreads } from '@/chat/engine/threads/threads';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/uiKit';

interface ViewOnce {
  /** Id of the message whose photo is being asked for. */
  opening: number | null;
  /** The one-time address of the photo on screen. */
  url: string | null;
}

/**
 * Not part of the message's row, which the list may remove or reuse while the photo is open. The photo could not be
 * opened again.
 */
export const useViewOnce = create<ViewOnce>()(() => ({ opening: null, url: null }));

export const closeViewOnce = (): void => useViewOnce.setState({ url: null });

whenSignedOut(() => useViewOnce.setState({ opening: null, url: null }));

export const canOpenOnce = ({ view_once, pending }: Message, mine: boolean): boolean =>
  !mine && !pending && view_once?.can_open === true && !view_once.opened;

export async function openOnce(message: Message): Promise<void> {
  const { conversation_id, id } = message;
  if (useViewOnce.getState().opening !== null) return;
  useViewOnce.setState({ opening: id });
  const isStillAsked = () => useViewOnce.getState().opening === id;
  try {
    const { url } = await getApi().openViewOnce(conversation_id, id);
    if (!isStillAsked()) return;
    haptic.light();
    useViewOnce.setState({ url });
    const { threads, upsert } = useThreads.getState();
    // The message may have changed while the request ran, by a reaction for instance.
    const newest = threads[conversation_id]?.messages.find((stored) => stored.id === id) ?? message;
    upsert(conversation_id, { ...newest, view_once: { opened: true, can_open: false } });
  } catch (error) {
    if (isStillAsked()) toast.error('Açılamadı', errorMessage(error));
  } finally {
    if (isStillAsked()) useViewOnce.setState({ opening: null });
  }
}

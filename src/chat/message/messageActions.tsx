/*
 * Builds the callbacks that message rows call for one conversation. What needs the screen, such as
 * replying or selecting, comes in through own; the rest goes to the thread store, the router or an
 * action sheet. Closing a poll and dealing with a failed message both ask first and act from the
 * sheet's options.
 */
import { router } from 'expo-router';
import type { Message } from '@/api/records/chat';
import { useThreads } from '@/chat/engine/threads/threads';
import type { MessageActions } from '@/chat/thread/threadTypes';
import { orToast } from '@/services/orToast';
import { toast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { Lock, RotateCw, Trash2 } from '@/ui/icons';
import { haptic } from '@/ui/uiKit';
import { reactTo } from './messageMenu';

/** Jumps to a message, or says that it cannot be found. */
export async function jumpToMessage(conversationId: number, messageId: number): Promise<void> {
  // A falsy answer from the store means the message was not reached, and the toast tells the user.
  if (await useThreads.getState().jumpTo(conversationId, messageId)) return;
  toast.info('Mesaj bulunamadı', 'Bu mesaj silinmiş ya da artık görünmüyor olabilir.');
}

interface Own {
  onReply(message: Message): void;
  onToggleSelect(message: Message): void;
  onShowVoters(message: Message): void;
  onLongPress(message: Message): void;
}

/** The callbacks of the message rows. Those that need only the store are implemented here. */
export function messageActions(conversationId: number, own: Own): MessageActions {
  // Read once, when the callbacks are built, and used for its methods, not for current data.
  const store = useThreads.getState();
  return {
    ...own,
    // Has to come after the spread, since it replaces own.onReply with one that gives a light
    // haptic first.
    onReply(message) {
      haptic.light();
      own.onReply(message);
    },
    onReact: (message, emoji) => void reactTo(conversationId, message, emoji),
    onRetry: (message) =>
      actionSheet.show({
        title: 'Gönderilemedi',
        message: message.failure,
        options: [
          {
            label: 'Yeniden dene',
            icon: RotateCw,
            onPress: () => void store.retry(conversationId, message),
          },
          {
            label: 'Sil',
            icon: Trash2,
            destructive: true,
            onPress: () => store.discard(conversationId, message),
          },
        ],
      }),
    onJumpTo: (messageId) => void jumpToMessage(conversationId, messageId),
    // Route parameters are strings, so the number is converted.
    onOpenProfile: (userId) => router.push({ pathname: '/kisi/[id]', params: { id: String(userId) } }),
    // An empty list arrives here as well, when a vote is withdrawn, and a failure then shows the
    // same title.
    onVote: (message, optionIds) => void orToast('Oy verilemedi', store.vote(conversationId, message, optionIds)),
    onClosePoll: (message) =>
      actionSheet.show({
        title: 'Anket kapatılsın mı?',
        message: 'Kapanan ankete oy verilemez; sonuçlar görünür kalır.',
        options: [
          {
            label: 'Anketi kapat',
            icon: Lock,
            destructive: true,
            onPress: () => void orToast('Kapatılamadı', store.closePoll(conversationId, message)),
          },
        ],
      }),
  };
}

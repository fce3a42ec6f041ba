import { router } from 'expo-router';
import type { Message } from '@/api/records/chat';
import { findConversation } from '@/chat/engine/conversations/conversationList';
import { previewText } from '@/chat/engine/messages/messageDelivery';
import type { ToastSpec } from '@/services/toastStore';

const STAY_MS = 8000;

/** The notice of a message that failed after its writer had left the conversation; a tap leads back to it. */
export function unsentToast(message: Message): ToastSpec {
  const id = message.conversation_id;
  const title = findConversation(id)?.title;
  const text = previewText(message);
  const open = () => router.push({ pathname: '/sohbet/[id]', params: { id: String(id) } });
  return {
    kind: 'error',
    title: 'Gönderilemedi',
    body: title ? `${title}: ${text}` : text,
    duration: STAY_MS,
    conversationId: id,
    onPress: open,
    action: { label: 'Aç', onPress: open },
  };
}

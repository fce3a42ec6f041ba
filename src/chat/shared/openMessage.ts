import { router } from 'expo-router';

/** Opens a conversation where one of its messages stands. */
export const openMessage = (conversationId: number, messageId: number): void =>
  router.push({ pathname: '/sohbet/[id]', params: { id: String(conversationId), mesaj: String(messageId) } });

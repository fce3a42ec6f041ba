import { router } from 'expo-router';

/** Opens a conversation at one of its messages. */
export const openMessage = (conversationId: number, messageId: number): void =>
  router.push({ pathname: '/sohbet/[id]', params: { id: String(conversationId), mesaj: String(messageId) } });

import { router } from 'expo-router';
import type { ChatConfig, ConversationSummary } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { isPlatformOwner, useSession } from '@/api/sessionStore';
import { CHAT_CONFIG_KEY } from '@/chat/engine/config/chatConfigQuery';
import { effectivePro } from '@/chat/engine/config/proDefaults';
import { showChatMenu, showMuteSheet } from '@/chat/engine/conversations/chatListActions';
import { findConversation } from '@/chat/engine/conversations/conversationList';

// These functions read what they need when called. They never change, so rows are not rendered again.

export const openConversation = ({ id, unread }: ConversationSummary): void =>
  router.push({ pathname: '/sohbet/[id]', params: { id: String(id), unread: String(unread) } });

/** For a conversation that may not be in the list yet. */
export const openConversationById = (id: number): void =>
  router.push({ pathname: '/sohbet/[id]', params: { id: String(id) } });

/** Reads the latest record: a row may hold an older one whose visible fields are the same. */
export function openConversationMenu(conversation: ConversationSummary): void {
  const pro = effectivePro(queryClient.getQueryData<ChatConfig>(CHAT_CONFIG_KEY)?.pro);
  showChatMenu(findConversation(conversation.id) ?? conversation, {
    pro: pro !== null,
    sounds: pro?.sounds ?? [],
    platform: isPlatformOwner(useSession.getState().me),
  });
}

/** Swipe actions exist only with the advanced tools, which allow a mute's duration. */
export const chooseMute = (conversation: ConversationSummary): void => showMuteSheet(conversation, true);

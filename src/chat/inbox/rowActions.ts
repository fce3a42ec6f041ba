import { router } from 'expo-router';
import type { ChatConfig, ConversationSummary } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { isPlatformOwner, useSession } from '@/api/sessionStore';
import { CHAT_CONFIG_KEY } from '@/chat/engine/config/chatConfigQuery';
import { effectivePro } from '@/chat/engine/config/proDefaults';
import { showChatMenu, showMuteSheet } from '@/chat/engine/conversations/chatListActions';
import { findConversation } from '@/chat/engine/conversations/conversationList';

// These look up what they need at the press. As functions that never change they cause no row to be drawn again.

export const openConversation = ({ id, unread }: ConversationSummary): void =>
  router.push({ pathname: '/sohbet/[id]', params: { id: String(id), unread: String(unread) } });

/** For a conversation that no list has told of yet. */
export const openConversationById = (id: number): void =>
  router.push({ pathname: '/sohbet/[id]', params: { id: String(id) } });

/** A row is not drawn again for what it does not show, so its record may lack what the menu tells. */
export function openConversationMenu(conversation: ConversationSummary): void {
  const pro = effectivePro(queryClient.getQueryData<ChatConfig>(CHAT_CONFIG_KEY)?.pro);
  showChatMenu(findConversation(conversation.id) ?? conversation, {
    pro: pro !== null,
    sounds: pro?.sounds ?? [],
    platform: isPlatformOwner(useSession.getState().me),
  });
}

/** Swipe actions exist only where mutes can be timed. */
export const chooseMute = (conversation: ConversationSummary): void => showMuteSheet(conversation, true);

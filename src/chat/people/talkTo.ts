import { type Href, router, useNavigation } from 'expo-router';
import { getApi } from '@/api/apiFactory';
import type { Person } from '@/api/records/people';
import { askToTalk } from '@/chat/engine/conversations/askToTalk';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';

const FIRST_MESSAGE = 'Merhaba! Mirelo üzerinden yazışabilir miyiz?';

const thread = (id: number): Href => ({ pathname: '/sohbet/[id]', params: { id: String(id) } });

/** Opens a conversation in place of the current screen. */
export const goOnToConversation = (id: number): void => router.replace(thread(id));

/**
 * Opens a conversation with a person or sends a request, depending on how they are connected. Returns the screen to
 * open; null when the other person has to accept first. Support can write to everybody.
 */
async function talkTo({ id, name, relation }: Person, bySupport = false): Promise<Href | null> {
  const { state, conversation_id, can_request } = relation;
  if ((state === 'connected' || state === 'support') && conversation_id) return thread(conversation_id);
  if (state === 'colleague') return thread(await getApi().openDirect(id));
  if (state === 'incoming') return '/istekler';
  if (state === 'none' && can_request) {
    const { conversation } = await askToTalk(id, FIRST_MESSAGE);
    haptic.success();
    if (conversation) return thread(conversation);
    toast.success('İstek gönderildi', `${name} kabul edince yazışabilirsiniz.`);
    return null;
  }
  return bySupport ? thread(await getApi().openSupport(id)) : null;
}

/** The same for a button, which then opens that screen. */
export function useTalk(person: Person, bySupport = false) {
  const navigation = useNavigation();
  return useChange({
    send: () => talkTo(person, bySupport),
    done(next) {
      if (next && navigation.isFocused()) router.replace(next);
    },
  });
}

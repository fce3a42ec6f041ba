import { type Href, router, useNavigation } from 'expo-router';
import { getApi } from '@/api/apiFactory';
import type { PeopleSearch, Person } from '@/api/records/people';
import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { sendOnce } from '@/services/sendOnce';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';

const FIRST_MESSAGE = 'Merhaba! Mirelo üzerinden yazışabilir miyiz?';

const thread = (id: number): Href => ({ pathname: '/sohbet/[id]', params: { id: String(id) } });

/** Opens a conversation in place of the current screen. */
export const goOnToConversation = (id: number): void => router.replace(thread(id));

/** Sends a request. When no answer arrives, the person's page says whether it is there. */
const askOnce = (userId: number): Promise<{ conversation: number | null }> =>
  sendOnce({
    key: `ask:${userId}`,
    before: () => null,
    async send() {
      const answer = await getApi().sendRequest(userId, FIRST_MESSAGE);
      return { conversation: answer.state === 'connected' ? answer.conversation_id : null };
    },
    async find() {
      const { relation } = await getApi().person(userId);
      if (relation.state === 'requested') return { conversation: null };
      return relation.state === 'connected' && relation.conversation_id
        ? { conversation: relation.conversation_id }
        : null;
    },
  });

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
    const { conversation } = await askOnce(id);
    haptic.success();
    if (conversation) return thread(conversation);
    toast.success('İstek gönderildi', `${name} kabul edince yazışabilirsiniz.`);
    await showRequested(id);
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

async function showRequested(userId: number): Promise<void> {
  queryClient.setQueriesData<PeopleSearch>({ queryKey: chatKeys.allPeople }, (found) => {
    const results = found?.results.map((person) =>
      person.id === userId
        ? { ...person, relation: { ...person.relation, state: 'requested' as const, can_request: false } }
        : person,
    );
    return found && { ...found, results: results ?? [] };
  });
  await Promise.all(
    [chatKeys.allPersons, chatKeys.requests].map((queryKey) => queryClient.invalidateQueries({ queryKey })),
  );
}

import { getApi } from '@/api/apiFactory';
import type { PeopleSearch, Person } from '@/api/records/people';
import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { sendOnce } from '@/services/sendOnce';

interface Asked {
  /** Their conversation, where there is one already; null until the other person has accepted. */
  conversation: number | null;
}

/** Sends a message request. When no answer arrives, the person's page says whether it is there. */
export async function askToTalk(userId: number, message: string): Promise<Asked> {
  const asked = await sendOnce<unknown, Asked>({
    key: `ask:${userId}`,
    async send() {
      const answer = await getApi().sendRequest(userId, message);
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
  if (asked.conversation === null) showRequested(userId);
  return asked;
}

/** At once, so that nobody is asked twice. */
function showRequested(userId: number): void {
  const requested = (person: Person): Person =>
    person.id === userId
      ? { ...person, relation: { ...person.relation, state: 'requested', can_request: false } }
      : person;
  queryClient.setQueriesData<PeopleSearch>(
    { queryKey: chatKeys.allPeople },
    (found) => found && { ...found, results: found.results.map(requested) },
  );
  queryClient.setQueriesData<Person>({ queryKey: chatKeys.allPersons }, (person) => person && requested(person));
  for (const queryKey of [chatKeys.allPersons, chatKeys.requests]) void queryClient.invalidateQueries({ queryKey });
}

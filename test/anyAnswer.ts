const RECORDS =
  'bot call campaign comment conversation event flow folder guest item link me message movement note page person place post profile report request room scheduled session space table template ticket watch z_report'.split(
    ' ',
  );
const LISTS = 'calls folders items people pins results sessions'.split(' ');

const named = (names: readonly string[], value: () => unknown) =>
  Object.fromEntries(names.map((name) => [name, value()]));

const smallest = () => ({ id: 1, key: 'k', code: 'k', url: '/k' });

/** An answer with the least that any operation asks of its own, for tests that look at the request. */
export function anyAnswer(operation?: string): Record<string, unknown> {
  const person = () => ({ ...smallest(), ...named(['author', 'host', 'profile', 'space', 'user'], smallest) });
  return {
    ...person(),
    ...named(RECORDS, person),
    ...named(LISTS, () => [person()]),
    ...named(['conversation_id', 'total', 'unread', 'unread_count'], () => 1),
    token: 't',
    state: 'connected',
    ...(operation === 'scheduledList' && { scheduled: [smallest()] }),
  };
}

/** The keys under which the chat's screens share their answers. The type of an id is part of its key. */
export const chatKeys = {
  conversation: (conversationId: number) => ['conversation', conversationId] as const,
  media: (conversationId: number, tab: string) => ['chat-media', conversationId, tab] as const,
  /** Every kind of media of a conversation. */
  allMedia: (conversationId: number) => ['chat-media', conversationId] as const,
  scheduled: (conversationId: number | null) => ['chat-scheduled', conversationId] as const,
  mentionable: (conversationId: number, text: string) => ['mentionable', conversationId, text] as const,
  cardSearch: (kind: string, text: string) => ['card-search', kind, text] as const,
  kio: (tenantId: number | null) => ['kio', tenantId] as const,
  profile: ['profile'] as const,
  requests: ['requests'] as const,
  watchLive: ['watch-live'] as const,
  team: ['team'] as const,
  people: (text: string) => ['people', text] as const,
  /** Every search for people. */
  allPeople: ['people'] as const,
  /** With the id as the route writes it. */
  person: (userId: string) => ['person', userId] as const,
  /** Every person's page. */
  allPersons: ['person'] as const,
  saved: ['chat-saved'] as const,
  search: (query: unknown) => ['msg-search', query] as const,
  /** Every search for messages. */
  allSearches: ['msg-search'] as const,
  mentions: ['chat-mentions'] as const,
  /** With the ids as the route writes them. */
  receipts: (conversationId: string, messageId: string) => ['receipts', conversationId, messageId] as const,
};

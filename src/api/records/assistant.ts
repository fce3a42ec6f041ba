/** The one-to-one chat between a business user and the assistant. */

import { asFlag, asText, id, line, list, type Read, record, text } from './core';

const kioAction = record({ url: text, label: line });
export type KioAction = Read<typeof kioAction>;

const kioMessage = record({
  /** Negative while the user's own message is being sent. */
  id,
  /** "user" for the user's own messages; any other value marks the assistant's. */
  sender: text,
  text,
  html: text,
  /** Links offered under an answer. */
  actions: list(kioAction),
  created_at: text,
});
export type KioMessage = Read<typeof kioMessage>;

export const kioChat = record({
  /** Oldest first. */
  messages: list(kioMessage),
  suggestions: list(asText),
  has_more: asFlag,
});
export type KioChat = Read<typeof kioChat>;

/** The stored own message and the assistant's reply, in order. */
export const kioReply = record({ messages: list(kioMessage) });
export type KioReply = Read<typeof kioReply>;

export interface AssistantOperations {
  kioMessages(before?: number): Promise<KioChat>;
  kioAsk(message: string): Promise<KioReply>;
  kioClear(): Promise<void>;
}

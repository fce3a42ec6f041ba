import type { KioAction, KioChat, KioMessage, KioReply } from '../records/assistant';
import { asFlag, asText, id, line, list, record, text } from './core';

const kioMessage = record<KioMessage>({
  id,
  sender: text,
  text,
  html: text,
  actions: list(record<KioAction>({ url: text, label: line })),
  created_at: text,
});

export const kioChat = record<KioChat>({
  messages: list(kioMessage),
  suggestions: list(asText),
  has_more: asFlag,
});

export const kioReply = record<KioReply>({ messages: list(kioMessage) });

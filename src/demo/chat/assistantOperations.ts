import type { AssistantOperations, KioMessage } from '@/api/records/assistant';
import { isoTime } from '../answering';
import type { MockApi } from '../MockApi';
import { KIO_SUGGESTIONS, mockKioReply } from './kioReplies';

/** What somebody typed may look like markup, and must not become any. */
const asHtml = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;');

export const assistantOperations = (mock: MockApi): AssistantOperations => {
  let log: KioMessage[] = [];
  let nextId = 1;

  const say = (sender: 'user' | 'kio', text: string, at: string): KioMessage => {
    const message = { id: nextId, sender, text, html: asHtml(text), actions: [], created_at: at };
    nextId += 1;
    log.push(message);
    return message;
  };

  return {
    kioMessages: () => mock.d({ messages: [...log], has_more: false, suggestions: KIO_SUGGESTIONS }),
    kioAsk: (text) =>
      mock.b(() => {
        const now = isoTime();
        return { messages: [say('user', text, now), say('kio', mockKioReply(text), now)] };
      }, 900),
    kioClear: () =>
      mock.b(() => {
        log = [];
      }),
  };
};

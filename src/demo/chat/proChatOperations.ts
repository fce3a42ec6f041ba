/*
 * Builds the extra chat operations of the demo back end as a table of thin wrappers that hold no
 * state of their own. Each wrapper takes the client's arguments, goes through the local `after`
 * helper with its own delay, and hands over to a method of the pro object or to a function from
 * `./messages`. The pro object is looked up anew for each call and prepared with `ensure()` before
 * any work is done on it.
 */
import type { ChatExtraOperations } from '@/api/records/chat';
import type { MockApi } from '../MockApi';
import type { MockPro } from './MockPro';
import { cardSearch, shareCard } from './messages/cards';
import { media, mentionable, mentions, searchMessages } from './messages/finding';
import { kioSummary, kioTranscribe, kioTranslate } from './messages/kio';
import { forward, pin, save, saved, unpin, unsave } from './messages/pinsAndSaved';
import { closePoll, createPoll, vote } from './messages/polls';
import { openViewOnce, receipts } from './messages/receipts';
import { cancelScheduled, schedule, scheduledList, updateScheduled } from './messages/scheduled';

export function proChatOperations(mock: MockApi): ChatExtraOperations {
  // Reads `mock.pro` inside the callback and not when the table is built, so these closures never
  // hold on to a pro object that has since been replaced. `ensure()` must stay ahead of `act`, as
  // the operations below rely on it having run. The result type follows from what `act` returns.
  const after = <T>(delay: number, act: (pro: MockPro) => T): Promise<T> =>
    mock.b(() => {
      const { pro } = mock;
      pro.ensure();
      return act(pro);
    }, delay);

  return {
    selfChat: () => after(200, (pro) => pro.selfChat()),
    prefs: (id, changes) => after(150, (pro) => pro.prefs(id, changes)),
    settings: (id, changes) => after(250, (pro) => pro.settings(id, changes)),
    setMemberRole: (id, userId, role) => after(250, (pro) => pro.setMemberRole(id, userId, role)),
    folders: () => after(150, (pro) => pro.folders()),
    createFolder: (input) => after(250, (pro) => pro.createFolder(input)),
    updateFolder: (folderId, changes) => after(250, (pro) => pro.updateFolder(folderId, changes)),
    deleteFolder: (folderId) => after(200, (pro) => pro.deleteFolder(folderId)),
    linkPreview: (url) => after(300, (pro) => pro.linkFor(url)),
    dropLinkPreview: (id, messageId) => after(150, (pro) => pro.dropLink(id, messageId)),

    mentionable: (id, text) => after(120, (pro) => mentionable(pro, id, text)),
    // Passed bare, so it receives the pro object as its one argument; `saved` below is handed over
    // in the same way.
    mentions: () => after(250, mentions),
    media: (id, type) => after(250, (pro) => media(pro, id, type)),
    searchMessages: (query) => after(300, (pro) => searchMessages(pro, query)),

    pins: (id) => after(150, (pro) => pro.pins(id)),
    pin: (id, messageId) => after(200, (pro) => pin(pro, id, messageId)),
    unpin: (id, messageId) => after(200, (pro) => unpin(pro, id, messageId)),
    saved: () => after(250, saved),
    save: (id, messageId) => after(150, (pro) => save(pro, id, messageId)),
    unsave: (messageId) => after(150, (pro) => unsave(pro, messageId)),
    forward: (input) => after(450, (pro) => forward(pro, input)),

    createPoll: (id, input) => after(400, (pro) => createPoll(pro, id, input)),
    vote: (id, pollId, optionIds) => after(250, (pro) => vote(pro, id, pollId, optionIds)),
    closePoll: (id, pollId) => after(250, (pro) => closePoll(pro, id, pollId)),

    receipts: (id, messageId) => after(250, (pro) => receipts(pro, id, messageId)),
    openViewOnce: (id, messageId) => after(300, (pro) => openViewOnce(pro, id, messageId)),

    schedule: (id, input) => after(300, (pro) => schedule(pro, id, input)),
    scheduledList: (id) => after(200, (pro) => scheduledList(pro, id)),
    updateScheduled: (scheduledId, changes) => after(250, (pro) => updateScheduled(pro, scheduledId, changes)),
    cancelScheduled: (scheduledId) => after(200, (pro) => cancelScheduled(pro, scheduledId)),

    // Both card operations ignore the pro object and take the whole `mock`, yet still go through
    // `after`, so `ensure()` has run first.
    cardSearch: (kind, text) => after(250, () => cardSearch(mock, kind, text)),
    shareCard: (id, input) => after(400, () => shareCard(mock, id, input)),

    // The longest delays in the table: 1100 to 1500, against at most 450 for the other operations.
    kioSummary: (id, scope) => after(1400, (pro) => kioSummary(pro, id, scope)),
    kioTranslate: (id, messageId, lang) => after(1100, (pro) => kioTranslate(pro, id, messageId, lang)),
    kioTranscribe: (id, messageId) => after(1500, (pro) => kioTranscribe(pro, id, messageId)),
  };
}

/*
 * Gives a personal account a poll pinned in group 8 and pins conversation 7 itself. `seedPersonal`
 * leaves out whichever chat is absent, so it also runs on an account without conversations. The
 * poll goes into the message map before it is pinned and the preview refreshed, because both of
 * those calls receive nothing but ids.
 */
import { minutesAgo } from '../../answering';
import { CONTACT, OTHER_OWNER } from '../../personas';
import { msg } from '../chatBuilders';
import type { MockPro } from '../MockPro';

const owner = { id: OTHER_OWNER.id, name: OTHER_OWNER.name };
const contact = { id: CONTACT.id, name: CONTACT.name };

/** A poll and a pinned conversation. A new account has no conversations to put them in. */
export function seedPersonal(pro: MockPro): void {
  const { s } = pro;
  const club = s.convs.find(({ id }) => id === 8);
  if (club && s.messages.has(club.id)) {
    // `multiple` lets one person choose several options: there are 2 + 1 + 0 = 3 votes but only 2
    // voters, as the owner voted twice. `pinned` is set here to match the entry in `pinsBy` below.
    const poll = msg(802, club.id, contact.id, contact.name, null, 240, {
      type: 'poll',
      pinned: true,
      poll: {
        id: 81,
        question: 'Bu ayın kitabı hangisi olsun?',
        multiple: true,
        anonymous: false,
        closed: false,
        closed_at: null,
        can_close: false,
        can_vote: true,
        total_voters: 2,
        my_votes: [],
        options: [
          { id: 811, text: 'Kürk Mantolu Madonna', votes: 2, me: false, voters: [contact, owner] },
          { id: 812, text: 'Saatleri Ayarlama Enstitüsü', votes: 1, me: false, voters: [owner] },
          { id: 813, text: 'Tutunamayanlar', votes: 0, me: false, voters: [] },
        ],
      },
    });
    s.messages.set(club.id, [...s.messagesOf(club.id), poll]);
    pro.pinsBy.set(club.id, [pro.pinFor(club.id, poll.id)!]);
    pro.refreshPreview(club.id);
  }
  const withContact = s.convs.find(({ id }) => id === 7);
  if (withContact) Object.assign(withContact, { pinned: true, pinned_at: minutesAgo(30) });
}

/*
 * Builds the starting world of a personal account around the name and username that are passed in:
 * four conversations, their messages, one incoming request and no notifications. The own member is
 * made on each call because it carries that name, while the contact and the shared members are
 * made once as modules load. Chats 1 and 6 come from shared builders and keep the ids they have in
 * the business world; `seedPersonal` looks up 7 and 8.
 */
import { minutesAgo } from '../../answering';
import { demoBadges, MOCK_ME_ID, mockMember } from '../../people/demoPeople';
import { CONTACT, OTHER_OWNER, SUPPORT_AGENT, TRAVELLER } from '../../personas';
import { type ChatWorld, conv, msg, systemLine } from '../chatBuilders';
import { otherOwner, otherOwnerChat, supportAgent, supportChat } from './sharedChats';

const contact = mockMember(CONTACT.id, CONTACT.name, CONTACT.name, '', [demoBadges.early], {
  handle: CONTACT.handle,
});

export function personalWorld(name: string, username: string): ChatWorld {
  // Whatever name is given, the id stays `MOCK_ME_ID`, so code that tells own messages and members
  // apart by id works in both worlds.
  const me = mockMember(MOCK_ME_ID, name, `@${username}`, '');
  const fromOwner = (id: number, conversation: number, text: string, minutes: number) =>
    msg(id, conversation, OTHER_OWNER.id, OTHER_OWNER.name, text, minutes);

  // Group 8 gets a copy of `me` with `owner: true`; setting the flag on `me` itself would make it
  // show in the other chats too. The greeting uses the name up to its first whitespace, so "A B"
  // gives "A" and a single word is used whole. Message ids follow the conversation's hundreds, and
  // the poll of `seedPersonal` takes 802, right after 801.
  return {
    convs: [
      supportChat([supportAgent, me]),
      conv(
        {
          id: 7,
          kind: 'direct_x',
          title: CONTACT.name,
          subtitle: 'Kişisel hesap',
          peer_id: CONTACT.id,
          handle: CONTACT.handle,
          unread: 1,
        },
        [contact, me],
        { peer_read: 0, badges: [demoBadges.early] },
      ),
      otherOwnerChat([otherOwner, me]),
      conv(
        { id: 8, kind: 'group_x', title: 'Kitap kulübü', subtitle: '3 üye', owner: true },
        [{ ...me, owner: true }, contact, otherOwner],
        { is_owner: true },
      ),
    ],
    messages: [
      msg(
        100,
        1,
        SUPPORT_AGENT.id,
        SUPPORT_AGENT.name,
        `Merhaba ${name.split(/\s+/)[0]}, Mirelo'ya hoş geldin! Bir sorun olursa buradan yazabilirsin.`,
        180,
        { user_mirelo: true },
      ),
      msg(700, 7, CONTACT.id, CONTACT.name, 'Son bölüme geldim, sürprizini bozmuyorum 🙈 Sen neredesin?', 12),
      fromOwner(600, 6, 'Cumartesi fırında ekşi maya atölyesi var, sana da yer ayırdım 🍞', 1800),
      msg(601, 6, MOCK_ME_ID, name, 'Harika, kesin geliyorum! Ne getireyim?', 1740),
      systemLine(800, 8, `${name} grubu oluşturdu`, 2880),
      fromOwner(801, 8, 'Bu ayki buluşma bizim fırında. Çay ve simit benden, kitabı siz seçin 📚', 300),
    ],
    requests: {
      incoming: [
        {
          id: 2,
          message: 'Merhaba! Kitap kulübüne katılmak ister misin?',
          created_at: minutesAgo(25),
          status: 'pending',
          user: {
            id: TRAVELLER.id,
            name: TRAVELLER.name,
            handle: TRAVELLER.handle,
            avatar: null,
            bio: 'Fotoğraf · seyahat',
            business: null,
            same_tenant: false,
            role: null,
            branch: null,
            badges: [],
          },
        },
      ],
      outgoing: [],
    },
    notifications: [],
  };
}

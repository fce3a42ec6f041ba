/*
 * Builds the starting world of the business account: conversations with their members, their
 * messages, one incoming contact request and a few notifications. `businessWorld` puts it together
 * from builder functions that run on each call, so ages count from that moment, while the members
 * and the voice levels are made once as the module loads. Messages belong to a conversation only
 * through its id, 1 to 6. `seedBusiness` looks up several of these ids, so they cannot be
 * renumbered here alone.
 */
import { minutesAgo } from '../../answering';
import { demoBadges, MOCK_ME_ID, MOCK_ME_MEMBER, mockMember } from '../../people/demoPeople';
import {
  CASHIER,
  CHEF,
  FIRST_BRANCH,
  OTHER_OWNER,
  OWNER,
  SECOND_BRANCH,
  SUPPLIER,
  SUPPORT_AGENT,
  WAITER,
} from '../../personas';
import { type ChatWorld, conv, msg, systemLine } from '../chatBuilders';
import { otherOwner, otherOwnerChat, supportAgent, supportChat } from './sharedChats';

/**
 * Used by the attachment of message 303 and by the quote in reply 305, so the quoted name stays
 * equal to that of the file.
 */
const INVOICE = 'Fatura-2026-0417.pdf';
/**
 * Points into conversation 3 because both messages that use it, 303 and 304, belong there. The
 * attachment's id is appended, so id and path must change together.
 */
const FILES = '/api/mobile/v1/chat/conversations/3/attachments';

const chef = mockMember(CHEF.id, CHEF.name, 'Mutfak', FIRST_BRANCH.name, [
  demoBadges.moderator,
  demoBadges.helper,
  demoBadges.seller,
]);
const cashier = mockMember(CASHIER.id, CASHIER.name, 'Kasiyer', FIRST_BRANCH.name);
const waiter = mockMember(WAITER.id, WAITER.name, 'Garson', SECOND_BRANCH.name);

/**
 * Makes 48 bars between 26 and 255. Sine and cosine run at different speeds, which makes the
 * heights uneven, and the absolute value keeps them positive. The floor of 0.1 keeps a bar visible
 * where the product is near zero: i = 0 gives 0, raised to 0.1, so 25.5 rounds to 26, while i = 1
 * gives about 0.51 and so 130.
 */
const voiceLevels = Array.from({ length: 48 }, (_, i) =>
  Math.round(255 * Math.max(0.1, Math.abs(Math.sin(0.55 * i) * Math.cos(0.21 * i)))),
);

/**
 * Unread counts and read marks are typed in and must fit the messages in `talk`. In conversation 3
 * the chef has read up to 305, the last own message, and the two unread ones are 306 and 307.
 * Ownership of group 5 is stated twice, as `owner` on the row and `is_owner` in the detail.
 */
const conversations = () => [
  supportChat([supportAgent, MOCK_ME_MEMBER], { unread: 1 }),
  conv({ id: 2, kind: 'announce', title: 'Duyurular', subtitle: 'Tüm ekip · yalnızca yöneticiler yazar' }, [
    MOCK_ME_MEMBER,
  ]),
  conv(
    {
      id: 3,
      kind: 'direct',
      title: CHEF.name,
      subtitle: `Mutfak · ${FIRST_BRANCH.name}`,
      peer_id: CHEF.id,
      handle: CHEF.handle,
      unread: 2,
    },
    [chef, MOCK_ME_MEMBER],
    { peer_read: 305, badges: chef.badges },
  ),
  conv({ id: 4, kind: 'branch', title: `${FIRST_BRANCH.name} Şubesi`, subtitle: '9 üye', unread: 2 }, [
    MOCK_ME_MEMBER,
    chef,
    cashier,
  ]),
  conv(
    { id: 5, kind: 'group', title: 'Hafta sonu planı', subtitle: '4 üye', owner: true },
    [MOCK_ME_MEMBER, cashier, waiter],
    { is_owner: true },
  ),
  otherOwnerChat([otherOwner, MOCK_ME_MEMBER], { muted: true }),
];

/** One day of the café: the ids are those that replies, pins and saved messages name. */
function talk() {
  // Support writes only in conversation 1, so this helper fixes the conversation as well as the
  // sender; the two helpers below take it as an argument. `more` is spread last and can override
  // the flag.
  const support = (id: number, text: string, minutes: number, more = {}) =>
    msg(id, 1, SUPPORT_AGENT.id, SUPPORT_AGENT.name, text, minutes, { user_mirelo: true, ...more });
  const me = (id: number, conversation: number, text: string, minutes: number, more = {}) =>
    msg(id, conversation, MOCK_ME_ID, OWNER.name, text, minutes, more);
  // `text` may be null because messages 303 and 304 carry an attachment in place of a body.
  const fromChef = (id: number, conversation: number, text: string | null, minutes: number, more = {}) =>
    msg(id, conversation, CHEF.id, CHEF.name, text, minutes, more);

  // The hundreds of a message id give its conversation, so 300 to 307 belong to conversation 3,
  // and ages fall as the ids rise. `seedBusiness` carries on directly at 308, 403 and 502, which
  // leaves no free id in between for another message in those three chats. A sticker keeps its key
  // in the text, as in 102 and 307.
  return [
    support(
      100,
      `Merhaba ${OWNER.firstName}, Mirelo’nun yeni mobil uygulamasına hoş geldiniz! Kasa, stok ve ekip artık cebinizde. Takıldığınız yerde buradayız.`,
      1560,
    ),
    me(101, 1, 'Çok teşekkürler, ekipçe hemen kurduk 🙏', 1500),
    support(102, 'merhaba', 30, { type: 'sticker' }),

    me(200, 2, 'Arkadaşlar, perşembe 08.30’da kısa bir ekip toplantımız var. Kahvaltı benden 🥐', 1800),

    fromChef(300, 3, 'Günaydın! Bugün somon az geldi.', 1560),
    me(301, 3, `Günaydın ${CHEF.firstName}, tedarikçiyi şimdi arıyorum. Öğlene kadar menüden düşelim.`, 1554, {
      reactions: [{ e: '👍', n: 1, me: false }],
    }),
    systemLine(302, 3, 'Sesli arama', 180, { call: { kind: 'audio', status: 'ended', outgoing: true } }),
    fromChef(303, 3, null, 50, {
      type: 'file',
      attachment: {
        id: 9,
        kind: 'file',
        url: `${FILES}/9`,
        thumb: null,
        mime: 'application/pdf',
        size: 183_442,
        name: INVOICE,
        width: null,
        height: null,
        duration_ms: null,
      },
    }),
    fromChef(304, 3, null, 44, {
      type: 'voice',
      attachment: {
        id: 10,
        kind: 'voice',
        url: `${FILES}/10`,
        thumb: null,
        mime: 'audio/mp4',
        size: 48_000,
        name: null,
        width: null,
        height: null,
        duration_ms: 14_000,
        waveform: voiceLevels,
      },
    }),
    me(305, 3, 'Faturayı gördüm, eline sağlık. Yeni menüyü akşam 6’da konuşalım mı?', 20, {
      reply: { id: 303, user_id: CHEF.id, user_name: CHEF.name, body: `📄 ${INVOICE}`, type: 'file', deleted: false },
    }),
    fromChef(306, 3, 'Olur, 6’da oradayım 👍', 4),
    fromChef(307, 3, 'tamam', 3, { type: 'sticker' }),

    systemLine(400, 4, 'Kritik stok: Somon 2 kg kaldı', 90, {
      auto: { icon: 'box', url: '/stok', label: 'Stoğu aç' },
    }),
    msg(401, 4, CASHIER.id, CASHIER.name, 'Günaydın! Kasa açıldı, açılış nakdi 500,00 ₺ ☕', 70),
    fromChef(402, 4, 'Mutfak hazır, ilk poğaçalar fırından çıktı 🥐', 8),

    systemLine(500, 5, `${OWNER.name} grubu oluşturdu`, 2880),
    msg(501, 5, WAITER.id, WAITER.name, 'Pazar öğlen sahilde piknik yapalım mı? Termosla kahve benden.', 2820),

    msg(
      600,
      6,
      OTHER_OWNER.id,
      OTHER_OWNER.name,
      'Önerdiğin çekirdek harika çıktı, çok teşekkürler! Sabah simitleri benden.',
      4320,
    ),
  ];
}

/**
 * A function and not a constant, so that the ages count from each call. The entries run from
 * newest to oldest, 12 minutes to 20 hours, and the first two are unread. `url` is null where a
 * notification leads to no page, and `branch_id` is null where it names no branch.
 */
const notifications = () => [
  {
    id: 1,
    title: 'Kritik stok: Somon',
    message: `${FIRST_BRANCH.name} şubesinde somon 2 kg kaldı, kritik seviye 5 kg.`,
    type: 'stock',
    url: '/stok',
    is_read: false,
    branch_id: FIRST_BRANCH.id,
    created_at: minutesAgo(12),
  },
  {
    id: 2,
    title: 'Yeni malzeme talebi',
    message: `${SECOND_BRANCH.name} şubesi 6 kalem malzeme istedi.`,
    type: 'material_request',
    url: '/malzeme-talepleri/5',
    is_read: false,
    branch_id: SECOND_BRANCH.id,
    created_at: minutesAgo(55),
  },
  {
    id: 3,
    title: 'Gün sonu raporu hazır',
    message: 'Dünkü Z raporu oluşturuldu: 11.020,00 ₺',
    type: 'info',
    url: null,
    is_read: true,
    branch_id: null,
    created_at: minutesAgo(14 * 60),
  },
  {
    id: 4,
    title: 'Garson çağrısı',
    message: 'Masa 7 garson çağırıyor.',
    type: 'waiter_call',
    url: null,
    is_read: true,
    branch_id: FIRST_BRANCH.id,
    created_at: minutesAgo(20 * 60),
  },
];

/**
 * Each call builds new lists, so a world that was changed in use can be replaced by a fresh one.
 * The person behind the request is from outside the business: `same_tenant` is false, and `role`
 * and `branch` are therefore null.
 */
export const businessWorld = (): ChatWorld => ({
  convs: conversations(),
  messages: talk(),
  requests: {
    incoming: [
      {
        id: 1,
        message: 'Merhaba, tedarik konusunda görüşebilir miyiz?',
        created_at: minutesAgo(40),
        status: 'pending',
        user: {
          id: SUPPLIER.id,
          name: SUPPLIER.name,
          handle: SUPPLIER.handle,
          avatar: null,
          bio: 'Kahve tedarikçisi',
          business: SUPPLIER.business,
          same_tenant: false,
          role: null,
          branch: null,
          badges: [demoBadges.early],
        },
      },
    ],
    outgoing: [],
  },
  notifications: notifications(),
});

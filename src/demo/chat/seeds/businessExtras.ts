/*
 * Adds the richer examples to the business world: a link preview, a view-once picture, a poll,
 * cards, mentions, expiring messages, folders, and saved and scheduled messages. `seedBusiness`
 * expects a state that already holds conversations 3 to 6 with their first messages; it appends
 * what the builder functions return and then adjusts rows, details and lists. Messages have to be
 * added before they are pinned or marked as saved, because both look them up by id. The ids are
 * written by hand and refer to one another, so changing one means following it through pins, saved
 * entries and counts.
 */
import type { Message } from '@/api/records/chat';
import { plainWords } from '../../accounts/demoTenants';
import { isoTime, minutesAgo } from '../../answering';
import { showcase, storeRoom, terracePlan } from '../../demoDrawings';
import { demoImage, imageAtt } from '../../demoPictures';
import { MOCK_ME_ID, mockMember } from '../../people/demoPeople';
import { CASHIER, CHEF, FIRST_BRANCH, MANAGER, OWNER, PRODUCT_DOMAIN, SECOND_BRANCH, WAITER } from '../../personas';
import { minutesAhead, msg, systemLine } from '../chatBuilders';
import { cardOf } from '../demoCards';
import type { MockPro } from '../MockPro';

const ARTICLE = `https://${PRODUCT_DOMAIN}/blog/stok-yonetimi`;
const WEEK_SECONDS = 604_800;

type Person = { id: number; name: string };

/**
 * The members' `handle` and the `@` text of message 407 both come from here, so a mention matches
 * the member it names.
 */
const handleOf = ({ name }: Person) => plainWords(name, '.');
const voter = ({ id, name }: Person) => ({ id, name });

/**
 * `minutes` counts back from now, so the lists below run from larger to smaller values, oldest
 * message first.
 */
const from = (
  person: Person,
  id: number,
  conversation: number,
  body: string | null,
  minutes: number,
  more: Partial<Message> = {},
) => msg(id, conversation, person.id, person.name, body, minutes, more);

const me: Person = { id: MOCK_ME_ID, name: OWNER.name };

/**
 * Works in local time. `setDate` rolls over the end of a month, so 31 January leads to 1 February,
 * and `setHours` returns the milliseconds that `isoTime` takes.
 */
const tomorrowAtNine = (): string => {
  const time = new Date();
  time.setDate(time.getDate() + 1);
  return isoTime(time.setHours(9, 0, 0, 0));
};

const chefNews = (): Message[] => [
  from(CHEF, 308, 3, `Haftalık *tedarik listesi* hazır, buradan bakabilirsin: ${ARTICLE}`, 2.4, {
    link: {
      url: ARTICLE,
      site: PRODUCT_DOMAIN,
      title: 'Stok yönetiminde 7 altın kural',
      description: 'Kritik seviyeler, otomatik uyarılar ve şubeler arası transferle israfı azaltın.',
      image: demoImage('#4f1dd8', '#d946ef', PRODUCT_DOMAIN, storeRoom),
      status: 'ready',
    },
  }),
  from(CHEF, 309, 3, null, 1.8, { type: 'image', view_once: { opened: false, can_open: true } }),
  from(me, 310, 3, 'Süper! Haftanın tatlısı ||limonlu cheesecake|| olsun 🤫 Kasada `TATLI10` koduyla deneriz.', 1.1, {
    delivery: 'delivered',
    edited: true,
    edited_at: minutesAgo(0.8),
    editable_until: minutesAhead(2820),
    can_delete: true,
  }),
];

/**
 * The poll's counts are kept in step by hand: each option's `votes` equals the length of its
 * `voters`, and since `multiple` is false they add up to `total_voters`, 2 + 1 + 0 = 3.
 * `seedBusiness` later marks message 404 as pinned and 405 as saved.
 */
const branchNews = (): Message[] => [
  from(CASHIER, 403, 4, null, 30, {
    type: 'image',
    attachment: imageAtt(9403, demoImage('#0ea5e9', '#7c4dff', `Vitrin · ${FIRST_BRANCH.name}`, showcase)),
  }),
  from(CHEF, 404, 4, null, 26, {
    type: 'poll',
    poll: {
      id: 61,
      question: 'Cumartesi kim erken gelebilir?',
      multiple: false,
      anonymous: false,
      closed: false,
      closed_at: null,
      can_close: false,
      can_vote: true,
      total_voters: 3,
      my_votes: [],
      options: [
        { id: 611, text: 'Ben 08:00’de oradayım', votes: 2, me: false, voters: [voter(CHEF), voter(WAITER)] },
        { id: 612, text: '09:30 gibi', votes: 1, me: false, voters: [voter(CASHIER)] },
        { id: 613, text: 'Gelemiyorum', votes: 0, me: false, voters: [] },
      ],
    },
  }),
  from(CASHIER, 405, 4, 'Onaylarsanız yarın sevk ederiz.', 18, {
    type: 'card',
    card: cardOf('material_request', 51),
  }),
  from(CHEF, 406, 4, null, 12, { type: 'card', card: cardOf('stock', 7) }),
  from(CASHIER, 407, 4, `@${handleOf(me)} gün sonu raporunu *bugün* paylaşabilir misin? _Teşekkürler!_`, 6, {
    mentions: [{ id: MOCK_ME_ID, username: handleOf(me), name: OWNER.name }],
    mentions_me: true,
  }),
  from(WAITER, 408, 4, null, 5, {
    type: 'image',
    attachment: imageAtt(9408, demoImage('#10b981', '#0ea5e9', 'Teras düzeni', terracePlan)),
  }),
];

/**
 * Message 503 expires one week after it was sent: 7 days are 10,080 minutes, less the 60 that have
 * already passed, which leaves 10,020.
 */
const weekendNews = (): Message[] => [
  systemLine(502, 5, `${OWNER.name} kaybolan mesajları açtı: 7 gün`, 120),
  from(CASHIER, 503, 5, 'Pazar öğlen ben de gelirim 🙌', 60, { expires_at: minutesAhead(10_020) }),
];

/** One example of nearly everything that the business's chats can hold. */
export function seedBusiness(pro: MockPro): void {
  const { s } = pro;
  // Puts a new array in the map instead of pushing into the old one. Ids already present are not
  // checked, so a second run on the same state would append the same messages again.
  const add = (conversationId: number, news: readonly Message[]) =>
    s.messages.set(conversationId, [...s.messagesOf(conversationId), ...news]);
  // A pin is held twice, in the list of `pinsBy` and as a flag on the message, and both must
  // agree. An id for which `pinFor` gives nothing drops out of the list through `?? []`. Call
  // `add` first: 404 exists only once `branchNews` is in.
  const pin = (conversationId: number, ids: readonly number[]) => {
    pro.pinsBy.set(
      conversationId,
      ids.flatMap((id) => pro.pinFor(conversationId, id) ?? []),
    );
    for (const id of ids) s.findMessage(conversationId, id).pinned = true;
  };

  const colleagues = [me, CHEF, CASHIER, WAITER, MANAGER];
  // Visits a person once for each conversation they belong to, and setting the same handle again
  // changes nothing. Members outside the five colleagues, such as the support agent, keep what
  // they had.
  for (const member of s.convs.flatMap(({ detail }) => detail.members)) {
    const colleague = colleagues.find(({ id }) => id === member.id);
    if (colleague) member.handle = handleOf(colleague);
  }

  // Four ids fill four names, but the type checker sees an array of unknown length, hence the `!`
  // wherever these names are used.
  const [withChef, branch, weekend, archived] = [3, 4, 5, 6].map((id) => s.find(id));

  // Runs before `chefNews` is added, so the older own messages become read while the new message
  // 310 stays at `delivered`, in line with `peer_delivered` below.
  for (const message of s.messagesOf(3)) if (message.user_id === MOCK_ME_ID) message.delivery = 'read';
  add(3, chefNews());
  pin(3, [303]);
  pro.refreshPreview(3);
  Object.assign(withChef!, { pinned: true, pinned_at: minutesAgo(1440), unread: 3 });
  withChef!.detail.peer_delivered = 310;

  const { members } = branch!.detail;
  // The waiter's absence decides for both people: the manager is added along with the waiter and
  // is not looked for separately.
  if (!members.some(({ id }) => id === WAITER.id)) {
    members.push(
      mockMember(WAITER.id, WAITER.name, 'Garson', FIRST_BRANCH.name, [], { handle: handleOf(WAITER) }),
      mockMember(MANAGER.id, MANAGER.name, 'Yönetici', SECOND_BRANCH.name, [], { handle: handleOf(MANAGER) }),
    );
  }
  add(4, branchNews());
  pin(4, [404, 401]);
  pro.refreshPreview(4);
  Object.assign(branch!, { unread: 4, unread_mentions: 1 });
  branch!.detail.can_mention_all = true;

  add(5, weekendNews());
  pro.refreshPreview(5);
  Object.assign(weekend!, {
    disappear_seconds: WEEK_SECONDS,
    muted: true,
    muted_until: minutesAhead(480),
    marked_unread: true,
  });
  weekend!.detail.disappear_seconds = WEEK_SECONDS;

  archived!.user_archived = true;

  // Shows the two ways to fill a folder: the first names its conversations by id, the second names
  // none and includes whole kinds instead.
  pro.folderList = [
    { id: 1, name: FIRST_BRANCH.name, position: 0, conversation_ids: [3, 4], include: [] },
    { id: 2, name: 'Ekip', position: 1, conversation_ids: [], include: ['groups', 'channels'] },
  ];
  pro.savedList = [
    { conversation_id: 3, message_id: 303, saved_at: minutesAgo(50) },
    { conversation_id: 4, message_id: 405, saved_at: minutesAgo(15) },
  ];
  // Saved messages, like pins, are recorded both in a list and on the message. Looping over the
  // list just assigned keeps the two in step.
  for (const { conversation_id, message_id } of pro.savedList) s.findMessage(conversation_id, message_id).saved = true;
  pro.sched = [
    {
      id: pro.nextSched,
      conversation_id: 3,
      body: 'Günaydın! Tedarikçi siparişini 10:00’a kadar geçmeyi unutma 🙏',
      send_at: tomorrowAtNine(),
      silent: false,
      status: 'pending',
      error: null,
      message_id: null,
    },
  ];
  // The id was used by the entry above, so the counter moves on before another message is
  // scheduled.
  pro.nextSched += 1;
  // Lifts the counter clear of the handwritten message ids, which end at 600 in this world, and
  // never lowers one that is already higher.
  s.nextId = Math.max(s.nextId, 1000);
}

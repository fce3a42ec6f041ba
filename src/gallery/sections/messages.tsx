/*
 * Shows one invented conversation that covers the kinds and states a message can have, and lets it
 * be worked on without a server. day() builds the messages once, component state holds them, and
 * buildItems turns them into the rows that MessageItem draws. The actions handed to each row
 * either edit that state or report themselves in the specimen's heading. Ids and times come from
 * two counters shared by the builders, so the order in which messages are built is the order of
 * the talk.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Attachment, ChatPoll, Message } from '@/api/records/chat';
import { buildItems } from '@/chat/engine/messages/chatListItems';
import { deliveryOf } from '@/chat/engine/messages/messageDelivery';
import { applyVote } from '@/chat/engine/messages/pollRules';
import { MessageItem } from '@/chat/message/MessageItem';
import { PollVoters } from '@/chat/message/PollView';
import { ViewOnceHost } from '@/chat/message/ViewOnceViewer';
import type { MessageActions } from '@/chat/thread/threadTypes';
import { showcase } from '@/demo/demoDrawings';
import { demoImage } from '@/demo/demoPictures';
import { useAccent } from '@/ui/accent';
import { RewardBurst } from '@/ui/rewards/RewardBurst';
import { type } from '@/ui/theme';
import { Chip } from '@/ui/uiKit';
import { Frame, Specimen } from '../parts';

export const title = 'Mesajlar';

/**
 * The viewer's own id: it decides which messages count as mine in buildItems and whose vote
 * applyVote records.
 */
const ME = 1;
/**
 * Each user id used below needs an entry, since the lookups assert that a name is found.
 */
const PEOPLE: Record<number, string> = { 1: 'Deniz', 2: 'Ayşe Yılmaz', 3: 'Ömer Faruk Şahin', 4: 'Mirelo Destek' };

/**
 * Parsed as local time because the string has no zone. The first message adds its minute before
 * reading the clock, so it is stamped 08:13.
 */
let clock = new Date('2026-03-09T08:12:00').getTime();
/**
 * Like clock, this lives at module level and is not reset, so another run of day() goes on with
 * higher ids and later times.
 */
let lastId = 0;

/** Within five minutes of the message before, unless more is said. */
function msg(user_id: number, body: string | null, more: Partial<Message> = {}, minutes = 1): Message {
  clock += minutes * 60_000;
  lastId += 1;
  // more is spread last and can replace anything above it, the id included: the message still on
  // its way uses that to carry -1.
  return {
    id: lastId,
    conversation_id: 7,
    user_id,
    user_name: PEOPLE[user_id]!,
    user_avatar: null,
    user_mirelo: user_id === 4,
    type: 'text',
    body,
    deleted: false,
    edited: false,
    reply: null,
    attachment: null,
    reactions: [],
    created_at: new Date(clock).toISOString(),
    editable_until: null,
    can_delete: true,
    auto: null,
    call: null,
    ...more,
  };
}

/**
 * Only the file kind gets a name and only voice a duration, 14 seconds by default; the rest have
 * null there. more can replace either, as the 48 second voice message does.
 */
function file(kind: Attachment['kind'], more: Partial<Attachment> = {}): Attachment {
  // Arguments are evaluated before msg() runs, so lastId is still that of the message before: the
  // photo with id 6 gets attachment 1005. The offset of 1000 keeps these ids apart from message
  // ids.
  return {
    id: lastId + 1000,
    kind,
    url: 'https://localhost:1/dosya',
    thumb: null,
    mime: kind === 'file' ? 'application/pdf' : 'image/svg+xml',
    size: 384_512,
    name: kind === 'file' ? 'Mart ayı tedarikçi fiyat listesi – güncellenmiş.pdf' : null,
    width: 800,
    height: 600,
    duration_ms: kind === 'voice' ? 14_000 : null,
    ...more,
  };
}

/**
 * Resolved against the page's address at the time of the call. As a function it leaves window
 * alone while the module loads.
 */
const picture = () => new URL('/icon.png', window.location.href).href;
const showcasePhoto = demoImage('#b45309', '#7c2d12', 'Vitrin', showcase);

/**
 * Meant to be passed as the more of msg(). The first argument changes message fields, the second
 * the attachment, so a tall upload is photo({ pending: 'sending' }, { width: 600, height: 1400 }).
 */
function photo(more: Partial<Message> = {}, size: Partial<Attachment> = {}): Partial<Message> {
  return { type: 'image', attachment: file('image', size), local_uri: showcasePhoto, ...more };
}

/**
 * The default numbers agree with each other: votes of 2, 1 and 0 make the 3 in total_voters, and
 * the voters lists have the same lengths. Overrides replace fields as given, and nothing is
 * counted again.
 */
function poll(more: Partial<ChatPoll> = {}): ChatPoll {
  const voters = (...ids: number[]) => ids.map((id) => ({ id, name: PEOPLE[id]! }));
  // Evaluated before msg() raises the counter, so lastId + 1 is the id of the message that will
  // carry this poll.
  return {
    id: lastId + 1,
    question: 'Cumartesi kapanıştan sonra menü tadımına kimler kalabilir?',
    multiple: false,
    anonymous: false,
    closed: false,
    closed_at: null,
    can_close: true,
    can_vote: true,
    total_voters: 3,
    my_votes: [],
    options: [
      { id: 1, text: 'Kalırım', votes: 2, me: false, voters: voters(2, 3) },
      { id: 2, text: 'Yalnızca bir saat kalabilirim, çocuğu almam gerekiyor', votes: 1, me: false, voters: voters(4) },
      { id: 3, text: 'Gelemem', votes: 0, me: false, voters: [] },
    ],
    ...more,
  };
}

/**
 * Takes only the author and id from the message; the quoted body is passed in and may differ from
 * the original. more comes last, so a sticker can be quoted by changing type.
 */
const quote = ({ id, user_id, user_name }: Message, body: string, more = {}) => ({
  id,
  user_id,
  user_name,
  body,
  type: 'text' as const,
  deleted: false,
  ...more,
});

/**
 * Array items are evaluated from top to bottom, so on the first run ids go from 1 to 38 in written
 * order. A message put in the middle shifts the ids after it, and with them what the fixed numbers
 * further down (3 and 4 for selection, 14 and 20 for delivery) point at. Gaps of 6 to 30 minutes
 * break up the run of one-minute steps.
 */
function day(): Message[] {
  const opening = msg(2, 'Ayşe gruba Ömer’i ekledi', { type: 'system' });
  // Kept in a variable because later replies quote it. It has to be built after opening and before
  // the array to get id 2.
  const morning = msg(2, 'Günaydın ☀️ Sütçü bugün gecikecekmiş, *09.30* gibi burada olur.');
  return [
    opening,
    morning,
    msg(2, 'Kremayı dünkünden kullanabiliriz.', { reactions: [{ e: '👍', n: 3, me: true }] }),
    msg(1, 'Tamam, iki litre ayırdım.'),
    msg(1, 'Kapıdaki tabelayı da değiştirdim', {
      reactions: [
        { e: '❤️', n: 2, me: true },
        { e: '🎉', n: 1, me: false },
      ],
    }),
    msg(3, 'Vitrin hazır, üst raf biraz boş kaldı', photo(), 9),
    msg(1, 'Çok güzel olmuş! Limonlu tartı öne alalım mı?', {
      reply: { ...quote(morning, '📷 Vitrin hazır, üst raf biraz boş kaldı'), id: 7, user_name: 'Ömer Faruk Şahin' },
    }),
    msg(3, null, { type: 'voice', attachment: file('voice') }),
    msg(1, null, { type: 'voice', attachment: file('voice', { duration_ms: 48_000 }) }, 6),
    msg(4, '@deniz kasadaki güncelleme bu gece 02.00’de, sizden bir şey gerekmiyor.', {
      mentions_me: true,
      mentions: [{ id: 1, username: 'deniz', name: 'Deniz' }],
      pinned: true,
    }),
    msg(1, null, { type: 'poll', poll: poll() }, 12),
    msg(3, null, { type: 'poll', poll: poll({ multiple: true, total_voters: 4, my_votes: [1, 2] }) }),
    msg(2, null, { type: 'poll', poll: poll({ anonymous: true, my_votes: [3], can_close: false }) }),
    msg(1, null, { type: 'poll', poll: poll({ closed: true, can_vote: false }) }),
    msg(2, null, { type: 'sticker', body: 'merhaba' }),
    msg(1, null, { type: 'sticker', body: 'tamam', reply: quote(morning, '', { type: 'sticker' }) }),
    msg(3, 'Listeyi ekledim, un %8 artmış', { type: 'file', attachment: file('file') }, 30),
    msg(1, null, { type: 'file', attachment: file('file', { name: 'sözleşme.pdf' }), forwarded: true }),
    msg(2, null, {
      type: 'card',
      card: {
        kind: 'material_request',
        ref_id: 214,
        available: true,
        title: 'Malzeme talebi #214',
        subtitle: 'Merkez şube',
        screen: 'material_request',
        status: { key: 'waiting', label: 'Onay bekliyor', tone: 'warn' },
        fields: [
          { label: 'Kalem', value: '6' },
          { label: 'Tutar', value: '4.280,00 ₺' },
        ],
      },
    }),
    msg(1, 'Bunu bugün kapatalım', {
      type: 'card',
      card: {
        kind: 'stock',
        ref_id: 3,
        available: true,
        title: 'Badem sütü (1 L)',
        subtitle: 'Kritik seviyede',
        screen: 'stock',
        status: { key: 'low', label: 'Azaldı', tone: 'danger' },
        fields: [{ label: 'Kalan', value: '3 adet' }],
      },
    }),
    msg(3, null, {
      type: 'card',
      card: { kind: 'receipt', ref_id: 4, available: false, title: 'Bu kaydı görme yetkiniz yok' },
    }),
    msg(2, 'Şuna bak 😍', {
      type: 'card',
      card: {
        kind: 'post',
        ref_id: 12,
        available: true,
        title: 'Köşe Kahve',
        subtitle: 'Bahar menüsü geldi: lavantalı limonata ve fıstıklı rulo',
        thumb: picture(),
        fields: [
          { label: 'BEĞENİ', value: '48' },
          { label: 'YORUM', value: '6' },
        ],
      },
    }),
    msg(1, null, { type: 'card', card: { kind: 'post', ref_id: 13, available: false, title: '' } }),
    msg(2, null, photo({ view_once: { opened: false, can_open: true } })),
    msg(2, null, photo({ view_once: { opened: true, can_open: false } })),
    msg(1, null, photo({ view_once: { opened: false, can_open: false } })),
    msg(3, 'Tarif burada: https://ornek.com/limonlu-tart', {
      link: {
        url: 'https://ornek.com/limonlu-tart',
        site: 'Örnek Mutfak',
        title: 'Limonlu tart: çıtır taban, tam kıvamında krema',
        description: 'Altı kişilik, kırk dakikada hazır. Püf noktası soğuk tereyağı.',
        image: picture(),
        status: 'ready',
      },
    }),
    msg(1, 'www.ornek.com', { link: { url: 'www.ornek.com', status: 'pending' } }),
    msg(1, 'Gizli: ||sürpriz pasta|| `kod 4471` ve ~eski fiyat~ _yeni fiyat_', { edited: true, silent: true }),
    msg(2, null, { deleted: true }),
    msg(3, 'Herkese iletiyorum, kampanya cuma başlıyor', { forwarded: true, forwarded_many: true }),
    msg(2, 'Cevapsız görüntülü arama', {
      type: 'system',
      call: { kind: 'audio', status: 'missed', outgoing: false },
    }),
    msg(2, 'Badem sütü kritik seviyenin altında: 3 adet kaldı. Yeni sipariş önerisi hazırlandı.', {
      type: 'system',
      auto: { icon: 'box', url: '/stok/3', label: 'Stokta aç' },
    }),
    msg(2, 'Bu mesaj kaybolacak', { expires_at: new Date(Date.now() + 5 * 3_600_000).toISOString() }),
    msg(1, null, photo({ pending: 'sending', progress: 0.42 }, { width: 600, height: 1400 })),
    msg(1, null, { type: 'file', attachment: file('file'), pending: 'sending', progress: 0.6 }),
    msg(1, 'Bu gitmedi', { pending: 'failed' }),
    msg(1, 'Bu yolda', { id: -1, pending: 'sending' }),
  ];
}

export default function MessagesSection() {
  const accent = useAccent();
  // The function itself is passed, not its result, so it runs on mount only. Calling day() here
  // would build a new conversation and move the counters on at every render.
  const [messages, setMessages] = useState(day);
  // null means selection is off. An empty set is different: selection is on with nothing chosen.
  const [selection, setSelection] = useState<ReadonlySet<number> | null>(null);
  // seq grows with each jump, so jumping twice to the same message still gives its row a new
  // value. Id 0 belongs to no message, so nothing is lit at first.
  const [highlight, setHighlight] = useState({ id: 0, seq: 0 });
  const [group, setGroup] = useState(true);
  // The poll as it stood when its voters were asked for; voting afterwards does not set this
  // again.
  const [voters, setVoters] = useState<ChatPoll | null>(null);
  // Echo of the last action that has no effect of its own here. While it is empty the heading
  // falls back to its default text.
  const [said, setSaid] = useState('');

  // Works on the newest list through the updater form and copies only the message that matches. An
  // unknown id leaves the contents as they were.
  const change = (id: number, how: (message: Message) => Partial<Message>) =>
    setMessages((all) => all.map((message) => (message.id === id ? { ...message, ...how(message) } : message)));
  // Built once and kept, so the rows get the same object at every render. The handlers therefore
  // see the variables of the first render: they must go through updater functions, and reading
  // messages or selection directly would give old values.
  const [actions] = useState<MessageActions>(() => ({
    onReply: (m) => setSaid(`Yanıtla: ${m.id}`),
    onReact: ({ id }, e) =>
      change(id, ({ reactions }) => {
        const own = reactions.find((reaction) => reaction.e === e && reaction.me);
        // Compared by identity. With no own reaction found, own is undefined and the whole list is
        // kept.
        const others = reactions.filter((reaction) => reaction !== own);
        return { reactions: own ? others : [...others, { e, n: 1, me: true }] };
      }),
    onRetry: (m) => setSaid(`Yeniden dene: ${m.id}`),
    onJumpTo: (id) => setHighlight(({ seq }) => ({ id, seq: seq + 1 })),
    onOpenProfile: (id) => setSaid(`Kişi: ${id}`),
    // Makes a new Set, since changing the old one in place would not cause a render. From {3, 4},
    // toggling 4 gives {3} and toggling 9 gives {3, 4, 9}. When selection is off, null counts as
    // empty and the press turns it on.
    onToggleSelect: ({ id }) =>
      setSelection((old) => new Set(old?.has(id) ? [...old].filter((one) => one !== id) : [...(old ?? []), id])),
    // Offered for messages that carry a poll, which the assertion relies on. applyVote works out
    // the new tallies from the chosen option ids.
    onVote: (m, ids) => change(m.id, () => ({ poll: applyVote(m.poll!, ids, { id: ME, name: 'Deniz' }) })),
    onClosePoll: (m) => change(m.id, () => ({ poll: { ...m.poll!, closed: true } })),
    onShowVoters: (m) => setVoters(m.poll!),
    onLongPress: (m) => setSaid(`Menü: ${m.id}`),
  }));

  const remove = () => {
    // Fifth from the end: with all 38 messages that is id 34, the expiring one just above the four
    // pending ones. The next press takes the one above it.
    const last = messages.at(-5)!;
    // Marked first and dropped later, so the row is still mounted while it plays its removal.
    change(last.id, () => ({ removing: true }));
    // Filters the list as it is after 220 ms, so edits made in between survive. A second press
    // within that time picks the same message, and its own filter then finds nothing left to drop.
    setTimeout(() => setMessages((all) => all.filter(({ id }) => id !== last.id)), 220);
  };

  // Rows that are not messages become a centred text, which stays empty unless the row is a day.
  // Delivery is worked out for own messages only; the marks 14 and 20 lie within the first run's
  // ids, so own messages fall on both sides of each.
  return (
    <>
      <Specimen name={said || 'Bir günün konuşması'} row>
        <Chip
          label="Seç"
          active={selection !== null}
          onPress={() => setSelection(selection ? null : new Set([3, 4]))}
        />
        <Chip label="Grup" active={group} onPress={() => setGroup(!group)} />
        <Chip label="Sil" onPress={remove} />
      </Specimen>
      <View style={styles.talk}>
        {buildItems(messages, { myId: ME, firstUnreadId: null }).map((item) =>
          item.kind === 'msg' ? (
            <MessageItem
              key={item.key}
              m={item.m}
              mine={item.mine}
              first={item.first}
              last={item.last}
              group={group}
              delivery={item.mine ? deliveryOf(item.m, { peerRead: 14, peerDelivered: 20 }) : 'sent'}
              accent={accent}
              actions={actions}
              selecting={selection !== null}
              selected={selection?.has(item.m.id) ?? false}
              highlight={highlight.id === item.m.id ? highlight.seq : 0}
            />
          ) : (
            <Text key={item.key} style={styles.day}>
              {item.kind === 'day' ? item.label : null}
            </Text>
          ),
        )}
      </View>
      {voters ? (
        <Frame>
          <PollVoters poll={voters} />
        </Frame>
      ) : null}
      <RewardBurst />
      <ViewOnceHost />
    </>
  );
}

const styles = StyleSheet.create({
  talk: { paddingVertical: 12 },
  day: { ...type.caption, textAlign: 'center', paddingVertical: 10 },
});

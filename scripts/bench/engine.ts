// What new messages cost in long threads and lists, compared with copying the same list.
import type { ConversationSummary } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import {
  CONV_KEY,
  filterConversations,
  patchConversation,
  setConversations,
} from '@/chat/engine/conversations/conversationList';
import { parseRichText } from '@/chat/engine/messages/richText';
import { emptyThread, useThreads } from '@/chat/engine/threads/threads';
import { conversation, message } from '../../test/chatFixtures.ts';
import { report } from './table.ts';

const ROOM = 5;
const ROUNDS = 400;
const WARM_UP = 100;

/** The median time of one run in microseconds. `prepare` runs before each, off the clock. */
function measure(run: () => void, prepare = () => {}): number {
  const times: number[] = [];
  for (let round = -WARM_UP; round < ROUNDS; round += 1) {
    prepare();
    const start = performance.now();
    run();
    if (round >= 0) times.push(performance.now() - start);
  }
  return times.sort((a, b) => a - b)[ROUNDS / 2]! * 1000;
}

function row(what: string, size: number, micros: number, copy?: number): void {
  const copies = copy ? `, ${(micros / copy).toFixed(1)} plain copies` : '';
  report({ what: `${what}, of ${size}`, figure: `${micros.toFixed(1)} µs${copies}` });
}

let kept: unknown;
const { applyRealtime } = useThreads.getState();
for (const size of [100, 1000, 10_000]) {
  const messages = Array.from({ length: size }, (_, index) => message(index + 1));
  const copy = measure(() => {
    kept = messages.slice();
  });
  const reset = () =>
    useThreads.setState({ threads: { [ROOM]: { ...emptyThread, status: 'ready', messages, peerRead: 1 } } });
  const apply = (events: Parameters<typeof applyRealtime>[1]) => measure(() => applyRealtime(ROOM, events), reset);

  row('plain copy of the thread', size, copy);
  row('answer with one new message', size, apply({ messages: [message(size + 1)], now: 't' }), copy);
  row('answer with one read mark', size, apply({ peer_read: size, typing: [], now: 't' }), copy);

  reset();
  let woken = 0;
  const stop = useThreads.subscribe(() => {
    woken += 1;
  });
  const idle = { messages: [], changed: [], removed: [], typing: [], peer_read: 1, now: 't' };
  row(
    'answer with nothing new',
    size,
    measure(() => applyRealtime(ROOM, idle)),
    copy,
  );
  stop();
  if (woken || useThreads.getState().threads[ROOM]?.messages !== messages)
    throw new Error('Nothing new, yet it wrote.');
}

for (const size of [50, 1000]) {
  const list = Array.from({ length: size }, (_, index) => conversation(size - index, { handle: `kisi${index}` }));
  const copy = measure(() => {
    kept = list.slice();
  });
  const news = (one: ConversationSummary) => ({ ...one, last_at: '2027-01-01T00:00:00.000Z' });
  const prepare = () => queryClient.setQueryData(CONV_KEY, { list });
  row('plain copy of the list', size, copy);
  row(
    'sorting after a new message',
    size,
    measure(() => patchConversation(1, news), prepare),
    copy,
  );
  row(
    'filtering by kind',
    size,
    measure(() => filterConversations(list, 'groups', '')),
    copy,
  );
  row(
    'searching',
    size,
    measure(() => filterConversations(list, 'all', 'Sohbet 4')),
    copy,
  );
  row(
    'taking the whole list from an answer',
    size,
    measure(() => setConversations(list.map(news), 'f'), prepare),
    copy,
  );
}

const TEXTS = [
  'Günaydın! Bugün 12 kişilik rezervasyon var.',
  '*Süt* ve _yulaf sütü_ bitti, bkz. https://mirelo.test/stok/12',
  '@mert kapanışta ||kasayı|| sayar mısın?\n> Olur, 6’da oradayım 👍',
  '`Z-104` raporu ~eksik~ tamam: ```toplam 4.250,00```',
];
const texts = Array.from({ length: 1000 }, (_, index) => `${TEXTS[index % TEXTS.length]} ${index}`);
row(
  'parsing the markup of messages',
  1000,
  measure(() => {
    kept = texts.map((text) => parseRichText(text));
  }),
);

if (!kept) throw new Error('The copies were not made.');
// The cache's timers would keep it alive.
process.exit();

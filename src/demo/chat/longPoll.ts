import { ApiError } from '@/api/errors';
import type { ThreadEvents, WaitAnswer, WaitRequest } from '@/api/records/chat';
import { copied, isoTime, pause } from '../answering';
import type { MockApi } from '../MockApi';
import { MOCK_ME_ID } from '../people/demoPeople';
import { firstWord } from './MockPro';

const HELD_MS = 25_000;
const CHECK_MS = 300;

/** Holds the request until something has changed, as the server does. */
export async function waitForNews(mock: MockApi, request: WaitRequest, signal?: AbortSignal): Promise<WaitAnswer> {
  if (request.v) {
    const known = Number(request.v);
    const end = Date.now() + HELD_MS;
    while (mock.s.version === known && Date.now() < end) {
      if (signal?.aborted) throw new ApiError('İptal edildi', -1, 'aborted');
      await pause(CHECK_MS);
    }
  }

  const { s, pro } = mock;
  pro.ensure();
  const thread = request.c ? threadNews(mock, request.c, request.after ?? 0) : {};
  return copied<WaitAnswer>({
    v: String(s.version),
    fp: String(s.version),
    woke: true,
    now: isoTime(),
    requests: s.requests.incoming.length,
    total: s.unread(),
    signals: [],
    conversations: pro.filterList(s.list()),
    folders_v: String(pro.foldersV),
    ...thread,
  });
}

function threadNews(
  { s, pro, identity }: MockApi,
  id: number,
  after: number,
): ThreadEvents & Pick<WaitAnswer, 'watch'> {
  const { kind, title, detail } = s.find(id);
  const visible = pro.visible(id);
  const highest = (states: readonly unknown[]): number | null => {
    const reached = visible.filter(({ user_id, delivery }) => user_id === MOCK_ME_ID && states.includes(delivery));
    return reached.length ? Math.max(...reached.map((message) => message.id)) : null;
  };
  const removed = s.removed.get(id);
  // Each deletion is told once.
  s.removed.delete(id);
  return {
    messages: visible.filter((message) => message.id > after),
    changed: visible.filter(
      ({ edited, deleted, reactions, poll, link, pinned, saved, view_once, delivery }) =>
        edited || deleted || reactions.length > 0 || poll || link || pinned || saved || view_once || delivery,
    ),
    pins: pro.pinIds(id),
    peer_read: detail.peer_read,
    peer_delivered: detail.peer_delivered ?? null,
    read_upto: highest(['read']),
    delivered_upto: highest(['read', 'delivered']),
    disappear_seconds: detail.disappear_seconds ?? 0,
    typing: Date.now() < s.typingUntil ? [firstWord(title)] : [],
    watch: identity.watching.forRealtime(id),
    ...(removed?.length && { removed }),
    ...(['direct', 'direct_x', 'support'].includes(kind) && { presence: { online: true, last_seen: isoTime() } }),
  };
}

import { formatClock } from '@/api/formatters';
import { type CallPhase, type CallView, isLive } from '@/calls/core/callStore';
import type { GroupCallView } from '@/calls/core/groupCallStore';
import { isSharing } from '@/calls/core/screenShareModel';

export type CallPill = {
  icon: 'phone' | 'share' | 'group';
  /** May be cut off. */
  name: string;
  /** The text after the name, with the clock; never cut off. */
  facts: string;
  label: string;
  href: `/arama/${number}` | `/grup-arama/${number}`;
};

const onScreen = (path: string, screen: string) => path === screen || path.startsWith(`${screen}/`);

/** How a call stands that has not connected yet. */
const WAITING: Partial<Record<CallPhase, string>> = { incoming: 'arıyor', ringing: 'çalıyor' };

const elapsed = (since: number, now: number) => formatClock((now - since) / 1000);

/** The pill for the running call, or null on its own screen and without a call. */
export function callPill(
  path: string,
  call: Pick<CallView, 'phase' | 'id' | 'connectedAt' | 'peer' | 'share'>,
  group: Pick<GroupCallView, 'phase' | 'conversationId' | 'title' | 'startedAt' | 'peers'>,
  now: number,
): CallPill | null {
  // Until the server has made the call, its screen is only just opening.
  const live = call.id !== null && isLive(call.phase);
  const groupAway = group.phase === 'active' && !onScreen(path, '/grup-arama');

  if (groupAway && !live) {
    const time = group.startedAt === null ? '' : elapsed(group.startedAt, now);
    return {
      icon: 'group',
      name: group.title || 'Grup araması',
      facts: `${group.peers.length + 1} kişi · ${time}`,
      label: 'Grup aramasına dön',
      href: `/grup-arama/${group.conversationId!}`,
    };
  }
  if (!live || (onScreen(path, '/arama') && !groupAway)) return null;

  const sharing = isSharing(call.share);
  const who = sharing ? 'Ekranınız paylaşılıyor' : (call.peer?.name ?? 'Arama');
  const time = call.connectedAt === null ? (WAITING[call.phase] ?? 'bağlanıyor') : elapsed(call.connectedAt, now);
  return {
    icon: sharing ? 'share' : 'phone',
    name: who,
    facts: time,
    label: 'Aramaya dön',
    href: `/arama/${call.id!}`,
  };
}
